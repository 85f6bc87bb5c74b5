/*
 * Ties the wardrobe's strips, item list, sliders, colours and filters together. SetSettings comes
 * first, then Setup builds the strips, and Clear undoes Setup. A choice runs downwards: the
 * category strip selects a category, that selects a sub-category, and ShowItems then opens a list
 * or sliders for it. User choices are passed on as events, while changes of the character come
 * back through the character editor and refresh selections, colours and sliders. CurrentCategory
 * and CurrentSubCategory are the state that nearly all of this reads.
 */
using Configs;
using Extensions;
using Filtering;
using Modules.Amplitude;
using Modules.AssetsStoraging.Core;
using Modules.KavomiUMA;
using Modules.LevelManaging.Editing;
using Modules.WardrobeManaging;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.EditorSettings;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using static Common.Constants.Wardrobes;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>
/// Lets the user browse the wardrobe. It never changes the avatar: it reports choices to its host, and follows the edit model.
/// </summary>
public abstract class WardrobePanelUIBase : Component
{
    [Expected] private CategoriesHolder _categoriesHolder = null!;
    [Expected] private SubCategoriesHolder _subCategoriesHolder = null!;
    [Expected] private WardrobeItemsHolder _wardrobesHolder = null!;
    [Expected] private AdjustmentHolder _adjustmentHolder = null!;
    [Expected] private ColorsHolder _colorsHolder = null!;
    [Expected] private ColorPalettePanel _palettePanel = null!;
    [Expected] private SceneObject _contentPanel = null!;
    [Expected] private FilteringPanelUI _filteringPanel = null!;
    [Expected] private FilteringButton _filteringButton = null!;
    [Expected] private EquippedItemsPanel _equippedItemsPanel = null!;
    [Expected] private Button _equippedItemsButton = null!;
    [Expected] private Label _equippedItemsCounter = null!;
    [Optional] private WardrobePanelExtraSettings? _wardrobePanelExtraSettings;

    [Inject] private ICharacterEditor _characterEditor = null!;
    [Inject] private IWardrobeCategoriesProvider _wardrobeCategoriesProvider = null!;
    [Inject] private DNASlidersGroupingSettings _dnaSlidersGroupingSettings = null!;
    [Inject] private ColorPalletHidingConfiguration _colorPalletHidingConfiguration = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;

    /// <summary>
    /// Made once and kept, because ShowItems and UpdateOutfitList recognise the outfits by
    /// comparing CurrentCategory with this object; the collections category is recognised in the
    /// same way.
    /// </summary>
    private readonly WardrobeCategory _outfitsCategory =
        MakeCategory(DRESS_UP_CATEGORY_ID, "Looks", CategoriesHolder.OUTFITS_TYPE_CATEGORY_ID);
    private readonly WardrobeCategory _themeCollectionsCategory =
        MakeCategory(COLLECTIONS_CATEGORY_ID, "Collections", CLOTHES_CATEGORY_TYPE_ID);

    /// <summary>An outfit, such as that of a take, keeps no shapes.</summary>
    private bool _isForOutfit;

    public event Action<IEntity>? ItemSelected;
    public event Action<IEntity>? PurchaseRequested;
    public event Action<UmaAdjustment, float>? AdjustmentChanged;
    public event Action<UmaAdjustment, float, float>? AdjustmentChangedDiff;
    public event Action<string, Color32>? ColorPicked;
    public event Action<long, long>? CategoryChanged;
    public event Action<long>? SubCategorySelected;

    /// <summary>The colour picker has opened or closed.</summary>
    public event Action<bool>? DnaPanelShown;

    public event Action? SaveOutfitClicked;

    public WardrobeCategory? CurrentCategory { get; private set; }
    public WardrobeSubCategory? CurrentSubCategory { get; private set; }
    /// <summary>
    /// The item list holds the value. It changes through SetGenderId, not through the genderId
    /// given to Setup.
    /// </summary>
    public long GenderId => _wardrobesHolder.GenderId;

