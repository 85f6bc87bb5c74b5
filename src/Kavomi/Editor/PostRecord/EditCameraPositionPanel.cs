/*
 * Lets the user set the camera's start for the selected event, then save or revert. Enabling the
 * panel turns on camera gestures and calls Freeze, which starts the event and pauses it a frame
 * later; the preview button switches between that still and a playing event. Each finished gesture
 * is stored in the templates manager at once, so Save has nothing left to write, while Revert puts
 * the recorded first frame back. Both deactivate the panel and end in ReturnToEditor. Callbacks
 * from playback may come late, so Freeze and Pause check the panel's state first.
 */
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.InputHandling;
using Modules.LevelManaging.Editing.CameraManaging;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using UIManaging.Pages.LevelEditor;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Freezes the selected event on its first frame and lets the user move where its camera begins.</summary>
public sealed class EditCameraPositionPanel : Component
{
    [Expected] private Button _nextButton = null!;
    [Expected] private Button _revertButton = null!;
    [Expected] private Button _saveButton = null!;
    [Expected] private Button _previewButton = null!;
    [Expected] private SceneObject _infoBody = null!;
    [Expected] private SceneObject _editPanelBody = null!;
    [Expected] private Graphic _previewIcon = null!;
    [Expected] private Graphic _previewBackground = null!;

    [Inject] private BaseEditorPageModel _pageModel = null!;
    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private ICameraSystem _cameraSystem = null!;
    [Inject] private ICameraInputController _cameraInputController = null!;
    [Inject] private ICameraTemplatesManager _templatesManager = null!;
    [Inject] private IInputManager _inputManager = null!;
    [Inject] private IBackButtonEventHandler _backButtonEventHandler = null!;

    /// <summary>
    /// True while the event plays as a preview; it tells Pause to leave playback alone and the
    /// button which way to switch.
    /// </summary>
    private bool _isPreviewing;
    /// <summary>
    /// Kept across closing, so the info is shown on the first enabling and later ones go straight
    /// to the edit panel.
    /// </summary>
    private bool _infoHasBeenShown;

    /// <summary>Saved or reverted: the page goes back to its asset selection.</summary>
    public event Action? Closed;

    protected override void OnCreated()
    {
        _nextButton.OnClick += () => ShowInfo(false);
        _revertButton.OnClick += Revert;
        _saveButton.OnClick += Save;
        _previewButton.OnClick += TogglePreview;
    }

    protected override void OnEnabled()
    {
        EnableCameraInput(true);
        _cameraInputController.CameraModificationCompleted += _templatesManager.SaveCurrentCameraStateAsStartFrameForTemplates;
        ShowInfo(!_infoHasBeenShown);
        _infoHasBeenShown = true;
        // The back button discards the change, just as the revert button does.
        _backButtonEventHandler.AddButton(SceneObject, Revert);
        Freeze();
    }

    protected override void OnDisabled()
    {
        _cameraInputController.CameraModificationCompleted -= _templatesManager.SaveCurrentCameraStateAsStartFrameForTemplates;
        EnableCameraInput(false);
    }

    private void EnableCameraInput(bool isOn)
    {
        _cameraInputController.Activate(isOn);
        _inputManager.Enable(isOn, GestureType.Pan, GestureType.Zoom);
    }

    private void ShowInfo(bool isShown)
    {
        _infoBody.SetActive(isShown);
        _editPanelBody.SetActive(!isShown);
    }

    private void Freeze()
    {
        // The end of a preview also calls this, possibly after the panel has closed; playback must
        // not start again then.
        if (!IsActiveAndEnabled) return;

        SetPreviewing(false);
        // Pausing waits a frame after the start, so that the event has begun to play when it is
        // stopped.
        _levelManager.PlayEvent(
            PlayMode.PreviewWithCameraTemplate, onStartPlay: () => RoutineSource.Instance.ExecuteWithFrameDelay(Pause));
    }

    private void Pause()
    {
        // In the frame of delay the user may have closed the panel or started a preview, which
        // this pause would otherwise halt.
        if (!IsActiveAndEnabled || _isPreviewing) return;

        _levelManager.PauseEventPlayMode();
        _cameraSystem.PauseAnimation();
    }

    private void TogglePreview()
    {
        if (_isPreviewing)
        {
            _levelManager.StopCurrentPlayMode();
            Freeze();
            return;
        }

        SetPreviewing(true);
        // A preview that plays to its end returns to the still through the same method as one
        // stopped by hand.
        _levelManager.PlayEvent(PlayMode.PreviewWithCameraTemplate, onEventPlayed: Freeze);
    }

    private void SetPreviewing(bool isPreviewing)
    {
        _isPreviewing = isPreviewing;
        _previewIcon.Color = isPreviewing ? Color.BLACK : Color.WHITE;
        _previewBackground.SetAlpha(isPreviewing ? 1 : 0);
    }

    private void Save()
    {
        SceneObject.SetActive(false);
        ReturnToEditor();
    }

    private void Revert()
    {
        // Goes first, so that a Freeze or Pause still to come finds the panel inactive and does
        // nothing.
        SceneObject.SetActive(false);
        if (_levelManager.GetCurrentCameraAnimationAsset() is { } animation)
        {
            // The start frame is replaced before the template's position is updated from it;
            // simulating the recorded clip at 0 then shows the restored view. Without a camera
            // animation there is nothing to restore.
            _templatesManager.SetStartFrameForTemplates(_levelManager.GetCurrentCameraAnimationFirstFrame());
            _templatesManager.UpdateStartPositionForTemplate(_templatesManager.CurrentTemplateClip);
            _cameraSystem.Simulate(animation.Clip, 0);
        }

        ReturnToEditor();
    }

    private void ReturnToEditor()
    {
        // The page's camera texture and subscriptions are restored before Closed is raised, so its
        // listeners find the page ready.
        _pageModel.SetPostRecordEditorCameraTexture();
        _pageModel.PostRecordEditorSubscribeToEvents();
        Closed?.Invoke();
    }
}
