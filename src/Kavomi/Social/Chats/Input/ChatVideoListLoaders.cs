/*
 * Supplies the three video lists from which a chat message can take its video. The abstract loader
 * fixes what they share: each video becomes a preview item that carries the onSelected callback,
 * so a tap reports the choice. The sealed loaders differ only in the request that
 * DownloadModelsInternal makes for a page of videos around targetId.
 */
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using UIManaging.Common;

namespace UIManaging.Pages.Chats;

/// <summary>
/// Videos of the signed-in user, of which a tap chooses one. The server is asked each time: one that was deleted on another device can't be
/// sent.
/// </summary>
public abstract class ChatVideoListLoader(
    VideoManager videoManager, PageManager pageManager, IRavura ravura, Action<BaseLevelItemArgs> onSelected)
    : LocalUserVideoListLoaderBase(videoManager, pageManager, ravura)
{
    /// <summary>
    /// Needs a loaded profile. The task and tagged requests name the user's group through it, while
    /// the request for the user's own videos does without.
    /// </summary>
    protected long UserGroupId => Ravura.Profile!.GroupId;

    protected override BaseLevelItemArgs VideoToLevelPreviewArgs(Video video) => new LevelPreviewItemArgs(video, onSelected);

    protected override BaseFeedArgs MakeFeedArgs(long firstVideo) => new LocalUserFeedArgs(VideoManager, firstVideo);
}

public sealed class UserPublicVideoListLoader(
    VideoManager videoManager, PageManager pageManager, IRavura ravura, Action<BaseLevelItemArgs> onSelected)
    : ChatVideoListLoader(videoManager, pageManager, ravura, onSelected)
{
    protected override Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        Read(Ravura.GetMyVideoListAsync(targetId, takeNext, takePrevious, token));
}

public sealed class UserTaskVideoListLoader(
    VideoManager videoManager, PageManager pageManager, IRavura ravura, Action<BaseLevelItemArgs> onSelected)
    : ChatVideoListLoader(videoManager, pageManager, ravura, onSelected)
{
    /// <summary>
    /// This request takes the target as text. A missing target stays null and does not become an
    /// empty string.
    /// </summary>
    protected override Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        Read(Ravura.GetUserTasksVideoListAsync(UserGroupId, targetId?.ToString(), takeNext, takePrevious, token));
}

public sealed class UserTaggedVideoListLoader(
    VideoManager videoManager, PageManager pageManager, IRavura ravura, Action<BaseLevelItemArgs> onSelected)
    : ChatVideoListLoader(videoManager, pageManager, ravura, onSelected)
{
    /// <summary>
    /// Turns the result into models itself instead of passing the request to Read, and so can name
    /// the target video in the message given to ModelsOrNull.
    /// </summary>
    protected override async Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default)
    {
        var result = await Ravura.GetUserTaggedVideoListAsync(UserGroupId, targetId, takeNext, takePrevious, token);
        return result.ModelsOrNull($"Cannot fetch tagged videos, target video {targetId}.\nReason: ");
    }
}
