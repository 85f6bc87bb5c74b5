using System.Numerics;

namespace Engine;

/// <summary>The user's face, as the camera of the device tracks it. Its object stands where the face is before the camera.</summary>
public sealed class ARFace : Component
{
    private readonly TrackedFace _face = new();

    /// <summary>False keeps the object when the face leaves the picture.</summary>
    public bool DestroyOnRemoval { get; set; } = true;

    public TrackingState TrackingState => _face.State;

    /// <summary>468 points in metres in the head's own frame; none while the face is not seen.</summary>
    public ReadOnlySpan<Vector3> Vertices => _face.State == TrackingState.None ? [] : _face.Vertices;

    internal bool ReadFrom(IFaceSource source)
    {
        if (!source.TryRead(_face))
        {
            Lose();
            return false;
        }

        (Transform.LocalPosition, Transform.LocalRotation) = (_face.Position, _face.Rotation);
        return true;
    }

    internal void Lose() => _face.State = TrackingState.None;
}
