/*
 * Builds the asset selectors of an editor page from the metadata categories and the paginated
 * loaders, and hands their selection events to the handlers given by the derived page.
 * CreateParameters gives the paginated selectors a common set of loaders. Spawn points and filter
 * variants have no loaders of their own: their selectors must be built first, are attached as sub
 * selectors, and get items from each page of locations or filters. The body animation selector
 * also asks for request values, which are taken from the target event.
 */
using Extensions;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using UIManaging.Pages.LevelEditor.Selection;

namespace UIManaging.Pages.LevelEditor;

public abstract partial class LevelEditorUiBase
{
    private const Resolution THUMBNAIL_RESOLUTION = Resolution._128x128;
    /// <summary>
    /// The items of both sub selectors are put under this one category.
    /// </summary>
    private const long SUB_ITEM_CATEGORY = 1;

    [Inject] private SetLocationPaginationLoader.Factory _setLocationFactory = null!;
    [Inject] private BodyAnimationPaginationLoader.Factory _bodyAnimationFactory = null!;
    [Inject] private CameraFilterPaginationLoader.Factory _cameraFilterFactory = null!;
    [Inject] private VfxPaginationLoader.Factory _vfxFactory = null!;

    /// <summary>The categories with one of the ids; all of them without ids.</summary>
    protected static ICategory[] Narrow<T>(IEnumerable<T> categories, IReadOnlyCollection<long>? ids) where T : ICategory =>
        [.. categories.Where(category => ids is not { Count: > 0 } || ids.Contains(category.Id)).Cast<ICategory>()];

    /// <summary>
    /// Decides both the tabs of the body animation selector and which of them can be switched off
    /// for a spawn point, so the result should be the same for both uses.
    /// </summary>
    protected abstract ICategory[] GetBodyAnimationCategories();

    protected ICategory[] GetVoiceFilterCategories() => [.. (MetaData.VoiceFilterCategories ?? []).OrderBy(category => category.SortOrder)];

    protected BodyAnimationCategory[] GetAllBodyAnimationCategories() =>
        [.. (MetaData.BodyAnimationCategories ?? []).OrderBy(category => category.SortOrder)];

    /// <summary>
    /// Throws if no category has this id, which includes a null id.
    /// </summary>
    protected BodyAnimationCategory GetBodyAnimationCategory(long? stickToCategoryId) =>
        GetAllBodyAnimationCategories().First(category => category.Id == stickToCategoryId);

    /// <summary>
    /// A template listed in several categories is returned once, at its first place.
    /// </summary>
    protected CameraAnimationTemplate[] GetAllCameraTemplates() =>
        [.. MetaData.CameraCategories.SelectMany(category => category.CameraAnimationTemplates ?? []).DistinctBy(template => template.Id)];

    /// <summary>
    /// The result follows the order of the metadata and not that of the ids: asking for 9 and 4
    /// gives 4, 9 if the metadata lists 4 first. Unknown ids are dropped without an error.
    /// </summary>
    protected CameraAnimationTemplate[] GetCameraTemplates(IEnumerable<long> ids) =>
        [.. GetAllCameraTemplates().Where(template => ids.Contains(template.Id))];

    /// <summary>The templates that the editor's settings allow, and all of them when the settings name none that exist.</summary>
    protected CameraAnimationTemplate[] GetOfferedCameraTemplates(bool allowsAll, IEnumerable<long> allowedIds)
    {
        // An empty array stands for no restriction. If only id 7 is allowed and no template has
        // it, the result is all templates, so the selector is not left empty.
        var allowed = allowsAll ? [] : GetCameraTemplates(allowedIds);
        return allowed.Length > 0 ? allowed : GetAllCameraTemplates();
    }

    protected void SetupSpawnPointsView(Action<AssetSelectionItemModel> onSpawnPointSelected)
    {
        // Starts without items; UpdateSpawnPointsView adds them as pages of locations arrive.
        SpawnPositionAssetSelector = new SpawnPositionAssetSelector("Spawn Points");
        SpawnPositionAssetSelector.OnSelectedItemChangedEvent += onSpawnPointSelected;
    }

    /// <summary>After <see cref="SetupSpawnPointsView"/>, whose selector gets its items from the pages of this one.</summary>
    protected void SetupSetLocations(
        Action<AssetSelectionItemModel> onSetLocationSelected, bool allowPhoto, bool allowVideo,
        long? taskId = null, IReadOnlyCollection<long>? categoryIds = null, bool showMyAssetsCategory = true)
    {
        // The selector does not exist yet when its loaders are made, so they get a function that
        // reads the property later.
        var parameters = CreateParameters(
            "Locations",
            Narrow((MetaData.SetLocationCategories ?? []).OrderBy(category => category.SortOrder), categoryIds),
            _setLocationFactory, () => SetLocationAssetSelector, taskId, onPageLoaded: UpdateSpawnPointsView);
        // Replaces the value true that CreateParameters sets for all selectors.
        parameters.ShowMyAssetsCategory = showMyAssetsCategory;
        // The sub selector is read at this moment. If the spawn point selector were built
        // afterwards, this one would keep null.
        SetLocationAssetSelector =
            new SetLocationAssetSelector(parameters, allowPhoto, allowVideo) { SubSelector = SpawnPositionAssetSelector };
        SetLocationAssetSelector.OnSelectedItemChangedEvent += onSetLocationSelected;
    }

