/*
 * Runs each time the rig controller reports that it has applied its state. It compares the rig's
 * radius with the focal length to switch the effect, and passes on the distance to the target as
 * focus distance. The last radius is kept to notice when the camera comes near.
 */
using static Modules.CameraSystem.CameraSystemCore.CameraSystemConstants.FreeLookCamera;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>While the rig drives the camera: keeps the focus on the target, and the effect off where it would hardly show.</summary>
internal sealed class CameraDofUpdater
{
    private const float DOF_MIN_DISABLE_PRECISION = 0.05f;
    private const float DOF_MIN_DISABLE_DISTANCE = 1;
    private const float DOF_MAX_DISABLE_DISTANCE = 56;
    private const float DOF_INCREMENT_PER_METRE = (DOF_MAX - DOF_DEFAULT) / (DOF_MAX_DISABLE_DISTANCE - DOF_MIN_DISABLE_DISTANCE);

    private readonly CameraDofManager _dofManager;
    private readonly FreeLookRigController _rigController;
    private readonly RigTargets _targets;
    private float _previousDistance;

    public CameraDofUpdater(CameraDofManager dofManager, FreeLookRigController rigController, RigTargets targets)
    {
        (_dofManager, _rigController, _targets) = (dofManager, rigController, targets);
        rigController.AppliedStateToSceneObject += RecalculateDofAndFocalDistance;
    }

    private void RecalculateDofAndFocalDistance()
    {
        var radius = _rigController.RigRadius;
        // Resets the focal length on the way in from beyond 1, not on later updates within it, so
        // a value set there stays. This must precede the update of _previousDistance.
        if (radius <= DOF_MIN_DISABLE_DISTANCE && _previousDistance > DOF_MIN_DISABLE_DISTANCE) _dofManager.SetDepthOfField(DOF_DEFAULT);
        _previousDistance = radius;

        _dofManager.SwitchDoF(ShouldDepthOfFieldBeEnabled(radius));
        if (_targets.Target is not null) _dofManager.SetFocusDistance(_rigController.DistanceToTarget);
    }

    /// <summary>
    /// Beyond the narrow band above 1, the focal length needed grows evenly with the radius: at
    /// 28.5, halfway from 1 to 56, it lies halfway between DOF_DEFAULT and DOF_MAX.
    /// </summary>
    private bool ShouldDepthOfFieldBeEnabled(float radius) => radius switch
    {
        <= DOF_MIN_DISABLE_DISTANCE => true,
        < DOF_MIN_DISABLE_DISTANCE + DOF_MIN_DISABLE_PRECISION or > DOF_MAX_DISABLE_DISTANCE => false,
        _ => _dofManager.GetDepthOfField() >= DOF_DEFAULT + (radius - DOF_MIN_DISABLE_DISTANCE) * DOF_INCREMENT_PER_METRE,
    };
}
