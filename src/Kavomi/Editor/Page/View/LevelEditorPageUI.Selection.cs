/*
 * Sets up the asset selectors of the level editor page and moves the page between its states as
 * the selection panel opens and closes. SetupSelectors builds each view from the feature controls
 * and the page arguments, with a handler for what the user picks. ShowPanel tells the page model
 * of the panel, fills it and lifts the picture if the cast must stay visible; the Closed handler
 * undoes both.
 */
using Engine.Tweens;
using Extensions;
using Modules.LevelManaging.Assets;
using Ravura.Models.Common;
using UIManaging.Pages.LevelEditor.AssetButtons;
using UIManaging.Pages.LevelEditor.Selection;

namespace UIManaging.Pages.LevelEditor;

public sealed partial class LevelEditorPageUI
{
    /// <summary>Whoever chooses the cast sees it from head to foot, above the panel and the portraits on it.</summary>
    private const float CAST_LIFT = 280;

    [Inject] private ISetLocationSelectionFeatureControl _setLocationFeatureControl = null!;
    [Inject] private IVoiceFilterFeatureControl _voiceFilterFeatureControl = null!;
    [Inject] private IOutfitFeatureControl _outfitFeatureControl = null!;
    [Inject] private ICameraAnimationFeatureControl _cameraAnimationFeatureControl = null!;
    [Inject] private AudioSourceManager _audioSourceManager = null!;

    private Motion? _sceneLift;

    protected override ICategory[] GetBodyAnimationCategories() =>
        Narrow(GetAllBodyAnimationCategories(), _args.Settings?.BodyAnimationSettings?.Categories);

    /// <summary>
    /// Call this once: the lambdas cannot be unsubscribed, so a second call would handle each of
    /// these events twice.
    /// </summary>
    private void SubscribeToPanels()
    {
        SubscribeToAssetButtons();
        _pageModel.OutfitSaved += ReloadOutfits;
        _charactersControlPanel.OpenCharactersViewButtonClicked += () =>
            _charactersUIManager.DisplayTargetCharactersUiHandlerView(CharacterUIHandlerType.AddCharacters, Universe.Id);
        _charactersUIManager.OnDisplayCharacterSelector += holder => ShowPanel(holder);
        _assetSelectionViewManager.Closed += () =>
        {
            // Closing must name the same object that ShowPanel gave to OpenPanel.
            LiftScene(0);
            _pageModel.ClosePanel(_assetSelectionViewManager);
        };
    }

    private void SetupSelectors(long genderId)
    {
        var camera = _cameraAnimationFeatureControl;
        SetupCameraAnimationsView(GetOfferedCameraTemplates(camera.AllowToUseAllTemplates, camera.TemplateIds));
        // The search includes inactive objects, so the button is found even while hidden; the page
        // must have one.
        var resetButton = GetComponentInChildren<CameraResetButton>(includeInactive: true)!;
        resetButton.Setup(_isNewLevel);
        // Comes after SetupCameraAnimationsView, as the camera selector must exist by now.
        resetButton.SetAssetSelectionManagerCameraModel(CameraAssetSelector!);

        // The feature switch is passed as a function, so the selector reads its value when it asks
        // and not the one at setup.
        VoiceFilterAssetSelector = new VoiceFilterAssetSelector(
            "Voice filters", GetVoiceFilterCategories(), MetaData, _audioSourceManager, () => _voiceFilterFeatureControl.IsFeatureEnabled);
        VoiceFilterAssetSelector.OnSelectedItemChangedEvent += OnVoiceFilterSelected;

        SetupOutfits(genderId, _outfitFeatureControl.CreationOutfitAllowed);
        SetupVfxView(OnVfxSelected, _args.TaskId, _args.Settings?.VfxSettings?.Categories);
        SetupBodyAnimationsView(OnBodyAnimationSelected, taskId: _args.TaskId);
        SetupSpawnPointsView(OnSpawnPointSelected);
        SetupSetLocations(
            OnSetLocationSelected, _setLocationFeatureControl.AllowPhoto, _setLocationFeatureControl.AllowVideo,
            _args.TaskId, _args.Settings?.SetLocationSettings?.Categories);
        SetupCameraFiltersVariants(OnCameraFilterVariantSelected);
        SetupCameraFilters(OnCameraFilterAssetSelected);
    }

    protected override void ShowPanel(AssetSelectorsHolder holder, bool isPurchasable = false)
    {
        var state = isPurchasable ? LevelEditorState.PurchasableAssetSelection : LevelEditorState.AssetSelection;
        _pageModel.OpenPanel(_assetSelectionViewManager, state);
        _assetSelectionViewManager.SetActive(true);
        _assetSelectionViewManager.Initialize(holder);
        // The 0 matters too: it lowers the picture when a panel without the cast takes the place
        // of one that shows it.
        LiftScene(holder.ShowsCast ? CAST_LIFT : 0);
    }

    /// <summary>Moves the picture and not the camera, which the next take begins with. The gap below lies behind the panel.</summary>
    private void LiftScene(float height)
    {
        // Stops the motion under way, so that two do not pull the viewport to different heights;
        // the new one sets out from where the picture is.
        _sceneLift?.Kill();
        _sceneLift = _levelViewPort.RectTransform.AnchoredMoveToY(height, Look.Current.GetNumber("usual"))
            .With(Look.Current.GetEase("enter")).For(this).InRealTime().Play();
    }

    protected override void OnSetLocationShown() => SetRenderTexture();
}
