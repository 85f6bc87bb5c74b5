using UIManaging.Common;

namespace UIManaging.Pages.Chats;

/// <summary>The messages of a chat above its input. Nothing is pushed to the app, so it polls while it is open.</summary>
public sealed class ChatView : BaseContextDataView<IChatModel>
{
    [Expected] private MessagesListView _messagesListView = null!;
    [Expected] private ChatTabInputHandler _chatInputHandler = null!;
    [Expected] private PeriodicUpdater _updater = null!;

    private bool _bringToLastMessage;

    protected override void OnCreated() => _chatInputHandler.MessagePosted += OnMessageSent;

    protected override void OnInitialized()
    {
        var chat = ContextData!;
        _messagesListView.Initialize(chat);
        _chatInputHandler.Initialize(chat.ChatId, [.. chat.Members]);
        chat.ReplyRequested += _chatInputHandler.ShowReplyToPanel;
        _updater.IsRefreshing = () => !chat.IsAwaitingData;
        _updater.CallUpdateFunc = ExecuteUpdate;
        _updater.ResetRefreshingTime();
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is { } chat) chat.ReplyRequested -= _chatInputHandler.ShowReplyToPanel;
        _updater.CallUpdateFunc = null;
        _messagesListView.CleanUp();
    }

    private Task<bool> ExecuteUpdate()
    {
        var bringToLastMessage = _bringToLastMessage;
        _bringToLastMessage = false;
        return _messagesListView.CheckForNewMessages(bringToLastMessage);
    }

    private void OnMessageSent()
    {
        _bringToLastMessage = true;
        _updater.ResetRefreshingTime();
    }
}
