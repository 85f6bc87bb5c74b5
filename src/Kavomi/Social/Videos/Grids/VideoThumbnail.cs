/*
 * Runs a preview clip through one cycle: wait, take a turn, show a still, open the player, fade
 * in. OpenSoon starts the cycle when the view is enabled or gets a model, and Close ends it when
 * either is taken away. Player events drive the rest: the first frame replaces the still, an end
 * leads to a replay, and an error leads to another attempt. Views share OpeningTurns, so that no
 * two of them open a clip in the same frame.
 */
using System.Collections;
using Engine.Tweens;
using Navigation.Args;

namespace UIManaging.Common;

/// <summary>
/// Plays the preview clip of a video again and again while it is in view, and shows a still until it plays. Clips that only rush past
/// are not even opened, and one that cannot be played is tried again, ever more rarely.
/// </summary>
public sealed class VideoThumbnail : BaseContextDataView<VideoThumbnailModel>
{
    private const double SECONDS_TO_RUSH_PAST = 0.15;
    private const double FADE_DURATION = 0.25;
    private const double DELAY_SECONDS = 1.0;
    private const double LONGEST_PAUSE = 5.0;

    [Expected] private MediaPlayer _player = null!;
    [Expected] private VideoDisplay _videoDisplay = null!;

    [Optional] private PlaybackMode _playbackMode;

    [Inject] private VideoStills _stills = null!;

    private readonly TextureLoader _stillLoader;
    /// <summary>
    /// The wait before the next attempt; it grows with each error and goes back to one second in
    /// OpenSoon.
    /// </summary>
    private double _pauseAfterError;

    public VideoThumbnail() => _stillLoader = new TextureLoader(this, ShowStill);

    public enum PlaybackMode
    {
        /// <summary>Stands still for a second at its end.</summary>
        DelayedLoop,
        Loop,

        /// <summary>A second forwards, a second backwards.</summary>
        Yoyo,
    }

    protected override void OnCreated()
    {
        _videoDisplay.Player = _player;
        _player.Events += OnEventInvoked;
    }

    protected override void OnEnabled() => OpenSoon();

    protected override void OnDisabled() => Close();

    protected override void OnInitialized() => OpenSoon();

    protected override void BeforeCleanup() => Close();

    private void OpenSoon()
    {
        // Being enabled and getting a model can come in either order, so both call this method and
        // the one that comes second gets past the check.
        if (!IsActiveAndEnabled || string.IsNullOrEmpty(ContextData?.VideoUrl)) return;

        // Stops a pending start, so that two routines never open the same player.
        Close();
        _pauseAfterError = DELAY_SECONDS;
        StartRoutine(OpenAfter(SECONDS_TO_RUSH_PAST));
    }

    /// <summary>
    /// A frame kept from an earlier play is preferred; only without one is the picture fetched by
    /// its key.
    /// </summary>
    private async Task<Texture?> FindStill(VideoThumbnailModel model) =>
        _stills.Find(model.VideoUrl) ?? (model.PictureKey is { } key ? await _stills.Fetch(key) : null);

    private void ShowStill(Texture? still)
    {
        _videoDisplay.Still = still;
        if (still is not null) _videoDisplay.FadeTo(1, FADE_DURATION).Play();
    }

    /// <summary>Opening is costly, so clips that appear together take turns, one in each frame.</summary>
    private IEnumerator OpenAfter(double seconds)
    {
        yield return Wait.RealSeconds(seconds);
        var turns = World.Current.Get<OpeningTurns>();
        while (turns.LastFrame == Time.FrameCount) yield return null;
        // Claims this frame, so that other waiting views try again in the next one.
        turns.LastFrame = Time.FrameCount;
        // A new attempt after an error keeps the still that is already loaded or loading.
        if (_stillLoader.IsEmpty) _stillLoader.Load(_ => FindStill(ContextData!));
        Open();
    }

    private void Open()
    {
        (_player.Loop, _player.Rate) = (_playbackMode != PlaybackMode.Yoyo, 1);
        // Yoyo does not loop, as Bounce turns the clip around instead; of the other two modes only
        // DelayedLoop pauses.
        _player.LoopPause = _playbackMode == PlaybackMode.DelayedLoop ? DELAY_SECONDS : 0;
        // The player is used for one clip after another, and cookies of the last one must not go
        // along.
        _player.Headers.Clear();
        _player.Headers.AddRange(ContextData!.HttpHeaders);
        _player.Open(ContextData.VideoUrl!, MediaLocation.Web, autoPlay: true);
    }

    private void Close()
    {
        StopAllRoutines();
        // A fade still running would make the display visible again after it is set to
        // transparent.
        MotionRunner.KillAllOf(_videoDisplay);
        _videoDisplay.Color = Color.WHITE with { A = 0 };
        _player.Close();
        _stillLoader.Clear();
    }

    private void OnEventInvoked(MediaEvent occurred)
    {
        switch (occurred.Type)
        {
            case MediaEventType.FirstFrameReady:
                // Kept under the clip's address, where FindStill looks first next time.
                _ = _stills.Keep(ContextData!.VideoUrl!, _player.Texture!);
                _stillLoader.Clear();
                _videoDisplay.FadeTo(1, FADE_DURATION).Play();
                if (_playbackMode == PlaybackMode.Yoyo) StartRoutine(Bounce());
                break;
            case MediaEventType.FinishedPlaying:
                StartRoutine(PlayAgain());
                break;
            case MediaEventType.Error:
                StartRoutine(OpenAfter(_pauseAfterError));
                // Doubled after use, so the waits are 1, 2, 4, 5 and then 5 seconds each time.
                _pauseAfterError = Math.Min(_pauseAfterError * 2, LONGEST_PAUSE);
                break;
        }
    }

    /// <summary>
    /// Runs until Close stops all routines.
    /// </summary>
    private IEnumerator Bounce()
    {
        while (true)
        {
            yield return Wait.RealSeconds(DELAY_SECONDS);
            _player.Rate = -_player.Rate;
        }
    }

    private IEnumerator PlayAgain()
    {
        yield return Wait.RealSeconds(DELAY_SECONDS);
        _player.Play();
    }

    private sealed class OpeningTurns
    {
        /// <summary>
        /// Starts below any frame number, so the first view need not wait.
        /// </summary>
        public long LastFrame { get; set; } = -1;
    }
}
