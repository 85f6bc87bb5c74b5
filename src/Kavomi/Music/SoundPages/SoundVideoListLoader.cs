/*
 * Fetches the videos that use one sound, for a grid and for the feed that opens from it. Both ask
 * by the sound's type and id together, with the type taken from its key, which looks through a
 * trending wrapper to the record behind it. The grid's loader makes the feed's arguments and
 * passes on the sound and the video to begin with.
 */
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>The videos that use a sound, for a grid.</summary>
public sealed class SoundVideoListLoader(IPlayableMusic sound, VideoManager videoManager, PageManager pageManager, IRavura ravura)
    : BaseVideoListLoader(videoManager, pageManager, ravura)
{
    protected override async Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        (await VideoManager.GetVideosForSound(sound.GetKey().Type, sound.Id, targetId, takeNext, takePrevious, token)).Video;

    /// <summary>
    /// With loaded ids 30, 20 and 10, a first video of 20 gives index 1; an id that is not among
    /// them gives -1.
    /// </summary>
    protected override BaseFeedArgs MakeFeedArgs(long firstVideo) =>
        new VideosBasedOnSoundFeedArgs(sound, VideoManager, firstVideo, Models.FindIndex(video => video.Id == firstVideo));
}

/// <summary>The same videos in the feed.</summary>
public sealed class VideosBasedOnSoundFeedArgs(
    IPlayableMusic sound, VideoManager videoManager, long idOfFirstVideoToShow, int indexOfFirstVideoToShow)
    : VideosBasedOnTemplateFeedArgs(videoManager, idOfFirstVideoToShow, indexOfFirstVideoToShow, templateId: -1)
{
    public override IPlayableMusic Sound => sound;

    public override string Name => "Based on Sound";

    protected override void DownloadVideosInternal(
        Action<Video[]> onSuccess, Action<string?> onFail, long? videoId, int takeNextCount, int takePreviousCount, CancellationToken token)
    {
        // With nothing to take forward no request is sent, and neither callback is invoked.
        if (takeNextCount == 0) return;

        VideoManager.GetVideosForSound(sound.GetKey().Type, sound.Id, onSuccess, onFail, videoId, takeNextCount, takePreviousCount, token);
    }

    protected override Video[] OnBeforeVideosCallback(Video[] videos) => videos;
}
