using Extensions;
using Modules.Amplitude;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using UIManaging.Pages.LevelEditor.AssetButtons;
using UIManaging.Pages.LevelEditor.Selection;

namespace UIManaging.Pages.LevelEditor;

public sealed partial class LevelEditorPageUI
{
    [Inject] private ISetLocationSelectionFeatureControl _setLocationFeatureControl = null!;
    [Inject] private IVoiceFilterFeatureControl _voiceFilterFeatureControl = null!;
    [Inject] private IOutfitFeatureControl _outfitFeatureControl = null!;
    [Inject] private ICameraAnimationFeatureControl _cameraAnimationFeatureControl = null!;
    [Inject] private AudioSourceManager _audioSourceManager = null!;

    private long _outfitGenderId;
    private Task<bool>? _outfitsLoaded;

    protected override ICategory[] GetBodyAnimationCategories() =>
        Narrow(GetAllBodyAnimationCategories(), _args.Settings?.BodyAnimationSettings?.Categories);

    private void SubscribeToAssetButtons()
    {
        _pageModel.BodyAnimationsButtonClicked += ShowBodyAnimations;
        _pageModel.VfxButtonClicked += () => ShowPanel(new AssetSelectorsHolder([VFXAssetSelector!]), isPurchasable: true);
        _pageModel.SetLocationsButtonClicked += ShowSetLocations;
        _pageModel.CameraFilterClicked += () => ShowPanel(CameraFiltersHolder!, isPurchasable: true);
        _pageModel.CameraButtonClicked += () => ShowPanel(new AssetCameraSelectorsHolder([CameraAssetSelector!]));
        _pageModel.VoiceButtonClicked += () => ShowPanel(new AssetSelectorsHolder([VoiceFilterAssetSelector!]));
        _pageModel.OutfitPanelOpened += ShowOutfits;
        _charactersControlPanel.OpenCharactersViewButtonClicked += () =>
            _charactersUIManager.DisplayTargetCharactersUiHandlerView(CharacterUIHandlerType.AddCharacters, Universe.Id);
        _charactersUIManager.OnDisplayCharacterSelector += holder => ShowPanel(holder);
        _assetSelectionViewManager.Closed += () => _pageModel.ClosePanel(_assetSelectionViewManager);
    }

    private void SetupSelectors(long genderId)
    {
        var cameraTemplates = _cameraAnimationFeatureControl.AllowToUseAllTemplates ? [] : GetCameraTemplates(_cameraAnimationFeatureControl.TemplateIds);
        SetupCameraAnimationsView(cameraTemplates.Length > 0 ? cameraTemplates : GetAllCameraTemplates());
        var resetButton = GetComponentInChildren<CameraResetButton>(includeInactive: true)!;
        resetButton.Setup(_isNewLevel);
        resetButton.SetAssetSelectionManagerCameraModel(CameraAssetSelector!);

        VoiceFilterAssetSelector = new VoiceFilterAssetSelector(
            "Voice filters", GetVoiceFilterCategories(), MetaData, _audioSourceManager, () => _voiceFilterFeatureControl.IsFeatureEnabled);
        VoiceFilterAssetSelector.OnSelectedItemChangedEvent += OnVoiceFilterSelected;

        OutfitAssetSelector = new OutfitAssetSelector("Outfit", _outfitFeatureControl.CreationOutfitAllowed);
        OutfitAssetSelector.OnSelectedItemChangedEvent += OnOutfitSelected;
        _outfitsLoaded = LoadOutfits(OutfitAssetSelector, _outfitGenderId = genderId);

        SetupVfxView(OnVfxSelected, _args.TaskId, _args.Settings?.VfxSettings?.Categories);
        SetupBodyAnimationsView(OnBodyAnimationSelected, taskId: _args.TaskId);
        SetupSpawnPointsView(OnSpawnPointSelected);
        SetupSetLocations(
            OnSetLocationSelected, _setLocationFeatureControl.AllowPhoto, _setLocationFeatureControl.AllowVideo,
            _args.TaskId, _args.Settings?.SetLocationSettings?.Categories);
        SetupCameraFiltersVariants(OnCameraFilterVariantSelected);
        SetupCameraFilters(OnCameraFilterAssetSelected);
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
        var (selector, state) = (OutfitAssetSelector!, _pageModel.EditorState);
        var hasLists = await _outfitsLoaded! || await (_outfitsLoaded = LoadOutfits(selector, _outfitGenderId));
        var isStillWanted = !IsDestroyed && selector == OutfitAssetSelector && state == _pageModel.EditorState;
        if (!hasLists || !isStillWanted) return;

        RefreshSelectedOutfit(LevelManager.TargetEvent, silent: true);
        ShowPanel(new AssetSelectorsHolder([selector]));
    }

