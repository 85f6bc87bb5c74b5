using Modules.VideoStreaming.Feed;
using Navigation.Core;
using UIManaging.Common;

namespace UIManaging.Pages.Home;

/// <summary>The first videos that are picked for the user, and the way to the rest.</summary>
public sealed class ForMeVideosSection : SectionInView
{
    [Expected] private VideoListShort _videos = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private PageManager _pageManager = null!;

    protected override void Fill() => _videos.Initialize(new ForMeVideoListLoader(_videoManager, _pageManager, _ravura));
}
