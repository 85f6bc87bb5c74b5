/*
 * Pages through the effects with the base class's loaders and marks the one an event uses; a
 * handler minimum of 0 lets the selection be empty.
 */
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>The visual effects; a second tap takes the effect off.</summary>
public class VfxAssetSelector(PaginatedAssetSelectorParameters<VfxPaginationLoader, VfxInfo> parameters)
    : PaginatedAssetSelectorModel<VfxPaginationLoader, VfxInfo>(
        parameters, new SingleItemAssetSelectionHandler(0, canRefreshSelection: false))
{
    public override DbModelType AssetType => DbModelType.Vfx;

    public override void SetSelectedItemsAsInEvent(
        ILevelManager levelManager, Event? @event, IDataFetcher? dataFetcher = null, bool silent = false)
    {
        var vfx = @event?.GetVfx();
        // An event without an effect passes null for the id, the category and the entry, so
        // nothing new is added.
        SelectEventAsset(vfx?.Id, vfx?.VfxCategoryId, vfx is null ? null : dataFetcher?.ItemFor(vfx), silent);
    }

    /// <summary>
    /// Without a selected entry and without an effect both sides are null, which counts as equal.
    /// </summary>
    public override bool AreSelectedItemsAsInEvent(ILevelManager levelManager, Event @event) => SelectedItem?.ItemId == @event.GetVfx()?.Id;
}
