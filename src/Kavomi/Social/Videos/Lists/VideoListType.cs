namespace Modules.VideoStreaming.Feed;

/// <summary>Every list in which videos are shown. Views of videos name it to the server.</summary>
public enum VideoListType
{
    Featured = 0,
    New = 1,
    Following = 2,
    Friends = 3,
    Hashtag = 4,
    Template = 5,
    Profile = 6,
    Task = 7,
    UserTask = 8,
    ForMe = 9,
    Trending = 10,
    Sound = 11,
    Voting = 12,
}

/// <summary>The part of a list that was asked for. A failure has no videos, and not always a message.</summary>
public readonly record struct FeedVideoResponse(
    Ravura.Models.VideoServer.Video[]? Video, string? ErrorMessage = null, bool IsCanceled = false)
{
    public bool IsSuccess => Video is not null;

    public bool IsError => Video is null && !IsCanceled;
}
