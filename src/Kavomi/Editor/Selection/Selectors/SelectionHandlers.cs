/*
 * Decides which taps change a selection and carries them out. ChangeItemSelection finds the
 * entries that belong to the tap, checks the lower limit itself and leaves the upper one to
 * TryMakeRoom, then passes each entry to the subclass's Select or Unselect. The subclasses differ
 * in whether a new choice displaces the old one, and in whether the list of selected entries or
 * the entry itself changes first. SetAllItems must have been called before, as the entries are
 * looked up there.
 */
using Ravura.Models.Common;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>The rules of a selector: how many entries must and may be selected, and whether a second tap applies one again.</summary>
public abstract class BaseAssetSelectionHandler(int minSelectedItemsAmount, int maxSelectedItemsAmount, bool canRefreshSelection)
{
    private IReadOnlyList<AssetSelectionItemModel> _allItems = [];
    private List<AssetSelectionItemModel> _selectedItemModels = [];
    private Action<IEntity>? _extraItemSelectionChangeAction;

    public event Action? OnAmountOfSelectedItemsChangedEvent;

    public IReadOnlyList<AssetSelectionItemModel> SelectedModels => _selectedItemModels;

    /// <summary>Entries of one asset in several tabs are selected, counted and tapped together.</summary>
    public bool IgnoresCategories { get; init; }

    protected int MaxSelectedItemsAmount => maxSelectedItemsAmount;

    /// <summary>
    /// Counts assets, not entries: one asset selected in three tabs counts as 1 against the limits.
    /// </summary>
    protected int SelectedAssetCount => _selectedItemModels.DistinctBy(item => item.ItemId).Count();

    /// <summary>The list is the selector's own, and grows with it.</summary>
    public void SetAllItems(IReadOnlyList<AssetSelectionItemModel> items) => _allItems = items;

    public void SetExtraItemSelectionChangeAction(Action<IEntity>? action) => _extraItemSelectionChangeAction = action;

    /// <summary>Changes no entry and raises nothing.</summary>
    public void SetSelectedItems(IEnumerable<AssetSelectionItemModel> itemModels) => _selectedItemModels = [.. itemModels];

    /// <summary>Changes no entry and raises nothing.</summary>
    public void UnselectSelectedItem(AssetSelectionItemModel itemModel) => _selectedItemModels.Remove(itemModel);

    public void UnselectAllSelectedItemsSilently() => UnselectAll(silent: true);

    public void UnselectAllSelectedItems() => UnselectAll(silent: false);

    public bool IsItemAlreadySelected(long itemId, long categoryId) =>
        _selectedItemModels.Exists(item => Matches(item, itemId, categoryId));

    /// <summary>A request that the limits forbid is dropped without notice.</summary>
    public void ChangeItemSelection(AssetSelectionItemModel? itemModel, bool value)
    {
        if (itemModel is null) return;

        // Copied to an array, so that listeners may add entries to the list while the loops below
        // run.
        var matches = _allItems.Where(item => Matches(item, itemModel.ItemId, itemModel.CategoryId)).ToArray();
        if (IsItemAlreadySelected(itemModel.ItemId, itemModel.CategoryId))
        {
            // With a minimum of 1, the only selected asset cannot be taken off, as 1 <= 1; with a
            // minimum of 0 it can.
            if (value || SelectedAssetCount <= minSelectedItemsAmount)
            {
                // The refresh touches the tapped entry alone, and the return skips the notices at
                // the end.
                if (canRefreshSelection) itemModel.SetIsSelected(true, silent: false);
                return;
            }

            foreach (var match in matches) Unselect(match);
        }
        else
        {
            // The order of the tests matters: TryMakeRoom may clear the selection, so it must not
            // run for a request to unselect.
            if (!value || !TryMakeRoom()) return;

            foreach (var match in matches) Select(match);
        }

        // Called once for each change with the tapped entry's object, however many entries
        // matched.
        _extraItemSelectionChangeAction?.Invoke(itemModel.RepresentedObject);
        OnAmountOfSelectedItemsChangedEvent?.Invoke();
    }

    internal void AddItem(AssetSelectionItemModel itemModel) => _selectedItemModels.Add(itemModel);

    protected abstract bool TryMakeRoom();

    protected abstract void Select(AssetSelectionItemModel itemModel);

    protected abstract void Unselect(AssetSelectionItemModel itemModel);

    private bool Matches(AssetSelectionItemModel item, long itemId, long categoryId) =>
        item.ItemId == itemId && (IgnoresCategories || item.CategoryId == categoryId);

    private void UnselectAll(bool silent)
    {
        // The list is exchanged before anyone is told, so listeners find an empty selection, and
        // the walk over the old list is not disturbed by removals. The event is raised even when
        // silent; only the entries keep quiet.
        var selected = _selectedItemModels;
        _selectedItemModels = [];
        OnAmountOfSelectedItemsChangedEvent?.Invoke();
        foreach (var item in selected) item.SetIsSelected(false, silent);
    }
}

/// <summary>Keeps at most one entry, and replaces it.</summary>
public sealed class SingleItemAssetSelectionHandler(int minSelectedItemsAmount, bool canRefreshSelection)
    : BaseAssetSelectionHandler(minSelectedItemsAmount, 1, canRefreshSelection)
{
    /// <summary>
    /// A selected asset does not stand in the way, as 1 &gt; 1 is false: it is unselected silently.
    /// A replacement thus raises the amount event twice, first with nothing selected and then with
    /// the new entry.
    /// </summary>
    protected override bool TryMakeRoom()
    {
        if (SelectedAssetCount > MaxSelectedItemsAmount) return false;

        UnselectAllSelectedItemsSilently();
        return true;
    }

    protected override void Select(AssetSelectionItemModel itemModel)
    {
        // Entered first, so that whoever hears of the change already finds the entry in
        // SelectedModels. Unselect likewise removes it first.
        AddItem(itemModel);
        itemModel.SetIsSelected(true, silent: false);
    }

    protected override void Unselect(AssetSelectionItemModel itemModel)
    {
        UnselectSelectedItem(itemModel);
        itemModel.SetIsSelected(false, silent: false);
    }
}

/// <summary>Adds and removes entries within a range.</summary>
public sealed class MultipleItemAssetSelectionHandler(int minSelectedItemsAmount, int maxSelectedItemsAmount, bool canRefreshSelection)
    : BaseAssetSelectionHandler(minSelectedItemsAmount, maxSelectedItemsAmount, canRefreshSelection)
{
    /// <summary>
    /// Nothing is displaced: with a maximum of 3 a third asset is accepted and a fourth refused.
    /// </summary>
    protected override bool TryMakeRoom() => SelectedAssetCount < MaxSelectedItemsAmount;

    protected override void Select(AssetSelectionItemModel itemModel)
    {
        // Unlike in the single handler, the entry changes before the list, so its listeners still
        // see the former selection. Unselect keeps the same order.
        itemModel.SetIsSelected(true, silent: false);
        AddItem(itemModel);
    }

    protected override void Unselect(AssetSelectionItemModel itemModel)
    {
        itemModel.SetIsSelected(false, silent: false);
        UnselectSelectedItem(itemModel);
    }
}
