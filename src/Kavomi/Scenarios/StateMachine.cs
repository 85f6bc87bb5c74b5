using Navigation.Core;

namespace Modules.UserScenarios.Common;

/// <summary>Runs flows: each finished transition leads to the state it names, in the flow that it belongs to.</summary>
public sealed class StateMachine : IUserDataOwner
{
    /// <summary>On their way to their first state, each with whether it is still wanted. A logout leaves them behind.</summary>
    private Dictionary<IScenario, Func<bool>> _starting = [];
    private int _startCount;
    private FlowRun? _underWay;

    /// <summary>The flow whose exit is just being taken. It may lead into another flow.</summary>
    private FlowRun? _ending;

    internal event Action<IScenarioState>? StateRun;

    /// <summary>A flow that the user waits for broke off before its first state.</summary>
    internal event Action? StartFailed;

    /// <summary>No other page can open meanwhile. A flow that took over all the same would hold the user on the page to come.</summary>
    private static bool IsPageOnItsWay => World.Current.Get<PageSceneLoader>().IsLoading;

    /// <summary>Whether a flow of this kind is on its way to where the user waits for it.</summary>
    public bool IsStarting(IScenario scenario) =>
        _starting.Any(start => start.Key.GetType() == scenario.GetType() && start.Value());

    /// <summary>Also for nobody any more: then the user needs another one of its kind.</summary>
    public bool IsPreparing(IScenario scenario) => _starting.ContainsKey(scenario);

    /// <summary>While a flow is on its way to its first state, asking for it again changes nothing.</summary>
    /// <param name="scenario">The flow.</param>
    /// <param name="isStillWanted">Asked once the flow is ready. By then the user may have gone elsewhere.</param>
    public async void Run(IScenario scenario, Func<bool> isStillWanted)
    {
        var starting = _starting;
        if (!starting.TryAdd(scenario, isStillWanted)) return;

        var handedOverBy = _ending;
        UnsavedWork.Current.BeginDeparture();
        try
        {
            await scenario.Setup();
            if (starting == _starting && !isStillWanted())
            {
                scenario.OnExit();
                return; // its first steps would reach into what the user does by now
            }

            var run = new FlowRun(scenario, scenario.States, ++_startCount);
            foreach (var transition in scenario.Transitions) transition.Finished += finished => OnFinished(run, finished);
            await scenario.Entry.RunSilently();
            if (starting != _starting) return; // the next user may be in the same flow by now

            if (isStillWanted()) OnFinished(run, scenario.Entry);
            else scenario.OnExit(); // what it has fetched so far is of no use
        }
        catch (Exception exception)
        {
            if (starting != _starting) return; // the logout has cancelled what it asked for

            Log.Exception(exception);
            var isMissed = isStillWanted();
            if (handedOverBy is not null) TakeBack(handedOverBy);
            if (isMissed) StartFailed?.Invoke();
        }
        finally
        {
            starting.Remove(scenario);
            UnsavedWork.Current.EndDeparture();
        }
    }

    void IUserDataOwner.ClearUserData() => _starting = [];

    /// <summary>Late steps of an older flow, or of one that the user has left, would take him out of where he is.</summary>
    private void OnFinished(FlowRun run, ITransition transition)
    {
        if (run.HasEnded || _underWay?.Number > run.Number || run != _underWay && IsPageOnItsWay) return;
        if (Array.Find(run.States, state => state.Type == transition.To) is not { } next)
        {
            Log.Error($"The scenario {run.Scenario.GetType().FullName} has missed state {transition.To}");
            return;
        }

        var former = _underWay;
        _underWay = run;
        // No exit leads away from a page that is just coming; there the user must be able to go on, or to leave again.
        run.HasEnded = next.IsExitState && !IsPageOnItsWay;
        UnsavedWork.Current.Release();
        _ending = next.IsExitState ? run : null;
        try
        {
            next.Run();
        }
        catch
        {
            // The user is still on the page before, and must be able to go on there.
            (_underWay, run.HasEnded) = (former, false);
            UnsavedWork.Current.Hold();
            throw;
        }
        finally
        {
            _ending = null;
        }

        StateRun?.Invoke(next);
        if (!next.IsExitState) return;

        if (_underWay == run) _underWay = null;
        run.Scenario.OnExit();
    }

    /// <summary>The flow that it led into could not begin, so its last page is still there.</summary>
    private void TakeBack(FlowRun ended)
    {
        ended.HasEnded = false;
        _underWay ??= ended;
        UnsavedWork.Current.Hold();
    }

    private sealed record FlowRun(IScenario Scenario, IScenarioState[] States, int Number)
    {
        public bool HasEnded { get; set; }
    }
}
