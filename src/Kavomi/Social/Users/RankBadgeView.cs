namespace UIManaging.Common;

/// <summary>The badge of a creator's rank; newcomers have none. Its model is the creator's level.</summary>
public sealed class RankBadgeView : BaseContextDataView<int>
{
    private static readonly string[] SYMBOLS = ["", "", "star-four-fill", "star-fill", "medal-fill", "trophy-fill", "crown-fill"];

    [Expected] private Icon _badgeImage = null!;

    [Inject] private CreatorScoreHelper _creatorScoreHelper = null!;

    protected override void OnInitialized()
    {
        _badgeImage.Symbol = SYMBOLS[Math.Min(_creatorScoreHelper.GetBadgeRank(ContextData), SYMBOLS.Length - 1)];
        _badgeImage.Color = _creatorScoreHelper.GetBadgeColor(ContextData);
        SceneObject.SetActive(_badgeImage.Symbol != "");
    }
}
