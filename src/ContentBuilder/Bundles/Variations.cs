using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using ContentBuilder.Shapes;
using SkiaSharp;

namespace ContentBuilder.Bundles;

/// <summary>Makes further assets out of the hand-made sources, by the options that follow a source's name in a list of bundles.</summary>
internal static partial class Variations
{
    /// <summary>The strongest colour of a floor, in percent.</summary>
    private const float BRIGHTEST_FLOOR = 34;

    /// <summary>
    /// "as talk-show-set hue 25 with sofa": the same place under another name, without its screen. What is "dyed" in it, and its haze,
    /// turn their colours by these degrees, and it has one more thing, from the folder "things". "saturation .5" calms colours that glare.
    /// </summary>
    public static Table Place(string path, Row options)
    {
        if (!options.Has("as")) return Table.Read(path);

        var lines = File.ReadLines(path).Where(line => !line.StartsWith("screen "))
            .Select(line => ColorsToTurn(line) is { } colors ? Dye(line, colors, options.Option("hue"), options.Option("saturation", 1)) : line);
        var thing = options.TextOption("with");
        var more = thing.Length > 0 ? File.ReadLines(Path.Combine(Path.GetDirectoryName(path)!, "things", thing + ".txt")) : [];
        return Table.Parse(options.TextOption("as"), [.. lines, .. more]);
    }

    /// <summary>"steps heel_tap tempo 132": the upper body of the source on the hips and feet of another move of as many beats.</summary>
    public static Table Move(string path, Row options)
    {
        if (!options.Has("steps")) return Table.Read(path);

        var steps = Path.Combine(Path.GetDirectoryName(path)!, options.TextOption("steps") + ".txt");
        var tempo = FormattableString.Invariant($"tempo {options.Option("tempo", 120)}");
        return Table.Parse(path, [.. File.ReadLines(path).Where(line => !IsStep(line)), .. File.ReadLines(steps).Where(IsStep), tempo]);
    }

    /// <summary>"picture heart colors #F95CAC #FFFFFF": the same motion with other particles.</summary>
    public static XDocument Effect(string path, Row options)
    {
        var document = XDocument.Load(path);
        if (!options.Takes("picture")) return document;

        var picture = options.Word();
        if (!options.Takes("colors")) throw options.Wrong("the colours are missing");
        foreach (var particles in document.Descendants("particles"))
        {
            particles.SetAttributeValue("picture", picture);
            particles.SetAttributeValue("start-colors", options.Rest());
        }

        return document;
    }

    /// <summary>"duotone saturation 0, lift #102060 .6": a filter whose steps stand in the list itself.</summary>
    public static Table Filter(string path, Row options) =>
        options.IsAtEnd ? Table.Read(path) : Table.Parse(path, options.Rest().Split(','));

    /// <summary>Of the air only its haze: light in strong colours would dye faces too.</summary>
    private static Regex? ColorsToTurn(string line) =>
        line.EndsWith(" dyed") || line.StartsWith("material Sky ") ? HexColor() : line.Contains("<surroundings ") ? Haze() : null;

    /// <summary>What carries the figure, and a turn of the whole: feet that do not step along would slide.</summary>
    private static bool IsStep(string line) =>
        line.Split(' ')[0] is var track && (track == "turn" || track.StartsWith("hips") || track.Contains("-foot"));

    private static string Dye(string line, Regex colors, float degrees, float strength) => colors.Replace(line, match =>
    {
        SKColor.Parse(match.Value).ToHsl(out var hue, out var saturation, out var lightness);
        // No floor outshines a face.
        if (line.StartsWith("floor ")) saturation = MathF.Min(saturation, BRIGHTEST_FLOOR);
        var turned = SKColor.FromHsl((hue + degrees) % 360, saturation * strength, lightness);
        return string.Create(CultureInfo.InvariantCulture, $"#{turned.Red:X2}{turned.Green:X2}{turned.Blue:X2}");
    });

    [GeneratedRegex("#[0-9A-F]{6}")]
    private static partial Regex HexColor();

    [GeneratedRegex("(?<=fog-color=\")#[0-9A-F]{6}")]
    private static partial Regex Haze();
}
