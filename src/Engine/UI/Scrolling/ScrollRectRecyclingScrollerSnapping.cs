using Engine.Tweens;

namespace Engine.UI;

/// <summary>Makes a sideways list move by exactly one item for each swipe, however far or fast the finger went.</summary>
public sealed class ScrollRectRecyclingScrollerSnapping : Component
{
    private const float SNAP_TIME = 0.2f;

    [Expected] private RecyclingScroller _recyclingScroller = null!;

    private int _startScrollIndex;

    /// <summary>Raised with the item as soon as the list sets out for it; after the wheel, when it has arrived.</summary>
    public event Action<int>? Snapping;

    private int WatchedIndex =>
        _recyclingScroller.GetCellIndexAt(
            _recyclingScroller.ScrollPosition + _recyclingScroller.VisibleLength * _recyclingScroller.SnapWatchOffset);

    public void Snap(int index)
    {
        JumpTo(index, SNAP_TIME);
        Snapping?.Invoke(index);
    }

    /// <summary>Shows an item at once, and tells nobody.</summary>
    public void SnapSilently(int index) => JumpTo(index, 0);

    protected override void OnCreated()
    {
        var view = _recyclingScroller.View;
        (view.Horizontal, view.Vertical, view.MovesByNotch) = (true, false, true);
        view.OnBeginDragEvent += _ => _startScrollIndex = WatchedIndex;
        view.OnEndDragEvent += OnEndDrag;
        _recyclingScroller.SnapsToCells = true;
        _recyclingScroller.ScrollerSnapped += (_, _, dataIndex, _) => Snapping?.Invoke(dataIndex);
    }

    private void OnEndDrag(PointerData pointer)
    {
        var count = _recyclingScroller.NumberOfCells;
        if (count == 0) return;

        var way = pointer.Position - pointer.PressPosition;
        var target = Math.Abs(way.X) > Math.Abs(way.Y) ? _startScrollIndex - Math.Sign(way.X) : WatchedIndex;
        if (_recyclingScroller.IsLooping) Snap((target % count + count) % count);
        else if (target >= 0 && target < count) Snap(target);
        else JumpTo(_startScrollIndex, SNAP_TIME);
    }

    private void JumpTo(int index, float seconds)
    {
        var list = _recyclingScroller;
        list.JumpToDataIndex(index, list.SnapJumpToOffset, list.SnapCellCenterOffset, list.SnapUsesSpacing, Ease.OutQuad, seconds);
    }
}
