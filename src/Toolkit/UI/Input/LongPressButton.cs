/*
 * Starts a timer on each press that the button accepts; if it runs out before the finger lifts,
 * the click is withdrawn and the long press event is raised instead.
 */
using System.Collections;

namespace UIManaging.Common;

/// <summary>A button that does something else when the finger stays on it.</summary>
public sealed class LongPressButton : Button
{
    [Optional] public float PressSeconds { get; set; } = 0.5f;

    [Optional] public UIEvent OnLongPress { get; set; } = new();

    public override void OnPointerDown(PointerData pointer)
    {
        base.OnPointerDown(pointer);
        if (IsPressed) StartRoutine(WaitForLongPress(pointer));
    }

    public override void OnPointerUp(PointerData pointer)
    {
        // Ends a timer that is still running, so a short press can't turn into a long one after
        // the release.
        StopAllRoutines();
        base.OnPointerUp(pointer);
    }

    private IEnumerator WaitForLongPress(PointerData pointer)
    {
        yield return Wait.RealSeconds(PressSeconds);
        pointer.IsClickAllowed = false;
        OnLongPress.Invoke();
    }
}
