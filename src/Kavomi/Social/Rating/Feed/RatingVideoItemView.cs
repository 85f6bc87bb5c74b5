/*
 * Shows one video of the round and takes it through its turn. Open loads the media without
 * starting it, and Play marks that the turn has come. Playback begins when both the turn and the
 * player's ReadyToPlay event are there, whichever is later; two flags remember the one that came
 * first. StartPlaying then sets off the music text, the countdown and the signal in one go. Stop
 * ends the turn and leaves the media open until the cleanup.
 */
using Extensions;
using Navigation.Args;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Pages.Feed.Core;

namespace UIManaging.Pages.RatingFeed;

/// <summary>A video to rate. It can be opened before its turn, so that it starts at once.</summary>
public sealed class RatingVideoItemView : BaseContextDataView<RatingVideo>
{
    private const double FADE_SECONDS = 0.3;

    [Expected] private MediaPlayer _videoPlayer = null!;
    [Expected] private VideoRatingPanel _ratingPanel = null!;
    [Expected] private NicknameView _nicknameView = null!;
    [Expected] private RatingFeedFollowButton _followButton = null!;
    [Expected] private VideoSongPanel _musicPanel = null!;

    /// <summary>Lies over a video that is not the user's concern yet, or no more.</summary>
    [Expected] private CanvasGroup _shade = null!;

    [Inject] private SignalBus _signalBus = null!;

    private bool _isReadyToPlay;
    private bool _isWaitingToPlay;

    public void Open()
    {
        // A video that was opened ahead gets here again from Play, and IsOpen keeps it from
        // loading twice. Without a RedirectUrl nothing is opened, so this call leads to no
        // ReadyToPlay and no countdown, but the stars still take a tap.
        if (_videoPlayer.IsOpen || string.IsNullOrEmpty(ContextData!.Video.RedirectUrl)) return;

        var source = new VideoThumbnailModel(ContextData.Video.RedirectUrl, signedCookies: ContextData.Video.SignedCookies);
        _videoPlayer.Headers.Clear();
        _videoPlayer.Headers.AddRange(source.HttpHeaders);
        _videoPlayer.Open(source.VideoUrl!, MediaLocation.Web, autoPlay: false);
    }

    /// <summary>It is this video's turn. One that can't be played can be rated all the same.</summary>
    public void Play()
    {
        Open();
        _followButton.Initialize(ContextData!.Video); // its creator may have been followed at an earlier video
        _shade.FadeTo(0, FADE_SECONDS).Play();
        _ratingPanel.AllowRating();
        // A preloaded video starts here; one that is still loading is started by OnPlayerEvent.
        if (_isReadyToPlay) StartPlaying();
        else _isWaitingToPlay = true;
    }

    public void Stop()
    {
        _shade.FadeTo(1, FADE_SECONDS).Play();
        // Otherwise a ReadyToPlay that comes after the turn would start the video under the shade.
        _isWaitingToPlay = false;
        _videoPlayer.Pause();
        _musicPanel.StopScrolling();
        _ratingPanel.CleanUp();
    }

    protected override void OnCreated() => _videoPlayer.Events += OnPlayerEvent;

    protected override void OnInitialized()
    {
        var video = ContextData!.Video;
        _shade.Alpha = 1;
        (_isReadyToPlay, _isWaitingToPlay) = (false, false);
        _ratingPanel.Initialize(ContextData.Rating);
        _nicknameView.Initialize(new NicknameModel { Nickname = video.Owner?.Nickname });
        _followButton.Initialize(video);
        _musicPanel.Initialize(video);
    }

    protected override void BeforeCleanup()
    {
        if (IsDestroyed || ContextData is null) return;

        _videoPlayer.Close();
        _ratingPanel.CleanUp();
        _nicknameView.CleanUp();
        _followButton.CleanUp();
        _musicPanel.CleanUp();
    }

    private void OnPlayerEvent(MediaEvent occurred)
    {
        if (occurred.Type != MediaEventType.ReadyToPlay) return;

        // Kept until the next OnInitialized, so that Play can come long after the event.
        _isReadyToPlay = true;
        if (_isWaitingToPlay) StartPlaying();
    }

    private void StartPlaying()
    {
        // A further ReadyToPlay then can't restart the countdown or fire the signal again.
        _isWaitingToPlay = false;
        _videoPlayer.Loop = true;
        _videoPlayer.Play();
        _musicPanel.StartScrolling();
        _ratingPanel.StartRatingCountdown();
        _signalBus.Fire(new RatingVideoStartedPlayingSignal(ContextData!, Time.UtcNow));
    }
}
