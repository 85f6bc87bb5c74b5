/*
 * Lists universes in a popup and reports the choice through the callbacks of its configuration.
 * OnConfigure copies one row from the template for each universe, and the row's buttons lead to
 * OnChosen or OnCreate. The cancel button and the overlay both lead to Cancel. Rows are destroyed
 * when the popup hides, and once more before new ones are made.
 */
using Modules.UserScenarios.Common;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

public sealed class IPSelectionPopupConfiguration(Universe[] universes, Action<Universe>? onUse, Action? onCancel)
    : PopupConfiguration(PopupType.IPSelection, null, null)
{
    public Universe[] Universes => universes;
    public Action<Universe>? OnUseClicked => onUse;
    public Action? OnCancel => onCancel;
}

/// <summary>Asks in which universe something is to be made, and offers a character for those in which the user has none.</summary>
public sealed class IPSelectionPopup : BasePopup<IPSelectionPopupConfiguration>
{
    [Expected] private Button _cancelButton = null!;
    [Expected] private Button _overlayButton = null!;
    [Expected] private IPItem _itemTemplate = null!;
    [Expected] private RectTransform _itemsContainer = null!;

    [Inject] private IScenarioManager _scenarioManager = null!;

    public void Cancel()
    {
        // Taken before Hide, so that the call below doesn't depend on Config outliving it.
        var onCancel = Config?.OnCancel;
        Hide(false);
        onCancel?.Invoke();
    }

    protected override void OnCreated()
    {
        _cancelButton.OnClick += Cancel;
        _overlayButton.OnClick += Cancel;
    }

    protected override void OnConfigure(IPSelectionPopupConfiguration configuration)
    {
        DestroyRows();
        foreach (var universe in configuration.Universes)
        {
            var row = _itemTemplate.SceneObject.Copy(_itemsContainer).GetComponent<IPItem>()!;
            row.Init(universe, () => OnChosen(universe), () => OnCreate(universe));
        }
    }

    protected override void OnHidden() => DestroyRows();

    private void DestroyRows()
    {
        // ToArray takes a snapshot, so destroying rows can't disturb the loop over the children.
        foreach (var row in _itemsContainer.Children.ToArray()) row.SceneObject.Destroy();
    }

    private void OnChosen(Universe universe)
    {
        Config?.OnUseClicked?.Invoke(universe);
        Hide(true);
    }

    private void OnCreate(Universe universe)
    {
        // Needs a universe with at least one race, as the first one is given to the new character.
        _scenarioManager.ExecuteNewCharacterCreation(universe.Races[0].RaceId, onDisplayed: null);
        Hide(true);
    }
}
