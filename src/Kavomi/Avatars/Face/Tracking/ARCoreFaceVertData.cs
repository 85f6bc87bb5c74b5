using System.Numerics;
using System.Runtime.InteropServices;
using static Modules.FaceAndVoice.Face.Tracking.ARCoreFaceMeshConstants;

namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>
/// A recorded face, for those who work on expressions without a camera: eight landmarks and the face's direction for each frame. A negative
/// frame asks for the next one; the landmarks and the direction count on their own.
/// </summary>
public abstract class ARCoreFaceVertData
{
    // The order in the file; the face's direction follows.
    private static readonly int[] LANDMARKS =
    [
        EYE_LEFT_TOP_LID, EYE_LEFT_BOTTOM_LID, EYE_RIGHT_TOP_LID, EYE_RIGHT_BOTTOM_LID,
        CHIN_CENTER, LIP_HIGH_CENTER_LOWER, LIP_LOW_CENTER_UPPER, MID_PHILTRUM,
    ];

    private readonly Vector3[][] _frames;
    private int _currentIndex;
    private int _directionIndex;

    private protected ARCoreFaceVertData(string file) =>
        _frames = [.. MemoryMarshal.Cast<byte, Vector3>(File.ReadAllBytes(Path.Combine(RestingFace.Folder, file))).ToArray().Chunk(LANDMARKS.Length + 1)];

    public int getDataLength() => _frames.Length;

    public int GetCurrentFrameIndex() => _currentIndex;

    /// <summary>As a tracked face would come, but only the eight landmarks are filled in.</summary>
    public Vector3[] GetVertsCurrentFrame(int frame)
    {
        var recorded = _frames[Advance(ref _currentIndex, frame)];
        var vertices = new Vector3[TrackedFace.VERTEX_COUNT];
        foreach (var (i, landmark) in LANDMARKS.Index()) vertices[landmark] = recorded[i];
        return vertices;
    }

    public Vector3 GetCenterTransform(int frame) => _frames[Advance(ref _directionIndex, frame)][^1];

    public float GetCenterTransformZAxisCosineCurrentFrame(int frame) => GetCenterTransform(frame).Z;

    private int Advance(ref int cursor, int frame)
    {
        if (frame >= 0) return cursor = frame;

        var current = cursor;
        cursor = current + 1 < _frames.Length ? current + 1 : 0;
        return current;
    }
}

public sealed class ARCoreFaceVertDataEyesClosed() : ARCoreFaceVertData("eyes-closed.bin");

public sealed class ARCoreFaceVertDataEyesOpen() : ARCoreFaceVertData("eyes-open.bin");
