namespace Engine.UI;

/// <summary>An element that can be pressed. It shows its state in the tint of its picture, and gives way a little under the finger.</summary>
public abstract class Selectable : Component, IPointerDownHandler, IPointerUpHandler
{
    private bool _isInteractable = true;

    [Optional]
    public bool Interactable
    {
        get => _isInteractable;
        set
        {
            if (_isInteractable == value) return;

            _isInteractable = value;
            RefreshState();
        }
    }

    /// <summary>Multiplied with the colours of the picture in each state.</summary>
    [Optional]
    public Color NormalColor { get; set; } = Color.WHITE;

    [Optional]
    public Color PressedColor { get; set; } = new(0.92f, 0.92f, 0.92f);

    [Optional]
    public Color SelectedColor { get; set; } = Color.WHITE;

    [Optional]
    public Color HighlightedColor { get; set; } = Color.WHITE;

    [Optional]
    public Color DisabledColor { get; set; } = new(1, 1, 1, 0.4f);

    /// <summary>The picture that shows the state; the one on this object when left out.</summary>
    [Optional]
    public Graphic? TargetGraphic { get; set; }

    public bool IsPressed { get; private set; }

    /// <summary>Switched on, and so are all groups above.</summary>
    public bool CanInteract
    {
        get
        {
            if (!_isInteractable || !IsActiveAndEnabled) return false;

            for (var node = Transform as RectTransform; node is not null; node = node.ParentRect)
            {
                if (node.Group is not { } group) continue;
                if (!group.Interactable) return false;
                if (group.IgnoresParentGroups) return true;
            }

            return true;
        }
    }

    public virtual void OnPointerDown(PointerData pointer)
    {
        if (!CanInteract) return;

        IsPressed = true;
        RefreshState();
    }

    public virtual void OnPointerUp(PointerData pointer)
    {
        if (!IsPressed) return;

        IsPressed = false;
        RefreshState();
    }

    public virtual void RefreshState()
    {
        if (!IsActiveAndEnabled) return;

        var color = !CanInteract ? DisabledColor : IsPressed ? PressedColor : NormalColor;
        foreach (var graphic in TargetGraphic != null ? [TargetGraphic] : GetComponentsInChildren<Graphic>(true)) graphic.Tint = color;
    }

    protected override void OnEnabled() => RefreshState();

    protected override void OnDisabled() => IsPressed = false;
}

/// <summary>Does something when it is tapped.</summary>
[Element("button")]
[Needs(typeof(Image))]
public class Button : Selectable, IPointerClickHandler
{
    [Optional]
    public UIEvent OnClick { get; set; } = new();

    public virtual void OnPointerClick(PointerData pointer)
    {
        if (CanInteract) OnClick.Invoke();
    }
}
