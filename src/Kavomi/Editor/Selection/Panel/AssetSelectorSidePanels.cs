/*
 * Shows or hides the panels around one selector model, picking the settings view by the model's
 * type. Initialization subscribes to the level manager, displays the settings, fills the sub-asset
 * grid and asks the model which panels apply; cleanup unsubscribes and hides the settings again.
 * In between, a change of set location decides anew on the panels that depend on it, and a
 * completed asset update refreshes the information panel. SetCovered stores its flag because the
 * set location code needs it too, to keep settings folded under an unfolded selector.
 */
using Engine.Tweens;
using Extensions;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Common;
using UIManaging.Pages.LevelEditor.AssetSettings;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>What stands over the scene while a selector is open: its settings, its sub-assets, and the buttons of its kind.</summary>
public sealed class AssetSelectorSidePanels : BaseContextDataView<MainAssetSelectorModel>
{
    private const double FADE_SECONDS = 0.3;

    /// <summary>Gives way to the advanced settings.</summary>
    [Expected] private CanvasGroup _mainView = null!;
    [Expected] private SceneObject _spawnFormationPanel = null!;
    [Expected] private SceneObject _outfitPanel = null!;
    [Expected] private CharactersSelectionPanel _charactersPanel = null!;
    [Expected] private SwitchableCharactersSelectionPanel _switchableCharactersSelectionPanel = null!;

    /// <summary>Holds the uploading panel, which also switches itself with the set location.</summary>
    [Expected] private SceneObject _uploadingPlace = null!;
    [Expected] private UploadingPanel _uploadingPanel = null!;
    [Expected] private AssetInformationAnimator _assetInformationAnimator = null!;
    [Expected] private CanvasGroup _subAssetViewPanelCanvasGroup = null!;
    [Expected] private SelectableRecyclingScrollerGridSpawner _subGridSpawner = null!;
    [Expected] private RowData _spawnPositionRow = null!;
    [Expected] private RowData _variantRow = null!;
    [Expected] private SetLocationSettingsView _setLocationSettingsView = null!;
    [Expected] private CameraAnimationSettingsView _cameraAnimationSettingsView = null!;
    [Expected] private CameraFilterSettingsView _cameraFilterSettingsView = null!;

    [Inject] private ILevelManager _levelManager = null!;

    private bool _isCovered;

    private MainAssetSelectorModel Model => ContextData!;

    /// <summary>
    /// Null both for a selector without settings and when there is no context, so callers use ?.
    /// and a cast to the advanced view gives null as well.
    /// </summary>
    private AssetSettingsView? SettingsView => ContextData switch
    {
        CameraAssetSelector => _cameraAnimationSettingsView,
        SetLocationAssetSelector => _setLocationSettingsView,
        CameraFilterAssetSelector => _cameraFilterSettingsView,
        _ => null,
    };

    /// <summary>The unfolded selector leaves no room for settings and sub-assets.</summary>
    public void SetCovered(bool isCovered)
    {
        _isCovered = isCovered;
        if (isCovered) SettingsView?.PartialHide();
        else SettingsView?.PartialDisplay();

        // Without a sub-selector the panel stays transparent and lets touches through in either
        // form.
        var showsSubAssets = !isCovered && Model.SubSelector is not null;
        // A fade still running is stopped first, or two tweens would write the same alpha when the
        // panel folds soon after unfolding.
        MotionRunner.KillAllOf(_subAssetViewPanelCanvasGroup);
        // Touches switch at once, while the alpha needs the length of the fade to follow.
        _subAssetViewPanelCanvasGroup.BlocksTouches = _subAssetViewPanelCanvasGroup.Interactable = showsSubAssets;
        _subAssetViewPanelCanvasGroup.FadeTo(showsSubAssets ? 1 : 0, FADE_SECONDS).InRealTime().Play();
    }

    public void HideAdvancedSettings() => (SettingsView as AdvancedAssetSettingsView)?.HideAdvancedSettingsView();

