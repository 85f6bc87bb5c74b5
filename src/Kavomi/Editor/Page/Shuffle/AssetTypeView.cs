/*
 * Ties one toggle to one asset type in the shared list model: the model sets the toggle on
 * initialization, and the user's changes go back through SetSelected.
 */
using Extensions;
using Ravura.Models.ClientServer.Level.Shuffle;
using UIManaging.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The tile of one kind of asset in the shuffle popup.</summary>
public sealed class AssetTypeView : BaseContextPanel<AssetTypeListModel>
{
    [Expected] private Toggle _toggle = null!;
    [Optional] private ShuffleAssets _assetType;

    protected override bool IsReinitializable => true;

    protected override void OnCreated() => _toggle.OnValueChanged += isOn => ContextData?.SetSelected(_assetType, isOn);

    protected override void OnInitialized()
    {
        SceneObject.SetActive(ContextData!.Items.Contains(_assetType));
        // Set without notifying, so that showing the present choice does not come back as a change
        // by the user.
        _toggle.SetIsOnWithoutNotify(ContextData.Selected.HasFlag(_assetType));
        _toggle.Interactable = !ContextData.IsLocked(_assetType);
    }
}
