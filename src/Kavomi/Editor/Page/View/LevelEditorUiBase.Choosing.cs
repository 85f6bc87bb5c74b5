using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor.Selection;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor;

// Opens the selector of each asset button.
public abstract partial class LevelEditorUiBase
{
    [Inject] protected SnackBarHelper SnackBarHelper = null!;

    [Inject] private LevelEditorAssetSelectorLocalization _selectorTexts = null!;

    private long _outfitGenderId;
    private Task<bool>? _outfitsLoaded;

    /// <summary>A panel that has waited for its items opens only if this is still the same.</summary>
    protected abstract Enum PageState { get; }

    protected abstract void ShowPanel(AssetSelectorsHolder holder, bool isPurchasable = false);

    /// <summary>Another place has come, with a camera of its own.</summary>
    protected abstract void OnSetLocationShown();

    protected void SubscribeToAssetButtons()
    {
        PageModel.BodyAnimationsButtonClicked += ShowBodyAnimations;
        PageModel.VfxButtonClicked += () => ShowPanel(new AssetSelectorsHolder([VFXAssetSelector!]), isPurchasable: true);
        PageModel.SetLocationsButtonClicked += ShowSetLocations;
        PageModel.CameraFilterClicked += () => ShowPanel(CameraFiltersHolder!, isPurchasable: true);
        PageModel.CameraButtonClicked += () => ShowPanel(new AssetCameraSelectorsHolder([CameraAssetSelector!]));
        PageModel.VoiceButtonClicked += () => ShowPanel(new AssetSelectorsHolder([VoiceFilterAssetSelector!]));
        PageModel.OutfitPanelOpened += ShowOutfits;
    }

    protected void SetupOutfits(long genderId, bool allowCreation)
    {
        OutfitAssetSelector = new OutfitAssetSelector("Outfit", allowCreation);
        OutfitAssetSelector.OnSelectedItemChangedEvent += OnOutfitSelected;
        _outfitsLoaded = LoadOutfits(OutfitAssetSelector, _outfitGenderId = genderId);
    }

    protected void ReloadOutfits() => SetupOutfits(_outfitGenderId, OutfitAssetSelector!.ShouldShowCreateNewOutfitPanel());

    protected void HideAssetLoadingSnackBar() => SnackBarHelper.HideSnackBar(SnackBarType.AssetLoading);

    private void ShowBodyAnimations()
    {
        DisableNotSuitableCategoriesForTargetSpawnPoint();
        ShowPanel(new BodyAnimationAssetSelectionHolder([BodyAnimationsAssetSelector!]), isPurchasable: true);
    }

    private void ShowSetLocations() => ShowPanel(new SetLocationAssetSelectionHolder([SetLocationAssetSelector!]), isPurchasable: true);

    /// <summary>Waits for the lists, and asks again for those that did not come.</summary>
    private async void ShowOutfits()
    {
        var (selector, state) = (OutfitAssetSelector!, PageState);
        var hasLists = await _outfitsLoaded! || await (_outfitsLoaded = LoadOutfits(selector, _outfitGenderId));
        var isStillWanted = !IsDestroyed && selector == OutfitAssetSelector && state.Equals(PageState);
        if (!isStillWanted) return;

        if (!hasLists)
        {
            SnackBarHelper.ShowFailSnackBar(_selectorTexts.LoadingFailed);
            return;
        }

        RefreshSelectedOutfit(LevelManager.GetRequiredTargetEvent(), silent: true);
        ShowPanel(new AssetSelectorsHolder([selector]));
    }

    /// <summary>Fills the outfit selector: favourites first, then what was worn lately. False when the lists could not be had.</summary>
    private async Task<bool> LoadOutfits(OutfitAssetSelector selector, long genderId)
    {
        const int MOST_OUTFITS = 500;

        var manual = await OutfitsManager.GetOutfitShortInfoList(MOST_OUTFITS, skip: 0, SaveOutfitMethod.Manual, genderId);
        var automatic = await OutfitsManager.GetOutfitShortInfoList(MOST_OUTFITS, skip: 0, SaveOutfitMethod.Automatic, genderId);
        if (manual is null || automatic is null) return false;

        var items = manual.Concat(automatic).Select((outfit, index) => new AssetSelectionOutfitModel(index, THUMBNAIL_RESOLUTION, outfit));
        selector.AddItems(items, initial: true);
        return true;
    }
}
