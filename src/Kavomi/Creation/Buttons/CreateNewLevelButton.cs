using Modules.CharacterManagement;
using Modules.UniverseManaging;
using Modules.UserScenarios.Common;
using UIManaging.PopupSystem;

namespace UIManaging.Common;

/// <summary>Begins a new video. It takes no second tap until its page is shown again.</summary>
public sealed class CreateNewLevelButton : ButtonBase
{
    [Inject] private CharacterManager _characterManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private IUniverseManager _universeManager = null!;
    [Inject] private IScenarioManager _scenarioManager = null!;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Interactable = true;
    }

    protected override void OnClick()
    {
        if (_characterManager.SelectedCharacter is null)
        {
            _popupManagerHelper.OpenMainCharacterIsNotSelectedPopup();
            return;
        }

        _universeManager.SelectUniverse(universe =>
        {
            Interactable = false;
            _scenarioManager.ExecuteNewLevelCreation(universe);
        });
    }
}
