/*
 * Shows an invited user who invited them, and claims the coins for it. OnConfigure writes the
 * texts and starts ShowInviter, which loads the portrait on its own. The claim button runs Claim,
 * which follows the inviter, postpones the invitation and hands AskForCoins to the RewardClaimer.
 * The close button postpones the invitation and claims nothing.
 */
using Modules.DeepLinking;
using Ravura.Results;
using UIManaging.Common.Portraits;
using UIManaging.Localization;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Welcomes a user who was invited. One button takes the coins and follows the inviter.</summary>
public sealed class InviteRewardPopup : BasePopup<InviteRewardPopupConfiguration>
{
    [Expected] private Button _closeButton = null!;
    [Expected] private Button _claimButton = null!;
    [Expected] private UserPortraitView _inviterThumbnail = null!;
    [Expected] private Label _header = null!;
    [Expected] private Label _message = null!;
    [Expected] private Label _softCurrencyAmount = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private RewardClaimer _claimer = null!;
    [Inject] private FollowersManager _followersManager = null!;
    [Inject] private IInvitationLinkHandler _invitationLinkHandler = null!;
    [Inject] private InviteRewardPopupLocalization _localization = null!;

    protected override void OnCreated()
    {
        _closeButton.OnClick += Postpone;
        _claimButton.OnClick += () => _claimButton.Run(Claim);
    }

    protected override void OnConfigure(InviteRewardPopupConfiguration config)
    {
        // With a welcome message the header names the inviter and the message is the inviter's
        // own; without one the header is fixed and the message names the inviter.
        var reward = config.Reward;
        (_header.Text, _message.Text) = config.FromStarCreator
            ? (string.Format(_localization.CreatorInviteHeaderFormat, reward.InviterNickName), reward.WelcomeMessage)
            : (_localization.FriendInviteHeader, string.Format(_localization.FriendInviteDescriptionFormat, reward.InviterNickName));
        _softCurrencyAmount.Text = $"{reward.SoftCurrency}";
        // Emptied at once, so that no former inviter is seen while the profile loads or after
        // loading has failed.
        _inviterThumbnail.CleanUp();
        ShowInviter(config);
    }

    /// <summary>
    /// Not awaited by OnConfigure, so the texts and the buttons don't depend on the profile. A
    /// failure is logged and leaves the portrait empty.
    /// </summary>
    private async void ShowInviter(InviteRewardPopupConfiguration config)
    {
        var result = await _ravura.GetProfile(config.Reward.InviterGroupId);
        if (result.IsError) Log.Error(result.ErrorMessage ?? "");
        if (result.IsSuccess && IsShowing(config)) _inviterThumbnail.InitializeFromProfile(result.Profile);
    }

    private void Postpone()
    {
        _invitationLinkHandler.Postpone();
        Hide(false);
    }

    /// <summary>After a refusal the user can try again.</summary>
    private async Task Claim()
    {
        if (IsLeaving) return;

        // Remembers which configuration was claimed, so that an answer that comes late can't close
        // the popup while it shows another.
        var claimed = Config!;
        _followersManager.FollowUser(claimed.Reward.InviterGroupId);
        _invitationLinkHandler.Postpone(); // else the next visit would offer what is on its way
        var outcome = await _claimer.Claim(AskForCoins);
        // Closes with true for Paid and with false for any other outcome but a refusal, which
        // leaves the popup open.
        if (outcome != ClaimOutcome.Refused && IsShowing(claimed)) Hide(outcome == ClaimOutcome.Paid);
    }

    private async Task<Result> AskForCoins()
    {
        var result = await _ravura.ClaimRewardForInvitedUser();
        // After a lost or cancelled request it is unknown whether the server has paid, so the
        // invitation is kept. Any other answer clears it, an error too.
        if (!result.IsLost && !result.IsRequestCanceled) _invitationLinkHandler.Clear();
        return result;
    }
}
