using System.Numerics;
using System.Runtime.InteropServices;

namespace ContentBuilder.FaceTracking;

/// <summary>Two takes of a speaking and blinking face, for developers who have no camera: nine vectors for each frame.</summary>
internal static class RecordedFaces
{
    private const float BLINK = 0.0024f;
    private const float WIDEST_TURN = 0.3f;

    // Lids (left upper and lower, right upper and lower), chin, lower and upper lip, below the nose, and the face's direction.
    private static readonly Vector3[] EYES_CLOSED =
    [
        new(0.03047f, 0.03650f, -0.04056f), new(0.02796f, 0.02756f, -0.03915f), new(-0.03109f, 0.03742f, -0.04095f),
        new(-0.02842f, 0.02831f, -0.03960f), new(0.00031f, -0.09813f, -0.03845f), new(0.00016f, -0.04947f, -0.04666f),
        new(0.00008f, -0.04628f, -0.04814f), new(-0.00015f, -0.02709f, -0.05276f), new(0.00442f, 0.12264f, 0.99244f),
    ];

    private static readonly Vector3[] EYES_OPEN =
    [
        new(0.03110f, 0.03437f, -0.04104f), new(0.02949f, 0.02627f, -0.03948f), new(-0.03100f, 0.03456f, -0.04140f),
        new(-0.02939f, 0.02651f, -0.03983f), new(-0.00017f, -0.09509f, -0.03892f), new(-0.00024f, -0.04613f, -0.04734f),
        new(-0.00022f, -0.04387f, -0.04828f), new(-0.00031f, -0.02512f, -0.05320f), new(0.00189f, -0.01243f, 0.99992f),
    ];

    public static void Write(string folder)
    {
        Write(Path.Combine(folder, "eyes-closed.bin"), EYES_CLOSED, frames: 449, framesBetweenBlinks: 40);
        Write(Path.Combine(folder, "eyes-open.bin"), EYES_OPEN, frames: 376, framesBetweenBlinks: 110);
    }

    private static void Write(string file, Vector3[] first, int frames, int framesBetweenBlinks)
    {
        var take = Enumerable.Range(0, frames).SelectMany(frame => Move(first, frame, framesBetweenBlinks)).ToArray();
        File.WriteAllBytes(file, MemoryMarshal.AsBytes<Vector3>(take).ToArray());
    }

    /// <summary>All movements begin at nothing, so that the first frame stays as it is.</summary>
    private static Vector3[] Move(Vector3[] first, int frame, int framesBetweenBlinks)
    {
        var seconds = frame / 30f;
        var speech = 0.5f - 0.5f * MathF.Cos(seconds * 7) * MathF.Cos(seconds * 1.3f);
        var blink = MathF.Max(0, MathF.Sin(frame % framesBetweenBlinks * MathF.PI / 12)) * (frame % framesBetweenBlinks < 12 ? BLINK : 0);
        var (yaw, pitch) = (MathF.Sin(seconds * 0.9f) * 0.25f, MathF.Sin(seconds * 0.6f) * 0.1f);

        Vector3[] moved = [.. first];
        moved[0].Y -= blink;
        moved[2].Y -= blink;
        moved[4].Y -= speech * 0.0040f;
        moved[5].Y -= speech * 0.0035f;
        var turned = new Vector3(first[8].X + yaw, first[8].Y + pitch, 0);
        if (turned.Length() > WIDEST_TURN) turned *= WIDEST_TURN / turned.Length();
        if (frame > 0) moved[8] = turned with { Z = MathF.Sqrt(1 - turned.LengthSquared()) };
        return moved;
    }
}
