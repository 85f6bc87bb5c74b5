/*
 * Reads strokes and stars from a table row and lays them on the head as raised ribbons. Read and
 * ReadStar make keys, in which X and Y are a place seen from the front and Z is half the width;
 * WithMirrored adds a second stroke if the row has "both". Draw follows the curve of At, finds
 * each place on the head and leaves the rest to FaceDetails.AddRibbon, through which the stroke
 * moves with the face.
 */
using System.Numerics;
using ContentBuilder.Shapes;

namespace ContentBuilder.Figures;

/// <summary>
/// A brush stroke on a face: "stroke .036 1.442 .004 | .075 1.453 .007 | .112 1.440 .002 thick .004" goes through places seen from
/// the front, each with half its width there.
/// </summary>
public sealed class FaceStroke
{
    private const int SECTIONS = 14;
    private const int STAR_TIPS = 5;

    private readonly Vector3[] _keys;
    private readonly float _thickness;
    private readonly bool _hasLids;

    private FaceStroke(Vector3[] keys, float thickness, bool hasLids) => (_keys, _thickness, _hasLids) = (keys, thickness, hasLids);

    public static IEnumerable<FaceStroke> Read(Row row)
    {
        var keys = new List<Vector3>();
        do keys.Add(row.Vector());
        while (row.Takes("|"));
        return WithMirrored(row, new FaceStroke([.. keys], row.Option("thick", 0.0015f), row.Has("lids")));
    }

    /// <summary>A star from its middle, its size and how far it is turned: "star .10 1.33 .008 12".</summary>
    public static IEnumerable<FaceStroke> ReadStar(Row row)
    {
        // These calls read on in the row, so their order is that of the words. For size .008 and
        // turn 12 the first tip stands at 102 degrees, and its ray narrows from 0.00288 to
        // 0.00048.
        var (middle, size, turn) = (new Vector2(row.Number(), row.Number()), row.Number(), row.Number());
        for (var tip = 0; tip < STAR_TIPS; tip++)
        {
            var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(90 + turn + tip * 360f / STAR_TIPS));
            var end = middle + new Vector2(cosine, sine) * size;
            foreach (var stroke in WithMirrored(row,
                new FaceStroke([new(middle, size * 0.36f), new(end, size * 0.06f)], row.Option("thick", 0.0015f), false)))
            {
                yield return stroke;
            }
        }
    }

    public void Draw(string material, FigureModel figure, MeshParts parts)
    {
        var line = new List<Vector3>();
        var widths = new List<float>();
        // With two keys the curve is a straight line, so its ends are enough.
        var sections = _keys.Length == 2 ? 1 : SECTIONS;
        for (var i = 0; i <= sections; i++)
        {
            var key = At(i / (float)sections * (_keys.Length - 1));
            var place = Surface.Find(figure.Head, key.X, key.Y);
            line.Add(place + figure.Head.Normal(place) * 0.0005f);
            widths.Add(key.Z);
        }

        new FaceDetails(figure.Face, figure.Head, parts)
            .AddRibbon(material, line, widths, _thickness, isMirrored: _keys[^1].X < _keys[0].X, _hasLids);
    }

    private static IEnumerable<FaceStroke> WithMirrored(Row row, FaceStroke stroke) =>
        row.Has("both") ? [stroke, new FaceStroke([.. stroke._keys.Select(Mirror.Of)], stroke._thickness, stroke._hasLids)] : [stroke];

    /// <summary>A soft curve through the keys.</summary>
    private Vector3 At(float along)
    {
        // Needs at least two keys. The limit keeps the end in the last gap: with three keys, 2
        // gives gap 1 and share 1, which is exactly the last key.
        var from = Math.Min((int)along, _keys.Length - 2);
        var share = along - from;
        var (a, b) = (_keys[from], _keys[from + 1]);
        var (before, after) = (_keys[Math.Max(from - 1, 0)], _keys[Math.Min(from + 2, _keys.Length - 1)]);
        return 0.5f * (2 * a + (b - before) * share + (2 * before - 5 * a + 4 * b - after) * share * share
            + (3 * (a - b) + after - before) * share * share * share);
    }
}
