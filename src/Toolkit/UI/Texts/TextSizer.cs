/*
 * Measures a label and writes the result to its own rectangle, and to the label's as well if so
 * set. Each update compares text and rectangle size with those of the last sizing and measures
 * again when either differs; Refresh forces that by forgetting them.
 */
using System.Numerics;

namespace UIManaging.Common;

/// <summary>Gives its rectangle the size of a text, within limits and with room around it.</summary>
public sealed class TextSizer : Component
{
    [Expected] private Label _text = null!;
    [Optional] private bool _resizeTextObject = true;
    [Optional] private Vector2 _padding;
    [Optional] private bool _useCanvasSizeAsMaxSize;
    [Optional] private Vector2 _maxSize = new(1000, float.PositiveInfinity);
    [Optional] private Vector2 _minSize;
    [Optional] private Mode _controlAxes = Mode.Both;

    private (string Text, Vector2 Size)? _lastSizing;

    [Flags]
    public enum Mode
    {
        None = 0,
        Horizontal = 1,
        Vertical = 2,
        Both = 3,
    }

    private RectTransform Rect => (RectTransform)Transform;

    /// <summary>For changes that it does not notice by itself, such as another font size.</summary>
    public void Refresh() => _lastSizing = null;

    public void RefreshImmediate()
    {
        var max = _useCanvasSizeAsMaxSize ? GetComponentInParent<Canvas>(includeInactive: true)!.Rect.Size : _maxSize;
        var controlsWidth = _controlAxes.HasFlag(Mode.Horizontal);
        // If the width isn't controlled, the text is measured against the present width less the
        // padding, and only the height can follow from it.
        var preferred = _text.GetPreferredSize(controlsWidth ? max.X : Rect.Width - _padding.X);
        // The minimum wins over the maximum, and padding comes on top: a preferred width of 1200
        // with a maximum of 1000 and a padding of 20 gives 1020.
        var size = Vector2.Max(Vector2.Min(preferred, max), _minSize) + _padding;
        Resize(Rect, size);
        if (_resizeTextObject) Resize(_text.Rect, size);
        // Read back from the rectangle, because an axis that isn't controlled keeps its own size;
        // the computed one could differ at every update and cause endless resizing.
        _lastSizing = (_text.Text, Rect.Size);
    }

    protected override void OnEnabled() => RefreshImmediate();

    protected override void OnUpdate()
    {
        if (_lastSizing != (_text.Text, Rect.Size)) RefreshImmediate();
    }

    private void Resize(RectTransform rect, Vector2 size)
    {
        if (_controlAxes.HasFlag(Mode.Horizontal)) rect.SetWidth(size.X);
        if (_controlAxes.HasFlag(Mode.Vertical)) rect.SetHeight(size.Y);
    }
}
