/*
 * Fills the likes tab and carries out the claims of its quests. Show builds a list model from the
 * season and the user's likes, or keeps the present one, and listens to each quest in it. A claim
 * asked for by a row comes to Claim, which asks the server and then either celebrates or recovers.
 * Both report back through the quest model, which tells the row that shows it.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.SeasonPage;

/// <summary>The likes tab of the season page, which claims its quests.</summary>
public sealed class SeasonLikesContent : Component
{
    [Expected] private ContentStates _states = null!;
    [Expected] private SeasonLikesListView _listView = null!;
    [Expected] private SeasonRewardFlowManager _rewardFlowManager = null!;

    [Inject] private ISeasonProvider _seasonProvider = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private IRewardsRavura _ravura = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private SeasonPageLocalization _localization = null!;

    /// <summary>After a level-up the user has asked to see the rewards.</summary>
    public event Action? SwitchToRewardTabRequested;

    /// <summary>
    /// The rows stay, and the start quest is ignored, until the season or the number of likes is another one. A claim that is under way
    /// keeps its row.
    /// </summary>
    public void Show(long? startQuestId = null)
    {
        SceneObject.SetActive(true);
        _states.Show(ContentState.Content);
        if (_seasonProvider.CurrentSeason is not { } season) return;

        var likes = _localUser.LevelingProgress?.LikesReceivedThisSeason ?? 0;
        if (_listView.ContextData is { } shown && shown.Season == season && (shown.Likes == likes || shown.IsClaiming))
        {
            shown.MarkClaimed(_localUser.ClaimedRewards);
            return;
        }

        var model = new SeasonLikesListModel(season, likes, _localUser.ClaimedRewards, startQuestId);
        // Subscribed once for each new model; a model that is kept already has its handlers.
        foreach (var quest in model.Quests) quest.OnClaimReward += _ => Claim(quest);
        _listView.Initialize(model);
    }

    public void ShowSkeleton()
    {
        _states.Show(ContentState.Loading);
        SceneObject.SetActive(true);
    }

    public void Hide() => SceneObject.SetActive(false);

    private async void Claim(SeasonLikesQuestModel quest)
    {
        _rewardFlowManager.Initialize();
        // The row offers its button only for a quest with a reward, so the reward can't be null
        // here.
        var (reward, result) = (quest.Reward!, await _ravura.ClaimSeasonQuestReward(quest.Id));
        // An answer alone may not settle it, so the holder also gets a test that looks for the
        // reward among those claimed.
        var isPaid = await _localUser.IsPaid(result, progress => progress.RewardClaimed?.Contains(reward.Id) is true);
        if (!isPaid) _snackBarHelper.ShowIfUnpaid(result, "Failed to claim season reward, reason: ", _localization.ClaimFailedMessage);
        // If the payment is known only from the user's data, the answer has no money to show and
        // the reward's own amounts are used.
        if (IsDestroyed) _localUser.RefreshUserInfo();
        else if (isPaid) Celebrate(quest, result.Xp, result.IsSuccess ? result.Money : reward.Money);
        else await Recover(quest);
    }

    private void Celebrate(SeasonLikesQuestModel quest, int xp, Money money)
    {
        quest.ConfirmClaim();
        // Assigned before Run, so that the end of the flow finds its handler.
        _rewardFlowManager.FlowCompleted = OnClaimFlowDone;
        _rewardFlowManager.Run(xp, money.Coins, money.Gems);
    }

    /// <summary>Another device may have claimed it.</summary>
    private async Task Recover(SeasonLikesQuestModel quest)
    {
        // Frees the row first, so its button works again while the refresh is still running.
        quest.FailClaim();
        _rewardFlowManager.ReleaseWallet();
        await _localUser.RefreshUserInfoAsync();
        // Turns the failed row into a claimed one if the refreshed data lists the reward.
        if (_localUser.ClaimedRewards.Contains(quest.Reward!.Id)) quest.ConfirmClaim();
    }

    private void OnClaimFlowDone(bool transition)
    {
        // The flow may end after the tab has been destroyed.
        if (transition && !IsDestroyed) SwitchToRewardTabRequested?.Invoke();
    }
}