    private void ShowPanel(AssetSelectorsHolder holder, bool isPurchasable = false)
    {
        var state = isPurchasable ? LevelEditorState.PurchasableAssetSelection : LevelEditorState.AssetSelection;
        _pageModel.OpenPanel(_assetSelectionViewManager, state);
        _assetSelectionViewManager.SetActive(true);
        _assetSelectionViewManager.Initialize(holder);
    }

    private void OnBodyAnimationSelected(AssetSelectionItemModel item)
    {
        if (item is not { IsSelected: true, RepresentedObject: BodyAnimationInfo animation }) return;

        var timer = new LoadTimer();
        LevelManager.ChangeBodyAnimation(animation, () =>
        {
            _cameraSystem.RecenterFocus();
            AmplitudeAssetEventLogger.LogSelectedBodyAnimationAmplitudeEvent(item.ItemId, timer.Seconds);
            DeselectVfxWithOwnAnimation();
        });
    }

    private void OnSpawnPointSelected(AssetSelectionItemModel item)
    {
        if (!item.IsSelected) return;

        AmplitudeAssetEventLogger.LogSelectedSpawnPositionAmplitudeEvent(item.ItemId);
        var locations = SetLocationAssetSelector!;
        if (locations.SelectedItem?.ItemId != item.ParentAssetId)
        {
            locations.AssetSelectionHandler.ChangeItemSelection(locations.Models.FirstOrDefault(place => place.ItemId == item.ParentAssetId), true);
            return;
        }

        var setLocation = LevelManager.TargetEvent.GetSetLocation();
        if (setLocation.Id == item.ParentAssetId && setLocation.GetSpawnPositions().Find(spot => spot.Id == item.ItemId) is { } position)
            LevelManager.ChangeCharacterSpawnPosition(position, allowChangingAnimations: true);
    }

    private void OnVoiceFilterSelected(AssetSelectionItemModel item)
    {
        if (item is not { IsSelected: true, RepresentedObject: VoiceFilterFullInfo filter }) return;

        LevelManager.Change(filter);
        _pageModel.OnVoiceFilterClicked(filter);
        AmplitudeAssetEventLogger.LogSelectedVoiceFilterAmplitudeEvent(filter.Id);
    }

    private void OnVfxSelected(AssetSelectionItemModel item)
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
            _cameraSystem.RecenterFocus();
            ChangeVfx(vfx);
        });
    }

    private void ChangeVfx(VfxInfo vfx) => LevelManager.Change(vfx, onCompleted: _ =>
    {
        AmplitudeAssetEventLogger.LogSelectedVfxAmplitudeEvent(vfx.Id);
        VFXAssetSelector!.UnlockItems();
    });

    private void OnSetLocationSelected(AssetSelectionItemModel item)
    {
        if (item is not { IsSelected: true, RepresentedObject: SetLocationFullInfo setLocation }) return;

        var timer = new LoadTimer();
        var spawnPoint = SpawnPositionAssetSelector!.SelectedItem;
        HideAssetLoadingSnackBar();
        _snackBarHelper.ShowAssetLoadingSnackBar(float.PositiveInfinity);
        LevelManager.ChangeSetLocation(
            setLocation,
            (_, otherChanges) => OnSetLocationApplied(item, otherChanges, timer),
            spawnPositionId: spawnPoint?.ParentAssetId == setLocation.Id ? spawnPoint.ItemId : null);
    }

    private void OnSetLocationApplied(AssetSelectionItemModel item, DbModelType[] otherChanges, LoadTimer timer)
    {
        HideAssetLoadingSnackBar();
        SpawnPositionAssetSelector!.SetCurrentSetLocationId(item.ItemId);
        item.ApplyModel();
        SpawnPositionAssetSelector.SetSelectedItems([LevelManager.TargetEvent.CharacterSpawnPositionId], silent: true);
        SetRenderTexture();
        AmplitudeAssetEventLogger.LogSelectedSetLocationAmplitudeEvent(item.ItemId, timer.Seconds);
        if (otherChanges.Contains(DbModelType.BodyAnimation)) DeselectVfxWithOwnAnimation();
    }

    /// <summary>Such an effect is made for its move, and goes with it.</summary>
    private void DeselectVfxWithOwnAnimation()
    {
        if (VFXAssetSelector!.SelectedItem is { RepresentedObject: VfxInfo { BodyAnimationAndVfx: not null } } item)
            item.SetIsSelected(false, silent: false);
    }
}
