/*
 * Ties the arguments of each start-up page to its page id; only the loading page carries more, an
 * action that it runs once the critical data is there.
 */
namespace Navigation.Args;

public sealed class LoadingPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.StartupLoadingPage;

    /// <summary>Opens the next page.</summary>
    public Action? OnDataFetchedAction { get; init; }
}

public sealed class NoConnectionPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.NoConnectionPage;
}

public sealed class UpdateAppPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.UpdateAppPage;
}
