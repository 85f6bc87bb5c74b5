/*
 * Lists the calls of _sunny that deal with tasks, votes, purchases and rewards. Most entries are
 * plain calls; those that begin with NOT_YET name the error that the call should end in. The order
 * matters where an entry uses up or prepares something for a later one.
 */
using Ravura.Models.ClientServer.Battles;

namespace LocalServer.Tests.ClientOperations;

public partial class ClientOperationsTests
{
    /// <summary>
    /// Goes in front of a call whose reward can't be claimed at that point.
    /// </summary>
    private const string NOT_YET = "RewardNotAvailable";

    /// <summary>
    /// ClaimLevelReward(2001) stands twice: the first call takes the reward, so the second must be
    /// refused. The battle pairs are fetched before Vote, which needs their ids.
    /// </summary>
    private Operations Economy => new()
    {
        () => _sunny.ClaimWelcomeGift(),
        () => _sunny.GetTasksAsync(null, 10, 0),
        () => _sunny.GetTrendingTasksAsync(null, 10, 0),
        () => _sunny.GetJoinedVotingTasks(null, 10, 0),
        () => _sunny.GetJoinedVotingTasksCount(),
        () => _sunny.GetNextTaskReleaseDate(),
        () => _sunny.GetCurrentUserTasksAsync(null, 10, 0),
        () => _sunny.GetUserTasksAsync(4, null, 10, 0),
        () => _sunny.GetTaskFullInfoAsync(11),
        () => _sunny.GetLevelForTaskAsync(11),
        () => _sunny.GetVotingBattlePairs(41).Keep(battles => _battle = battles.Models[0]),
        () => _sunny.Vote(41, [new BattleVoteModel { BattleId = _battle.Id, VotedVideoId = _battle.Videos[0].Video.Id }]),
        () => _sunny.GetVotingBattleResult(43),
        () => _sunny.GetBattleRewardStatus(43),
        () => _sunny.GetCurrentSeason(),
        () => _sunny.GetDeals(),
        () => _sunny.PurchaseAsset(5204),
        () => _sunny.PurchaseSeasonLevel(5, 100),
        () => _sunny.BuyPremium(),
        () => _sunny.GetProductOffers(),
        () => _sunny.ExchangeHardCurrency(1),
        () => _sunny.ClaimPastRewards(),
        () => _sunny.ClaimLevelReward(2001),
        { NOT_YET, () => _sunny.ClaimLevelReward(2001) },
        { NOT_YET, () => _sunny.ClaimDailyQuestReward(1) },
        { NOT_YET, () => _sunny.ClaimSeasonQuestReward(1) },
        { NOT_YET, () => _sunny.ClaimCreatorScoreReward(1) },
        { NOT_YET, () => _sunny.ClaimOnboardingReward(1) },
        { NOT_YET, () => _sunny.ClaimTrophyHuntReward(1) },
        { NOT_YET, () => _sunny.ClaimVideoRaterReward(1) },
        { NOT_YET, () => _sunny.ClaimRatedVideoReward(1) },
        () => _sunny.ClaimVotingBattleReward(43),
    };

    /// <summary>
    /// Set by GetVotingBattlePairs and null before; Vote picks the battle's first video.
    /// </summary>
    private Battle _battle = null!;
}
