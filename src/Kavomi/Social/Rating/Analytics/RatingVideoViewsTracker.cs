/*
 * Collects one VideoView for each start signal of a rating video and hands the list on when the
 * round ends. Completion sends it; a cancelled round sends it too, unless the program is quitting,
 * when it goes to a file instead. Initialize must run first, and Dispose takes back the same three
 * subscriptions.
 */
using Modules.VideoStreaming.Feed;
using Ravura.VideoServer;

namespace UIManaging.Pages.RatingFeed.Analytics;

/// <summary>Counts the videos of a round as watched.</summary>
public sealed class RatingVideoViewsTracker(
    SignalBus signalBus, RatingFeedViewModel viewModel, RatingVideoViewsFileHandler fileHandler, VideoViewSender videoViewSender)
    : IStartable, IDisposable
{
    private readonly List<VideoView> _videoViews = [];

    public void Initialize()
    {
        signalBus.Subscribe<RatingVideoStartedPlayingSignal>(OnVideoStartedPlaying);
        viewModel.RatingFeedProgress.Completed += Send;
        viewModel.RatingCancelled += OnRatingCancelled;
    }

    public void Dispose()
    {
        viewModel.RatingCancelled -= OnRatingCancelled;
        viewModel.RatingFeedProgress.Completed -= Send;
        signalBus.Unsubscribe<RatingVideoStartedPlayingSignal>(OnVideoStartedPlaying);
    }

    private void OnVideoStartedPlaying(RatingVideoStartedPlayingSignal signal) => _videoViews.Add(new VideoView
    {
        VideoId = signal.RatingVideo.Video.Id,
        ViewDate = signal.Timestamp,
        FeedTab = VideoListType.Voting.ToString(),
        FeedType = "Rating Feed",
    });

    private void Send() => videoViewSender.Send([.. _videoViews]);

    private void OnRatingCancelled(VideoRatingCancellationReason reason)
    {
        // The view model's own cancellations, AlreadyRated and VideosUnavailable, come before
        // StartRating, so the list is still empty then.
        if (_videoViews.Count == 0) return;

        if (reason == VideoRatingCancellationReason.ApplicationQuit) fileHandler.Save(_videoViews);
        else Send();
    }
}
