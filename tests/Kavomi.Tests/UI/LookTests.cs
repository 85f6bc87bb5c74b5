/*
 * Checks the current look in a fresh AppWorld: pairs of named colours must differ enough in
 * luminance to be read, and the fonts and icons must have licence files in their folders.
 */
using Engine.Files;
using Engine.UI;

namespace Kavomi.Tests.UI;

public class LookTests
{
    private const double LEAST_CONTRAST = 4.5;

    /// <summary>Each text colour on the lightest ground that it is used on.</summary>
    [Theory]
    [InlineData("cloud", "raised")]
    [InlineData("mist", "raised")]
    [InlineData("shade", "card")]
    [InlineData("lavender", "raised")]
    [InlineData("cloud", "violet")]
    [InlineData("ink", "pink")]
    public void A_text_stands_out_from_its_ground(string text, string ground)
    {
        using var app = new AppWorld();

        var (one, other) = (LuminanceOf(Look.Current.GetColor(text)), LuminanceOf(Look.Current.GetColor(ground)));

        // The lighter luminance goes on top, so the order of the pair does not matter. White on
        // black gives 1.05 / 0.05 = 21, the top of the range.
        Assert.InRange((Math.Max(one, other) + 0.05) / (Math.Min(one, other) + 0.05), LEAST_CONTRAST, 21);
    }

    [Fact]
    public void Fonts_and_icons_have_their_licences_beside_them()
    {
        using var app = new AppWorld();
        var files = Directory.GetFiles(ContentFolder.PathOf("look/fonts")).Select(path => Path.GetFileNameWithoutExtension(path)).ToArray();
        var licensed = files.Where(name => name.StartsWith("LICENSE-")).Select(name => name["LICENSE-".Length..]).ToArray();

        // A licence covers the fonts whose names begin with what follows its prefix: LICENSE-Abc
        // would cover Abc-Bold and Abc-Italic.
        Assert.All(files.Where(name => !name.StartsWith("LICENSE-")), font => Assert.Contains(licensed, font.StartsWith));
        Assert.True(File.Exists(ContentFolder.PathOf("look/icons/LICENSE.txt")));
    }

    /// <summary>Relative luminance, as WCAG defines it.</summary>
    private static double LuminanceOf(Color color)
    {
        return 0.2126 * Linear(color.R) + 0.7152 * Linear(color.G) + 0.0722 * Linear(color.B);

        static double Linear(float part) => part <= 0.04045 ? part / 12.92 : Math.Pow((part + 0.055) / 1.055, 2.4);
    }
}
