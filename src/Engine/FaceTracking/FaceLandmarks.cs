using System.Numerics;

namespace Engine.FaceTracking;

/// <summary>Finds the points of a face whose place on the picture is known.</summary>
public sealed class FaceLandmarks(string file) : IDisposable
{
    private const float MARGIN = 1.5f;
    private const int RIGHT_EYE_CORNER = 33;
    private const int LEFT_EYE_CORNER = 263;

    private readonly FaceNetwork _network = new(file);

    /// <summary>x to the right and y down in pixels of the picture, z away from the camera on the same scale.</summary>
    public Vector3[] Points { get; } = new Vector3[TrackedFace.VERTEX_COUNT];

    /// <summary>False when the square shows no face.</summary>
    public bool Find(CameraPicture picture, PictureSquare square)
    {
        square.Sample(picture, _network.Input, _network.Side, lowest: 0);
        _network.Run();
        if (!FaceNetwork.IsCertain(_network.Second[0])) return false;

        var points = _network.First;
        for (var i = 0; i < Points.Length; i++)
        {
            var position = square.ToPicture(new Vector2(points[3 * i], points[3 * i + 1]) / _network.Side);
            Points[i] = new Vector3(position, points[3 * i + 2] / _network.Side * square.Side);
        }

        return true;
    }

    /// <summary>Where the face will be on the next picture.</summary>
    public PictureSquare Follow()
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var point in Points)
        {
            min = Vector2.Min(min, new(point.X, point.Y));
            max = Vector2.Max(max, new(point.X, point.Y));
        }

        var eyes = Points[LEFT_EYE_CORNER] - Points[RIGHT_EYE_CORNER];
        return new((min + max) / 2, MathF.Max(max.X - min.X, max.Y - min.Y) * MARGIN, MathF.Atan2(eyes.Y, eyes.X));
    }

    public void Dispose() => _network.Dispose();
}
