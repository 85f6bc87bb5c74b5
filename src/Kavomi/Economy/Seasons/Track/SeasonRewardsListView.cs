/*
 * Feeds the scroller with the rows of SeasonRewardsListModel. OnInitialized makes this view the
 * scroller's source and reloads it; the scroller then asks for the number of rows, their heights
 * and their filled cells. TemplateOf picks the template for both height and cell, so the two
 * agree. When the bonus row reports that all is claimed, it is taken out of the model and the list
 * is refreshed.
 */
using UIManaging.Common;
using UIManaging.Popups.Store;
using UIManaging.Popups.Store.SeasonPassProposal;

namespace UIManaging.Pages.SeasonPage;

/// <summary>The rows of the season's track, each kind from a template of its own.</summary>
public sealed class SeasonRewardsListView : BaseContextDataView<SeasonRewardsListModel>, ICellSource
{
    /// <summary>
    /// The pass, the tabs and the divider, which are taken off the row count when the scroll
    /// position is worked out.
    /// </summary>
    private const int ROWS_WITHOUT_LEVEL = 3;
    private const int FIRST_LEVEL_OUT_OF_VIEW = 2;

    [Expected] private RecyclingScroller _scroller = null!;
    [Expected] private SeasonListViewAnimator _animator = null!;
    [Expected] private CellView _premiumPassCell = null!;
    [Expected] private CellView _purchasedPassCell = null!;
    [Expected] private CellView _tabsCell = null!;
    [Expected] private CellView _dividerCell = null!;
    [Expected] private CellView _levelCell = null!;
    [Expected] private CellView _bonusCell = null!;

    public void RefreshActiveCards()
    {
        // A change made while the view is inactive is not drawn by this call.
        if (!IsActiveAndEnabled) return;

        _scroller.RecycleAll();
        _scroller.Resize();
    }

    public void UpdateScrollPosition() => _animator.ScrollDown();

    public int GetNumberOfCells(RecyclingScroller scroller) => ContextData?.Items.Count ?? 0;

    /// <summary>
    /// Read from the template, so a row's height is known before it has a cell.
    /// </summary>
    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => TemplateOf(ContextData!.Items[dataIndex]).Rect.Height;

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var item = ContextData!.Items[dataIndex];
        var cell = scroller.GetCellView(TemplateOf(item));
        // The tabs and the divider have no case, as nothing in them depends on the model.
        switch (item)
        {
            case SeasonRewardsPremiumPassModel:
                cell.GetComponentInChildren<SeasonPassItemView>()!.Initialize(ContextData.Season);
                break;
            case SeasonRewardsPurchasedPremiumPassModel pass:
                cell.GetComponentInChildren<PurchasedPassView>()!.Init(pass.OnPurchasedPassClicked);
                break;
            case SeasonRewardsLevelModel level:
                cell.GetComponent<SeasonRewardsLevelView>()!.Initialize(level);
                break;
            case SeasonRepeatableBonusesRewardsLevelModel bonuses:
                var view = cell.GetComponent<SeasonRepeatableBonusesRewardsLevelView>()!;
                // Assigned and not added, so a cell that is used again keeps a single handler. It
                // is set before Initialize, which may already call it.
                view.OnClaimedAllRepeatableBonusesRewards = RemoveBonuses;
                view.Initialize(bonuses);
                break;
        }

        return cell;
    }

    protected override void OnInitialized()
    {
        _scroller.Source = this;
        _scroller.ReloadData();

        var level = ContextData!.CurrentLevelIndex;
        // The cast keeps the fraction: level 5 with 10 levels, a divider and no bonuses gives 13
        // rows, so 5 / 10 = 0.5. Max keeps the divisor at 1 or more when there are hardly any
        // rows.
        _animator.Initialize(
            level < FIRST_LEVEL_OUT_OF_VIEW ? 0 : (float)level / Math.Max(ContextData.Items.Count - ROWS_WITHOUT_LEVEL, 1));
    }

    /// <summary>
    /// A new kind of row needs a branch here, or the list throws as soon as it asks for the row's
    /// height.
    /// </summary>
    private CellView TemplateOf(SeasonRewardsItemModel item) => item switch
    {
        SeasonRewardsPremiumPassModel => _premiumPassCell,
        SeasonRewardsPurchasedPremiumPassModel => _purchasedPassCell,
        RewardTabsModel => _tabsCell,
        SeasonRewardsDividerModel => _dividerCell,
        SeasonRewardsLevelModel => _levelCell,
        SeasonRepeatableBonusesRewardsLevelModel => _bonusCell,
        _ => throw new NotSupportedException($"Cell type is not supported: {item.GetType().Name}"),
    };

    /// <summary>A frame later, as the row may tell so while the list is filling it.</summary>
    private void RemoveBonuses(SeasonRepeatableBonusesRewardsLevelModel bonuses) => RoutineSource.Instance.ExecuteWithFrameDelay(() =>
    {
        // By now the view may have another model or none, or the row may be gone already; then
        // nothing is removed and no refresh follows.
        if (ContextData?.Items.Remove(bonuses) is true) RefreshActiveCards();
    });
}
