/*
 * The two modes around a take: one keeps the scene alive before recording, the other plays the
 * event while it is recorded. Neither calls OnEventDone, so both go on until they are stopped or
 * cancelled.
 */
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.Players.AssetPlayers;

namespace Modules.LevelManaging.Editing.Players.EventPlaying;

internal sealed class PreRecordingPlayingAlgorithm(
    IPlayersManager playersManager, EventAssetsProvider eventAssetsProvider, ICameraSystem cameraSystem,
    ICameraTemplatesManager cameraTemplatesManager) : EventPlayingAlgorithm(playersManager, eventAssetsProvider)
{
    public override PlayMode Mode => PlayMode.PreRecording;

    protected override IEnumerable<DbModelType> GetAssetTypesToIgnore() =>
        [.. PlayerManager.AudioTypes, DbModelType.FaceAnimation, DbModelType.CameraAnimation];

    protected override void OnNewPlayersAdded(List<IAssetPlayer> players)
    {
        // This mode has no end of its own, so body animations must restart when they run out.
        foreach (var player in players.OfType<BodyAnimationPlayer>()) player.SetAutoRestarting(true);
    }

    protected override void OnPlayStarted()
    {
        base.OnPlayStarted();
        // Poses the camera at the beginning of the template clip without playing it.
        cameraSystem.Simulate(cameraTemplatesManager.CurrentTemplateClip, 0);
    }
}

internal sealed class RecordingPlayingAlgorithm(
    IPlayersManager playersManager, EventAssetsProvider eventAssetsProvider, ICameraSystem cameraSystem,
    ICameraTemplatesManager cameraTemplatesManager) : EventPlayingAlgorithm(playersManager, eventAssetsProvider)
{
    public override PlayMode Mode => PlayMode.Recording;

    protected override IEnumerable<DbModelType> GetAssetTypesToIgnore() => [DbModelType.VoiceTrack];

    protected override void OnPlayStarted()
    {
        base.OnPlayStarted();
        // Must come before PlayTemplate, which moves the camera away from the state to be saved.
        cameraTemplatesManager.SaveCurrentCameraStateAsStartFrameForTemplates();
        cameraSystem.PlayTemplate(cameraTemplatesManager.CurrentTemplateClip, TemplatePlayingMode.Continuous);
    }

    /// <summary>
    /// Called by Stop but not by Cancel, so a cancelled recording does not pass here.
    /// </summary>
    protected override void OnStopped() => cameraSystem.PauseAnimation();
}