    [Inject] protected ClothesCabinet ClothesCabinet { get; private set; } = null!;
    [Inject] protected IMetadataProvider MetadataProvider { get; private set; } = null!;

    protected CharacterEditorSettings? EditorSettings { get; private set; }
    protected long StartCategoryTypeId { get; private set; }
    protected long? StartCategoryId { get; private set; }
    protected long? StartSubCategoryId { get; private set; }

    /// <summary>
    /// Without editor settings or filter settings, filtering is allowed.
    /// </summary>
    private bool AllowsFiltering => EditorSettings?.FilterSettings?.AllowFiltering != false;

    /// <summary>All of the category's when its "All" entry is chosen.</summary>
    private long[] CurrentSubCategoryIds =>
        CurrentSubCategory!.Id < 0 ? [.. CurrentCategory!.SubCategories.Select(subCategory => subCategory.Id)] : [CurrentSubCategory.Id];

    public void SetSettings(UmaEditorArgs args)
    {
        // Has to happen before Setup, which hands these settings to the strips and uses
        // _isForOutfit to decide which sub-categories to offer.
        EditorSettings = args.CharacterEditorSettings;
        (_wardrobesHolder.TaskId, _wardrobesHolder.FilteringSetting) = (args.TaskId, args.DefaultFilteringSetting);
        // A theme collection wins over the requested category: it opens the collections category
        // with the collection as its sub-category.
        if (args.ThemeCollectionId is { } collection) SetStartCategories(args.CategoryTypeId, COLLECTIONS_CATEGORY_ID, collection);
        else SetStartCategories(args.CategoryTypeId, args.CategoryId, args.SubCategoryId);

        _isForOutfit = args.ConfirmActionType == CharacterEditorConfirmActionType.SaveOutfitAsAutomatic;
        _filteringButton.SceneObject.SetActive(AllowsFiltering);
        // Visibility goes through the button's SceneObject; this call tells the button whether any
        // filter is set.
        _filteringButton.SetActive(!args.DefaultFilteringSetting.IsNoFiltersSetted);
    }

    /// <summary>
    /// Forgetting the current choice matters: the selection handlers ignore a category or
    /// sub-category that is already current, so without it the start choice could not be opened
    /// again.
    /// </summary>
    public void SetStartCategories(long startCategoryTypeId, long? startCategoryId, long? startSubCategoryId)
    {
        (CurrentCategory, CurrentSubCategory) = (null, null);
        (StartCategoryTypeId, StartCategoryId, StartSubCategoryId) = (startCategoryTypeId, startCategoryId, startSubCategoryId);
    }

    /// <summary>Makes the strips; once between two clears.</summary>
    public virtual void Setup(bool isOnboarding, long genderId)
    {
        // Turned into a list once, so that the sliders and both strips work on the same category
        // objects.
        var categories = _wardrobeCategoriesProvider.GetWardrobeCategories(genderId).ToList();
        ClothesCabinet.AddSliders(categories);
        _categoriesHolder.SetSettings(EditorSettings);
        _categoriesHolder.Setup([.. categories, _outfitsCategory, _themeCollectionsCategory], isOnboarding);

        var universe = MetadataProvider.MetadataStartPack!.GetUniverseByGenderId(genderId);
        _subCategoriesHolder.SetSettings(EditorSettings);
        // The same onboarding test as in the category strip, so a category left out there gets no
        // row of sub-categories here.
        foreach (var category in categories.Where(category => CategoriesHolder.IsOffered(category, isOnboarding)))
            _subCategoriesHolder.Setup(category, isOnboarding, IsOffered);
        // The favourite and recent entries are added by the strip itself, since this category has
        // no sub-categories. A second Setup without a Clear would throw here at the latest, as the
        // strip would already hold this object.
        _subCategoriesHolder.Setup(_outfitsCategory, isOnboarding: false, IsOffered);
        _subCategoriesHolder.Setup(_themeCollectionsCategory,
            ClothesCabinet.ThemeCollections.Where(theme => theme.UniverseId == universe?.Id));

        _characterEditor.CharacterChanged += OnCharacterChanged;
        _characterEditor.CharacterDNAChanged += OnCharacterDNAChanged;
    }

