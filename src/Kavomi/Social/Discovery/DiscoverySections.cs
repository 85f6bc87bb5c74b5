/*
 * Fills the four sections of the discovery page, each with its own request for ItemsCount items.
 * The base class calls Download from Load and shows what it returns; null marks a failure, and the
 * items already there then stay. The button for more leads into the search on the matching tab
 * with an empty text, except for the videos, which open the trending feed.
 */
using Modules.Amplitude;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;
using UIManaging.Common.InputFields;
using UIManaging.Pages.Common.FollowersManagement;

namespace UIManaging.Pages.Discovery;

public sealed class CreatorsSection : ItemsDiscoverySection<SearchUserFollowItemView, Profile>
{
    [Expected] private DiscoverySearchView _discoverySearchView = null!;

    [Inject] private IRavura _ravura = null!;

    protected override async Task<Profile[]?> Download()
    {
        // A failure is logged and becomes null, not an empty array: the base class would take an
        // empty array for an answer and hide the items shown before.
        var result = await _ravura.GetProfiles(ItemsCount, 0, null, ProfileSorting.ByLevel, excludeMinors: false);
        if (result.IsError) Log.Warning("Cannot get top creators: " + result.ErrorMessage);
        return result.IsSuccess ? result.Profiles : null;
    }

    protected override void OnMoreButtonClicked() => _discoverySearchView.Show(DiscoverySearchState.Users, "");
}

public sealed class TemplatesSection : ItemsDiscoverySection<DiscoveryTemplateRowItem, TemplateInfo>
{
    [Expected] private DiscoverySearchView _discoverySearchView = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;

    /// <summary>
    /// The experiment variants go along with the request if there are any; without a header null is
    /// passed.
    /// </summary>
    protected override async Task<TemplateInfo[]?> Download() => Read(
        await _ravura.GetPersonalEventTemplates(ItemsCount, 0, _amplitudeManager.MlExperimentVariantsHeader?.ToDictionary()),
        "Failed to download templates. Reason: ");

    protected override void OnMoreButtonClicked() => _discoverySearchView.Show(DiscoverySearchState.Templates, "");
}

public sealed class HashtagsSection : ItemsDiscoverySection<HashtagItemView, HashtagInfo>
{
    [Expected] private DiscoverySearchView _discoverySearchView = null!;

    [Inject] private IRavura _ravura = null!;

    public event Action<HashtagInfo>? HashtagClicked;

    protected override async Task<HashtagInfo[]?> Download() =>
        Read(await _ravura.GetHashtags(null, 0, ItemsCount), "Cannot get hashtags: ");

    /// <summary>
    /// Passes the click of an item on to the section's own event, which DiscoveryPage turns into a
    /// move to the hashtag's page.
    /// </summary>
    protected override void OnItemShown(HashtagItemView item) => item.ItemClicked += hashtag => HashtagClicked?.Invoke(hashtag);

    protected override void OnMoreButtonClicked() => _discoverySearchView.Show(DiscoverySearchState.Hashtags, "");
}

public sealed class PopularVideosSection : ItemsDiscoverySection<DiscoveryVideoItem, BaseLevelItemArgs>
{
    [Inject] private IRavura _ravura = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private VideoManager _videoManager = null!;

    protected override async Task<BaseLevelItemArgs[]?> Download()
    {
        var result = await _ravura.GetTrendingVideoListAsync(null, ItemsCount);
        if (result.IsError) Log.Warning("Cannot get trending videos: " + result.ErrorMessage);
        // Each item carries its own click handler, bound to the id of its video, so the feed
        // starts at the one that was tapped.
        return result.IsSuccess
            ? [.. result.Models.Select(video => new LevelPreviewItemArgs(video, _ => OpenTrendingFeed(video.Id)))]
            : null;
    }

    /// <summary>
    /// Null names no starting video, so the feed isn't asked to begin at a particular one.
    /// </summary>
    protected override void OnMoreButtonClicked() => OpenTrendingFeed(firstVideo: null);

    private void OpenTrendingFeed(long? firstVideo) => _pageManager.MoveNext(new TrendingFeedArgs(_videoManager, firstVideo));
}
