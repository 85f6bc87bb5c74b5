using System.Collections;
using Engine.Tweens;
using Navigation.Args;

namespace UIManaging.Common;

/// <summary>
/// Plays the preview clip of a video again and again while it is in view. Clips that only rush past are not even opened, and one
/// that cannot be played is tried again, ever more rarely.
/// </summary>
public sealed class VideoThumbnail : BaseContextDataView<VideoThumbnailModel>
{
    private const double SECONDS_TO_RUSH_PAST = 0.15;
    private const double FADE_DURATION = 0.25;
    private const double DELAY_SECONDS = 1.0;
    private const double LONGEST_PAUSE = 5.0;

    [Expected] private MediaPlayer _player = null!;
    [Expected] private VideoDisplay _videoDisplay = null!;

    private double _pauseAfterError;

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
        if (!IsActiveAndEnabled || string.IsNullOrEmpty(ContextData?.VideoUrl)) return;

        Close();
        _pauseAfterError = DELAY_SECONDS;
        StartRoutine(After(SECONDS_TO_RUSH_PAST, Open));
    }

    private void Open()
    {
        _player.Headers.Clear();
        _player.Headers.AddRange(ContextData!.HttpHeaders);
        _player.Open(ContextData.VideoUrl!, MediaLocation.Web, autoPlay: true);
    }

    private void Close()
    {
        StopAllRoutines();
        MotionRunner.KillAllOf(_videoDisplay);
        _videoDisplay.Color = Color.WHITE with { A = 0 };
        _player.Close();
    }

    private void OnEventInvoked(MediaEvent occurred)
    {
        switch (occurred.Type)
        {
            case MediaEventType.FirstFrameReady:
                _videoDisplay.FadeTo(1, FADE_DURATION).Play();
                break;
            case MediaEventType.FinishedPlaying:
                StartRoutine(After(DELAY_SECONDS, _player.Play));
                break;
            case MediaEventType.Error:
                StartRoutine(After(_pauseAfterError, Open));
                _pauseAfterError = Math.Min(_pauseAfterError * 2, LONGEST_PAUSE);
                break;
        }
    }

    private static IEnumerator After(double seconds, Action action)
    {
        yield return Wait.RealSeconds(seconds);
        action();
    }
}
