using Engine.Tweens;

namespace Engine.UI;

/// <summary>Something that comes up over a page, which it dims, and goes away again. It rests switched off.</summary>
public abstract class Overlay : Component, IPressInsideHandler
{
    private Motion? _motion;

    /// <summary>Dims the page behind.</summary>
    [Optional]
    public CanvasGroup? Shade { get; set; }

    [Optional]
    public UIEvent OnClosed { get; set; } = new();

    public bool IsOpen { get; private set; }

    /// <summary>How far it has come, from 0 to 1.</summary>
    protected abstract float Shown { get; set; }

    public void Open()
    {
        if (IsOpen) return;

        IsOpen = true;
        SceneObject.SetActive(true);
        LayoutQueue.RebuildAll();
        Shown = 0f;
        MoveTo(1f, "usual", "enter");
    }

    public void Close()
    {
        if (!IsOpen) return;

        IsOpen = false;
        MoveTo(0f, "usual", "leave").OnComplete(() =>
        {
            SceneObject.SetActive(false);
            OnClosed.Invoke();
        });
    }

    /// <summary>A press while it leaves is the second half of a double tap.</summary>
    public void OnPressInside(PointerData pointer) => pointer.IsClickAllowed &= IsOpen;

    /// <summary>Whoever switches the object on by himself finds it in full view.</summary>
    protected override void OnEnabled() => (IsOpen, Shown) = (true, 1f);

    /// <summary>One that was still leaving when its page went must not stand there again on the way back.</summary>
    protected override void OnDisabled()
    {
        Stop();
        if (!IsOpen) SceneObject.SetActive(false);
        IsOpen = false;
    }

    protected void Stop() => _motion?.Kill();

    protected Motion MoveTo(float goal, string duration, string ease)
    {
        var look = Look.Current;
        Stop();
        return _motion = Tween.To(() => Shown, value => Shown = value, goal, look.GetNumber(duration)).For(this).InRealTime()
            .With(look.GetEase(ease)).Play();
    }
}

/// <summary>A card in the middle of the screen that grows into its place.</summary>
[Element("dialog")]
public sealed class Dialog : Overlay
{
    private const float SMALLEST = 0.88f;

    private float _shown = 1f;

    [Expected]
    public CanvasGroup Card { get; set; } = null!;

    protected override float Shown
    {
        get => _shown;
        set
        {
            _shown = value;
            Card.Alpha = value;
            Card.Transform.LocalScale = new System.Numerics.Vector3(SMALLEST + (1f - SMALLEST) * value);
            if (Shade != null) Shade.Alpha = value;
        }
    }
}

/// <summary>A panel that slides up from the lower edge, and down again when it is pulled or when one taps beside it.</summary>
[Element("sheet")]
public sealed class Sheet : Overlay, IBeginDragHandler, IPullDownHandler, IEndDragHandler
{
    /// <summary>Screen units a second at which a pull closes the sheet, however short it was.</summary>
    private const float FLICK = 1400f;

    private readonly VelocityTracker _finger = new();

    /// <summary>Hangs on the lower edge, with its pivot there.</summary>
    [Expected]
    public RectTransform Panel { get; set; } = null!;

    protected override float Shown
    {
        get => Panel.Height > 0 ? 1f + Panel.AnchoredPosition.Y / Panel.Height : 0f;
        set
        {
            Panel.AnchoredPosition = Panel.AnchoredPosition with { Y = (Math.Clamp(value, 0f, 1f) - 1f) * Panel.Height };
            if (Shade != null) Shade.Alpha = value;
        }
    }

    public void OnBeginDrag(PointerData pointer)
    {
        // Stopping it on its way out would leave it half closed for good.
        if (IsOpen) Stop();
        _finger.Start(pointer.Position);
    }

    public void OnDrag(PointerData pointer)
    {
        if (!IsOpen) return;

        Shown += pointer.Delta.Y / Panel.Height;
        _finger.Follow(pointer.Position);
    }

    public void OnEndDrag(PointerData pointer)
    {
        if (!IsOpen) return;

        var speed = _finger.Velocity.Y;
        if (speed < -FLICK || (Shown < 0.6f && speed < FLICK)) Close();
        else MoveTo(1f, "usual", "enter");
    }
}
