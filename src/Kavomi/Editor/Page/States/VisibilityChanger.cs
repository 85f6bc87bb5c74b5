namespace UIManaging.Pages.LevelEditor;

public interface IStateChangeEventsSource<TState>
{
    void RegisterListener(IStateChangeListener<TState> listener);

    void UnregisterListener(IStateChangeListener<TState> listener);
}

public interface IStateChangeListener<TState>
{
    void Initialize(IStateChangeEventsSource<TState> eventsSource);

    void OnStateChanged(TState state);
}

/// <summary>Forwards each state of a page to its listeners, in the order in which they registered.</summary>
public abstract class VisibilityChanger<TState> : Component, IStateChangeEventsSource<TState>
{
    private readonly List<IStateChangeListener<TState>> _listeners = [];

    public void RegisterListener(IStateChangeListener<TState> listener)
    {
        if (!_listeners.Contains(listener)) _listeners.Add(listener);
    }

    public void UnregisterListener(IStateChangeListener<TState> listener) => _listeners.Remove(listener);

    protected override void OnCreated() => StartListeningStateChanging(OnStateChanged);

    protected override void OnDestroyed() => StopListeningStateChanging(OnStateChanged);

    protected abstract void StartListeningStateChanging(Action<TState> onStateChanged);

    protected abstract void StopListeningStateChanging(Action<TState> onStateChanged);

    private void OnStateChanged(TState state)
    {
        // A listener below an object that was never shown is not told of its end.
        _listeners.RemoveAll(listener => listener is Component { IsDestroyed: true });
        foreach (var listener in _listeners.ToArray()) listener.OnStateChanged(state);
    }
}
