/*
 * Leads from a tap to a shuffle. A tap may first open an action sheet, then the AI shuffle popup,
 * whose confirm action calls Shuffle with the finished model. The button's state is read anew from
 * the level manager on each update.
 */
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Level.Shuffle;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Asks what to shuffle and starts it; it rests while anything in the scene changes.</summary>
public sealed class ShuffleButton : Component
{
    [Expected] private Button _button = null!;
    [Optional] private bool _showConfirmationPopup;

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private AssetTypeListModel _assetTypeListModel = null!;
    [Inject] private ISetLocationSelectionFeatureControl _setLocationFeatureControl = null!;
    [Inject] private IBodyAnimationFeatureControl _bodyAnimationFeatureControl = null!;

    protected override void OnCreated() => _button.OnClick += OnClicked;

    protected override void OnUpdate() =>
        _button.Interactable = _levelManager is { IsShuffling: false, IsChangingAsset: false, IsChangingOutfit: false };

    private void OnClicked()
    {
        if (_showConfirmationPopup) _popupManager.ShowPopup(new ActionSheetShufflePopupConfiguration(OnShuffle, onCancel: null));
        else OnShuffle();
    }

    private void OnShuffle()
    {
        // Set before the popup is shown, because its tiles and confirm button read the model when
        // they are configured. It is worked out at each opening, so it follows the feature
        // switches.
        _assetTypeListModel.Fixed = FindFixedTypes();
        _popupManager.ShowPopup(
            new AssetTypeSelectionPopupConfiguration(_assetTypeListModel, Shuffle, null) { PopupType = PopupType.AIShuffle });
    }

    private ShuffleAssets FindFixedTypes()
    {
        var setLocation = _setLocationFeatureControl.IsFeatureEnabled ? default : ShuffleAssets.SetLocation;
        // With body animation off and set location on, the result is BodyAnimation alone; with
        // both on it is empty, and nothing is fixed.
        return _bodyAnimationFeatureControl.IsFeatureEnabled ? setLocation : setLocation | ShuffleAssets.BodyAnimation;
    }

    private void Shuffle(ShuffleModel model)
    {
        // Checked again, since a shuffle may have begun while the popup was open.
        if (!_levelManager.IsShuffling) _levelManager.ShuffleAI(model);
    }
}
