using System.Numerics;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>
/// From where all characters that the camera follows are in view, and clear of the editor's tools: further back than at the start, and
/// with a wider lens, where the outer ones would be cut off, as they would in an upright picture. Where space ends, the lens does the rest.
/// </summary>
internal readonly record struct GroupView(float FieldOfView, float Distance)
{
    /// <summary>Metres that the outer characters take beside their middles, also while they step to the side.</summary>
    private const float BODY_WIDTH = 0.6f;

    /// <summary>Metres that two with outstretched arms need, since the camera does not follow each of their steps.</summary>
    private const float MIN_WIDTH = 2.4f;

    /// <summary>
    /// What the editor's tools leave of the width with a little air, less as much on the other side, since the group stands in the middle.
    /// </summary>
    private const float FREE_WIDTH = 0.74f;

    /// <summary>
    /// Degrees, where there is space. With a wider lens and from nearer, the outer ones look broad; and the focus, which is lifted by the
    /// distance alone, leaves a third of the picture to the floor.
    /// </summary>
    private const float LENS = 46;

    /// <summary>Metres. From further back, what hangs and stands around a stage gets before the group.</summary>
    private const float FARTHEST = 6.5f;

    /// <summary>Metres; above railings.</summary>
    private const float HEIGHT = 2;

    /// <summary>How much one sees at the distance of the group; it grows with lens and distance.</summary>
    public float Reach => MathF.Tan(float.DegreesToRadians(FieldOfView) / 2) * Distance;

    /// <summary>What the camera shows now.</summary>
    public static GroupView Of(ICameraSystem cameraSystem) => new(
        cameraSystem.GetValueOf(CameraAnimationProperty.FieldOfView), cameraSystem.GetValueOf(CameraAnimationProperty.OrbitRadius));

    /// <summary>Null without a group or a setting.</summary>
    public static GroupView? Find(ICameraSystem cameraSystem)
    {
        var members = cameraSystem.GetRigFollowTargetGroup().Members.Where(member => member.Target != null).ToArray();
        if (members.Length < 2 || cameraSystem.GetCurrentCameraSetting() is not { } setting) return null;

        var spread = members.Max(one => members.Max(other => Vector3.Distance(one.Target.Position, other.Target.Position)));
        var width = Math.Max((spread + BODY_WIDTH) / FREE_WIDTH, MIN_WIDTH);
        var reach = width / 2 * Screen.HEIGHT / Screen.WIDTH;
        var widest = Math.Max(setting.FoVStart, setting.FoVMax);
        var wanted = reach / MathF.Tan(float.DegreesToRadians(LENS) / 2);
        var distance = Math.Max(setting.OrbiRadiusStart, MathF.Min(wanted, MathF.Min(FARTHEST, setting.OrbitRadiusMax)));
        var lens = float.RadiansToDegrees(MathF.Atan(reach / distance)) * 2;
        return new GroupView(Math.Clamp(lens, setting.FoVStart, widest), distance);
    }

    /// <summary>Brings the group to the middle, and steps back if somebody is cut off.</summary>
    public static void Show(ICameraSystem cameraSystem)
    {
        cameraSystem.RecenterFocus();
        if (Find(cameraSystem) is { } view && view.Reach > Of(cameraSystem).Reach) view.PutCamera(cameraSystem);
    }

    public void Apply(ICameraSystem cameraSystem)
    {
        cameraSystem.Set(CameraAnimationProperty.FieldOfView, FieldOfView);
        cameraSystem.Set(CameraAnimationProperty.OrbitRadius, Distance);
    }

    /// <summary>The rig rises with its radius; the camera only as high as it takes to see over what stands behind it.</summary>
    public void PutCamera(ICameraSystem cameraSystem)
    {
        var share = cameraSystem.GetValueOf(CameraAnimationProperty.AxisY);
        var height = Math.Max(share * cameraSystem.GetValueOf(CameraAnimationProperty.HeightRadius), HEIGHT);
        Apply(cameraSystem);
        cameraSystem.Set(
            CameraAnimationProperty.AxisY, Math.Min(share, height / cameraSystem.GetValueOf(CameraAnimationProperty.HeightRadius)));

        // The focus is lifted by the distance, so the camera has to be there when the group is brought to the middle.
        cameraSystem.ForceUpdate();
    }
}
