using System.Numerics;

namespace Engine;

/// <summary>A face that a script moves, for machines without a camera.</summary>
public sealed class ScriptedFace : IFaceSource
{
    private const float METRES_AWAY = 0.5f;
    private const float BREATH = 0.0002f;
    private const int UPPER_LIP = 13;

    private static readonly int[] UPPER_LIDS = [159, 386];

    private readonly RestingFace _face = RestingFace.Read(RestingFace.Folder);

    public bool IsSeen { get; set; } = true;

    /// <summary>How far the chin has gone down, in metres.</summary>
    public float JawDrop { get; set; }

    /// <summary>How far the upper lids have gone down, in metres.</summary>
    public float LidDrop { get; set; }

    public Quaternion Turn { get; set; } = Quaternion.Identity;

    /// <summary>Never quite the same as in the frame before, as a living face is.</summary>
    public bool TryRead(TrackedFace face)
    {
        if (!IsSeen) return false;

        var jawDrop = JawDrop + MathF.Sin(Time.FrameCount * 0.7f) * BREATH;
        var lips = _face.Vertices[UPPER_LIP].Y;
        for (var i = 0; i < face.Vertices.Length; i++)
        {
            var vertex = _face.Vertices[i];
            if (vertex.Y < lips) vertex.Y -= jawDrop;
            face.Vertices[i] = vertex;
        }

        foreach (var lid in UPPER_LIDS) face.Vertices[lid].Y -= LidDrop;
        (face.Position, face.Rotation, face.State) = (new Vector3(0, 0, METRES_AWAY), Turn, TrackingState.Full);
        return true;
    }
}
