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
    [Expected] private Button _exitButton = null!;
    [Expected] private Button _shareButton = null!;
    [Expected] private LoadingOverlay _loadingOverlay = null!;
    [Expected] private VideoMessageOptionsPanel _switchEditorOptionsPanel = null!;
    [Expected] private Button _openOptionsButton = null!;
    [Expected] private CharacterSizeControllerVisibilityControl _sizeFrameVisibility = null!;
    [Expected] private CharacterSizeController _characterSizeController = null!;
    [Expected] private CharacterViewProjection _characterViewProjection = null!;
    [Expected] private RectTransform _gestureArea = null!;
    [Expected] private LevelViewPort _levelViewPort = null!;

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private EditedLevelSaver _levelSaver = null!;
    [Inject] private IRavura _ravura = null!;
    [Inject] private EventThumbnailsCreatorManager _eventThumbnailsCreator = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private ICameraInputController _cameraInputController = null!;
    [Inject] private IVideoMessagePageGesturesControl _pageGestures = null!;
    [Inject] private PictureInPictureCameraControl _pictureInPictureControl = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private VideoMessageLocalization _localization = null!;
    [Inject] private UmaEditorPageLocalization _itemTexts = null!;

    private SceneObject _addCaptionObject = null!;
    private VideoMessagePageArgs _args = null!;
    private EmotionPerformance _performance = null!;
    private Task _emotionChange = Task.CompletedTask;
    private long? _shownEmotionId;

    /// <summary>Stays set once the message is saved: the page is being left then.</summary>
    private bool _isSharing;

    private Event TargetEvent => _levelManager.GetRequiredTargetEvent();

    public async Task Initialize(Level level, VideoMessagePageArgs args)
    {
        (_args, _isSharing, _shownEmotionId) = (args, false, null);
        args.Original ??= level.Clone();
        _soundToggle.SetIsOnWithoutNotify(TargetEvent.GetMusicController()?.LevelSoundVolume is not 0); // off when the user left it so
        _emotionSelectionPanel.Init();
        _levelManager.SetFaceRecording(false);
        _levelManager.SetFaceTracking(false);
        TargetEvent.GetFirstCharacterController()!.GetCharacterControllerFaceVoiceController()!.SetFaceAnimation(null);
        _cameraInputController.AutoActivateOnCameraSystemActivation = false;
        _cameraInputController.Activate(false);
        _switchEditorOptionsPanel.Init();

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
        if (IsDestroyed || _levelManager.GetCurrentCharactersAssets() is not [var character, ..]) return;

        _characterViewProjection.Init(setLocation, character);
        _sizeFrameVisibility.Run(showCharacterRect: true);
        ShowCaptionControls();
        _captionPanelActivator.Enable(true);
    }

    public void Cleanup()
    {
        _performance.Cancel();
        _levelManager.GetCurrentEventCamera()?.Target = null;
        _pictureInPictureControl.Cleanup();
        _pageGestures.Disable();
        if (_captionsPanel == null) return; // the whole scene is going

        _sizeFrameVisibility.Stop();
        _characterSizeController.HideImmediate();
        _captionsPanel.Hide();
        _captionPanelActivator.Enable(false);
        if (_characterViewProjection != null) _characterViewProjection.SceneObject.Destroy(); // it hangs in the set location by now
    }

    protected override void OnCreated()
    {
        _performance = new EmotionPerformance(_levelManager, _ravura, SetVolumes);
        _soundToggle.OnValueChanged += _ => ApplySound();
        _addCaptionButton.OnClick += AddCaption;
        _addMoreCaptionsButton.OnClick += AddCaption;
        _exitButton.OnClick += AskBeforeLeaving;
        _shareButton.OnClick += Share;
        _openOptionsButton.OnClick += _switchEditorOptionsPanel.Show;
        _switchEditorOptionsPanel.EnterLevelEditorButtonClicked += AskBeforeSwitching;
        _switchEditorOptionsPanel.GalleryVideoForUploadingPicked += UploadVideo;
        _emotionSelectionPanel.EmotionSelected += ActOut;
        _captionsPanel.CaptionPanelOpening += OnCaptionsPanelOpening;
        _captionsPanel.Closed += OnCaptionsPanelClosed;
        GestureDispatcher.Current.PassThroughObjects.Add(_addCaptionObject = _addCaptionButton.SceneObject);
    }

    protected override void OnDestroyed() => GestureDispatcher.Current.PassThroughObjects.Remove(_addCaptionObject);

    private void Play()
    {
        _cameraInputController.Activate(false);
        _levelManager.PlayEvent(PlayMode.PreviewLoop, TargetEvent);
    }

    private void ApplySound()
    {
        SetVolumes();
        Play();
    }

    private void SetVolumes()
    {
        _levelManager.SetMusicVolume(_soundToggle.IsOn ? FULL_VOLUME : 0);
        _levelManager.SetVoiceVolume(0);
    }

    private async void ActOut(long emotionId)
    {
        var change = _performance.TryPrepare(emotionId);
        _emotionChange = change;
        try
        {
            if (!await change) return;

            _shownEmotionId = emotionId;
        }
        catch (IOException exception)
        {
            Log.Warning(exception.Message);
            _emotionSelectionPanel.Mark(_shownEmotionId);
            _snackBarHelper.ShowFailSnackBar(_itemTexts.ItemFailed);
        }

        ApplySound();
    }

    private void AddCaption()
    {
        if (TargetEvent.GetCaptionsCount() < Constants.Captions.CAPTIONS_PER_EVENT_MAX) _captionsPanel.StartNewCaptionCreation();
        else _snackBarHelper.ShowFailSnackBar(Terms.Current.Get("CAPTION_LIMIT_REACHED"));
    }

    private void OnCaptionsPanelOpening()
    {
        _levelManager.StopCurrentPlayMode();
        _levelManager.PutEventOnFirstFrame();
        foreach (var part in _hiddenWhileWriting) part.SetActive(false);
        _sizeFrameVisibility.Stop();
        _pictureInPictureControl.Disable();
    }

    private void OnCaptionsPanelClosed()
    {
        if (_args is null || !IsActiveAndEnabled) return;

        foreach (var part in _hiddenWhileWriting) part.SetActive(true);
        _levelManager.PlayEvent(PlayMode.PreviewLoop, TargetEvent, ShowCaptionControls);
        _sizeFrameVisibility.Run(showCharacterRect: false);
        _pictureInPictureControl.Enable();
    }

    private void ShowCaptionControls()
    {
        _captionProjectionManager.SetupCaptionsProjection(TargetEvent.Caption);
        _addCaptionButton.SetActive(!TargetEvent.HasCaption());
    }

    private async void Share()
    {
        if (_isSharing) return;

        _isSharing = true;
        if (!_emotionChange.IsCompleted)
        {
            // Else the message would have the song of one emotion and the move of another.
            _loadingOverlay.Show(withCounter: true, "");
            await _emotionChange.WaitWithoutThrowing(CancellationToken.None);
            if (IsDestroyed || !IsActiveAndEnabled) return;
        }

        var ev = TargetEvent;
        try
        {
            _eventThumbnailsCreator.CaptureThumbnails(
                ev.Id.ToString(CultureInfo.InvariantCulture), _levelManager.GetActiveCamera(), SaveWith,
                onFailed: () => AllowSharingAgain(_localization.SavingFailed));
        }
        catch
        {
            AllowSharingAgain(_localization.SavingFailed);
            throw;
        }

        void SaveWith(FileInfo[] thumbnails)
        {
            if (IsDestroyed || !IsActiveAndEnabled) return; // the user has left meanwhile

            ev.HasActualThumbnail = true;
            ev.SetFiles(thumbnails);
            Save();
        }
    }

    private void Save()
    {
        _loadingOverlay.Show(withCounter: true, "", onLeft: () =>
        {
            _levelSaver.StopWaiting();
            _isSharing = false;
        });
        _levelSaver.Save(saved =>
        {
            _loadingOverlay.Hide();
            _levelManager.CurrentLevel = saved;
            _levelManager.ClearTempFiles();
            _args.OnMoveNext?.Invoke(saved);
        }, reason =>
        {
            Log.Error("Failed to save level. Reason: " + reason);
            var areAssetsGone = reason.Contains(Constants.ErrorMessage.ASSET_INACCESSIBLE_IDENTIFIER);
            AllowSharingAgain(areAssetsGone ? _localization.AssetsGone : _localization.SavingFailed);
        });
    }

    private void AllowSharingAgain(string problem)
    {
        _isSharing = false;
        _loadingOverlay.Hide();
        _snackBarHelper.ShowFailSnackBar(problem);
    }

    private async void AskBeforeLeaving()
    {
        _exitButton.Interactable = false;
        try
        {
            var holdsWork = await HoldsWork();
            if (IsDestroyed || !IsActiveAndEnabled) return;

            if (holdsWork) _popupManagerHelper.OpenLeaveWithoutDraftPopup(Leave);
            else Leave();
        }
        finally
        {
            if (!IsDestroyed) _exitButton.Interactable = true;
        }
    }

    /// <summary>What was chosen may still load. And a message that was shared once is in no list of drafts, so it counts as changed.</summary>
    private async Task<bool> HoldsWork()
    {
        var level = _levelManager.GetRequiredLevel();
        return level.Id > 0 || !_emotionChange.IsCompleted || _levelManager.IsChangingAsset
            || await _levelManager.IsLevelModified(_args.Original!, level);
    }

    private void Leave() => _args.OnMoveBackRequested?.Invoke();

    private async void AskBeforeSwitching()
    {
        _switchEditorOptionsPanel.SetEnterLevelEditorButtonInteractability(false);
        var holdsWork = await HoldsWork();
        if (IsDestroyed || !IsActiveAndEnabled) return;

        if (!holdsWork) SwitchToLevelEditor();
        else _popupManagerHelper.ShowStashEditorChangesPopup(
            SwitchToLevelEditor, () => _switchEditorOptionsPanel.SetEnterLevelEditorButtonInteractability(true));
    }

    private void SwitchToLevelEditor()
    {
        StopEditing();
        _args.OnLevelCreationRequested?.Invoke();
    }

    private void UploadVideo(NonLeveVideoData video)
    {
        StopEditing();
        _args.OnNonLevelVideoUploadRequested?.Invoke(video);
    }

    private void StopEditing()
    {
        _switchEditorOptionsPanel.Hide();
        _levelManager.StopCurrentPlayMode();
        _sizeFrameVisibility.Stop();
    }
}
