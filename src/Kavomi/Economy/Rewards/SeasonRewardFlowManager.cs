using Ravura.Models.ClientServer.Tasks;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.Tasks.TaskRewardFlow;

/// <summary>Runs the reward flow for a payout of experience, and follows it with the level-up popup. Belongs on the page's root.</summary>
public sealed class SeasonRewardFlowManager : Component
{
    [Expected] private RewardFlowManager _rewardFlowManager = null!;

    [Inject] private PopupManager _popupManager = null!;

    /// <summary>With true when the user has asked to see the season's rewards.</summary>
    public Action<bool>? FlowCompleted { get; set; }

    public void Initialize() => _rewardFlowManager.HoldWallet();

    /// <summary>For a claim that was refused after <see cref="Initialize"/>.</summary>
    public void ReleaseWallet() => _rewardFlowManager.ReleaseWallet();

    public void Run(TaskFullInfo taskInfo) => Run(taskInfo.XpPayout, taskInfo.SoftCurrencyPayout, 0);

    public void Run(int xpPayout, int softPayout, int hardPayout)
    {
        _rewardFlowManager.FlowCompleted = OnFlowCompleted;
        _rewardFlowManager.StartAnimation(xpPayout, softPayout, hardPayout);
    }

    private void OnFlowCompleted(RewardFlowResult result)
    {
        if (IsDestroyed || !SceneObject.IsActiveInHierarchy) return;

        if (!result.LeveledUp)
        {
            FlowCompleted?.Invoke(false);
            return;
        }

        _popupManager.ShowPopup(
            new LevelUpPopupConfiguration(result.OldLevel, result.NewLevel, answer => FlowCompleted?.Invoke(answer is true)));
    }
}
