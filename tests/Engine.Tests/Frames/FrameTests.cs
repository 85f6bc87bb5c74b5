/*
 * Pins down the order of things within and between frames: awaited tasks, delayed actions,
 * routines, time scale, error handling and focus. Each test makes its own TestWorld, records what
 * happens in a list or counter, and advances the frames by hand with Step. Code that runs before
 * the first Step runs outside a frame, which is why the expected counts often include one run more
 * than there are steps.
 */
using System.Collections;

namespace Engine.Tests.Frames;

public class FrameTests
{
    [Fact]
    public void Two_awaited_yields_are_two_frames_with_layout_in_between()
    {
        using var test = new TestWorld();
        var layouts = 0;
        test.World.Frame.Add(FramePhase.FinalLayout, () => layouts++);
        var seen = new List<int>();

        async Task Wait()
        {
            await Task.Yield();
            seen.Add(layouts);
            await Task.Yield();
            seen.Add(layouts);
        }

        _ = Wait();
        test.Step(3);

        // The first yield resumes in frame one before its layout, the second in frame two, after
        // one layout has run.
        Assert.Equal([0, 1], seen);
    }

    [Fact]
    public void A_task_begun_on_the_main_thread_comes_back_to_it_after_work_elsewhere()
    {
        using var test = new TestWorld();
        var threads = new List<int>();

        async Task Work()
        {
            // Leaves the main thread for real, so the continuation has to be brought back by the
            // world.
            await Task.Run(() => Thread.Sleep(5));
            threads.Add(Environment.CurrentManagedThreadId);
        }

        var work = Work();
        while (!work.IsCompleted) test.Step();

        Assert.Equal([Environment.CurrentManagedThreadId], threads);
    }

    [Fact]
    public void Delayed_actions_come_in_the_promised_frame()
    {
        using var test = new TestWorld(secondsPerFrame: 0.5);
        var calls = new List<string>();
        test.World.Frame.Add(FramePhase.Draw, () => calls.Add("drawn"));

        RoutineSource.Instance.ExecuteWithFramesDelay(0, () => calls.Add("at once"));
        RoutineSource.Instance.ExecuteWithFrameDelay(() => calls.Add("next frame"));
        RoutineSource.Instance.ExecuteAtEndOfFrame(() => calls.Add("end of frame"));
        // A delay of zero frames runs within the call itself, before any step.
        Assert.Equal(["at once"], calls);
        test.Step();

        Assert.Equal(["at once", "next frame", "drawn", "end of frame"], calls);
    }

    [Fact]
    public void Scaled_waits_follow_the_time_scale_and_real_ones_do_not()
    {
        using var test = new TestWorld(secondsPerFrame: 0.25);
        // At 0.25 seconds per frame one real second takes 4 frames; at half speed a scaled second
        // takes 8.
        Time.TimeScale = 0.5f;
        var calls = new List<string>();
        RoutineSource.Instance.ExecuteWithDelay(1, () => calls.Add("scaled"));
        RoutineSource.Instance.ExecuteWithRealtimeDelay(1, () => calls.Add("real"));

        test.Step(4);
        Assert.Equal(["real"], calls);
        test.Step(4);

        Assert.Equal(["real", "scaled"], calls);
    }

    [Fact]
    public void Routines_end_with_their_object_and_do_not_resume()
    {
        using var test = new TestWorld();
        var holder = new SceneObject("holder");
        var steps = 0;
        holder.AddComponent<Empty>().StartRoutine(Count());
        RoutineSource.Instance.StartRoutine(Count());

        test.Step();
        // Each routine runs to its first yield when started, giving 2, and the step adds 2 more.
        Assert.Equal(4, steps);
        holder.SetActive(false);
        // Switching the object on again does not revive its routine, so the next step adds only
        // the one from RoutineSource: 4 + 1 = 5.
        holder.SetActive(true);
        test.Step();

        Assert.Equal(5, steps);

        IEnumerator Count()
        {
            while (true)
            {
                steps++;
                yield return null;
            }
        }
    }

