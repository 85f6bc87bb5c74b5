using System.Numerics;
using Ravura.Models.VideoServer;

namespace UIManaging.Pages.RatingFeed;

/// <summary>The stars that the user gives to a video.</summary>
public sealed class VideoRating
{
    public const int DEFAULT_RATING = 1;
    public const int MAX_RATING = 5;

    public event Action<int>? ScoreChanged;

    public int Score { get; private set; } = DEFAULT_RATING;

    public bool IsRated { get; private set; }

    public void SetScore(int score)
    {
        if (score is < DEFAULT_RATING or > MAX_RATING)
            throw new ArgumentOutOfRangeException(nameof(score), "Score must be between 1 and 5.");

        (Score, IsRated) = (score, true);
        ScoreChanged?.Invoke(score);
    }
}

public sealed class RatingVideo
{
    public RatingVideo(Video video)
    {
        Video = video;
        Rating.ScoreChanged += _ => RatingChanged?.Invoke(this);
    }

    public event Action<RatingVideo>? RatingChanged;

    public Video Video { get; }

    public VideoRating Rating { get; } = new();
}

/// <summary>A video has begun to play, at this time in UTC.</summary>
public sealed record RatingVideoStartedPlayingSignal(RatingVideo RatingVideo, DateTime Timestamp);

/// <summary>The stars have lit up to the last one, which stands at this place in the world.</summary>
public sealed record ScoreAnimationFinishedSignal(int Score, Vector3 TargetPosition);
