/*
 * Shows an accepted invitation and lets the user claim its coins. A tap loads the profile of
 * whoever accepted. If it arrives, a popup takes over and reports back through the reward model's
 * event; if the answer holds no profile, the coins are claimed here directly; if no answer comes,
 * only a snack bar appears. The row can get other data during an await, so the model is captured
 * first and compared afterwards.
 */
using Common.Hyperlinks;
using Modules.Notifications;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common.Rewards;
using UIManaging.Localization;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Notifications;

/// <summary>Somebody has come through the user's invitation, and coins wait for it.</summary>
public sealed class NotificationInvitationAcceptedItemView : NotificationItemView<NotificationInvitationAcceptedModel>
{
    [Expected] private Button _claimButton = null!;
    [Expected] private Label _claimButtonLabel = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private InviteeRewards _rewards = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackbarHelper = null!;

    protected override string Description =>
        string.Format(Localization.InvitationAcceptedFormat, $"<b>{RichTextTags.Escape(ContextData!.AcceptedBy.Nickname)}</b>");

    protected override void OnCreated() => _claimButton.OnClick += () => _claimButton.Run(ShowClaimRewardPopup);

    protected override void OnInitialized()
    {
        base.OnInitialized();
        _claimButton.ForgetWork();
        // Set both ways, since a row shown before may still carry the disabled button of a claimed
        // invitation.
        UpdateClaimButtonState(!ContextData!.IsClaimed);
    }

    private void UpdateClaimButtonState(bool interactable)
    {
        _claimButton.Interactable = interactable;
        _claimButtonLabel.Text = interactable ? Localization.ClaimUserInviteRewardButton : Localization.UserInviteRewardClaimedButton;
    }

    /// <summary>Whoever has left the page meanwhile stays where he is.</summary>
    private async Task ShowClaimRewardPopup()
    {
        var model = ContextData!;
        var reward = new InvitationAcceptedRewardModel(model.AcceptedBy.Id, model.AcceptedBy.Nickname, model.SoftCurrency);
        var result = await _ravura.GetProfile(reward.Id);
        if (!IsShowing(model) || !IsActiveAndEnabled) return;

        if (!result.IsSuccess)
        {
            // Nothing has been claimed at this point, so the button keeps its state.
            if (result.IsLost) _snackbarHelper.ShowFailSnackBar(Terms.Current.Get("REQUEST_NOT_ANSWERED"));
            else await HandleBlockedOrDeletedUser(model, reward);
            return;
        }

        // Subscribed before the popup opens, so that no claim made in it is missed.
        reward.OnRewardClaimed += OnRewardClaimed;
        _popupManager.ShowPopup(new InvitationAcceptedRewardPopupConfiguration(reward, result.Profile));
    }

    private void OnRewardClaimed(InvitationAcceptedRewardModel reward)
    {
        reward.OnRewardClaimed -= OnRewardClaimed;
        // By now the row may be destroyed or show another invitation, so the ids are compared
        // before the button is touched.
        if (!IsDestroyed && ContextData?.AcceptedBy.Id == reward.Id) UpdateClaimButtonState(false);
    }

    /// <summary>There is nobody to follow, but the coins are there.</summary>
    private async Task HandleBlockedOrDeletedUser(NotificationInvitationAcceptedModel model, InvitationAcceptedRewardModel reward)
    {
        var outcome = await _rewards.Claim(reward.Id);
        if (outcome == ClaimOutcome.Refused) return;

        var isShown = IsShowing(model);
        // Every outcome but a refusal disables the button, while only a payment goes on to the
        // message and the home page.
        if (isShown) UpdateClaimButtonState(false);
        if (outcome != ClaimOutcome.Paid) return;

        _snackbarHelper.ShowSuccessDarkSnackBar(
            string.Format(Localization.UserDoesNotExistSnackbarMessage, RichTextTags.Escape(reward.NickName)));
        // The message appears even when the row has moved on, but the page changes only if the
        // user still sees this invitation.
        if (isShown && IsActiveAndEnabled) _pageManager.MoveNext(new HomePageArgs { RewardModel = reward });
    }
}