    protected void SetupBodyAnimationsView(
        Action<AssetSelectionItemModel> onSelected, long? stickToCategoryId = null, bool isPoses = false, long? taskId = null)
    {
        Func<AssetSelectorModel?> selector = () => BodyAnimationsAssetSelector;
        var parameters = CreateParameters("Animations", GetBodyAnimationCategories(), _bodyAnimationFactory, selector, taskId);
        // The recommended tab has its own loader, made here because CreateParameters covers only
        // categories, search and the user's own assets.
        parameters.RecommendedLoader = _bodyAnimationFactory.CreateRecommendedLoader(selector, Universe.Id, stickToCategoryId, taskId);
        parameters.ShowRecommendedCategory = true;
        // Poses are offered without the user's own assets and, below, without the button to
        // revert.
        parameters.ShowMyAssetsCategory = !isPoses;
        BodyAnimationsAssetSelector = new BodyAnimationAssetSelector(parameters, showRevertButton: !isPoses);
        BodyAnimationsAssetSelector.OnSelectedItemChangedEvent += onSelected;
        // Lets the selector fetch the present cast and spawn point when it needs them, instead of
        // keeping values from the time it was built.
        BodyAnimationsAssetSelector.OnUpdateRequestValues += UpdateRequestValues;
    }

    protected void SetupCameraFiltersVariants(Action<AssetSelectionItemModel> onFilterVariantSelected)
    {
        CameraFilterVariantAssetSelector = new CameraFilterVariantAssetSelector("Filter Variants");
        CameraFilterVariantAssetSelector.OnSelectedItemChangedEvent += onFilterVariantSelected;
    }

    /// <summary>After <see cref="SetupCameraFiltersVariants"/>, whose selector gets its items from the pages of this one.</summary>
    protected void SetupCameraFilters(
        Action<AssetSelectionItemModel> onCameraFilterSelected, long? taskId = null, IReadOnlyCollection<long>? categoryIds = null)
    {
        // Each loaded page also goes to UpdateCameraFiltersVariants, as the variants come inside
        // their filters.
        var parameters = CreateParameters(
            "Camera Filters",
            Narrow((MetaData.CameraFilterCategories ?? []).OrderBy(category => category.SortOrder), categoryIds),
            _cameraFilterFactory, () => CameraFilterAssetSelector, taskId, onPageLoaded: UpdateCameraFiltersVariants);
        CameraFilterAssetSelector = new CameraFilterAssetSelector(parameters) { SubSelector = CameraFilterVariantAssetSelector };
        CameraFilterAssetSelector.OnSelectedItemChangedEvent += onCameraFilterSelected;
        // The holder lists only the filter selector; the variants are reached through it as its
        // sub selector.
        CameraFiltersHolder = new AssetSelectorsHolder([CameraFilterAssetSelector]);
    }

    protected void SetupVfxView(
        Action<AssetSelectionItemModel> onVfxSelected, long? taskId = null, IReadOnlyCollection<long>? categoryIds = null)
    {
        // Null or empty ids leave all effect categories in place.
        var categories = Narrow((MetaData.VfxCategories ?? []).OrderBy(category => category.SortOrder), categoryIds);
        VFXAssetSelector = new VfxAssetSelector(CreateParameters("VFX", categories, _vfxFactory, () => VFXAssetSelector, taskId));
        VFXAssetSelector.OnSelectedItemChangedEvent += onVfxSelected;
    }

    /// <param name="templates">Those that the user may choose; the first is the default.</param>
    protected virtual void SetupCameraAnimationsView(CameraAnimationTemplate[] templates)
    {
        // The manager learns all templates, while the selector below offers only the given ones.
        // The array must not be empty, because its first entry supplies the default.
        CameraTemplatesManager.SetupCameraAnimationTemplates(GetAllCameraTemplates(), templates.First().Id);

        // A category gets a tab only if it holds at least one offered template, so no tab opens
        // empty.
        var ids = templates.Select(template => template.Id).ToHashSet();
        var categories = MetaData.CameraCategories
            .Where(category => category.CameraAnimationTemplates?.Exists(template => ids.Contains(template.Id)) == true)
            .OrderBy(category => category.SortOrder);
        CameraAssetSelector = new CameraAssetSelector("Camera", [.. categories], MetaData, templates);
        CameraAssetSelector.OnSelectedItemChangedEvent += OnCameraAnimationSelected;
        CameraAssetSelector.OnSelectedItemSilentChangedEvent += OnCameraAnimationSelectedSilent;
    }

