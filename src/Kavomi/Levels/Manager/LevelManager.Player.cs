using Extensions;
using Models;
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.LevelManaging.Editing.LevelManagement;

// Plays events and previews through the preview manager.
internal sealed partial class LevelManager
{
    private const float RENDERING_PICTURE_IN_PICTURE_SCALE = 3;
    private const float START_TIME_TOLERANCE_SEC = 0.0001f;

    private CancellationTokenSource? _eventLoadingCancellationSource;

    // The preview manager reports a start several times, and also when it replays an event by itself.
    private bool _isEventStartAwaited;
    private bool _isPreviewStartAwaited;

    private bool _isPlayingForRendering;
    private Action? _showWatermark;

    public event Action? EventStarted;
    public event Action? EventPreviewStarted;
    public event Action? EventPreviewCompleted;
    public event Action? LevelPreviewStarted;
    public event Action? LevelPreviewCompleted;
    public event Action? PlayingEventSwitched;
    public event Action? NextLevelPiecePlayingStarted;
    public event Action? LevelPiecePlayingCompleted;
    public event Action? PreviewCancelled;

    public PlayMode CurrentPlayMode => previewManager.PlayMode;

    public PlayingType CurrentPlayingType => previewManager.PlayingType;

    public bool IsRunningLevelPreview { get; private set; }

    public void PlayEvent(PlayMode mode, Event? targetEvent = null, Action? onStartPlay = null, Action? onEventPlayed = null)
    {
        _isEventStartAwaited = true;
        var loading = _eventLoadingCancellationSource = new CancellationTokenSource();
        previewManager.PlayEvent(mode, targetEvent ?? TargetEvent, PreviewCleanMode.KeepLastEvent, OnLoaded, onEventPlayed, loading.Token);

        void OnLoaded()
        {
            if (_eventLoadingCancellationSource == loading) _eventLoadingCancellationSource = null;
            onStartPlay?.Invoke();
        }
    }

    public void SetTargetEvent(Event @event, Action? onEventLoaded, PlayMode playMode) => PlayEvent(playMode, @event, onEventLoaded);

    public void RefreshTargetEventAssets() => PlayEvent(PlayMode.StayOnFirstFrame);

    public void PutEventOnFirstFrame(Action? onCompleted = null) => PlayEvent(PlayMode.StayOnFirstFrame, onStartPlay: onCompleted);

    public void PlayEventPreview(Event? targetEvent, Action? onStarted = null, Action? onCompleted = null)
    {
        if (targetEvent is null) return;

        _isPreviewStartAwaited = true;
        previewManager.PlayEvent(PlayMode.Preview, targetEvent, PreviewCleanMode.KeepAll, OnLoaded, OnPlayed);

        void OnLoaded()
        {
            onStarted?.Invoke();
            RaiseEventStarted();
            EventPreviewStarted?.Invoke();
        }

        void OnPlayed()
        {
            onCompleted?.Invoke();
            EventPreviewCompleted?.Invoke();
        }
    }

    public void PlayLevelPreview(MemoryConsumingMode previewMode, PreviewCleanMode cleanMode, RenderTexture? renderTexture = null) =>
        PlayLevelPreview(0, previewMode, cleanMode, renderTexture);

    public void PlayLevelPreview(
        int firstEventIndex, MemoryConsumingMode previewMode, PreviewCleanMode cleanMode, RenderTexture? renderTexture = null)
    {
        _isPreviewStartAwaited = true;
        previewManager.PlayLevelPreview(CurrentLevel, firstEventIndex, previewMode, cleanMode, renderTexture, OnStarted, OnCompleted);

        void OnStarted()
        {
            IsRunningLevelPreview = true;
            RaiseEventStarted();
        }

        void OnCompleted()
        {
            EndPreview();
            LevelPreviewCompleted?.Invoke();
        }
    }

    public void PlayLevelPreviewForRendering(bool isLandscape)
    {
        _isPlayingForRendering = true;
        SetPictureInPictureRenderScale(RENDERING_PICTURE_IN_PICTURE_SCALE);
        if (_metadataStartPack.GetIntellectualPropertyForLevel(CurrentLevel) is { Watermark: not null } property)
        {
            _showWatermark = () => watermarkControl.StartShowing(property, isLandscape);
            _ = watermarkService.FetchWaterMark(property);
        }

        PlayLevelPreview(MemoryConsumingMode.SafeMemory, PreviewCleanMode.ReleaseAll);
    }

