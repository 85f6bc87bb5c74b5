/*
 * Samples the whole picture into the network's input, runs it and turns the box of the
 * best-scoring anchor into a tilted square in picture pixels. The result is null when even that
 * score is not certain. Calls share one network's input and outputs, so they must not overlap.
 */
using System.Numerics;

namespace Engine.FaceTracking;

/// <summary>Finds the most certain face on a whole picture.</summary>
public sealed class FaceDetector(string file) : IDisposable
{
    private const int VALUES = 16;

    /// <summary>The face's square holds the whole head.</summary>
    private const float MARGIN = 1.5f;

    /// <summary>
    /// The order must match the network's outputs, as the index of a certainty also picks its
    /// anchor: 16·16·2 + 8·8·6 = 896 entries.
    /// </summary>
    private static readonly Vector2[] ANCHORS = [.. AnchorsOf(cells: 16, each: 2), .. AnchorsOf(cells: 8, each: 6)];

    private readonly FaceNetwork _network = new(file);

    public PictureSquare? Find(CameraPicture picture)
    {
        var whole = new PictureSquare(new Vector2(picture.Width, picture.Height) / 2, Math.Max(picture.Width, picture.Height), 0);
        whole.Sample(picture, _network.Input, _network.Side, lowest: -1);
        _network.Run();

        // One output holds a certainty for each anchor, the other a box with six points.
        var (certainties, boxes) = _network.First.Length < _network.Second.Length
            ? (_network.First, _network.Second)
            : (_network.Second, _network.First);
        // On a tie the earlier anchor stays.
        var best = 0;
        for (var i = 1; i < certainties.Length; i++)
        {
            if (certainties[i] > certainties[best]) best = i;
        }

        if (!FaceNetwork.IsCertain(certainties[best])) return null;

        var box = boxes.AsSpan(best * VALUES, VALUES);
        // Box values count in input pixels: a quarter of the input's side on a 640×480 picture
        // gives 160, and 240 with the margin.
        var size = MathF.Max(box[2], box[3]) / _network.Side * whole.Side;
        var (rightEye, leftEye) = (PointAt(box, 4), PointAt(box, 6));
        // Level eyes give an angle of 0.
        return new PictureSquare(PointAt(box, 0), size * MARGIN, MathF.Atan2(leftEye.Y - rightEye.Y, leftEye.X - rightEye.X));

        Vector2 PointAt(Span<float> values, int index) =>
            whole.ToPicture(ANCHORS[best] + new Vector2(values[index], values[index + 1]) / _network.Side);
    }

    public void Dispose() => _network.Dispose();

    /// <summary>
    /// Centres are fractions of the input, row by row; the first of 16 cells gives 0.03125.
    /// </summary>
    private static IEnumerable<Vector2> AnchorsOf(int cells, int each) =>
        from row in Enumerable.Range(0, cells)
        from column in Enumerable.Range(0, cells)
        from _ in Enumerable.Range(0, each)
        select new Vector2(column + 0.5f, row + 0.5f) / cells;
}
