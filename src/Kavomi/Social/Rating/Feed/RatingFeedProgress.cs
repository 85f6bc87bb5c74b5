namespace UIManaging.Pages.RatingFeed;

/// <summary>Goes from video to video, whenever the present one has got its stars.</summary>
public sealed class RatingFeedProgress
{
    private VideoRating[] _videoRatings = [];

    /// <summary>With the index of the video to rate.</summary>
    public event Action<int>? ProgressChanged;

    public event Action? Completed;

    public IReadOnlyList<VideoRating> VideoRatings => _videoRatings;

    /// <summary>How many videos are rated, which is also the index of the next one.</summary>
    public int CurrentProgressIndex { get; private set; }

    public bool IsCompleted { get; private set; }

    public void InitRatingsList(IEnumerable<VideoRating> ratings)
    {
        _videoRatings = [.. ratings];
        foreach (var rating in _videoRatings) rating.ScoreChanged += _ => Advance(rating);
    }

    /// <summary>A second score for a video leads nowhere.</summary>
    private void Advance(VideoRating rated)
    {
        if (IsCompleted || rated != _videoRatings[CurrentProgressIndex]) return;

        CurrentProgressIndex++;
        if (CurrentProgressIndex < _videoRatings.Length)
        {
            ProgressChanged?.Invoke(CurrentProgressIndex);
            return;
        }

        IsCompleted = true;
        Completed?.Invoke();
    }
}
