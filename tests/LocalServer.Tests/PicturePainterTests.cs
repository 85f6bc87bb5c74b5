using LocalServer.Media;
using LocalServer.World;
using SkiaSharp;

namespace LocalServer.Tests;

public class PicturePainterTests
{
    private static readonly ServerSettings SETTINGS = new();
    private static readonly WorldFolder CONTENT = new(SETTINGS);
    private static readonly PicturePainter PAINTER = new(
        new WorldTables(CONTENT, new WorldFiles(CONTENT, new FileVersions(SETTINGS))), CONTENT);

    [Theory]
    [InlineData("a landscape at night", "a landscape at noon")]
    [InlineData("inspired by Black", "inspired by White")]
    public void Words_decide_how_light_the_picture_is(string darker, string lighter) =>
        Assert.True(LightOfSky(darker) + 0.3f < LightOfSky(lighter));

    [Fact]
    public void An_animal_that_is_named_stands_in_the_lower_right_corner()
    {
        using var without = Paint("a Red animal in the City, rather small");
        using var with = Paint("a Red Elephant in the City, rather small");

        Assert.True(DifferenceIn(without, with, new SKRectI(100, 240, 180, 310)) > 0.2f);
    }

    [Fact]
    public void The_same_text_gives_the_same_picture() =>
        Assert.Equal(PAINTER.Paint("a Leo poster", 90, 160), PAINTER.Paint("a Leo poster", 90, 160));

    private static SKBitmap Paint(string text) => SKBitmap.Decode(PAINTER.Paint(text, 180, 320));

    private static float LightOfSky(string text)
    {
        using var picture = Paint(text);
        picture.GetPixel(5, 5).ToHsl(out _, out _, out var light);
        return light / 100;
    }

    private static float DifferenceIn(SKBitmap first, SKBitmap second, SKRectI area)
    {
        var different = 0;
        for (var x = area.Left; x < area.Right; x++)
        {
            for (var y = area.Top; y < area.Bottom; y++) different += first.GetPixel(x, y) == second.GetPixel(x, y) ? 0 : 1;
        }

        return (float)different / (area.Width * area.Height);
    }
}
