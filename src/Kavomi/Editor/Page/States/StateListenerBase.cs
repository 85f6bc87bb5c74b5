/*
 * Holds the link between a listener and its source of states. Initialize stores the source before
 * it calls OnInitialize, where the derived class decides whether to register.
 */
namespace UIManaging.Pages.LevelEditor;

/// <summary>A component that follows the state of its page.</summary>
public abstract class StateListenerBase<TState> : Component, IStateChangeListener<TState>
{
    protected IStateChangeEventsSource<TState>? EventsSource { get; private set; }

    public void Initialize(IStateChangeEventsSource<TState> eventsSource)
    {
        EventsSource = eventsSource;
        OnInitialize();
    }

    public abstract void OnStateChanged(TState state);

    protected override void OnDestroyed() => StopListenToStateChanging();

    protected abstract void OnInitialize();

    /// <summary>
    /// Does nothing before Initialize, as there is no source yet.
    /// </summary>
    protected void StartListenToStateChanging() => EventsSource?.RegisterListener(this);

    protected void StopListenToStateChanging() => EventsSource?.UnregisterListener(this);
}