    public virtual void Show()
    {
        SceneObject.SetActive(true);
        // Without extra settings the comparison is null == false, which is not true, so the strip
        // is left alone.
        if (StartCategoryId is { } start && _wardrobePanelExtraSettings?.ShouldShowOtherCategories(start) == false)
            _categoriesHolder.Hide();
        _equippedItemsPanel.Hide();
    }

    public virtual void Clear()
    {
        // Setup subscribes again, so leaving these handlers on would make each character change
        // run them twice.
        _characterEditor.CharacterDNAChanged -= OnCharacterDNAChanged;
        _characterEditor.CharacterChanged -= OnCharacterChanged;
        (CurrentCategory, CurrentSubCategory) = (null, null);
        BaseWardrobePanelUIHolder[] holders = [_categoriesHolder, _subCategoriesHolder, _wardrobesHolder, _adjustmentHolder, _colorsHolder];
        // Holders that are null are skipped, so the remaining ones are still cleared.
        foreach (var holder in holders.Where(holder => holder != null)) holder.Clear();
    }

    public void SetGenderId(long genderID)
    {
        _equippedItemsPanel.SetGenderID(genderID);
        // The equipped panel gets the id in any case, but the item list is reloaded only for a
        // different gender, and only if a sub-category is open.
        if (GenderId == genderID) return;

        _wardrobesHolder.GenderId = genderID;
        if (CurrentSubCategory is not null) ShowItems();
    }

    public void SwitchCategoryType(WardrobeCategoryType categoryType, long? startCategory = null)
    {
        // Without an explicit start category the stored one is used. If it belongs to another
        // type, the strip falls back to the first category of the requested type.
        startCategory ??= StartCategoryId;
        _categoriesHolder.ShowCategoriesForType(categoryType.Id, startCategory,
            _wardrobePanelExtraSettings?.GetCategoriesToHide(startCategory) ?? []);
        // Also closes a colour picker left open from the previous type, and raises DnaPanelShown
        // with false even if none was open.
        HideColorAndAdjustmentPanels();
    }

    public void SwitchCategory(long categoryId, long wardrobeSubCategoryId)
    {
        // The lookup goes to the sub-category strip, so an unknown category, or a call before
        // Setup, changes nothing.
        if (GetWardrobeCategoryById(categoryId) is not { } category) return;

        // Must precede Show, which reads StartCategoryId. The base Show selects no category
        // itself; that is left to the override.
        SetStartCategories(category.WardrobeCategoryTypeId, categoryId, wardrobeSubCategoryId);
        Show();
        CategoryChanged?.Invoke(categoryId, wardrobeSubCategoryId);
    }

    /// <summary>Takes what the character wears.</summary>
    public void UpdateSelected(IReadOnlyCollection<IEntity> entities, bool updateEquippedItems)
    {
        // Comes first because UpdateColorPallet looks at the selected items of this list to decide
        // whether the palette is offered.
        _wardrobesHolder.UpdateSelections(entities);
        if (updateEquippedItems) UpdateEquppedItemsList(entities);
        UpdateColorPallet();
    }

    public void UpdateLoadingState(IEntity? entity)
    {
        _wardrobesHolder.UpdateLoadingItem(entity);
        _equippedItemsPanel.Items.UpdateLoadingItem(entity);
    }

    public void UpdateAfterPurchase(IEntity entity)
    {
        _wardrobesHolder.UpdateAfterPurchase(entity);
        _equippedItemsPanel.Items.UpdateLoadingItem(null);
    }

