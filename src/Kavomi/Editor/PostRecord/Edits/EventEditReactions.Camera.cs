/*
 * Keeps the start frame of the camera templates in step with the camera while the user edits. A
 * template plays from that start frame, so the methods here either take it from the camera's
 * present state or set it from the first frame of a clip, and then simulate or replay. The
 * settings views store the camera's state when shown, and confirming or discarding the camera
 * settings goes back to it.
 */
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using UIManaging.Pages.LevelEditor.AssetSettings;

namespace UIManaging.Pages.PostRecordEditor;

// The camera template, the wheels above the selectors, and the further settings behind them.
public sealed partial class EventEditReactions
{
    [Expected] private EditCameraPositionPanel _editCameraPositionPanel = null!;

    [Inject] private ICameraSystem _cameraSystem = null!;
    [Inject] private ICameraTemplatesManager _templatesManager = null!;

    private CameraAnimationFrame? _cameraStateBeforeSettings;

    private TemplateCameraAnimationClip TemplateClip => _templatesManager.CurrentTemplateClip;

    private void SubscribeToSettings()
    {
        // These listeners act when the pointer is released, so dragging a wheel does not start a
        // preview at each value.
        FindInSelector<CameraAnimationSpeedAssetView>().SetOnPointerUpListener(ReplayWithCameraTemplate);
        FindInSelector<CameraFilterValueAssetView>().SetOnPointerUpListener(Replay);
        FindInSelector<TimeOfDayView>().SetOnPointerUpListener(_levelManager.SaveDayNightControllerValues);

        var cameraSettings = FindInSelector<AdvancedSettingsCameraView>();
        cameraSettings.Shown += OnBeforeAdvancedSettingsViewDisplayed;
        cameraSettings.ConfirmChangesButtonClicked += OnAdvancedCameraSettingsConfirmed;
        cameraSettings.DiscardChangesButtonClicked += OnAdvancedCameraSettingsDiscarded;

        var placeSettings = FindInSelector<AdvancedSettingsSetlocationView>();
        placeSettings.Shown += OnBeforeAdvancedSettingsViewDisplayed;
        placeSettings.ConfirmChangesButtonClicked += _levelManager.SaveDayNightControllerValues;

        _pageModel.CameraButtonClicked += OnCameraButtonClicked;
        _editCameraPositionPanel.Closed += () => _pageModel.ChangeState(PostRecordEditorState.AssetSelection);
    }

    /// <summary>
    /// Inactive children are included because the views may be hidden when OnCreated subscribes to
    /// them. The view must exist, since callers use the result without a null check.
    /// </summary>
    private T FindInSelector<T>() where T : Component => _assetSelectionViewManager.GetComponentInChildren<T>(includeInactive: true)!;

    private void OnCameraButtonClicked()
    {
        // The camera has to stand on the template's first moment before its state is saved as the
        // start frame.
        _cameraSystem.Simulate(TemplateClip, 0);
        _templatesManager.SaveCurrentCameraStateAsStartFrameForTemplates();
    }

    private void OnCameraTemplateAnimationChanged(TemplateCameraAnimationClip clip) => ReplayWithCameraTemplate();

    private void PutCameraOnTemplateStart()
    {
        // Without a recorded move there is no frame to start from, and the camera stays where it
        // is.
        if (_levelManager.GetCurrentCameraAnimationAsset() is not { } recorded) return;

        _templatesManager.SetStartFrameForTemplates(recorded.Clip.GetFrame(0));
        _cameraSystem.SimulateTemplate(TemplateClip, 0);
    }

    private void OnSetLocationFinishedLoading(ISetLocationAsset setLocation)
    {
        // OnAssetStartedUpdating has put the camera on the start of the recorded move before the
        // place changed, so the template in the new place takes its start from there.
        StartTemplateFromCamera();
        ReplayWithCameraTemplate();
    }

    private void StartTemplateFromCamera()
    {
        _templatesManager.SaveCurrentCameraStateAsStartFrameForTemplates();
        _templatesManager.UpdateStartPositionForTemplate(TemplateClip);
    }

    private void OnBeforeAdvancedSettingsViewDisplayed()
    {
        // A running preview moves the camera. It is stopped and taken back to the first frame, so
        // that the state stored below is not one from the middle of the move.
        if (_player.IsPlayingPreview)
        {
            _player.StopPreview();
            _player.ReturnToFirstFrame(PlayMode.PreviewWithCameraTemplate);
        }

        _cameraStateBeforeSettings = _cameraSystem.GetCurrentTransformBasedCameraState();
    }

    private void OnAdvancedCameraSettingsConfirmed()
    {
        // The start frame is taken while the camera still shows the confirmed settings; only then
        // does the camera return to its stored state. In the other order the new settings would be
        // lost.
        StartTemplateFromCamera();
        _cameraSystem.Simulate(_cameraStateBeforeSettings!);
    }

    private void OnAdvancedCameraSettingsDiscarded()
    {
        // The stored state exists only once the view has been shown. The start frame is then set
        // back to the template's own first frame, and the camera placed on it.
        _cameraSystem.Simulate(_cameraStateBeforeSettings!);
        _templatesManager.SetStartFrameForTemplates(TemplateClip.GetFrame(0));
        _cameraSystem.Simulate(TemplateClip, 0);
    }
}
