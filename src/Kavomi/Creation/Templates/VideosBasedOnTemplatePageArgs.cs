using Ravura.Models.ClientServer.Template;
using Ravura.Models.VideoServer;

namespace Navigation.Args;

/// <summary>Opens the grid of videos that share a template or a hashtag.</summary>
public abstract class BaseVideoTemplatePageArgs : PageArgs
{
    public override PageId TargetPage => PageId.VideosBasedOnTemplatePage;

    public abstract TemplateType TemplateType { get; }

    public string? TemplateName { get; set; }

    /// <summary>None for a hashtag.</summary>
    public TemplateInfo? TemplateInfo { get; set; }
    public int UsageCount { get; set; }

    /// <summary>Replaces the page's own way back.</summary>
    public Action? OnBackButtonRequested { get; set; }

    /// <summary>Replaces the page's own start of a creation flow. Until it has ended, further taps don't count.</summary>
    public Func<Task>? OnJoinTemplateRequested { get; set; }
}

public sealed class VideosBasedOnTemplatePageArgs : BaseVideoTemplatePageArgs
{
    public override TemplateType TemplateType => TemplateType.Challenge;

    public static VideosBasedOnTemplatePageArgs For(TemplateInfo template) =>
        new() { TemplateInfo = template, TemplateName = template.Title, UsageCount = template.UsageCount };
}

public sealed class VideosBasedOnHashtagPageArgs : BaseVideoTemplatePageArgs
{
    public override TemplateType TemplateType => TemplateType.Hashtag;

    public required HashtagInfo HashtagInfo { get; init; }

    public static VideosBasedOnHashtagPageArgs For(HashtagInfo hashtag) =>
        new() { HashtagInfo = hashtag, TemplateName = hashtag.Name, UsageCount = unchecked((int)hashtag.UsageCount) };
}

public enum TemplateType
{
    Challenge = 0,
    Hashtag = 1,
    Story = 2,
}
