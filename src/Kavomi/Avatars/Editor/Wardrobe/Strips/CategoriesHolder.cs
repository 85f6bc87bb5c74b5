/*
 * Builds a tile for each category the user may see and shows those of one category type at a time.
 * Setup makes the tiles hidden, and ShowCategoriesForType then reveals the matching ones and
 * selects one. A selection, whether by tap or by code, leaves through CategorySelected.
 */
using Common;
using Extensions;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>The strip with the categories of one type.</summary>
public sealed class CategoriesHolder : WardrobeStrip
{
    public const long OUTFITS_TYPE_CATEGORY_ID = Constants.Wardrobes.DRESS_UP_CATEGORY_TYPE_ID;

    [Expected] private CategoryItem _itemTemplate = null!;

    /// <summary>For the categories that the server does not know and has no picture of.</summary>
    [Expected] private CategoryItem _staticItemTemplate = null!;

    private readonly List<CategoryItem> _items = [];

    public event Action<WardrobeCategory>? CategorySelected;

    /// <summary>New users see only what holds something free.</summary>
    public static bool IsOffered(WardrobeCategory category, bool isOnboarding) =>
        !isOnboarding || category.WardrobeCategoryTypeId == OUTFITS_TYPE_CATEGORY_ID
            || category.SubCategories.Exists(sub => sub.HasFreeAssets);

    public void Setup(IEnumerable<WardrobeCategory> wardrobeCategories, bool isOnboarding)
    {
        // Both tests must pass: the editor settings have to allow the category, and during
        // onboarding it has to hold something free or be of the outfits type.
        var offered = wardrobeCategories.Where(category => IsAllowed(category) && IsOffered(category, isOnboarding));
        foreach (var category in offered.OrderBy(category => category.SortOrder))
        {
            // The template is chosen by the sign of the id: negative ids get the static one, which
            // needs no picture from the server.
            var item = CreateItem(category.Id < 0 ? _staticItemTemplate : _itemTemplate, () => CategorySelected?.Invoke(category));
            item.Setup(category);
            _items.Add(item);
        }
    }

    /// <summary>Selects the start category if the type has it, else its first one.</summary>
    public void ShowCategoriesForType(long categoriesTypeId, long? startCategoryId, IReadOnlyCollection<long> exceptIds)
    {
        // The outfits type hides the whole strip, yet a category is still selected below so that
        // its sub-categories open.
        SceneObject.SetActive(categoriesTypeId != OUTFITS_TYPE_CATEGORY_ID);
        var ofType = _items.FindAll(item => item.Entity.WardrobeCategoryTypeId == categoriesTypeId);
        foreach (var item in _items) item.SetActive(ofType.Contains(item) && !exceptIds.Contains(item.Entity.Id));
        // A start category of another type is not found among these tiles, so the first tile of
        // the type is taken. If the type has no tiles, nothing is selected.
        if ((ofType.Find(item => item.Entity.Id == startCategoryId) ?? ofType.FirstOrDefault()) is not { } target) return;

        target.Toggle.IsOn = true;
        // Raised directly because a toggle that was already on may report no change. The listener
        // can therefore hear of the same category twice and has to ignore the repeat.
        CategorySelected?.Invoke(target.Entity);
    }

    public override void Clear() => DestroyAll(_items);

    /// <summary>
    /// Missing settings, or settings without a category list, allow everything, since null differs
    /// from false. Negative ids pass without being looked up.
    /// </summary>
    private bool IsAllowed(WardrobeCategory category) =>
        category.Id < 0 || EditorSettings?.WardrobeCategories?.Exists(allowed => allowed.Id == category.Id) != false;
}
