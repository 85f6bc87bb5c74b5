/*
 * Serves the scroller from the list in ContextData. OnCreated makes this view the source and
 * OnInitialized has the scroller reload, which then asks back for the count, the height and the
 * cell of an index. Rows stand in the order of the list, so whoever builds it does the sorting.
 */
using UIManaging.Common;

namespace UIManaging.Pages.ContactsPage;

/// <summary>Contacts with an account, and below them those without one.</summary>
public sealed class ContactsListView : BaseContextDataView<IReadOnlyList<ContactsItemModel>>, ICellSource
{
    [Expected] private RecyclingScroller _scroller = null!;
    [Expected] private CellView _withAccount = null!;
    [Expected] private CellView _withoutAccount = null!;

    /// <summary>
    /// Gives 0 while there is no list, so that GetCellView has no index to be asked for.
    /// </summary>
    public int GetNumberOfCells(RecyclingScroller scroller) => ContextData?.Count ?? 0;

    /// <summary>
    /// Both kinds of row are given the height of _withAccount, so the two cells have to be equally
    /// high.
    /// </summary>
    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => _withAccount.Rect.Height;

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        if (ContextData![dataIndex] is ContactWithAccountItemModel member)
        {
            var cell = scroller.GetCellView(_withAccount);
            cell.GetComponent<ContactWithAccountItemView>()!.Initialize(member);
            return cell;
        }

        var invitable = scroller.GetCellView(_withoutAccount);
        // The cast holds while there are two kinds of model; a third would throw here and needs
        // its own branch above.
        invitable.GetComponent<ContactWithoutAccountItemView>()!.Initialize((ContactWithoutAccountItemModel)ContextData[dataIndex]);
        return invitable;
    }

    protected override void OnCreated() => _scroller.Source = this;

    protected override void OnInitialized() => _scroller.ReloadData();
}
