using Navigation.Args;

namespace Navigation.Core;

/// <summary>How to get from one page to the next.</summary>
public struct PageTransitionArgs
{
    public bool SaveCurrentPageToHistory { get; set; }

    /// <summary>Keeps the page that is left on screen until the new one is displayed.</summary>
    public bool HidePreviousPageOnOpen { get; set; }

    /// <summary>With <see cref="HidePreviousPageOnOpen"/>: keeps it on screen after that too.</summary>
    public bool LeavePreviousPageOpenOnTransitionFinished { get; set; }

    /// <summary>Replaces what the page that is left wants to be reopened with.</summary>
    public PageArgs? CurrentPageArgs { get; set; }

    public Action? TransitionStartedCallback { get; set; }

    public Action? TransitionFinishedCallback { get; set; }

    public readonly bool OverrideCurrentPageArgs => CurrentPageArgs is not null;

    public static PageTransitionArgs Default() => new() { SaveCurrentPageToHistory = true };
}
