/*
 * Plays a video on the media wall from the event's cue, wrapped into the length of the clip. The
 * setup supplies the wall and the cue, and without a wall each action is skipped. Simulating
 * starts the video at the wanted time and pauses it at once.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

/// <summary>Plays a user's video on the set location's media wall.</summary>
internal sealed class VideoAssetPlayer : GenericTimeDependAssetPlayer<IVideoClipAsset>
{
    /// <summary>Null too once its set location has been unloaded.</summary>
    public UserPhotoVideoPlayer? MediaWall { get => field != null ? field : null; set; }

    protected override void OnSimulate(float time)
    {
        if (MediaWall is not { } wall) return;

        // The sound goes off before the video starts, so that the moment until the pause is not
        // heard.
        wall.VideoPlayer.HasSound = false;
        wall.PlayVideo(Target.FilePath, Wrap(StartTime + time));
        wall.VideoPlayer.Pause();
    }

    protected override void OnPlay() => MediaWall?.PlayVideo(Target.FilePath, Wrap(StartTime));

    protected override void OnPause() => MediaWall?.VideoPlayer.Pause();

    protected override void OnResume() => MediaWall?.VideoPlayer.Play();

    protected override void OnStop() => OnPause();

    /// <summary>
    /// In a clip of 8 seconds, a start of 6 plus a time of 5 gives 11, which wraps to 3. With an
    /// unknown or zero duration the value stays as it is, since a remainder by zero would not be a
    /// number.
    /// </summary>
    private float Wrap(float seconds) => Target.RepresentedModel.Duration is int duration and > 0 ? seconds % duration.ToKilo() : seconds;
}

internal sealed class VideoAssetPlayerSetup(EventAssetsProvider eventAssets) : GenericSetup<VideoAssetPlayer>
{
    protected override void SetupPlayer(VideoAssetPlayer player, Event ev)
    {
        player.MediaWall = eventAssets.GetSetLocation(ev)?.MediaPlayer;
        // Without a cue the video begins at 0.
        player.SetStartTime(ev.GetSetLocationController()!.VideoActivationCue?.ToKilo() ?? 0);
    }
}
