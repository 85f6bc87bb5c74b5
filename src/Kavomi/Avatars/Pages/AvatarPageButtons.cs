/*
 * Two buttons that lead to the user's characters. One opens the avatar page without a gender
 * filter; the other loads the full data of the selected character and starts the editing scenario
 * with it. The selection is checked before the load, and the button's own state after it, because
 * the user can move on in between.
 */
using Modules.CharacterManagement;
using Modules.UserScenarios.Common;
using Navigation.Args;
using UIManaging.Pages.UserProfile;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.AvatarPage;

public sealed class OpenAvatarScreenButton() : OpenPageButton(() => new UmaAvatarArgs());

/// <summary>Opens the editor on the user's main character.</summary>
public sealed class OpenMainCharacterEditorButton : Component
{
    [Expected] private Button _button = null!;

    [Inject] private CharacterManager _characterManager = null!;
    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    protected override void OnCreated() => _button.OnClick += () => _button.Run(OpenEditor);

    private async Task OpenEditor()
    {
        if (_characterManager.SelectedCharacter is null)
        {
            _popupManagerHelper.OpenMainCharacterIsNotSelectedPopup();
            return;
        }

        var character = await _characterManager.GetSelectedCharacterFullInfo();
        var hasLeftPage = !IsActiveAndEnabled;
        // Starting the scenario now would pull the user away from another page, so the result is
        // dropped, a failed load included.
        if (hasLeftPage) return;

        if (character is null) _snackBarHelper.ShowCharacterLoadingFailedSnackBar();
        else _scenarioManager.ExecuteCharacterEditing(character);
    }
}
