/*
 * Feeds the stored thumbnails of three sample characters to Selfies.Read and checks that the hair
 * colour it predicts lies near the expected one.
 */
using LocalServer.Media;
using LocalServer.World;

namespace LocalServer.Tests;

public class SelfieTests
{
    /// <summary>Portraits of sample characters before walls of several colours, with the colour of their hair.</summary>
    [Theory]
    [InlineData(21, 0x1E, 0x18, 0x22)]
    [InlineData(20, 0xF2, 0x7A, 0xA6)]
    [InlineData(1011, 0x5A, 0xB8, 0xFF)]
    public void A_character_made_from_a_photo_has_its_hair_colour(long character, int red, int green, int blue)
    {
        var content = new WorldFolder(new ServerSettings()).Path;
        var photo = File.ReadAllBytes(Path.Combine(content, "files/Character", $"{character}", "Thumbnail_512x512.jpg"));

        var hair = Selfies.Read(photo, "female")["predictions"]!["hairAttributes"]!["hairColor"]!;

        // The differences of the three channels are added up, so being 40 off in each of them
        // still passes.
        Assert.InRange(Math.Abs((int)hair["r"]! - red) + Math.Abs((int)hair["g"]! - green) + Math.Abs((int)hair["b"]! - blue), 0, 120);
    }
}
