/*
 * Keeps one algorithm for each play mode and sends every request to that of the current mode.
 * PlayEvent stops what runs, has the event editor load the event, and in the callback switches the
 * mode, then calls Init and Play. CurrentPlayMode, _previousMode and the pending callback are the
 * shared state: the first two change together in ChangePlayMode, and the callback is spent in
 * OnEventDone.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Editing.Players.EventPlaying;

namespace Modules.LevelManaging.Editing.Players;

internal interface IEventPlayControl
{
    PlayMode CurrentPlayMode { get; }

    Event? TargetEvent { get; }

    void ChangePlayMode(PlayMode playMode);

    /// <summary>
    /// onEventPlayed comes when a mode that plays once reaches its end. Stop and Cancel do not
    /// raise EventDone, so neither calls it.
    /// </summary>
    void PlayEvent(PlayMode playMode, Event eventData, Action? onEventLoaded = null, Action? onEventPlayed = null);

    void CancelEventPreview();

    void PauseCurrentPlayMode();

    void ResumeCurrentPlayMode();

    void StopCurrentPlayMode();

    void RefreshPlayers(DbModelType modelType, Event ev);

    void CleanUp();

    void PauseAudio();

    void PauseCaption(long captionId);

    void ResumeCaption(long captionId);

    void Simulate(float time, DbModelType[]? targetTypes);
}

/// <summary>Makes an event the target, and once its scene stands, starts the algorithm of a play mode on it.</summary>
internal sealed class EventPlayControl : IEventPlayControl
{
    private readonly IEventEditor _eventEditor;
    private readonly IAssetTypesProvider _assetTypesProvider;
    private readonly Dictionary<PlayMode, EventPlayingAlgorithm> _algorithms;
    private PlayMode _previousMode;
    /// <summary>
    /// The mode is stored with the callback, so that the end of another mode cannot use it up.
    /// </summary>
    private (PlayMode Mode, Action? Callback)? _onEventPlayed;

    public EventPlayControl(IEventEditor eventEditor, IAssetTypesProvider assetTypesProvider, EventPlayingAlgorithm[] algorithms)
    {
        (_eventEditor, _assetTypesProvider) = (eventEditor, assetTypesProvider);
        // Throws when two algorithms have the same mode.
        _algorithms = algorithms.ToDictionary(algorithm => algorithm.Mode);
        foreach (var algorithm in algorithms) algorithm.EventDone += () => OnEventDone(algorithm.Mode);
    }

    public PlayMode CurrentPlayMode { get; private set; }

    public Event? TargetEvent => _eventEditor.TargetEvent;

    /// <summary>
    /// Throws when no algorithm was given for the current mode.
    /// </summary>
    private EventPlayingAlgorithm CurrentPlayingAlgorithm => _algorithms[CurrentPlayMode];

    public void ChangePlayMode(PlayMode playMode)
    {
        if (playMode == CurrentPlayMode) return;

        // Must run before the swap, as it stops the algorithm of CurrentPlayMode.
        StopCurrentPlayMode();
        (_previousMode, CurrentPlayMode) = (CurrentPlayMode, playMode);
    }

    public void PlayEvent(PlayMode playMode, Event eventData, Action? onEventLoaded = null, Action? onEventPlayed = null)
    {
        StopCurrentPlayMode();
        // Dropped before loading starts, so that the callback of the event before is not called
        // for this one.
        _onEventPlayed = null;
        _eventEditor.SetTargetEvent(eventData, OnLoaded, refocusCamera: playMode != PlayMode.Preview);

        void OnLoaded()
        {
            ChangePlayMode(playMode);
            _onEventPlayed = (playMode, onEventPlayed);
            onEventLoaded?.Invoke();

            // Who was called back may have posed the scene in another mode, or gone on to the next take.
            ChangePlayMode(playMode);
            CurrentPlayingAlgorithm.Init(TargetEvent ?? eventData);
            CurrentPlayingAlgorithm.Play();
        }
    }

    public void CancelEventPreview()
    {
        // After Cancel nothing runs, so the stop inside PlayEvent does nothing and OnStopped is
        // skipped. Going from PreRecording to Preview and cancelling leads back to PreRecording,
        // with Preview as the previous mode.
        CurrentPlayingAlgorithm.Cancel();
        if (TargetEvent is not null) PlayEvent(_previousMode, TargetEvent);
    }

    public void PauseCurrentPlayMode() => CurrentPlayingAlgorithm.Pause();

    public void ResumeCurrentPlayMode() => CurrentPlayingAlgorithm.Resume();

    public void StopCurrentPlayMode()
    {
        if (CurrentPlayingAlgorithm.IsRunning) CurrentPlayingAlgorithm.Stop();
    }

    public void RefreshPlayers(DbModelType modelType, Event ev) => CurrentPlayingAlgorithm.RefreshAssetPlayers(modelType, ev);

    public void CleanUp()
    {
        CurrentPlayingAlgorithm.RemoveAllAssetPlayers();
        _onEventPlayed = null;
    }

    public void PauseAudio() => CurrentPlayingAlgorithm.PauseAudio();

    public void PauseCaption(long captionId) => CurrentPlayingAlgorithm.PauseCaption(captionId);

    public void ResumeCaption(long captionId) => CurrentPlayingAlgorithm.ResumeCaption(captionId);

    public void Simulate(float time, DbModelType[]? targetTypes)
    {
        StopCurrentPlayMode();
        if (TargetEvent is not { } ev) return;

        // Builds the players anew on each call. Types that the current mode ignores get no player,
        // so they are not posed even when asked for.
        CurrentPlayingAlgorithm.Init(ev);
        CurrentPlayingAlgorithm.Simulate(time, targetTypes is null or [] ? [.. _assetTypesProvider.AssetTypes] : targetTypes);
    }

    private void OnEventDone(PlayMode mode)
    {
        if (_onEventPlayed is not { } pending || pending.Mode != mode || mode != CurrentPlayMode) return;

        // Cleared before the call, because the callback may start another event and store its own.
        _onEventPlayed = null;
        pending.Callback?.Invoke();
    }
}
