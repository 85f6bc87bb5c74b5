namespace Engine;

/// <summary>
/// Tells one kind of event to everybody in the program who listens, inside the call. Listeners may come and go meanwhile.
/// </summary>
public static class EventBus<TEvent>
{
    public static void Subscribe(Action<TEvent> listener) => World.Current.Get<Listeners>().All += listener;

    public static void Unsubscribe(Action<TEvent> listener) => World.Current.Get<Listeners>().All -= listener;

    public static void Post(TEvent posted) => Guarded.RunAll(World.Current.Get<Listeners>().All, posted);

    private sealed class Listeners
    {
        public Action<TEvent>? All { get; set; }
    }
}
