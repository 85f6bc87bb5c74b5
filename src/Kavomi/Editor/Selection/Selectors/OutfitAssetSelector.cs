/*
 * Offers outfits from lists that are fetched by gender and then kept. OfferFor takes the genders,
 * empties the selector and starts AddOutfits, whose task stays in _filling. DownloadInitialPage
 * and IsEndOfScroll work from that same task, so opening the panel asks again only after a run
 * that failed. The handler's minimum of 0 lets a second tap take the outfit off.
 */
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common.Abstract.Tabs;
using UIManaging.Localization;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>The user's favourite and recent outfits, as far as they fit those who are to be dressed.</summary>
public class OutfitAssetSelector(string displayName, bool shouldShowCreateNewOutfitButton)
    : MainAssetSelectorModel(displayName, new SingleItemAssetSelectionHandler(0, canRefreshSelection: false), [])
{
    private const Resolution THUMBNAIL_RESOLUTION = Resolution._128x128;

    /// <summary>
    /// A list that came, even an empty one, is kept. A null answer is not stored, so the next run
    /// asks for that gender again.
    /// </summary>
    private readonly Dictionary<long, OutfitShortInfo[]> _outfitsByGender = [];
    private long[] _genderIds = [];
    /// <summary>
    /// Starts as done, so that nothing is fetched until OfferFor has named genders.
    /// </summary>
    private Task<bool> _filling = Task.FromResult(true);

    /// <summary>Asks for the outfits that fit a gender, in their order. Null when they could not be had.</summary>
    public Func<long, Task<OutfitShortInfo[]?>> Fetch { get; init; } = _ => Task.FromResult<OutfitShortInfo[]?>([]);

    public override DbModelType AssetType => DbModelType.Outfit;

    public override string NoAvailableAssetsMessage => Localization.OutfitSearchEmptyPlaceholder;

    /// <summary>Also while the panel is open. Asks again for lists that did not come.</summary>
    /// <returns>False when they could not be had.</returns>
    public Task<bool> OfferFor(long[] genderIds)
    {
        if (genderIds.SequenceEqual(_genderIds)) return Fill();

        SetSelectedItems();
        AllItems.Clear();
        GridSpawnerModel.SetItems([]);
        // Set before AddOutfits starts, which compares its own array with this field to learn
        // whether it is still wanted.
        _genderIds = genderIds;
        _filling = AddOutfits(genderIds);
        ReportChangeByCode();
        return _filling;
    }

    public override Task DownloadInitialPage(long categoryId, bool force = false, CancellationToken token = default) => Fill();

    public override bool IsEndOfScroll(long categoryId) => _filling is { IsCompletedSuccessfully: true, Result: true };

    public override bool IsSearchable() => false;

    public override bool ShouldShowCreateNewOutfitPanel() => shouldShowCreateNewOutfitButton;

    public override void SetSelectedItemsAsInEvent(
        ILevelManager levelManager, Event? @event, IDataFetcher? dataFetcher = null, bool silent = false)
    {
        var edited = levelManager.EditingCharacterSequenceNumber;
        // With a negative number no single character is being edited, and an outfit is marked only
        // if the characters share it.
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

    /// <summary>
    /// A running task is handed out as it is; one that ended with false, an exception or a
    /// cancellation is replaced by a new run.
    /// </summary>
    private Task<bool> Fill() => _filling is { IsCompleted: true } and not { IsCompletedSuccessfully: true, Result: true }
        ? _filling = AddOutfits(_genderIds)
        : _filling;

    private async Task<bool> AddOutfits(long[] genderIds)
    {
        foreach (var genderId in genderIds.Except(_outfitsByGender.Keys).ToArray())
        {
            if (await Fetch(genderId) is { } outfits) _outfitsByGender[genderId] = outfits;
        }

        // Compares references: a later OfferFor has put another array in the field, so this run
        // adds nothing and passes on the newer one's result.
        if (genderIds != _genderIds) return await _filling;
        if (!genderIds.All(_outfitsByGender.ContainsKey)) return false;

        // The genders' order decides, and an outfit that fits several stays at its first place:
        // lists 5, 7 and 7, 9 give 5, 7, 9 with the indices 0, 1, 2.
        var offered = genderIds.SelectMany(genderId => _outfitsByGender[genderId]).DistinctBy(outfit => outfit.Id);
        AddItems(offered.Select((outfit, index) => new AssetSelectionOutfitModel(index, THUMBNAIL_RESOLUTION, outfit)), initial: true);
        return true;
    }

    /// <summary>
    /// Needs at least two ids, all equal: 4, 4 gives 4, while 4, 7 gives null.
    /// </summary>
    private static long? GetSharedOutfitId(Event? @event) =>
        @event?.GetOutfitIds() is [var first, _, ..] ids && ids.All(id => id == first) ? first : null;
}
