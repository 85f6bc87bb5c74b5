/*
 * Switches the greatest height of a text field between a collapsed value and the one used while
 * typing. The constructor remembers the field's own height and collapses it; activation puts the
 * remembered height back, and deactivation stores the current one and collapses again. The scroll
 * area goes to its end on deactivation and once more when the field has slid down. Dispose only
 * ends the subscriptions and leaves the height as it is.
 */
namespace UIManaging.Common.InputFields;

/// <summary>A view that moves an input field in and out.</summary>
public interface IInputFieldEventProvider
{
    event Action InputFieldActivated;

    event Action InputFieldDeactivated;

    event Action InputFieldSlidedDown;
}

/// <summary>Lets a field grow higher while one types in it than afterwards.</summary>
public class InputFieldMaxHeightResizer : IDisposable
{
    private readonly IInputFieldEventProvider _inputFieldEventProvider;
    private readonly IInputFieldAdapter _inputFieldAdapter;
    private readonly TextScrollArea _scrollArea;
    private readonly float _maxHeightCollapsed;
    private float _lastResizeMaxHeight;

    public InputFieldMaxHeightResizer(
        IInputFieldEventProvider inputFieldEventProvider, IInputFieldAdapter inputFieldAdapter, TextScrollArea scrollArea,
        float maxHeightCollapsed)
    {
        (_inputFieldEventProvider, _inputFieldAdapter) = (inputFieldEventProvider, inputFieldAdapter);
        (_scrollArea, _maxHeightCollapsed) = (scrollArea, maxHeightCollapsed);
        // Must be read before the next line overwrites it, or the first activation would bring
        // back the collapsed height.
        _lastResizeMaxHeight = inputFieldAdapter.ResizeMaxHeight;
        inputFieldAdapter.ResizeMaxHeight = maxHeightCollapsed; // a text that was kept stands there before anybody types

        _inputFieldEventProvider.InputFieldActivated += OnActivated;
        _inputFieldEventProvider.InputFieldDeactivated += OnDeactivated;
        _inputFieldEventProvider.InputFieldSlidedDown += ScrollToEnd;
    }

    public void Dispose()
    {
        _inputFieldEventProvider.InputFieldSlidedDown -= ScrollToEnd;
        _inputFieldEventProvider.InputFieldDeactivated -= OnDeactivated;
        _inputFieldEventProvider.InputFieldActivated -= OnActivated;
    }

    private void OnActivated() => _inputFieldAdapter.ResizeMaxHeight = _lastResizeMaxHeight;

    private void OnDeactivated()
    {
        // Read anew each time, so a height that was changed during typing returns with the next
        // activation.
        _lastResizeMaxHeight = _inputFieldAdapter.ResizeMaxHeight;
        _inputFieldAdapter.ResizeMaxHeight = _maxHeightCollapsed;
        ScrollToEnd();
    }

    /// <summary>
    /// Only the vertical place changes, with 0 as the end; the horizontal one is kept.
    /// </summary>
    private void ScrollToEnd() => _scrollArea.NormalizedPosition = _scrollArea.NormalizedPosition with { Y = 0 };
}
