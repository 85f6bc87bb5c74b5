namespace Modules.AssetsStoraging.Core;

/// <summary>Something that a session needs soon; fetched while the user waits anyway.</summary>
public interface IStartupPrefetch
{
    /// <summary>The page has come up; the catalogue may not be there yet.</summary>
    void OnLoadingStarted() { }

    void OnCriticalDataLoaded() { }
}
