using System.Collections;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>A running routine: can be stopped, awaited, and waited for by another routine.</summary>
public sealed class Routine : Wait
{
    private readonly Stack<IEnumerator> _steps = new();
    private Routine? _child;
    private Wait? _wait;
    private Action? _continuations;
    private bool _isStepping;

    internal Routine(IEnumerator steps, Component? owner)
    {
        Source = steps;
        Owner = owner;
        _steps.Push(steps);
    }

    public override bool IsOver => IsEnded;

    public bool IsEnded { get; private set; }

    internal IEnumerator Source { get; }

    internal Component? Owner { get; }

    internal double SecondsLeft => _wait is TimeWait timer ? timer.SecondsLeft : double.PositiveInfinity;

    internal bool IsWaitingForEndOfFrame => _wait is EndOfFrameWait;

    /// <summary>Ends the routine where it stands, with the one it waits for. Stopping an ended routine does nothing.</summary>
    public void Stop()
    {
        if (IsEnded) return;

        _child?.Stop();
        End();
    }

    public TaskAwaiter GetAwaiter()
    {
        if (IsEnded) return Task.CompletedTask.GetAwaiter();

        var ended = new TaskCompletionSource();
        _continuations += ended.SetResult;
        return ended.Task.GetAwaiter();
    }

    /// <summary>Runs on until the next wait that is not over.</summary>
    internal void Advance()
    {
        if (IsEnded || (_wait is { } current && IsHeldBy(current))) return;

        _wait = null;
        _child = null;
        while (!IsEnded && _steps.TryPeek(out var steps))
        {
            var hasMore = TryStep(steps);
            if (IsEnded)
            {
                DisposeSteps();
                return;
            }

            if (!hasMore)
            {
                _steps.Pop();
                continue;
            }

            switch (steps.Current)
            {
                case IEnumerator nested:
                    _steps.Push(nested);
                    continue;
                case Routine routine:
                    _child = routine;
                    _wait = routine;
                    break;
                case Wait wait:
                    _wait = wait;
                    break;
            }

            if (_wait is not { } next || next is EndOfFrameWait || IsHeldBy(next)) return;
            _wait = null;
        }

        End();
    }

    /// <summary>False when there are no more steps; one that fails ends the routine.</summary>
    private bool TryStep(IEnumerator steps)
    {
        try
        {
            _isStepping = true;
            return steps.MoveNext();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            End();
            return false;
        }
        finally
        {
            _isStepping = false;
        }
    }

    /// <summary>A condition that fails ends the routine, as a step does; else it would hold up all others in every frame.</summary>
    private bool IsHeldBy(Wait wait)
    {
        try
        {
            return !wait.IsOver;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            End();
            return false;
        }
    }

    private void End()
    {
        if (IsEnded) return;

        IsEnded = true;
        if (!_isStepping) DisposeSteps();
        var continuations = _continuations;
        _continuations = null;
        continuations?.Invoke();
    }

    /// <summary>Lets steps that were left in their middle clean up. Never while one of them runs.</summary>
    private void DisposeSteps()
    {
        while (_steps.TryPop(out var steps)) Guarded.Run(() => (steps as IDisposable)?.Dispose());
    }
}

/// <summary>Steps all routines of a world, in the order in which they were started.</summary>
public sealed class RoutineRunner
{
    private readonly List<Routine> _routines = [];

    /// <summary>When the next routine is due that waits for a time to pass; infinite when none does.</summary>
    internal double SecondsUntilNextTimer =>
        _routines.Count == 0 ? double.PositiveInfinity : _routines.Min(static routine => routine.SecondsLeft);

    /// <summary>Starts a routine; its first step runs before this call returns.</summary>
    public Routine Start(IEnumerator steps, Component? owner = null)
    {
        var routine = new Routine(steps, owner);
        routine.Advance();
        if (!routine.IsEnded) _routines.Add(routine);
        return routine;
    }

    public void Stop(IEnumerator steps) => _routines.Find(routine => ReferenceEquals(routine.Source, steps))?.Stop();

    internal void StopAllOf(Component owner)
    {
        if (_routines.Count == 0) return;

        foreach (var routine in _routines.ToArray())
        {
            if (ReferenceEquals(routine.Owner, owner)) routine.Stop();
        }
    }

    internal void Step() => Step(atEndOfFrame: false);

    internal void StepEndOfFrame() => Step(atEndOfFrame: true);

    private void Step(bool atEndOfFrame)
    {
        var count = _routines.Count;
        for (var i = 0; i < count && i < _routines.Count; i++)
        {
            if (_routines[i].IsWaitingForEndOfFrame == atEndOfFrame) _routines[i].Advance();
        }

        _routines.RemoveAll(static routine => routine.IsEnded);
    }
}
