using Common;

namespace UIManaging.Common;

/// <summary>The badge of a creator's rank; newcomers have none. Its model is the creator's level.</summary>
public sealed class RankBadgeView : BaseContextDataView<int>
{
    [Expected] private Icon _badgeImage = null!;

    [Inject] private CreatorScoreHelper _creatorScoreHelper = null!;

    /// <summary>For owners that know the rank, and not the level.</summary>
    public void ShowRank(int rank)
    {
        var colors = Constants.CreatorScore.BadgeColors;
        _badgeImage.Symbol = rank > 0 ? RankMedal.SymbolOf(rank) : "";
        _badgeImage.Color = colors[Math.Clamp(rank, 0, colors.Length - 1)];
        SceneObject.SetActive(_badgeImage.Symbol != "");
    }

    protected override void OnInitialized() => ShowRank(_creatorScoreHelper.GetBadgeRank(ContextData));
}
