/*
 * Shows a chat's members and mute state and starts the actions on it: adding members, renaming,
 * muting, reporting and leaving. ShowChat fills the popup from _chatInfo, which the actions read
 * as well. Adding, renaming and blocking end in GoToChat, which reads the chat again and opens its
 * page through Reopen; muting and late additions update the popup in place. Each request can
 * outlast the popup or the page, so the methods keep the chat or configuration in a local and
 * compare it after waiting.
 */
using Common.Permissions;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Chat;
using Ravura.Results;
using Ravura.Scripts.ClientServer.Chat;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.PopupSystem.Popups.ChatSettings;

/// <summary>Who is in a chat, and what can be done about it. Whatever changes the chat opens it anew.</summary>
public sealed class ChatSettingsPopup : BasePopup<ChatSettingsPopupConfiguration>
{
    [Expected] private Label _membersCounter = null!;
    [Expected] private ViewSpawner _members = null!;
    [Expected] private Button _addButton = null!;
    [Expected] private Button _renameButton = null!;
    [Expected] private Label _notificationMutedTimeText = null!;

    [Inject] private IChatRavura _ravura = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private PopupManagerHelper _popupHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private IPermissionsHelper _permissionsHelper = null!;
    [Inject] private ChatLocalization _localization = null!;

    /// <summary>
    /// The chat as last read. A newer reading replaces the object, and ApplyMuteSettings relies on
    /// that to notice a change.
    /// </summary>
    private ChatInfo _chatInfo = null!;

    /// <summary>
    /// A chat without a member list counts as having no members.
    /// </summary>
    private List<GroupShortInfo> Members => _chatInfo.Members ?? [];

    private List<long> MemberIds => [.. Members.Select(member => member.Id)];

    public void AddMembers() => _popupManager.ShowPopup(new AddMembersPopupConfiguration(_chatInfo.Id, MemberIds, GoToChat)
    {
        Members = Members, OnAddedLate = ShowWhoIsThere,
    }, onTop: true);

    public void Rename() => _popupManager.ShowPopup(new ChatChangeNamePopupConfiguration(_chatInfo.Id, MemberIds, result =>
    {
        // The result is an untyped object; only true means a new name, so false or null leaves the
        // popup as it is.
        if (result is true) GoToChat(_chatInfo.Id);
    }), onTop: true);

    public void SwitchNotifications() =>
        _popupManager.SwitchChatMuting(_permissionsHelper, isMuted: _chatInfo.MutedUntilTime is not null, ApplyMuteSettings);

    public void Report() => _popupManager.ShowPopup(new DialogDarkPopupConfiguration
    {
        PopupType = PopupType.DialogDark,
        Title = _localization.ReportPopupTitle,
        Description = _localization.ReportPopupDescription,
        YesButtonText = _localization.ReportPopupConfirmButton,
        NoButtonText = _localization.ReportPopupCancelButton,
        OnYes = ReportConversation,
    }, onTop: true);

    public void Leave() => _popupHelper.ShowDialogPopup(
        _localization.LeaveGroupPopupTitle, _localization.LeaveGroupPopupDescription, _localization.LeaveGroupPopupCancelButton, onNo: null,
        _localization.LeaveGroupPopupConfirmButton, LeaveChat, yesRedText: true);

    protected override void OnConfigure(ChatSettingsPopupConfiguration configuration) => ShowChat(configuration.ChatInfo);

    private void ShowChat(ChatInfo chat)
    {
        _chatInfo = chat;
        var isGroup = _chatInfo.Type == ChatType.Group;
        // With 5 members and a limit of 20 this reads "5/20". It is shown for groups only, like
        // the add and rename buttons.
        _membersCounter.Text = $"{Members.Count}/{Config!.MaxMembers}";
        _membersCounter.SceneObject.SetActive(isGroup);
        _addButton.SceneObject.SetActive(isGroup);
        // A full group keeps the button in sight but unusable.
        _addButton.Interactable = Members.Count < Config.MaxMembers;
        _renameButton.SceneObject.SetActive(isGroup);
        _members.Spawn<ChatMemberModel, ChatMemberView>(Members.Select(member => new ChatMemberModel(member, () => OpenMember(member))));
        ShowMuteState();
    }

    private void ShowMuteState() => _notificationMutedTimeText.Text = _localization.DescribeMute(_chatInfo.MutedUntilTime);

    /// <summary>
    /// Blocking somebody reloads the chat. Otherwise his profile is opening, and this popup only
    /// has to get out of its way.
    /// </summary>
    private void OpenMember(GroupShortInfo member) => _popupManager.ShowPopup(new ChatUserInfoPopupConfiguration(member, wasBlocked =>
    {
        if (wasBlocked) GoToChat(_chatInfo.Id);
        else Hide();
    }), onTop: true);

