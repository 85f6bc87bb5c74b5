/*
 * Builds four Lottie animations as JSON trees and saves them in the "animations" folder. A method
 * per animation puts shapes and their paint together and wraps them with Layer, and Save then adds
 * the number and last frame that a layer still lacks. Values take one of Lottie's two forms:
 * constant, from Still or Fixed, or keyed to frames, from Moves. Layers and shapes listed earlier
 * are drawn on top, so their order matters.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using SkiaSharp;
using System.Xml.Linq;

namespace ContentBuilder.Look;

/// <summary>The small drawn animations of the interface, as Lottie files of 512 × 512 units at 60 frames a second.</summary>
internal static class LottieAnimations
{
    private const int SIZE = 512;
    private const int RATE = 60;

    /// <summary>
    /// Many layers share this array: Json.NET copies a token that already has a parent when it is
    /// added elsewhere.
    /// </summary>
    private static readonly JArray MIDDLE = [SIZE / 2, SIZE / 2, 0];
    private static readonly string[] CONFETTI = ["#F95CAC", "#FFC94A", "#3ED6B5", "#5AB8FF", "#A98BFF"];

    public static void Write(string lookFolder)
    {
        var folder = Path.Combine(lookFolder, "animations");
        Directory.CreateDirectory(folder);
        // The frame count has to cover the keys set in the matching method; for "loading-wheel" it
        // must equal the last key, 54, so that the turn ends where it began.
        Save(folder, "check-mark", 54, CheckMark());
        Save(folder, "loading-wheel", 54, LoadingWheel());
        Save(folder, "pointing-hand", 72, PointingHand(Path.Combine(lookFolder, "icons/hand-pointing-fill.svg")));
        Save(folder, "confetti", 110, Confetti());
    }

    private static void Save(string folder, string name, int frames, params JObject[] layers)
    {
        var number = 0;
        foreach (var layer in layers) (layer["ind"], layer["op"]) = (++number, frames);
        var animation = new JObject
        {
            ["v"] = "5.7.0", ["nm"] = name, ["fr"] = RATE, ["ip"] = 0, ["op"] = frames, ["w"] = SIZE, ["h"] = SIZE, ["ddd"] = 0,
            ["assets"] = new JArray(), ["layers"] = new JArray(layers),
        };
        File.WriteAllText(Path.Combine(folder, name + ".json"), animation.ToString(Formatting.None));
    }

    /// <summary>A disc pops up while the mark is drawn on it.</summary>
    private static JObject[] CheckMark()
    {
        // Points are measured from the layer's position, here the middle of the picture.
        var mark = Line(new SKPoint(-88, 4), new SKPoint(-26, 64), new SKPoint(92, -58));
        // The mark stands before the disc, or the disc would hide it. Trim has to follow the line
        // it shortens; its end runs from 0 to 100 percent in 22 frames, just as the disc settles.
        return
        [
            Layer([mark, Trim(Moves((0, [0]), (22, [100]))), Stroke("#FFFFFF", 40)], MIDDLE, Growth()),
            Layer([Ellipse(400), Fill("#3ED6B5")], MIDDLE, Growth()),
        ];

        // Overshoots to 112 percent at frame 14 before it settles, which makes the pop.
        static JObject Growth() => Moves((0, [0, 0]), (14, [112, 112]), (22, [100, 100]));
    }

    /// <summary>
    /// An arc of 70 percent of the ring goes once round, 360 degrees in 54 frames or 0.9 seconds,
    /// above a full ring in a darker colour.
    /// </summary>
    private static JObject[] LoadingWheel() =>
    [
        Layer([Ellipse(360), new JObject { ["ty"] = "tm", ["s"] = Still(0), ["e"] = Still(70), ["o"] = Moves((0, [0]), (54, [360])),
            ["m"] = 1 }, Stroke("#A98BFF", 40)], MIDDLE, Still(100, 100)),
        Layer([Ellipse(360), Stroke("#3E3163", 40)], MIDDLE, Still(100, 100)),
    ];

    /// <summary>A hand taps, and a ring spreads from its finger.</summary>
    private static JObject[] PointingHand(string icon)
    {
        // Compares local names because elements of an SVG file carry its XML namespace, which a
        // plain "path" would not match.
        var data = (string)XElement.Load(icon).Descendants().First(each => each.Name.LocalName == "path").Attribute("d")!;
        using var path = SKPath.ParseSvgPathData(data);
        // Scales first and moves afterwards: 128 lands at 1.35 × 128 − 173 = −0.2. The layer
        // scales about its origin, so the tap shrinks the hand towards that point.
        path.Transform(SKMatrix.CreateScaleTranslation(1.35f, 1.35f, -173, -173));
        // Starts two frames after the hand is pressed furthest, at 22, and grows from 40 to 240
        // units across.
        var ring = Layer([Ellipse(200), Stroke("#A98BFF", 16)], [236, 130, 0], Moves((24, [20, 20]), (58, [120, 120])));
        // Replaces the constant opacity that Layer set. The keys at 23 and 24 make the ring appear
        // at once instead of fading in.
        ring["ks"]!["o"] = Moves((23, [0]), (24, [100]), (58, [0]));
        return
        [
            Layer([.. Outline(path), Fill("#F6F2FB")], [SIZE / 2, 300, 0], Moves((0, [100, 100]), (22, [88, 88]), (40, [100, 100]), (72, [100, 100]))),
            ring,
        ];
    }

    private static JObject[] Confetti()
    {
        // One seeded source serves all scraps in turn, so the file comes out the same each run,
        // and an added or moved draw changes every scrap after it.
        var random = new Random(3);
        return [.. Enumerable.Range(0, 46).Select(number => Scrap(number, random))];
    }

    /// <summary>Thrown up from below the middle, a scrap of paper slows down, turns and falls.</summary>
    private static JObject Scrap(int number, Random random)
    {
        var (side, height) = (random.Next(-230, 231), random.Next(120, 360));
        // Upper bounds are exclusive: start is at most 9, top lies from 24 to 39 and end from 84
        // to 109. The keys therefore rise in time and stay within the 110 frames.
        var (start, top, end) = (random.Next(0, 10), random.Next(24, 40), random.Next(84, 110));
        var layer = Layer(
            [Box(random.Next(12, 24), random.Next(20, 36)), Fill(CONFETTI[number % CONFETTI.Length])], MIDDLE, Still(100, 100));
        // At the top a scrap has done 70 percent of its way sideways; it ends at 560, below the
        // picture's edge at 512.
        layer["ks"]!["p"] = Moves((start, [256, 400, 0]), (top, [256 + side * 0.7, 400 - height, 0]), (end, [256 + side, 560, 0]));
        layer["ks"]!["r"] = Moves((start, [0]), (end, [random.Next(-900, 900)]));
        // Fades over its last 18 frames, which begin at 66 at the earliest, well after the start.
        layer["ks"]!["o"] = Moves((start, [100]), (end - 18, [100]), (end, [0]));
        return layer;
    }

    /// <summary>
    /// Scale comes as a finished property so that it may be constant or keyed, while position is a
    /// bare array. The group's own transform, "tr", goes last in its list.
    /// </summary>
    private static JObject Layer(JObject[] shapes, JArray position, JObject scale) => new()
    {
        ["ty"] = 4, ["ip"] = 0, ["st"] = 0, ["sr"] = 1, ["bm"] = 0,
        ["ks"] = new JObject { ["o"] = Still(100), ["r"] = Still(0), ["p"] = Fixed(position), ["a"] = Still(0, 0, 0), ["s"] = scale },
        ["shapes"] = new JArray(new JObject
        {
            ["ty"] = "gr",
            ["it"] = new JArray(
                [.. shapes, new JObject { ["ty"] = "tr", ["p"] = Still(0, 0), ["a"] = Still(0, 0), ["s"] = Still(100, 100),
                    ["r"] = Still(0), ["o"] = Still(100) }]),
        }),
    };

    private static JObject Ellipse(int size) => new() { ["ty"] = "el", ["p"] = Still(0, 0), ["s"] = Still(size, size) };

    private static JObject Box(int width, int height) =>
        new() { ["ty"] = "rc", ["p"] = Still(0, 0), ["s"] = Still(width, height), ["r"] = Still(4) };

    private static JObject Fill(string color) => new() { ["ty"] = "fl", ["c"] = ColorOf(color), ["o"] = Still(100), ["r"] = 1 };

    private static JObject Stroke(string color, int width) =>
        new() { ["ty"] = "st", ["c"] = ColorOf(color), ["o"] = Still(100), ["w"] = Still(width), ["lc"] = 2, ["lj"] = 2 };

    private static JObject Trim(JObject end) => new() { ["ty"] = "tm", ["s"] = Still(0), ["e"] = end, ["o"] = Still(0), ["m"] = 1 };

    private static JObject Line(params SKPoint[] points) =>
        Bezier([.. points.Select(point => (point, SKPoint.Empty, SKPoint.Empty))], isClosed: false);

    /// <summary>
    /// Three lists of equal length: points, and the handles into and out of them, measured from the
    /// point itself. Empty handles make straight edges.
    /// </summary>
    private static JObject Bezier(List<(SKPoint At, SKPoint In, SKPoint Out)> points, bool isClosed) => new()
    {
        ["ty"] = "sh",
        ["ks"] = new JObject
        {
            ["a"] = 0,
            ["k"] = new JObject
            {
                ["c"] = isClosed, ["v"] = ToArray(points.Select(point => point.At)), ["i"] = ToArray(points.Select(point => point.In)),
                ["o"] = ToArray(points.Select(point => point.Out)),
            },
        },
    };

    /// <summary>Every contour of a path as a curve of its own.</summary>
    private static IEnumerable<JObject> Outline(SKPath path)
    {
        var contour = new List<(SKPoint At, SKPoint In, SKPoint Out)>();
        using var steps = path.CreateRawIterator();
        var points = new SKPoint[4];
        for (var verb = steps.Next(points); verb != SKPathVerb.Done; verb = steps.Next(points))
        {
            switch (verb)
            {
                case SKPathVerb.Move:
                    // A new contour sends off the one before it; a lone point has nothing to draw
                    // and is dropped.
                    if (contour.Count > 1) yield return Bezier(contour, isClosed: true);
                    contour = [(points[0], SKPoint.Empty, SKPoint.Empty)];
                    break;
                case SKPathVerb.Line:
                    contour.Add((points[1], SKPoint.Empty, SKPoint.Empty));
                    break;
                case SKPathVerb.Cubic:
                    // A cubic's first handle belongs to the point before it, the second to its
                    // end. The list holds value tuples, so the changed copy must be stored back.
                    contour[^1] = contour[^1] with { Out = points[1] - points[0] };
                    contour.Add((points[3], points[2] - points[3], SKPoint.Empty));
                    break;
                case SKPathVerb.Quad or SKPathVerb.Conic:
                    // A curve with one control point becomes a cubic whose handles go two thirds
                    // of the way to it: a control 30 units off gives a handle of 20.
                    contour[^1] = contour[^1] with { Out = Third(points[1] - points[0]) };
                    contour.Add((points[2], Third(points[1] - points[2]), SKPoint.Empty));
                    break;
            }
        }

        // No further move follows the last contour, so it is sent off here.
        if (contour.Count > 1) yield return Bezier(contour, isClosed: true);

        static SKPoint Third(SKPoint way) => new(way.X * 2 / 3, way.Y * 2 / 3);
    }

    private static JArray ToArray(IEnumerable<SKPoint> points) =>
        [.. points.Select(point => new JArray(Math.Round(point.X, 2), Math.Round(point.Y, 2)))];

    private static JObject ColorOf(string color)
    {
        var parsed = SKColor.Parse(color);
        // Lottie takes channels from 0 to 1: "#FFC94A" becomes 1, 0.788, 0.29 and an alpha of 1.
        return Still(Math.Round(parsed.Red / 255.0, 3), Math.Round(parsed.Green / 255.0, 3), Math.Round(parsed.Blue / 255.0, 3), 1);
    }

    /// <summary>
    /// One value is written as a bare number and several as an array: Still(100) gives 100,
    /// Still(0, 0) gives [0, 0].
    /// </summary>
    private static JObject Still(params double[] value) => Fixed(value.Length == 1 ? value[0] : new JArray(value));

    private static JObject Fixed(JToken value) => new() { ["a"] = 0, ["k"] = value };

    /// <summary>Values at certain frames; between them they ease in and out.</summary>
    private static JObject Moves(params (int Frame, double[] Value)[] keys) => new()
    {
        ["a"] = 1,
        ["k"] = new JArray(keys.Select(key => new JObject
        {
            ["t"] = key.Frame, ["s"] = new JArray(key.Value),
            ["i"] = new JObject { ["x"] = new JArray(0.4), ["y"] = new JArray(1) },
            ["o"] = new JObject { ["x"] = new JArray(0.3), ["y"] = new JArray(0) },
        })),
    };
}
