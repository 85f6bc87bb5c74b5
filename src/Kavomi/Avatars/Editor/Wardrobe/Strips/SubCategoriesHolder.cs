/*
 * Keeps a row of sub-category tiles for every category it was set up with and shows one row at a
 * time. The two Setup methods fill rows, from a category's own sub-categories or from theme
 * collections, and ShowSubCategoriesForCategory reveals a row and selects a tile in it. Selections
 * leave through SubCategorySelected. The stored rows also serve the lookups by id, which find
 * nothing before Setup or after Clear.
 */
using Common;
using Extensions;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Localization;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>The strip with the sub-categories of one category.</summary>
public sealed class SubCategoriesHolder : WardrobeStrip
{
    [Expected] private SubCategoryItem _itemTemplate = null!;

    [Inject] private UmaEditorCategoriesLocalization _categoriesLocalization = null!;

    private readonly Dictionary<WardrobeCategory, List<SubCategoryItem>> _subCategoriesInCategory = [];

    public event Action<WardrobeSubCategory>? SubCategorySelected;

    public void Setup(WardrobeCategory category, bool isOnboarding, Func<WardrobeSubCategory, bool> isOffered)
    {
        // Stays null when the settings do not list this category or its sub-categories, and null
        // allows all of them.
        var allowed = EditorSettings?.WardrobeCategories?.Find(settings => settings.Id == category.Id)?.Subcategories;
        var sorted = category.SubCategories
            .Where(subCategory => allowed?.Exists(settings => settings.Id == subCategory.Id) != false && isOffered(subCategory))
            .OrderBy(subCategory => subCategory.SortOrder)
            .ToList();

        var entries = new List<WardrobeSubCategory>();
        // The "All" entry has the negated category id, so category 7 gets -7, and the panel reads
        // a negative id as the whole category. It borrows the colour of the first allowed
        // sub-category, even one that onboarding leaves out below.
        if (category.HasSubCategoryAll)
            entries.Add(new() { Id = -category.Id, Name = "All", UmaSharedColorId = sorted.FirstOrDefault()?.UmaSharedColorId });
        if (category.Id == Constants.Wardrobes.DRESS_UP_CATEGORY_ID)
        {
            entries.Add(new() { Id = Constants.Wardrobes.FAVOURITE_OUTFIT_SUBCATEGORY_ID,
                Name = _categoriesLocalization.FavouriteOutfitsTab });
            entries.Add(new() { Id = Constants.Wardrobes.RECENT_OUTFIT_SUBCATEGORY_ID, Name = "Recent Outfits" });
        }

        // Onboarding filters only the real sub-categories; the entries added above stay.
        entries.AddRange(sorted.Where(subCategory => !isOnboarding || subCategory.HasFreeAssets));
        // Add throws if the category is already there, so a category can be set up once between
        // two clears.
        _subCategoriesInCategory.Add(category, entries.ConvertAll(CreateItem));
    }

    /// <summary>
    /// Each theme collection poses as a sub-category that carries the collection's id, so code that
    /// gets such an id must know that the collections category is open.
    /// </summary>
    public void Setup(WardrobeCategory category, IEnumerable<ThemeCollectionInfo> themeCollections) => _subCategoriesInCategory.Add(
        category, [.. themeCollections.Select(collection => CreateItem(new() { Id = collection.Id, Name = collection.Name.Localized() }))]);

    /// <summary>Selects the start sub-category if the category has it, else its first one.</summary>
    public void ShowSubCategoriesForCategory(WardrobeCategory targetCategory, long? startSubCategoryId)
    {
        foreach (var (category, items) in _subCategoriesInCategory) items.ForEach(item => item.SetActive(category.Id == targetCategory.Id));

        // A category that was never set up gives an empty row; all tiles are then hidden and
        // nothing is selected.
        var shown = _subCategoriesInCategory.FirstOrDefault(entry => entry.Key.Id == targetCategory.Id).Value ?? [];
        if ((shown.Find(item => item.Entity.Id == startSubCategoryId) ?? shown.FirstOrDefault()) is not { } target) return;

        target.Toggle.IsOn = true;
        // Raised even if the toggle was already on and reports no change, which may make the
        // listener hear of the same choice twice.
        SubCategorySelected?.Invoke(target.Entity);
    }

    public WardrobeCategory? GetWardrobeCategoryById(long id) =>
        _subCategoriesInCategory.Keys.FirstOrDefault(category => category.Id == id);

    public WardrobeSubCategory? GetWardrobeSubCategoryById(long id) =>
        _subCategoriesInCategory.Values.SelectMany(items => items).FirstOrDefault(item => item.Entity.Id == id)?.Entity;

    public override void Clear()
    {
        foreach (var items in _subCategoriesInCategory.Values) DestroyAll(items);
        // The rows must go too: the panel reuses its own category objects, and adding them again
        // in the next Setup would throw.
        _subCategoriesInCategory.Clear();
    }

    private SubCategoryItem CreateItem(WardrobeSubCategory subCategory)
    {
        var item = CreateItem(_itemTemplate, () => SubCategorySelected?.Invoke(subCategory));
        item.Setup(subCategory);
        item.SetLocalizedName(_categoriesLocalization);
        return item;
    }
}
