/*
 * Common base of the lists that show wardrobe tiles in rows. It holds the worn items and the one
 * being put on, while subclasses supply the rows and empty them in ClearItems. OnCreated makes the
 * holder the scroller's source; rows then query IsSelected and IsLoading and send taps back
 * through the two events. UpdateSelections and UpdateLoadingItem only refresh the active rows,
 * whereas Clear drops the state and the list.
 */
using Extensions;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>A list of wardrobe tiles in rows, which knows what is worn and what is being put on.</summary>
public abstract class WardrobeRowsHolder : BaseWardrobePanelUIHolder, ICellSource
{
    /// <summary>
    /// GetSelectedItems hands out this very list, so its result changes with the next update and
    /// must not be passed back to UpdateSelections, which clears the list before reading.
    /// </summary>
    private readonly List<IEntity> _selectedItems = [];
    private IEntity? _loadingItem;

    public event Action<IEntity>? WardrobeItemSelected;
    public event Action<IEntity>? WardrobePurchaseRequested;

    /// <summary>Another gender empties the list.</summary>
    public long GenderId
    {
        get;
        set
        {
            // ClearItems runs while the old gender is still stored, so it must not start a load
            // for the new one.
            if (field != value) ClearItems();
            field = value;
        }
    }

    /// <summary>
    /// Created on first use and then kept; the publisher is looked up among the parents at that
    /// moment.
    /// </summary>
    internal WardrobesInputHandler InputHandler =>
        field ??= new WardrobesInputHandler(GetComponentInParent<IWardrobeChangesPublisher>(includeInactive: true));

    [Expected] protected RecyclingScroller Scroller { get; private set; } = null!;
    [Expected] protected WardrobeRowItem RowTemplate { get; private set; } = null!;
    [Optional] protected int CountInRow { get; private set; } = 4;

    public IReadOnlyList<IEntity> GetSelectedItems() => _selectedItems;

    public void UpdateSelections(IEnumerable<IEntity> entities)
    {
        _selectedItems.Clear();
        _selectedItems.AddRange(entities);
        UpdateLoadingItem(null);
    }

    public void UpdateLoadingItem(IEntity? entity)
    {
        _loadingItem = entity;
        Scroller.RefreshActive();
    }

    public override void Clear()
    {
        _selectedItems.Clear();
        _loadingItem = null;
        ClearItems();
    }

    public abstract int GetNumberOfCells(RecyclingScroller scroller);

    public abstract float GetCellViewSize(RecyclingScroller scroller, int dataIndex);

    public abstract CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex);

    /// <summary>Outfits and wardrobe items are numbered apart.</summary>
    internal bool IsSelected(IEntity entity) =>
        _selectedItems.Exists(item => item.Id == entity.Id && item is OutfitShortInfo == entity is OutfitShortInfo);

    /// <summary>
    /// Compared by reference, unlike IsSelected: only the very instance passed to UpdateLoadingItem
    /// shows as loading.
    /// </summary>
    internal bool IsLoading(IEntity entity) => ReferenceEquals(entity, _loadingItem);

    internal void OnItemSelected(IEntity entity) => WardrobeItemSelected?.Invoke(entity);

    internal void OnPurchaseRequested(IEntity entity) => WardrobePurchaseRequested?.Invoke(entity);

    protected abstract void ClearItems();

    /// <summary>
    /// Rounds up: with four in a row, 0 cells give 0 rows, 4 give 1, and 5 give (5 + 3) / 4 = 2.
    /// CountInRow has to be above 0.
    /// </summary>
    protected int RowsFor(int cells) => (cells + CountInRow - 1) / CountInRow;

    protected void ReloadRows()
    {
        // A change of GenderId may come before OnCreated has set the source; there is nothing to
        // reload then.
        if (Scroller != null && Scroller.Source is not null) Scroller.ReloadData();
    }

    protected override void OnCreated() => Scroller.Source = this;

    protected override void OnEnabled() => InputHandler.Enable();

    protected override void OnDisabled() => InputHandler.Disable();
}

internal static class WardrobeEntityExtensions
{
    /// <summary>A wardrobe item in the short form that the lists hold; anything else stays as it is.</summary>
    public static IEntity ToListed(this IEntity entity) => entity is WardrobeFullInfo full ? full.ToShortInfo() : entity;
}
