/*
 * Starts playback of one event or of the level through the preview manager, and turns its
 * callbacks into this class's own events. Each Play method that asks for a start stores a fresh
 * object in _latestStart, and its start callback compares against it to recognise a start that was
 * overtaken or cancelled. Playing for rendering is a level preview with extra settings around it:
 * the waiting flags, the picture-in-picture scale and the watermark. The completion of a level
 * preview, a cancellation and a reported failure all pass through EndPreview, which undoes those
 * settings.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsStoraging.Core;
using Modules.KavomiUMA;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Modules.WatermarkManagement;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Plays an event or the whole level, and tells of each start once: of the latest that was asked for.</summary>
internal sealed class LevelPlayer(
    TargetEventScene scene, IContext context, IPreviewManager previewManager, IEventEditor eventEditor, IAssetManager assetManager,
    AvatarHelper avatarHelper, IMetadataProvider metadata, WatermarkControl watermarkControl, IWatermarkService watermarkService)
{
    private const float RENDERING_PICTURE_IN_PICTURE_SCALE = 3;
    private const float START_TIME_TOLERANCE_SEC = 0.0001f;

    /// <summary>Stands for what was asked for last; null when that was cancelled.</summary>
    private object? _latestStart;

    /// <summary>
    /// Tells EndPreview whether there are rendering settings to undo.
    /// </summary>
    private bool _isPlayingForRendering;

    public event Action? EventStarted;
    public event Action? EventPreviewStarted;
    public event Action? EventPreviewCompleted;
    public event Action? LevelPreviewStarted;
    public event Action? LevelPreviewCompleted;
    public event Action? PreviewCancelled;

    public PlayMode Mode => previewManager.PlayMode;

    /// <summary>
    /// Turns true when the first event of a level preview starts, not when the preview is asked
    /// for. PlayEventPreview raises LevelPreviewStarted without setting it.
    /// </summary>
    public bool IsRunningLevelPreview { get; private set; }

    public void PlayEvent(PlayMode mode, Event? targetEvent = null, Action? onStartPlay = null, Action? onEventPlayed = null)
    {
        var start = _latestStart = new object();
        previewManager.PlayEvent(mode, targetEvent ?? scene.Event, PreviewCleanMode.KeepLastEvent, OnLoaded, onEventPlayed);

        void OnLoaded()
        {
            // The caller's callback runs even for an overtaken start. It comes before the check,
            // so if it starts or cancels something itself, EventStarted is not raised for this
            // start.
            onStartPlay?.Invoke();
            if (_latestStart == start) EventStarted?.Invoke();
        }
    }

    public void PlayEventPreview(Event targetEvent, Action? onStarted, Action? onCompleted)
    {
        var start = _latestStart = new object();
        previewManager.PlayEvent(PlayMode.Preview, targetEvent, PreviewCleanMode.KeepAll, OnLoaded, OnPlayed);

        void OnLoaded()
        {
            onStarted?.Invoke();
            EventStarted?.Invoke();
            EventPreviewStarted?.Invoke();
            if (_latestStart == start) LevelPreviewStarted?.Invoke();
        }

        void OnPlayed()
        {
            onCompleted?.Invoke();
            EventPreviewCompleted?.Invoke();
        }
    }

    public void PlayLevelPreview(
        int firstEventIndex, MemoryConsumingMode previewMode, PreviewCleanMode cleanMode, RenderTexture? renderTexture,
        Action? onStarted = null)
    {
        var start = _latestStart = new object();
        previewManager.PlayLevelPreview(
            context.GetRequiredLevel(), firstEventIndex, previewMode, cleanMode, renderTexture, OnFirstEventStarted, OnCompleted);

        void OnFirstEventStarted()
        {
            IsRunningLevelPreview = true;
            EventStarted?.Invoke();
            // Checked after EventStarted, whose handlers may have cancelled or started something
            // else. In that case onStarted is skipped too, and with it the watermark when
            // rendering.
            if (_latestStart != start) return;

            LevelPreviewStarted?.Invoke();
            onStarted?.Invoke();
        }

        void OnCompleted()
        {
            EndPreview();
            LevelPreviewCompleted?.Invoke();
        }
    }

    public void PlayLevelPreviewForRendering(bool isLandscape)
    {
        // Set before PlayLevelPreview, so that its loading already runs with the flags and the
        // scale.
        _isPlayingForRendering = assetManager.WaitsForLine = avatarHelper.WaitsForLine = true;
        SetPictureInPictureRenderScale(RENDERING_PICTURE_IN_PICTURE_SCALE);
        var property = metadata.MetadataStartPack!.GetIntellectualPropertyForLevel(context.GetRequiredLevel());
        // Not awaited, so the preview does not wait for the picture. A level without such a
        // property, or a property without a watermark, is rendered without one.
        if (property?.Watermark is not null) _ = watermarkService.FetchWaterMark(property);

        PlayLevelPreview(0, MemoryConsumingMode.SafeMemory, PreviewCleanMode.ReleaseAll, null, () =>
        {
            if (property?.Watermark is not null) watermarkControl.StartShowing(property, isLandscape);
        });
    }

    /// <summary>Poses assets of the target event at a time, in seconds.</summary>
    public void Simulate(float time, PlayMode? playMode, DbModelType[] assetsToSimulate)
    {
        // At 0 or 0.00005 seconds the characters are put back on their start positions before
        // posing; at 0.0001 or later they are not.
        if (time < START_TIME_TOLERANCE_SEC) scene.PutCharactersOnStartPositions();
        if (playMode is { } mode && mode != previewManager.PlayMode) previewManager.ChangePlayMode(mode);
        previewManager.Simulate(time, assetsToSimulate);
    }

    public void CancelPreview(PreviewCleanMode cleanMode)
    {
        // Cleared first, so that a start callback arriving during or after the cancellation no
        // longer matches its own object.
        _latestStart = null;
        eventEditor.ResetEventLoadingCallback();
        if (previewManager.PlayingType == PlayingType.MultipleEvents)
        {
            previewManager.CancelLevelPreview(cleanMode);
            assetManager.CancelLoadingCurrentAssets();
        }
        else
        {
            previewManager.CancelTargetEventPreview();
        }

        ReportCancelledPreview();
    }

    public void StopCurrentPlayMode()
    {
        previewManager.StopEventPlayMode();
        // Stopping another play mode raises no PreviewCancelled and leaves the rendering settings
        // as they are.
        if (previewManager.PlayMode == PlayMode.Preview) ReportCancelledPreview();
    }

    /// <summary>
    /// The injection container calls this. A failed level preview thus ends as a cancelled one
    /// does, with the rendering settings undone.
    /// </summary>
    [Inject]
    private void Subscribe() => previewManager.LevelPreviewFailed += ReportCancelledPreview;

    private void ReportCancelledPreview()
    {
        EndPreview();
        PreviewCancelled?.Invoke();
    }

    private void EndPreview()
    {
        IsRunningLevelPreview = false;
        // A second call, or the end of an ordinary preview, stops here and leaves flags, scale and
        // watermark alone.
        if (!_isPlayingForRendering) return;

        _isPlayingForRendering = assetManager.WaitsForLine = avatarHelper.WaitsForLine = false;
        SetPictureInPictureRenderScale(1);

        // Between two pieces the player reports no cancellation to the watermark.
        watermarkControl.StopShowing();
    }

    private void SetPictureInPictureRenderScale(float scale)
    {
        // The load arguments cover set locations that load later, the loop those already loaded.
        // Both are needed, as a level's locations need not all be loaded when the scale changes.
        SetLocationLoadArgs.PictureInPictureRenderScale = scale;
        foreach (var setLocation in assetManager.GetAllLoadedAssets<ISetLocationAsset>()) setLocation.SetPictureInPictureRenderScale(scale);
    }
}
