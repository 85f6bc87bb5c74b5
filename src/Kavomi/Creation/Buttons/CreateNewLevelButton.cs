/*
 * Starts the creation of a level in a universe that the user picks. Without a selected character
 * it shows a popup instead and goes no further.
 */
using Modules.CharacterManagement;
using Modules.UniverseManaging;
using UIManaging.PopupSystem;

namespace UIManaging.Common;

/// <summary>Begins a new video.</summary>
public sealed class CreateNewLevelButton : ScenarioButton
{
    [Inject] private CharacterManager _characterManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private IUniverseManager _universeManager = null!;

    protected override void OnClick()
    {
        if (_characterManager.SelectedCharacter is null)
        {
            _popupManagerHelper.OpenMainCharacterIsNotSelectedPopup();
            return;
        }

        _universeManager.SelectUniverse(universe =>
        {
            // Locked inside the callback, so the button stays tappable until a universe has been
            // handed over.
            Interactable = false;
            ScenarioManager.ExecuteNewLevelCreation(universe);
        });
    }
}
