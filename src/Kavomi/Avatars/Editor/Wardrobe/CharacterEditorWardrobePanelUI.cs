/*
 * Adds tabs for category types on top of the base panel. Setup makes a tab for each type that the
 * editor settings allow, Show opens the one to start with, and Clear destroys them. Setup has to
 * come before Show, which needs at least one tab.
 */
using Common;
using Extensions;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Localization;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>The wardrobe panel of the character editor, with a tab for each type of category.</summary>
public sealed class CharacterEditorWardrobePanelUI : WardrobePanelUIBase
{
    [Expected] private ToggleGroup _tabTypeSwitcher = null!;
    [Expected] private CategoryTypeToggle _tabTemplate = null!;

    [Inject] private UmaEditorCategoriesLocalization _localization = null!;

    private readonly List<CategoryTypeToggle> _categoryTypeToggles = [];

    public override void Setup(bool isOnboarding, long genderId)
    {
        foreach (var type in ClothesCabinet.CategoryTypes.Where(IsAllowed))
        {
            var tab = _tabTemplate.SceneObject.Copy(_tabTypeSwitcher.Transform).GetComponent<CategoryTypeToggle>()!;
            tab.Setup(type);
            tab.SetLocalizedName(_localization);
            tab.Toggle.Group = _tabTypeSwitcher;
            tab.Toggle.OnValueChanged += isOn =>
            {
                if (isOn) SwitchCategoryType(type);
            };
            _categoryTypeToggles.Add(tab);
        }

        base.Setup(isOnboarding, genderId);
    }

    public override void Show()
    {
        // Falls back to the first tab when the wanted type has none.
        var tab = _categoryTypeToggles.Find(tab => tab.CategoryType.Id == StartCategoryTypeId) ?? _categoryTypeToggles[0];
        tab.Toggle.IsOn = true;
        // Turning the toggle on may already switch through its handler, without a category. This
        // call comes after it, so the start category prevails.
        SwitchCategoryType(tab.CategoryType, FindCategoryOfStartSubCategory());
        base.Show();
    }

    public override void Clear()
    {
        foreach (var tab in _categoryTypeToggles.Where(tab => tab != null)) tab.SceneObject.DestroyNow();
        _categoryTypeToggles.Clear();
        base.Clear();
    }

    /// <summary>
    /// Outfits are always allowed, and without a list of categories so is everything. Otherwise one
    /// listed category is enough for its type.
    /// </summary>
    private bool IsAllowed(WardrobeCategoryType type) =>
        type.Id == CategoriesHolder.OUTFITS_TYPE_CATEGORY_ID
        || EditorSettings?.WardrobeCategories is not { } allowed
        || ClothesCabinet.Categories.Any(category =>
            category.WardrobeCategoryTypeId == type.Id && allowed.Exists(entry => entry.Id == category.Id));

    /// <summary>
    /// Null leaves the choice of category open. With a negative start category, the sub-category id
    /// holds the category with its sign turned: -7 gives 7. Otherwise the category is found by the
    /// sub-category it contains.
    /// </summary>
    private long? FindCategoryOfStartSubCategory() => StartCategoryId switch
    {
        null or 0 or Constants.Wardrobes.COLLECTIONS_CATEGORY_ID => null,
        < 0 => StartSubCategoryId is { } all ? Math.Abs(all) : null,
        _ => MetadataProvider.WardrobeCategories.FirstOrDefault(category =>
            category.SubCategories.Exists(sub => sub.Id == StartSubCategoryId))?.Id,
    };
}
