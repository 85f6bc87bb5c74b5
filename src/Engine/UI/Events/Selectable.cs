using Engine.Tweens;

namespace Engine.UI;

/// <summary>
/// An element that can be pressed. It shows its state in the tint of its picture, and gives way a little under the finger.
/// </summary>
public abstract class Selectable : Component, IPointerDownHandler, IPointerUpHandler
{
    private const double PRESS_SECONDS = 0.08;
    private const double RELEASE_SECONDS = 0.22;

    private bool _isInteractable = true;
    private object? _work;
    private Color _shownColor = Color.WHITE;
    private Motion? _fading;
    private Motion? _scaling;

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

    /// <summary>The size under the finger, as a fraction of the usual one.</summary>
    [Optional]
    public float PressedScale { get; set; } = 1f;

    public bool IsPressed { get; private set; }

    /// <summary>What the last tap has begun is still under way.</summary>
    public bool IsWorking => _work is not null;

    /// <summary>Switched on and not at work, and so are all groups above.</summary>
    public bool CanInteract
    {
        get
        {
            if (!_isInteractable || IsWorking || !IsActiveAndEnabled) return false;

            for (var node = Transform as RectTransform; node is not null; node = node.ParentRect)
            {
                if (node.Group is { Interactable: false }) return false;
            }

            return true;
        }
    }

    protected virtual bool IsDimmed => !CanInteract;

    public virtual void OnPointerDown(PointerData pointer)
    {
        if (!CanInteract) return;

        SetPressed(true);
        RefreshState();
        ScaleTo(PressedScale, PRESS_SECONDS, Ease.OutQuad);
    }

    public virtual void OnPointerUp(PointerData pointer)
    {
        if (!IsPressed) return;

        SetPressed(false);
        RefreshState();
        ScaleTo(1f, RELEASE_SECONDS, Ease.OutBack);
    }

    /// <summary>What a tap does, for keys that stand for the element. While it is switched off that is nothing.</summary>
    public void Click()
    {
        var middle = ((RectTransform)Transform).GetWorldRect().Center;
        (this as IPointerClickHandler)?.OnPointerClick(
            new PointerData { Position = middle, PressPosition = middle, PressedObject = SceneObject, CurrentObject = SceneObject });
    }

    /// <summary>
    /// Does what a tap asks for. No further tap counts until that has ended, in whatever way, also when the element is switched on
    /// meanwhile. One that has left the view may show something else when it comes back, so it counts taps again.
    /// </summary>
    public async void Run(Func<Task> work)
    {
        if (IsWorking) return;

        var own = _work = new object();
        OnWorkingChanged();
        try
        {
            await work();
        }
        finally
        {
            if (_work == own) ForgetWork();
        }
    }

    /// <summary>The element shows something else now: what it began for the former goes on by itself, and taps count again.</summary>
    public void ForgetWork()
    {
        if (!IsWorking) return;

        _work = null;
        if (!IsDestroyed) OnWorkingChanged();
    }

    /// <summary>Shows the state again after something that it depends on has changed.</summary>
    public void RefreshState() => ShowState(isAnimated: true);

    protected override void OnEnabled() => ShowState(isAnimated: false);

    protected virtual void OnWorkingChanged() => RefreshState();

    protected override void OnDisabled()
    {
        ForgetWork();
        if (IsPressed && PressedScale != 1f)
        {
            _scaling?.Kill();
            Transform.LocalScale = System.Numerics.Vector3.One;
        }

        SetPressed(false);
    }

    private void SetPressed(bool isPressed)
    {
        IsPressed = isPressed;
        if ((Transform as RectTransform)?.Graphic is { } graphic) graphic.IsGivingWay = isPressed;
    }

    private void ShowState(bool isAnimated)
    {
        if (!IsActiveAndEnabled) return;

        var color = IsDimmed ? DisabledColor : IsPressed ? PressedColor : NormalColor;
        _fading?.Kill();
        if (color == _shownColor) return;

        Graphic[] graphics = TargetGraphic != null ? [TargetGraphic] : GetComponentsInChildren<Graphic>(true);
        if (isAnimated)
            _fading = Tween.To(() => _shownColor, Tint, color, IsPressed ? PRESS_SECONDS : RELEASE_SECONDS).For(this).InRealTime().Play();
        else Tint(color);

        void Tint(Color shown)
        {
            _shownColor = shown;
            foreach (var graphic in graphics) graphic.Tint = shown;
        }
    }

    private void ScaleTo(float size, double seconds, Ease ease)
    {
        if (PressedScale == 1f) return;

        _scaling?.Kill();
        _scaling = Transform.ScaleTo(size, seconds).InRealTime().With(ease).Play();
    }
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
