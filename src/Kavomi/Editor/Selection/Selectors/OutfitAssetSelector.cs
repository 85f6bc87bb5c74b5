using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Common.Abstract.Tabs;
using UIManaging.Localization;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>The user's favourite and recent outfits, which the editor page adds.</summary>
public class OutfitAssetSelector(string displayName, bool shouldShowCreateNewOutfitButton)
    : MainAssetSelectorModel(displayName, new SingleItemAssetSelectionHandler(0, canRefreshSelection: false), [])
{
    public override DbModelType AssetType => DbModelType.Outfit;

    public override string NoAvailableAssetsMessage => Localization.OutfitSearchEmptyPlaceholder;

    public override bool IsSearchable() => false;

    public override bool ShouldShowCreateNewOutfitPanel() => shouldShowCreateNewOutfitButton;

    public override void SetSelectedItemsAsInEvent(
        ILevelManager levelManager, Event? @event, IDataFetcher? dataFetcher = null, bool silent = false)
    {
        var edited = levelManager.EditingCharacterSequenceNumber;
        var outfitId = edited < 0 ? GetSharedOutfitId(@event) : @event?.GetCharacterControllerBySequenceNumber(edited)?.Outfit?.Id;
        ReplaceSelection(outfitId, silent);
    }

    public override bool AreSelectedItemsAsInEvent(ILevelManager levelManager, Event @event) =>
        SelectedItem?.ItemId == @event.GetCharacterControllerBySequenceNumber(levelManager.EditingCharacterSequenceNumber)?.OutfitId;

    protected override TabModel[] GetTabs()
    {
        var names = new UmaEditorCategoriesLocalization();
        return
        [
            new(AssetSelectionOutfitModel.FAVOURITE_CATEGORY, names.FavouriteOutfitsTab),
            new(AssetSelectionOutfitModel.RECENT_CATEGORY, names.RecentOutfitsTab),
        ];
    }

    private static long? GetSharedOutfitId(Event? @event) =>
        @event?.GetOutfitIds() is [var first, _, ..] ids && ids.All(id => id == first) ? first : null;
}
