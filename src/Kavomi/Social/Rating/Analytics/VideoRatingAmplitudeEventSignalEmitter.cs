/*
 * Turns a rating round into analytics events. RatingStarted attaches the handlers for scores and
 * completion, each score is stored with the time it took, and the end of the round packs the
 * stored scores into one event. Completion emits and clears them; a skip emits them with its
 * reason, while other cancellations save them to a file for the next login.
 */
using System.Diagnostics;
using Modules.Amplitude;

namespace UIManaging.Pages.RatingFeed.Analytics;

/// <summary>Reports the start of a round and its end, with all scores.</summary>
public sealed class VideoRatingAmplitudeEventSignalEmitter(
    SignalBus signalBus, RatingFeedViewModel viewModel,
    VideoRatingAmplitudeEventsFileHandler fileHandler) : BaseAmplitudeEventSignalEmitter(signalBus)
{
    private const float LONGEST_VOTING_TIME = 20;

    private readonly Stopwatch _stopwatch = new();
    private readonly List<VideoRatingEventData> _videoRatingEvents = [];

    public override void Initialize()
    {
        viewModel.RatingStarted += OnRatingStarted;
        viewModel.RatingCancelled += OnRatingCancelled;
    }

    public override void Dispose()
    {
        viewModel.RatingCancelled -= OnRatingCancelled;
        viewModel.RatingStarted -= OnRatingStarted;
        // Needs no check for a running round, as removing a handler that is not attached does
        // nothing.
        StopTracking();
    }

    private void OnRatingStarted()
    {
        Emit(new VideoRatingStartedAmplitudeEvent(viewModel.Level.Id, viewModel.RatingVideos));
        viewModel.RatingFeedProgress.Completed += OnRatingCompleted;
        foreach (var video in viewModel.RatingVideos) video.RatingChanged += OnRatingChanged;
        _stopwatch.Start();
    }

    private void StopTracking()
    {
        viewModel.RatingFeedProgress.Completed -= OnRatingCompleted;
        foreach (var video in viewModel.RatingVideos) video.RatingChanged -= OnRatingChanged;
    }

    private void OnRatingChanged(RatingVideo video)
    {
        // Seconds since the start or the previous score, capped: 7.5 stays 7.5, but 35 becomes 20.
        var votingTime = Math.Min((float)_stopwatch.Elapsed.TotalSeconds, LONGEST_VOTING_TIME);
        _stopwatch.Restart();
        _videoRatingEvents.Add(new VideoRatingEventData(video.Video.Id, video.Rating.Score, votingTime, Time.UtcNow));
    }

    private void OnRatingCompleted()
    {
        StopTracking();
        _stopwatch.Stop();
        Emit(new VideoRatingCompletedAmplitudeEvent(_videoRatingEvents));
        // Clearing must wait until the event has copied the values into its own lists. With
        // nothing left, a skip on the favourites view afterwards reports no cancellation from
        // here.
        _videoRatingEvents.Clear();
    }

    private void OnRatingCancelled(VideoRatingCancellationReason reason)
    {
        if (_videoRatingEvents.Count == 0) return;

        var cancelled = new VideoRatingCancelledAmplitudeEvent(_videoRatingEvents, reason);
        if (reason == VideoRatingCancellationReason.Skipped) Emit(cancelled);
        else fileHandler.Save(cancelled);
    }
}
