/*
 * Shows the chat list as a page and opens the chat whose row is tapped. OnInit wires the rows,
 * OnDisplayStart fills the list or puts the locked container in its place, and OnHidingBegin
 * cleans the list up again. OpenChat fetches the tapped chat first, because ChatPageArgs needs the
 * loaded model.
 */
using Extensions;
using Navigation.Args;
using Navigation.Core;
using Ravura.ClientServer.Chat;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Chats;

/// <summary>The user's chats, the latest first.</summary>
public sealed class InboxPage : GenericPage<InboxPageArgs>
{
    [Expected] private ChatListView _chatListView = null!;
    [Expected] private SceneObject _lockedContainer = null!;

    [Inject] private IChatService _ravura = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ChatPageLocalization _localization = null!;

    public override PageId Id => PageId.Inbox;

    /// <summary>
    /// The id is read when the row is tapped, not when it is wired, so a row that has since been
    /// given another chat opens that one.
    /// </summary>
    protected override void OnInit(PageManager pageManager) =>
        _chatListView.OnCellViewInstantiatedEvent += row => row.Interacted += () => OpenChat(row.ContextData!.Id);

    protected override void OnDisplayStart(InboxPageArgs args)
    {
        var isLocked = _localUser.UserProfile.IsChatLocked();
        _lockedContainer.SetActive(isLocked);
        _chatListView.SceneObject.SetActive(!isLocked);
        if (!isLocked) _chatListView.Initialize(new ChatListModel(_ravura));
        base.OnDisplayStart(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _chatListView.CleanUp();
        base.OnHidingBegin(onComplete);
    }

    private async void OpenChat(long chatId)
    {
        var result = await _ravura.GetChatById(chatId);
        // The answer can come after the user has left, or while the page is already changing. It
        // is then dropped, errors included.
        if (IsDestroyed || Manager.IsChangingPage || !Manager.IsCurrentPage(Id)) return;

        if (result.IsSuccess) Manager.MoveNext(new ChatPageArgs(result.Model!));
        if (!result.IsError) return;

        Log.Error("Failed to receive chat info, reason: " + result.ErrorMessage);
        _snackBarHelper.ShowFailSnackBar(_localization.OpenFailed);
    }
}
