/*
 * Selects a set location and, in a second selector, one of its spawn positions. Locations are
 * paged and use the base class's selection for events. The positions of all known locations lie
 * together in AllItems, and _currentSetLocationId decides which of them are shown, so it has to be
 * set whenever the location changes. Both handlers have a minimum of 1: a choice can be replaced
 * by a tap but not taken off.
 */
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common.Abstract.Tabs;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>The set locations.</summary>
public class SetLocationAssetSelector(
    PaginatedAssetSelectorParameters<SetLocationPaginationLoader, SetLocationFullInfo> parameters, bool allowPhoto, bool allowVideo)
    : PaginatedAssetSelectorModel<SetLocationPaginationLoader, SetLocationFullInfo>(
        parameters, new SingleItemAssetSelectionHandler(1, canRefreshSelection: false))
{
    /// <summary>
    /// Compared exactly with the category's name, so upper and lower case count.
    /// </summary>
    private const string RECOMMENDED_CATEGORY_NAME = "Recommended";

    public override DbModelType AssetType => DbModelType.SetLocation;

    public override bool ShouldShowRevertButton() => false;

    /// <summary>
    /// The selector and the location must allow the same kind: if only photos are allowed here and
    /// the location takes only videos, there is no panel.
    /// </summary>
    public override bool ShouldShowUploadingPanel(SetLocationFullInfo? setLocation) =>
        setLocation is not null && (allowPhoto && setLocation.AllowPhoto || allowVideo && setLocation.AllowVideo);

    public override bool ShouldShowTimeOfDayJogWheel(ISetLocationAsset? setLocation) => setLocation?.DayNightController != null;

    public override void SetSelectedItemsAsInEvent(
        ILevelManager levelManager, Event? @event, IDataFetcher? dataFetcher = null, bool silent = false)
    {
        var location = @event?.GetSetLocationController()?.SetLocation;
        // Without a location the id is null and no entry is made; without a data fetcher the id is
        // selected among the entries already there.
        SelectEventAsset(location?.Id, location?.CategoryId, location is null ? null : dataFetcher?.ItemFor(location), silent);
    }

    public override bool AreSelectedItemsAsInEvent(ILevelManager levelManager, Event @event) =>
        SelectedItem?.ItemId == @event.GetSetLocationId();

    public override void SetTabToSelection(bool allowAutoSwitchToRecommended)
    {
        // A category with this name takes precedence over the selection, and the flag is then
        // ignored. Only without one does the base class choose the tab.
        var recommended = Array.Find(Categories, category => category.Name == RECOMMENDED_CATEGORY_NAME);
        if (recommended is null) base.SetTabToSelection(allowAutoSwitchToRecommended);
        else TabsManagerArgs.SetSelectedTabIndex((int)recommended.Id);
    }
}

/// <summary>The spawn positions of the chosen set location.</summary>
public class SpawnPositionAssetSelector(string displayName)
    : AssetSelectorModel(displayName, new SingleItemAssetSelectionHandler(1, canRefreshSelection: false))
{
    private long _currentSetLocationId;

    public override DbModelType AssetType => DbModelType.CharacterSpawnPosition;

    public void SetCurrentSetLocationId(long setLocationId)
    {
        // The grid is rebuilt only when the id changes; entries that are added for the same
        // location do not reach it from here.
        if (_currentSetLocationId == setLocationId) return;

        _currentSetLocationId = setLocationId;
        GridSpawnerModel.SetItems(GetItemsToShow());
    }

    public override List<AssetSelectionItemModel> GetItemsToShow()
    {
        // The order is that of the location's own key, as an entry may hold other positions under
        // other keys.
        var key = PaginationLoaderHelpers.SetLocationKey(_currentSetLocationId);
        return [.. AllItems.Where(IsOffered).OrderBy(item => item.IndexIn(key))];
    }

    public override void SetSelectedItemsAsInEvent(
        ILevelManager levelManager, Event? @event, IDataFetcher? dataFetcher = null, bool silent = false)
    {
        // Without a location the selection and the grid stay as they are.
        if (@event?.GetSetLocationController()?.SetLocation is not { } location) return;

        if (dataFetcher is not null)
        {
            // Added before the location is set, because SetCurrentSetLocationId fills the grid
            // from the entries known at that moment. The index is the place among the location's
            // positions, from 0.
            AddItems(location.GetSpawnPositions().Select((position, index) => new AssetSelectionSpawnPositionModel(
                index, CatalogueItems.RESOLUTION, position, location.CategoryId, location.Id, location.Name)));
        }

        SetCurrentSetLocationId(location.Id);
        ReplaceSelection(@event.CharacterSpawnPositionId, silent);
    }

    public override bool AreSelectedItemsAsInEvent(ILevelManager levelManager, Event @event) =>
        SelectedItem?.ItemId == @event.CharacterSpawnPositionId;

    /// <summary>A position comes with its location's page and with the event, under different categories.</summary>
    protected override bool IsSameEntry(AssetSelectionItemModel known, AssetSelectionItemModel item) =>
        known.ItemId == item.ItemId && known.ParentAssetId == item.ParentAssetId;

    /// <summary>
    /// Positions that are not available for selection stay among the entries but are never listed.
    /// </summary>
    private bool IsOffered(AssetSelectionItemModel item) =>
        item.ParentAssetId == _currentSetLocationId && item.RepresentedObject is CharacterSpawnPositionInfo { AvailableForSelection: true };
}
