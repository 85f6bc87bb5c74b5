/*
 * Tests the queue of snack bars: which one is shown, which wait, which are dropped, and for how
 * long each stands. Every test copies the SnackBarLayer template into its own world and asks for
 * bars through Show, or through a SnackBarHelper where repeated messages matter. ShownText reads
 * the bar that has fully arrived, and TextsShownWithin samples it frame by frame to give the order
 * in which texts appeared. The last test builds a page of its own with Place to check where a bar
 * comes to rest.
 */
using Engine.Documents;
using System.Numerics;
using UIManaging.Common;
using UIManaging.SnackBarSystem;
using UIManaging.SnackBarSystem.Configurations;

namespace Kavomi.Tests.UI;

public sealed class SnackBarTests : IDisposable
{
    /// <summary>
    /// Turns seconds into calls of Step; it must match the frame rate of the test world, or the
    /// time checks drift.
    /// </summary>
    private const int FRAMES_PER_SECOND = 30;

    private readonly AppWorld _app = new();
    private readonly SnackBarManager _bars = World.Current.Get<DocumentStore>().GetTemplate("SnackBarLayer").Copy()
        .GetComponent<SnackBarManager>()!;

    /// <summary>
    /// Null while a bar is still coming or already leaving, as only the state Shown counts. Two
    /// bars in that state would make SingleOrDefault throw, so each reading also checks that they
    /// come one at a time.
    /// </summary>
    private string? ShownText => _bars.GetComponentsInChildren<SnackBar>()
        .SingleOrDefault(bar => bar.State == SnackBarState.Shown)?
        .GetComponentsInChildren<Label>().First(label => label.SceneObject.Name == "Title").Text;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void The_oldest_waiting_bar_gives_way_when_five_are_asked_for_at_once()
    {
        foreach (var text in new[] { "1", "2", "3", "4", "5" }) Show(text);

        // "1" is taken up at once and three may wait. When "5" arrives, the longest waiting, "2",
        // is dropped.
        Assert.Equal(["1", "3", "4", "5"], TextsShownWithin(seconds: 30));
    }

    [Fact]
    public void A_waiting_bar_can_be_taken_back()
    {
        Show("1");
        var second = Show("2");
        Show("3");

        second!.TryHide();

        Assert.Equal(["1", "3"], TextsShownWithin(seconds: 15));
    }

    [Fact]
    public void What_was_told_to_one_user_is_not_shown_to_the_next()
    {
        Show("1");
        Show("2");

        // Called before any frame, this has to take away the first bar as well as the waiting one.
        _bars.ClearUserData();

        Assert.Empty(TextsShownWithin(seconds: 10));
    }

    [Fact]
    public void Nothing_more_is_said_by_a_start_that_is_over()
    {
        Show("1");
        _bars.SceneObject.DestroyNow();

        // A null token tells the caller that no bar will come.
        Assert.Null(Show("2"));
    }

    [Fact]
    public void The_same_message_blinks_instead_of_coming_twice()
    {
        var helper = new SnackBarHelper(_bars);
        helper.ShowInformationSnackBar("1");
        _app.Step(FRAMES_PER_SECOND);

        // The text equals that of the bar in view, so no second bar joins the queue, and the
        // failure comes next.
        helper.ShowInformationSnackBar("1");
        helper.ShowFailSnackBar("no way");

        Assert.Equal(["1", "no way"], TextsShownWithin(seconds: 15));
    }

    [Fact]
    public void Another_message_takes_the_place_of_the_last_one()
    {
        var helper = new SnackBarHelper(_bars);
        helper.ShowInformationSnackBar("1");
        _app.Step(FRAMES_PER_SECOND);

        helper.ShowInformationSnackBar("2");

        // Sampling starts in the very frame of the second call, so "1" must have lost the state
        // Shown by then.
        Assert.Equal(["2"], TextsShownWithin(seconds: 10));
    }

    [Fact]
    public void A_message_is_not_lost_to_one_that_is_just_leaving()
    {
        var helper = new SnackBarHelper(_bars);
        // An endless bar never leaves by itself, so "2" can only appear if HideSnackBar has
        // worked.
        helper.ShowInformationSnackBar("1", float.PositiveInfinity);
        _app.Step(FRAMES_PER_SECOND);

        helper.HideSnackBar(SnackBarType.Information);
        helper.ShowInformationSnackBar("2");

        Assert.Equal(["2"], TextsShownWithin(seconds: 10));
    }

