using System.Numerics;

namespace Modules.CameraSystem.CameraSystemCore;

internal static class GroupDistance
{
    /// <summary>Metres for the arms of the outer characters.</summary>
    private const float MARGIN = 0.8f;

    /// <summary>
    /// The distance from which all characters that the camera follows are in view: further back than its start distance where that would
    /// cut the outer ones off, as it does in an upright picture. Null without a group or a setting.
    /// </summary>
    public static float? FindDistanceToGroup(this ICameraSystem cameraSystem)
    {
        var members = cameraSystem.GetRigFollowTargetGroup().Members.Where(member => member.Target != null).ToArray();
        if (members.Length == 0 || cameraSystem.GetCurrentCameraSetting() is not { } setting) return null;

        var width = members.Max(one => members.Max(other => Vector3.Distance(one.Target.Position, other.Target.Position))) + MARGIN;
        var widthPerMetre = 2 * MathF.Tan(float.DegreesToRadians(setting.FoVStart) / 2) * Screen.WIDTH / Screen.HEIGHT;
        return Math.Max(setting.OrbiRadiusStart, Math.Min(width / widthPerMetre, setting.OrbitRadiusMax));
    }
}
