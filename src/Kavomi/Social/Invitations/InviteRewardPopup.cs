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

    private CancellationTokenSource _tokenSource = new();

    protected override void OnCreated()
    {
        _closeButton.OnClick += () => Hide(false);
        _claimButton.OnClick += Claim;
    }

    protected override void OnConfigure(InviteRewardPopupConfiguration config)
    {
        var reward = config.Reward;
        (_header.Text, _message.Text) = config.FromStarCreator
            ? (string.Format(_localization.CreatorInviteHeaderFormat, reward.InviterNickName), reward.WelcomeMessage)
            : (_localization.FriendInviteHeader, string.Format(_localization.FriendInviteDescriptionFormat, reward.InviterNickName));
        _softCurrencyAmount.Text = $"{reward.SoftCurrency}";
        _claimButton.Interactable = true;
        _inviterThumbnail.CleanUp();
        _tokenSource = new CancellationTokenSource();
        ShowInviter(reward.InviterGroupId, _tokenSource.Token);
    }

    protected override void OnHidden() => _tokenSource.Cancel();

    private async void ShowInviter(long inviter, CancellationToken token)
    {
        var result = await _ravura.GetProfile(inviter, token);
        if (result.IsError) Log.Error(result.ErrorMessage ?? "");
        if (result.IsSuccess && !token.IsCancellationRequested && !IsDestroyed) _inviterThumbnail.InitializeFromProfile(result.Profile);
    }

    /// <summary>After a refusal the user can try again.</summary>
    private async void Claim()
    {
        if (IsLeaving) return;

        var claimed = Config!;
        _claimButton.Interactable = false;
        _followersManager.FollowUser(claimed.Reward.InviterGroupId);
        var outcome = await _claimer.Claim(_ravura.ClaimRewardForInvitedUser);
        if (IsDestroyed || !IsShown || IsLeaving || Config != claimed) return;

        if (outcome == ClaimOutcome.Refused) _claimButton.Interactable = true;
        else Hide(outcome == ClaimOutcome.Paid);
    }
}
