/*
 * Two selectors that belong together: one pages the camera filters, the other lists the variants
 * of a single filter. Both take their selection from the event. The variant selector gathers the
 * variants of many filters in AllItems and shows those whose parent is _currentCameraFilterId, so
 * changing that id through SetCurrentCameraFilterId also refills the grid.
 */
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>The camera filters; a second tap takes the filter off.</summary>
public class CameraFilterAssetSelector(PaginatedAssetSelectorParameters<CameraFilterPaginationLoader, CameraFilterInfo> parameters)
    : PaginatedAssetSelectorModel<CameraFilterPaginationLoader, CameraFilterInfo>(
        parameters, new SingleItemAssetSelectionHandler(0, canRefreshSelection: false))
{
    public override DbModelType AssetType => DbModelType.CameraFilter;

    public override void SetSelectedItemsAsInEvent(
        ILevelManager levelManager, Event? @event, IDataFetcher? dataFetcher = null, bool silent = false)
    {
        var filter = @event?.GetCameraFilter();
        SelectEventAsset(filter?.Id, filter?.CameraFilterCategoryId, filter is null ? null : dataFetcher?.ItemFor(filter), silent);
    }

    /// <summary>
    /// Two nulls are equal here: an event without a filter matches an empty selection.
    /// </summary>
    public override bool AreSelectedItemsAsInEvent(ILevelManager levelManager, Event @event) =>
        SelectedItem?.ItemId == @event.GetCameraFilter()?.Id;
}

/// <summary>The variants of the chosen camera filter.</summary>
public class CameraFilterVariantAssetSelector(string displayName)
    : AssetSelectorModel(displayName, new SingleItemAssetSelectionHandler(0, canRefreshSelection: true))
{
    private long _currentCameraFilterId;

    public override DbModelType AssetType => DbModelType.CameraFilterVariant;

    public void SetCurrentCameraFilterId(long cameraFilterId)
    {
        // Has to be set before the grid is filled, because GetItemsToShow filters by it.
        _currentCameraFilterId = cameraFilterId;
        GridSpawnerModel.SetItems(GetItemsToShow());
        UnlockItems();
    }

    /// <summary>
    /// Clears the grid and the selection but keeps the entries and the filter id, so
    /// SetCurrentCameraFilterId can show the variants again without loading them.
    /// </summary>
    public void ShowNoItems()
    {
        GridSpawnerModel.SetItems([]);
        AssetSelectionHandler.UnselectAllSelectedItems();
    }

    public override List<AssetSelectionItemModel> GetItemsToShow()
    {
        // An entry can have a different index in each list it appears in, so the order is read
        // under this filter's own key.
        var key = PaginationLoaderHelpers.CameraFilterKey(_currentCameraFilterId);
        return [.. AllItems.Where(item => item.ParentAssetId == _currentCameraFilterId).OrderBy(item => item.IndexIn(key))];
    }

    public override void SetSelectedItemsAsInEvent(
        ILevelManager levelManager, Event? @event, IDataFetcher? dataFetcher = null, bool silent = false)
    {
        var filter = @event?.GetCameraFilter();
        // The variants are added first, so that the grid filled next contains them and
        // ReplaceSelection finds the event's variant among the entries.
        if (filter is not null && dataFetcher is not null) AddVariantsOf(filter, dataFetcher);
        // -1 stands for no filter.
        SetCurrentCameraFilterId(filter?.Id ?? -1);
        ReplaceSelection(filter is null ? null : @event!.GetCameraFilterVariant()?.Id, silent);
    }

    /// <summary>
    /// Unlike the filter's own check, this is false whenever nothing is selected, even if the event
    /// has no variant.
    /// </summary>
    public override bool AreSelectedItemsAsInEvent(ILevelManager levelManager, Event @event) =>
        SelectedItem is { } item && item.ItemId == @event.GetCameraFilterVariant()?.Id;

    /// <summary>A variant comes with its filter's page and with the event, under different categories.</summary>
    protected override bool IsSameEntry(AssetSelectionItemModel known, AssetSelectionItemModel item) => known.ItemId == item.ItemId;

    private void AddVariantsOf(CameraFilterInfo filter, IDataFetcher dataFetcher)
    {
        var categoryId = filter.CameraFilterCategoryId;
        var categoryName = CatalogueItems.NameOf(dataFetcher.MetadataStartPack?.CameraFilterCategories, categoryId);
        // If variant 31 is already listed and the filter brings 31 and 32, AddItems makes a new
        // entry for 32 alone and updates the one for 31. The index is the variant's place in the
        // filter's own list.
        AddItems(filter.CameraFilterVariants.Select((variant, index) =>
            new AssetSelectionCameraFilterVariantModel(index, CatalogueItems.RESOLUTION, variant, categoryId, filter, categoryName)));
    }
}
