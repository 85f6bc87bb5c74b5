/*
 * Lets the user pick the character that takes the place of one in the target event. The page model
 * holds the id of the one to be replaced. A tap in the list either starts the replacement through
 * the level manager or puts the mark back on that id. The list is locked when a new switch target
 * is chosen, and unlocked when the page model reports a character as loaded.
 */
using Extensions;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Pages.LevelEditor.Selection;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Replaces one character of the event by another.</summary>
public sealed class SwitchCharactersUIHandler(
    BaseEditorPageModel pageModel, ILevelManager levelManager, CharacterManager characterManager,
    CharactersPaginationLoader.Factory factory)
    : BaseCharactersUIHandler(pageModel, levelManager, factory)
{
    /// <summary>
    /// True only while Mark changes the selection, so that SwitchableCharacterClicked can tell this
    /// from a tap. That works for callbacks that run before ChangeSelection returns.
    /// </summary>
    private bool _suppressCharacterViewUpdate;

    public override CharacterUIHandlerType Type => CharacterUIHandlerType.SwitchCharacters;

    public override void Initialize()
    {
        base.Initialize();
        PageModel.CharacterSwitchableButtonClicked += OnSwitchTargetClicked;
        PageModel.CharacterLoaded += OnCharacterLoaded;
        LevelManager.AssetUpdateFailed += OnAssetUpdateFailed;
    }

    public override void CleanUp()
    {
        LevelManager.AssetUpdateFailed -= OnAssetUpdateFailed;
        PageModel.CharacterLoaded -= OnCharacterLoaded;
        PageModel.CharacterSwitchableButtonClicked -= OnSwitchTargetClicked;
        base.CleanUp();
    }

    protected override BaseCharacterAssetSelector CreateSelector(
        PaginatedAssetSelectorParameters<CharactersPaginationLoader, CharacterInfo> parameters) =>
        new CharacterAssetSwitchSelector(SwitchableCharacterClicked, parameters);

    private void OnSwitchTargetClicked(long characterId)
    {
        Selector?.LockItems();
        Mark(characterId);
    }

    private void OnCharacterLoaded() => Selector?.UnlockItems();

    private void OnAssetUpdateFailed(DbModelType type)
    {
        // The target id moves on only in the callback given to ReplaceCharacter, so after a
        // failure it can still name the old character, and the mark returns there.
        if (type == DbModelType.Character) Mark(PageModel.SwitchTargetCharacterId);
    }

    /// <summary>Moves the selection without switching anybody.</summary>
    private void Mark(long characterId)
    {
        _suppressCharacterViewUpdate = true;
        ChangeSelection(characterId, true);
        _suppressCharacterViewUpdate = false;
    }

    private void SwitchableCharacterClicked(IEntity character)
    {
        if (_suppressCharacterViewUpdate) return;

        PageModel.OnCharacterToSwitchClicked();
        var replacedId = PageModel.SwitchTargetCharacterId;
        var replaced = LevelManager.GetRequiredTargetEvent().GetCharacterControllerByCharacterId(replacedId)?.Character;

        // Nobody can stand in two places: the one replaced would only vanish.
        var isThereAlready = LevelManager.GetRequiredTargetEvent().GetCharacterControllerByCharacterId(character.Id) is not null;
        if (replaced is null || isThereAlready)
        {
            // No replacement starts on this path. The mark goes back to the character that stays,
            // and the page model is told at once that the switch is over, because no load will
            // follow to do so.
            Mark(replacedId);
            PageModel.ConfirmCharacterLoaded();
            return;
        }

        // The count includes the controller about to change. A count of 1 means nobody else uses
        // the character, so it may be unloaded; 2 > 1 keeps it loaded for the other controller.
        // Outside the post-record editor the level is not searched and the old character is
        // unloaded.
        var isUsedElsewhere = PageModel.IsPostRecordEditorOpened
            && LevelManager.GetRequiredLevel().AllCharacterControllers().Count(controller => controller.CharacterId == replacedId) > 1;
        LevelManager.ReplaceCharacter(
            replaced, characterManager.Choose(character, PageModel), unloadOld: !isUsedElsewhere,
            _ => PageModel.SetSwitchTargetCharacterId(character.Id));
    }
}
