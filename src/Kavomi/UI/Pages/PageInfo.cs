using Engine;
using Navigation.Args;

namespace Navigation.Core;

/// <summary>A group of pages that are loaded together, as one scene.</summary>
public sealed class PageInfo
{
    [Expected] public string ScenePath { get; private set; } = "";

    /// <summary>Small groups open without a frame in between.</summary>
    [Optional] public bool LoadSceneSynchronously { get; private set; }

    [Expected] public PageId[] PageIds { get; private set; } = [];
}
