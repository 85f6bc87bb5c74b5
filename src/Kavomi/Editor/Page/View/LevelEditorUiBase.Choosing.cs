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

    /// <param name="genderId">Of the character that will probably be dressed; its outfits are fetched ahead.</param>
    /// <param name="allowCreation">Whether new ones can be made.</param>
    protected void SetupOutfits(long genderId, bool allowCreation)
    {
        SetupOutfits(allowCreation);
        _ = OutfitAssetSelector!.OfferFor([genderId]);
    }

    protected void ReloadOutfits()
    {
        SetupOutfits(OutfitAssetSelector!.ShouldShowCreateNewOutfitPanel());
        _ = OfferOutfits();
    }

    /// <summary>Those that fit whoever is chosen.</summary>
    protected Task<bool> OfferOutfits()
    {
        var actors = LevelManager.GetRequiredTargetEvent().SelectActors(LevelManager.EditingCharacterSequenceNumber);
        return OutfitAssetSelector!.OfferFor([.. actors.Select(actor => actor.Character.GenderId).Distinct()]);
    }

    protected void HideAssetLoadingSnackBar() => SnackBarHelper.HideSnackBar(SnackBarType.AssetLoading);

    private void SetupOutfits(bool allowCreation)
    {
        OutfitAssetSelector = new OutfitAssetSelector("Outfit", allowCreation) { Fetch = FetchOutfits };
        OutfitAssetSelector.OnSelectedItemChangedEvent += OnOutfitSelected;
    }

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
        var hasLists = await OfferOutfits();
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

    /// <summary>Favourites first, then what was worn lately.</summary>
    private async Task<OutfitShortInfo[]?> FetchOutfits(long genderId)
    {
        const int MOST_OUTFITS = 500;

        var manual = await OutfitsManager.GetOutfitShortInfoList(MOST_OUTFITS, skip: 0, SaveOutfitMethod.Manual, genderId);
        var automatic = await OutfitsManager.GetOutfitShortInfoList(MOST_OUTFITS, skip: 0, SaveOutfitMethod.Automatic, genderId);
        return manual is null || automatic is null ? null : [.. manual, .. automatic];
    }
}
