/*
 * Runs the common steps of a home page each time it is displayed. OnDisplayStart releases the
 * wallet, lets the derived page fill its content, and then chooses between the finished task's
 * popup and the pending ones. Rewards travel in the page arguments and are removed from them once
 * their animation starts. The badges are refreshed last, first from the data at hand and again
 * after the profile has been downloaded.
 */
using Navigation.Args;
using Navigation.Core;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups.Quests;

namespace UIManaging.Pages.Home;

/// <summary>What both home pages do: they show what is pending, celebrate rewards and keep their badges fresh.</summary>
public abstract class BaseHomePage<TArgs> : GenericPage<TArgs> where TArgs : BaseHomePageArgs
{
    [Expected] private RewardFlowManager _rewardManager = null!;
    [Expected] private HomePagePopupHelper _homePagePopupHelper = null!;
    [Expected] private OpenCreatorScoreButton _openCreatorScoreButton = null!;
    [Expected] private QuestOverlay _questOverlay = null!;

    [Inject] private PopupManager _popupManager = null!;

    [Inject] protected LocalUserDataHolder LocalUser { get; private set; } = null!;

    /// <summary>False when the reward of a finished task pays coins only.</summary>
    protected virtual bool AnimatesTaskXp => false;

    protected override void OnDisplayStart(TArgs args)
    {
        base.OnDisplayStart(args);
        _questOverlay.KeepsBlocking = args.EnableInputBlocker;
        // Must come before the reward steps below, since they hold the wallet again until their
        // animation.
        _rewardManager.ReleaseWallet();
        ShowContent();

        // A finished task takes precedence: its popup replaces the pending ones, even where
        // ShowsPopups would allow them.
        if (args.OpenedWithTask is not null) ShowTaskCompletedPopup(args);
        else if (ShowsPopups(args)) ShowPendingPopups();
        // Independent of the choice above, so an invite reward is handled even when a task popup
        // was just requested.
        if (args.RewardModel is not null) HandleInviteReward(args);

        RefreshButtonsWithBadges(args);
        _questOverlay.ShowButton(true);
    }

    /// <summary>Fills the sections of the page.</summary>
    protected abstract void ShowContent();

    protected virtual bool ShowsPopups(TArgs args) => true;

    /// <summary>Called when the user's data has been read again.</summary>
    protected virtual void OnUserRefreshed() { }

    private void ShowPendingPopups()
    {
        _homePagePopupHelper.ShowHomePagePopups();
        _homePagePopupHelper.ShowPhoneCallPermissionPopup();
    }

    private void ShowTaskCompletedPopup(TArgs args)
    {
        // Held from the moment the popup is requested, as the animation starts only when the popup
        // calls back.
        _rewardManager.HoldWallet();
        _popupManager.ShowPopup(new TaskCompletedPopupConfiguration(args.OpenedWithTask!, _ => StartTaskRewardAnimation(args)));
    }

    private void StartTaskRewardAnimation(TArgs args)
    {
        // The callback may come after the page is gone or the task has been used up; in both cases
        // nothing is animated.
        if (IsDestroyed || args.OpenedWithTask is not { } task) return;

        // Removed from the arguments so that displaying the page again with them doesn't pay out
        // the same celebration twice.
        args.OpenedWithTask = null;
        _rewardManager.StartAnimation(AnimatesTaskXp ? task.XpPayout : 0, task.SoftCurrencyPayout, 0, () => args.RewardEnd?.Invoke());
    }

    private void HandleInviteReward(TArgs args)
    {
        _rewardManager.HoldWallet();
        _rewardManager.StartAnimation(0, args.RewardModel!.SoftCurrency, 0);
        // Cleared for the same reason as a finished task: the arguments may be displayed again.
        args.RewardModel = null;
    }

    private async void RefreshButtonsWithBadges(TArgs args)
    {
        _openCreatorScoreButton.UpdateSprite();
        await LocalUser.DownloadProfile(refreshUserInfo: true);
        // The user may have moved on during the download, so the result is dropped unless these
        // arguments are still on display.
        if (!IsShowing(args)) return;

        _openCreatorScoreButton.RefreshNotificationBadge();
        OnUserRefreshed();
    }
}
