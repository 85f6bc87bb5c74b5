/*
 * Turns taps into follow and unfollow requests, sending only the state the user settles on. A tap
 * runs through Change, which redraws at once, waits half a second and calls FollowersManager if
 * the wish differs from the model. The server's decision returns through Settled, which corrects
 * the model and, unless a tap is still pending, the buttons. Derived buttons can replace the texts
 * and the step before unfollowing.
 */
using Extensions;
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

    /// <summary>Since the last tap on the user that is shown.</summary>
    private LatestAttempt _pause = new();

    protected virtual string FollowButtonText => Localization.FollowButton;

    protected virtual string FollowBackButtonText => Localization.FollowBackButton;

    protected override void OnCreated()
    {
        _followButton.OnClick += () => Change(isFollowing: true);
        _unfollowButton.OnClick += OnUnfollowButtonClicked;
        _followersManager.LocalUserFollowed.Settled += OnSettled;
    }

    protected override void OnDestroyed()
    {
        // The followed list does not belong to this view, and without this it would go on calling
        // a destroyed button.
        _followersManager.LocalUserFollowed.Settled -= OnSettled;
        base.OnDestroyed();
    }

    protected override void OnInitialized()
    {
        _pause = new LatestAttempt(); // what was tapped for the former user is still sent
        RefreshUI(ContextData!.IsFollowing);
    }

    private void RefreshUI(bool isFollowing)
    {
        // With nobody signed in the comparison with null is false, so the user counts as somebody
        // else.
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
            // The view may show another user by the time the option is chosen; the choice then
            // does nothing.
            if (ContextData == friend) Change(isFollowing: false);
        })],
    });

    protected async void Change(bool isFollowing)
    {
        // Both are captured because the view can be given another user during the wait, and this
        // tap must still apply to the one it was meant for.
        var (model, pause) = (ContextData!, _pause);
        var token = pause.Begin();
        RefreshUI(isFollowing);
        await Task.Delay(CANCEL_REQUEST_PERIOD_MILLI).WaitWithoutThrowing(token);
        // A later tap on the same user has taken over, and its own call decides what is sent.
        if (token.IsCancellationRequested) return;

        // Ends the attempt before the request starts, so that OnSettled may redraw when the answer
        // comes.
        pause.Cancel();
        // Follow and unfollow tapped within the half second lead back to the known state, so
        // nothing is sent.
        if (model.IsFollowing == isFollowing) return;

        // Set ahead of the answer, so that a further tap is compared with what was last asked for.
        // The failure callbacks put it back even if the view has moved on and OnSettled no longer
        // reaches this model.
        model.IsFollowing = isFollowing;
        if (isFollowing) _followersManager.FollowUser(model.UserGroupId, onFailure: () => model.IsFollowing = false);
        else _followersManager.UnfollowUser(model.UserGroupId, onFailure: () => model.IsFollowing = true);
    }

    /// <summary>Another view may have changed it.</summary>
    private void OnSettled(long groupId, bool isFollowed)
    {
        if (ContextData is not { } shown || shown.UserGroupId != groupId) return;

        shown.IsFollowing = isFollowed;
        // During a pending tap the buttons keep showing the user's wish, but the model already
        // holds the server's state, against which Change will compare.
        if (!_pause.IsUnderWay) RefreshUI(isFollowed);
    }
}