    [Fact]
    public void Stopped_routines_clean_up_from_the_inside_out_and_only_once_they_stand_still()
    {
        using var test = new TestWorld();
        var calls = new List<string>();
        var stopped = RoutineSource.Instance.StartRoutine(Outer("stopped", () => { }));
        // Starting has already run into Inner up to its yield. A finally block runs only if its
        // try was entered, so both blocks have something to clean up.
        stopped.Stop();
        Assert.Equal(["stopped: inner", "stopped: outer"], calls);

        calls.Clear();
        // Assigned first because the lambda captures it; the lambda runs only in the step, when
        // the variable holds the routine.
        Routine itself = null!;
        itself = RoutineSource.Instance.StartRoutine(Outer("itself", () => itself.Stop()));
        test.Step();
        // An iterator cannot be disposed while it is executing, so the stop takes effect when
        // Inner reaches its next yield, after "went on".
        Assert.Equal(["went on", "itself: inner", "itself: outer"], calls);

        IEnumerator Outer(string name, Action act)
        {
            try
            {
                yield return Inner(name, act);
            }
            finally
            {
                calls.Add($"{name}: outer");
            }
        }

        IEnumerator Inner(string name, Action act)
        {
            try
            {
                yield return null;
                act();
                calls.Add("went on");
                yield return null;
            }
            finally
            {
                calls.Add($"{name}: inner");
            }
        }
    }

    [Fact]
    public void Exceptions_in_a_task_a_routine_and_a_handler_are_logged_and_the_next_frame_runs()
    {
        using var test = new TestWorld();
        var click = new UIEvent();
        click += () => throw new InvalidOperationException("handler");

        // An async void method has no task to hold its exception, which goes to the
        // synchronization context instead.
        async void Forgotten()
        {
            await Task.Yield();
            throw new InvalidOperationException("task");
        }

        IEnumerator Broken()
        {
            yield return null;
            throw new InvalidOperationException("routine");
        }

        Forgotten();
        RoutineSource.Instance.StartRoutine(Broken());
        click.Invoke();
        test.Step(2);

        // The handler fails within Invoke, before any step. Only the text after the first ": " of
        // each entry is compared.
        Assert.Equal(["handler", "routine", "task"], test.Errors.Select(text => text.Split(": ")[1]));
        Assert.Equal(2, Time.FrameCount);
    }

    [Fact]
    public void A_wait_whose_condition_fails_ends_its_routine_and_holds_up_no_other()
    {
        using var test = new TestWorld();
        var steps = 0;
        var broken = RoutineSource.Instance.StartRoutine(WaitForever());
        RoutineSource.Instance.StartRoutine(Count());

        test.Step(3);

        Assert.True(broken.IsEnded);
        // One run at the start and one in each of the 3 steps; the broken wait costs the other
        // routine no frame.
        Assert.Equal(4, steps);
        Assert.Single(test.Errors);

        IEnumerator WaitForever()
        {
            yield return null;
            // The condition is false up to frame 1 and throws from frame 2 on.
            yield return Wait.Until(() => Time.FrameCount > 1 ? throw new InvalidOperationException("gone") : false);
        }

        IEnumerator Count()
        {
            while (true)
            {
                steps++;
                yield return null;
            }
        }
    }

    [Fact]
    public void A_minimised_program_stays_without_focus_until_it_is_looked_at_again()
    {
        using var test = new TestWorld();
        var changes = new List<bool>();
        test.World.FocusChanged += changes.Add;
        test.Step();

        test.World.SetFocus(false);
        test.Step(3);
        test.World.SetFocus(true);

        // The first true comes without SetFocus. The three steps in between must not report focus
        // again by themselves.
        Assert.Equal([true, false, true], changes);
    }

    [Fact]
    public void A_failing_listener_keeps_nobody_else_from_hearing_of_the_focus()
    {
        using var test = new TestWorld();
        var heard = new List<bool>();
        // The log listener throws as well, so reporting the failure of the focus listener fails in
        // turn. Neither may stop the remaining listener, which subscribed last.
        test.World.Logged += _ => throw new InvalidOperationException("broken log");
        test.World.FocusChanged += _ => throw new InvalidOperationException("full disk");
        test.World.FocusChanged += heard.Add;

        test.Step();

        Assert.Equal([true], heard);
        Assert.Single(test.Errors);
    }

    private sealed class Empty : Component;
}
