using Ravura.Models.ClientServer.Chat;
using UIManaging.Common;

namespace UIManaging.Pages.Chats;

/// <summary>The user's direct chats and group chats, the latest first.</summary>
public sealed class ChatListModel(IChatRavura ravura) : GenericPaginationLoader<ChatShortInfo>
{
    public bool IsReadingAgain { get; private set; }

    protected override int DefaultPageSize => 8;

    /// <summary>
    /// The server counts instead of taking an anchor. A chat in which somebody has written meanwhile moves to the top there, so that
    /// others come once more.
    /// </summary>
    protected override async Task<ChatShortInfo[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default)
    {
        var result = await ravura.GetMyChats(Models.Count, DefaultPageSize, token);
        if (result.IsError) Log.Error("Failed to retrieve chats, reason: " + result.ErrorMessage);
        if (!result.IsSuccess) return null;

        var unknown = (result.Models ?? []).Where(chat => !Models.Exists(known => known.Id == chat.Id));
        return [.. Models.TakeLast(1), .. unknown];
    }

    /// <summary>
    /// What stands now where these chats came from, and one more, if anything has changed. Chats that have not are the same objects.
    /// </summary>
    public async Task<ChatShortInfo[]?> ReadAgain()
    {
        var count = Models.Count;
        IsReadingAgain = true;
        var result = await ravura.GetMyChats(0, Math.Max(count + 1, DefaultPageSize));
        IsReadingAgain = false;
        var isTooShort = AwaitingData || Models.Count != count; // whoever has scrolled on would lose what he looks at
        if (isTooShort || !result.IsSuccess || result.Models is not { Length: > 0 } chats) return null;

        var known = Models.ToDictionary(StateOf);
        ChatShortInfo[] present = [.. chats.Select(chat => known.GetValueOrDefault(StateOf(chat), chat))];
        return count > 0 && present.Take(count).SequenceEqual(Models) ? null : present;
    }

    public void Replace(ChatShortInfo[] chats)
    {
        Models.Clear();
        Models.AddRange(chats);
        InvokeNewPageAppended();
    }

    private static object StateOf(ChatShortInfo chat) =>
        (chat.Id, chat.Title, chat.NewMessagesCount, chat.LastMessageText, chat.LastMessageTime, chat.MutedUntilTime, chat.Members?.Count);
}
