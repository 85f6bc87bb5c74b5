/*
 * Runs previews of a whole level or of a single event and frees assets afterwards as the clean
 * mode asks. Starting one kind first stops or cancels the other, then records the playing type and
 * the clean mode. On completion the memory is cleared before the caller's callback runs.
 * Cancelling and failing clear it too, and the remaining play commands are passed on to the event
 * control. Subscribe, called by injection, connects the level control's events to the ones offered
 * here.
 */
using Engine.Files;
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.Players.AssetPlayers;
using Modules.LevelManaging.Editing.Players.EventPlaying;

namespace Modules.LevelManaging.Editing.Players;

internal sealed class PreviewManager(
    ILevelPlayControl levelPlayControl, IEventPlayControl eventPlayControl, IAssetManager assetManager,
    EventAssetsProvider eventAssetsProvider, IPlayableTypesProvider playableTypes, ICameraSystem cameraSystem) : IPreviewManager
{
    /// <summary>The program stands still while memory is collected, so the last pictures of a film go to its encoder first.</summary>
    private const int FRAMES_UNTIL_COLLECTION = 2;

    /// <summary>
    /// Kept for cancelling a single event and for a failed level, where no mode is passed in. The
    /// completion callbacks use the mode of their own call instead, so a later preview cannot
    /// change it.
    /// </summary>
    private PreviewCleanMode _cleanMode;

    public event Action? PlayingEventSwitched;

    public event Action? LevelPiecePlayingCompleted;

    public event Action? NextLevelPiecePlayingStarted;

    public event Action? LevelPreviewFailed;

    /// <summary>
    /// Keeps its value after a preview has ended, so it tells which kind was started last and not
    /// whether anything is playing.
    /// </summary>
    public PlayingType PlayingType { get; private set; }

    /// <summary>
    /// For a level the answer is Preview, whatever mode the event control is in.
    /// </summary>
    public PlayMode PlayMode => PlayingType == PlayingType.MultipleEvents ? PlayMode.Preview : eventPlayControl.CurrentPlayMode;

    public void PlayLevelPreview(
        Level levelData, int firstEventIndex, MemoryConsumingMode mode, PreviewCleanMode cleanMode, RenderTexture? outputTexture,
        Action? onEventStarted = null, Action? onCompleted = null)
    {
        // An event that is still playing would otherwise share the scene with the level.
        eventPlayControl.StopCurrentPlayMode();
        (PlayingType, _cleanMode) = (PlayingType.MultipleEvents, cleanMode);
        levelPlayControl.PlayLevelPreview(levelData, firstEventIndex, mode, outputTexture, onEventStarted, () =>
        {
            // Cleared before the callback, because a preview started from there would lose the
            // assets it had just loaded.
            ClearMemory(cleanMode, levelData.Event);
            onCompleted?.Invoke();
        });
    }

    public void CancelLevelPreview(PreviewCleanMode cleanMode)
    {
        levelPlayControl.CancelLevelPreview();
        // Without a target level the list is empty: the two modes that keep one event then unload
        // nothing, while ReleaseAll still unloads everything.
        ClearMemory(cleanMode, levelPlayControl.TargetLevel?.Event ?? []);
    }

    public void ChangePlayMode(PlayMode playMode) => eventPlayControl.ChangePlayMode(playMode);

    public void PlayEvent(
        PlayMode mode, Event eventData, PreviewCleanMode cleanMode, Action? onEventLoaded = null, Action? onEventPlayed = null)
    {
        // It would take the scene back at its next event.
        levelPlayControl.CancelLevelPreview();
        (PlayingType, _cleanMode) = (PlayingType.SingleEvent, cleanMode);
        eventPlayControl.PlayEvent(mode, eventData, onEventLoaded, OnPlayed);

        void OnPlayed()
        {
            // With one event in the list, KeepFirstEvent and KeepLastEvent come to the same: this
            // event's assets stay.
            ClearMemory(cleanMode, [eventData]);
            onEventPlayed?.Invoke();
        }
    }

    public void CancelTargetEventPreview()
    {
        eventPlayControl.CancelEventPreview();
        // Without a target event nothing is cleared, not even for ReleaseAll.
        if (eventPlayControl.TargetEvent is { } ev) ClearMemory(_cleanMode, [ev]);
    }

    public void PauseEventPlayMode() => eventPlayControl.PauseCurrentPlayMode();

    public void ResumeEventPlayMode() => eventPlayControl.ResumeCurrentPlayMode();

    public void StopEventPlayMode() => eventPlayControl.StopCurrentPlayMode();

    public void PauseAudio() => eventPlayControl.PauseAudio();

    public void PauseCaption(long captionId) => eventPlayControl.PauseCaption(captionId);

    public void ResumeCaption(long captionId) => eventPlayControl.ResumeCaption(captionId);

    public void RefreshPlayers(Event ev, params DbModelType[] types)
    {
        foreach (var type in types) eventPlayControl.RefreshPlayers(type, ev);
    }

    public void CleanUp() => eventPlayControl.CleanUp();

    public void Simulate(float time, params DbModelType[]? assetsToSimulate) => eventPlayControl.Simulate(time, assetsToSimulate);

    [Inject]
    private void Subscribe()
    {
        // The lambdas read the event each time it is raised, so handlers added after the injection
        // are called as well.
        levelPlayControl.PlayingEventSwitched += () => PlayingEventSwitched?.Invoke();
        levelPlayControl.NextLevelPiecePlayingStarted += () => NextLevelPiecePlayingStarted?.Invoke();
        levelPlayControl.LevelPiecePlayingCompleted += () => LevelPiecePlayingCompleted?.Invoke();
        levelPlayControl.LevelPreviewFailed += OnLevelPreviewFailed;
    }

    /// <summary>
    /// After a single event has taken over, the failure is only reported. Otherwise the memory is
    /// cleared first, so handlers may load anew.
    /// </summary>
    private void OnLevelPreviewFailed()
    {
        // An event that has taken the scene over needs its assets.
        if (PlayingType == PlayingType.MultipleEvents) ClearMemory(_cleanMode, levelPlayControl.TargetLevel!.Event);
        LevelPreviewFailed?.Invoke();
    }

    /// <summary>
    /// First and last go by LevelSequence, not by the order of the collection: for sequences 3, 1,
    /// 2 KeepFirstEvent keeps the assets of 1 and KeepLastEvent those of 3.
    /// </summary>
    private void ClearMemory(PreviewCleanMode cleanMode, ICollection<Event> playedEvents)
    {
        switch (cleanMode)
        {
            case PreviewCleanMode.KeepAll:
                break;
            case PreviewCleanMode.KeepFirstEvent:
                UnloadAssets(keepAssetsEvent: playedEvents.MinBy(ev => ev.LevelSequence));
                break;
            case PreviewCleanMode.KeepLastEvent:
                UnloadAssets(keepAssetsEvent: playedEvents.MaxBy(ev => ev.LevelSequence));
                break;
            case PreviewCleanMode.ReleaseAll:
                // The camera system lets go of its camera before the unloading, since everything
                // loaded disappears in the step after.
                cameraSystem.ForgetCamera();
                cameraSystem.Enable(false);
                assetManager.UnloadAll();
                // Only scheduled here: the method returns, and a completion callback runs, before
                // the unused resources are collected.
                RoutineSource.Instance.ExecuteWithFramesDelay(FRAMES_UNTIL_COLLECTION, Resources.UnloadUnused);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(cleanMode), cleanMode, null);
        }
    }

    private void UnloadAssets(Event? keepAssetsEvent)
    {
        // MinBy and MaxBy give null for an empty list. Returning here leaves all assets loaded, as
        // there is no event to keep any for.
        if (keepAssetsEvent is null) return;

        // Only the playable types are asked for, so a type without a player must not be expected
        // among the kept assets.
        assetManager.UnloadAllExceptFor(eventAssetsProvider.GetLoadedAssets(keepAssetsEvent, [.. playableTypes.PlayableTypes]));
    }
}
