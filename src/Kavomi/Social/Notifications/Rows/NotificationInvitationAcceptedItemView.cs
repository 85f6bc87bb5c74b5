using Common.Hyperlinks;
using Extensions;
using Modules.DeepLinking;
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
    [Inject] private RewardClaimer _claimer = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackbarHelper = null!;
    [Inject] private INotificationHandler _notificationHandler = null!;
    [Inject] private InvitationCodeModel _invitationCodeModel = null!;

    private CancellationTokenSource? _tokenSource;

    protected override string Description =>
        string.Format(Localization.InvitationAcceptedFormat, $"<b>{RichTextTags.Escape(ContextData!.AcceptedBy.Nickname)}</b>");

    protected override void OnCreated() => _claimButton.OnClick += ShowClaimRewardPopup;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        _tokenSource = new CancellationTokenSource();
        UpdateClaimButtonState(!ContextData!.IsClaimed);
    }

    /// <summary>Whoever has left the page meanwhile stays where he is.</summary>
    protected override void OnDisabled() => _tokenSource?.Cancel();

    protected override void BeforeCleanup()
    {
        _tokenSource.CancelAndDispose();
        _tokenSource = null;
    }

    private void UpdateClaimButtonState(bool interactable)
    {
        _claimButton.Interactable = interactable;
        _claimButtonLabel.Text = interactable ? Localization.ClaimUserInviteRewardButton : Localization.UserInviteRewardClaimedButton;
    }

    private async void ShowClaimRewardPopup()
    {
        var (invited, token) = (ContextData!.AcceptedBy, _tokenSource!.Token);
        var reward = new InvitationAcceptedRewardModel(invited.Id, invited.Nickname, ContextData.SoftCurrency);
        _claimButton.Interactable = false; // a second tap would claim twice
        var result = await _ravura.GetProfile(invited.Id, token);
        if (token.IsCancellationRequested) return;

        _claimButton.Interactable = true;
        if (!result.IsSuccess)
        {
            if (result.IsDecided) HandleBlockedOrDeletedUser(reward, token);
            else _snackbarHelper.ShowFailSnackBar(Terms.Current.Get("REQUEST_NOT_ANSWERED"));
            return;
        }

        reward.OnRewardClaimed += OnRewardClaimed;
        _popupManager.ShowPopup(new InvitationAcceptedRewardPopupConfiguration(reward, result.Profile));
    }

    private void OnRewardClaimed(InvitationAcceptedRewardModel reward)
    {
        reward.OnRewardClaimed -= OnRewardClaimed;
        if (!IsDestroyed && ContextData?.AcceptedBy.Id == reward.Id) UpdateClaimButtonState(false);
    }

    /// <summary>There is nobody to follow, but the coins are there.</summary>
    private async void HandleBlockedOrDeletedUser(InvitationAcceptedRewardModel reward, CancellationToken token)
    {
        _claimButton.Interactable = false;
        var outcome = await _claimer.Claim(() => _ravura.ClaimRewardFromInvitedUser(reward.Id));
        if (outcome == ClaimOutcome.Refused)
        {
            if (!token.IsCancellationRequested) _claimButton.Interactable = true;
            return;
        }

        _invitationCodeModel.ForgetInvitee(reward.Id);
        _notificationHandler.ClearNotifications(); // what is held still offers the reward
        if (!token.IsCancellationRequested) UpdateClaimButtonState(false);
        if (outcome == ClaimOutcome.OnItsWay) return;

        _snackbarHelper.ShowSuccessDarkSnackBar(
            string.Format(Localization.UserDoesNotExistSnackbarMessage, RichTextTags.Escape(reward.NickName)));
        if (!token.IsCancellationRequested) _pageManager.MoveNext(new HomePageArgs { RewardModel = reward });
    }
}
