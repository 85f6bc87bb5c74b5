/*
 * Holds the asset players of one event and starts, pauses, stops and refreshes them together. Init
 * must come before Play: it reads the length and fills CurrentPlayers, which the other methods
 * then work on. Subclasses shape a play mode through the hooks: which asset types to leave out,
 * what happens on start, stop and cancel, and when to call OnEventDone. IsRunning is the shared
 * switch that decides whether pausing, stopping and refreshing touch the players.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Editing.Players.AssetPlayers;

namespace Modules.LevelManaging.Editing.Players.EventPlaying;

/// <summary>Drives the players of one event in the way of one play mode.</summary>
internal abstract class EventPlayingAlgorithm(IPlayersManager playersManager, EventAssetsProvider eventAssetsProvider)
{
    public event Action? EventStarted;

    /// <summary>Only modes that play the event once come to an end.</summary>
    public event Action? EventDone;

    public abstract PlayMode Mode { get; }

    public bool IsRunning { get; private set; }

    protected IPlayersManager PlayerManager => playersManager;

    protected List<IAssetPlayer> CurrentPlayers { get; } = [];

    /// <summary>In seconds.</summary>
    protected float EventLength { get; private set; }

    /// <summary>
    /// Worked out at the first use and then kept, so GetAssetTypesToIgnore must give the same
    /// answer for the life of the algorithm.
    /// </summary>
    protected DbModelType[] TargetPlayingTypes => field ??= [.. playersManager.PlayableTypes.Except(GetAssetTypesToIgnore())];

    public void Init(Event ev)
    {
        // Length is in milliseconds: 2500 becomes 2.5.
        EventLength = ev.Length.ToKilo();
        RemoveAllAssetPlayers();
        AddPlayers(ev, TargetPlayingTypes);
    }

    public void Play()
    {
        // Set before the hook, so that code run by OnPlayStarted already sees a running algorithm.
        IsRunning = true;
        OnPlayStarted();
        EventStarted?.Invoke();
    }

    public void Pause()
    {
        if (!IsRunning) return;

        CurrentPlayers.ForEach(player => player.Pause());
        IsRunning = false;
    }

    public void Resume()
    {
        IsRunning = true;
        CurrentPlayers.ForEach(player => player.Resume());
    }

    public void Stop()
    {
        // Does nothing to the players when not running, but OnStopped is called in either case.
        StopEvent();
        OnStopped();
    }

    public void Cancel()
    {
        // The hook runs before the players are stopped, so it can still work with them in their
        // playing state. OnStopped is not called on this path.
        OnCanceled();
        StopEvent();
    }

    /// <summary>
    /// Replaces the players of one type while the others play on. In a running event the new ones
    /// are started at once, else they would stand still.
    /// </summary>
    public void RefreshAssetPlayers(DbModelType targetType, Event ev)
    {
        if (!TargetPlayingTypes.Contains(targetType)) return;

        RemovePlayers(player => player.TargetType == targetType);
        var players = AddPlayers(ev, [targetType]);
        if (IsRunning) players.ForEach(player => player.Play());
    }

    public void RemoveAllAssetPlayers() => RemovePlayers(_ => true);

    public void PauseAudio() => CurrentPlayers.OfType<IAudioAssetPlayer>().FirstOrDefault()?.Pause();

    public void PauseCaption(long captionId) => FindCaptionPlayer(captionId)?.Pause();

    public void ResumeCaption(long captionId) => FindCaptionPlayer(captionId)?.Resume();

    public virtual void Simulate(float time, DbModelType[] targetTypes)
    {
        foreach (var player in CurrentPlayers.Where(player => targetTypes.Contains(player.TargetType))) player.Simulate(time);
    }

    protected virtual IEnumerable<DbModelType> GetAssetTypesToIgnore() => [];

    protected virtual void OnNewPlayersAdded(List<IAssetPlayer> players) { }

    protected virtual void OnPlayStarted() => CurrentPlayers.ForEach(player => player.Play());

    protected virtual void OnCanceled() { }

    protected virtual void OnStopped() { }

    protected virtual void OnEventDone()
    {
        // Stopped first, so that listeners of EventDone find IsRunning false and may start the
        // next play.
        Stop();
        EventDone?.Invoke();
    }

    private List<IAssetPlayer> AddPlayers(Event ev, DbModelType[] types)
    {
        var players = eventAssetsProvider.GetLoadedAssets(ev, types).Select(playersManager.CreateAssetPlayer).ToList();
        CurrentPlayers.AddRange(players);
        // The whole batch is in CurrentPlayers and set up before OnNewPlayersAdded, so the hook
        // can rely on configured players.
        foreach (var player in players) playersManager.GetSetup(player.TargetType).Setup(player, ev);
        OnNewPlayersAdded(players);
        return players;
    }

    private void RemovePlayers(Predicate<IAssetPlayer> condition)
    {
        // Cleanup needs the players that match, so it comes before they are dropped from the list.
        foreach (var player in CurrentPlayers.FindAll(condition)) player.Cleanup();
        CurrentPlayers.RemoveAll(condition);
    }

    private void StopEvent()
    {
        if (!IsRunning) return;

        IsRunning = false;
        CurrentPlayers.ForEach(player => player.Stop());
    }

    private CaptionAssetPlayer? FindCaptionPlayer(long captionId) =>
        CurrentPlayers.OfType<CaptionAssetPlayer>().FirstOrDefault(player => player.AssetId == captionId);
}
