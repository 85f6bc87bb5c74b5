/*
 * Joins the message list, the input bar and the periodic updater around one chat model.
 * OnInitialized connects them and BeforeCleanup undoes it, so the two must be changed together.
 * The updater calls CheckForNewMessages, and pages that arrive are passed to the outbox, which can
 * then settle a message whose answer got lost. Posted and returned messages reset the updater's
 * time.
 */
using Modules.Chat;
using Ravura.Models.ClientServer.Chat;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.Chats;

/// <summary>A whole chat: its messages above the input. Nothing is pushed to the app, so it polls while it is open.</summary>
public sealed class ChatView : BaseContextDataView<IChatModel>
{
    [Expected] private MessagesListView _messagesListView = null!;
    [Expected] private ChatTabInputHandler _chatInputHandler = null!;
    [Expected] private PeriodicUpdater _updater = null!;
    [Expected] private ChatIntroHandler _chatIntroHandler = null!;
    [Expected] private SceneObject _nobodyLeft = null!;

    [Inject] private IChatService _chatService = null!;
    [Inject] private ChatOutbox _outbox = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;

    protected override void OnInitialized()
    {
        var chat = ContextData!;
        _messagesListView.Initialize(chat);
        // Others may still join a crew.
        var isLeftAlone = chat.ChatType != ChatType.Crew && chat.Members is [var last] && last.Id == _localUser.GroupId;
        // A direct or group chat whose only listed member is the user himself can't be written to.
        // With two members, or with no list at all, the input stays.
        AllowWriting(!isLeftAlone);
        _chatInputHandler.Initialize(chat);
        chat.ReplyRequested += Reply;
        chat.NewPageAppended += OnMessagesCame;
        chat.NewPagePrepended += OnMessagesCame;
        if (chat.ChatType != ChatType.Crew) _chatIntroHandler.Initialize(chat.ChatId);
        _chatService.MessagePosted += _updater.ResetRefreshingTime;
        _outbox.Returned += OnMessagesReturned;
        // Holds while the model isn't already waiting for data, so that a check does not run into
        // a page being loaded.
        _updater.IsRefreshing = () => !chat.IsAwaitingData;
        _updater.CallUpdateFunc = CheckForNewMessages;
    }

    protected override void BeforeCleanup()
    {
        // Without a chat nothing was connected, so there is nothing to undo.
        if (ContextData is not { } chat) return;

        _updater.CallUpdateFunc = null;
        // The outbox and the chat service are injected and know nothing of this view's chat.
        // Without these removals they would go on calling a closed view, and a second Initialize
        // would add the handlers twice.
        _outbox.Returned -= OnMessagesReturned;
        _chatService.MessagePosted -= _updater.ResetRefreshingTime;
        chat.NewPagePrepended -= OnMessagesCame;
        chat.NewPageAppended -= OnMessagesCame;
        chat.ReplyRequested -= Reply;
        _messagesListView.CleanUp();
    }

    private void AllowWriting(bool isAllowed)
    {
        _nobodyLeft.SetActive(!isAllowed);
        _chatInputHandler.SceneObject.SetActive(isAllowed);
    }

    private void Reply(ChatMessage message)
    {
        // A reply is ignored while the input is hidden because nobody is left.
        if (_chatInputHandler.SceneObject.IsActive) _chatInputHandler.ShowReplyToPanel(message);
    }

    /// <summary>Whoever joins is announced, and can be written to from then on.</summary>
    private async Task<bool> CheckForNewMessages()
    {
        var chat = ContextData!;
        // Noted before the check, which may itself load the first messages. Those are old ones and
        // don't show that somebody has joined.
        var isRead = chat.NewestId is not null;
        var hasNew = await _messagesListView.CheckForNewMessages();
        // The view may have been given another chat during the wait. Writing is only ever allowed
        // here, not withdrawn.
        if (hasNew && isRead && IsShowing(chat)) AllowWriting(true);
        return hasNew;
    }

    private void OnMessagesCame(ChatMessage[] page) => _outbox.ForgetArrived(ContextData!);

    /// <summary>One of them may have arrived without our hearing so.</summary>
    private void OnMessagesReturned(long chatId, Result reason) => _updater.ResetRefreshingTime();
}
