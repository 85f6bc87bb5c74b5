using Models;

namespace Navigation.Args;

/// <summary>Opens the editor of a quick video message.</summary>
public sealed class VideoMessagePageArgs : PageArgs
{
    public override PageId TargetPage => PageId.VideoMessage;

    public override Action WayBack => CancelLoadingAction;

    public Level Level { get; set; } = null!;

    /// <summary>As it was when the user first saw it in this flow; the page fills it in.</summary>
    public Level? Original { get; set; }

    /// <summary>It was worked on before, so leaving would give something up.</summary>
    public bool IsKept { get; init; }

    /// <summary>Told a copy of the message soon after each change.</summary>
    public Action<Level>? OnChanged { get; init; }

    /// <summary>Leaves before the message could be seen, so it isn't given up.</summary>
    public required Action CancelLoadingAction { get; init; }

    public Action? OnMoveBackRequested { get; set; }
    public Action<Level>? OnMoveNext { get; set; }
    public Action? OnLevelCreationRequested { get; set; }
    public Action<NonLeveVideoData>? OnNonLevelVideoUploadRequested { get; set; }
}
