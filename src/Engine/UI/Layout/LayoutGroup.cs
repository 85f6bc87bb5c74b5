using System.Numerics;

namespace Engine.UI;

public enum Alignment
{
    UpperLeft, UpperCenter, UpperRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    LowerLeft, LowerCenter, LowerRight,
}

/// <summary>Places its children, and asks for the room that they need.</summary>
public abstract class LayoutGroup : LayoutNode, ILayoutContent
{
    private readonly LayoutWish[] _wishes = new LayoutWish[2];
    private readonly bool[] _isMeasured = new bool[2];
    private readonly List<RectTransform> _laidOut = [];
    private Padding _padding;
    private Alignment _childAlignment;

    [Optional]
    public Padding Padding { get => _padding; set => Change(ref _padding, value); }

    /// <summary>Where the children stand when there is more room than they take.</summary>
    [Optional]
    public Alignment ChildAlignment { get => _childAlignment; set => Change(ref _childAlignment, value); }

    /// <summary>The children that take part: active, and not excepted by their layout element.</summary>
    protected IReadOnlyList<RectTransform> LaidOut
    {
        get
        {
            _laidOut.Clear();
            foreach (var child in Rect.Children)
            {
                if (child is not RectTransform rect || !rect.SceneObject.IsActive || rect.SceneObject.IsDying) continue;
                if (rect.SceneObject.GetComponent<LayoutElement>() is { Enabled: true } element ? element.IgnoresLayout : IsEmpty(rect))
                    continue;

                _laidOut.Add(rect);
            }

            return _laidOut;
        }
    }

    public LayoutWish GetWish(Axis axis)
    {
        if (_isMeasured[(int)axis]) return _wishes[(int)axis];

        _isMeasured[(int)axis] = true;
        return _wishes[(int)axis] = Measure(axis);
    }

    internal override void ForgetWishes()
    {
        base.ForgetWishes();
        _isMeasured.AsSpan().Clear();
    }

    internal override void ForgetHeight()
    {
        base.ForgetHeight();
        _isMeasured[(int)Axis.Vertical] = false;
    }

    private static bool IsEmpty(RectTransform child)
    {
        foreach (var component in child.SceneObject.Components)
        {
            if (component is ILayoutContent { IsEmpty: true }) return true;
        }

        return false;
    }

    /// <summary>All that an object asks for: its layout element first, then its content, then the size that it was given.</summary>
    internal static LayoutWish WishOf(RectTransform child, Axis axis)
    {
        var wish = LayoutWish.NONE;
        var hasContent = false;
        foreach (var component in child.SceneObject.Components)
        {
            if (child.HasOwnSize(axis) || component is not ILayoutContent content || !component.Enabled) continue;

            var asked = content.GetWish(axis);
            if (asked.Preferred < 0) continue;

            hasContent = true;
            wish = new LayoutWish(
                Math.Max(wish.Min, asked.Min), Math.Max(wish.Preferred, asked.Preferred), Math.Max(wish.Flexible, asked.Flexible));
        }

        if (!hasContent)
        {
            var own = axis == Axis.Horizontal ? child.OwnSize.X : child.OwnSize.Y;
            wish = new LayoutWish(own, own, -1);
        }

        if (child.SceneObject.GetComponent<LayoutElement>() is not { Enabled: true } element) return wish;

        var set = element.GetWish(axis);
        var combined = set.Or(wish);
        if (set.Preferred >= 0 && set.Min < 0) combined = combined with { Min = Math.Min(combined.Min, set.Preferred) };
        if (element.KeepsWidth && axis == Axis.Horizontal) combined = combined with { Min = Math.Max(combined.Min, combined.Preferred) };
        return combined with { Preferred = Math.Max(combined.Min, combined.Preferred) };
    }

    protected abstract LayoutWish Measure(Axis axis);

    protected override void OnEnabled()
    {
        Rect.Arranger = this;
        base.OnEnabled();
    }

    protected override void OnDestroyed()
    {
        if (Rect.Arranger == this) Rect.Arranger = null;
    }

    protected float StartPadding(Axis axis) => axis == Axis.Horizontal ? _padding.Left : _padding.Top;

    protected float TotalPadding(Axis axis) => axis == Axis.Horizontal ? _padding.Horizontal : _padding.Vertical;

    protected float SizeAlong(Axis axis) => axis == Axis.Horizontal ? Rect.Width : Rect.Height;

    /// <summary>0 for the left or upper side, 1 for the right or lower one.</summary>
    protected float AlignmentAlong(Axis axis) => axis == Axis.Horizontal ? (int)_childAlignment % 3 / 2f : (int)_childAlignment / 3 / 2f;
}

/// <summary>Places its children one after the other.</summary>
public abstract class LinearLayout(Axis direction, bool stretch) : LayoutGroup
{
    private float _spacing;
    private bool _stretch = stretch;

    [Optional]
    public float Spacing { get => _spacing; set => Change(ref _spacing, value); }

    /// <summary>Gives each child the whole breadth, unless its layout element asks for a flexible size of 0 there.</summary>
    [Optional]
    public bool Stretch { get => _stretch; set => Change(ref _stretch, value); }

    internal override void Arrange(Axis axis)
    {
        if (axis == direction) ArrangeAlong();
        else ArrangeAcross(axis);
    }

