/*
 * Moves a listener to the end of an event, with or without an argument, by removing it before
 * adding it; the other order could leave it removed.
 */
namespace Extensions;

public static class EngineEventExtensions
{
    /// <summary>Has the listener called once, after all others.</summary>
    public static void ReAddListener(this UIEvent engineEvent, Action listener)
    {
        engineEvent -= listener;
        _ = engineEvent + listener;
    }

    public static void ReAddListener<T>(this UIEvent<T> engineEvent, Action<T> listener)
    {
        engineEvent -= listener;
        _ = engineEvent + listener;
    }
}
