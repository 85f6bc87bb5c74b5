/*
 * Copies a chat's summary into its short form. Members is handed over as it is, with no new
 * collection built.
 */
using Ravura.Models.ClientServer.Chat;

namespace Extensions;

public static class ChatInfoExtensions
{
    public static ChatShortInfo ToChatShortInfo(this ChatInfo chat) => new()
    {
        Id = chat.Id,
        Title = chat.Title,
        NewMessagesCount = chat.NewMessagesCount,
        LastMessageText = chat.LastMessageText,
        LastMessageTime = chat.LastMessageTime,
        Members = chat.Members,
        Type = chat.Type,
    };
}
