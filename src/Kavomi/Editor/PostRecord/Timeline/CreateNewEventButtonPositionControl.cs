/*
 * Places the button in each late update: behind the last cell while all cells are in view,
 * otherwise at its own layout position. That position is read in the first late update that finds
 * a visible last cell, so nothing else may move the button before then.
 */
using Extensions;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Keeps the button just behind a short timeline. Its place in the layout is the farthest that it goes.</summary>
public sealed class CreateNewEventButtonPositionControl : Component
{
    [Expected] private RectTransform _button = null!;
    [Expected] private RecyclingScroller _eventViewItemsScroller = null!;
    [Optional] private int _space = 40;

    private float? _maxPosX;

    protected override void OnLateUpdate()
    {
        var scroller = _eventViewItemsScroller;
        if (scroller.LastVisibleIndex < 0 || scroller.GetCellViewAt(scroller.LastVisibleIndex) is not { } lastCell) return;

        _maxPosX ??= _button.Position.X;
        var isAllInView = scroller.FirstVisibleIndex == 0 && scroller.LastVisibleIndex == scroller.NumberOfCells - 1;
        // The pivot's share of the width puts the button's left edge, not its pivot, _space behind
        // the cell: an XMax of 300, a space of 40, a width of 100 and a pivot of 0.5 give 390.
        var behindLastCell = lastCell.Rect.GetWorldRect().XMax + _space + _button.Width * _button.Pivot.X;
        var x = isAllInView ? Math.Clamp(behindLastCell, 0, _maxPosX.Value) : _maxPosX.Value;
        if (!x.IsApproximately(_button.Position.X)) _button.Position = _button.Position with { X = x };
    }
}
