/*
 * Sends the score of each video to the server as soon as it is given, and keeps a list of those
 * not yet confirmed. Initialize waits for RatingStarted, and only then are the videos'
 * RatingChanged events hooked to Send. Send notes the request, lets TrySend make its attempts and
 * strikes it off after a success. What remains can be read from Unsent at any time.
 */
using Ravura.VideoServer;

namespace UIManaging.Pages.RatingFeed;

/// <summary>Tells the server each score, and tries again when it can't be reached.</summary>
public sealed class VideoRatingSender(IVideoRavura ravura, RatingFeedViewModel viewModel) : IStartable, IDisposable
{
    private const int MAX_RETRY_ATTEMPTS = 3;
    private const int RETRY_DELAY = 5;
    private const string ERROR_VIDEO_ALREADY_RATED = "ERROR_VIDEO_ALREADY_RATED";

    /// <summary>
    /// Keyed by video ID, so a later score for the same video takes the place of the earlier one.
    /// </summary>
    private readonly Dictionary<long, RateVideoRequest> _unsent = [];

    /// <summary>What the server may not have yet. It pays only for a complete round.</summary>
    public IReadOnlyCollection<RateVideoRequest> Unsent => _unsent.Values;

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

    private async void Send(RatingVideo video)
    {
        var stars = new RateVideoRequest { RaterLevelId = viewModel.Level.Id, RatedVideoId = video.Video.Id, Rating = video.Rating.Score };
        // Noted before the first attempt, so that Unsent also holds scores that are still on their
        // way.
        _unsent[stars.RatedVideoId] = stars;
        // During the wait a newer score may have taken this place, and that one must stay until
        // its own request succeeds.
        if (await TrySend(stars) && _unsent.GetValueOrDefault(stars.RatedVideoId) == stars) _unsent.Remove(stars.RatedVideoId);
    }

    private async Task<bool> TrySend(RateVideoRequest stars)
    {
        for (var attempt = 1; ; attempt++)
        {
            var result = await ravura.RateVideoList(stars);
            if (!result.IsError) return true;

            // The server has stars for this video, so another attempt is pointless and the request
            // counts as delivered.
            if (result.FailedWith(ERROR_VIDEO_ALREADY_RATED))
            {
                Log.Error("Error while rating video: " + result.ErrorMessage);
                return true;
            }

            // Three attempts with two pauses of 5 seconds between them; after that the request
            // stays in Unsent.
            if (attempt == MAX_RETRY_ATTEMPTS)
            {
                Log.Error($"Failed to rate video after {attempt} attempts. Error: {result.ErrorMessage}");
                return false;
            }

            Log.Warning($"Rating attempt {attempt} failed: {result.ErrorMessage}. Retrying in {RETRY_DELAY} seconds...");
            await Task.Delay(TimeSpan.FromSeconds(RETRY_DELAY));
            if (result.IsRequestCanceled) return false; // the next user must not rate in his place
        }
    }
}
