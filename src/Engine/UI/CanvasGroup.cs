namespace Engine.UI;

/// <summary>Fades, switches off or lets touches through for an object and all below it.</summary>
[Implied]
public sealed class CanvasGroup : Component
{
    private float _alpha = 1f;
    private bool _isInteractable = true;

    /// <summary>An invisible group keeps its place in the layout, and can still block touches.</summary>
    [Optional]
    public float Alpha
    {
        get => _alpha;
        set
        {
            value = Math.Clamp(value, 0f, 1f);
            if (_alpha == value) return;

            _alpha = value;
            (Transform as RectTransform)?.FindCanvas()?.Redraw();
        }
    }

    /// <summary>False greys out the controls below; they still block what lies behind them.</summary>
    [Optional]
    public bool Interactable
    {
        get => _isInteractable;
        set
        {
            if (_isInteractable == value) return;

            _isInteractable = value;
            foreach (var control in SceneObject.GetComponentsInChildren<Selectable>(true)) control.RefreshState();
        }
    }

    [Optional]
    public bool BlocksTouches { get; set; } = true;

    protected override void OnEnabled()
    {
        if (Transform is not RectTransform rect) return;

        rect.Group = this;
        rect.FindCanvas()?.Redraw();
    }

    protected override void OnDisabled()
    {
        if (Transform is not RectTransform rect) return;

        rect.Group = null;
        rect.FindCanvas()?.Redraw();
    }
}
