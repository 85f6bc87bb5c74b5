/*
 * Presents the newcomer's quests in a sliding panel and turns a claimed reward into a wallet
 * animation, preceded by a celebration popup when the quests are complete. OnConfigure builds a
 * model over the quest manager and ties its events to the reward flow. Show asks for fresh quest
 * data unless an update is running, Hide slides the panel out before the base class hides it, and
 * OnHidden then dismantles the model. The input blocker is on from the start of each slide, and
 * comes off once the panel is in.
 */
using Extensions;
using Modules.QuestManaging;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Animated.Behaviours;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups.Quests;

public sealed class QuestPopupConfiguration(Action? onHidingBegin = null) : PopupConfiguration(PopupType.Quest, null, null)
{
    public Action? OnHidingBegin => onHidingBegin;
}

/// <summary>The newcomer's quests, with the reward for the current group.</summary>
public sealed class QuestPopup : ConfigurableBasePopup<QuestPopupConfiguration>
{
    [Expected] private QuestPanelView _panelView = null!;
    [Expected] private RewardFlowManager _rewardFlowManager = null!;
    [Expected] private SlideInOutBehaviour _slideInOutBehaviour = null!;
    [Expected] private SceneObject _inputBlocker = null!;

    [Inject] private IQuestManager _questManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;

    private QuestPanelModel? _panelModel;
    private bool _isSlidingOut;

    public override void Show()
    {
        // The popup of the last reward may be older than this one.
        Transform.Parent!.SetAsFirstSibling();
        base.Show();

        _rewardFlowManager.ReleaseWallet();
        _inputBlocker.SetActive(true);
        _slideInOutBehaviour.SlideIn(() => _inputBlocker.SetActive(false));
        if (!_questManager.IsUpdating) _ = _questManager.UpdateQuestData();
    }

    public override void Hide(object? result)
    {
        // A second call during the slide would invoke OnHidingBegin again and start another slide.
        if (!IsShown || _isSlidingOut) return;

        _isSlidingOut = true;
        Config!.OnHidingBegin?.Invoke();
        _inputBlocker.SetActive(true);
        _slideInOutBehaviour.SlideOut(() => base.Hide(result));
    }

    /// <summary>
    /// Subscribed from creation to destruction, not just while shown, so that a claim answered
    /// after closing still reaches ShowInBalance.
    /// </summary>
    protected override void OnCreated() => _questManager.RewardClaimed += ShowInBalance;

    protected override void OnConfigure(QuestPopupConfiguration configuration)
    {
        // Configuring again without hiding in between would otherwise leave the previous model in
        // place.
        _panelModel?.Cleanup();
        _panelModel = new QuestPanelModel(_questManager);
        _panelModel.ClaimBegun += _rewardFlowManager.HoldWallet;
        _panelModel.QuestsUpdated += _rewardFlowManager.ReleaseWallet;
        _panelModel.RewardClaimed += Celebrate;
        _panelModel.GoToQuestClicked += _ => Hide();
        _panelView.Initialize(_panelModel);
    }

    protected override void OnHidden()
    {
        _panelView.CleanUp();
        _panelModel?.Cleanup();
        (_panelModel, _isSlidingOut, _rewardFlowManager.FlowCompleted) = (null, false, null);
    }

    protected override void OnDestroyed() => _questManager.RewardClaimed -= ShowInBalance;

    /// <summary>The answer may come after the user has closed the popup; then nothing counts the coins up.</summary>
    private void ShowInBalance(OnboardingReward _)
    {
        if (!IsShown) _localUser.RefreshUserInfo();
    }

    private void Celebrate(OnboardingReward reward)
    {
        var (coins, gems) = reward.Money;
        // With quests still open, the popup stays and the coins and gems fly at once.
        if (!_questManager.IsComplete)
        {
            _rewardFlowManager.StartAnimation(0, coins, gems);
            return;
        }

        // Set before the celebration popup appears, because that popup's callback starts the flow
        // whose end hides this one. OnHidden clears it again.
        _rewardFlowManager.FlowCompleted = _ => Hide();
        _popupManager.ShowPopup(new TaskCompletedPopupConfiguration(
            coins, gems, 0, _ => _rewardFlowManager.StartAnimation(0, coins, gems)));
    }
}
