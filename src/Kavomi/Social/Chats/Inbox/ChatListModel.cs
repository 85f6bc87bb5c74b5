using Ravura.Models.ClientServer.Chat;
using UIManaging.Common;

namespace UIManaging.Pages.Chats;

/// <summary>The user's direct chats and group chats, the latest first.</summary>
public sealed class ChatListModel(IChatRavura ravura) : GenericPaginationLoader<ChatShortInfo>
{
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
}
