/*
 * Tracks whether the camera may differ from the default template's event and restores it on a
 * click. Setup sets the first state and fetches the default event;
 * SetAssetSelectionManagerCameraModel attaches the selector and, the first time, the settings view
 * and the camera input. Changes from those three lead to Activate, and a click resets the camera
 * and switches the button off again.
 */
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.CameraManaging;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Core;
using UIManaging.Pages.LevelEditor.AssetSettings;
using UIManaging.Pages.LevelEditor.Selection;

namespace UIManaging.Pages.LevelEditor.AssetButtons;

/// <summary>Lights up once the camera differs from the default template's, and puts it back.</summary>
public sealed class CameraResetButton : BaseAssetButton
{
    [Expected] private Icon _icon = null!;

    [Inject] private IDataFetcher _dataFetcher = null!;
    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private ICameraSystem _cameraSystem = null!;
    [Inject] private ICameraInputController _cameraInputController = null!;
    [Inject] private ITemplateProvider _templateProvider = null!;

    private CameraAnimationSettingsView? _cameraAnimationSettingsView;
    private CameraAssetSelector? _cameraAssetSelector;
    private Event? _defaultEvent;

    /// <summary>Told whether there is something to reset.</summary>
    public event Action<bool>? StateChanged;

    public void Setup(bool isNewLevel)
    {
        // An existing level counts as changed without a comparison, so its button starts active.
        SetActive(!isNewLevel);
        UpdateDefaultEvent();
    }

    public void SetAssetSelectionManagerCameraModel(CameraAssetSelector cameraAssetSelector)
    {
        // A replaced selector must stop reporting here.
        _cameraAssetSelector?.OnSelectedItemChangedEvent -= OnCameraAnimationTemplateChanged;
        _cameraAssetSelector = cameraAssetSelector;
        cameraAssetSelector.OnSelectedItemChangedEvent += OnCameraAnimationTemplateChanged;
        // Later calls swap the selector alone; running the rest again would subscribe Activate
        // twice.
        if (_cameraAnimationSettingsView != null) return;

        // The settings stand in the selection panel, elsewhere on the same page.
        _cameraAnimationSettingsView = GetComponentInParent<Page>(true)!.GetComponentInChildren<CameraAnimationSettingsView>(true)!;
        _cameraAnimationSettingsView.SettingChanged += Activate;
        _cameraInputController.CameraModificationCompleted += Activate;
    }

    public void SetActive(bool isActive)
    {
        _icon.Color = _icon.Color with { A = isActive ? 1 : 0.5f };
        Interactable = isActive;
        // Raised even when the state is unchanged, and after Interactable is set, so a listener
        // can read either.
        StateChanged?.Invoke(isActive);
    }

    protected override void OnDestroyed() => _cameraInputController.CameraModificationCompleted -= Activate;

    protected override void OnClickHandler()
    {
        _cameraSystem.SetupCameraSettingsStartValues();
        if (_defaultEvent is not null) _cameraAssetSelector?.SetSelectedItemsAsInEvent(_levelManager, _defaultEvent, silent: true);
        _cameraAnimationSettingsView?.ResetAllSettings();
        // This comes last, because the resets above may themselves raise change events that call
        // Activate.
        SetActive(false);
    }

    /// <summary>
    /// The event arrives later, and a null result keeps the earlier one. Until there is one, a
    /// click skips the selector and still resets the settings.
    /// </summary>
    private async void UpdateDefaultEvent() =>
        _defaultEvent = await _templateProvider.GetTemplateEvent(_dataFetcher.DefaultTemplateId) ?? _defaultEvent;

    private void OnCameraAnimationTemplateChanged(AssetSelectionItemModel item)
    {
        if (item is { IsSelected: true, IsDefault: false }) Activate();
    }

    private void Activate() => SetActive(true);
}
