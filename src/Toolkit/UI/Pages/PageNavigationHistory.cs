/*
 * Keeps the way back as a stack that may hold a page several times; PageManager pushes the page it
 * leaves and pops to return, while lookups by id go from the newest entry down.
 */
using Navigation.Args;

namespace Navigation.Core;

/// <summary>The pages that were left, newest on top.</summary>
public sealed class PageNavigationHistory
{
    private readonly Stack<PageData> _entries = new();

    public int Length => _entries.Count;

    public bool IsEmpty() => _entries.Count == 0;

    public void Add(PageData page) => _entries.Push(page);

    public void Clear() => _entries.Clear();

    /// <summary>
    /// Throws on an empty history, as Peek does.
    /// </summary>
    public PageData Pop() => _entries.Pop();

    public PageData Peek() => _entries.Peek();

    public bool Contains(PageId pageId) => _entries.Any(entry => entry.PageId == pageId);

    /// <summary>
    /// A null result means the page was stored without arguments.
    /// </summary>
    public PageArgs? GetLastPageArgs(PageId pageId) =>
        Contains(pageId)
            ? _entries.First(entry => entry.PageId == pageId).PageArgs
            : throw new InvalidOperationException($"Navigation history does not contain {pageId}");
}
