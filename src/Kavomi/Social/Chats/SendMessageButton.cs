/*
 * Opens a chat with the person whose profile it holds, or tells why that can't be done.
 * OnInitialized sets the alpha from three conditions, which OnUIInteracted checks again at the tap
 * before it runs OpenChat. While enabled, the button listens to FollowersManager, because
 * following or unfollowing can change the outcome.
 */
using Extensions;
using Modules.Chat;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Chat;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Chats;

/// <summary>
/// Opens the direct chat with a friend, which is made if there is none. It is paler while the two can't write to each other.
/// </summary>
public sealed class SendMessageButton : BaseContextDataButton<Profile>
{
    private const float LOCKED_ALPHA = 0.75f;

    [Expected] private CanvasGroup _canvasGroup = null!;

    [Inject] private IChatRavura _ravura = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private FollowersManager _followersManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ChatLocalization _localization = null!;
    [Inject] private ProfileLocalization _profileLocalization = null!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _followersManager.Followed += OnFollowChanged;
        _followersManager.UnFollowed += OnFollowChanged;
    }

    protected override void OnDisabled()
    {
        _followersManager.Followed -= OnFollowChanged;
        _followersManager.UnFollowed -= OnFollowChanged;
        base.OnDisabled();
    }

    protected override void OnInitialized()
    {
        // The button can be given another partner while a chat is still being opened for the
        // former one; that work no longer concerns it.
        _button.ForgetWork();
        var isLocked = _localUser.UserProfile.IsChatLocked() || ContextData.IsChatLocked() || !IsFriend(ContextData!);
        _canvasGroup.Alpha = isLocked ? LOCKED_ALPHA : 1f;
    }

    protected override void OnUIInteracted()
    {
        if (ContextData is not { } partner) return;

        // The order decides which message appears: the user's own lock goes first, then the
        // partner's, then the missing friendship. If both are locked, only the popup about his own
        // lock is shown.
        if (_localUser.UserProfile.IsChatLocked()) _popupManagerHelper.ShowDirectMessagesLockedPopup();
        else if (partner.IsChatLocked()) _snackBarHelper.ShowMessagesLockedSnackBar(_profileLocalization.MessagesLockedSnackBar);
        else if (!IsFriend(partner)) _snackBarHelper.ShowInformationSnackBar(_profileLocalization.UnableToChatWithNotFriendSnackbarMessage);
        else _button.Run(() => OpenChat(partner));
    }

    /// <summary>
    /// Following in one direction alone is not enough.
    /// </summary>
    private static bool IsFriend(Profile partner) => partner is { YouFollowUser: true, UserFollowsYou: true };

    private void OnFollowChanged(Profile profile)
    {
        // Initialize leads to OnInitialized with the new profile, so the alpha is worked out
        // again. Without a profile the comparison is with null and fails.
        if (profile.MainGroupId == ContextData?.MainGroupId) Initialize(profile);
    }

    private async Task OpenChat(Profile partner)
    {
        var created = await _ravura.CreateChat(new SaveChatModel { GroupIds = [partner.MainGroupId, _localUser.GroupId] });
        // The first answer gives the id, while the chat page needs the whole model. So chat is
        // null if either request fails.
        var chat = created.IsSuccess ? (await _ravura.GetChatById(created.CreatedChatId)).Model : null;
        if (!IsShowing(partner)) return;

        if (chat is null) _snackBarHelper.ShowFailSnackBar(MessageRefusal.Explain(created) ?? _localization.OpenFailedSnackbarMessage);
        else if (!_pageManager.IsChangingPage) _pageManager.MoveNext(new ChatPageArgs(chat));
    }
}
