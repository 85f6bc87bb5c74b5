/*
 * Lets code without a component of its own start, stop and delay routines through one shared
 * runner. Instance creates that runner on first use, keeps it in the current world and has its
 * object survive scene loads. The Execute methods wrap an action in a small iterator, After or
 * AfterFrames, and pass it to StartRoutine; the Routine they return can be stopped before the
 * action runs.
 */
using System.Collections;

namespace Engine;

/// <summary>Runs frame-stepped routines for code that is no component.</summary>
public interface IRoutineSource
{
    Routine StartRoutine(IEnumerator routine);

    void StopRoutine(IEnumerator routine);

    void StopRoutine(Routine? routine);

    void SafeStopRoutine(Routine? routine);

    Routine ExecuteWithDelay(float delay, Action? action);

    Routine ExecuteWithRealtimeDelay(float delay, Action? action);

    Routine ExecuteWithFrameDelay(Action? action);

    Routine ExecuteAtEndOfFrame(Action? action);

    Routine ExecuteWithFramesDelay(int framesToWait, Action? action);
}

/// <summary>The one runner that lasts as long as the program; scene changes do not stop its routines.</summary>
public sealed class RoutineSource : Component, IRoutineSource
{
    public static IRoutineSource Instance
    {
        get
        {
            var world = World.Current;
            if (world.RoutineSource is { } known && known != null) return known;

            var runner = new SceneObject(nameof(RoutineSource));
            runner.SurviveSceneLoads();
            return world.RoutineSource = runner.AddComponent<RoutineSource>();
        }
    }

    /// <summary>
    /// Ignores null and does nothing once this runner is destroyed, so late clean-up code may call
    /// it.
    /// </summary>
    public void SafeStopRoutine(Routine? routine)
    {
        if (routine is not null && !IsDestroyed) routine.Stop();
    }

    public Routine ExecuteWithDelay(float delay, Action? action) => StartRoutine(After(Wait.Seconds(delay), action));

    public Routine ExecuteWithRealtimeDelay(float delay, Action? action) => StartRoutine(After(Wait.RealSeconds(delay), action));

    public Routine ExecuteWithFrameDelay(Action? action) => ExecuteWithFramesDelay(1, action);

    public Routine ExecuteAtEndOfFrame(Action? action) => StartRoutine(After(Wait.EndOfFrame, action));

    public Routine ExecuteWithFramesDelay(int framesToWait, Action? action) => StartRoutine(AfterFrames(framesToWait, action));

    private static IEnumerator After(Wait wait, Action? action)
    {
        yield return wait;
        action?.Invoke();
    }

    private static IEnumerator AfterFrames(int count, Action? action)
    {
        // Each null ends one step: a count of 2 runs the action in the third step, and 0 or less
        // runs it in the first.
        for (var passed = 0; passed < count; passed++) yield return null;
        action?.Invoke();
    }
}
