using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>
/// The entries of one kind of asset, and which of them are selected. The editor page applies what is chosen to the event.
/// </summary>
public abstract class AssetSelectorModel
{
    protected readonly List<AssetSelectionItemModel> AllItems = [];

    /// <summary>Selected by code before their page was loaded.</summary>
    private long[] _awaitedIds = [];

    /// <summary>Holds for entries that arrive meanwhile too.</summary>
    private bool _isLocked;

    protected AssetSelectorModel(string displayName, BaseAssetSelectionHandler assetSelectionHandler)
    {
        DisplayName = displayName;
        AssetSelectionHandler = assetSelectionHandler;
        assetSelectionHandler.SetAllItems(AllItems);
    }

    public event Action<AssetSelectionItemModel>? OnSelectedItemChangedByUserEvent;

    public event Action<AssetSelectionItemModel>? OnSelectedItemChangedEvent;

    /// <summary>Raised whenever an entry is set, silently or not, before the other events.</summary>
    public event Action<AssetSelectionItemModel>? OnSelectedItemSilentChangedEvent;

    public event Action? OnSelectionChangedByCodeEvent;

    /// <summary>Told the new entries, and whether they belong at the end.</summary>
    public event Action<AssetSelectionItemModel[], bool>? ItemsAdded;

    public string DisplayName { get; }

    public BaseAssetSelectionHandler AssetSelectionHandler { get; }

    public RecyclingScrollerGridSpawnerModel<AssetSelectionItemModel> GridSpawnerModel { get; } = new([]);

    public IReadOnlyList<AssetSelectionItemModel> Models => AllItems;

    /// <summary>The first of the selected entries.</summary>
    public AssetSelectionItemModel? SelectedItem => AssetSelectionHandler.SelectedModels.FirstOrDefault();

    public abstract DbModelType AssetType { get; }

    public virtual bool AwaitingData => false;

    /// <summary>With a data fetcher the event's asset gets an entry even before its page is loaded.</summary>
    public virtual void SetSelectedItemsAsInEvent(
        ILevelManager levelManager, Event? @event, IDataFetcher? dataFetcher = null, bool silent = false)
    {
    }

    public virtual bool AreSelectedItemsAsInEvent(ILevelManager levelManager, Event @event) => true;

    public virtual List<AssetSelectionItemModel> GetItemsToShow() => AllItems;

    public virtual void SetSelectedItems(long[]? itemIds = null, long[]? categoryId = null, bool silent = false)
    {
        AssetSelectionHandler.UnselectAllSelectedItemsSilently();
        _awaitedIds = [];
        if (itemIds is null) return;

        var items = AllItems.FindAll(item => itemIds.Contains(item.ItemId));
        _awaitedIds = [.. itemIds.Except(items.Select(item => item.ItemId))];
        AssetSelectionHandler.SetSelectedItems(items);
        foreach (var item in items) item.SetIsSelected(true, silent);
        OnSelectionChangedByCodeEvent?.Invoke();
    }

    /// <summary>Entries that are there already only learn their places in further lists.</summary>
    public void AddItems(IEnumerable<AssetSelectionItemModel> itemsToAdd, bool initial = false, bool append = true)
    {
        var added = new List<AssetSelectionItemModel>();
        foreach (var item in itemsToAdd.ToArray())
        {
            var known = AllItems.Find(each => IsSameEntry(each, item));
            if (known is null) added.Add(Add(item));
            else if (known.IsProxy) known.UpdateProxy(item);
            else known.TakeIndicesOf(item);
        }

        if (!initial) ItemsAdded?.Invoke([.. added], append);
    }

    public void LockItems()
    {
        _isLocked = true;
        AllItems.ForEach(item => item.Lock());
    }

    public void UnlockItems()
    {
        _isLocked = false;
        AllItems.ForEach(item => item.Unlock());
    }

    public virtual bool ShouldShowSpawnFormationPanel() => false;

    public virtual bool ShouldShowUploadingPanel(SetLocationFullInfo? setLocation) => false;

    public virtual bool ShouldShowRevertButton() => true;

    public virtual bool ShouldShowCharactersSelectionPanel() => false;

    public virtual bool ShouldShowCharactersSwitchablePanel() => false;

    public virtual bool ShouldShowCreateNewOutfitPanel() => false;

    public virtual bool ShouldShowTimeOfDayJogWheel(ISetLocationAsset? setLocation) => false;

    public virtual bool IsSearchable() => true;

    public virtual void OnOpened() { }

    public virtual void OnClosed() { }

    protected virtual bool IsSameEntry(AssetSelectionItemModel known, AssetSelectionItemModel item) =>
        known.ItemId == item.ItemId && (known.IsProxy || known.CategoryId == item.CategoryId);

    protected virtual void OnIsSelectedChangedByUser(AssetSelectionItemModel itemModel)
    {
        _awaitedIds = [];
        AssetSelectionHandler.ChangeItemSelection(itemModel, !itemModel.IsSelected);
        OnSelectedItemChangedByUserEvent?.Invoke(itemModel);
    }

    protected void ReportChangeByCode() => OnSelectionChangedByCodeEvent?.Invoke();

    /// <summary>Selects one asset, or none. Unless silent, listeners hear that the former one goes.</summary>
    protected void ReplaceSelection(long? itemId, bool silent, long? categoryId = null)
    {
        if (!silent) AssetSelectionHandler.UnselectAllSelectedItems();
        SetSelectedItems(itemId is { } id ? [id] : null, categoryId is { } category ? [category] : null, silent);
    }

    private AssetSelectionItemModel Add(AssetSelectionItemModel item)
    {
        AllItems.Add(item);
        if (_isLocked) item.Lock();
        if (_awaitedIds.Contains(item.ItemId) || AssetSelectionHandler.IsItemAlreadySelected(item.ItemId, item.CategoryId))
        {
            AssetSelectionHandler.AddItem(item);
            item.SetIsSelected(true, silent: true);
        }

        item.OnIsSelectedChangedByUserEvent += OnIsSelectedChangedByUser;
        item.OnIsSelectedChangedEvent += OnItemSelectionChanged;
        item.OnIsSelectedChangedSilentEvent += changed => OnSelectedItemSilentChangedEvent?.Invoke(changed);
        return item;
    }

    /// <summary>The editor page also sets entries directly, past the handler.</summary>
    private void OnItemSelectionChanged(AssetSelectionItemModel item)
    {
        if (!item.IsSelected)
        {
            AssetSelectionHandler.UnselectSelectedItem(item);
            foreach (var twin in AssetSelectionHandler.SelectedModels.Where(other => other.ItemId == item.ItemId).ToArray())
            {
                // The same asset in another tab.
                AssetSelectionHandler.UnselectSelectedItem(twin);
                twin.SetIsSelected(false, silent: true);
            }
        }

        OnSelectedItemChangedEvent?.Invoke(item);
    }
}
