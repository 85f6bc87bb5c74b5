/*
 * Turns each camera picture into a head pose and a normalized mesh. Track first looks in the
 * square that the last picture led to, and runs the detector when that yields nothing. TryMeasure
 * then fits the resting face to the landmarks, moves them into the head's frame and has the
 * normalizer adjust them. Only the square and what the normalizer has learnt carry over between
 * calls.
 */
using System.Numerics;

namespace Engine.FaceTracking;

/// <summary>Follows one face from picture to picture. The face that was found first is followed until it is lost.</summary>
public sealed class FaceTracker : IDisposable
{
    /// <summary>Half the height of what a usual webcam sees, at a distance of one.</summary>
    private const float HALF_VIEW = 0.414f;

    private readonly Vector3[] _restingFace;
    private readonly FaceNormalizer _normalizer;
    private readonly FaceDetector _detector;
    private readonly FaceLandmarks _landmarks;
    private PictureSquare? _square;

    /// <exception cref="Exception">A file is missing or damaged.</exception>
    public FaceTracker(string folder)
    {
        _restingFace = RestingFace.Read(folder).Vertices;
        _normalizer = new(_restingFace);
        _detector = new(Path.Combine(folder, "face-detector.onnx"));
        try
        {
            _landmarks = new(Path.Combine(folder, "face-landmarks.onnx"));
        }
        catch
        {
            // A constructor that throws leaves the caller nothing to dispose, so the detector is
            // released here.
            _detector.Dispose();
            throw;
        }
    }

    /// <summary>False when the picture shows no face.</summary>
    public bool Track(CameraPicture picture, TrackedFace face)
    {
        if (!TryFollow(picture) && !TryFind(picture) || !TryMeasure(picture, face))
        {
            // With no square the next call has to pass through TryFind, whose Forget also discards
            // a rest that was learnt from values that are no numbers.
            _square = null;
            return false;
        }

        _square = _landmarks.Follow();
        return true;
    }

    public void Dispose()
    {
        _landmarks.Dispose();
        _detector.Dispose();
    }

    private static bool IsInside(Vector3[] points, CameraPicture picture)
    {
        foreach (var point in points)
        {
            if (point.X < 0 || point.Y < 0 || point.X >= picture.Width || point.Y >= picture.Height) return false;
        }

        return true;
    }

    private bool TryFollow(CameraPicture picture) => _square is { } square && _landmarks.Find(picture, square);

    private bool TryFind(CameraPicture picture)
    {
        _normalizer.Forget();
        return _detector.Find(picture) is { } square && _landmarks.Find(picture, square);
    }

    private bool TryMeasure(CameraPicture picture, TrackedFace face)
    {
        face.State = IsInside(_landmarks.Points, picture) ? TrackingState.Full : TrackingState.Limited;
        // Landmarks count y downwards, heads upwards. The mesh holds pixels until ToHead turns
        // them into metres.
        for (var i = 0; i < face.Vertices.Length; i++) face.Vertices[i] = _landmarks.Points[i] with { Y = -_landmarks.Points[i].Y };

        var pose = HeadPose.Fit(_restingFace, face.Vertices);
        for (var i = 0; i < face.Vertices.Length; i++) face.Vertices[i] = pose.ToHead(face.Vertices[i]);
        _normalizer.Normalize(face.Vertices, Vector3.TransformNormal(Vector3.UnitZ, pose.Rotation));

        // Scale is in pixels per metre. At a height of 480 the focal length is 240 / 0.414, about
        // 580 pixels, so a scale of 1160 means 0.5 metres away.
        var focalLength = picture.Height / 2f / HALF_VIEW;
        var sideways = (new Vector2(pose.Position.X, pose.Position.Y) - new Vector2(picture.Width, -picture.Height) / 2) / pose.Scale;
        face.Position = new Vector3(sideways, focalLength / pose.Scale);
        face.Rotation = Quaternion.CreateFromRotationMatrix(pose.Rotation);
        return IsFinite(face);
    }

    /// <summary>One value that is no number would spoil the filters behind for good.</summary>
    private static bool IsFinite(TrackedFace face)
    {
        // NaN and infinity survive addition, so testing one sum covers all values.
        var sum = face.Position + new Vector3(face.Rotation.LengthSquared());
        foreach (var vertex in face.Vertices) sum += vertex;
        return float.IsFinite(sum.X + sum.Y + sum.Z);
    }
}