    /// <summary>Switches off the tabs that have no move for this many characters at this spawn point.</summary>
    protected void DisableNotSuitableCategoriesForTargetSpawnPoint()
    {
        // With two characters at a spot that supports movement types 1 and 3, a category that
        // lists type 3 for two characters stays on, one that lists only type 2 goes off, and so
        // does one without an entry for two. Without a spawn position only the recommended tab
        // remains.
        var ev = LevelManager.GetRequiredTargetEvent();
        var movementTypes = ev.GetTargetSpawnPosition()?.GetAllSupportedMovementTypes() ?? [];
        var characterCount = ev.GetUniqueCharactersCount();
        var suitableIds = GetBodyAnimationCategories().OfType<BodyAnimationCategory>()
            .Where(category =>
                category.CharacterCountMovementTypes?.GetValueOrDefault(characterCount)?.Intersect(movementTypes).Any() == true)
            .Select(category => category.Id)
            .Append(MainAssetSelectorModel.RECOMMENDED_TAB_INDEX)
            .ToHashSet();
        // Tab indexes are compared with category ids. The body animation selector must have been
        // set up before.
        foreach (var tab in BodyAnimationsAssetSelector!.TabsManagerArgs.Tabs) tab.Enabled = suitableIds.Contains(tab.Index);
    }

    private PaginatedAssetSelectorParameters<TLoader, TModel> CreateParameters<TLoader, TModel>(
        string displayName, ICategory[] categories, PaginationLoaderFactoryBase<TLoader, TModel> factory,
        Func<AssetSelectorModel?> selector, long? taskId, Action<ICollection<TModel>>? onPageLoaded = null)
        where TLoader : AssetSelectorPaginationLoader<TModel> where TModel : class, IEntity
    {
        // Category and search loaders are created when the selector asks for them, the loader of
        // the user's own assets at once. All three pass through Watched, so onPageLoaded hears of
        // their pages whichever way an asset was found.
        return new PaginatedAssetSelectorParameters<TLoader, TModel>
        {
            DisplayName = displayName,
            Categories = categories,
            LoaderCreator = categoryId => Watched(factory.CreateCategoryLoader(categoryId, selector, Universe.Id, taskId)),
            SearchLoaderCreator = filter => Watched(factory.CreateSearchLoader(filter, selector, Universe.Id, taskId: taskId)),
            MyAssetsLoader = Watched(factory.CreateMyAssetsLoader(selector, Universe.Id, taskId: taskId)),
            ShowMyAssetsCategory = true,
        };

        TLoader Watched(TLoader loader)
        {
            // Adding a null handler changes nothing, so selectors without a sub selector need no
            // separate path.
            loader.OnPageLoadedEvent += onPageLoaded;
            return loader;
        }
    }

    private void UpdateSpawnPointsView(ICollection<SetLocationFullInfo> setLocations)
    {
        // The index runs on across the locations of a page: with three spots in the first and two
        // in the second, they get 0 to 4. Each item keeps the id of its location, by which
        // OnSpawnPointSelected finds the place again.
        var items = setLocations
            .SelectMany(location => location.GetSpawnPositions(), (location, position) => (location, position))
            .Select((entry, index) => new AssetSelectionSpawnPositionModel(
                index, THUMBNAIL_RESOLUTION, entry.position, SUB_ITEM_CATEGORY, entry.location.Id, entry.location.Name));
        // Pages that arrive when there is no spawn point selector are passed over.
        SpawnPositionAssetSelector?.AddItems(items, initial: true);
    }

    private void UpdateCameraFiltersVariants(ICollection<CameraFilterInfo> cameraFilters)
    {
        // A filter without variants adds no items. Each item carries its whole filter, which
        // OnCameraFilterVariantSelected needs for the change.
        var items = cameraFilters
            .SelectMany(filter => filter.CameraFilterVariants ?? [], (filter, variant) => (filter, variant))
            .Select((entry, index) => new AssetSelectionCameraFilterVariantModel(
                index, THUMBNAIL_RESOLUTION, entry.variant, SUB_ITEM_CATEGORY, entry.filter, entry.filter.Name));
        CameraFilterVariantAssetSelector?.AddItems(items, initial: true);
    }

    private void UpdateRequestValues()
    {
        var (ev, selector) = (LevelManager.GetRequiredTargetEvent(), BodyAnimationsAssetSelector!);
        var spawnPosition = ev.GetTargetSpawnPosition();
        selector.CharacterCount = ev.GetUniqueCharactersCount();
        // The race is that of the first character, so the event must have at least one, and its
        // gender must be known to the metadata.
        selector.RaceId = MetaData.GetRaceByGenderId(ev.GetCharacters()[0].GenderId)!.Id;
        // Both movement values are null when the event has no target spawn position.
        selector.MainMovementTypeId = spawnPosition?.MovementTypeId;
        selector.AllMovementTypeIds = spawnPosition?.GetAllSupportedMovementTypes();
    }
}