    private async void ApplyMuteSettings(MuteChatTimeOptions option)
    {
        var chat = _chatInfo;
        if (!Succeeded(await _ravura.MuteChatNotifications(chat.Id, option))) return;

        // The mute request is only checked for success, so the new end time has to be read from
        // the chat. Reading is wanted only while this same chat object is shown.
        var result = await ReadChanged(chat.Id, isWanted: () => !IsDestroyed && _chatInfo == chat);
        // If another chat object has been shown meanwhile, this answer is stale and must not
        // overwrite it.
        if (IsDestroyed || _chatInfo != chat || !Succeeded(result)) return;

        _chatInfo = result.Model;
        ShowMuteState();
        Config!.OnMuted?.Invoke(_chatInfo.MutedUntilTime is not null);
    }

    private async void ReportConversation()
    {
        var chat = _chatInfo;
        // A report needs a message id, and the last read message serves for the whole
        // conversation. Without one nothing is sent, and the user is told why.
        if (chat.LastReadMessageId is not { } messageId)
        {
            _snackBarHelper.ShowFailSnackBar(_localization.CantReportEmptyChatSnackbarMessage);
            return;
        }

        var report = new ReportMessageModel { ChatMessageId = messageId, ReasonId = ReportMessagePopup.CONVERSATION_REASON };
        if (!Succeeded(await _ravura.ReportMessage(chat.Id, report)) || IsDestroyed) return;

        // The chat is reopened only if the user is still on its page; the confirmation appears
        // either way, since the report went through.
        if (IsUserIn(chat)) Reopen(chat);
        _popupHelper.ShowMessageReportedPopup();
    }

    private async void LeaveChat()
    {
        var chat = _chatInfo;
        // The user may have moved to another page during the request, and must not be pulled from
        // there to the inbox.
        if (!Succeeded(await _ravura.LeaveChat(chat.Id)) || IsDestroyed || !IsUserIn(chat)) return;

        Hide();
        // The chat page is not saved to the history, so going back does not lead into a chat that
        // was left.
        _pageManager.MoveNext(new InboxPageArgs(), savePrevPageToHistory: false);
    }

    /// <summary>Nobody waits for the new members any more, so the user stays where he is.</summary>
    private async void ShowWhoIsThere()
    {
        var configuration = Config!;
        if (!IsShowing(configuration)) return;

        var result = await ReadChanged(_chatInfo.Id, isWanted: () => IsShowing(configuration));
        // A failed reading is passed over in silence here: the members were added, and the popup
        // keeps its older list.
        if (IsShowing(configuration) && result.IsSuccess) ShowChat(result.Model);
    }

    /// <summary>
    /// The id may be that of a newly created chat, so it is not always the one shown here.
    /// </summary>
    private async void GoToChat(long chatId)
    {
        var configuration = Config!;
        if (!IsShowing(configuration)) return;

        var result = await ReadChanged(chatId, isWanted: () => IsShowing(configuration));
        // Succeeded stands second, so a failure is not announced to a user who has closed the
        // popup.
        if (IsShowing(configuration) && Succeeded(result)) Reopen(result.Model);
    }

    /// <summary>The change is made: that it can't be read yet is no failure to tell.</summary>
    private Task<Result<ChatInfo>> ReadChanged(long chatId, Func<bool> isWanted) =>
        Persistently.Ask(() => _ravura.GetChatById(chatId), isWanted);

    /// <summary>He may have gone elsewhere while a request was on its way.</summary>
    private bool IsUserIn(ChatInfo chat) =>
        !_pageManager.IsChangingPage && _pageManager.CurrentPage?.GetBackToPageArgs() is ChatPageArgs args && args.ChatInfo.Id == chat.Id;

    /// <summary>The chat takes the place of the one below, and with it the way out.</summary>
    private void Reopen(ChatInfo chat)
    {
        Hide();
        // Read before moving on, while the old page is still the current one. If that is not a
        // chat page, the flag is false.
        var opensInbox = _pageManager.CurrentPage?.GetBackToPageArgs() is ChatPageArgs { OpenInboxPageOnExit: true };
        _pageManager.MoveNext(new ChatPageArgs(chat, opensInbox), savePrevPageToHistory: false);
    }

    /// <summary>
    /// Tells the user of a failure as well as returning the outcome, so callers need only stop.
    /// </summary>
    private bool Succeeded(Result result)
    {
        _snackBarHelper.ShowIfFailed(result, "A chat request failed: ", _localization.RequestFailedSnackbarMessage);
        return result.IsSuccess;
    }
}