    protected override LayoutWish Measure(Axis axis)
    {
        var (min, preferred, flexible) = (0f, 0f, -1f);
        var children = LaidOut;
        foreach (var child in children)
        {
            var wish = WishOf(child, axis);
            if (axis == direction)
            {
                min += Math.Max(wish.Min, 0);
                preferred += wish.Preferred;
            }
            else
            {
                min = Math.Max(min, wish.Min);
                preferred = Math.Max(preferred, wish.Preferred);
            }

            if (wish.Flexible > 0) flexible = Math.Max(flexible, wish.Flexible);
        }

        var room = TotalPadding(axis) + (axis == direction ? _spacing * Math.Max(children.Count - 1, 0) : 0);
        return new LayoutWish(min + room, preferred + room, flexible);
    }

    private void ArrangeAlong()
    {
        var children = LaidOut;
        var (min, preferred, flexible) = (0f, 0f, 0f);
        foreach (var child in children)
        {
            var wish = WishOf(child, direction);
            min += Math.Max(wish.Min, 0);
            preferred += wish.Preferred;
            flexible += Math.Max(wish.Flexible, 0);
        }

        var room = SizeAlong(direction) - TotalPadding(direction) - _spacing * Math.Max(children.Count - 1, 0);
        var fullness = preferred > min ? Math.Clamp((room - min) / (preferred - min), 0, 1) : 1;
        var rest = Math.Max(room - preferred, 0);
        var place = StartPadding(direction) + (flexible > 0 ? 0 : rest * AlignmentAlong(direction));
        for (var i = 0; i < children.Count; i++)
        {
            var child = children[i];
            var wish = WishOf(child, direction);
            var least = Math.Max(wish.Min, 0);
            var size = least + (wish.Preferred - least) * fullness;
            if (flexible > 0) size += rest * Math.Max(wish.Flexible, 0) / flexible;
            child.PlaceInLayout(direction, place, size);
            place += size + _spacing;
        }
    }

    private void ArrangeAcross(Axis axis)
    {
        var room = SizeAlong(axis) - TotalPadding(axis);
        foreach (var child in LaidOut)
        {
            var wish = WishOf(child, axis);
            var isStretched = wish.Flexible > 0 || (wish.Flexible < 0 && _stretch);
            var size = isStretched ? room : Math.Clamp(room, Math.Max(wish.Min, 0), wish.Preferred);
            child.PlaceInLayout(axis, StartPadding(axis) + (room - size) * AlignmentAlong(axis), size);
        }
    }
}

/// <summary>Children side by side, from left to right.</summary>
[Element("row")]
public sealed class RowLayout() : LinearLayout(Axis.Horizontal, false);

/// <summary>Children below each other, from top to bottom.</summary>
[Element("column")]
public sealed class ColumnLayout() : LinearLayout(Axis.Vertical, true);

/// <summary>Children in cells of one size, row by row.</summary>
[Element("grid")]
public sealed class GridLayout : LayoutGroup
{
    private Vector2 _cellSize = new(100);
    private Vector2 _spacing;
    private int _columns;

    [Optional]
    public Vector2 CellSize { get => _cellSize; set => Change(ref _cellSize, value); }

    [Optional]
    public Vector2 Spacing { get => _spacing; set => Change(ref _spacing, value); }

    /// <summary>How many cells stand side by side; 0 puts as many as fit.</summary>
    [Optional]
    public int Columns { get => _columns; set => Change(ref _columns, Math.Max(value, 0)); }

    internal override void Arrange(Axis axis)
    {
        var children = LaidOut;
        var columns = CountColumns();
        var (size, gap, count) = axis == Axis.Horizontal
            ? (_cellSize.X, _spacing.X, Math.Min(columns, children.Count))
            : (_cellSize.Y, _spacing.Y, CountRows(children.Count));
        var rest = SizeAlong(axis) - TotalPadding(axis) - count * (size + gap) + gap;
        var start = StartPadding(axis) + rest * AlignmentAlong(axis);
        for (var i = 0; i < children.Count; i++)
        {
            var cell = axis == Axis.Horizontal ? i % columns : i / columns;
            children[i].PlaceInLayout(axis, start + cell * (size + gap), size);
        }
    }

    protected override LayoutWish Measure(Axis axis)
    {
        var count = LaidOut.Count;
        if (axis == Axis.Vertical)
        {
            var height = CountRows(count) * (_cellSize.Y + _spacing.Y) - _spacing.Y + Padding.Vertical;
            return new LayoutWish(height, height, -1);
        }

        var (least, most) = _columns > 0 ? (_columns, _columns) : (1, (int)MathF.Ceiling(MathF.Sqrt(Math.Max(count, 1))));
        return new LayoutWish(WidthOf(least), WidthOf(most), -1);
    }

    private float WidthOf(int columns) => columns * (_cellSize.X + _spacing.X) - _spacing.X + Padding.Horizontal;

    private int CountColumns() =>
        _columns > 0 ? _columns : Math.Max(1, (int)((Rect.Width - Padding.Horizontal + _spacing.X + 0.01f) / (_cellSize.X + _spacing.X)));

    private int CountRows(int children) => (children + CountColumns() - 1) / CountColumns();
}
