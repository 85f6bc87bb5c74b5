using Engine.Documents;
using Engine.Files;
using Navigation.Args;

namespace Navigation.Core;

/// <summary>A group of pages that are loaded together, as one scene.</summary>
public sealed class PageInfo
{
    [Expected] public string ScenePath { get; private set; } = "";

    /// <summary>Small groups open without a frame in between.</summary>
    [Optional] public bool LoadSceneSynchronously { get; private set; }

    /// <summary>Unless given, read from the scene's document, which names each page after its id.</summary>
    [Optional] public PageId[] PageIds { get => field ??= ReadPageIds(); private set; }

    public bool Holds(PageId pageId) => PageIds.Contains(pageId);

    private PageId[] ReadPageIds()
    {
        if (!File.Exists(ContentFolder.PathOf(ScenePath + ".xml"))) return [];

        var names = World.Current.Get<DocumentStore>().Open(ScenePath).NamesIn("_scenePages");
        return [.. names.Select(name => Enum.TryParse<PageId>(name, out var id) ? id : throw NoPageId(name))];
    }

    private DocumentException NoPageId(string name) => new($"{ScenePath}.xml", 0, name, "a page needs its page id as its name");
}
