/*
 * Shows one chat, taking its name, mute state and messages from the ChatInfo in the page's args.
 * OnDisplayStart builds the message loader and hands it to the chat view, and OnHidingBegin cleans
 * that view up again. The options button reads the chat anew before its settings popup opens.
 * OnChatMuted writes the mute state both to the icon and to the args, since a return to the page
 * reads the args.
 */
using Modules.Chat;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Chats;

/// <summary>A direct chat or a group chat.</summary>
public sealed class ChatPage : GenericPage<ChatPageArgs>
{
    private const int MAX_MEMBERS = 20;

    [Expected] private ChatView _chatView = null!;
    [Expected] private Label _chatName = null!;
    [Expected] private SceneObject _mutedIcon = null!;
    [Expected] private Button _optionsButton = null!;
    [Expected] private PostTypeSelectionPanel _postTypeSelectionPanel = null!;

    [Inject] private IChatRavura _ravura = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ChatLocalization _localization = null!;

    public override PageId Id => PageId.ChatPage;

    public void OnBackButton()
    {
        if (OpenPageArgs.OpenInboxPageOnExit) Manager.MoveNext(new InboxPageArgs());
        else Manager.MoveBack();
    }

    /// <summary>Others may have renamed the chat or joined it meanwhile, so it is read anew.</summary>
    public void OnOptionsButton() => _optionsButton.Run(async () =>
    {
        // Kept from before the wait, so that an answer that comes after the page has moved on to
        // other args is dropped.
        var args = OpenPageArgs;
        var result = await _ravura.GetChatById(args.ChatInfo.Id);
        if (!IsShowing(args) || _popupManager.IsPopupOpen(PopupType.ChatSettings)) return;

        if (result.IsSuccess)
        {
            // The answer may differ from what the args held, so the icon and the args follow it
            // before the popup opens. The popup gets the same method to report later changes.
            OnChatMuted(result.Model.MutedUntilTime is not null);
            _popupManager.ShowPopup(new ChatSettingsPopupConfiguration(result.Model, MAX_MEMBERS, OnChatMuted), onTop: true);
            return;
        }

        Log.Error("Failed to receive chat data, reason: " + result.ErrorMessage);
        _snackBarHelper.ShowFailSnackBar(MessageRefusal.ExplainClosed(result) ?? _localization.OpenFailedSnackbarMessage);
    });

    protected override void OnDisplayStart(ChatPageArgs args)
    {
        var chat = args.ChatInfo;
        _chatName.Text = chat.Title;
        _mutedIcon.SetActive(chat.MutedUntilTime is not null);
        // Without a member list the loader gets an empty one.
        _chatView.Initialize(new MessagesListLoader(_ravura, chat.Id, chat.Title, chat.Type, chat.Members ?? []));
        _postTypeSelectionPanel.Init(chat);
        _postTypeSelectionPanel.Hide(immediate: true);
        base.OnDisplayStart(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _chatView.CleanUp();
        base.OnHidingBegin(onComplete);
    }

    private void OnChatMuted(bool isMuted)
    {
        _mutedIcon.SetActive(isMuted);
        // The page only asks whether there is a time at all, so true becomes DateTime.MaxValue and
        // OnDisplayStart shows the icon again, while false becomes null and hides it.
        OpenPageArgs.ChatInfo.MutedUntilTime = isMuted ? DateTime.MaxValue : null; // for when the user comes back to the page
    }
}
