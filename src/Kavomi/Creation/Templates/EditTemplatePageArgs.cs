namespace Navigation.Args;

/// <summary>Asks for the name of a template. The opener does with it what is to be done.</summary>
public class EditTemplatePageArgs : PageArgs
{
    public override PageId TargetPage => PageId.EditTemplate;

    /// <summary>Told whether a template is to be made, and its name.</summary>
    public Action<bool, string>? NameUpdatedCallback { get; init; }

    /// <summary>The user has agreed. Whoever makes the video public tells how that has ended.</summary>
    public Action? SetVideoPublicCallback { get; init; }
    public Action? BackButtonCallback { get; init; }
    public string? TemplateName { get; init; }

    /// <summary>The template exists already.</summary>
    public bool OpenForRename { get; init; }

    public bool GenerateTemplate { get; init; }
    public bool IsVideoPublic { get; init; }
    public bool IsTemplateCreationUnlocked { get; init; }
}

public sealed class EditTemplateFeedPageArgs : EditTemplatePageArgs
{
    public override PageId TargetPage => PageId.EditTemplateFeed;
}
