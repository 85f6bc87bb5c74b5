namespace UIManaging.Common;

/// <summary>Bronze, silver or gold, by how others have rated a video.</summary>
public sealed class VideoRatingBadge : Component
{
    private const int GOLD_THRESHOLD = 35;
    private const int SILVER_THRESHOLD = 25;

    [Expected] private Icon _icon = null!;

    public void Show(int rating)
    {
        _icon.Color = Look.Current.GetColor(rating switch
        {
            >= GOLD_THRESHOLD => "sun",
            >= SILVER_THRESHOLD => "silver",
            _ => "bronze",
        });
        SceneObject.SetActive(true);
    }

    public void Hide() => SceneObject.SetActive(false);
}
