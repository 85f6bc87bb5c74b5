using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.Players.AssetPlayers;

namespace Modules.LevelManaging.Editing.Players;

/// <summary>The players of one piece of a level: one for each asset, shared by the events that use it.</summary>
internal sealed class LevelPiecePlayers(
    IPlayersManager playersManager, EventAssetsProvider eventAssetsProvider, AssetPlayStateOnEventSwitchingManager switchingManager)
{
    private IAssetPlayer[] _players = [];
    private List<IAssetPlayer> _eventPlayers = [];

    public void Create(IEnumerable<IAsset> assets)
    {
        Clear();
        _players = [.. assets.Where(asset => playersManager.IsSupported(asset.AssetType)).Select(playersManager.CreateAssetPlayer)];
    }

    /// <summary>Shows all of an event that can be seen without its sound, with players of its own.</summary>
    public void Simulate(Event ev, float time)
    {
        Create(GetAssets(ev));
        foreach (var player in Prepare(ev))
        {
            if (player.TargetType != DbModelType.FaceAnimation && !player.TargetType.IsAudioType()) player.Simulate(time);
        }
    }

    /// <summary>Players that run on from the event before are left alone.</summary>
    /// <param name="ev">What to play.</param>
    /// <param name="elapsed">
    /// Seconds of it that the last frame before has taken already. The music begins behind them, so that it does not slip from
    /// take to take.
    /// </param>
    public void Play(Event ev, float elapsed)
    {
        _eventPlayers = Prepare(ev);
        foreach (var music in _eventPlayers.OfType<AudioAssetPlayer>())
            music.SetStartTime(ev.GetMusicController()!.ActivationCue.ToKilo() + elapsed);
        foreach (var player in _eventPlayers.Where(player => !player.IsPlaying)) player.Play();
    }

    public void Finish(Event ev, Event? nextEvent)
    {
        foreach (var player in _eventPlayers)
        {
            if (nextEvent is null || switchingManager.ShouldStopBetweenEvents(ev, nextEvent, player)) player.Stop();
        }
    }

    public void Clear()
    {
        foreach (var player in _players)
        {
            if (player.IsPlaying) player.Stop();
            player.Cleanup();
        }

        (_players, _eventPlayers) = ([], []);
    }

    private IAsset[] GetAssets(Event ev) => eventAssetsProvider.GetLoadedAssets(ev, [.. playersManager.PlayableTypes]);

    private List<IAssetPlayer> Prepare(Event ev)
    {
        var found = new List<IAssetPlayer>();
        foreach (var asset in GetAssets(ev))
        {
            if (_players.FirstOrDefault(player => player.TargetAsset.Equals(asset)) is { } known) found.Add(known);
            else Log.Warning($"Player not found for: {asset.AssetType} {asset.Id}");
        }

        foreach (var player in found) playersManager.GetSetup(player.TargetType).Setup(player, ev);
        return found;
    }
}
