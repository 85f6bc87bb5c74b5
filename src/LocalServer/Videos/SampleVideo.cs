using Ravura.Models.VideoServer;

namespace LocalServer.Videos;

/// <summary>A video of the sample world as its table has it. People, sounds and length stand in its level.</summary>
public sealed record SampleVideo(
    long Id, long LevelId, long OwnerId, string Description, string Created, VideoAccess Access, long? TaskId, long? TemplateId,
    long? RemixedFromId, bool FromGallery, bool IsMessage, bool NoComments, int Views, int Likes, int Shares)
{
    public const string TABLE = "people/videos";

    /// <summary>In stars, each from somebody who came by.</summary>
    public List<int> Ratings { get; init; } = [];

    public List<long> TaggedIds { get; init; } = [];
    public Dictionary<string, string> Links { get; init; } = [];
}

/// <summary>A comment of the sample world as its table has it.</summary>
public sealed record SampleComment(long Id, long VideoId, long AuthorId, string Text, string Created, int Likes, long? ReplyToId)
{
    public const string TABLE = "people/comments";
}
