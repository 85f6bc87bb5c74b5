/*
 * Checks the timing of tweens and sequences by stepping a TestWorld frame by frame and reading
 * what they wrote. Tests set the frame length, mostly a quarter of a second, so that the expected
 * values can be worked out by hand. Value moves the field _value, and callbacks note their names
 * in _calls, so one list shows both which events came and in what order. xUnit makes a new
 * instance for each test, so both fields start afresh.
 */
using Engine.Tweens;

namespace Engine.Tests.Tweens;

public class TweenTests
{
    private readonly List<string> _calls = [];
    private float _value;

    [Fact]
    public void A_tween_runs_from_the_value_at_its_start_and_reports_its_end_once()
    {
        using var test = new TestWorld(secondsPerFrame: 0.25);
        var tween = Value(10, 1).OnComplete(() => _calls.Add("complete")).OnKill(() => _calls.Add("killed"));
        test.Step(2);
        Assert.Equal(0, _value);

        // The start is read when the tween begins, not when it is made: halfway from 2 to 10 is 6,
        // where a start of 0 would give 5.
        _value = 2;
        tween.Play();
        test.Step(2);
        Assert.Equal(6, _value);
        test.Step(3);

        Assert.Equal(10, _value);
        // Playing a finished tween again must not report a second end. Running out by itself
        // doesn't count as being killed either.
        tween.Play();
        test.Step();
        Assert.Equal(["complete"], _calls);
    }

    [Fact]
    public void A_motion_that_wakes_the_program_is_seen_from_its_start()
    {
        using var test = new TestWorld(secondsPerFrame: 0.4);
        test.World.Get<MotionRunner>().NoteSleep();

        Value(10, 0.2).Play();
        test.Step();
        // The motion lasts half a frame, so counting the whole first frame would jump to 10. At
        // most 5 means that no more than 0.1 of the 0.4 seconds was counted.
        Assert.InRange(_value, 0.1f, 5);

        test.Step();
        Assert.Equal(10, _value);
    }

    [Fact]
    public void It_plays_back_from_where_it_is_and_again_after_a_rewind()
    {
        using var test = new TestWorld(secondsPerFrame: 0.25);
        var tween = Value(4, 1);

        tween.Play();
        test.Step(3);
        // Three frames up reach 3, one back gives 2 and two more give 0, so turning round doesn't
        // jump to either end.
        tween.PlayBackwards();
        test.Step();
        Assert.Equal(2, _value);
        test.Step(2);
        Assert.Equal(0, _value);
        tween.Restart();
        test.Step(4);

        Assert.Equal(4, _value);
    }

    [Fact]
    public void A_killed_tween_does_not_complete_but_completing_inside_its_start_event_does()
    {
        using var test = new TestWorld();
        Value(1, 1).OnComplete(() => _calls.Add("wrong")).OnKill(() => _calls.Add("killed")).Play().Kill();
        var second = Value(1, 1);
        // Complete is called from within the tween's own start event, before any time has run, and
        // must still set the goal and report the end.
        second.OnStart(second.Complete).OnComplete(() => _calls.Add("complete")).Play();

        test.Step(60);

        Assert.Equal(["killed", "complete"], _calls);
        Assert.Equal(1, _value);
    }

    [Fact]
    public void A_destroyed_target_ends_its_tween_in_silence()
    {
        using var test = new TestWorld();
        var target = new SceneObject("target");
        target.Transform.ScaleTo(2, 1).OnComplete(() => _calls.Add("wrong")).Play();

        test.Step();
        target.DestroyNow();
        test.Step(60);

        Assert.Empty(_calls);
        Assert.Empty(test.Errors);
    }

    [Fact]
    public void A_tween_that_fails_ends_alone_and_the_others_go_on()
    {
        using var test = new TestWorld(secondsPerFrame: 0.25);
        // The setter throws when the tween first writes. That must cost one logged error and leave
        // the tween beside it running.
        Tween.To(() => 0f, _ => throw new InvalidOperationException("gone"), 1, 1).Play();
        Value(4, 1).Play();

        test.Step(4);

        Assert.Equal(4, _value);
        Assert.Single(test.Errors);
    }

    [Fact]
    public void A_sequence_orders_its_parts_and_runs_backwards_too()
    {
        using var test = new TestWorld(secondsPerFrame: 0.25);
        var other = 0f;
        // The parts take 1 + 1 + 0.5 seconds, which is ten frames. After six, the second tween is
        // halfway at 2.5. The first callback notes "10", which shows that the part before it had
        // written its goal by then.
        var sequence = new Sequence()
            .Append(Value(10, 1))
            .AppendCallback(() => _calls.Add($"{_value}"))
            .Append(Tween.To(() => other, value => other = value, 5, 1))
            .AppendInterval(0.5)
            .AppendCallback(() => _calls.Add("end"));

        sequence.Play();
        test.Step(6);
        Assert.Equal((10, 2.5f), (_value, other));
        test.Step(4);
        Assert.Equal(["10", "end"], _calls);
        sequence.PlayBackwards();
        test.Step(10);

        Assert.Equal((0, 0), (_value, other));
    }

    [Fact]
    public void An_error_names_what_moved_and_who_began_it()
    {
        using var test = new TestWorld();
        var door = new SceneObject("Door");
        new Sequence().Append(Tween.To(() => 0f, _ => throw new InvalidOperationException("stuck"), 1, 1).For(door)).Play();

        test.Step(2);

        var error = Assert.Single(test.Logged, entry => entry.Kind == LogKind.Exception);
        // The source must name the object given to For and the place in this file, even though the
        // tween runs inside a sequence.
        Assert.Matches(@"^Door .*, begun in TweenTests\.cs:\d+$", error.Source);
    }

    [Fact]
    public void Inserting_a_short_motion_does_not_cut_a_sequence_short()
    {
        using var test = new TestWorld(secondsPerFrame: 0.25);
        var other = 0f;
        // The sequence lasts as long as its longest part. If the inserted half second set the
        // length, _value would stop at 2.5.
        new Sequence().Append(Value(10, 2)).Insert(0, Tween.To(() => other, value => other = value, 5, 0.5)).Play();

        test.Step(9);

        Assert.Equal((10, 5f), (_value, other));
    }

    [Fact]
    public void Repetitions_start_anew_and_real_time_ignores_the_time_scale()
    {
        using var test = new TestWorld(secondsPerFrame: 0.25);
        Time.TimeScale = 0;
        Value(4, 1).InRealTime().Repeat(3).OnComplete(() => _calls.Add("complete")).Play();

        // Five frames are 1.25 seconds, a quarter into the second round, hence 1. Twelve frames
        // end the third round, so Repeat counts the first run too.
        test.Step(5);
        Assert.Equal(1, _value);
        test.Step(7);

        Assert.Equal(4, _value);
        Assert.Equal(["complete"], _calls);
    }

    /// <summary>
    /// Names are found with or without hyphens and capitals. Halfway, OutCubic gives 1 - 0.5³ =
    /// 0.875 and in-quad 0.5² = 0.25.
    /// </summary>
    [Theory]
    [InlineData("OutCubic", 0.875f)]
    [InlineData("in-quad", 0.25f)]
    [InlineData("InOutSine", 0.5f)]
    public void Easings_are_found_by_name(string name, float half) => Assert.Equal(half, Ease.Parse(name).At(0.5f), 4);

    /// <summary>
    /// The getter is a closure, so a test can still change _value before the tween starts.
    /// </summary>
    private Motion Value(float goal, double duration) => Tween.To(() => _value, value => _value = value, goal, duration);
}
