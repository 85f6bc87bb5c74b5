/*
 * Checks a progress bar, the simulator that drives it and the messages that follow it, in a world
 * whose settings and templates are written inline. xunit makes a new instance for each test, so
 * the field builds that world first, the constructor then adds the table of texts, and Dispose
 * takes the world down. Tests copy a template through Make, set the bar's value or start the
 * simulator, and read back the label's text and the values that ValueChanged told.
 */
using Engine.Documents;
using UIManaging.Common;

namespace Kavomi.Tests.UI;

public sealed class ProgressTests : IDisposable
{
    /// <summary>
    /// The messages stand out of order on purpose: 0.9, 0.3, 0.7. A choice by list position instead
    /// of by progress value would fail Messages_follow_the_bar. Both duration ends are 10, which
    /// leaves the simulator no random length.
    /// </summary>
    private readonly AppWorld _app = AppWorld.WithDocuments(
        ("app/resources/Steps", """
            <asset is="ProgressMessagesSettings">
              <set field="messages">
                <item progress-value="0.9" message="nearly" /><item progress-value="0.3" message="begun" /><item progress-value="0.7" message="half" />
              </set>
            </asset>
            """),
        ("app/resources/Speed", """<asset is="ProgressSimulatorSettings" min-duration="10" max-duration="10"><set field="curves"><item value="0 0, 0.2 0.5, 0.4 0.2, 1 1.2" /></set></asset>"""),
        ("app/templates/Bar", """
            <template>
              <rect alpha="1">
                <rect is="TextProgressBar ProgressSimulator" ProgressSimulator.enabled="false" settings="Speed">
                  <text field="_text" />
                </rect>
              </rect>
            </template>
            """),
        ("app/templates/GoingOn", """
            <template>
              <rect is="TextProgressBar ProgressSimulator" ProgressSimulator.enabled="false" reset-on-activation="false" settings="Speed">
                <text field="_text" />
              </rect>
            </template>
            """),
        ("app/templates/Story", """
            <template>
              <rect is="ProgressMessages" settings="Steps">
                <rect field="_progressBar" is="TextProgressBar"><text field="_text" /></rect>
                <text id="story" field="_label" />
              </rect>
            </template>
            """));

    public ProgressTests()
    {
        // Runs after the field has built the world and before any template is copied. Messages
        // name keys, so without this table "begun" could not come out as "Begun".
        Directory.CreateDirectory(Engine.Files.ContentFolder.PathOf("texts"));
        File.WriteAllText(Engine.Files.ContentFolder.PathOf("texts/terms.csv"), "key,note,eng\nbegun,,Begun\nhalf,,Half\nnearly,,Nearly\n");
    }

    public void Dispose() => _app.Dispose();

    [Fact]
    public void A_bar_rounds_its_text_and_stays_between_its_ends()
    {
        var bar = Make("Bar").GetComponentInChildren<ProgressBar>()!;
        var told = new List<float>();
        bar.ValueChanged += told.Add;
        var texts = new List<string>();
        foreach (var value in new[] { 0.375f, 0.375f, 0.125f, 0.625f, 1.5f })
        {
            bar.Value = value;
            texts.Add(bar.GetComponentInChildren<Label>()!.Text);
        }

        // Halves go to the even neighbour: 37.5 gives 38, but 12.5 gives 12 and 62.5 gives 62. The
        // value 1.5 is cut to 1, and the repeated 0.375 tells nothing, hence five texts but four
        // events.
        Assert.Equal(["38%", "38%", "12%", "62%", "100%"], texts);
        Assert.Equal([0.375f, 0.125f, 0.625f, 1f], told);
    }

    [Fact]
    public void Simulated_progress_never_goes_back_and_hurries_when_its_panel_fades()
    {
        var panel = Make("Bar");
        var bar = panel.GetComponentInChildren<ProgressBar>()!;
        var values = new List<float>();
        bar.ValueChanged += values.Add;
        bar.GetComponent<ProgressSimulator>()!.StartSimulation();

        // Four of ten seconds at 30 frames each bring the curve to 0.4, where it has dropped from
        // 0.5 to 0.2. The bar has to hold the height it reached instead of following the dip.
        _app.Step(30 * 4);
        Assert.Equal(values.Order(), values);
        Assert.InRange(bar.Value, 0.5f, 0.6f);

        // The group sits on the template's outer rect, above the simulator, so the fade must be
        // noticed from a parent. Half a second then suffices to reach 0.99.
        panel.GetComponent<CanvasGroup>()!.Alpha = 0.5f;
        _app.Step(15);
        Assert.Equal(0.99f, bar.Value);
    }

    [Fact]
    public void Simulated_progress_goes_on_at_once_from_what_the_bar_shows()
    {
        var bar = Make("GoingOn").GetComponentInChildren<ProgressBar>()!;
        bar.Value = 0.5f;

        bar.GetComponent<ProgressSimulator>()!.StartSimulation();
        _app.Step(15);

        // The bar must start from 0.5 and already be past 0.55 after half a second; starting over
        // from zero would leave it lower.
        Assert.InRange(bar.Value, 0.55f, 0.7f);
    }

    [Fact]
    public void Messages_follow_the_bar()
    {
        var story = Make("Story");
        var bar = story.GetComponentInChildren<ProgressBar>()!;
        var label = story.Transform.FindDeep("story")!.GetComponent<Label>()!;
        // One frame lets the first message appear before the label is read.
        _app.Step();

        var seen = new List<string> { label.Text };
        foreach (var value in new[] { 0.5f, 0.8f, 0.95f, 0.1f, 0.95f })
        {
            bar.Value = value;
            seen.Add(label.Text);
        }

        // Each message holds up to its own value: 0.5 is under 0.7 and gives "Half". Past the last
        // one, at 0.95, the outcome depends on what came before: after 0.8 "Nearly" stays, after
        // 0.1 the label is emptied.
        Assert.Equal(["Begun", "Half", "Nearly", "Nearly", "Begun", ""], seen);
    }

    private static SceneObject Make(string template) => World.Current.Get<DocumentStore>().GetTemplate(template).Copy();
}
