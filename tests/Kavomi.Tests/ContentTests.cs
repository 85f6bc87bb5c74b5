/*
 * Opens the templates found under app/templates and runs the gallery scene, both inside a running
 * AppWorld. Each test gathers messages in a list while it goes on, and asserts only at the end, so
 * that one broken template or tab does not hide the next.
 */
using Engine.Documents;

namespace Kavomi.Tests;

public class ContentTests
{
    [Fact]
    public void Every_template_opens()
    {
        using var app = new AppWorld();
        var store = World.Current.Get<DocumentStore>();
        var problems = new List<string>();
        foreach (var path in DocumentStore.AllPaths("app/templates"))
        {
            try
            {
                store.GetTemplate(Path.GetFileName(path));
            }
            catch (Exception exception)
            {
                problems.Add(exception.Message);
            }
        }

        Assert.True(problems.Count == 0, string.Join(Environment.NewLine, problems));
    }

    [Fact]
    public void The_gallery_runs_without_an_error()
    {
        using var app = new AppWorld();
        var problems = new List<string>();
        // Subscribed before the scene is loaded, so that what is logged during loading counts too.
        // Entries are not filtered by kind: a single one fails the test.
        World.Current.Logged += entry => problems.Add(entry.Text);

        var gallery = World.Current.Scenes.Load("app/scenes/gallery");
        app.Step(3);
        foreach (var tab in gallery.Find<Engine.UI.Tabs>()!.GetComponentsInChildren<Engine.UI.Toggle>())
        {
            tab.IsOn = true;
            app.Step(10);
        }

        Assert.True(problems.Count == 0, string.Join(Environment.NewLine, problems));
    }
}
