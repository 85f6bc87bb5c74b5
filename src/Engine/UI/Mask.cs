namespace Engine.UI;

/// <summary>Cuts off what lies outside a rectangle, or outside the picture on the same object.</summary>
[Element("mask")]
public sealed class Mask : Component
{
    private Corners _radius;
    private bool _isPicture;
    private (float Left, float Right) _sideFades;

    [Optional]
    public Corners Radius
    {
        get => _radius;
        set
        {
            _radius = value;
            Refresh();
        }
    }

    /// <summary>Cuts along the picture on this object, soft edges included; the picture itself is not drawn.</summary>
    [Optional]
    public bool IsPicture
    {
        get => _isPicture;
        set
        {
            _isPicture = value;
            Refresh();
        }
    }

    /// <summary>How much at the left and right side fades out instead of ending at once.</summary>
    public (float Left, float Right) SideFades
    {
        get => _sideFades;
        set
        {
            if (_sideFades == value) return;

            _sideFades = value;
            Refresh();
        }
    }

    protected override void OnEnabled()
    {
        if (Transform is RectTransform rect) rect.Mask = this;
        Refresh();
    }

    protected override void OnDisabled()
    {
        if (Transform is RectTransform rect) rect.Mask = null;
        Refresh();
    }

    private void Refresh() => (Transform as RectTransform)?.FindCanvas()?.Redraw();
}
