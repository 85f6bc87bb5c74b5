/*
 * Checks when fades, slides and overlays report their end, and where a slide leaves its panel. A
 * small template wires three behaviours to the rects they move or fade, and each test works on a
 * fresh copy of it. The tests start an animation, let time pass with StepSeconds and compare the
 * callbacks collected in _ended.
 */
using System.Numerics;
using Engine.Documents;
using UIManaging.Animated.Behaviours;

namespace Kavomi.Tests.UI;

public sealed class InOutBehaviourTests : IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor's body, so the template is in the document
    /// store when the constructor copies it.
    /// </summary>
    private readonly AppWorld _app = AppWorld.WithDocuments(("app/templates/Sample", """
        <template>
          <rect anchors="fill">
            <rect is="FadeInOutBehaviour">
              <set field="models">
                <item canvas-group="#first" time-in="0.2" />
                <item canvas-group="#second" time-in="0.4" delay-in="0.3" />
              </set>
            </rect>
            <rect id="first" alpha="0" /><rect id="second" alpha="0" />
            <rect is="AnimatedSlideInOutBehaviour"><set field="_slideModel" target="#panel" slide-in-direction="from-right" /></rect>
            <rect id="panel" anchors="center" width="400" height="100" anchored-position="30 0" />
            <rect is="AnimatedFullscreenOverlayBehaviour">
              <set field="_fadeInOutModel" canvas-group="#first" />
              <set field="_slideInOutModel" target="#panel" out-target-position="0 -500" time="0.5" />
            </rect>
          </rect>
        </template>
        """));

    private readonly SceneObject _sample;
    private readonly List<string> _ended = [];

    public InOutBehaviourTests() => _sample = World.Current.Get<DocumentStore>().GetTemplate("Sample").Copy();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void Several_fades_end_together_and_the_next_one_can_start_from_there()
    {
        var fade = Find<FadeInOutBehaviour>();
        // The callback is exchanged before FadeOut starts, so the end of the second fade is logged
        // as out and does not start a third.
        fade.OnAnimationCompleted = () =>
        {
            _ended.Add("in");
            fade.OnAnimationCompleted = () => _ended.Add("out");
            fade.FadeOut();
        };
        fade.FadeIn();

        // The second fade waits 0.3 seconds and runs for 0.4, so both have ended after 0.7:
        // nothing is reported at 0.6, and one entry is there at 0.8.
        StepSeconds(0.6f);
        Assert.Empty(_ended);
        StepSeconds(0.2f);
        Assert.Equal(["in"], _ended);
        StepSeconds(0.5f);
        Assert.Equal(["in", "out"], _ended);
    }

    [Fact]
    public void A_panel_leaves_to_its_side_and_comes_back_to_its_place()
    {
        var slide = Find<AnimatedSlideInOutBehaviour>();
        var panel = (RectTransform)_sample.Transform.FindDeep("panel")!;

        slide.PlayOutAnimation(() => _ended.Add("out"));
        StepSeconds(0.5f);
        // The panel moves to the right by its own width: 30 + 400 = 430.
        Assert.Equal(new Vector2(430, 0), panel.AnchoredPosition);
        Assert.Equal(["out"], _ended);

        slide.SetInPosition();
        Assert.Equal(new Vector2(30, 0), panel.AnchoredPosition);
    }

    [Fact]
    public void An_overlay_that_is_sent_away_while_it_comes_reports_only_that()
    {
        var overlay = Find<AnimatedFullscreenOverlayBehaviour>();
        overlay.PlayInAnimation(() => _ended.Add("in"));
        StepSeconds(0.2f);
        overlay.PlayOutAnimation(() => _ended.Add("out"));

        // An animation in that went on would have ended half a second after its start, thus before
        // this moment at about 0.65. The empty list shows that its callback was dropped.
        StepSeconds(0.45f);
        Assert.Empty(_ended);
        StepSeconds(1);
        Assert.Equal(["out"], _ended);
    }

    private T Find<T>() where T : Component => _sample.GetComponentInChildren<T>()!;

    /// <summary>
    /// Counts 30 steps to the second and cuts off fractions, so 0.45 seconds become 13 steps.
    /// </summary>
    private void StepSeconds(float seconds) => _app.Step((int)(seconds * 30));
}
