using Extensions;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelViewPort;
using Modules.PhotoBooth.Profile;
using Modules.ProfilePhotoEditing;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.LevelEditor.Selection;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.ProfilePhotoEditing;

public sealed class ProfilePhotoEditorAssetSelectionManager : AssetSelectionViewManager;

/// <summary>Frames what becomes the photo, and offers places and poses in the level editor's selectors.</summary>
public sealed class ProfilePhotoEditorPresenter : LevelEditorUiBase
{
    [Expected] private LevelViewPort _viewPort = null!;
    [Expected] private ProfilePhotoEditorAssetSelectionManager _assetSelectionViewManager = null!;
    [Expected] private SceneObject _controls = null!;
    [Expected] private SceneObject _profileMask = null!;
    [Expected] private SceneObject _backgroundMask = null!;
    [Expected] private Button _setLocationsButton = null!;
    [Expected] private Button _bodyAnimationsButton = null!;

    [Inject] private ProfilePhotoEditorPageModel _pageModel = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    protected override BaseEditorPageModel PageModel => _pageModel;

    private UploadingPanel UploadingPanel => GetComponentInChildren<UploadingPanel>(includeInactive: true)!;

    public void Initialize(ProfilePhotoType photoType)
    {
        SetupBodyAnimationsView(OnPoseChosen, ProfilePhotoEditor.BODY_ANIMATION_CATEGORY_ID, isPoses: true);
        SetupSpawnPointsView(OnPositionChosen);
        SetupSetLocations(OnPlaceChosen, allowPhoto: true, allowVideo: true, showMyAssetsCategory: false);
        SetupSelectedItems(LevelManager.TargetEvent, silent: true);
        RefreshSelectedBodyAnimation(LevelManager.TargetEvent, silent: true);
        _profileMask.SetActive(photoType == ProfilePhotoType.Profile);
        _backgroundMask.SetActive(photoType == ProfilePhotoType.Background);
        UploadingPanel.RefreshState(autoOpenGallery: false);
        _viewPort.Init();
        ShowScene();
    }

    protected override ICategory[] GetBodyAnimationCategories() =>
        [GetBodyAnimationCategory(ProfilePhotoEditor.BODY_ANIMATION_CATEGORY_ID)];

    protected override void OnCreated()
    {
        base.OnCreated();
        _setLocationsButton.OnClick += () => Open(SetLocationAssetSelector!);
        _bodyAnimationsButton.OnClick += () => Open(BodyAnimationsAssetSelector!);
        _assetSelectionViewManager.Closed += () => _controls.SetActive(true);
    }

    protected override void OnChangesSettled()
    {
        base.OnChangesSettled();
        _snackBarHelper.HideSnackBar(SnackBarType.AssetLoading);
    }

    private void ShowScene() => LevelManager.ApplyRenderTextureToSetLocationCamera(_viewPort.RenderTexture);

    private void Open(MainAssetSelectorModel selector)
    {
        selector.SetTabToSelection(allowAutoSwitchToRecommended: false);
        _controls.SetActive(false);
        _assetSelectionViewManager.SetActive(true);
        _assetSelectionViewManager.Initialize(new AssetSelectorsHolder([selector]));
    }

    private void OnPoseChosen(AssetSelectionItemModel item)
    {
        if (item is { IsSelected: true, RepresentedObject: BodyAnimationInfo pose }) LevelManager.ChangeBodyAnimation(pose, null);
    }

    private void OnPlaceChosen(AssetSelectionItemModel item)
    {
        if (item is not { IsSelected: true, RepresentedObject: SetLocationFullInfo place }) return;

        var position = SpawnPositionAssetSelector!.SelectedItem;
        _snackBarHelper.HideSnackBar(SnackBarType.AssetLoading);
        _snackBarHelper.ShowAssetLoadingSnackBar(float.PositiveInfinity);
        LevelManager.ChangeSetLocation(place, (asset, _) => OnPlaceChanged(item, asset),
            spawnPositionId: position?.ParentAssetId == place.Id ? position.ItemId : null, allowChangingAnimations: false);
    }

    private void OnPlaceChanged(AssetSelectionItemModel item, ISetLocationAsset place)
    {
        _snackBarHelper.HideSnackBar(SnackBarType.AssetLoading);
        if (IsDestroyed) return;

        SpawnPositionAssetSelector!.SetCurrentSetLocationId(item.ItemId);
        item.ApplyModel();
        SpawnPositionAssetSelector.SetSelectedItems([LevelManager.TargetEvent.CharacterSpawnPositionId], silent: true);
        UploadingPanel.OnSetLocationChanged(place);
        ShowScene();
    }

    /// <summary>A position in another place changes the place first.</summary>
    private void OnPositionChosen(AssetSelectionItemModel item)
    {
        if (!item.IsSelected) return;

        var (places, place) = (SetLocationAssetSelector!, LevelManager.TargetEvent.GetSetLocation());
        if (places.SelectedItem?.ItemId != item.ParentAssetId)
            places.AssetSelectionHandler.ChangeItemSelection(places.Models.FirstOrDefault(other => other.ItemId == item.ParentAssetId),
                true);
        else if (place.GetSpawnPositions().Find(spot => spot.Id == item.ItemId) is { } position)
            LevelManager.ChangeCharacterSpawnPosition(position, allowChangingAnimations: false);
    }
}
