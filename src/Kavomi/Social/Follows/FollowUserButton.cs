using UIManaging.Common;
using UIManaging.Common.Args.Buttons;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.Common.FollowersManagement;

/// <summary>
/// Follows and unfollows a user. It shows the new state at once and asks the server when the user has stopped tapping; oneself
/// cannot be followed, so there is no button then.
/// </summary>
public class FollowUserButton : BaseContextDataView<FollowUserButtonArgs>
{
    private const int CANCEL_REQUEST_PERIOD_MILLI = 500;

    [Expected] private Button _followButton = null!;
    [Expected] private Label _followButtonText = null!;
    [Expected] private Button _unfollowButton = null!;
    [Expected] private Label _unfollowButtonText = null!;

    [Inject] private IAuthRavura _ravura = null!;
    [Inject] private FollowersManager _followersManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] protected UserListItemLocalization Localization { get; private set; } = null!;

    private FollowUserButtonArgs? _changing;
    private CancellationTokenSource? _pause;
    private Task _request = Task.CompletedTask;

    protected virtual string FollowButtonText => Localization.FollowButton;

    protected virtual string FollowBackButtonText => Localization.FollowBackButton;

    protected override void OnCreated()
    {
        _followButton.OnClick += () => Change(isFollowing: true);
        _unfollowButton.OnClick += OnUnfollowButtonClicked;
    }

    protected override void OnInitialized() => RefreshUI(ContextData!.IsFollowing);

    private void RefreshUI(bool isFollowing)
    {
        var isOneself = ContextData!.UserGroupId == _ravura.Profile?.GroupId;
        _followButton.SceneObject.SetActive(!isFollowing && !isOneself);
        _unfollowButton.SceneObject.SetActive(isFollowing && !isOneself);
        _followButtonText.Text = ContextData.IsFollowedBy ? FollowBackButtonText : FollowButtonText;
        _unfollowButtonText.Text = ContextData.IsFollowedBy ? Localization.FriendsButton : Localization.FollowingButton;
    }

    protected virtual void OnUnfollowButtonClicked()
    {
        if (ContextData!.IsFollowedBy) ShowUnfollowActionSheet(ContextData);
        else Change(isFollowing: false);
    }

    private void ShowUnfollowActionSheet(FollowUserButtonArgs friend) => _popupManager.ShowPopup(new ActionSheetUserConfiguration
    {
        PopupType = PopupType.ActionSheetUser,
        Profile = friend.Profile,
        Variants = [new(Localization.UnfollowPopupUnfollowOption, () =>
        {
            if (ContextData == friend) Change(isFollowing: false);
        })],
    });

    protected async void Change(bool isFollowing)
    {
        var model = ContextData!;
        RefreshUI(isFollowing);
        if (await IsLastTap(model) && model.IsFollowing != isFollowing) Send(model, isFollowing);
    }

    /// <summary>A further tap on the same user begins the pause anew; one on another user, in a row used again, leaves it alone.</summary>
    private async Task<bool> IsLastTap(FollowUserButtonArgs model)
    {
        if (_changing == model) _pause?.Cancel();
        var pause = new CancellationTokenSource();
        (_changing, _pause) = (model, pause);
        try
        {
            await Task.Delay(CANCEL_REQUEST_PERIOD_MILLI, pause.Token);
        }
        catch (OperationCanceledException)
        {
            return false;
        }

        // The former tap may still be on its way to the server.
        await _request;
        if (pause.IsCancellationRequested) return false;

        if (_pause == pause) _pause = null;
        return true;
    }

    private void Send(FollowUserButtonArgs model, bool isFollowing)
    {
        var answered = new TaskCompletionSource();
        _request = answered.Task;
        if (isFollowing) _followersManager.FollowUser(model.UserGroupId, OnSuccess, ShowStored);
        else _followersManager.UnfollowUser(model.UserGroupId, OnSuccess, ShowStored);

        void OnSuccess()
        {
            model.IsFollowing = isFollowing;
            if (ContextData is { } shown && shown.UserGroupId == model.UserGroupId) shown.IsFollowing = isFollowing;
            ShowStored();
        }

        void ShowStored()
        {
            // The same user may have been read again meanwhile.
            if (!IsDestroyed && ContextData is { } shown && shown.UserGroupId == model.UserGroupId && _pause is null)
                RefreshUI(shown.IsFollowing);
            answered.TrySetResult();
        }
    }
}
