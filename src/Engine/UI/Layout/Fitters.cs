using System.Numerics;

namespace Engine.UI;

public enum Fit
{
    None,
    Min,
    Preferred,
}

/// <summary>Gives its own rectangle the size that the content asks for.</summary>
[Implied]
public sealed class SizeFitter : LayoutNode
{
    private Fit _fitWidth;
    private Fit _fitHeight;

    [Optional]
    public Fit FitWidth { get => _fitWidth; set => Change(ref _fitWidth, value); }

    [Optional]
    public Fit FitHeight { get => _fitHeight; set => Change(ref _fitHeight, value); }

    /// <summary>Lets an object that places its children grow with them, unless its document says how it does.</summary>
    internal static void AddTo(SceneObject parent, bool fitsWidth, bool fitsHeight)
    {
        if (parent.GetComponent<LayoutGroup>() is null || parent.GetComponent<SizeFitter>() is not null) return;

        var fitter = parent.AddComponent<SizeFitter>();
        if (fitsWidth) fitter.FitWidth = Fit.Preferred;
        if (fitsHeight) fitter.FitHeight = Fit.Preferred;
    }

    internal override void Arrange(Axis axis)
    {
        var fit = axis == Axis.Horizontal ? _fitWidth : _fitHeight;
        if (fit == Fit.None) return;

        var wish = LayoutGroup.WishOf(Rect, axis);
        Rect.ResizeInLayout(axis, fit == Fit.Min ? Math.Max(wish.Min, 0) : wish.Preferred);
    }

    protected override void OnEnabled()
    {
        Rect.Fitter = this;
        base.OnEnabled();
    }

    protected override void OnDestroyed()
    {
        if (Rect.Fitter == this) Rect.Fitter = null;
    }
}

public enum AspectMode
{
    WidthControlsHeight,
    HeightControlsWidth,

    /// <summary>As large as fits into the parent.</summary>
    FitInParent,

    /// <summary>As small as covers the parent.</summary>
    CoverParent,
}

/// <summary>Keeps width and height of its rectangle in a fixed ratio.</summary>
[Implied]
[Downloadable]
public sealed class AspectFitter : LayoutNode, ILayoutContent
{
    private float _aspectRatio = 1f;
    private AspectMode _aspectMode;
    private RectTransform? _parent;

    /// <summary>Width divided by height.</summary>
    [Optional]
    public float AspectRatio { get => _aspectRatio; set => Change(ref _aspectRatio, Math.Clamp(value, 0.001f, 1000f)); }

    [Optional]
    public AspectMode AspectMode { get => _aspectMode; set => Change(ref _aspectMode, value); }

    /// <summary>In a row or column the height follows the width that it gives.</summary>
    public LayoutWish GetWish(Axis axis)
    {
        if (axis == Axis.Horizontal || _aspectMode != AspectMode.WidthControlsHeight) return LayoutWish.NONE;

        var height = Rect.Width / _aspectRatio;
        return new LayoutWish(height, height, -1);
    }

    internal override void Arrange(Axis axis)
    {
        switch (_aspectMode)
        {
            case AspectMode.WidthControlsHeight when axis == Axis.Vertical:
                Rect.ResizeInLayout(axis, Rect.Width / _aspectRatio);
                break;
            case AspectMode.HeightControlsWidth when axis == Axis.Horizontal:
                Rect.ResizeInLayout(axis, Rect.Height * _aspectRatio);
                break;
            case AspectMode.FitInParent or AspectMode.CoverParent when axis == Axis.Vertical:
                FitParent();
                break;
        }
    }

    protected override void OnEnabled()
    {
        Rect.Fitter = this;
        _parent = Rect.ParentRect;
        if (_parent is not null) _parent.SizeChanged += FollowParent;
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        if (_parent is not null) _parent.SizeChanged -= FollowParent;
        base.OnDisabled();
    }

    protected override void OnDestroyed()
    {
        if (Rect.Fitter == this) Rect.Fitter = null;
    }

    private void FollowParent()
    {
        if (_aspectMode is AspectMode.FitInParent or AspectMode.CoverParent) LayoutQueue.MarkResized(Rect);
    }

    private void FitParent()
    {
        var room = Rect.ParentRect?.Size ?? Screen.SIZE;
        var isBoundByWidth = room.X / room.Y < _aspectRatio == (_aspectMode == AspectMode.FitInParent);
        (Rect.AnchorMin, Rect.AnchorMax, Rect.AnchoredPosition) = (new Vector2(0.5f), new Vector2(0.5f), Vector2.Zero);
        Rect.ResizeInLayout(Axis.Horizontal, isBoundByWidth ? room.X : room.Y * _aspectRatio);
        Rect.ResizeInLayout(Axis.Vertical, isBoundByWidth ? room.X / _aspectRatio : room.Y);
    }
}
