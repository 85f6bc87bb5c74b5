/*
 * Opens and closes an overlay with the worn items. Setup and SetGenderID feed the holder, Show has
 * it take a snapshot of the selection and hides the configured objects, and Hide brings those
 * back.
 */
using Extensions;
using Ravura.Models.Common;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Lies over the wardrobe and lists what the character wears.</summary>
public sealed class EquippedItemsPanel : Component
{
    [Expected] private EquippedItemsHolder _equippedItemsHolder = null!;
    [Expected] private SceneObject _noAssetsAvailableText = null!;
    [Optional] private SceneObject[] _objectsToHide = [];

    private SceneObject[] _hiddenObjects = [];

    public WardrobeRowsHolder Items => _equippedItemsHolder;

    public void Setup(IEnumerable<IEntity> entities) => _equippedItemsHolder.UpdateSelections(entities);

    public void SetGenderID(long id) => _equippedItemsHolder.GenderId = id;

    public void Show()
    {
        // A second pass would find the objects already hidden and overwrite _hiddenObjects, so
        // Hide could not restore them.
        if (SceneObject.IsActive) return;

        SceneObject.SetActive(true);
        _noAssetsAvailableText.SetActive(_equippedItemsHolder.GetSelectedItems().Count == 0);
        _equippedItemsHolder.ShowItems();
        // Only parts that are active now are remembered, so Hide does not switch on one that was
        // off before.
        _hiddenObjects = Array.FindAll(_objectsToHide, part => part.IsActive);
        _hiddenObjects.SetAllActive(false);
    }

    public void Hide()
    {
        SceneObject.SetActive(false);
        _hiddenObjects.SetAllActive(true);
        _hiddenObjects = [];
    }
}
