using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.CreatorScore;

public sealed record RankBadgeItemModel(int Rank, bool IsUnlocked, int ExpToUnlock);

/// <summary>A rank in the strip of all ranks; one that is still to be reached tells the score that it needs.</summary>
public sealed class RankBadgeItemView : BaseContextDataView<RankBadgeItemModel>
{
    [Expected] private Label _unlockValueText = null!;
    [Expected] private SceneObject _unlockTextPanel = null!;
    [Expected] private RankMedal _badgeImage = null!;

    protected override void OnInitialized()
    {
        var (rank, isUnlocked, expToUnlock) = ContextData!;
        _unlockTextPanel.SetActive(!isUnlocked);
        _unlockValueText.Text = expToUnlock.ToString();
        if (isUnlocked) _badgeImage.Show(rank);
        else _badgeImage.ShowLocked();
    }
}

public sealed record RankDescriptionModel(int Rank, string Name, int UnlockScore);

/// <summary>A line of the list that explains the ranks.</summary>
public sealed class RankDescriptionItem : BaseContextDataView<RankDescriptionModel>
{
    [Expected] private RankMedal _badgeImage = null!;
    [Expected] private Label _header = null!;
    [Expected] private Label _description = null!;

    [Inject] private CreatorScorePageLocalization _localization = null!;

    protected override void OnInitialized()
    {
        _badgeImage.Show(ContextData!.Rank);
        _header.Text = ContextData.Name;
        _description.Text = string.Format(_localization.RewardUnlockRequirementFormat, ContextData.UnlockScore);
    }
}
