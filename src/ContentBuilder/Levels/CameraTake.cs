using System.Globalization;
using System.Numerics;
using Engine;

namespace ContentBuilder.Levels;

/// <summary>
/// A camera that goes round a point: degrees to the side, degrees upwards and metres, gliding from one such view to another.
/// Seen from the spawn position, whose characters look at it.
/// </summary>
internal sealed record CameraTake(Vector3 From, Vector3 To)
{
    private const float FRAMES_A_SECOND = 10;
    private const float HEADROOM = 0.24f;

    /// <summary>From far away the camera looks at this share of the height, or half the picture would be floor.</summary>
    private const float LOWEST_VIEW = 0.62f;

    /// <summary>The orbits of the editor's camera: the middle one is at the height of the face.</summary>
    private const float MIDDLE_ORBIT = 0.5f, TOP_ORBIT_HEIGHT = 2;

    public float Lens { get; init; } = 40;

    /// <summary>Of the tallest character. Without a point to look at, its head leaves room for a caption.</summary>
    public float Height { get; init; } = 1.64f;

    /// <summary>Of those who are in the picture, on the floor.</summary>
    public Vector3 Middle { get; init; }

    public Vector3? At { get; init; }

    public Vector3? ToPoint { get; init; }

    /// <param name="first">How much of the glide lies before the file's first frame, 0 to 1.</param>
    public string Write(int milliseconds, float first = 0, float last = 1)
    {
        var frames = (int)MathF.Ceiling(milliseconds / 1000f * FRAMES_A_SECOND);
        return string.Concat(Enumerable.Range(0, frames + 1)
            .Select(frame => (float)frame / frames)
            .Select(share => WriteFrame(share * milliseconds / 1000, float.Lerp(first, last, share))));
    }

    private string WriteFrame(float seconds, float share)
    {
        var eased = Smoothing.SmoothStep(share);
        var (view, halfLens) = (Vector3.Lerp(From, To, eased), float.DegreesToRadians(Lens) / 2);
        var usual = new Vector3(0, MathF.Max(Height * LOWEST_VIEW, Height - HEADROOM * 2 * view.Z * MathF.Tan(halfLens)), 0);
        var point = Middle + Vector3.Lerp(At ?? usual, ToPoint ?? At ?? usual, eased);
        var yaw = view.X + 180;
        var position = point - Vector3.Transform(Vector3.UnitZ, Rotations.FromEuler(view.Y, yaw, 0)) * view.Z;

        // The view is given twice: as a pose, and as the state of the rig, from which the next take goes on.
        float[] pose = [position.X, position.Y, position.Z, view.Y, yaw, 0, Lens, 0, view.Z];
        float[] rig = [(view.X + 360) % 360, MIDDLE_ORBIT, view.Z, TOP_ORBIT_HEIGHT, 0];
        float[] fields = [seconds, .. pose, .. rig];
        return string.Join('|', fields.Select(value => value.ToString("0.###", CultureInfo.InvariantCulture))) + '\n';
    }
}
