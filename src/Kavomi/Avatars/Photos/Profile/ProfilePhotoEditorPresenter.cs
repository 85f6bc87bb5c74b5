/*
 * Connects the level editor's selectors to the studio. Initialize fills them once the level
 * exists, marks what its event already contains as selected, and shows the mask for the kind of
 * photo. From then on a chosen item changes the level, and each finished change of place, spawn
 * position or pose ends in HoldPose, which keeps the character still. The controls and the
 * selection panel take turns on the screen.
 */
using Extensions;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelViewPort;
using Modules.PhotoBooth.Profile;
using Modules.ProfilePhotoEditing;
using Navigation.Args;
using Ravura.Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Pages.LevelEditor;
using UIManaging.Pages.LevelEditor.Selection;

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

    protected override BaseEditorPageModel PageModel => _pageModel;

    protected override Enum PageState => PageId.ProfilePhotoEditor;

    /// <summary>A photo keeps the chosen pose wherever it is taken, except for a sitting one, which needs a seat.</summary>
    protected override bool AllowChangingAnimations => BodyAnimationsAssetSelector?.SelectedItem?.RepresentedObject
        is BodyAnimationInfo { MovementTypeId: ServerConstants.MetaData.SITTING_MOVEMENT_TYPE_ID };

    /// <summary>
    /// Requires a level with a target event. The selectors are set up first, because the selection
    /// is then read from that event into them.
    /// </summary>
    public void Initialize(ProfilePhotoType photoType)
    {
        SetupBodyAnimationsView(OnPoseChosen, ProfilePhotoEditor.BODY_ANIMATION_CATEGORY_ID, isPoses: true);
        SetupSpawnPointsView(OnSpawnPointSelected);
        SetupSetLocations(OnSetLocationSelected, allowPhoto: true, allowVideo: true, showMyAssetsCategory: false);
        SetupSelectedItems(LevelManager.GetRequiredTargetEvent(), silent: true);
        RefreshSelectedBodyAnimation(LevelManager.GetRequiredTargetEvent(), silent: true);
        _profileMask.SetActive(photoType == ProfilePhotoType.Profile);
        _backgroundMask.SetActive(photoType == ProfilePhotoType.Background);
        UploadingPanel.RefreshState(autoOpenGallery: false);
        _viewPort.Init();
        // The place was loaded before this screen was set up, so its camera is given the render
        // texture by hand, and only after the view port's Init.
        OnSetLocationShown();
    }

    /// <summary>
    /// Narrowed to the one category that Initialize also passes to the pose selector.
    /// </summary>
    protected override ICategory[] GetBodyAnimationCategories() =>
        [GetBodyAnimationCategory(ProfilePhotoEditor.BODY_ANIMATION_CATEGORY_ID)];

    protected override void OnCreated()
    {
        base.OnCreated();
        LevelManager.SetLocationChangeFinished += OnSetLocationChanged;
        // Moving to another spawn position can set the character going again.
        LevelManager.SpawnPositionChanged += LevelManager.HoldPose;
        // The selector is looked up at the click and not here, since Initialize sets it up later
        // than this.
        _setLocationsButton.OnClick += () => Open(SetLocationAssetSelector!);
        _bodyAnimationsButton.OnClick += () => Open(BodyAnimationsAssetSelector!);
        _assetSelectionViewManager.Closed += () => _controls.SetActive(true);
    }

    protected override void OnDestroyed()
    {
        // Removes the handler although the delegate is a new one: two delegates are equal when
        // their method and their target are, here the same level manager.
        LevelManager.SpawnPositionChanged -= LevelManager.HoldPose;
        LevelManager.SetLocationChangeFinished -= OnSetLocationChanged;
        base.OnDestroyed();
    }

    protected override void OnSetLocationShown() => LevelManager.ApplyRenderTextureToSetLocationCamera(_viewPort.RenderTexture);

    protected override void ShowPanel(AssetSelectorsHolder holder, bool isPurchasable = false)
    {
        // Hidden until the panel reports Closed, whose handler in OnCreated brings the controls
        // back.
        _controls.SetActive(false);
        _assetSelectionViewManager.SetActive(true);
        _assetSelectionViewManager.Initialize(holder);
    }

    private void Open(MainAssetSelectorModel selector)
    {
        selector.SetTabToSelection(allowAutoSwitchToRecommended: false);
        ShowPanel(new AssetSelectorsHolder([selector]));
    }

    private void OnSetLocationChanged(ISetLocationAsset place)
    {
        UploadingPanel.OnSetLocationChanged(place);
        LevelManager.HoldPose();
    }

    /// <summary>
    /// An item that is being deselected changes nothing, so the character keeps its last pose.
    /// HoldPose is passed as the callback because the new animation has to be there before it can
    /// be frozen; a failed change does not get that far.
    /// </summary>
    private void OnPoseChosen(AssetSelectionItemModel item)
    {
        if (item is { IsSelected: true, RepresentedObject: BodyAnimationInfo pose })
            LevelManager.ChangeBodyAnimation(pose, LevelManager.HoldPose);
    }
}
