namespace Engine.UI;

public enum Axis
{
    Horizontal = 0,
    Vertical = 1,
}

/// <summary>What something asks of the layout along one axis. A negative number asks for nothing.</summary>
/// <param name="Min">Never less than this.</param>
/// <param name="Preferred">As much as this, if there is room.</param>
/// <param name="Flexible">Its share of what is left over.</param>
public readonly record struct LayoutWish(float Min, float Preferred, float Flexible)
{
    public static readonly LayoutWish NONE = new(-1, -1, -1);

    /// <summary>The numbers of this wish, and those of the other one where this one asks for nothing.</summary>
    public LayoutWish Or(LayoutWish other) =>
        new(Min >= 0 ? Min : other.Min, Preferred >= 0 ? Preferred : other.Preferred, Flexible >= 0 ? Flexible : other.Flexible);
}

/// <summary>A component whose content decides how much room it needs, such as a text or a row of others.</summary>
public interface ILayoutContent
{
    /// <summary>There is nothing to show: neither room nor spacing is kept for it.</summary>
    bool IsEmpty => false;

    LayoutWish GetWish(Axis axis);
}

/// <summary>Says how much room an object gets in a row, column or grid, whatever its content asks for.</summary>
[Implied]
public sealed class LayoutElement : Component
{
    private float _minWidth = -1, _minHeight = -1;
    private float _preferredWidth = -1, _preferredHeight = -1;
    private float _flexibleWidth = -1, _flexibleHeight = -1;
    private bool _keepsWidth;
    private bool _ignoresLayout;

    [Optional]
    public float MinWidth { get => _minWidth; set => Change(ref _minWidth, value); }

    [Optional]
    public float MinHeight { get => _minHeight; set => Change(ref _minHeight, value); }

    [Optional]
    public float PreferredWidth { get => _preferredWidth; set => Change(ref _preferredWidth, value); }

    [Optional]
    public float PreferredHeight { get => _preferredHeight; set => Change(ref _preferredHeight, value); }

    [Optional]
    public float FlexibleWidth { get => _flexibleWidth; set => Change(ref _flexibleWidth, value); }

    [Optional]
    public float FlexibleHeight { get => _flexibleHeight; set => Change(ref _flexibleHeight, value); }

    /// <summary>It is never narrower than its content: where a row is too full, others give way.</summary>
    [Optional]
    public bool KeepsWidth { get => _keepsWidth; set => Change(ref _keepsWidth, value); }

    /// <summary>The object stays where its own anchors put it.</summary>
    [Optional]
    public bool IgnoresLayout { get => _ignoresLayout; set => Change(ref _ignoresLayout, value); }

    public LayoutWish GetWish(Axis axis) => axis == Axis.Horizontal
        ? new LayoutWish(_minWidth, _preferredWidth, _flexibleWidth)
        : new LayoutWish(_minHeight, _preferredHeight, _flexibleHeight);

    protected override void OnEnabled() => MarkChanged();

    protected override void OnDisabled() => MarkChanged();

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;

        field = value;
        MarkChanged();
    }

    private void MarkChanged()
    {
        if (Transform is RectTransform rect) LayoutQueue.MarkWishChanged(rect);
    }
}
