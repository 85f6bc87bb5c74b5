/*
 * Puts the task's header into the video grid as cell 0, so that it scrolls with the videos. The
 * other cells are passed to the base grid with their index lowered by one.
 */
using UIManaging.Common;

namespace UIManaging.Pages.Tasks;

/// <summary>The videos of a task, below its header, which scrolls with them.</summary>
public sealed class TaskVideosGrid : VideoGrid
{
    [Expected] private CellView _headerViewItem = null!;

    /// <summary>
    /// Three rows of videos make four cells: 0 is the header, and 1 to 3 are the base grid's 0 to
    /// 2.
    /// </summary>
    public override int GetNumberOfCells(RecyclingScroller scroller) => ContextData is null ? 0 : base.GetNumberOfCells(scroller) + 1;

    public override float GetCellViewSize(RecyclingScroller scroller, int dataIndex) =>
        dataIndex == 0 ? _headerViewItem.Rect.Height : base.GetCellViewSize(scroller, dataIndex - 1);

    public override CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        if (dataIndex > 0) return base.GetCellView(scroller, dataIndex - 1, cellIndex);

        var cell = scroller.GetCellView(_headerViewItem);
        // Needs a TaskModel made from the whole record, as CreateViewArgs reads it.
        cell.GetComponentInChildren<TaskVideosGridHeaderView>()!.Initialize(
            ((TaskModel)ContextData!).CreateViewArgs(requireTaskInfoUpdate: false));
        return cell;
    }
}
