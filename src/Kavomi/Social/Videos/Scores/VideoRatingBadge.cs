namespace UIManaging.Common;

/// <summary>Bronze, silver or gold, by how others have rated a video.</summary>
public sealed class VideoRatingBadge : Component
{
    [Expected] private Icon _icon = null!;

    public void Show(int rating)
    {
        _icon.Color = Look.Current.GetColor(new VideoRatingTierModel(rating).Tier switch
        {
            VideoRatingRewardTier.Gold => "sun",
            VideoRatingRewardTier.Silver => "silver",
            _ => "bronze",
        });
        SceneObject.SetActive(true);
    }

    public void Hide() => SceneObject.SetActive(false);
}
