/*
 * Plays a sequencer built from a template and checks its looks, callbacks and calls at chosen
 * frames. A frame lasts a quarter of a second, so the fade takes frames 1 to 4, the delay lasts
 * until 8 and the move until 12. Each test gets its own popup from the constructor, then steps the
 * world or sets the time directly.
 */
using System.Numerics;
using Engine.Documents;
using Engine.UI;

namespace Engine.Tests.UI.Sequencing;

public sealed class AnimationSequencerTests : IDisposable
{
    private const string TEMPLATE = """
        <template>
          <rect is="AnimationSequencer CanvasGroup FadeStep" FadeStep.from="0" FadeStep.to="1" FadeStep.duration="1">
            <add is="MoveStep" target="#title" from="0 -100" to="0 0" duration="1" start-delay="1" ease="linear" />
            <add is="CallStep" flow="join" on-reached="#title.Note" />
            <rect id="title" is="Notebook" />
          </rect>
        </template>
        """;

    private readonly TestWorld _test = new(secondsPerFrame: 0.25);
    private readonly AnimationSequencer _sequencer;
    private readonly Notebook _title;
    private readonly CanvasGroup _group;

    public AnimationSequencerTests()
    {
        // Makes Notebook known by name before the template that uses it is read.
        DocumentClasses.Register(typeof(AnimationSequencerTests).Assembly);
        _test.Write("app/templates/Popup.xml", TEMPLATE);
        var popup = _test.World.Get<DocumentStore>().GetTemplate("Popup").Copy();
        (_sequencer, _group, _title) = (popup.GetComponent<AnimationSequencer>()!, popup.GetComponent<CanvasGroup>()!, popup.GetComponentInChildren<Notebook>()!);
    }

    public void Dispose() => _test.Dispose();

    [Fact]
    public void Steps_play_one_after_the_other_from_their_first_look()
    {
        var ends = 0;

        _sequencer.PlayForwards(onComplete: () => ends++);
        Assert.Equal((0, -100), (_group.Alpha, _title.Y));
        _test.Step(4);
        Assert.Equal((1, -100), (_group.Alpha, _title.Y));
        // Ten frames are 2.5 seconds, the middle of the move: halfway from -100 to 0.
        _test.Step(6);
        Assert.Equal(-50, _title.Y, 0.01f);
        Assert.Equal(0, ends);
        _test.Step(3);

        Assert.Equal((0, 1, 1), (_title.Y, ends, _title.Notes));
    }

    [Fact]
    public void It_plays_back_from_its_last_look_and_tells_the_end_only_once()
    {
        var (shown, hidden) = (0, 0);
        _sequencer.PlayForwards(onComplete: () => shown++);
        _test.Step(2);

        // Jumps to the last look although only half a second was played, and drops the callback of
        // the forward run, so shown stays 0.
        _sequencer.PlayBackwards(onComplete: () => hidden++);
        Assert.Equal((1, 0), (_group.Alpha, _title.Y));
        _test.Step(13);
        Assert.Equal((0, -100), (_group.Alpha, _title.Y));
        Assert.Equal((0, 1), (shown, hidden));

        _sequencer.PlayForwards();
        _test.Step(13);
        Assert.Equal((0, 1), (shown, hidden));
    }

    [Fact]
    public void A_moment_can_be_shown_without_playing()
    {
        // Far past the end, so the last look appears. Setting the time does not set off CallStep,
        // hence no notes.
        _sequencer.SetTime(2147483648.0);
        _test.Step();
        Assert.Equal((1, 0, 0), (_group.Alpha, _title.Y, _title.Notes));

        _sequencer.Progress = 0;
        Assert.Equal((0, -100), (_group.Alpha, _title.Y));
    }

    [Fact]
    public void Completing_it_as_it_starts_still_reports_the_end()
    {
        var ends = 0;
        // Completes the run from within its own start; the callback must still come, and just
        // once.
        _sequencer.OnPlay += _sequencer.Complete;

        _sequencer.PlayForwards(onComplete: () => ends++);
        _test.Step(2);

        Assert.Equal((1, 1), (ends, _group.Alpha));
    }

    public sealed class Notebook : Component
    {
        public int Notes { get; private set; }

        public float Y => ((RectTransform)Transform).AnchoredPosition.Y;

        public void Note() => Notes++;
    }
}
