using Extensions;
using Models;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.CameraManaging;
using UIManaging.Pages.LevelEditor.AssetSettings;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Keeps the speed wheel of a camera move and the camera's playback speed in step.</summary>
public sealed class TemplateCameraAnimationSpeedUpdater(
    ICameraSystem cameraSystem,
    ICameraTemplatesManager cameraTemplatesManager,
    ICameraInputController cameraInputController)
{
    private CameraAnimationSpeedAssetView? _view;
    private TemplateCameraAnimationClip? _currentClip;

    /// <summary>Where the wheel stands, from 0 at its slowest to 1 at its fastest.</summary>
    private float _clipRelativeSpeed;

    public void Initialize(CameraAnimationSpeedAssetView view)
    {
        CleanUp();
        _view = view;
        view.ScrollBarHorizontalPositionUpdated += SaveRelativeSpeed;
        cameraTemplatesManager.TemplateAnimationChanged += OnCameraAnimationCameraTemplateChanged;
        cameraInputController.OrbitRadiusFinishedUpdating += OnZoomFinished;
    }

    public void CleanUp()
    {
        cameraInputController.OrbitRadiusFinishedUpdating -= OnZoomFinished;
        cameraTemplatesManager.TemplateAnimationChanged -= OnCameraAnimationCameraTemplateChanged;
        _view?.ScrollBarHorizontalPositionUpdated -= SaveRelativeSpeed;
        (_view, _currentClip) = (null, null);
    }

    public void UpdateSpeedUIStateWithEvent(Event targetEvent) =>
        _view?.SetValueSilent(targetEvent.GetCameraAnimationTemplateSpeed().ToKilo());

    private void SaveRelativeSpeed(float position) => _clipRelativeSpeed = position;

    private void OnCameraAnimationCameraTemplateChanged(TemplateCameraAnimationClip clip) => _currentClip = clip;

    /// <summary>A move that zooms has a new way to go after the user has zoomed, and with it another range of speeds.</summary>
    private void OnZoomFinished()
    {
        if (_view is null || _currentClip?.DoesAnimateProperty(CameraAnimationProperty.OrbitRadius) != true) return;

        cameraTemplatesManager.UpdateStartPositionForTemplate(_currentClip);
        cameraSystem.SetPlaybackSpeed(_currentClip.MinSpeed + _view.SpeedRange * _clipRelativeSpeed);
    }
}
