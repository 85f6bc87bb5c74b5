/*
 * Feeds the list model to a recycling scroller, which asks it for the number, height and content
 * of the cells. TemplateOf picks the header or quest cell for both height and content, so the two
 * always agree. A new model reloads the scroller and then starts the scroll towards the start
 * quest.
 */
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.SeasonPage;

/// <summary>The ladder of likes quests.</summary>
public sealed class SeasonLikesListView : BaseContextDataView<SeasonLikesListModel>, ICellSource
{
    [Expected] private RecyclingScroller _scroller = null!;
    [Expected] private SeasonListViewAnimator _animator = null!;
    [Expected] private CellView _headerCell = null!;
    [Expected] private CellView _questCell = null!;

    /// <summary>
    /// The scroller may ask before there is a model, and then gets no cells.
    /// </summary>
    public int GetNumberOfCells(RecyclingScroller scroller) => ContextData?.Items.Length ?? 0;

    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => TemplateOf(ContextData!.Items[dataIndex]).Rect.Height;

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var item = ContextData!.Items[dataIndex];
        // A cell may have shown another item before, so it is initialized anew each time.
        var cell = scroller.GetCellView(TemplateOf(item));
        if (item is SeasonLikesQuestModel quest) cell.GetComponent<SeasonLikesQuestView>()!.Initialize(quest);
        else cell.GetComponent<SeasonLikesHeaderView>()!.Initialize((SeasonLikesHeaderModel)item);
        return cell;
    }

    protected override void OnInitialized()
    {
        _scroller.Source = this;
        _scroller.ReloadData();
        // The position is a share of the list: item 3 of 8 gives 0.375. Without the cast, integer
        // division would give 0.
        _animator.Initialize((float)ContextData!.StartIndex / ContextData.Items.Length);
        _animator.ScrollDown();
    }

    private CellView TemplateOf(SeasonLikesItemModel item) => item is SeasonLikesQuestModel ? _questCell : _headerCell;
}

public sealed class SeasonLikesHeaderView : BaseContextDataView<SeasonLikesHeaderModel>
{
    [Expected] private Label _likesAmountText = null!;

    protected override void OnInitialized() => _likesAmountText.SetCount(ContextData!.LikesAmount);
}
