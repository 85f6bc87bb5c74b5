namespace Engine;

/// <summary>
/// What <see cref="UIEvent"/> and <see cref="UIEvent{T}"/> share: listeners that a document names, which copies take along.
/// </summary>
public abstract class UIEventBase
{
    private List<(EngineObject Target, string Method)>? _named;

    /// <summary>Listens with a method of a component, found by name; copies of the object listen with their own component.</summary>
    public void AddNamed(EngineObject target, string method)
    {
        (_named ??= []).Add((target, method));
        Connect(target, method);
    }

    internal UIEventBase CopyWith(ObjectCopier copier)
    {
        var copy = (UIEventBase)Activator.CreateInstance(GetType())!;
        foreach (var (target, method) in _named ?? []) copy.AddNamed((EngineObject)copier.Carry(target)!, method);
        return copy;
    }

    private protected abstract void Connect(EngineObject target, string method);

    private protected static T? Bind<T>(EngineObject target, string method) where T : Delegate =>
        (T?)Delegate.CreateDelegate(typeof(T), target, method, ignoreCase: false, throwOnBindFailure: false);
}

/// <summary>An event of a UI element: listeners are added with +=, removed with -=, or cleared all at once.</summary>
public sealed class UIEvent : UIEventBase
{
    private Action? _listeners;

    public static UIEvent operator +(UIEvent source, Action? listener)
    {
        source._listeners += listener;
        return source;
    }

    public static UIEvent operator -(UIEvent source, Action? listener)
    {
        source._listeners -= listener;
        return source;
    }

    public void Clear() => _listeners = null;

    /// <summary>Calls the listeners in the order in which they were added; one that throws does not stop the others.</summary>
    public void Invoke() => Guarded.RunAll(_listeners);

    private protected override void Connect(EngineObject target, string method) =>
        _listeners += Bind<Action>(target, method)
            ?? throw new MissingMethodException($"{target.GetType().Name} has no method '{method}' without arguments.");
}

/// <summary>An event of a UI element that tells its listeners a value.</summary>
public sealed class UIEvent<T> : UIEventBase
{
    private Action<T>? _listeners;

    public static UIEvent<T> operator +(UIEvent<T> source, Action<T>? listener)
    {
        source._listeners += listener;
        return source;
    }

    public static UIEvent<T> operator -(UIEvent<T> source, Action<T>? listener)
    {
        source._listeners -= listener;
        return source;
    }

    public void Clear() => _listeners = null;

    public void Invoke(T value) => Guarded.RunAll(_listeners, value);

    private protected override void Connect(EngineObject target, string method)
    {
        if (Bind<Action<T>>(target, method) is { } withValue) _listeners += withValue;
        else if (Bind<Action>(target, method) is { } plain) _listeners += _ => plain();
        else throw new MissingMethodException($"{target.GetType().Name} has no method '{method}' that this event can call.");
    }
}
