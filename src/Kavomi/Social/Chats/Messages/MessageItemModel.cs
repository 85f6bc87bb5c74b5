using System.Text.RegularExpressions;
using Common.Hyperlinks;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Common.InputFields;
using UIManaging.Localization;

namespace UIManaging.Pages.Chats;

public enum MessageType
{
    /// <summary>Never sent by the server: a user's message that the one signed in has written.</summary>
    Own = -777,
    User = 1,
    System = 2,
    Bot = 3,
}

/// <summary>A message as the list shows it, and what its list does when it is touched.</summary>
public sealed class MessageItemModel(IChatModel chat, ChatMessage message, MessageType type)
    : UserTimestampItemModel(message.Group?.Id ?? 0, message.Time)
{
    public IChatModel Chat => chat;
    public ChatMessage ChatMessage => message;
    public MessageType MessageType => type;

    public Action<MessageItemModel>? OnLongPress { get; init; }
    public Action<Texture>? OnPhotoThumbnailClicked { get; init; }
    public Action<Video>? OnVideoThumbnailClicked { get; init; }

    public void OnReply()
    {
        if (message.GetMessageType() == MessageType.User) chat.Reply(message);
    }
}

public static class ChatExtensions
{
    public static MessageType GetMessageType(this ChatMessage message) => (MessageType)message.MessageTypeId;

    public static string GetAuthorName(this ChatMessage message) => message.Group?.Nickname ?? Terms.Current.Get("CHAT_UNKNOWN_AUTHOR");

    /// <summary>The text with its mentions as links.</summary>
    public static string GetRichText(this ChatMessage message, string mentionStyle = HyperlinkParser.MENTION_STYLE_PINK)
    {
        var mentions = (message.Mentions ?? []).DistinctBy(user => user.Id)
            .ToDictionary(user => user.Id, user => RichInputFieldUtils.GetParsedText(user.Nickname ?? ""));
        return HyperlinkParser.ParseHyperlinks(message.Text ?? "", mentions, null, mentionStyle);
    }

    public static string GetPlainText(this ChatMessage message) => RichInputFieldUtils.GetParsedText(message.GetRichText());

    /// <summary>Nothing tells here whether the server or a user said it; in a private chat only users do.</summary>
    public static string GetLastMessage(this ChatShortInfo chat, ChatNoticeLocalization notices)
    {
        var isMediaOnly = chat is { LastMessageText: "", LastMessageTime: not null, Type: not ChatType.Crew };
        if (isMediaOnly) return Terms.Current.Get("CHAT_PHOTO_OR_VIDEO");

        var text = new ChatMessage { Text = chat.LastMessageText, Mentions = [.. chat.Members ?? [], .. FindMentioned(chat)] }.GetPlainText();
        return chat.Type == ChatType.Private ? text : notices.Translate(text);
    }

    /// <summary>Who is mentioned without being a member is gone for the reader: the server has written the names of all others.</summary>
    private static IEnumerable<GroupShortInfo> FindMentioned(ChatShortInfo chat) =>
        Regex.Matches(chat.LastMessageText ?? "", HyperlinkParser.MENTION_REGEX)
            .Select(mention => new GroupShortInfo { Id = long.TryParse(mention.Groups[1].ValueSpan, out var id) ? id : 0 });
}