    public void UpdateOutfitList()
    {
        // If another category is open nothing is reloaded; the outfits are requested when the user
        // goes there.
        if (CurrentCategory == _outfitsCategory) ShowItems();
    }

    /// <summary>Marks the colours that the character has.</summary>
    public void UpdateColorSelections()
    {
        // A sub-category without a shared colour has nothing to mark.
        if (CurrentSubCategory?.UmaSharedColorId is null) return;

        var colors = _characterEditor.GetColors();
        _palettePanel.UpdateSelections(colors);
        _colorsHolder.UpdateSelections(colors);
    }

    public void SetDefaultDNAs(Gender gender) => _adjustmentHolder.SetStartValues(gender);

    public WardrobeCategory? GetWardrobeCategoryById(long id) => _subCategoriesHolder.GetWardrobeCategoryById(id);

    public WardrobeSubCategory? GetWardrobeSubCategoryById(long id) => _subCategoriesHolder.GetWardrobeSubCategoryById(id);

    public void HideColorAndAdjustmentPanels() => ShowColorPicker(false);

    protected virtual void ShowColorPicker(bool isShown)
    {
        // Opening needs a current sub-category. The palette button that leads here is shown only
        // for one with a shared colour.
        if (isShown) _colorsHolder.ShowColorsForSubCategory(CurrentSubCategory!);
        _colorsHolder.SetActive(isShown);
        _contentPanel.SetActive(!isShown);
        // Follows the switch above because it hides the palette while the colours holder is
        // active.
        UpdateColorPallet();
        DnaPanelShown?.Invoke(isShown);
    }

    /// <summary>Before the first activation: the dress-up view sets its panel up while it is hidden.</summary>
    [Inject]
    protected void Construct()
    {
        _categoriesHolder.CategorySelected += OnCategorySelected;
        _subCategoriesHolder.SubCategorySelected += OnSubCategorySelected;
        foreach (var list in new[] { _wardrobesHolder, _equippedItemsPanel.Items })
        {
            // The lambdas read the panel's events at the moment of the call, so hosts that
            // subscribe after this wiring are reached too. Both lists, all items and worn items,
            // report through the same two events.
            list.WardrobeItemSelected += entity => ItemSelected?.Invoke(entity);
            list.WardrobePurchaseRequested += entity => PurchaseRequested?.Invoke(entity);
        }

        _adjustmentHolder.AdjustmentChanged += (adjustment, value) => AdjustmentChanged?.Invoke(adjustment, value);
        _adjustmentHolder.AdjustmentChangedDiff += (adjustment, start, end) => AdjustmentChangedDiff?.Invoke(adjustment, start, end);
        _colorsHolder.ColorPicked += OnColorPicked;
        _palettePanel.ColorPicked += OnColorPicked;
        _palettePanel.ColorButtonClicked += () => ShowColorPicker(true);
        _equippedItemsButton.OnClick += _equippedItemsPanel.Show;
        _filteringButton.AddButtonAction(OpenFilters);
        _filteringPanel.FilteringApplied += OnFilteringApplied;
    }

    /// <summary>
    /// A sort order of -1 puts these categories ahead of those with an order of 0 or more. The
    /// empty sub-category list lets the strips go through them like any other category.
    /// </summary>
    private static WardrobeCategory MakeCategory(long id, string name, long typeId) =>
        new() { Id = id, Name = name, WardrobeCategoryTypeId = typeId, SortOrder = -1, SubCategories = [] };

    private bool HasSliders(long subCategoryId) =>
        _dnaSlidersGroupingSettings.GroupingSettings.Exists(grouping => grouping.GetId() == subCategoryId);

    /// <summary>
    /// When an outfit is being saved, sub-categories that are edited with sliders are left out.
    /// </summary>
    private bool IsOffered(WardrobeSubCategory subCategory) => !_isForOutfit || !HasSliders(subCategory.Id);

