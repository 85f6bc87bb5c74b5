#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.Chat;

/// <summary>A new message for one chat.</summary>
public class AddMessageModel : IChatMessageModel
{
    public string Text { get; set; }
    public long? VideoId { get; set; }
    public long? ReplyToMessageId { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>A text or a video for several chats and users at once.</summary>
public class SendMessageToGroupsModel
{
    public List<long> ChatIds { get; set; }
    public List<long> GroupIds { get; set; } // users to be written to directly
    public string Text { get; set; }
    public long? VideoId { get; set; }
}

/// <summary>Those whom a message for several could not reach.</summary>
public class MissedReceivers
{
    public List<long> ChatIds { get; set; } = [];
    public List<long> GroupIds { get; set; } = [];
}

/// <summary>A chat to be made or changed.</summary>
public class SaveChatModel
{
    public string Title { get; set; }
    public List<long> GroupIds { get; set; } = [];
}

/// <summary>Users to be added to a chat.</summary>
public class InviteMembersModel
{
    public long ChatId { get; set; }
    public List<long> GroupIds { get; set; } = [];
}
