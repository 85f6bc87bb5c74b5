/*
 * Keeps a list with several marks in step with the cast of the target event. A tap locks the items
 * and goes out through the page model; when CharacterLoaded comes back, the marks are compared
 * with the event's character ids and the items are unlocked. SetupView builds the selector, so it
 * has to run before anything can be tapped.
 */
using Common;
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor.Selection;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Puts one to three characters into the event, and takes them out again.</summary>
public sealed class AddCharactersUIHandler(
    BaseEditorPageModel pageModel,
    ILevelManager levelManager,
    ICameraSystem cameraSystem,
    CharactersPaginationLoader.Factory factory,
    SnackBarHelper snackBarHelper,
    LevelEditorAssetSelectorLocalization localization)
    : BaseCharactersUIHandler(pageModel, levelManager, factory)
{
    private const int MIN_CHARACTERS = 1;

    /// <summary>
    /// True from a tap until CharacterLoaded. Meanwhile a click on a character button doesn't touch
    /// the selection.
    /// </summary>
    private bool _isChanging;

    public override CharacterUIHandlerType Type => CharacterUIHandlerType.AddCharacters;

    public override void SetupView(CharacterFullInfo[] selectedItems, long universeId)
    {
        base.SetupView(selectedItems, universeId);
        Selector!.SetSelectedItems([.. selectedItems.Select(character => character.Id)]);
        _isChanging = false;
    }

    public override void Initialize()
    {
        base.Initialize();
        PageModel.CharacterButtonClicked += OnCharacterButtonClicked;
        PageModel.CharacterLoaded += OnCharacterLoaded;
    }

    public override void CleanUp()
    {
        PageModel.CharacterLoaded -= OnCharacterLoaded;
        PageModel.CharacterButtonClicked -= OnCharacterButtonClicked;
        base.CleanUp();
    }

    protected override BaseCharacterAssetSelector CreateSelector(
        PaginatedAssetSelectorParameters<CharactersPaginationLoader, CharacterInfo> parameters)
    {
        var selector = new CharacterAssetSelector(
            OnCharacterItemClicked, MIN_CHARACTERS, Constants.CHARACTERS_IN_EVENT_MAX, cameraSystem, parameters);
        selector.OnSelectedItemChangedByUserEvent += tapped =>
        {
            // With a full cast only a tap on an unmarked item brings the message; a tap on a
            // marked one is a wish to take him out.
            var isRefused = !tapped.IsSelected && selector.CastSize == Constants.CHARACTERS_IN_EVENT_MAX;
            if (isRefused) snackBarHelper.ShowInformationSnackBar(localization.CastFull);
        };
        return selector;
    }

    private void OnCharacterItemClicked(object character)
    {
        _isChanging = true;
        Selector!.LockItems();
        PageModel.OnCharacterItemClicked(character);
    }

    private void OnCharacterButtonClicked(long characterId)
    {
        if (!_isChanging) ChangeSelection(characterId, false);
    }

    /// <summary>Comes after a failure too: then the marks go back to who really is in the event.</summary>
    private void OnCharacterLoaded()
    {
        _isChanging = false;
        // CharacterLoaded can arrive before SetupView has built a selector; the flag is cleared
        // even then.
        if (Selector is null) return;

        var present = LevelManager.GetRequiredTargetEvent().GetUniqueCharacterIds();
        // Touches only the marks that are wrong: if A and B are marked and the event holds A
        // alone, only B is restored. ToArray finishes the query first, because RestoreSelection
        // changes the marks that the filter reads.
        foreach (var item in Selector.Models.Where(item => item.IsSelected != present.Contains(item.ItemId)).ToArray())
            Selector.RestoreSelection(item.ItemId, present.Contains(item.ItemId));
        Selector.UnlockItems();
    }
}
