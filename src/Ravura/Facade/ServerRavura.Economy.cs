/*
 * Forwards requests about tasks, battles, seasons, reward claims, deals and purchases to the
 * services that BuildEconomyServices creates. Public methods pass a service field and a lambda to
 * Ask, and reads also pass their cancellation token to both the service and Ask. Two methods
 * differ: GetCurrentUserTasksAsync uses AskForUser to obtain the user's group id, and
 * SettleExchange calls its service directly. Seven fields hold six objects, since season data and
 * reward claims are served by the same instance. The battle service also needs _knownVideos, which
 * has to be set before the build.
 */
using Ravura.Authorization;
using Ravura.ClientServer.Battles;
using Ravura.ClientServer.Gamification;
using Ravura.ClientServer.InAppPurchases;
using Ravura.ClientServer.Tasks;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Battles;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.InAppPurchases;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Results;

namespace Ravura;

/// <summary>Tasks, battles, seasons, rewards and purchases.</summary>
public sealed partial class ServerRavura
{
    private ITaskService? _taskService;
    private IBattleService? _battleService;
    /// <summary>
    /// Refers to the same object as _rewardClaimingService, seen through a different interface.
    /// Replacing one field alone would split whatever state the two share.
    /// </summary>
    private ISeasonService? _seasonService;
    private IRewardClaimingService? _rewardClaimingService;
    private IPremiumPassService? _premiumPassService;
    private IDealsService? _dealsService;
    private IInAppPurchasesService? _inAppPurchasesService;

    /// <summary>
    /// A null filter or taskType is passed on unchanged, so leaving them out hands the decision
    /// about defaults to the service.
    /// </summary>
    public Task<ArrayResult<TaskInfo>> GetTasksAsync(
        long? targetTaskId, int takeNext, int takePrevious, string? filter = null, TaskType? taskType = null,
        CancellationToken token = default) =>
        Ask(_taskService, service => service.GetTasksAsync(targetTaskId, takeNext, takePrevious, filter, taskType, token), token);

    public Task<ArrayResult<TaskInfo>> GetJoinedVotingTasks(
        long? targetTaskId, int takeNext, int takePrevious, CancellationToken token = default) =>
        Ask(_taskService, service => service.GetJoinedVotingTasks(targetTaskId, takeNext, takePrevious, token), token);

    public Task<CountResult> GetJoinedVotingTasksCount(CancellationToken token = default) =>
        Ask(_taskService, service => service.GetJoinedVotingTasksCount(token), token);

    public Task<NextTaskReleaseDateResult> GetNextTaskReleaseDate(CancellationToken token = default) =>
        Ask(_taskService, service => service.GetNextTaskReleaseDate(token), token);

    public Task<ArrayResult<TaskInfo>> GetTrendingTasksAsync(
        long? targetTaskId, int takeNext, int takePrevious, CancellationToken token = default) =>
        Ask(_taskService, service => service.GetTrendingTasksAsync(targetTaskId, takeNext, takePrevious, token), token);

    /// <summary>
    /// Lists the tasks of the group given by the caller. GetCurrentUserTasksAsync reaches the same
    /// service method with the group of the logged-in user.
    /// </summary>
    public Task<ArrayResult<TaskInfo>> GetUserTasksAsync(
        long userGroupId, long? targetTaskId, int takeNext, int takePrevious, CancellationToken token = default) =>
        Ask(_taskService, service => service.GetUserTasksAsync(userGroupId, targetTaskId, takeNext, takePrevious, token), token);

    public Task<Result<TaskFullInfo>> GetTaskFullInfoAsync(long taskId, CancellationToken token = default) =>
        Ask(_taskService, service => service.GetTaskFullInfoAsync(taskId, token), token);

    public Task<Result<LevelFullData>> GetLevelForTaskAsync(long taskId, CancellationToken token = default) =>
        Ask(_taskService, service => service.GetLevelForTaskAsync(taskId, token), token);

    /// <summary>
    /// The caller gives no group id; AskForUser supplies the user to the lambda, which reads
    /// GroupId from it. For a user whose GroupId is 42, (null, 20, 0) becomes GetUserTasksAsync(42,
    /// null, 20, 0, token).
    /// </summary>
    public Task<ArrayResult<TaskInfo>> GetCurrentUserTasksAsync(
        long? targetTaskId, int takeNext, int takePrevious, CancellationToken token = default) =>
        AskForUser(
            _taskService, (service, user) => service.GetUserTasksAsync(user.GroupId, targetTaskId, takeNext, takePrevious, token), token);

    public Task<ArrayResult<Battle>> GetVotingBattlePairs(long taskId, CancellationToken token = default) =>
        Ask(_battleService, service => service.GetVotingBattlePairs(taskId, token), token);

    /// <summary>
    /// Sends a collection of votes for one task in a single call. The battle service behind it uses
    /// the video host, unlike the other services built here.
    /// </summary>
    public Task<Result> Vote(long taskId, ICollection<BattleVoteModel> models) =>
        Ask(_battleService, service => service.Vote(taskId, models));

    public Task<ArrayResult<BattleResult>> GetVotingBattleResult(long taskId, CancellationToken token = default) =>
        Ask(_battleService, service => service.GetVotingBattleResult(taskId, token), token);

    /// <summary>
    /// The status comes from the battle service, while ClaimVotingBattleReward claims through the
    /// reward service. Both are keyed by the task id, so the same number serves for the check and
    /// the claim.
    /// </summary>
    public Task<ClaimedStatusResult> GetBattleRewardStatus(long taskId, CancellationToken token = default) =>
        Ask(_battleService, service => service.GetBattleRewardStatus(taskId, token), token);

    public Task<Result<CurrentSeason>> GetCurrentSeason(CancellationToken token = default) =>
        Ask(_seasonService, service => service.GetCurrentSeason(token), token);

