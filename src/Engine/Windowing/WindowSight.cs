namespace Engine.Windowing;

/// <summary>
/// Decides whether a window can be seen. Wayland tells no program that its minimised window has come back, nor that the desktop minimises
/// none: a window that has the keys a second later is in sight.
/// </summary>
internal sealed class WindowSight
{
    private static readonly TimeSpan TIME_TO_LEAVE = TimeSpan.FromSeconds(1);

    /// <summary>A window that moves to another display can be nowhere for a moment, as when one is plugged in.</summary>
    private static readonly TimeSpan TIME_TO_MOVE = TimeSpan.FromSeconds(0.7);

    private TimeSpan? _minimizedAt;
    private TimeSpan? _hiddenSince;

    public void Minimize(TimeSpan now) => _minimizedAt = now;

    public void Restore() => _minimizedAt = null;

    /// <param name="isHidden">The desktop shows the window nowhere, for a reason of its own.</param>
    /// <param name="hasKeys">What is typed goes to the window.</param>
    /// <param name="now">By a clock that only goes forward.</param>
    public bool IsInSight(bool isHidden, bool hasKeys, TimeSpan now)
    {
        if (hasKeys && now - _minimizedAt > TIME_TO_LEAVE) Restore();
        // A desktop that shows all windows again gives the keys to one of them only.
        if (!isHidden && _hiddenSince is not null) Restore();
        _hiddenSince = isHidden ? _hiddenSince ?? now : null;
        return _minimizedAt is null && !(now - _hiddenSince >= TIME_TO_MOVE);
    }
}
