/*
 * Holds a click back for 0.22 seconds. If a second one comes in that time, the wait is stopped and
 * the double click is reported; if not, the single click is.
 */
using System.Collections;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Tells a double tap from a single one, which it therefore reports a moment later.</summary>
public sealed class ClickListener : Component
{
    private const float DOUBLE_CLICK_TIME_THRESHOLD = 0.22f;

    [Expected] private Button _button = null!;

    private Routine? _wait;

    public event Action? OnClickedEvent;

    public event Action? OnDoubleClickedEvent;

    protected override void OnEnabled() => _button.OnClick += OnClick;

    protected override void OnDisabled()
    {
        _button.OnClick -= OnClick;
        // Forgotten, so that the first click after the next enabling starts a wait and is not
        // taken for the second of a pair.
        _wait = null;
    }

    private void OnClick()
    {
        if (_wait is { IsEnded: false })
        {
            _wait.Stop();
            OnDoubleClickedEvent?.Invoke();
        }
        else _wait = StartRoutine(ReportSingleClick());
    }

    private IEnumerator ReportSingleClick()
    {
        yield return Wait.Seconds(DOUBLE_CLICK_TIME_THRESHOLD);
        OnClickedEvent?.Invoke();
    }
}
