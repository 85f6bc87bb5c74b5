/*
 * Connects the sound toggle, captions, emotion strip, background panel and picture gestures with
 * the level manager's target event. Initialize needs that event loaded and prepares camera, view
 * port and gestures; Cleanup takes this down again. In between, a change of sound or emotion ends
 * in ApplySound, which sets the volumes and restarts the event. Opening the captions panel stops
 * the event and hides the other controls, and closing it reverses both.
 */
using System.Globalization;
using Common;
using Extensions;
using Models;
using Modules.CameraCapturing;
using Modules.LevelManaging.Editing.CameraManaging;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Modules.LevelViewPort;
using Navigation.Args;
using Ravura.Models.Common;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.PostRecordEditor.Captions;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.VideoMessage;

/// <summary>Ties the controls of the video-message editor to the one event of the message.</summary>
public sealed class VideoMessagePresenter : Component
{
    private const int FULL_VOLUME = 100;

    [Expected] private Toggle _soundToggle = null!;
    [Expected] private Button _addCaptionButton = null!;
    [Expected] private Button _addMoreCaptionsButton = null!;
    [Expected] private CaptionsPanel _captionsPanel = null!;
    [Expected] private CaptionPanelActivator _captionPanelActivator = null!;
    [Expected] private CaptionProjectionManager _captionProjectionManager = null!;
    [Expected] private SceneObject[] _hiddenWhileWriting = [];
    [Expected] private BackgroundSelectionPanel _backgroundSelectionPanel = null!;
    [Expected] private EmotionSelectionPanel _emotionSelectionPanel = null!;
    [Expected] private CharacterSizeControllerVisibilityControl _sizeFrameVisibility = null!;
    [Expected] private CharacterSizeController _characterSizeController = null!;
    [Expected] private CharacterViewProjection _characterViewProjection = null!;
    [Expected] private RectTransform _gestureArea = null!;
    [Expected] private LevelViewPort _levelViewPort = null!;

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private EmotionPerformance _performance = null!;
    [Inject] private ActedEmotions _actedEmotions = null!;
    [Inject] private ICameraInputController _cameraInputController = null!;
    [Inject] private IVideoMessagePageGesturesControl _pageGestures = null!;
    [Inject] private PictureInPictureCameraControl _pictureInPictureControl = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private UmaEditorPageLocalization _itemTexts = null!;

    /// <summary>
    /// Held apart from the button, so that OnDestroyed can remove the same object from the
    /// dispatcher's list without going through a button that may be gone by then.
    /// </summary>
    private SceneObject _addCaptionObject = null!;

    /// <summary>
    /// Asked for at each use instead of being held, so that no handler goes on working with an
    /// event that the level manager has since replaced.
    /// </summary>
    private Event TargetEvent => _levelManager.GetRequiredTargetEvent();

    public async Task Initialize()
    {
        // Set without notifying, since the handler would restart the event in the middle of the
        // setup. A volume of 0 turns the toggle off; without a music controller the value is null,
        // which is not 0, so the toggle is on.
        _soundToggle.SetIsOnWithoutNotify(TargetEvent.GetMusicController()?.LevelSoundVolume is not 0); // off when the user left it so
        // Find matches the event's move and song with the pairs remembered on the device. It gives
        // null when no pair fits, and then no emoji is marked.
        _emotionSelectionPanel.Init(_actedEmotions.Find(TargetEvent));
        _levelManager.SetFaceRecording(false);
        _levelManager.SetFaceTracking(false);
        TargetEvent.GetFirstCharacterController()!.GetCharacterControllerFaceVoiceController()!.SetFaceAnimation(null);
        // Two settings are needed: this one keeps the input from coming on with a camera system
        // activated later, and the next call turns it off now.
        _cameraInputController.AutoActivateOnCameraSystemActivation = false;
        _cameraInputController.Activate(false);

        var setLocation = _levelManager.GetCurrentActiveSetLocationAsset()!;
        _pictureInPictureControl.Init(
            setLocation, _characterSizeController, _characterSizeController.BorderRectTransform, _levelViewPort.RectTransform);
        _pictureInPictureControl.Enable();
        _backgroundSelectionPanel.Init();
        _pageGestures.Enable(_gestureArea);
        _levelViewPort.Init();
        _levelManager.ApplyRenderTextureToSetLocationCamera(_levelViewPort.RenderTexture);

        // The second camera takes over the lens of the first one at the end of a frame.
        await Task.Yield();
        // The component may have been destroyed during the yield. The list pattern also fails on
        // null and on an empty list; without a character there is nothing to frame, and the steps
        // below are left out.
        if (IsDestroyed || _levelManager.GetCurrentCharactersAssets() is not [var character, ..]) return;

        // The size frame is measured from the corners of this projection, so the projection is
        // tied to the character before the frame starts to run.
        _characterViewProjection.Init(setLocation, character);
        _sizeFrameVisibility.Run(showCharacterRect: true);
        ShowCaptionControls();
        _captionPanelActivator.Enable(true);
    }

