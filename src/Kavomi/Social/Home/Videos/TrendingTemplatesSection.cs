/*
 * Shows trending templates in a scrolling list, one card for each. The section makes a loader when
 * it is scrolled into view, the loader brings pages of templates with their videos, and each card
 * fills its fixed set of thumbnails from one template. A tap on a card opens the page of its
 * template.
 */
using Extensions;
using Navigation.Args;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.Home;

/// <summary>Templates that many take up now, each with some of the videos made from it.</summary>
public sealed class TrendingTemplatesSection : SectionInView
{
    [Expected] private TrendingTemplatesList _templates = null!;

    [Inject] private IRavura _ravura = null!;

    protected override void Fill() => _templates.Initialize(new TrendingTemplatesLoader(_ravura));
}

public sealed class TrendingTemplatesList : BaseRecyclingScrollerView<TrendingTemplateCard, TemplateChallenge>;

public sealed class TrendingTemplatesLoader(IVideoRavura ravura) : GenericPaginationLoader<TemplateChallenge>
{
    private const int TEMPLATES_PER_PAGE = 8;
    /// <summary>
    /// How many videos are asked for with each template; a card shows no more than it has
    /// thumbnails.
    /// </summary>
    private const int VIDEOS_PER_TEMPLATE = 8;

    protected override int DefaultPageSize => TEMPLATES_PER_PAGE;

    protected override async Task<TemplateChallenge[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default)
    {
        // The place to go on from follows from the models already held, not from targetId: 8
        // models give 7, the index of the last. The lower bound turns the -1 of an empty list into
        // 0.
        var lastKnown = Math.Max(Models.Count - 1, 0);
        var result = await ravura.GetTrendingTemplateChallenges(takeNext, lastKnown, VIDEOS_PER_TEMPLATE, token);
        return result.ModelsOrNull("Failed to load trending templates, reason: ");
    }
}

/// <summary>A template and a few of its videos; a tap leads to all of them.</summary>
public sealed class TrendingTemplateCard : BaseContextDataButton<TemplateChallenge>
{
    [Expected] private Label _title = null!;
    [Expected] private Label _usages = null!;
    [Expected] private List<VideoThumbnail> _clips = [];

    [Inject] private VideoTemplateActions _templateActions = null!;
    [Inject] private DiscoveryPageLocalization _localization = null!;

    protected override void OnInitialized()
    {
        var template = ContextData!;
        _title.Text = template.Title;
        _usages.Text = string.Format(_localization.SoundUsedCounterTextFormat, template.UsageCount.ToShortenedString());
        foreach (var (index, clip) in _clips.Index())
        {
            // The card has a fixed number of thumbnails. With 3 videos the fourth and later ones
            // find null and are hidden, and a template without a video list hides them all.
            var video = template.Videos?.ElementAtOrDefault(index);
            clip.SceneObject.SetActive(video is not null);
            if (video is not null) clip.Initialize(new VideoThumbnailModel(video.ThumbnailUrl, VideoStills.KeyOf(video)));
        }
    }

    /// <summary>
    /// Cleans up every thumbnail, also those that were hidden and got no video.
    /// </summary>
    protected override void BeforeCleanup() => _clips.ForEach(clip => clip.CleanUp());

    protected override void OnUIInteracted() => _templateActions.OpenTemplatePage(ContextData!.Id);
}
