/*
 * Tells the user that somebody has accepted an invitation and pays out the coins for it.
 * OnConfigure fills the texts and the portrait from the configuration. The claim button runs
 * ClaimAndFollow, which follows the newcomer, awaits InviteeRewards and then leads to the home
 * page or just hides the popup. The close button hides it without claiming.
 */
using Common.Hyperlinks;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common.Portraits;
using UIManaging.Common.Rewards;
using UIManaging.Localization;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>
/// Thanks the user for bringing somebody. One button takes the coins and follows the newcomer; the home page then adds them up.
/// </summary>
public sealed class InvitationAcceptedRewardPopup : BasePopup<InvitationAcceptedRewardPopupConfiguration>
{
    [Expected] private Label _header = null!;
    [Expected] private Label _description = null!;
    [Expected] private Label _softCurrency = null!;
    [Expected] private UserPortraitView _inviteeThumbnail = null!;
    [Expected] private Button _claimButton = null!;
    [Expected] private Button _closeButton = null!;

    [Inject] private FollowersManager _followersManager = null!;
    [Inject] private InviteeRewards _rewards = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private InviteRewardPopupLocalization _localization = null!;

    protected override void OnCreated()
    {
        _claimButton.OnClick += () => _claimButton.Run(ClaimAndFollow);
        _closeButton.OnClick += Hide;
    }

    protected override void OnConfigure(InvitationAcceptedRewardPopupConfiguration configuration)
    {
        var reward = configuration.RewardModel;
        // Escaped because the nickname goes into formatted texts, where tags in it could count as
        // markup.
        var name = RichTextTags.Escape(reward.NickName);
        _header.Text = string.Format(_localization.UserSignedUpTitleFormat, name);
        _description.Text = string.Format(_localization.UserSignedUpDescriptionFormat, name);
        _softCurrency.Text = reward.SoftCurrency.ToString();
        _inviteeThumbnail.CleanUp();
        _inviteeThumbnail.InitializeFromProfile(configuration.Profile);
    }

    private async Task ClaimAndFollow()
    {
        if (IsLeaving) return;

        // Kept in a local, since another configuration may be showing by the time the claim is
        // answered; IsShowing compares with this one.
        var configuration = Config!;
        var reward = configuration.RewardModel;
        // Doesn't wait for the claim, and a refusal doesn't take the follow back.
        _followersManager.FollowUser(reward.Id);
        var outcome = await _rewards.Claim(reward.Id);
        // Stands before the check below, so that the model counts as claimed even if the popup was
        // closed during the wait.
        if (outcome != ClaimOutcome.Refused) reward.ClaimReward();

        // Whoever has closed the popup meanwhile stays where he is.
        if (!IsShowing(configuration)) return;

        // Paid leads home, a refusal leaves the popup open for another try, and any other outcome
        // only hides it.
        if (outcome == ClaimOutcome.Paid) LeadToReward(reward);
        else if (outcome != ClaimOutcome.Refused) Hide();
    }

    private void LeadToReward(InvitationAcceptedRewardModel reward)
    {
        Hide();
        _pageManager.MoveNext(new HomePageArgs { RewardModel = reward }, savePrevPageToHistory: false);
    }
}
