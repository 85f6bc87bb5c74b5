/*
 * Drives the scene animations, the stopwatch and the default video of a set location together
 * through play, pause, resume and stop. SetTarget collects the animations first; the setup then
 * gives the start time, the picture-in-picture settings and the choice whether the default video
 * runs. SceneAnimationPlayer wraps one animation and applies time and speed to all of its states.
 */
using System.Numerics;
using Common;
using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Level.Full;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

/// <summary>Runs what moves in a set location by itself: its animations, and the media wall while nothing was chosen for it.</summary>
internal sealed class SetLocationAssetPlayer : GenericTimeDependAssetPlayer<ISetLocationAsset>
{
    private SceneAnimationPlayer[] _animationPlayers = [];
    private bool _playDefaultBackground;
    private PictureInPictureSettings? _pictureInPictureSettings;

    /// <summary>
    /// Null if the default video is not wanted or the set location has no media player, so the
    /// calls through it do nothing and the wall is left to whatever the event shows there.
    /// </summary>
    private UserPhotoVideoPlayer? DefaultBackground => _playDefaultBackground ? Target.MediaPlayer : null;

    /// <summary>
    /// The animations are gathered once for each target, so one that is added to the scene later is
    /// not driven.
    /// </summary>
    public override void SetTarget(IAsset target)
    {
        base.SetTarget(target);

        // The set location of a later event in a level is switched off while its player is made.
        var animations = Target.Scene.Roots.SelectMany(root => root.GetComponentsInChildren<SceneAnimation>(includeInactive: true));
        _animationPlayers = [.. animations.Select(animation => new SceneAnimationPlayer(animation))];
    }

    public void SetPlayDefaultBackground(bool playDefault) => _playDefaultBackground = playDefault;

    public void SetPictureInPictureSettings(PictureInPictureSettings? pictureSettings) => _pictureInPictureSettings = pictureSettings;

    /// <summary>
    /// Only places the picture; the time is not used, and animations and video stay as they are.
    /// </summary>
    protected override void OnSimulate(float time) => SetupPictureInPicture();

    protected override void OnPlay()
    {
        // The start time goes to the animations alone; the default video is started without it.
        foreach (var player in _animationPlayers) player.PlayAtTime(StartTime);
        Target.StopWatch.Start();
        DefaultBackground?.PlayDefaultVideo();
        SetupPictureInPicture();
    }

    protected override void OnPause()
    {
        foreach (var player in _animationPlayers) player.Pause();
        DefaultBackground?.VideoPlayer.Pause();
        Target.StopWatch.Stop();
    }

    /// <summary>
    /// Goes on from where the pause left off, whereas OnPlay puts the animations back to the start
    /// time.
    /// </summary>
    protected override void OnResume()
    {
        foreach (var player in _animationPlayers) player.Resume();
        Target.StopWatch.Start();
        DefaultBackground?.VideoPlayer.Play();
    }

    protected override void OnStop()
    {
        foreach (var player in _animationPlayers) player.Stop();
        DefaultBackground?.VideoPlayer.Stop();
        // Reset also clears the elapsed time, which the Stop in OnPause keeps.
        Target.StopWatch.Reset();
    }

    private void SetupPictureInPicture()
    {
        // Both the controller and the settings are needed. If either is missing, the camera's
        // aspect is left alone too.
        if (Target.PictureInPictureController is not { } picture || _pictureInPictureSettings is not { } settings) return;

        picture.PictureSize = settings.Scale;
        picture.PictureNormalizedPosition = new Vector2(settings.Position.X, settings.Position.Y);
        picture.Rotation = settings.Rotation;
        Target.Camera.Aspect = Constants.VideoRenderingResolution.PORTRAIT_ASPECT;
    }
}

internal sealed class SceneAnimationPlayer(SceneAnimation animation)
{
    public void PlayAtTime(float time)
    {
        foreach (var state in animation.States) state.Time = time;
        // An earlier pause may have left the states at speed 0, which would hold the animation
        // still after Play.
        Resume();
        animation.Play();
    }

    /// <summary>
    /// Speed 0 keeps the time of each state, so Resume continues from the same point.
    /// </summary>
    public void Pause() => SetSpeed(0);

    public void Resume() => SetSpeed(1);

    public void Stop() => animation.Stop();

    private void SetSpeed(float speed)
    {
        foreach (var state in animation.States) state.Speed = speed;
    }
}

internal sealed class SetLocationPlayerSetup : GenericSetup<SetLocationAssetPlayer>
{
    protected override void SetupPlayer(SetLocationAssetPlayer player, Event ev)
    {
        // The event must have a set location controller; there is no fallback.
        var controller = ev.GetSetLocationController()!;
        var hasMediaWall = controller.SetLocation.AllowPhoto || controller.SetLocation.AllowVideo;
        player.SetStartTime(controller.ActivationCue.ToKilo());
        player.SetPictureInPictureSettings(controller.PictureInPictureSettings);
        // A wall that allows photos or videos plays the default only while photo, video and
        // background are all null; a single one of them turns it off.
        player.SetPlayDefaultBackground(hasMediaWall && controller is { Photo: null, VideoClip: null, SetLocationBackground: null });
    }
}
