/*
 * Serves the video list from an array in memory and makes the arguments for the feed that starts
 * at a chosen video. The feed gets the result manager, not the array, and reads the entries by the
 * task's id.
 */
using Modules.VideoStreaming.Feed;
using Modules.VotingBattles;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using UIManaging.Common;

namespace UIManaging.Pages.VotingResult;

/// <summary>The entries of a battle, which are all known already.</summary>
public sealed class VotingTaskVideoListLoader(
    Video[] videos, long taskId, IVotingBattleResultManager resultManager, VideoManager videoManager, PageManager pageManager,
    IRavura ravura)
    : BaseVideoListLoader(videoManager, pageManager, ravura)
{
    /// <summary>
    /// Completes at once, so the token is ignored; takePrevious counts only with a target.
    /// </summary>
    protected override Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        Task.FromResult<Video[]?>(targetId is { } id ? videos.Around(id, takeNext, takePrevious) : [.. videos.Take(takeNext)]);

    protected override BaseFeedArgs MakeFeedArgs(long firstVideo) =>
        new VotingResultFeedArgs(resultManager, VideoManager, firstVideo, taskId);
}
