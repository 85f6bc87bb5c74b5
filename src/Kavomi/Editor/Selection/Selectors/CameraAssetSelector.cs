/*
 * Offers the camera animation templates of the metadata's categories, cut down to those in
 * templates. DownloadInitialPage fills the whole list at once from data in memory, and
 * SetSelectedItemsAsInEvent then marks the event's template, adding an entry for it if the list
 * has none, even when templates leaves it out.
 */
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>The camera moves that this editor may use.</summary>
public class CameraAssetSelector(
    string displayName, ICategory[] categories, MetadataStartPack metadata, CameraAnimationTemplate[] templates)
    : MainAssetSelectorModel(displayName, new SingleItemAssetSelectionHandler(1, canRefreshSelection: true), categories)
{
    public override DbModelType AssetType => DbModelType.CameraAnimation;

    /// <summary>
    /// A template that stands in two categories yields two pairs, and a category without templates
    /// yields none.
    /// </summary>
    private IEnumerable<(CameraCategory Category, CameraAnimationTemplate Template)> CatalogueMoves =>
        metadata.CameraCategories.SelectMany(category => category.CameraAnimationTemplates ?? [], (category, move) => (category, move));

    public override Task DownloadInitialPage(long categoryId, bool force = false, CancellationToken token = default)
    {
        // Distinct removes repeated pairs only; a template keeps one entry for each of its
        // categories. The index counts through all categories in sort order.
        var allowed = CatalogueMoves.Distinct().Where(move => templates.Contains(move.Template)).OrderBy(move => move.Template.SortOrder);
        AddItems(
            allowed.Select((move, index) =>
                new AssetSelectionCameraModel(index, CatalogueItems.RESOLUTION, move.Template, move.Category.Name, move.Category.Id)),
            initial: true);
        return Task.CompletedTask;
    }

    public override void SetSelectedItemsAsInEvent(
        ILevelManager levelManager, Event? @event, IDataFetcher? dataFetcher = null, bool silent = false)
    {
        // An event without a camera controller falls back to the first entry, so the id is null
        // only while the list is empty.
        var templateId = @event?.GetCameraController()?.CameraAnimationTemplateId ?? AllItems.FirstOrDefault()?.ItemId;
        var isMissing = !AllItems.Exists(item => item.ItemId == templateId);
        // If no move matches, FirstOrDefault gives a pair of nulls, which the pattern refuses. The
        // entry has to be added before ReplaceSelection, which would otherwise leave the id
        // waiting for it.
        if (isMissing && CatalogueMoves.FirstOrDefault(move => move.Template.Id == templateId) is ({ } category, { } template))
            AddItems([new AssetSelectionCameraModel(CatalogueItems.RESOLUTION, template, category.Name, category.Id)]);
        ReplaceSelection(templateId, silent);
    }

    public override bool AreSelectedItemsAsInEvent(ILevelManager levelManager, Event @event) =>
        SelectedItem is { } item && item.ItemId == @event.GetCameraController()?.CameraAnimationTemplateId;
}
