using Ravura.Models.ClientServer.Assets;

namespace Modules.VideoStreaming.Feed;

/// <summary>Asks for the videos around one of a list; without a target for those at its start.</summary>
public record VideoLoadArgs
{
    /// <summary>Counts the target too.</summary>
    public int TakeNext { get; init; }

    public int TakePrevious { get; init; }

    public long? TargetVideoId { get; init; }

    /// <summary>By which the server finds the target.</summary>
    public string? TargetVideoKey { get; init; }

    public virtual VideoListType VideoType { get; init; }

    public CancellationToken CancellationToken { get; init; }

    /// <summary>Asks the same list for the videos around this one.</summary>
    public VideoLoadArgs Around(long? videoId, int takeNext, int takePrevious, CancellationToken token) =>
        this with { TargetVideoId = videoId, TakeNext = takeNext, TakePrevious = takePrevious, CancellationToken = token };
}

public sealed record HashtagVideoLoadArgs(long HashtagId) : VideoLoadArgs
{
    public override VideoListType VideoType => VideoListType.Hashtag;
}

public sealed record TemplateVideoLoadArgs(long TemplateId) : VideoLoadArgs
{
    public override VideoListType VideoType => VideoListType.Template;
}

public sealed record TaskVideoLoaderArgs(long TaskId) : VideoLoadArgs
{
    public override VideoListType VideoType => VideoListType.Task;
}

public sealed record UserTaskVideoLoaderArgs(long UserGroupId) : VideoLoadArgs
{
    public override VideoListType VideoType => VideoListType.UserTask;
}

public sealed record SoundVideoLoaderArgs(SoundType SoundType, long SoundId) : VideoLoadArgs
{
    public override VideoListType VideoType => VideoListType.Sound;
}
