using Navigation.Args;

namespace UIManaging.Common;

/// <summary>Videos in one strip that scrolls sideways.</summary>
public class VideoList : BaseRecyclingScrollerView<VideoListItem, BaseLevelItemArgs>;

/// <summary>Videos in rows.</summary>
public class VideoGrid : VideoList;

/// <summary>A strip of the first few videos; when there are more, its last cell leads to all of them.</summary>
public sealed class VideoListShort : VideoList
{
    private const int MAX_VIDEOS_AMOUNT = 8;

    [Expected] private CellView _viewAllItemTemplate = null!;

    public override int GetNumberOfCells(RecyclingScroller scroller) => Math.Min(base.GetNumberOfCells(scroller), MAX_VIDEOS_AMOUNT + 1);

    public override float GetCellViewSize(RecyclingScroller scroller, int dataIndex) =>
        dataIndex == MAX_VIDEOS_AMOUNT ? _viewAllItemTemplate.Rect.Width : base.GetCellViewSize(scroller, dataIndex);

    public override CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        if (dataIndex < MAX_VIDEOS_AMOUNT) return base.GetCellView(scroller, dataIndex, cellIndex);

        var cell = scroller.GetCellView(_viewAllItemTemplate);
        cell.GetComponent<ViewAllItem>()!.Initialize(() => (ContextData as BaseVideoListLoader)?.OnTaskClicked());
        return cell;
    }

    protected override bool WantsMore(int knownItems) => knownItems <= MAX_VIDEOS_AMOUNT;
}

public sealed class ViewAllItem : BaseContextDataButton<Action>
{
    protected override void OnInitialized() { }

    protected override void OnUIInteracted() => ContextData?.Invoke();
}
