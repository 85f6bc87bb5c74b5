/*
 * Applies the limits of a camera setting to the free-look rig and puts the rig on its start
 * values. ApplySetting stores the setting and pulls radius and lens in only where they exceed it,
 * so a rig already within the limits keeps its place. SetupCameraStartSettings moves the rig to
 * the start in any case and needs a setting applied before, since RequiredSetting throws without
 * one.
 */
using Engine.CameraRig;
using static Modules.CameraSystem.CameraSystemCore.CameraAnimationProperty;
using static Modules.CameraSystem.CameraSystemCore.CameraSystemConstants;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Keeps the rig within the limits of a camera setting, and puts it on the setting's start values.</summary>
internal sealed class CameraSettingControl(FreeLookRigController rigController, FreeLookRig rig)
{
    /// <summary>At this radius the camera starts at <see cref="DEFAULT_Y_START_POS"/>, and at every other one equally high.</summary>
    private const float HEIGHT_REFERENCE_VALUE = 5;
    private const float DEFAULT_Y_START_POS = 0.3f;

    /// <summary>
    /// Dutch and AxisX have no start value in the setting, so GetStartValueWithProperty gives 0 for
    /// them and the rig starts level.
    /// </summary>
    private static readonly CameraAnimationProperty[] START_SETTING_PROPERTIES =
        [OrbitRadius, DepthOfField, FieldOfView, Dutch, AxisX];

    public CameraSetting? CurrentlyAppliedSetting { get; private set; }

    public CameraSetting RequiredSetting =>
        CurrentlyAppliedSetting ?? throw new InvalidOperationException("No camera setting was applied.");

    public void ApplySetting(CameraSetting cameraSetting)
    {
        CurrentlyAppliedSetting = cameraSetting;
        SetupDefaultCameraSettings();
        if (cameraSetting.OrbitRadiusMax < rigController.RigRadius)
        {
            // The height limit goes first, because setting the radius reads it to place the top
            // orbit.
            rigController.MaxRigHeight = cameraSetting.OrbitRadiusMax;
            rigController.Set(OrbitRadius, cameraSetting.OrbitRadiusMax);
        }

        if (cameraSetting.FoVMax < rig.FieldOfView) rig.FieldOfView = cameraSetting.FoVStart;
    }

    public void SetupCameraStartSettings()
    {
        var setting = RequiredSetting;
        rigController.MaxRigHeight = setting.OrbitRadiusMax;
        foreach (var property in START_SETTING_PROPERTIES) rigController.Set(property, setting.GetStartValueWithProperty(property));
        // The start height is a share that shrinks as the radius grows: radius 5 gives 0.3, radius
        // 10 gives 5 / 10 * 0.3 = 0.15.
        rig.AxisY = HEIGHT_REFERENCE_VALUE / setting.OrbiRadiusStart * DEFAULT_Y_START_POS;
    }

    private void SetupDefaultCameraSettings()
    {
        rig.Middle.Composer.ScreenPosition = rig.Bottom.Composer.ScreenPosition = new(0.5f, CameraComposer.SCREEN_Y);
        (rig.Near, rig.Far) = (FreeLookCamera.NEAR_CLIP_PLANE, FreeLookCamera.FAR_CLIP_PLANE);
    }
}