    /// <summary>
    /// Can run without a finished Initialize before it, because the page also closes after a load
    /// that failed or was cancelled.
    /// </summary>
    public void Cleanup()
    {
        _performance.Cancel();
        _levelManager.GetCurrentEventCamera()?.Target = null;
        _pictureInPictureControl.Cleanup();
        _pageGestures.Disable();
        // The calls above go to injected services and are made in either case; those below touch
        // components of the scene.
        if (_captionsPanel == null) return; // the whole scene is going

        _sizeFrameVisibility.Stop();
        _characterSizeController.HideImmediate();
        _captionsPanel.Hide();
        _captionPanelActivator.Enable(false);
        if (_characterViewProjection != null) _characterViewProjection.SceneObject.Destroy(); // it hangs in the set location by now
    }

    protected override void OnCreated()
    {
        _soundToggle.OnValueChanged += _ => ApplySound();
        _addCaptionButton.OnClick += AddCaption;
        _addMoreCaptionsButton.OnClick += AddCaption;
        // The performance is injected and not part of this component, so OnDestroyed takes this
        // handler off again.
        _performance.SongChosen += SetVolumes;
        _emotionSelectionPanel.EmotionSelected += ActOut;
        _captionsPanel.CaptionPanelOpening += OnCaptionsPanelOpening;
        _captionsPanel.Closed += OnCaptionsPanelClosed;
        GestureDispatcher.Current.PassThroughObjects.Add(_addCaptionObject = _addCaptionButton.SceneObject);
    }

    protected override void OnDestroyed()
    {
        GestureDispatcher.Current.PassThroughObjects.Remove(_addCaptionObject);
        _performance.SongChosen -= SetVolumes;
    }

    private void Play()
    {
        _cameraInputController.Activate(false);
        _levelManager.PlayEvent(PlayMode.PreviewLoop, TargetEvent);
    }

    private void ApplySound()
    {
        // The volumes come first, so that the restarted event begins with them.
        SetVolumes();
        Play();
    }

    private void SetVolumes()
    {
        _levelManager.SetMusicVolume(_soundToggle.IsOn ? FULL_VOLUME : 0);
        // The toggle governs the music alone; the voice is silent in both of its positions.
        _levelManager.SetVoiceVolume(0);
    }

    private async void ActOut(long emotionId)
    {
        try
        {
            // When Choose returns false, the event plays on without a restart.
            if (await _performance.Choose(emotionId)) ApplySound();
        }
        catch (IOException exception)
        {
            Log.Warning(exception.Message);
            // The strip marked the tapped emoji before it raised EmotionSelected. After a failure
            // the mark goes back to the emotion whose move and song the event has, or to none.
            _emotionSelectionPanel.Mark(_actedEmotions.Find(TargetEvent));
            _snackBarHelper.ShowFailSnackBar(_itemTexts.ItemFailed);
        }
    }

    private void AddCaption()
    {
        // Both caption buttons lead here, so the limit holds for either; the captions are counted
        // anew at each tap.
        if (TargetEvent.GetCaptionsCount() < Constants.Captions.CAPTIONS_PER_EVENT_MAX) _captionsPanel.StartNewCaptionCreation();
        else _snackBarHelper.ShowFailSnackBar(Terms.Current.Get("CAPTION_LIMIT_REACHED"));
    }

    private void OnCaptionsPanelOpening()
    {
        _levelManager.StopCurrentPlayMode();
        // Comes after the stop, so that the caption is written over a still first frame.
        _levelManager.PutEventOnFirstFrame();
        foreach (var part in _hiddenWhileWriting) part.SetActive(false);
        _sizeFrameVisibility.Stop();
        _pictureInPictureControl.Disable();
    }

    private void OnCaptionsPanelClosed()
    {
        // A panel that closes while this component is inactive must not start the event again.
        if (!IsActiveAndEnabled) return;

        foreach (var part in _hiddenWhileWriting) part.SetActive(true);
        // The caption controls are passed as a callback, so they are set up when PlayEvent calls
        // back and not at once.
        _levelManager.PlayEvent(PlayMode.PreviewLoop, TargetEvent, ShowCaptionControls);
        _sizeFrameVisibility.Run(showCharacterRect: false);
        _pictureInPictureControl.Enable();
    }

    private void ShowCaptionControls()
    {
        _captionProjectionManager.SetupCaptionsProjection(TargetEvent.Caption);
        // Shown only while the event has no caption; `_addMoreCaptionsButton` leads to the same
        // AddCaption for further ones.
        _addCaptionButton.SetActive(!TargetEvent.HasCaption());
    }
}
