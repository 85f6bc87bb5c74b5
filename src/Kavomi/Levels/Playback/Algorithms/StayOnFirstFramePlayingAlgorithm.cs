/*
 * Poses the event at time 0 instead of starting its players, and leaves audio out, though
 * IsRunning still turns true.
 */
using Extensions;
using Modules.LevelManaging.Editing.Players.AssetPlayers;

namespace Modules.LevelManaging.Editing.Players.EventPlaying;

internal sealed class StayOnFirstFramePlayingAlgorithm(IPlayersManager playersManager, EventAssetsProvider eventAssetsProvider)
    : EventPlayingAlgorithm(playersManager, eventAssetsProvider)
{
    public override PlayMode Mode => PlayMode.StayOnFirstFrame;

    protected override IEnumerable<DbModelType> GetAssetTypesToIgnore() => PlayerManager.AudioTypes;

    protected override void OnPlayStarted() => Simulate(0, TargetPlayingTypes);
}
