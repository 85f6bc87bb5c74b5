/*
 * Builds the rows of the season's track and keeps their state in step with the user's level and
 * claims. The constructor lays them out in a fixed order: pass, tabs, levels, then the bonuses if
 * any are open, and ends with a first ApplyLevel. Later changes go through ApplyLevel and
 * MarkClaimed, which alter Items in place and return whether anything changed, so that a caller
 * knows if a redraw is worth it.
 */
using Ravura.Models.AsseManager;
using Ravura.Models.ClientServer.Gamification;

namespace UIManaging.Pages.SeasonPage;

/// <summary>The rows of the season's track, for a user at some level.</summary>
public sealed class SeasonRewardsListModel
{
    /// <summary>
    /// The pass row at 0 and the tabs row at 1; the constructor must put just these before the
    /// levels, as the divider's place is counted from here.
    /// </summary>
    private const int ROWS_ABOVE_LEVELS = 2;

    /// <summary>
    /// Null until the first ApplyLevel, so that the constructor's call does its work even for level
    /// 0.
    /// </summary>
    private int? _appliedLevel;

    public SeasonRewardsListModel(CurrentSeason season, int userLevel, long[] claimed, bool hasPremiumPass, Action onPurchasedPassClicked)
    {
        Season = season;
        CurrentLevelIndex = userLevel;
        Items =
        [
            hasPremiumPass ? new SeasonRewardsPurchasedPremiumPassModel(onPurchasedPassClicked) : new SeasonRewardsPremiumPassModel(),
            new RewardTabsModel(),
            .. CreateLevels(season, claimed, hasPremiumPass),
        ];

        if (CreateBonuses(season, claimed) is { } bonuses) Items.Add(bonuses);
        ApplyLevel(userLevel);
    }

    public CurrentSeason Season { get; }

    public List<SeasonRewardsItemModel> Items { get; }

    /// <summary>The user's level when the rows were made.</summary>
    public int CurrentLevelIndex { get; }

    /// <summary>
    /// Opens the first rows, by their position and not their number, and the bonuses that are reached, and moves the divider.
    /// True when the level is another one.
    /// </summary>
    public bool ApplyLevel(int userLevel)
    {
        if (userLevel == _appliedLevel) return false;

        _appliedLevel = userLevel;
        var levels = Items.OfType<SeasonRewardsLevelModel>().ToList();
        foreach (var (index, level) in levels.Index()) level.CanBeClaimed = index < userLevel;
        foreach (var bonuses in Items.OfType<SeasonRepeatableBonusesRewardsLevelModel>()) bonuses.UserLevel = userLevel;
        // The old divider goes first, as the place of the new one is counted without it. With 10
        // level rows and level 3, rows 2 to 4 can be claimed and the divider lands at 5. At level
        // 0, or with all rows open, there is nothing to divide.
        Items.RemoveAll(item => item is SeasonRewardsDividerModel);
        if (userLevel > 0 && userLevel < levels.Count) Items.Insert(ROWS_ABOVE_LEVELS + userLevel, new SeasonRewardsDividerModel());
        return true;
    }

    /// <summary>True when one of them was not known as claimed.</summary>
    public bool MarkClaimed(params long[] rewardIds)
    {
        // Made into a list before the flags change, since a lazy query would filter again and
        // count none.
        var fresh = Items.SelectMany(RewardsOf)
            .Where(row => row is { IsClaimed: false, Reward: { } reward } && rewardIds.Contains(reward.Id)).ToList();
        foreach (var wrapper in fresh) wrapper.IsClaimed = true;
        return fresh.Count > 0;
    }

    private static IEnumerable<SeasonRewardWrapper> RewardsOf(SeasonRewardsItemModel item) => item switch
    {
        SeasonRewardsLevelModel level => [level.FreeReward, level.PremiumReward],
        SeasonRepeatableBonusesRewardsLevelModel bonuses => bonuses.Bonuses.Select(bonus => bonus.Reward),
        _ => [],
    };

    private static IEnumerable<SeasonRewardsLevelModel> CreateLevels(CurrentSeason season, long[] claimed, bool hasPremiumPass)
    {
        // Levels without rewards drop out here, a null list included, so first and last are judged
        // among the rows that remain.
        var levels = season.Levels.FindAll(level => level is { LevelType: UserLevelType.Public, Rewards: [_, ..] });
        return levels.Select((level, index) => new SeasonRewardsLevelModel
        {
            Level = level.Level,
            IsFirst = index == 0,
            IsLast = index == levels.Count - 1,
            IsPremium = hasPremiumPass,
            FreeReward = Wrap(level.Rewards.Find(reward => !reward.IsPremium), claimed),
            PremiumReward = Wrap(level.Rewards.Find(reward => reward.IsPremium), claimed),
        });
    }

    private static SeasonRepeatableBonusesRewardsLevelModel? CreateBonuses(CurrentSeason season, long[] claimed)
    {
        // Sorted, so that hidden[0] is the lowest hidden level even when its bonus is claimed:
        // with 31 to 33 hidden and 31 claimed, the row offers 32 and 33 but FirstHiddenLevel stays
        // 31.
        var hidden = season.Levels.Where(level => level.LevelType == UserLevelType.Hidden).OrderBy(level => level.Level).ToList();
        var open = hidden
            .Select(level => new SeasonRepeatableBonusRewardsLevelModel(level.Level, Wrap(level.Rewards?.Find(IsBonus), claimed)))
            .Where(bonus => bonus.Reward is { Reward: not null, IsClaimed: false }).ToList();
        if (open.Count == 0) return null;

        // A bonus is always free.
        foreach (var bonus in open) bonus.Reward.Reward!.IsPremium = false;
        return new SeasonRepeatableBonusesRewardsLevelModel { Bonuses = open, FirstHiddenLevel = hidden[0].Level };
    }

    private static bool IsBonus(SeasonReward reward) => reward.SoftCurrency > 0;

    private static SeasonRewardWrapper Wrap(SeasonReward? reward, long[] claimed) =>
        new(reward, reward is not null && claimed.Contains(reward.Id));
}
