using Extensions;
using Modules.Amplitude;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor.Selection;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor;

// Opens the selector of each asset button, and applies what is chosen in it.
public abstract partial class LevelEditorUiBase
{
    [Inject] protected SnackBarHelper SnackBarHelper = null!;

    [Inject] private ICameraSystem _cameraSystem = null!;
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

    protected void OnBodyAnimationSelected(AssetSelectionItemModel item)
    {
        if (item is not { IsSelected: true, RepresentedObject: BodyAnimationInfo animation }) return;

        var timer = new LoadTimer();
        LevelManager.ChangeBodyAnimation(animation, () =>
        {
            RecenterLiveCamera();
            AmplitudeAssetEventLogger.LogSelectedBodyAnimationAmplitudeEvent(item.ItemId, timer.Seconds);
            DeselectVfxWithOwnAnimation();
        });
    }

    protected void OnSpawnPointSelected(AssetSelectionItemModel item)
    {
        if (!item.IsSelected) return;

        AmplitudeAssetEventLogger.LogSelectedSpawnPositionAmplitudeEvent(item.ItemId);
        var locations = SetLocationAssetSelector!;
        if (locations.SelectedItem?.ItemId != item.ParentAssetId)
        {
            locations.AssetSelectionHandler.ChangeItemSelection(
                locations.Models.FirstOrDefault(place => place.ItemId == item.ParentAssetId), true);
            return;
        }

        var setLocation = LevelManager.TargetEvent.GetSetLocation();
        if (setLocation.Id == item.ParentAssetId && setLocation.GetSpawnPositions().Find(spot => spot.Id == item.ItemId) is { } position)
            LevelManager.ChangeCharacterSpawnPosition(position, allowChangingAnimations: true);
    }

    protected void OnVoiceFilterSelected(AssetSelectionItemModel item)
    {
        if (item is not { IsSelected: true, RepresentedObject: VoiceFilterFullInfo filter }) return;

        LevelManager.Change(filter);
        PageModel.OnVoiceFilterClicked(filter);
        AmplitudeAssetEventLogger.LogSelectedVoiceFilterAmplitudeEvent(filter.Id);
    }

    protected void OnVfxSelected(AssetSelectionItemModel item)
    {
        if (item is not { IsSelected: true, RepresentedObject: VfxInfo vfx })
        {
            LevelManager.RemoveAllVfx();
            return;
        }

        VFXAssetSelector!.LockItems();
        if (vfx.BodyAnimationAndVfx is null)
        {
            ChangeVfx(vfx);
            return;
        }

        LevelManager.ChangeBodyAnimation(vfx.BodyAnimationAndVfx.BodyAnimation, () =>
        {
            RecenterLiveCamera();
            ChangeVfx(vfx);
        });
    }

    protected void OnSetLocationSelected(AssetSelectionItemModel item)
    {
        if (item is not { IsSelected: true, RepresentedObject: SetLocationFullInfo setLocation }) return;

        var timer = new LoadTimer();
        var spawnPoint = SpawnPositionAssetSelector!.SelectedItem;
        HideAssetLoadingSnackBar();
        SnackBarHelper.ShowAssetLoadingSnackBar(float.PositiveInfinity);
        LevelManager.ChangeSetLocation(
            setLocation,
            (_, otherChanges) => OnSetLocationApplied(item, otherChanges, timer),
            spawnPositionId: spawnPoint?.ParentAssetId == setLocation.Id ? spawnPoint.ItemId : null);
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
        var hasLists = await _outfitsLoaded! || await (_outfitsLoaded = LoadOutfits(selector, _outfitGenderId));
        var isStillWanted = !IsDestroyed && selector == OutfitAssetSelector && state.Equals(PageState);
        if (!isStillWanted) return;

        if (!hasLists)
        {
            SnackBarHelper.ShowFailSnackBar(_selectorTexts.LoadingFailed);
            return;
        }

        RefreshSelectedOutfit(LevelManager.TargetEvent, silent: true);
        ShowPanel(new AssetSelectorsHolder([selector]));
    }

    private void ChangeVfx(VfxInfo vfx) => LevelManager.Change(vfx, onCompleted: _ =>
    {
        AmplitudeAssetEventLogger.LogSelectedVfxAmplitudeEvent(vfx.Id);
        VFXAssetSelector!.UnlockItems();
    });

    private void OnSetLocationApplied(AssetSelectionItemModel item, DbModelType[] otherChanges, LoadTimer timer)
    {
        HideAssetLoadingSnackBar();
        SpawnPositionAssetSelector!.SetCurrentSetLocationId(item.ItemId);
        item.ApplyModel();
        SpawnPositionAssetSelector.SetSelectedItems([LevelManager.TargetEvent.CharacterSpawnPositionId], silent: true);
        OnSetLocationShown();
        AmplitudeAssetEventLogger.LogSelectedSetLocationAmplitudeEvent(item.ItemId, timer.Seconds);
        if (otherChanges.Contains(DbModelType.BodyAnimation)) DeselectVfxWithOwnAnimation();
    }

    /// <summary>Such an effect is made for its move, and goes with it.</summary>
    private void DeselectVfxWithOwnAnimation()
    {
        if (VFXAssetSelector?.SelectedItem is { RepresentedObject: VfxInfo { BodyAnimationAndVfx: not null } } item)
            item.SetIsSelected(false, silent: false);
    }

    private void RecenterLiveCamera()
    {
        if (!PageModel.IsPostRecordEditorOpened) _cameraSystem.RecenterFocus();
    }
}
