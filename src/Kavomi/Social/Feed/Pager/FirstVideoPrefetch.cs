using Modules.AssetsStoraging.Core;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common;

namespace UIManaging.Pages.Feed.Core;

/// <summary>The feed opens right after the start. By then it is built, its first list is there, and the first film open.</summary>
public sealed class FirstVideoPrefetch(VideoManager videos, PageManager pages, VideoStills stills) : IStartupPrefetch
{
    void IStartupPrefetch.OnLoadingStarted()
    {
        _ = Prefetch();
        pages.Prepare(PageId.Feed);
    }

    private async Task Prefetch()
    {
        var page = await videos.GetFeedVideosAsync(
            onFail: null, VideoListType.ForMe, videoId: null, FeedModelsDownloader.VIDEOS_PER_REQUEST, FeedModelsDownloader.VIDEOS_BEFORE_FIRST);
        if (page is not [var first, ..]) return;

        stills.ReadAhead(first.ThumbnailUrl);
        var film = new FeedVideoModel(first, new GeneralFeedArgs(videos));
        World.Current.Get<FilmAhead>().Open(film.Url, [film.HttpHeader], new PictureSize(1080, 1920));
    }
}
