/*
 * Fills a fixed row of portrait buttons from the target event's characters and passes taps to the
 * page model. Character events refill the row while the panel is enabled; enabling alone does not,
 * so the first fill needs such an event or a call of UpdateCharacterButtons. Each fill ends in
 * OnCharactersUpdated, where the switchable panel turns on the toggle of the character to be
 * replaced.
 */
using Extensions;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>The characters of the target event, above the character selector.</summary>
public class CharactersSelectionPanel : Component
{
    [Expected] protected BaseCharacterSelectionElement[] CharacterButtons = [];

    [Inject] protected ILevelManager LevelManager = null!;
    [Inject] protected BaseEditorPageModel PageModel = null!;

    public void UpdateCharacterButtons()
    {
        if (LevelManager.TargetEvent is not { } targetEvent) return;

        var controllers = targetEvent.CharacterController.ToArray();
        // Pairs by position: with two characters and three buttons, index 2 yields null and
        // empties the third button. Characters beyond the last button are not shown.
        foreach (var (index, element) in CharacterButtons.Index()) Show(element, controllers.ElementAtOrDefault(index)?.Character);
        OnCharactersUpdated();
    }

    protected override void OnEnabled()
    {
        LevelManager.CharacterSpawned += OnCharacterArrived;
        LevelManager.CharacterReplaced += OnCharacterArrived;
        LevelManager.CharacterDestroyed += OnCharacterDestroyed;
        foreach (var element in CharacterButtons) element.OnClickedEvent += OnClicked;
    }

    protected override void OnDisabled()
    {
        LevelManager.CharacterSpawned -= OnCharacterArrived;
        LevelManager.CharacterReplaced -= OnCharacterArrived;
        LevelManager.CharacterDestroyed -= OnCharacterDestroyed;
        foreach (var element in CharacterButtons) element.OnClickedEvent -= OnClicked;
    }

    protected virtual void OnClicked(long characterId) => PageModel.OnCharacterButtonClicked(characterId);

    protected virtual void OnCharactersUpdated() { }

    /// <summary>A character can be chosen also while its picture is still missing.</summary>
    private static void Show(BaseCharacterSelectionElement element, CharacterFullInfo? character)
    {
        // Set even when null, because an element without a character raises no click.
        element.Character = character?.ToCharacterInfo();
        element.SetActive(character is not null);
        if (character is not null) element.Thumbnail.Show(element.Character);
    }

    private void OnCharacterArrived(ICharacterAsset character) => UpdateCharacterButtons();

    private void OnCharacterDestroyed()
    {
        // The removed character may have been the switch target. The new target is set before the
        // refill, because the switchable panel then looks up its toggle by that id.
        if (LevelManager.TargetEvent?.GetTargetCharacterController() is { } target)
            PageModel.SetSwitchTargetCharacterId(target.CharacterId);
        UpdateCharacterButtons();
    }
}

/// <summary>Marks the character that the next choice replaces.</summary>
public sealed class SwitchableCharactersSelectionPanel : CharactersSelectionPanel
{
    protected override void OnClicked(long characterId)
    {
        PageModel.OnCharacterSwitchableButtonClicked(characterId);
        PageModel.ConfirmCharacterLoaded();
    }

    protected override void OnCharactersUpdated()
    {
        var elements = CharacterButtons.OfType<CharacterSelectionToggle>().ToArray();
        var target = Array.Find(elements, element => element.Character?.Id == PageModel.SwitchTargetCharacterId);
        if (target is null) return;

        target.Toggle.IsOn = true;
        // Called directly because a toggle that is already on has no change to report, and clicks
        // of the elements are heard only while the panel is enabled.
        OnClicked(PageModel.SwitchTargetCharacterId);
    }
}
