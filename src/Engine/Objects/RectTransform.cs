using System.Numerics;
using Engine.UI;

namespace Engine;

/// <summary>
/// A rectangle of the user interface. Its edges hang on anchors: fractions of the parent's rectangle, or of the screen.
/// Each of the ways to read its place (offsets, anchored position and size) follows the others.
/// </summary>
public sealed class RectTransform : Transform
{
    private Vector2 _anchorMin = new(0.5f);
    private Vector2 _anchorMax = new(0.5f);
    private Vector2 _pivot = new(0.5f);
    private Vector2 _anchoredPosition;
    private Vector2 _sizeDelta;
    private Vector2 _size;
    private Vector2 _resolvedPivot = new(0.5f);
    private bool _hasOwnWidth;
    private bool _hasOwnHeight;

    /// <summary>What the user interface has hung on this rectangle; found here at once when it is drawn, hit or laid out.</summary>
    internal Canvas? Canvas;
    internal Graphic? Graphic;
    internal CanvasGroup? Group;
    internal Mask? Mask;
    internal LayoutGroup? Arranger;
    internal LayoutNode? Fitter;

    /// <summary>Raised after the size changed, once the callbacks of the components have run.</summary>
    public event Action? SizeChanged;

    /// <summary>Fraction of the parent at which the lower left corner hangs.</summary>
    [Optional]
    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Change(ref _anchorMin, value);
    }

    [Optional]
    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Change(ref _anchorMax, value);
    }

    /// <summary>The point of the rectangle that stands at its position, and about which it turns and grows.</summary>
    [Optional]
    public Vector2 Pivot
    {
        get => _pivot;
        set => Change(ref _pivot, value);
    }

    /// <summary>From the anchors' reference point to the pivot.</summary>
    [Optional]
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set => Change(ref _anchoredPosition, value);
    }

    /// <summary>How much larger the rectangle is than the space between its anchors.</summary>
    [Optional]
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => SetPlace(_anchoredPosition, value);
    }

    /// <summary>Hangs the rectangle on a side, a corner, the middle or the whole of its parent, and moves it there.</summary>
    [Optional]
    public Anchors Anchors
    {
        get => new(_anchorMin, _anchorMax);
        set
        {
            (_anchorMin, _anchorMax) = (value.Min, value.Max);
            _pivot = (value.Min + value.Max) / 2f;
            _anchoredPosition = Vector2.Zero;
            if (value.Min.X != value.Max.X) _sizeDelta.X = 0;
            if (value.Min.Y != value.Max.Y) _sizeDelta.Y = 0;
            Resolve();
        }
    }

    /// <summary>Distances of the edges from the anchors, inwards.</summary>
    [Optional]
    public Padding Margin
    {
        get => new(OffsetMin.X, -OffsetMax.Y, -OffsetMax.X, OffsetMin.Y);
        set
        {
            OffsetMin = new Vector2(value.Left, value.Bottom);
            OffsetMax = new Vector2(-value.Right, -value.Top);
        }
    }

    /// <summary>From the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set
        {
            var change = value - OffsetMin;
            SetPlace(_anchoredPosition + change * (Vector2.One - _pivot), _sizeDelta - change);
        }
    }

    /// <summary>From the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set
        {
            var change = value - OffsetMax;
            SetPlace(_anchoredPosition + change * _pivot, _sizeDelta + change);
        }
    }

    /// <summary>The size last given by others than the parent's layout; the layout goes by it when nothing else asks for room.</summary>
    internal Vector2 OwnSize { get; private set; }

    /// <summary>The rectangle in its own space, in which the pivot is at the origin.</summary>
    public Rect Rect => new(-_pivot.X * _size.X, -_pivot.Y * _size.Y, _size.X, _size.Y);

    public Vector2 Size => _size;

    /// <summary>Setting it holds the width in layouts too, whatever the content asks for.</summary>
    [Optional]
    public float Width
    {
        get => _size.X;
        set
        {
            _hasOwnWidth = true;
            SetWidth(value);
            LayoutQueue.MarkWishChanged(this);
        }
    }

    /// <summary>Setting it holds the height in layouts too, whatever the content asks for.</summary>
    [Optional]
    public float Height
    {
        get => _size.Y;
        set
        {
            _hasOwnHeight = true;
            SetHeight(value);
            LayoutQueue.MarkWishChanged(this);
        }
    }

    private Vector2 AnchoredSpace => ParentSize * (_anchorMax - _anchorMin);

    /// <summary>The point between the anchors from which the pivot is measured, seen from the parent's pivot.</summary>
    private Vector2 AnchorPoint =>
        ParentSize * (_anchorMin + (_anchorMax - _anchorMin) * _pivot - (ParentRect?._pivot ?? Vector2.Zero));

    private Vector2 ParentSize => Parent is null ? Screen.SIZE : ParentRect?._size ?? Vector2.Zero;

    public override Vector3 LocalPosition
    {
        get => base.LocalPosition;
        set
        {
            var change = value - base.LocalPosition;
            _anchoredPosition += new Vector2(change.X, change.Y);
            Place(value);
        }
    }

    public void SetSize(Vector2 size) => SizeDelta = size - AnchoredSpace;

    public void SetWidth(float width) => SizeDelta = new Vector2(width - AnchoredSpace.X, _sizeDelta.Y);

    public void SetHeight(float height) => SizeDelta = new Vector2(_sizeDelta.X, height - AnchoredSpace.Y);

    /// <summary>Fills the parent, less the given margins.</summary>
    public void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        (_anchorMin, _anchorMax) = (Vector2.Zero, Vector2.One);
        var (min, max) = (new Vector2(left, bottom), new Vector2(-right, -top));
        _sizeDelta = max - min;
        _anchoredPosition = min + _sizeDelta * _pivot;
        Resolve();
    }

    /// <summary>Moves the pivot without moving the rectangle.</summary>
    public void SetPivotInPlace(Vector2 pivot)
    {
        var change = (pivot - _pivot) * _size;
        _pivot = pivot;
        var place = base.LocalPosition + Vector3.Transform(new Vector3(change, 0) * LocalScale, LocalRotation);
        _anchoredPosition = new Vector2(place.X, place.Y) - AnchorPoint;
        Resolve();
    }

    /// <summary>Fills lower left, upper left, upper right and lower right corner, in the space of the whole screen.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var (rect, toWorld) = (Rect, LocalToWorld);
        corners[0] = Vector3.Transform(new Vector3(rect.XMin, rect.YMin, 0), toWorld);
        corners[1] = Vector3.Transform(new Vector3(rect.XMin, rect.YMax, 0), toWorld);
        corners[2] = Vector3.Transform(new Vector3(rect.XMax, rect.YMax, 0), toWorld);
        corners[3] = Vector3.Transform(new Vector3(rect.XMax, rect.YMin, 0), toWorld);
    }

    /// <summary>The upright rectangle around the corners on the screen.</summary>
    public Rect GetWorldRect()
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        GetWorldCorners(corners);
        var (min, max) = (corners[0], corners[0]);
        foreach (var corner in corners[1..]) (min, max) = (Vector3.Min(min, corner), Vector3.Max(max, corner));
        return Rect.FromMinMax(new Vector2(min.X, min.Y), new Vector2(max.X, max.Y));
    }

    internal override void CopyPlacement(Transform source)
    {
        if (source is RectTransform rect)
        {
            (_anchorMin, _anchorMax, _pivot) = (rect._anchorMin, rect._anchorMax, rect._pivot);
            (_anchoredPosition, _sizeDelta) = (rect._anchoredPosition, rect._sizeDelta);
            (_hasOwnWidth, _hasOwnHeight) = (rect._hasOwnWidth, rect._hasOwnHeight);
        }

        base.CopyPlacement(source);
        Resolve();
    }

    internal override void OnChildrenChanged()
    {
        FindCanvas()?.Redraw();
        LayoutQueue.MarkChildrenChanged(this);
    }

    /// <summary>The canvas that draws this rectangle.</summary>
    internal Canvas? FindCanvas()
    {
        for (Transform? node = this; node is not null; node = node.Parent)
        {
            if (node is RectTransform { Canvas: { } canvas }) return canvas;
        }

        return null;
    }

    private protected override void OnMoved() => FindCanvas()?.Redraw();

    /// <summary>Sets place and size along one axis, counted from the parent's left or upper edge.</summary>
    internal void PlaceInLayout(Axis axis, float start, float size)
    {
        if (axis == Axis.Horizontal)
        {
            (_anchorMin.X, _anchorMax.X) = (0f, 0f);
            (_sizeDelta.X, _anchoredPosition.X) = (size, start + size * _pivot.X);
        }
        else
        {
            (_anchorMin.Y, _anchorMax.Y) = (1f, 1f);
            (_sizeDelta.Y, _anchoredPosition.Y) = (size, -start - size * (1f - _pivot.Y));
        }

        Resolve();
    }

    /// <summary>Sets the size along one axis, as fitters do.</summary>
    internal void ResizeInLayout(Axis axis, float size)
    {
        if (axis == Axis.Horizontal) _sizeDelta.X = size - AnchoredSpace.X;
        else _sizeDelta.Y = size - AnchoredSpace.Y;
        Resolve();
    }

    internal bool HasOwnSize(Axis axis) => axis == Axis.Horizontal ? _hasOwnWidth : _hasOwnHeight;

    /// <summary>Works out size and place from the anchors, then those of the children if the size changed.</summary>
    internal void Resolve()
    {
        var size = AnchoredSpace + _sizeDelta;
        if (ParentRect?.Arranger is null) OwnSize = size;
        Place(new Vector3(AnchorPoint + _anchoredPosition, base.LocalPosition.Z));

        if (size == _size && _pivot == _resolvedPivot) return;

        var isResized = size != _size;
        (_size, _resolvedPivot) = (size, _pivot);
        for (var i = 0; i < Children.Count; i++) (Children[i] as RectTransform)?.Resolve();
        if (Graphic is not null) Graphic.OnReshaped();
        else FindCanvas()?.Redraw();
        if (!isResized) return;

        foreach (var component in SceneObject.Components.ToArray())
        {
            if (component.ComponentType.HasRectSizeChanged && component.IsRunning) component.NotifyRectSizeChanged();
        }

        SizeChanged?.Invoke();
    }

    private void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;

        field = value;
        Resolve();
    }

    private void SetPlace(Vector2 anchoredPosition, Vector2 sizeDelta)
    {
        if (_anchoredPosition == anchoredPosition && _sizeDelta == sizeDelta) return;

        var isResized = _sizeDelta != sizeDelta;
        (_anchoredPosition, _sizeDelta) = (anchoredPosition, sizeDelta);
        Resolve();
        if (!isResized || ParentRect?.Arranger is null) return;

        OwnSize = _size;
        LayoutQueue.MarkWishChanged(this);
    }
}
