/*
 * Turns a zoom value into a label and a click into a requested value, which reaches the label only
 * when it comes back through SetZoom.
 */
using Extensions;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Shows the zoom as a factor, and switches between the widest view and twice as close.</summary>
public sealed class ZoomButton : Component
{
    [Expected] private Button _button = null!;
    [Expected] private Label _text = null!;
    [Optional] private float _x2ZoomValue = 35;

    private float _minZoom;
    private float _maxZoom;
    private float _factor = 1;

    public event Action<float>? ZoomClicked;

    public void Setup(float minZoom, float maxZoom)
    {
        (_minZoom, _maxZoom) = (minZoom, maxZoom);
        _button.OnClick.ReAddListener(Click);
        SetZoom(minZoom);
    }

    public void SetZoom(float currentZoom)
    {
        // With a _minZoom of 55, a zoom of 45 gives 10 * 10 / 20 = 5, so 5 / 10 + 1 = 1.5x, and 35
        // gives 2x. Ceiling goes up to the next tenth.
        _factor = MathF.Ceiling((_minZoom - currentZoom) * 10 / (_minZoom - _x2ZoomValue)) / 10 + 1;
        _text.Text = $"{_factor:0.#}x";
    }

    public void SetEnabled(bool value) => _button.Interactable = value;

    private void Click() => ZoomClicked?.Invoke(MathF.Ceiling(_factor == 1 ? _x2ZoomValue : _minZoom));
}