    [Fact]
    public void A_bar_that_is_still_coming_leaves_at_once_when_told_to()
    {
        var token = Show("1");
        // After two frames the bar is still on its way in. Once sent away it must not reach the
        // state Shown, or "1" would be in the list.
        _app.Step(2);
        token!.TryHide();
        Show("2");

        Assert.Equal(["2"], TextsShownWithin(seconds: 10));
    }

    [Fact]
    public void A_bar_that_follows_one_that_was_sent_away_stands_its_whole_time()
    {
        var first = Show("1");
        _app.StepUntil(() => ShownText == "1");
        // The first bar has used one of its three seconds. If its timer lived on, it would cut the
        // second bar's time to about two.
        _app.Step(FRAMES_PER_SECOND);
        first!.TryHide();
        Show("2");
        _app.StepUntil(() => ShownText == "2");

        var frames = 0;
        // Counts the frames in which "2" stands: 90 expected, with two to spare either way for the
        // edges.
        for (; ShownText == "2"; frames++) _app.Step();

        Assert.InRange(frames, 3 * FRAMES_PER_SECOND - 2, 3 * FRAMES_PER_SECOND + 2);
    }

    [Fact]
    public void Nothing_happens_to_a_bar_whose_scene_has_gone()
    {
        Show("1");
        _app.Step(FRAMES_PER_SECOND);

        _bars.SceneObject.DestroyNow();
        // Ten seconds outlast the bar's three, so whatever was still timed for it comes due after
        // its scene has been destroyed.
        _app.Step(10 * FRAMES_PER_SECOND);

        Assert.DoesNotContain(_app.Logged, entry => entry.Kind is LogKind.Error or LogKind.Exception);
    }

    [Fact]
    public void A_bar_covers_neither_the_title_nor_the_switch_nor_an_earlier_message()
    {
        // Measured from the top, the title begins at 184 and the switch ends at 300 + 84 = 384.
        // The notice is moved below that and ends at 384 + 176 = 560, where the bar may begin. If
        // the small print, ending at 450, counted as header, the notice would end at 626 and the
        // bar would miss its range of 560 to 600.
        var page = SceneObject.CreateRect("Page").AddComponent<Canvas>().Transform;
        Place<KeptInSight>(page, top: 0, height: 160);
        var title = Place<Label>(page, top: 184, height: 90);
        (title.Text, title.FontSize) = ("Choose a name", 84);
        Place<ToggleGroup>(page, top: 300, height: 84);
        Place<Label>(page, top: 400, height: 50).Text = "Small print";
        var notice = SceneObject.CreateRect("Notice", page).AddComponent<BelowHeader>().Transform;
        Place<Image>(notice, top: 0, height: 176);
        _app.Step(2);

        Show("1");
        _app.Step(FRAMES_PER_SECOND);

        var bar = _bars.GetComponentsInChildren<SnackBar>().Single().SceneObject.Rect!.GetWorldRect();
        Assert.InRange(Screen.HEIGHT - bar.YMax, 384 + 176, 384 + 176 + 40);
    }

    /// <summary>
    /// Puts a part across the page's full width, with its upper edge the given distance below the
    /// page's top. The anchors span the top edge and the pivot is at the top, hence the negative y
    /// and a width of 0 in SizeDelta. The component is added last, so it meets its rect already in
    /// place.
    /// </summary>
    private static T Place<T>(Transform page, float top, float height) where T : Component
    {
        var part = SceneObject.CreateRect(typeof(T).Name, page);
        var rect = part.Rect!;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(0.5f, 1));
        (rect.AnchoredPosition, rect.SizeDelta) = (new Vector2(0, -top), new Vector2(0, height));
        return part.AddComponent<T>();
    }

    private SnackBarToken? Show(string text) => _bars.Show(new InformationSnackBarConfiguration { Title = text });

    /// <summary>
    /// Looks before each step, so what is shown at the call counts too. A text is noted only when
    /// it differs from the last one noted: a bar that stands for 90 frames gives one entry, and so
    /// do two equal texts in a row.
    /// </summary>
    private List<string> TextsShownWithin(int seconds)
    {
        var seen = new List<string>();
        for (var frame = 0; frame < seconds * FRAMES_PER_SECOND; frame++)
        {
            if (ShownText is { } text && seen.LastOrDefault() != text) seen.Add(text);
            _app.Step();
        }

        return seen;
    }
}
