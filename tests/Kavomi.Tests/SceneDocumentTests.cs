/*
 * Goes through every scene document below app/scenes. The first test only builds each scene and
 * compares page names with page ids; the second loads and unloads, in an opened program, those
 * that have a page group, and gathers container errors from the log.
 */
using Engine.Documents;
using Navigation.Core;

namespace Kavomi.Tests;

public class SceneDocumentTests
{
    public static TheoryData<string> Scenes
    {
        get
        {
            // The store is read within a world of its own. The paths are copied into the result
            // before that world is disposed.
            using var app = new AppWorld();
            return [.. DocumentStore.AllPaths("app/scenes")];
        }
    }

    /// <summary>Built but not started: that finds every misspelt class, field and listener, and needs no server.</summary>
    [Theory]
    [MemberData(nameof(Scenes))]
    public void Every_scene_can_be_built_and_names_its_pages_after_their_ids(string path)
    {
        using var app = new AppWorld();

        var scene = World.Current.Scenes.Prepare(path);

        // The true includes inactive objects, so pages that are hidden at first are checked as
        // well.
        var pages = scene.Roots.SelectMany(root => root.GetComponentsInChildren<ScenePagesRegister>(true)).SelectMany(group => group.Pages);
        Assert.All(pages, page => Assert.Equal(page.Id.ToString(), page.SceneObject.Name));
    }

    [Fact]
    public void Every_page_group_finds_its_services_below_the_main_scene()
    {
        using var program = new OpenedProgram();
        var documents = World.Current.Get<DocumentStore>();
        // Evaluated lazily: each document is opened and tested for _scenePages only when the loop
        // below reaches it.
        var groups = DocumentStore.AllPaths("app/scenes").Where(path => documents.Open(path).NamesIn("_scenePages").Any());
        var problems = new List<string>();
        // A service that cannot be found shows up as a log entry, so the test listens from before
        // the first load. Other entries are ignored.
        World.Current.Logged += entry =>
        {
            if (entry.Text.Contains(nameof(ContainerException))) problems.Add(entry.Text);
        };

        // Each scene is unloaded before the next is loaded, so one group cannot rely on what
        // another has brought along.
        foreach (var path in groups) World.Current.Scenes.Unload(World.Current.Scenes.Load(path));

        Assert.Empty(problems);
    }
}