    private void OnCategorySelected(WardrobeCategory category)
    {
        // The strip can report one selection twice, by its toggle and directly; the second report
        // ends here.
        if (category == CurrentCategory) return;

        // Set before the rest, because DescribeCategory reads it and the strip selects a
        // sub-category within the call below, which leads to ShowItems.
        CurrentCategory = category;
        _amplitudeManager.LogEventWithEventProperties("asset_category_selected", DescribeCategory());
        // The start sub-category counts only in the category that has it; elsewhere the strip
        // takes its first entry.
        _subCategoriesHolder.ShowSubCategoriesForCategory(category, StartSubCategoryId);
    }

    private void OnSubCategorySelected(WardrobeSubCategory subCategory)
    {
        if (subCategory == CurrentSubCategory) return;

        var properties = DescribeCategory();
        (properties["SubCategory ID"], properties["SubCategory Name"]) = (subCategory.Id, subCategory.Name);
        _amplitudeManager.LogEventWithEventProperties("asset_sub_category_selected", properties);

        _characterEditor.SetSubCategory(subCategory.Id);
        // The palette and ShowItems read this property, so it has to change before they run.
        CurrentSubCategory = subCategory;
        // The colours are loaded before UpdateColorPallet decides whether to show the palette.
        if (subCategory.UmaSharedColorId is { } colorId) _palettePanel.UpdateColorsList(colorId);
        UpdateColorPallet();
        ShowItems();
        // Comes last, so that listeners such as SwitchWardrobeCategoryButton see the new category
        // and sub-category.
        SubCategorySelected?.Invoke(subCategory.Id);
    }

    /// <summary>
    /// Needs a current category. Each call makes a new dictionary, so the caller may add its own
    /// entries.
    /// </summary>
    private Dictionary<string, object> DescribeCategory() =>
        new() { ["Category ID"] = CurrentCategory!.Id, ["Category Name"] = CurrentCategory.Name };

    private void ShowItems()
    {
        // Both a category and a sub-category must be open; callers that can run earlier check this
        // first.
        var id = CurrentSubCategory!.Id;
        var isCollection = CurrentCategory == _themeCollectionsCategory;
        // Collections are ruled out first, because their entries carry collection ids, which could
        // equal the id of a slider sub-category.
        var isSliders = !isCollection && HasSliders(id);
        var hasClothes = !isSliders && CurrentCategory != _outfitsCategory;
        _filteringButton.SceneObject.SetActive(AllowsFiltering && hasClothes);
        _wardrobesHolder.SetActive(!isSliders);
        _adjustmentHolder.SetActive(isSliders);
        _wardrobesHolder.ChangeAssetsToggleVisibility(false);
        _wardrobesHolder.CurrentThemeCollectionId = isCollection ? id : null;
        // A category with a negative id passes no sub-category. For the "All" entry of category 7
        // the list gets -7.
        _wardrobesHolder.CurrentSubCategoryId = CurrentCategory!.Id < 0 ? null : id;

        if (isSliders)
        {
            // The item list is hidden now, so what it was still loading is no longer wanted.
            _wardrobesHolder.CancelLoading();
            _adjustmentHolder.ShowAdjustmentsForSubCategory(CurrentSubCategory);
            // Fills the sliders with the character's present values. This works only because the
            // adjustment holder was activated above; an inactive one is skipped.
            OnCharacterDNAChanged();
        }
        else if (isCollection) _wardrobesHolder.ShowItems(WardrobeItemsHolder.CategoryType.ThemeCollection);
        else if (id == RECENT_OUTFIT_SUBCATEGORY_ID) _wardrobesHolder.ShowItems(WardrobeItemsHolder.CategoryType.Outfit);
        else if (id == FAVOURITE_OUTFIT_SUBCATEGORY_ID)
            _wardrobesHolder.ShowItems(WardrobeItemsHolder.CategoryType.Outfit, OnCreateOutfitClick);
        else _wardrobesHolder.ShowItems(WardrobeItemsHolder.CategoryType.Regular, OnClearButtonClick);
    }

