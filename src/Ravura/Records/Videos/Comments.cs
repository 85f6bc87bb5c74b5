#nullable disable
using Ravura.Models.Common;

namespace Ravura.VideoServer;

/// <summary>A comment on a video.</summary>
public sealed class CommentInfo : IEntity
{
    public long Id { get; set; }
    public long VideoId { get; set; }
    public long GroupId { get; set; }
    public DateTime Time { get; set; }
    public string Text { get; set; }
    public string GroupNickname { get; set; }
    public int GroupCreatorScoreBadge { get; set; }
    public List<Mention> Mentions { get; set; }
    public string Key { get; set; } // its place in the thread, from which pages are asked for
    public int ReplyCount { get; set; }
    public CommentGroupInfo ReplyToComment { get; set; }
    public long LikeCount { get; set; }
    public bool IsLikedByCurrentUser { get; set; }
    public bool IsPinned { get; set; }

    public bool IsRoot => ReplyToComment is null;
}

/// <summary>The comment that another one answers, and its author.</summary>
public sealed class CommentGroupInfo
{
    public long CommentId { get; set; }
    public long GroupId { get; set; }
    public int CreatorScoreBadge { get; set; }
    public string GroupNickname { get; set; }
}

/// <summary>A user mentioned in a comment or a description.</summary>
public sealed class Mention
{
    public long GroupId { get; set; }
    public string Name { get; set; }
    public string Nickname { get; set; }
}

/// <summary>A new comment.</summary>
public class AddCommentRequest
{
    public string Text { get; set; }
    public long? ReplyToCommentId { get; set; }
}

/// <summary>Who has commented on a video.</summary>
public sealed class VideoCommentAuthorsInfo
{
    public long[] GroupIds { get; set; } = [];
}
