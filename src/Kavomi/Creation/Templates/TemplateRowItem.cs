/*
 * Shows templates in a scroller whose cells are reused. The grid fills each TemplateRowItem with a
 * TemplateInfo and passes on scrolling as a plain event. A cell sets its texts and thumbnail when
 * it gets its data, and cleans up the thumbnail before the data goes.
 */
using Extensions;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Template;

namespace UIManaging.Common;

public sealed class TemplatesGrid : BaseRecyclingScrollerView<TemplateRowItem, TemplateInfo>
{
    public event Action? Scrolled;

    protected override void OnCreated()
    {
        base.OnCreated();
        Scroller.ScrollerScrolled += (_, _, _) => Scrolled?.Invoke();
    }
}

/// <summary>A template in a grid; a tap opens its page.</summary>
public class TemplateRowItem : BaseContextDataButton<TemplateInfo>
{
    [Expected] private VideoThumbnail _thumbnail = null!;
    [Expected] private Label _title = null!;
    [Expected] private Label _usages = null!;

    [Inject] private IStorageRavura _ravura = null!;
    [Inject] private PageManager _pageManager = null!;

    /// <summary>Its placeholder takes the number of videos.</summary>
    protected virtual string UsageFormat => "{0}";

    protected override void OnInitialized()
    {
        _title.Text = ContextData!.Title;
        // The count is shortened before it is put into the format, so a subclass gets a text for
        // {0}, not a number.
        _usages.Text = string.Format(UsageFormat, ContextData.UsageCount.ToShortenedString());
        _thumbnail.Initialize(new VideoThumbnailModel(_ravura.GetTemplateVideoUrl(ContextData), VideoStills.KeyOf(ContextData)));
    }

    protected override void BeforeCleanup() => _thumbnail.CleanUp();

    protected override void OnUIInteracted()
    {
        // A tap does nothing without data or while a page change is under way, so a double tap
        // can't open two pages.
        if (ContextData is not { } template || _pageManager.IsChangingPage) return;

        _pageManager.MoveNext(VideosBasedOnTemplatePageArgs.For(template));
    }
}
