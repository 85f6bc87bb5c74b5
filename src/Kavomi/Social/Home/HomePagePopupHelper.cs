using Common;
using Common.Permissions;
using Engine.Device;
using Engine.Files;
using Extensions;
using Modules.DeepLinking;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.Invitation;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Home;

/// <summary>
/// Shows what waits for the user, one thing for each visit: rewards of a past season, a new season, the reward of an invitation.
/// </summary>
public sealed class HomePagePopupHelper : Component
{
    private const float SECONDS_BEFORE_SEASON = 1;

    [Expected] private RewardFlowManager _rewardManager = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private LocalUserDataHolder _localUserData = null!;
    [Inject] private IInvitationLinkHandler _invitationLinkHandler = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private InvitationLocalization _invitationLocalization = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private FeedPopupHelper _feedPopupHelper = null!;
    [Inject] private AndroidPermissionsHelper _androidPermissionsHelper = null!;

    private readonly LatestAttempt _visit = new();
    private InviteeReward? _inviteeReward;

    private bool ShowDeepLinkPopup => _invitationLinkHandler.InvitationLinkInfo is not null;

    /// <summary>Whoever has left the page meanwhile sees the rest at the next visit; only what has been paid is told everywhere.</summary>
    public async void ShowHomePagePopups()
    {
        var token = _visit.Begin();
        var isInvitationAnswered = await TryUseInvitation();
        if (await TryShowUnclaimedRewardPopup() || token.IsCancellationRequested) return;

        await _localUserData.UpdateBalance();
        if (token.IsCancellationRequested || _feedPopupHelper.TryShowSeasonStartPopup()) return;

        if (isInvitationAnswered && ShowDeepLinkPopup) await OfferInviteReward(token);
    }

    /// <summary>Some headsets mute the music for what they take for a call; the permission lets the program tell. Offered once.</summary>
    public void ShowPhoneCallPermissionPopup()
    {
        const string displayedKey = Constants.HomePage.ANDROID_BT_HEADSET_WARNING_DISPLAYED;
        if (_androidPermissionsHelper.HasPhoneCallPermission() || !DeviceInfo.Current.IsHeadsetConnected) return;
        if (Preferences.Current.GetInt(displayedKey) >= 1) return;

        _popupManager.PushPopupToQueue(new DialogPopupConfiguration
        {
            PopupType = PopupType.PhoneCallPermissionPopup,
            YesButtonText = Terms.Current.Get("HEADSET_ALLOW"),
            NoButtonText = Terms.Current.Get("HEADSET_SKIP"),
            OnYes = () => _androidPermissionsHelper.RequestManifestPermission(Permission.PhoneState, null, null),
            OnClose = _ => Preferences.Current.Set(displayedKey, 1),
        });
    }

    protected override void OnDisabled() => _visit.Cancel();

    /// <summary>False when there is no invitation yet, or when the server could not deal with it. The next visit tries again.</summary>
    private async Task<bool> TryUseInvitation()
    {
        if (_invitationLinkHandler.InvitationLinkInfo is not { } invitation) return false;

        var result = await _ravura.UseInvitationCode(invitation.InvitationGuid);
        return result.IsSuccess || result.HttpStatusCode is < 500;
    }

    /// <summary>The server pays at once, so the wallet is held at what it was before.</summary>
    private async Task<bool> TryShowUnclaimedRewardPopup()
    {
        _rewardManager.HoldWallet();
        var result = await _ravura.ClaimPastRewards();
        if (result is not { IsSuccess: true, Model.RewardCount: > 0 })
        {
            if (!IsDestroyed) _rewardManager.ReleaseWallet();
            return false;
        }

        _popupManager.PushPopupToQueue(new SeasonUnclaimedRewardsPopupConfiguration(result.Model, OnUnclaimedRewardsClosed));
        return true;
    }

    private void OnUnclaimedRewardsClosed(object? result)
    {
        if (IsDestroyed) return;

        if (result is ClaimPastRewardsResult rewards)
            _rewardManager.StartAnimation(0, rewards.SoftCurrency, rewards.HardCurrency, OnUnclaimedAnimationFinished);
        else _rewardManager.ReleaseWallet();
    }

    private void OnUnclaimedAnimationFinished() =>
        RoutineSource.Instance.ExecuteWithRealtimeDelay(SECONDS_BEFORE_SEASON, () => _feedPopupHelper.TryShowSeasonStartPopup());

    private async Task OfferInviteReward(CancellationToken token)
    {
        var result = await _ravura.GetUnclaimedInviteeReward(token);
        if (token.IsCancellationRequested) return;

        if (!result.IsSuccess)
        {
            // Without an answer the invitation is tried again at the next visit.
            if (result.HttpStatusCode is < 500) RefuseInvitation();
            return;
        }

        _inviteeReward = result.Model;
        _rewardManager.HoldWallet();
        _popupManager.ShowPopup(new InviteRewardPopupConfiguration(_inviteeReward, OnInviteRewardPopupClosed));
    }

    private void RefuseInvitation()
    {
        _invitationLinkHandler.Clear();
        _snackBarHelper.ShowInformationSnackBar(_invitationLocalization.AlreadyUsed);
    }

    private void OnInviteRewardPopupClosed(object? result)
    {
        if (IsDestroyed) return;

        if (result is true) _rewardManager.StartAnimation(0, _inviteeReward!.SoftCurrency, 0, ShowSnackbar);
        else _rewardManager.ReleaseWallet();
    }

    private void ShowSnackbar()
    {
        var inviter = _inviteeReward!;
        _snackBarHelper.ShowInviterFollowedSnackBar(
            inviter.InviterNickName, () => _pageManager.MoveNext(new UserProfileArgs(inviter.InviterGroupId, inviter.InviterNickName)));
    }
}
