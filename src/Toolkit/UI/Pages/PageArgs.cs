namespace Navigation.Args;

/// <summary>What a page is opened with: data for it, and callbacks through which it answers.</summary>
public abstract class PageArgs : ICloneable
{
    /// <summary>Set when the page is shown again on the way back, so that it can restore its state.</summary>
    public bool Backed { get; set; }

    /// <summary>How far the page was scrolled when the user left it.</summary>
    public float Place { get; set; }

    public bool ShowHintsOnDisplay { get; set; } = true;

    public abstract PageId TargetPage { get; }

    /// <summary>The page only asks something for the one that opened it, which keeps its work and comes back.</summary>
    public virtual bool ReturnsToOpener => false;

    /// <summary>Taken when the page can't be opened. Without one the page before comes back; a flow must know where its user is.</summary>
    public virtual Action? WayBack => null;

    public virtual object Clone() => MemberwiseClone();
}
