/*
 * Supplies the video feed with a battle's entries. The first request reads the results from the
 * result manager and keeps their videos; later ones are cut from that array. Without a video id a
 * request takes from the front, with one it takes the stretch around that video. Having no videos,
 * or not the one asked for, ends in the fail callback.
 */
using Modules.VideoStreaming.Feed;
using Modules.VotingBattles;
using Ravura.Models.VideoServer;

namespace Navigation.Args;

/// <summary>The entries of a battle, best first.</summary>
public sealed class VotingResultFeedArgs(
    IVotingBattleResultManager resultManager, VideoManager videoManager, long idOfFirstVideoToShow, long taskId)
    : BaseFeedArgs(videoManager, idOfFirstVideoToShow)
{
    /// <summary>
    /// Kept only once it holds something: after an empty outcome the next request reads again.
    /// </summary>
    private Video[] _videos = [];

    public override string Name => "Tasks";

    public override long TaskId => taskId;

    public override VideoListType VideoListType => VideoListType.Task;

    public override bool ShouldShowNavigationBar() => false;

    protected override async void DownloadVideosInternal(
        Action<Video[]> onSuccess, Action<string?> onFail, long? videoId, int takeNextCount, int takePreviousCount,
        CancellationToken cancellationToken)
    {
        if (_videos.Length == 0) _videos = await ReadVideos(cancellationToken);
        if (_videos.Length == 0) Fail($"No videos found for task id {taskId}");
        else if (videoId is not { } id) onSuccess([.. _videos.Take(takeNextCount)]);
        else if (_videos.Any(video => video.Id == id)) onSuccess(_videos.Around(id, takeNextCount, takePreviousCount));
        else Fail($"No video found with id {id}");

        void Fail(string message)
        {
            Log.Error(message);
            onFail(message);
        }
    }

    protected override Video[] OnBeforeVideosCallback(Video[] videos) => videos;

    private async Task<Video[]> ReadVideos(CancellationToken token)
    {
        var results = await resultManager.GetVotingBattleResult(taskId, token) ?? [];
        // Entries without a video are left out, so an index in this array need not match the
        // entrant's place.
        return [.. results.Where(result => result.Video is not null).OrderByDescending(result => result.Score).Select(result => result.Video)];
    }
}

internal static class VideoArrayExtensions
{
    /// <summary>The last videos before one of them, that one, and those that follow it.</summary>
    public static Video[] Around(this Video[] videos, long id, int takeNext, int takePrevious)
    {
        // Of five videos, index 1 with takeNext 2 and takePrevious 3 gives the range 0..4, so four
        // videos. An unknown id gives index -1, and with it the first takeNext videos.
        var index = Array.FindIndex(videos, video => video.Id == id);
        return videos[Math.Max(index - takePrevious, 0)..Math.Min(index + 1 + takeNext, videos.Length)];
    }
}
