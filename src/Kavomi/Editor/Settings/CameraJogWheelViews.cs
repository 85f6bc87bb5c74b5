/*
 * Ties number wheels to properties of the live camera: a subclass names the property and the
 * values at both ends, and the shared base reads, previews and commits it. A turn only changes the
 * camera, while a release, reset or discard also saves its state as the start frame for the
 * templates. The distance wheel also redraws itself when the camera input reports a new orbit
 * radius.
 */
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.CameraManaging;

namespace UIManaging.Pages.LevelEditor.AssetSettings;

/// <summary>A wheel for one property of the live camera. What it settles on is where the camera moves begin.</summary>
public abstract class CameraJogWheelView : JogWheelView
{
    [Inject] private ICameraSystem _cameraSystem = null!;
    [Inject] private ICameraTemplatesManager _cameraTemplatesManager = null!;

    protected abstract CameraAnimationProperty CameraProperty { get; }

    /// <summary>
    /// Without a current setting, a fresh one serves that single read, so the ends come from its
    /// initial values.
    /// </summary>
    protected CameraSetting Setting => _cameraSystem.GetCurrentCameraSetting() ?? new CameraSetting();

    protected override float DefaultValue =>
        _cameraSystem.GetCurrentCameraSetting() is null ? 0 : _cameraSystem.GetStartValueOf(CameraProperty);

    protected override float? CurrentValue => _cameraSystem.GetValueOf(CameraProperty);

    protected override void Preview(float value) => _cameraSystem.Set(CameraProperty, value);

    protected override void Commit(float value)
    {
        // Reset and discard arrive here without a turn before them, so the camera must take the
        // value before its state is saved.
        Preview(value);
        _cameraTemplatesManager.SaveCurrentCameraStateAsStartFrameForTemplates();
    }
}

/// <summary>Runs from the widest view to the narrowest, so that turning it up zooms in.</summary>
public sealed class FovTabView : CameraJogWheelView
{
    protected override CameraAnimationProperty CameraProperty => CameraAnimationProperty.FieldOfView;

    /// <summary>
    /// With ends of 60 and 20, position 0.25 gives 50.
    /// </summary>
    protected override (float Left, float Right) Ends => (Setting.FoVMax, Setting.FoVMin);

    protected override void Preview(float value)
    {
        base.Preview(value);
        Setting.FoVCurrent = value;
    }
}

public sealed class DofTabView : CameraJogWheelView
{
    protected override CameraAnimationProperty CameraProperty => CameraAnimationProperty.DepthOfField;

    protected override (float Left, float Right) Ends => (Setting.DepthOfFieldMin, Setting.DepthOfFieldMax);
}

public sealed class DutchTabView : CameraJogWheelView
{
    protected override CameraAnimationProperty CameraProperty => CameraAnimationProperty.Dutch;

    /// <summary>
    /// A value of 0 lies in the middle, at position 0.5.
    /// </summary>
    protected override (float Left, float Right) Ends => (-180, 180);
}

/// <summary>The camera's distance, which also follows a pinch on the scene.</summary>
public sealed class RangeTabView : CameraJogWheelView
{
    [Inject] private ICameraInputController _cameraInputController = null!;

    protected override CameraAnimationProperty CameraProperty => CameraAnimationProperty.OrbitRadius;

    protected override (float Left, float Right) Ends => (Setting.OrbitRadiusMin, Setting.OrbitRadiusMax);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _cameraInputController.OrbitRadiusUpdated += UpdateSliderValue;
    }

    protected override void OnDisabled() => _cameraInputController.OrbitRadiusUpdated -= UpdateSliderValue;

    /// <summary>
    /// Reads the radius back through CurrentValue and moves the wheel without notice, so a pinch is
    /// not written to the camera again.
    /// </summary>
    private void UpdateSliderValue(float radius) => UpdateViewComponents();
}
