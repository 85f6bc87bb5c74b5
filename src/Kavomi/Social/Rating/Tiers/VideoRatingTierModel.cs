namespace UIManaging.Common;

public enum VideoRatingRewardTier
{
    Bronze = 0,
    Silver = 1,
    Gold = 2,
}

/// <summary>What others think of a video, in tenths of a star.</summary>
public sealed class VideoRatingTierModel(int rating)
{
    private const int GOLD_THRESHOLD = 35;
    private const int SILVER_THRESHOLD = 25;

    public int Rating => rating;

    public VideoRatingRewardTier Tier => rating switch
    {
        >= GOLD_THRESHOLD => VideoRatingRewardTier.Gold,
        >= SILVER_THRESHOLD => VideoRatingRewardTier.Silver,
        _ => VideoRatingRewardTier.Bronze,
    };
}
