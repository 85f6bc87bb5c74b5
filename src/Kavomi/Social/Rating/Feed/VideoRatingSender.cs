using Ravura.VideoServer;

namespace UIManaging.Pages.RatingFeed;

/// <summary>Tells the server each score, and tries again when it can't be reached.</summary>
public sealed class VideoRatingSender(IVideoRavura ravura, RatingFeedViewModel viewModel) : IStartable, IDisposable
{
    private const int MAX_RETRY_ATTEMPTS = 3;
    private const int RETRY_DELAY = 5;
    private const string ERROR_VIDEO_ALREADY_RATED = "ERROR_VIDEO_ALREADY_RATED";

    private readonly List<Task> _sending = [];

    /// <summary>The server pays only for a complete round, so whoever claims waits for this.</summary>
    public Task AllSent => Task.WhenAll(_sending);

    public void Initialize() => viewModel.RatingStarted += OnRatingStarted;

    public void Dispose()
    {
        viewModel.RatingStarted -= OnRatingStarted;
        foreach (var video in viewModel.RatingVideos) video.RatingChanged -= Send;
    }

    private void OnRatingStarted()
    {
        foreach (var video in viewModel.RatingVideos) video.RatingChanged += Send;
    }

    private void Send(RatingVideo video) => _sending.Add(RateVideoWithRetryAsync(video));

    private async Task RateVideoWithRetryAsync(RatingVideo video)
    {
        for (var attempt = 1; attempt <= MAX_RETRY_ATTEMPTS; attempt++)
        {
            var result = await ravura.RateVideoList(new RateVideoRequest
            {
                RaterLevelId = viewModel.Level.Id, RatedVideoId = video.Video.Id, Rating = video.Rating.Score,
            });
            if (!result.IsError) return;

            if (result.FailedWith(ERROR_VIDEO_ALREADY_RATED))
            {
                Log.Error("Error while rating video: " + result.ErrorMessage);
                return;
            }

            if (attempt == MAX_RETRY_ATTEMPTS)
            {
                Log.Error($"Failed to rate video after {attempt} attempts. Error: {result.ErrorMessage}");
                return;
            }

            Log.Warning($"Rating attempt {attempt} failed: {result.ErrorMessage}. Retrying in {RETRY_DELAY} seconds...");
            await Task.Delay(TimeSpan.FromSeconds(RETRY_DELAY));
        }
    }
}
