/*
 * Lets callers switch objects and stop routines without first checking that the component still
 * exists: SetActive turns a NullReferenceException into a warning, and SafeStopRoutine does
 * nothing for a missing component.
 */
using System.Collections;

namespace Extensions;

/// <summary>Handles components that may have been destroyed meanwhile.</summary>
public static class BehaviourExtensions
{
    public static void SetActive(this Component behaviour, bool value)
    {
        try
        {
            // Switches the whole scene object, not the component alone.
            behaviour.SceneObject.SetActive(value);
        }
        catch (NullReferenceException exception)
        {
            Log.Warning($"A destroyed component was asked to change its active state.\n{exception.Message}");
        }
    }

    /// <summary>The object's own switch, whatever those of its parents say.</summary>
    public static bool IsActiveSelf(this Component behaviour) => behaviour.SceneObject.IsActive;

    public static void SafeStopRoutine(this Component? behaviour, IEnumerator? routine)
    {
        // The component is compared with != rather than a pattern, because a pattern ignores
        // operators that a type overloads.
        if (routine is not null && behaviour != null) behaviour.StopRoutine(routine);
    }

    public static void SafeStopRoutine(this Component? behaviour, Routine? routine)
    {
        if (routine is not null && behaviour != null) behaviour.StopRoutine(routine);
    }

    public static bool IsDestroyed(this Component? behaviour) => behaviour == null;
}
