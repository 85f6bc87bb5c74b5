/*
 * Feeds a recycling scroller from the list model and keeps scroller, snapping and dots in step.
 * Initialization sets the source, reloads and jumps to the saved index. Swipes and tapped dots go
 * through the snapping component, whose Snapping event leads to OnScrollerSnapped, where the index
 * is saved and the dots are refreshed.
 */
namespace UIManaging.Common.Carousel;

public interface ICarouselListModel<out TItemModel>
{
    IReadOnlyList<TItemModel> Models { get; }
}

/// <summary>Shows one item at a time: a swipe moves by one, a tap brings an item to the middle, and dots tell where one is and lead elsewhere.</summary>
public abstract class CarouselViewBase<TListModel, TItem, TItemModel> : BaseContextDataView<TListModel>, ICellSource
    where TListModel : ICarouselListModel<TItemModel>
    where TItem : BaseContextDataView<TItemModel>
    where TItemModel : CarouselItemModel
{
    [Expected] private RecyclingScroller _scroller = null!;
    [Expected] private ScrollRectRecyclingScrollerSnapping _recyclingScrollerSnapping = null!;
    [Expected] private ListPositionIndicator _carouselProgressView = null!;
    [Expected] private CellView _carouselElementCellView = null!;

    /// <summary>The item last reached by a swipe or a step; it outlives the model.</summary>
    private int _savedCellIndex;

    private int Count => ContextData?.Models.Count ?? 0;

    /// <summary>After the last item comes the first.</summary>
    public void IncrementSelectedIndex()
    {
        // Guards the remainder below against division by zero. With three items, index 2 leads to
        // 3 % 3 = 0.
        if (Count == 0) return;

        _savedCellIndex = (_savedCellIndex + 1) % Count;
        JumpToSavedPosition();
    }

    public int GetNumberOfCells(RecyclingScroller scroller) => Count;

    public virtual float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => _carouselElementCellView.Rect.Width;

    public virtual CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var cell = scroller.GetCellView(_carouselElementCellView);
        var model = ContextData!.Models[dataIndex];
        // Replaces any handler the model was created with; the closure keeps the index of the
        // data, not of the cell.
        model.OnItemClicked = () => OnItemClicked(dataIndex);
        cell.GetComponent<TItem>()!.Initialize(model);
        return cell;
    }

    protected override void OnEnabled()
    {
        _recyclingScrollerSnapping.Snapping += OnScrollerSnapped;
        // The indicator lets its dots take touches only if this event has a listener when it is
        // refreshed.
        _carouselProgressView.DotTapped += Snap;
    }

    protected override void OnDisabled()
    {
        _carouselProgressView.DotTapped -= Snap;
        _recyclingScrollerSnapping.Snapping -= OnScrollerSnapped;
    }

    protected override void OnInitialized()
    {
        _scroller.Source = this;
        _scroller.ReloadData();
        // The new list may be shorter: a saved 4 becomes 2 among three items. The inner Max keeps
        // the upper bound at 0 for an empty list, since Clamp throws when it lies below the lower
        // one.
        _savedCellIndex = Math.Clamp(_savedCellIndex, 0, Math.Max(Count - 1, 0));
        JumpToSavedPosition();
    }

    protected override void BeforeCleanup()
    {
        if (_scroller != null) _scroller.Source = null;
    }

    protected virtual void OnItemClicked(int index) => JumpTo(index);

    /// <summary>Moves there as after a swipe.</summary>
    protected void Snap(int index) => _recyclingScrollerSnapping.Snap(index);

    protected virtual void OnScrollerSnapped(int index)
    {
        _savedCellIndex = index;
        _carouselProgressView.Refresh(Count, index);
    }

    private void JumpToSavedPosition()
    {
        JumpTo(_savedCellIndex);
        // Runs the overridable handler too, so subclasses learn of steps and of the first
        // position, but not for an empty list.
        if (Count > 0) OnScrollerSnapped(_savedCellIndex);
    }

    /// <summary>
    /// Leaves the saved index alone, so a tap on an item does not change it here.
    /// </summary>
    private void JumpTo(int index)
    {
        _recyclingScrollerSnapping.SnapSilently(index);
        _carouselProgressView.Refresh(Count, index);
    }
}
