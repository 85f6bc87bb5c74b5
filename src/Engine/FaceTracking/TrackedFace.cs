using System.Numerics;

namespace Engine;

public enum TrackingState
{
    None,

    /// <summary>Part of the face is outside of the picture.</summary>
    Limited,
    Full,
}

/// <summary>
/// One sight of a face: 468 points in metres in the head's own frame (x to the face's own left, y up, z from the front into
/// the head), as of an average head, and where that head is before the camera. The camera looks along z.
/// </summary>
public sealed class TrackedFace
{
    public const int VERTEX_COUNT = 468;

    public Vector3[] Vertices { get; } = new Vector3[VERTEX_COUNT];

    /// <summary>In metres from the camera.</summary>
    public Vector3 Position { get; set; }

    /// <summary>None when the face looks into the camera.</summary>
    public Quaternion Rotation { get; set; } = Quaternion.Identity;

    public TrackingState State { get; set; }

    /// <summary>Takes over what lies between two sights.</summary>
    public void Blend(TrackedFace from, TrackedFace to, float share)
    {
        for (var i = 0; i < VERTEX_COUNT; i++) Vertices[i] = Vector3.Lerp(from.Vertices[i], to.Vertices[i], share);
        Position = Vector3.Lerp(from.Position, to.Position, share);
        Rotation = Quaternion.Slerp(from.Rotation, to.Rotation, share);
        State = to.State;
    }
}

/// <summary>Where tracked faces come from.</summary>
public interface IFaceSource
{
    /// <summary>Asked once a frame, and gives another mesh each time; false while there is no face.</summary>
    bool TryRead(TrackedFace face);
}
