/*
 * Holds what the character selectors have in common. SetupView lets the subclass build its
 * selector through CreateSelector, adds the characters already chosen and wraps the result in a
 * holder. Between Initialize and CleanUp, a refused character loses access in the items that show
 * him.
 */
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Pages.LevelEditor.Selection;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Builds one kind of character selector, and turns what is picked in it into changes of the event.</summary>
public abstract class BaseCharactersUIHandler(
    BaseEditorPageModel pageModel, ILevelManager levelManager, CharactersPaginationLoader.Factory factory)
{
    private static readonly ICategory[] CATEGORIES =
    [
        new CharacterInfoCategory { Id = CharactersPaginationLoader.MY_CATEGORY },
        new CharacterInfoCategory { Id = CharactersPaginationLoader.FRIENDS_CATEGORY },
        new CharacterInfoCategory { Id = CharactersPaginationLoader.STARS_CATEGORY },
    ];

    public abstract CharacterUIHandlerType Type { get; }

    /// <summary>
    /// Null until SetupView has run; each further SetupView replaces it together with the selector.
    /// </summary>
    public AssetSelectorsHolder? AssetSelectorsHolder { get; private set; }

    protected BaseEditorPageModel PageModel => pageModel;

    protected ILevelManager LevelManager => levelManager;

    protected BaseCharacterAssetSelector? Selector { get; private set; }

    public virtual void SetupView(CharacterFullInfo[] selectedItems, long universeId)
    {
        // The loaders get a lambda instead of the selector, because these parameters exist before
        // CreateSelector returns. It reads the property when it is called, so a loader made
        // earlier sees the newest selector.
        Selector = CreateSelector(new PaginatedAssetSelectorParameters<CharactersPaginationLoader, CharacterInfo>
        {
            DisplayName = "Characters",
            Categories = CATEGORIES,
            LoaderCreator = categoryId => factory.CreateCategoryLoader(categoryId, () => Selector, universeId),
            SearchLoaderCreator =
                filter => factory.CreateSearchLoader(filter, () => Selector, universeId, CharactersPaginationLoader.FRIENDS_CATEGORY),
        });
        // Added ahead of any loaded page, so that a selection by id can find these characters at
        // once.
        Selector.AddItems(selectedItems.Select(character => new AssetSelectionCharacterModel(character)));
        AssetSelectorsHolder = new AssetSelectorsHolder([Selector]);
    }

    public virtual void Initialize() => PageModel.CharacterRefused += Refuse;

    public virtual void CleanUp() => PageModel.CharacterRefused -= Refuse;

    protected abstract BaseCharacterAssetSelector CreateSelector(
        PaginatedAssetSelectorParameters<CharactersPaginationLoader, CharacterInfo> parameters);

    /// <summary>As a tap on the character's item would.</summary>
    protected void ChangeSelection(long characterId, bool isSelected) =>
        Selector?.AssetSelectionHandler.ChangeItemSelection(Selector.Models.FirstOrDefault(item => item.ItemId == characterId), isSelected);

    private void Refuse(CharacterInfo character)
    {
        // Goes through all models and doesn't stop at the first match, so the same id in several
        // items is handled too. Without a selector the loop is empty.
        foreach (var item in Selector?.Models.OfType<AssetSelectionCharacterModel>() ?? [])
            if (item.ItemId == character.Id) item.HasAccess = false;
    }
}
