using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.Gamification.Reward;

namespace UIManaging.Pages.SeasonPage;

/// <summary>A reward as its row shows it; a level may lack one.</summary>
public sealed class SeasonRewardWrapper(SeasonReward? reward, bool isClaimed)
{
    public SeasonReward? Reward => reward;

    public RewardType Type => reward?.GetRewardType() ?? RewardType.None;

    public bool IsClaimed { get; set; } = isClaimed;
}

/// <summary>A row of the season's track.</summary>
public abstract class SeasonRewardsItemModel;

public sealed class SeasonRewardsPremiumPassModel : SeasonRewardsItemModel;

public sealed class SeasonRewardsPurchasedPremiumPassModel(Action onPurchasedPassClicked) : SeasonRewardsItemModel
{
    public Action OnPurchasedPassClicked => onPurchasedPassClicked;
}

/// <summary>The headings of the two columns.</summary>
public sealed class RewardTabsModel : SeasonRewardsItemModel;

/// <summary>The line below the user's level.</summary>
public sealed class SeasonRewardsDividerModel : SeasonRewardsItemModel;

public sealed class SeasonRewardsLevelModel : SeasonRewardsItemModel
{
    public int Level { get; init; }

    public bool IsFirst { get; init; }

    public bool IsLast { get; init; }

    /// <summary>The user has the premium pass.</summary>
    public bool IsPremium { get; init; }

    public bool CanBeClaimed { get; set; }

    public required SeasonRewardWrapper FreeReward { get; init; }

    public required SeasonRewardWrapper PremiumReward { get; init; }
}

public sealed record SeasonRepeatableBonusRewardsLevelModel(int Level, SeasonRewardWrapper Reward);

/// <summary>The coins of the hidden levels beyond the track, which one row offers in turn.</summary>
public sealed class SeasonRepeatableBonusesRewardsLevelModel : SeasonRewardsItemModel
{
    /// <summary>Those that were not claimed when the rows were made, in the order of their levels.</summary>
    public required List<SeasonRepeatableBonusRewardsLevelModel> Bonuses { get; init; }

    /// <summary>Also when its bonus is claimed.</summary>
    public required int FirstHiddenLevel { get; init; }

    public int UserLevel { get; set; }

    public List<SeasonRepeatableBonusRewardsLevelModel> BonusesCanBeClaimed => Bonuses.FindAll(bonus => bonus.Level <= UserLevel);

    public SeasonRepeatableBonusRewardsLevelModel? NextLockedBonus => Bonuses.Find(bonus => bonus.Level > UserLevel);

    /// <summary>The user is at least two levels below every bonus.</summary>
    public bool IsBonusesLocked => UserLevel + 1 < FirstHiddenLevel;
}
