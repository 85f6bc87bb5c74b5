using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Chat;

namespace UIManaging.Pages.Chats;

/// <summary>One open chat: who is in it, and the messages loaded so far.</summary>
public interface IChatModel
{
    event Action<ChatMessage[]> NewPageAppended;
    event Action<ChatMessage[]> NewPagePrepended;
    event Action StartPageLoaded;
    event Action EndPageLoaded;

    /// <summary>Older messages are there, but could not be had.</summary>
    event Action PrevPageFailed;

    event Action<ChatMessage> ReplyRequested;

    long ChatId { get; }
    string ChatName { get; }
    ChatType ChatType { get; }

    /// <summary>Newest first.</summary>
    IReadOnlyList<ChatMessage> Messages { get; }

    /// <summary>0 in an empty chat, null until the first messages have come.</summary>
    long? NewestId { get; }

    IReadOnlyList<GroupShortInfo> Members { get; }
    bool IsAwaitingData { get; }

    /// <summary>The user is in it no more.</summary>
    bool IsLeft { get; }

    void DownloadFirstPage();

    /// <summary>True when older messages were added.</summary>
    Task<bool> DownloadPrevPage();

    /// <summary>True when newer messages were added.</summary>
    Task<bool> DownloadNextPage();

    void Reply(ChatMessage message);
}

public sealed class MessagesListLoader(
    IChatRavura ravura, long chatId, string chatName, ChatType chatType, IEnumerable<GroupShortInfo> members) : IChatModel
{
    private const int PAGE_SIZE = 20;

    private readonly List<ChatMessage> _models = [];
    private bool _isStartLoaded;

    public event Action<ChatMessage[]>? NewPageAppended;
    public event Action<ChatMessage[]>? NewPagePrepended;
    public event Action? StartPageLoaded;
    public event Action? EndPageLoaded;
    public event Action? PrevPageFailed;
    public event Action<ChatMessage>? ReplyRequested;

    public long ChatId => chatId;
    public string ChatName => chatName;
    public ChatType ChatType => chatType;
    public IReadOnlyList<ChatMessage> Messages => _models;
    public long? NewestId => _models.Count > 0 ? _models[0].Id : _isStartLoaded ? 0 : null;
    public IReadOnlyList<GroupShortInfo> Members { get; } = [.. members];
    public bool IsAwaitingData { get; private set; }
    public bool IsLeft { get; private set; }

    public void DownloadFirstPage() => _ = _models.Count == 0 ? DownloadPrevPage() : DownloadNextPage();

    public Task<bool> DownloadPrevPage() =>
        _models.Count == 0 ? Load(null, PAGE_SIZE, 0, AddOlder) : Load(_models[^1].Id, PAGE_SIZE + 1, 0, AddOlder);

    public Task<bool> DownloadNextPage() => Load(_models.FirstOrDefault()?.Id, 0, PAGE_SIZE, AddNewer);

    public void Reply(ChatMessage message) => ReplyRequested?.Invoke(message);

    /// <summary>The anchor is dropped by its id: once it is deleted, the page no longer begins with it.</summary>
    private async Task<bool> Load(long? anchor, int takeOlder, int takeNewer, Action<ChatMessage[]> add)
    {
        var hasFailed = false;
        IsAwaitingData = true;
        try
        {
            var result = await ravura.GetChatMessages(chatId, anchor, takeOlder, takeNewer);
            if (!result.IsLost) IsLeft = result.IsGone;
            if (IsLeft) Log.Info("The user is no longer in this chat."); // it may still be open while he leaves
            else if (result.IsError) Log.Error("Unable to load chat messages. Reason: " + result.ErrorMessage);
            if (!result.IsSuccess)
            {
                hasFailed = result.IsError;
                return false;
            }

            ChatMessage[] page = [.. (result.Models ?? []).Where(message => message.Id != anchor)];
            add(page);
            return page.Length > 0;
        }
        finally
        {
            IsAwaitingData = false;
            if (hasFailed && takeOlder > 0) PrevPageFailed?.Invoke();
        }
    }

    private void AddOlder(ChatMessage[] page)
    {
        _models.AddRange(page);
        _isStartLoaded = page.Length == 0;
        if (page.Length > 0) NewPagePrepended?.Invoke(page);
        else StartPageLoaded?.Invoke();
    }

    private void AddNewer(ChatMessage[] page)
    {
        _models.InsertRange(0, page);
        if (page.Length > 0) NewPageAppended?.Invoke(page);
        else EndPageLoaded?.Invoke();
    }
}
