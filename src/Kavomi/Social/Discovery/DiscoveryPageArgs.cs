using UIManaging.Common;

namespace Navigation.Args;

/// <summary>The open tab of the search; its value is the tab's index.</summary>
public enum DiscoverySearchState
{
    Disabled = -1,
    Users = 0,
    Templates = 1,
    Hashtags = 2,
    Crews = 3,
}

/// <summary>The page keeps its search in here, so that it is found again on the way back.</summary>
public sealed class DiscoveryPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.DiscoveryPage;

    public DiscoverySearchState SearchState { get; set; } = DiscoverySearchState.Disabled;

    public string SearchText { get; set; } = "";
}

public sealed class OpenDiscoveryPageButton : ButtonBase
{
    protected override void OnClick() => Manager.MoveNext(new DiscoveryPageArgs());
}
