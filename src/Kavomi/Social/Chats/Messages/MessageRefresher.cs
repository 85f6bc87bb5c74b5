using Ravura.Models.ClientServer.Chat;
using UIManaging.Common;

namespace UIManaging.Pages.Chats;

/// <summary>Reads again what is shown of a chat, since others delete and like messages.</summary>
internal sealed class MessageRefresher(IChatRavura ravura, OptimisticToggles hearts)
{
    /// <summary>More than fit into the view.</summary>
    public const int MOST_MESSAGES = 20;

    /// <param name="chatId">Their chat.</param>
    /// <param name="shown">The newest last.</param>
    /// <param name="token">Ends it, when a newer answer is on its way.</param>
    /// <returns>Those that are gone.</returns>
    public async Task<ChatMessage[]> Refresh(long chatId, IReadOnlyList<ChatMessage> shown, CancellationToken token)
    {
        var likes = shown.Where(message => !hearts.IsUnsettled(message))
            .ToDictionary(message => message.Id, message => message.IsLikedByCurrentUser);
        var result = await ravura.GetChatMessages(chatId, shown[^1].Id, MOST_MESSAGES, 0, token);
        if (!result.IsSuccess || token.IsCancellationRequested) return [];

        var stored = (result.Models ?? []).ToDictionary(message => message.Id);
        foreach (var message in shown)
        {
            if (!stored.TryGetValue(message.Id, out var present)) continue;

            if (present.ReplyToMessage is null) message.ReplyToMessage = null;
            if (HasNewerTap(message)) continue;

            (message.LikeCount, message.IsLikedByCurrentUser) = (present.LikeCount, present.IsLikedByCurrentUser);
        }

        // The answer begins with the newest, unless that one is gone too.
        var oldest = stored.Count < MOST_MESSAGES - 1 ? 0 : stored.Keys.Min();
        return [.. shown.Where(message => message.Id >= oldest && !stored.ContainsKey(message.Id))];

        bool HasNewerTap(ChatMessage message) => hearts.IsUnsettled(message)
            || !likes.TryGetValue(message.Id, out var isLiked) || isLiked != message.IsLikedByCurrentUser;
    }
}