    /// <summary>Some colours are offered only while something is worn that they would colour.</summary>
    private void UpdateColorPallet()
    {
        // No shared colour, or an open colour picker, hides the palette. Otherwise it shows unless
        // the configuration names a current sub-category and nothing worn belongs to one. With 12
        // configured and open, a worn item listed under 12 and 15 brings the palette up; with no
        // such item it stays hidden.
        if (CurrentSubCategory?.UmaSharedColorId is null || _colorsHolder.IsActiveSelf()) _palettePanel.Hide();
        else _palettePanel.SetActive(!_colorPalletHidingConfiguration.SubCategoryIDs.Intersect(CurrentSubCategoryIds).Any()
            || GetWornItems().Any(item => item.WardrobeSubCategoryIds?.Intersect(CurrentSubCategoryIds).Any() == true));
        UpdateColorSelections();
    }

    /// <summary>
    /// Selected entities of other kinds are dropped, as only WardrobeFullInfo carries the
    /// sub-category ids needed here.
    /// </summary>
    private IEnumerable<WardrobeFullInfo> GetWornItems() => _wardrobesHolder.GetSelectedItems().OfType<WardrobeFullInfo>();

    /// <summary>An item belongs to the first of its sub-categories; the others only list it too.</summary>
    private void OnClearButtonClick()
    {
        // An item listed under 12 and then 15 is cleared from 12 but not from 15. Items without
        // sub-categories never match. Under "All", the ids of the whole category count.
        var wornHere = GetWornItems()
            .Where(item => item.WardrobeSubCategoryIds is [var first, ..] && CurrentSubCategoryIds.Contains(first));
        // Each item is reported as if it had been tapped. The array is a snapshot, because the
        // host's reaction may change the selection that the query reads.
        foreach (var item in wornHere.ToArray()) ItemSelected?.Invoke(item.ToShortInfo());
    }

    private void OnCreateOutfitClick() => SaveOutfitClicked?.Invoke();

    private void OnColorPicked(string name, Color32 color)
    {
        // The host hears first, so that if it applies the colour at once, the marks below are read
        // from the updated character.
        ColorPicked?.Invoke(name, color);
        UpdateColorSelections();
    }

    private void UpdateEquppedItemsList(IEnumerable<IEntity> entities)
    {
        // Leaves out entities that do not become a WardrobeShortInfo, items of the body type, and
        // items whose category the strip does not know, for which the lookup gives null. The
        // counter shows what remains.
        var equipped = entities
            .Select(entity => entity.ToListed())
            .OfType<WardrobeShortInfo>()
            .Where(item => GetWardrobeCategoryById(item.WardrobeCategoryId) is { WardrobeCategoryTypeId: not BODY_CATEGORY_TYPE_ID })
            .ToList();
        _equippedItemsPanel.Setup(equipped);
        _equippedItemsCounter.Text = equipped.Count.ToString();
    }

    private void OnCharacterChanged(IEntity[] entities) => UpdateSelected(entities, updateEquippedItems: true);

    private void OnCharacterDNAChanged()
    {
        // Hidden sliders are not updated; ShowItems calls this method when it opens them.
        if (_adjustmentHolder.IsActiveSelf()) _adjustmentHolder.UpdateDnaValues(_characterEditor.GetDNAValues());
        UpdateColorSelections();
    }

    private void OpenFilters()
    {
        // The panel starts from the filter now in force, handed over before it appears.
        _filteringPanel.SetFilteringSettings(_wardrobesHolder.FilteringSetting);
        _filteringPanel.Show();
    }

    private void OnFilteringApplied(FilteringSetting setting)
    {
        // Stored before the reload, which uses it. With no sub-category open, it simply waits for
        // the first list.
        _wardrobesHolder.FilteringSetting = setting;
        _filteringButton.SetActive(!setting.IsNoFiltersSetted);
        if (CurrentSubCategory is not null) ShowItems();
    }
}