    /// <summary>
    /// The claim methods from here on take longs that identify different things: a quest, a level
    /// reward, a task or a video. Since the type is the same, passing the wrong kind of id
    /// compiles; go by the parameter name of the method at hand.
    /// </summary>
    public Task<ClaimRewardResult> ClaimDailyQuestReward(long dailyQuestId) =>
        Ask(_rewardClaimingService, service => service.ClaimDailyQuestReward(dailyQuestId));

    public Task<ClaimRewardResult> ClaimLevelReward(long levelRewardId) =>
        Ask(_rewardClaimingService, service => service.ClaimLevelReward(levelRewardId));

    public Task<ClaimRewardResult> ClaimSeasonQuestReward(long seasonQuestId) =>
        Ask(_rewardClaimingService, service => service.ClaimSeasonQuestReward(seasonQuestId));

    public Task<ClaimRewardResult> ClaimCreatorScoreReward(long rewardId) =>
        Ask(_rewardClaimingService, service => service.ClaimCreatorScoreReward(rewardId));

    public Task<ClaimRewardResult> ClaimVotingBattleReward(long taskId) =>
        Ask(_rewardClaimingService, service => service.ClaimVotingBattleReward(taskId));

    public Task<ClaimRewardResult> ClaimOnboardingReward(long onboardingRewardId) =>
        Ask(_rewardClaimingService, service => service.ClaimOnboardingReward(onboardingRewardId));

    public Task<ClaimRewardResult> ClaimTrophyHuntReward(long rewardId) =>
        Ask(_rewardClaimingService, service => service.ClaimTrophyHuntReward(rewardId));

    public Task<ClaimRewardResult> ClaimVideoRaterReward(long rewardId) =>
        Ask(_rewardClaimingService, service => service.ClaimVideoRaterReward(rewardId));

    /// <summary>
    /// Keyed by the video, whereas ClaimVideoRaterReward just above is keyed by a reward id.
    /// </summary>
    public Task<ClaimRewardResult> ClaimRatedVideoReward(long videoId) =>
        Ask(_rewardClaimingService, service => service.ClaimRatedVideoReward(videoId));

    /// <summary>
    /// Needs no id. Its payload is wrapped in Result, while the single claims above return
    /// ClaimRewardResult itself.
    /// </summary>
    public Task<Result<ClaimPastRewardsResult>> ClaimPastRewards() => Ask(_rewardClaimingService, service => service.ClaimPastRewards());

    public Task<Result> ClaimRewardForInvitedUser() => Ask(_rewardClaimingService, service => service.ClaimRewardForInvitedUser());

    /// <summary>
    /// Names the invited user by group id. ClaimRewardForInvitedUser has no argument, so its
    /// service call carries nothing that singles out another user.
    /// </summary>
    public Task<Result> ClaimRewardFromInvitedUser(long invitedUserGroupId) =>
        Ask(_rewardClaimingService, service => service.ClaimRewardFromInvitedUser(invitedUserGroupId));

    public Task<Result> BuyPremium() => Ask(_premiumPassService, service => service.BuyPremium());

    public Task<ArrayResult<Deal>> GetDeals(CancellationToken token = default) =>
        Ask(_dealsService, service => service.GetDeals(token), token);

    public Task<Result<AssetPurchaseResult>> PurchaseAsset(long assetOfferId) =>
        Ask(_dealsService, service => service.PurchaseAsset(assetOfferId));

    /// <summary>
    /// Two adjacent ints, level first: (5, 100) means level 5 at price 100. The price is passed on
    /// as given, not looked up here.
    /// </summary>
    public Task<Result<AssetPurchaseResult>> PurchaseSeasonLevel(int level, int price) =>
        Ask(_dealsService, service => service.PurchaseSeasonLevel(level, price));

    public Task<Result<AvailableOffers>> GetProductOffers(CancellationToken token = default) =>
        Ask(_inAppPurchasesService, service => service.GetProductOffers(token), token);

    /// <summary>
    /// Adds FILES_PLATFORM to the caller's product id, the same constant that BuildFileServices
    /// gives to the asset service. Changing it therefore touches purchases as well as files.
    /// </summary>
    public Task<Result> ExchangeHardCurrency(long exchangeProductId) =>
        Ask(_inAppPurchasesService, service => service.ExchangeHardCurrency(exchangeProductId, FILES_PLATFORM));

    /// <summary>
    /// Runs synchronously without Ask and reports no result. When the service has not been built,
    /// the ?. turns the call into a no-op.
    /// </summary>
    public void SettleExchange() => _inAppPurchasesService?.SettleExchange();

    /// <summary>
    /// Independent of the order relative to BuildFileServices, as nothing here uses the cache or
    /// uploader. It does read _knownVideos, and the ! there would let a null through to the
    /// constructor.
    /// </summary>
    private void BuildEconomyServices(IHostProvider hosts)
    {
        _taskService = new TaskService(hosts.ClientServerHost, _requestHelper, _serializer);
        _battleService = new BattleService(hosts.VideoServerHost, _requestHelper, _serializer, _knownVideos!);
        // Created once and assigned to both fields, so reading the season and claiming its rewards
        // work on one instance. Two separate instances would not see each other's state.
        var seasons = new SeasonService(hosts.ClientServerHost, _requestHelper, _serializer);
        (_seasonService, _rewardClaimingService) = (seasons, seasons);
        _premiumPassService = new PremiumPassService(hosts.ClientServerHost, _requestHelper, _serializer);
        _dealsService = new DealsService(hosts.ClientServerHost, _requestHelper, _serializer);
        _inAppPurchasesService = new InAppPurchasesService(hosts.ClientServerHost, _requestHelper, _serializer);
    }
}
