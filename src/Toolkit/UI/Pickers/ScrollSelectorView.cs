using System.Numerics;

namespace UIManaging.Common.ScrollSelector;

/// <summary>What a wheel offers, and what stands in its middle at first.</summary>
public sealed record ScrollSelectorModel(IReadOnlyList<string> Items, int InitialDataIndex);

/// <summary>A wheel of words, such as months or years. It always comes to rest at one of them.</summary>
public sealed class ScrollSelectorView : BaseContextDataView<ScrollSelectorModel>, ICellSource
{
    private const float MIDDLE = 0.5f;

    [Expected] private RecyclingScroller _recyclingScroller = null!;
    [Expected] private ScrollSelectorItemView _itemTemplate = null!;

    public event Action<int>? OnScrollerSnappedEvent;

    public int SelectedIndex => _recyclingScroller.SnappedDataIndex;

    public int GetNumberOfCells(RecyclingScroller scroller) => ContextData?.Items.Count ?? 0;

    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => _itemTemplate.Rect.Height;

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var item = scroller.GetCellView(_itemTemplate);
        item.Show(ContextData!.Items[dataIndex]);
        return item;
    }

    protected override void OnCreated()
    {
        _recyclingScroller.Source = this;
        _recyclingScroller.ScrollerSnapped += (_, _, dataIndex, _) => OnScrollerSnappedEvent?.Invoke(dataIndex);
    }

    protected override void OnInitialized()
    {
        // Room at both ends lets the first and the last word reach the middle.
        var room = (_recyclingScroller.VisibleLength - _itemTemplate.Rect.Height) / 2;
        _recyclingScroller.Padding = new Padding(0, room, 0, room);
        _recyclingScroller.ReloadData();
        _recyclingScroller.JumpToDataIndex(ContextData!.InitialDataIndex, MIDDLE, MIDDLE, useSpacing: false);
        _recyclingScroller.Snap();
    }

    /// <summary>Words turn away from the reader above and below the middle.</summary>
    protected override void OnLateUpdate()
    {
        var view = ((RectTransform)Transform).GetWorldRect();
        foreach (var item in GetComponentsInChildren<ScrollSelectorItemView>())
            item.Turn((item.Rect.GetWorldRect().Center.Y - view.Center.Y) / (view.Height / 2));
    }
}

public sealed class ScrollSelectorItemView : CellView
{
    [Expected] private Label _text = null!;

    public void Show(string label) => _text.Text = label;

    /// <param name="angle">0 in the middle of the wheel, 1 and -1 at its ends.</param>
    internal void Turn(float angle)
    {
        var nearness = MathF.Max(0, 1 - angle * angle);
        _text.Transform.LocalScale = new Vector3(0.7f + 0.3f * nearness);
        _text.Color = _text.Color with { A = 0.15f + 0.85f * nearness * nearness };
    }
}
