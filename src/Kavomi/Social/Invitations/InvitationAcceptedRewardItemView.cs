/*
 * Shows one reward for an accepted invitation and lets the user claim it. The claim button first
 * asks for the friend's profile: if it comes, a popup takes over with it, and if the request is
 * lost, the user is told and can try again. Any other failure counts as a friend who has left, and
 * the coins are claimed directly through InviteeRewards.
 */
using Common.Hyperlinks;
using UIManaging.Common;
using UIManaging.Common.Rewards;
using UIManaging.Localization;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.DiscoverPeoplePage;

/// <summary>The coins for one friend who came.</summary>
public sealed class InvitationAcceptedRewardItemView : BaseContextDataView<InvitationAcceptedRewardModel>
{
    [Expected] private Label _message = null!;
    [Expected] private Label _softCurrencyAmount = null!;
    [Expected] private Button _claimButton = null!;

    [Inject] private PopupManager _popupManager = null!;
    [Inject] private IRavura _ravura = null!;
    [Inject] private InviteeRewards _rewards = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ProfileLocalization _localization = null!;

    protected override void OnCreated() => _claimButton.OnClick += () => _claimButton.Run(ClaimReward);

    protected override void OnInitialized()
    {
        _softCurrencyAmount.Text = $"{ContextData!.SoftCurrency}";
        _message.Text = string.Format(_localization.InvitedUserSignedUpTitleFormat, ContextData.NickName);
    }

    protected override void BeforeCleanup() => _claimButton.ForgetWork();

    private async Task ClaimReward()
    {
        // Held in a local because the row can be given another reward during the wait. The check
        // below then drops the answer, so no popup opens for the wrong friend.
        var reward = ContextData!;
        var result = await _ravura.GetProfile(reward.Id);
        if (!IsShowing(reward) || !IsActiveAndEnabled) return;

        if (result.IsSuccess)
        {
            _popupManager.ShowPopup(new InvitationAcceptedRewardPopupConfiguration(reward, result.Profile));
        }
        else if (result.IsLost) _snackBarHelper.ShowFailSnackBar(Terms.Current.Get("REQUEST_NOT_ANSWERED"));
        else await ClaimWithoutFollowing(reward);
    }

    /// <summary>For a friend who has left again.</summary>
    private async Task ClaimWithoutFollowing(InvitationAcceptedRewardModel reward)
    {
        var outcome = await _rewards.Claim(reward.Id);
        // A refusal leaves the reward unclaimed and the row as it is.
        if (outcome == ClaimOutcome.Refused) return;

        // Only a payment made now is announced. Any other outcome that is not a refusal still
        // marks the reward as claimed below, without a message.
        if (outcome == ClaimOutcome.Paid)
        {
            _snackBarHelper.ShowSuccessDarkSnackBar(
                string.Format(Terms.Current.Get("INVITE_FRIEND_GONE_FORMAT"), RichTextTags.Remove(reward.NickName)));
        }

        reward.ClaimReward();
    }
}
