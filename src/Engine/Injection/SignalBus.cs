/*
 * Keeps the listeners of each declared signal type in one combined delegate. OwnerOf walks
 * outwards to the nearest bus that declares the type, and subscribing, unsubscribing and firing
 * all work there, so a listener added through an inner bus also hears what the outer one fires.
 * Declare must come first, or they throw.
 */
namespace Engine.Injection;

/// <summary>Delivers signals to their listeners inside the call. A signal unknown here goes to the outer container's bus.</summary>
public sealed class SignalBus(SignalBus? outer)
{
    private readonly Dictionary<Type, Delegate?> _listeners = [];

    /// <summary>
    /// Null stands for no listeners; declaring again keeps those already there.
    /// </summary>
    public void Declare<T>() => _listeners.TryAdd(typeof(T), null);

    public void Subscribe<T>(Action<T> listener)
    {
        var bus = OwnerOf<T>();
        bus._listeners[typeof(T)] = Delegate.Combine(bus._listeners[typeof(T)], listener);
    }

    public void Unsubscribe<T>(Action<T> listener)
    {
        var bus = OwnerOf<T>();
        bus._listeners[typeof(T)] = Delegate.Remove(bus._listeners[typeof(T)], listener);
    }

    public void Fire<T>(T signal) => Guarded.RunAll((Action<T>?)OwnerOf<T>()._listeners[typeof(T)], signal);

    private SignalBus OwnerOf<T>()
    {
        if (_listeners.ContainsKey(typeof(T))) return this;
        return outer?.OwnerOf<T>() ?? throw new InvalidOperationException($"The signal {typeof(T).Name} is not declared.");
    }
}
