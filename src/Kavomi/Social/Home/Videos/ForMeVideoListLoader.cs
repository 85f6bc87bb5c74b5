/*
 * Loads the videos picked for the user in pages of five and opens the general feed from them. The
 * base class gets its models through DownloadModelsInternal, which logs the reason of a failure.
 */
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using UIManaging.Common;

namespace UIManaging.Pages.Home;

/// <summary>Videos that are picked for the user.</summary>
public sealed class ForMeVideoListLoader(VideoManager videoManager, PageManager pageManager, IRavura ravura)
    : BaseVideoListLoader(videoManager, pageManager, ravura)
{
    protected override int DefaultPageSize => 5;

    protected override Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        VideoManager.GetFeedVideosAsync(
            message => Log.Error("Failed to load for me feed, reason: " + message), VideoListType.ForMe, targetId, takeNext, takePrevious,
            token);

    public override void OnTaskClicked() => PageManager.MoveNext(new GeneralFeedArgs(VideoManager));

    /// <summary>
    /// The feed starts at the given video, while OnTaskClicked opens it without naming one.
    /// </summary>
    protected override BaseFeedArgs MakeFeedArgs(long firstVideo) => new GeneralFeedArgs(VideoManager, firstVideo);
}
