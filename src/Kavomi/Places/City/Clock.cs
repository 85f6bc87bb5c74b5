/*
 * Counts its own time from _hour and _minutes, scaled by _clockSpeed, and turns the three hands to
 * match in each frame. PassSecond carries seconds into minutes and minutes into hours; a hand that
 * is missing is skipped.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>A clock with three hands. It starts at the time that the place gives it.</summary>
[Downloadable]
public sealed class Clock : Component
{
    [Optional] private int _minutes;
    [Optional] private int _hour;
    [Optional] private float _clockSpeed = 1;

    private Transform? _pointerSeconds, _pointerMinutes, _pointerHours;
    private int _seconds;
    private float _msecs;

    protected override void OnStarted()
    {
        _pointerSeconds = Transform.Find("rotation_axis_pointer_seconds");
        _pointerMinutes = Transform.Find("rotation_axis_pointer_minutes");
        _pointerHours = Transform.Find("rotation_axis_pointer_hour");
    }

    protected override void OnUpdate()
    {
        _msecs += Time.DeltaTime * _clockSpeed;
        if (_msecs >= 1) PassSecond();
        Turn(_pointerSeconds, _seconds * 6);
        Turn(_pointerMinutes, _minutes * 6);
        // Half a degree for each minute: 3:30 gives 90 + 15 = 105. Hours past 12 simply go round
        // again, 15 giving 450.
        Turn(_pointerHours, _hour * 30 + _minutes * 0.5f);
    }

    private static void Turn(Transform? pointer, float degrees)
    {
        if (pointer != null) pointer.LocalEulerAngles = new Vector3(0, 0, degrees);
    }

    private void PassSecond()
    {
        // Keeps the fraction, and whatever is over one second waits for the next frames.
        _msecs--;
        if (++_seconds < 60) return;

        _seconds = 0;
        if (++_minutes < 60) return;

        _minutes = 0;
        _hour = (_hour + 1) % 24;
    }
}