    protected override void OnInitialized()
    {
        _levelManager.SetLocationChangeFinished += OnSetLocationChanged;
        _levelManager.AssetUpdateCompleted += ShowInformation;

        SettingsView?.Setup();
        (SettingsView as AdvancedAssetSettingsView)?.SetMainViewCanvasGroup(_mainView);
        SettingsView?.Display();
        // Starting from zero makes the SetCovered call below fade the sub-assets in, whatever
        // alpha the previous selector left.
        _subAssetViewPanelCanvasGroup.Alpha = 0;
        // This also resets _isCovered, which ShowSetLocationPanels reads further down.
        SetCovered(false);
        ShowSubAssets();
        _spawnFormationPanel.SetActive(Model.ShouldShowSpawnFormationPanel());
        _outfitPanel.SetActive(Model.ShouldShowCreateNewOutfitPanel());
        ShowCharacters(_charactersPanel, Model.ShouldShowCharactersSelectionPanel());
        ShowCharacters(_switchableCharactersSelectionPanel, Model.ShouldShowCharactersSwitchablePanel());
        ShowInformation(Model.AssetType);
        ShowSetLocationPanels(_levelManager.GetTargetEventSetLocationAsset());
        _uploadingPanel.RefreshState(autoOpenGallery: false);
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is null) return;

        Unsubscribe();
        _subGridSpawner.CleanUp();
        HideAdvancedSettings();
        SettingsView?.Hide();
    }

    /// <summary>
    /// May follow a cleanup that has unsubscribed already: removing a handler that is not attached
    /// does nothing.
    /// </summary>
    protected override void OnDestroyed() => Unsubscribe();

    private void Unsubscribe()
    {
        _levelManager.SetLocationChangeFinished -= OnSetLocationChanged;
        _levelManager.AssetUpdateCompleted -= ShowInformation;
    }

    private static void ShowCharacters(CharactersSelectionPanel panel, bool isShown)
    {
        panel.SceneObject.SetActive(isShown);
        if (isShown) panel.UpdateCharacterButtons();
    }

    private void ShowSubAssets()
    {
        if (Model.SubSelector is not { } subSelector) return;

        // Spawn positions have a row of their own; other sub-selectors share the variant row.
        _subGridSpawner.SetRow(subSelector is SpawnPositionAssetSelector ? _spawnPositionRow : _variantRow);
        _subGridSpawner.SetGridScrollable(false);
        _subGridSpawner.Initialize(subSelector.GridSpawnerModel);
        subSelector.GridSpawnerModel.SetItems(subSelector.GetItemsToShow());
    }

    private void OnSetLocationChanged(ISetLocationAsset setLocation)
    {
        // Read before the next call can change it. A place that was inactive gets the set location
        // passed on below; one that was active is not told a second time.
        var wasHidden = !_uploadingPlace.IsActive;
        ShowSetLocationPanels(setLocation);

        // The page has told the uploading panel already, but a hidden one opens no gallery.
        if (wasHidden) _uploadingPanel.OnSetLocationChanged(setLocation);
    }

    private void ShowSetLocationPanels(ISetLocationAsset? setLocation)
    {
        _uploadingPlace.SetActive(Model.ShouldShowUploadingPanel(setLocation?.RepresentedModel));
        var showsTimeOfDay = Model.ShouldShowTimeOfDayJogWheel(setLocation);
        // Addressed directly and not through SettingsView, so the model's answer decides here for
        // a selector of any kind, not only for set locations.
        _setLocationSettingsView.SceneObject.SetActive(showsTimeOfDay);
        if (showsTimeOfDay && !_isCovered) _setLocationSettingsView.PartialDisplay();
        else _setLocationSettingsView.PartialHide();
        // Has an effect only if the sub-selector holds spawn positions, since the main selector's
        // branch accepts just set locations and voice filters.
        ShowInformation(DbModelType.CharacterSpawnPosition);
    }

    private void ShowInformation(DbModelType type)
    {
        if (ContextData is null) return;

        // The sub-selector is asked first. With none, the comparison of null with a type is false
        // and the main selector gets its turn; an update of any other type changes nothing.
        if (Model.SubSelector?.AssetType == type) _assetInformationAnimator.ShowInformationPanel(Model.SubSelector.SelectedItem);
        else if (type == Model.AssetType && type is (DbModelType.SetLocation or DbModelType.VoiceFilter))
            _assetInformationAnimator.ShowInformationPanel(Model.SelectedItem);
    }
}
