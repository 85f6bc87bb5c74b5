/*
 * Claims gamification rewards and reads the current season. Claims for quests, levels, battles and
 * the like go through ClaimReward, which sends the request and maps the answer to a
 * ClaimRewardResult; past rewards and the two invitation rewards go through SendOnce and come back
 * as ordinary results. The kind of a reward is told only by its path, so equal ids of different
 * kinds stay apart.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Gamification;

/// <summary>Collects rewards; the server grants each of them once.</summary>
public interface IRewardClaimingService
{
    Task<ClaimRewardResult> ClaimDailyQuestReward(long dailyQuestId);
    Task<ClaimRewardResult> ClaimLevelReward(long levelRewardId);
    Task<ClaimRewardResult> ClaimSeasonQuestReward(long seasonQuestId);
    Task<ClaimRewardResult> ClaimCreatorScoreReward(long rewardId);
    Task<ClaimRewardResult> ClaimVotingBattleReward(long taskId);
    Task<ClaimRewardResult> ClaimOnboardingReward(long onboardingRewardId);
    Task<ClaimRewardResult> ClaimTrophyHuntReward(long rewardId);
    Task<ClaimRewardResult> ClaimVideoRaterReward(long rewardId);
    Task<ClaimRewardResult> ClaimRatedVideoReward(long videoId);

    /// <summary>All that is left of past seasons.</summary>
    Task<Result<ClaimPastRewardsResult>> ClaimPastRewards();

    Task<Result> ClaimRewardForInvitedUser();
    Task<Result> ClaimRewardFromInvitedUser(long invitedUserGroupId);
}

public interface ISeasonService
{
    /// <summary>A success without a season when none is running.</summary>
    Task<Result<CurrentSeason>> GetCurrentSeason(CancellationToken token = default);
}

public sealed class SeasonService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), IRewardClaimingService, ISeasonService
{
    private const string END_POINT_BASE = "gamification";

    public Task<ClaimRewardResult> ClaimDailyQuestReward(long dailyQuestId) => ClaimReward($"daily-quest/{dailyQuestId}");

    public Task<ClaimRewardResult> ClaimLevelReward(long levelRewardId) => ClaimReward($"level/{levelRewardId}");

    public Task<ClaimRewardResult> ClaimSeasonQuestReward(long seasonQuestId) => ClaimReward($"season-quest/{seasonQuestId}");

    /// <summary>
    /// The path says creator-level, not creator score; it has to match the server's address and not
    /// the method's name.
    /// </summary>
    public Task<ClaimRewardResult> ClaimCreatorScoreReward(long rewardId) => ClaimReward($"creator-level/{rewardId}");

    public Task<ClaimRewardResult> ClaimVotingBattleReward(long taskId) => ClaimReward($"battle/{taskId}");

    public Task<ClaimRewardResult> ClaimOnboardingReward(long onboardingRewardId) => ClaimReward($"onboarding/{onboardingRewardId}");

    /// <summary>
    /// Trophy hunt rewards are claimed under crew, so the id goes into crew/{id}.
    /// </summary>
    public Task<ClaimRewardResult> ClaimTrophyHuntReward(long rewardId) => ClaimReward($"crew/{rewardId}");

    public Task<ClaimRewardResult> ClaimVideoRaterReward(long rewardId) => ClaimReward($"video-rater/{rewardId}");

    public Task<ClaimRewardResult> ClaimRatedVideoReward(long videoId) => ClaimReward($"rated-video/{videoId}");

    public Task<Result<ClaimPastRewardsResult>> ClaimPastRewards() => SendOnce<ClaimPastRewardsResult>(RewardUrl("past"));

    /// <summary>
    /// Claimed by the user who was invited, so no id is needed; the inviter's claim below has to
    /// name the invited user, as there can be several.
    /// </summary>
    public Task<Result> ClaimRewardForInvitedUser() => SendOnce(RewardUrl("invitee"));

    public Task<Result> ClaimRewardFromInvitedUser(long invitedUserGroupId) => SendOnce(RewardUrl($"inviter/{invitedUserGroupId}"));

    /// <summary>
    /// A missing season is turned into a success, so callers have to check the model as well as the
    /// result.
    /// </summary>
    public Task<Result<CurrentSeason>> GetCurrentSeason(CancellationToken token = default) =>
        SendRequestForSingleModel<CurrentSeason>(
            ConcatUrl(Host, $"{END_POINT_BASE}/current-season"), token, notFoundAsEmptySuccess: true);

    /// <summary>
    /// Works on the raw response because ClaimRewardResult also carries the HTTP status. Level
    /// reward 7 arrives as level/7 and is posted to gamification/reward/level/7.
    /// </summary>
    private async Task<ClaimRewardResult> ClaimReward(string endPoint)
    {
        var response = await SendOnceAsync(RewardUrl(endPoint), body: null, change: "");
        // A failed request has no claim to read, so its text serves as the error.
        if (!response.IsSuccess) return ClaimRewardResult.Error(response.DataAsText, response.StatusCode);

        var claim = DeserializeJson<ClaimRewardResultDto>(response.DataAsText);
        // The server can refuse a claim in an answer that succeeded as a request. The error then
        // holds the server's code next to a successful status, so the status alone does not tell a
        // refusal; an answer of JSON null ends here too, without a code.
        return claim is { Ok: true }
            ? ClaimRewardResult.Success(claim)
            : ClaimRewardResult.Error(claim?.ErrorCode, response.StatusCode);
    }

    private string RewardUrl(string endPoint) => ConcatUrl(Host, $"{END_POINT_BASE}/reward/{endPoint}");
}
