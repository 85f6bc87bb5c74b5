/*
 * Holds chats and their messages as plain data: ChatInfo for one open chat, ChatShortInfo for
 * lists, and ChatMessage for a message that already has an id. IChatMessageModel is what
 * ChatMessage shares with AddMessageModel, so the AttachFile extensions work on both. The
 * ProtoNewField numbers run separately in each class: Type is 1 in ChatInfo but 2 in
 * ChatShortInfo, so a number cannot be carried over from one to the other.
 */
#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Chat;

/// <summary>A message, sent or being written, that files can be attached to.</summary>
public interface IChatMessageModel : IFilesAttached;

/// <summary>
/// The values begin at 1, so the 0 of a Type that was never filled in matches none of the names.
/// </summary>
public enum ChatType
{
    Private = 1,
    Crew = 2,
    Group = 3,
}

/// <summary>A chat in full.</summary>
public class ChatInfo : IEntity
{
    public long Id { get; set; }
    public string Title { get; set; }
    public long? LastReadMessageId { get; set; }
    public List<GroupShortInfo> Members { get; set; }
    [ProtoNewField(1)] public ChatType Type { get; set; }
    [ProtoNewField(2)] public int NewMessagesCount { get; set; }
    [ProtoNewField(3)] public string LastMessageText { get; set; }
    [ProtoNewField(4)] public DateTime? LastMessageTime { get; set; }
    [ProtoNewField(5)] public DateTime? MutedUntilTime { get; set; } // absent when it is not muted
}

/// <summary>A chat as an entry of a list.</summary>
public class ChatShortInfo : IEntity
{
    public long Id { get; set; }
    public string Title { get; set; }
    public int NewMessagesCount { get; set; }
    public string LastMessageText { get; set; }
    public List<GroupShortInfo> Members { get; set; }
    [ProtoNewField(1)] public DateTime? LastMessageTime { get; set; }
    [ProtoNewField(2)] public ChatType Type { get; set; }
    [ProtoNewField(3)] public long? LastReadMessageId { get; set; }
    [ProtoNewField(4)] public DateTime? MutedUntilTime { get; set; } // absent when it is not muted
}

/// <summary>
/// Having an id as well as files makes it an IFilesAttachedEntity, which is what
/// ExtractAllModelWithFiles looks for.
/// </summary>
public class ChatMessage : IChatMessageModel, IFilesAttachedEntity
{
    public long Id { get; set; }
    public GroupShortInfo Group { get; set; }
    public string Text { get; set; }
    public long? VideoId { get; set; }
    public long LikeCount { get; set; }
    public DateTime Time { get; set; }
    public long MessageTypeId { get; set; }
    public bool IsLikedByCurrentUser { get; set; }
    public List<GroupShortInfo> Mentions { get; set; }
    public List<FileInfo> Files { get; set; }
    /// <summary>
    /// The whole answered message, where AddMessageModel gives just its id.
    /// ExtractAllModelWithFiles follows it, so the files of an answered message are found too,
    /// after those of the answer.
    /// </summary>
    public ChatMessage ReplyToMessage { get; set; }
}
