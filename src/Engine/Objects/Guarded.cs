namespace Engine;

/// <summary>Calls app code so that an exception in it goes to the log and ends only that call.</summary>
public static class Guarded
{
    /// <param name="action">What may fail.</param>
    /// <param name="source">Named in the log; without it the object that the action belongs to.</param>
    public static void Run(Action action, object? source = null)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, source ?? action.Target as EngineObject);
        }
    }

    public static void Run<T>(T target, Action<T> action)
    {
        try
        {
            action(target);
        }
        catch (Exception exception)
        {
            // Other values may be what the user has typed, which has no place in a log.
            Log.Exception(exception, action.Target as EngineObject ?? target as EngineObject);
        }
    }

    /// <summary>Calls the listeners of an event in the order in which they were added; one that throws does not stop the others.</summary>
    public static void RunAll(Action? listeners)
    {
        if (listeners is null) return;
        foreach (var listener in Delegate.EnumerateInvocationList(listeners)) Run(listener);
    }

    /// <inheritdoc cref="RunAll(Action)"/>
    public static void RunAll<T>(Action<T>? listeners, T value)
    {
        if (listeners is null) return;
        foreach (var listener in Delegate.EnumerateInvocationList(listeners)) Run(value, listener);
    }
}
