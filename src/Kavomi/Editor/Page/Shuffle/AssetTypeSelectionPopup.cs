/*
 * Lets the user tick asset types and hands the result to a callback. The tiles write into the
 * shared AssetTypeListModel, whose change event makes the popup check again whether confirming is
 * possible. Confirm builds a ShuffleModel through CreateModel, which a derived popup can override
 * to add more.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Files;
using Ravura.Models.ClientServer.Level.Shuffle;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.LevelEditor;

public sealed class AssetTypeSelectionPopupConfiguration(
    AssetTypeListModel assetTypeListModel, Action<ShuffleModel>? confirmAction, Action? cancelAction)
    : PopupConfiguration(PopupType.AssetTypeSelection, null, "")
{
    public AssetTypeListModel AssetTypeListModel => assetTypeListModel;

    public Action<ShuffleModel>? ConfirmAction => confirmAction;

    public Action? CancelAction => cancelAction;
}

/// <summary>Asks which kinds of asset a shuffle may change.</summary>
public class AssetTypeSelectionPopup : ConfigurableBasePopup<AssetTypeSelectionPopupConfiguration>
{
    [Expected] private AssetTypeView[] _assetTypeViews = [];
    [Expected] private Button _confirmButton = null!;

    protected AssetTypeListModel AssetTypeListModel => Config!.AssetTypeListModel;

    public void Confirm()
    {
        // Confirm is public and can be called without the button, so it applies the button's own
        // condition, and it does nothing while the popup is leaving.
        if (!_confirmButton.Interactable || IsLeaving) return;

        Config!.ConfirmAction?.Invoke(CreateModel());
        Hide();
    }

    public void Cancel()
    {
        Config?.CancelAction?.Invoke();
        Hide();
    }

    protected override void OnCreated() => _confirmButton.OnClick += Confirm;

    protected override void OnConfigure(AssetTypeSelectionPopupConfiguration configuration)
    {
        AssetTypeListModel.ItemSelectionChanged += OnSelectionChanged;
        foreach (var view in _assetTypeViews) view.Initialize(AssetTypeListModel);
        UpdateConfirmButton();
    }

    protected override void OnHidden()
    {
        foreach (var view in _assetTypeViews) view.CleanUp();
        // The list model can outlive the popup and be shown again, so a handler left here would
        // pile up with each showing.
        AssetTypeListModel.ItemSelectionChanged -= OnSelectionChanged;
    }

    protected virtual ShuffleModel CreateModel() => new(AssetTypeListModel.Selected);

    private void OnSelectionChanged(ShuffleAssets type) => UpdateConfirmButton();

    /// <summary>
    /// Selected leaves out the fixed types: if only SetLocation is chosen and it is also fixed,
    /// Selected is 0 and the button is off.
    /// </summary>
    private void UpdateConfirmButton() =>
        _confirmButton.Interactable = Config!.ConfirmAction is not null && AssetTypeListModel.Selected != 0;
}