    public void Simulate(float time, PlayMode? playMode = null, params DbModelType[] assetsToSimulate)
    {
        if (time < START_TIME_TOLERANCE_SEC) PutCharactersOnStartPositions();
        if (playMode is { } mode && mode != previewManager.PlayMode) previewManager.ChangePlayMode(mode);
        previewManager.Simulate(time, assetsToSimulate);
    }

    public void CancelPreview(PreviewCleanMode cleanMode = PreviewCleanMode.KeepAll)
    {
        _isEventStartAwaited = _isPreviewStartAwaited = false;
        eventEditor.ResetEventLoadingCallback();
        if (CurrentPlayingType == PlayingType.MultipleEvents)
        {
            previewManager.CancelLevelPreview(cleanMode);
            assetManager.CancelLoadingCurrentAssets();
        }
        else
        {
            previewManager.CancelTargetEventPreview();
        }

        RaisePreviewCancelled();
    }

    public void StopCurrentPlayMode()
    {
        previewManager.StopEventPlayMode();
        if (previewManager.PlayMode == PlayMode.Preview) RaisePreviewCancelled();
    }

    public void PauseEventPlayMode() => previewManager.PauseEventPlayMode();

    public void ResumeEventPlayMode() => previewManager.ResumeEventPlayMode();

    public void StopAudio() => previewManager.PauseAudio();

    public void PauseCaption(long captionId) => previewManager.PauseCaption(captionId);

    public void ResumeCaption(long captionId) => previewManager.ResumeCaption(captionId);

    private void ListenToPreviewManager()
    {
        previewManager.EventStarted += OnEventStarted;
        previewManager.PreviewStarted += OnPreviewStarted;
        previewManager.LevelPreviewFailed += RaisePreviewCancelled;
        previewManager.PlayingEventSwitched += () => PlayingEventSwitched?.Invoke();
        previewManager.NextLevelPiecePlayingStarted += () => NextLevelPiecePlayingStarted?.Invoke();
        previewManager.LevelPiecePlayingCompleted += () => LevelPiecePlayingCompleted?.Invoke();
    }

    private void OnEventStarted()
    {
        if (_isEventStartAwaited) RaiseEventStarted();
    }

    private void RaiseEventStarted()
    {
        _isEventStartAwaited = false;
        EventStarted?.Invoke();
    }

    private void OnPreviewStarted()
    {
        if (!_isPreviewStartAwaited) return;

        _isPreviewStartAwaited = false;
        LevelPreviewStarted?.Invoke();
        _showWatermark?.Invoke();
        _showWatermark = null;
    }

    private void RaisePreviewCancelled()
    {
        EndPreview();
        PreviewCancelled?.Invoke();
    }

    private void EndPreview()
    {
        IsRunningLevelPreview = false;
        _isPreviewStartAwaited = false;
        _showWatermark = null;
        if (!_isPlayingForRendering) return;

        _isPlayingForRendering = false;
        SetPictureInPictureRenderScale(1);

        // Between two pieces the player reports no cancellation to the watermark.
        watermarkControl.StopShowing();
    }

    private void SetPictureInPictureRenderScale(float scale)
    {
        SetLocationLoadArgs.PictureInPictureRenderScale = scale;
        foreach (var setLocation in assetManager.GetAllLoadedAssets<ISetLocationAsset>()) setLocation.SetPictureInPictureRenderScale(scale);
    }

    private void PutCharactersOnStartPositions()
    {
        if (GetTargetEventSetLocationAsset() is not { } setLocation) return;

        var characters = GetCurrentCharactersAssets();
        if (TargetEvent.AreCharactersOnTheSameSpawnPosition())
        {
            characterSpawnFormationChanger.Run(
                TargetEvent.CharacterSpawnPositionFormationId, characters, [.. TargetEvent.CharacterController], setLocation,
                TargetEvent.CurrentCharacterSpawnPosition());
            return;
        }

        foreach (var character in characters) setLocation.ResetPosition(character);
    }
}
