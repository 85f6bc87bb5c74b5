/*
 * Opens the character selector, either for adding characters or for switching one. Both handlers
 * are created together with the manager and reused. A request picks one by its type, lets it set
 * up its view from the characters of the target event, and then passes the handler's selectors on
 * through OnDisplayCharacterSelector. Whoever shows the selector must have subscribed before the
 * request, as the event is raised once and not repeated.
 */
using Modules.CameraSystem.CameraSystemCore;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor.Selection;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor;

public enum CharacterUIHandlerType
{
    AddCharacters = 0,
    SwitchCharacters = 1,
}

/// <summary>Builds the character selector anew for each opening, and hands it to the page's view.</summary>
public interface ICharactersUIManager
{
    event Action<AssetSelectorsHolder> OnDisplayCharacterSelector;

    void DisplayTargetCharactersUiHandlerView(CharacterUIHandlerType handlerType, long universeId);

    BaseCharactersUIHandler GetCharacterUIHandler(CharacterUIHandlerType handlerType);
}

/// <summary>Serves both editors: each binds its own page model.</summary>
public sealed class CharactersUIManager(
    BaseEditorPageModel pageModel,
    ICameraSystem cameraSystem,
    CharacterManager characterManager,
    ILevelManager levelManager,
    CharactersPaginationLoader.Factory factory,
    SnackBarHelper snackBarHelper,
    LevelEditorAssetSelectorLocalization localization) : ICharactersUIManager
{
    /// <summary>
    /// Each value of CharacterUIHandlerType needs a handler in this list, because
    /// GetCharacterUIHandler uses First, which throws when none matches.
    /// </summary>
    private readonly BaseCharactersUIHandler[] _uiHandlers =
    [
        new AddCharactersUIHandler(pageModel, levelManager, cameraSystem, factory, snackBarHelper, localization),
        new SwitchCharactersUIHandler(pageModel, levelManager, characterManager, factory),
    ];

    public event Action<AssetSelectorsHolder>? OnDisplayCharacterSelector;

    public void DisplayTargetCharactersUiHandlerView(CharacterUIHandlerType handlerType, long universeId)
    {
        var handler = GetCharacterUIHandler(handlerType);
        var actors = levelManager.GetRequiredTargetEvent().CharacterController;
        // Has to run before the event is raised: AssetSelectorsHolder is read right afterwards and
        // is taken to be set by then. The characters are collected into a new list, in the order
        // of the event's controllers.
        handler.SetupView([.. actors.Select(controller => controller.Character)], universeId);
        OnDisplayCharacterSelector?.Invoke(handler.AssetSelectorsHolder!);
    }

    public BaseCharactersUIHandler GetCharacterUIHandler(CharacterUIHandlerType handlerType) =>
        _uiHandlers.First(handler => handler.Type == handlerType);
}
