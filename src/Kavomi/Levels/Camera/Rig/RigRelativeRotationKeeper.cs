using System.Numerics;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Turns the rig along when the anchor changes, so that a camera that looks at nothing keeps its view of the characters.</summary>
internal sealed class RigRelativeRotationKeeper(Transform rigTransform)
{
    private Vector3? _anchorsDeltaRotation;

    public void TrackSwitchedAnchors(Transform? previousAnchor, Transform? nextAnchor) =>
        _anchorsDeltaRotation = previousAnchor != null && nextAnchor != null ? nextAnchor.EulerAngles - previousAnchor.EulerAngles : null;

    public void AdaptRotationToNewAnchor()
    {
        if (_anchorsDeltaRotation is { } delta) rigTransform.EulerAngles += delta;
        _anchorsDeltaRotation = null;
    }
}
