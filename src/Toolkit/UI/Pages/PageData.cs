using Navigation.Args;

namespace Navigation.Core;

/// <summary>A page with what it was opened with.</summary>
public readonly record struct PageData(PageId PageId, PageArgs? PageArgs);
