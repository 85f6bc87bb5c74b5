using Models;
using Navigation.Args;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.RatingFeed;

public enum VideoRatingCancellationReason
{
    Skipped = 0,
    AlreadyRated = 1,
    VideosUnavailable = 2,
    ApplicationQuit = 3,
}

/// <summary>The videos to rate in return for one's own.</summary>
public sealed class RatingFeedViewModel(IVideoRavura ravura, SnackBarHelper snackBarHelper, RatingFeedPageLocalization localization)
{
    private const string ERROR_VIDEO_ALREADY_RATED = "Video participated in rating";

    /// <summary>A little longer than the first page stays by itself, which has no way out until then.</summary>
    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(9);

    /// <summary>The videos are there, and the user is ready.</summary>
    public event Action? RatingStarted;

    public event Action<VideoRatingCancellationReason>? RatingCancelled;

    /// <summary>The one whose video the user has just published.</summary>
    public Level Level { get; private set; } = null!;

    public IReadOnlyList<RatingVideo> RatingVideos { get; private set; } = [];

    public RatingFeedProgress RatingFeedProgress { get; } = new();

    /// <summary>
    /// False when there is nothing to rate; the user knows it then, and the flow goes on. Also false, without a word, once he has left.
    /// </summary>
    public async Task<bool> InitializeAsync(RatingFeedPageArgs args, CancellationToken token = default)
    {
        Level = args.LevelData;
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(token);
        limit.CancelAfter(PATIENCE);
        var result = await ravura.GetVideoToRateListAsync(Level.Id, limit.Token);
        if (token.IsCancellationRequested) return false;

        RatingVideos = result.IsSuccess ? [.. result.Models.Select(video => new RatingVideo(video))] : [];
        if (RatingVideos.Count == 0)
        {
            GiveUp(args, result.IsSuccess ? "nobody else has published any" : result.ErrorMessage);
            return false;
        }

        // The progress comes last: whoever counts scores must have the final one before the round is complete.
        RatingFeedProgress.InitRatingsList(RatingVideos.Select(video => video.Rating));
        return true;
    }

    public void StartRating() => RatingStarted?.Invoke();

    public void CancelRating(VideoRatingCancellationReason reason) => RatingCancelled?.Invoke(reason);

    private void GiveUp(RatingFeedPageArgs args, string? error)
    {
        var wasRated = error?.Contains(ERROR_VIDEO_ALREADY_RATED) == true;
        if (wasRated) Log.Warning($"[{nameof(RatingFeedViewModel)}] Video for this level is already rated: {Level.Id}");
        else Log.Error($"[{nameof(RatingFeedViewModel)}] Failed to get videos for rating: {error}");

        snackBarHelper.ShowFailSnackBar(wasRated ? localization.AlreadyRated : localization.VideosUnavailable, SnackBarHelper.BRIEF_TIME);
        CancelRating(wasRated ? VideoRatingCancellationReason.AlreadyRated : VideoRatingCancellationReason.VideosUnavailable);
        args.SkipRatingRequested?.Invoke();
    }
}
