using System.Numerics;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Lowers the limits of the rig to what the room allows: a wall behind the camera, a ceiling above the target.</summary>
internal sealed class CameraRaycastHandler(FreeLookRigController rigController, RigTargets targets, CameraSettingControl settingControl)
    : ITickable
{
    private const float DISTANCE_TO_COLLIDER_BUFFER = 0.5f;
    private const float UPDATE_RADIUS_THRESHOLD = 0.1f;
    private const float LOWEST_CEILING = 0.1f;

    private static readonly int ENVIRONMENT_LAYER = Layers.Find("Environment");

    public void Tick()
    {
        if (!rigController.IsActive || !targets.IsLookingAt || targets.Target is not { } target) return;
        if (rigController.CameraPosition is not { } camera || settingControl.CurrentlyAppliedSetting is not { } setting) return;

        UpdateOrbitRadiusMax(setting, FindScenery(target.Position, (camera - target.Position) with { Y = 0 }));
        rigController.MaxRigHeight = FindScenery(target.Position, Vector3.UnitY) is { } ceiling
            ? MathF.Max(MathF.Abs(ceiling.Point.Y - FindFloor(target)), LOWEST_CEILING)
            : setting.OrbitRadiusMax;
    }

    private static void UpdateOrbitRadiusMax(CameraSetting setting, RaycastHit? wall)
    {
        var allowed = wall is { Distance: var distance }
            ? MathF.Max(MathF.Min(distance - DISTANCE_TO_COLLIDER_BUFFER, setting.OrbitRadiusMaxDefault), setting.OrbitRadiusMin)
            : setting.OrbitRadiusMaxDefault;
        if (MathF.Abs(setting.OrbitRadiusMax - allowed) > UPDATE_RADIUS_THRESHOLD) setting.OrbitRadiusMax = allowed;
    }

    /// <summary>A target group is its own root and floats at the height of the heads; the feet are where the followed group is.</summary>
    private float FindFloor(Transform target) =>
        target == targets.LookAtGroup.Transform ? targets.FollowGroup.Transform.Position.Y : target.Root.Position.Y;

    /// <summary>Props and characters never limit the camera, nor does what lies behind them.</summary>
    private static RaycastHit? FindScenery(Vector3 start, Vector3 direction) =>
        direction != Vector3.Zero && Physics.Raycast(start, Vector3.Normalize(direction)) is { } hit && hit.Layer == ENVIRONMENT_LAYER
            ? hit
            : null;
}
