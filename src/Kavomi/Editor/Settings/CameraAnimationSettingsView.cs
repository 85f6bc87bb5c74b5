/*
 * Shows a wheel for the speed of the current template clip and writes each chosen speed to the
 * camera system and to the target event's camera controller. The settings view only decides,
 * through ForceHide, whether the wheel may be seen; the clip must also have an adjustable speed.
 * While enabled, the wheel listens for a change of clip, returns to the default speed and decides
 * again whether it is visible.
 */
using Extensions;
using Models;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor.AssetSettings;

/// <summary>The speed of the camera move, and the way to the camera's further settings.</summary>
public sealed class CameraAnimationSettingsView : AdvancedAssetSettingsView
{
    [Expected] private CameraAnimationSpeedAssetView _cameraAnimationSpeedAssetView = null!;

    public override void Setup()
    {
        _cameraAnimationSpeedAssetView.Setup();
        base.Setup();
    }

    public override void PartialHide() => _cameraAnimationSpeedAssetView.ForceHide = true;

    public override void PartialDisplay() => _cameraAnimationSpeedAssetView.ForceHide = false;

    public void ResetAllSettings()
    {
        // Repeating Setup does nothing, so a reset may come before or after the first display.
        Setup();
        _cameraAnimationSpeedAssetView.Reset();
        ResetAdvancedView();
    }
}

/// <summary>Sets how fast the chosen camera move runs, and shows it at that speed when the wheel is let go.</summary>
public sealed class CameraAnimationSpeedAssetView : AssetViewJogWheel
{
    [Expected] private CanvasGroup _canvasGroup = null!;

    [Inject] private ICameraSystem _cameraSystem = null!;
    [Inject] private ILevelEditor _levelManager = null!;
    [Inject] private ICameraTemplatesManager _cameraTemplatesManager = null!;

    public bool ForceHide
    {
        get;
        set
        {
            // Kept even when the clip's speed is fixed, because OnCameraAnimationChanged reads it
            // for the next clip.
            field = value;
            Display(!value && IsClipSpeedAdjustable);
        }
    }

    public bool IsClipSpeedAdjustable => Clip.SpeedIsAdjustable;

    public float SpeedRange => Math.Abs(Clip.MaxSpeed - Clip.MinSpeed);

    protected override float MaxValue => Clip.MaxSpeed;

    protected override float DefaultValue => Clip.DefaultSpeed;

    private TemplateCameraAnimationClip Clip => _cameraTemplatesManager.CurrentTemplateClip;

    private CameraController? CurrentCameraController => _levelManager.TargetEvent?.GetCameraController();

    /// <summary>It stays active, since it sets the speed of each newly chosen move.</summary>
    public override void Display(bool visible)
    {
        _canvasGroup.Alpha = visible ? 1 : 0;
        _canvasGroup.Interactable = _canvasGroup.BlocksTouches = visible;
    }

    protected override void OnEnabled()
    {
        _cameraTemplatesManager.TemplateAnimationChanged += OnCameraAnimationChanged;
        // Silent, so that enabling the wheel does not write to the event. Without a camera
        // controller the clip's default is shown.
        SetValueSilent(CurrentCameraController?.TemplateSpeed.ToKilo() ?? DefaultValue);
    }

    protected override void OnDisabled() => _cameraTemplatesManager.TemplateAnimationChanged -= OnCameraAnimationChanged;

    /// <summary>
    /// The text is a multiple of the default: a speed of 3 with a default of 2 reads 1.5x. If the
    /// default or the maximum is 0, the plain value is shown instead.
    /// </summary>
    protected override string GetTextFormat(float value) => $"{(DefaultValue != 0 && MaxValue != 0 ? value / DefaultValue : value):F1}x";

    protected override void Apply(float value)
    {
        _cameraSystem.SetPlaybackSpeed(value);
        CurrentCameraController?.TemplateSpeed = value.ToMilli();
    }

    protected override void OnPointerUp()
    {
        _cameraSystem.StopAnimation(returnToStartPosition: true);
        _cameraSystem.PlayTemplate(Clip, TemplatePlayingMode.Teaser);
    }

    private void OnCameraAnimationChanged(TemplateCameraAnimationClip clip)
    {
        // Reset goes through Apply, so the default also replaces the speed stored in the event.
        Reset();
        Display(!ForceHide && clip.SpeedIsAdjustable);
    }
}
