namespace UIManaging.Common;

/// <summary>Items that come page by page, newer ones also before the first.</summary>
public interface IPagedItems<out TItem>
{
    event Action NewPageAppended;

    /// <summary>Never comes from a list that grows only at its end.</summary>
    event Action NewPagePrepended { add { } remove { } }

    /// <summary>There is nothing more.</summary>
    event Action LastPageLoaded;

    /// <summary>A page could not be had; it can be asked for again.</summary>
    event Action LoadingFailed;

    /// <summary>The former items are gone; others, or none yet, stand in their place.</summary>
    event Action ItemsReplaced { add { } remove { } }

    IReadOnlyList<TItem> Items { get; }

    bool AwaitingData { get; }

    /// <summary>Loads the first page, or what is newer than that.</summary>
    void DownloadFirstPage();

    /// <summary>While a page is on its way this does nothing.</summary>
    void DownloadNextPage();
}
