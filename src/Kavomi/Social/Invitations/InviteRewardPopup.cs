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
    [Inject] private InviteRewardPopupLocalization _localization = null!;

    protected override void OnCreated()
    {
        _closeButton.OnClick += () => Hide(false);
        _claimButton.OnClick += () => _claimButton.Run(Claim);
    }

    protected override void OnConfigure(InviteRewardPopupConfiguration config)
    {
        var reward = config.Reward;
        (_header.Text, _message.Text) = config.FromStarCreator
            ? (string.Format(_localization.CreatorInviteHeaderFormat, reward.InviterNickName), reward.WelcomeMessage)
            : (_localization.FriendInviteHeader, string.Format(_localization.FriendInviteDescriptionFormat, reward.InviterNickName));
        _softCurrencyAmount.Text = $"{reward.SoftCurrency}";
        _inviterThumbnail.CleanUp();
        ShowInviter(config);
    }

    private async void ShowInviter(InviteRewardPopupConfiguration config)
    {
        var result = await _ravura.GetProfile(config.Reward.InviterGroupId);
        if (result.IsError) Log.Error(result.ErrorMessage ?? "");
        if (result.IsSuccess && IsShowing(config)) _inviterThumbnail.InitializeFromProfile(result.Profile);
    }

    /// <summary>After a refusal the user can try again.</summary>
    private async Task Claim()
    {
        if (IsLeaving) return;

        var claimed = Config!;
        _followersManager.FollowUser(claimed.Reward.InviterGroupId);
        var outcome = await _claimer.Claim(_ravura.ClaimRewardForInvitedUser);
        if (outcome != ClaimOutcome.Refused && IsShowing(claimed)) Hide(outcome == ClaimOutcome.Paid);
    }
}
