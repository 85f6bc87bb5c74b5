/*
 * Ties a focus button to one character of the event. Show assigns or clears him, and FocusOnTarget
 * looks up his loaded asset by id and aims the camera at it.
 */
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Points the camera at one character.</summary>
public sealed class CharacterFocusButton : CharacterFocusButtonBase
{
    [Expected] private CharacterPortrait _portrait = null!;

    public CharacterFullInfo? Character { get; private set; }

    /// <summary>
    /// Without a character or a target event it gives the group's number; a character who has no
    /// controller in the event gives 0.
    /// </summary>
    public override int TargetSequenceNumber => Character is null || LevelManager.TargetEvent is not { } ev
        ? EventExtensions.GROUP
        : ev.GetCharacterControllerByCharacterId(Character.Id)?.ControllerSequenceNumber ?? 0;

    /// <summary>Hides without a character, and stays chosen only with the same one.</summary>
    public void Show(CharacterFullInfo? character)
    {
        // Compares with the former character, so it has to run before the assignment below. New
        // data with the same id keeps the choice.
        if (character?.Id != Character?.Id) SetSelected(false);
        Character = character;
        _portrait.Show(character);
        SceneObject.SetActive(character is not null);
    }

    public override void FocusOnTarget()
    {
        if (LevelManager.GetTargetEventSetLocationAsset() is null) return;
        if (LevelManager.GetCurrentCharactersAssets().FirstOrDefault(asset => asset.Id == Character?.Id) is not { } character) return;

        CameraSystem.SetTargets(character.LookAtBoneSceneObject, character.SceneObject, recenter: false);
    }
}
