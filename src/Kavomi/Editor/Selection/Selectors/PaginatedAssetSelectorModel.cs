/*
 * Joins several paged lists into one selector. Each category has a loader, and there may be others
 * for the user's own assets, the recommendations and the search; GetCurrentLoader picks the one
 * that paging calls go to. The entries of all lists share AllItems, where each entry holds its
 * position in a list under that loader's key. GetItemsToShow reads these positions, so they must
 * be forgotten whenever a loader starts anew or is given up.
 */
using Extensions;
using Ravura.Models.Common;
using UIManaging.Common.Abstract.Tabs;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>
/// LoaderCreator is called once for each category while the selector is built, SearchLoaderCreator
/// once for each non-empty filter. Without the latter a filter leaves the ordinary loaders in
/// charge.
/// </summary>
public sealed class PaginatedAssetSelectorParameters<TLoader, TModel>
    where TLoader : AssetSelectorPaginationLoader<TModel> where TModel : class, IEntity
{
    public string DisplayName { get; set; } = "";
    public ICategory[] Categories { get; set; } = [];
    public required Func<long, TLoader> LoaderCreator { get; set; }
    public Func<string, TLoader>? SearchLoaderCreator { get; set; }
    public TLoader? MyAssetsLoader { get; set; }
    public TLoader? RecommendedLoader { get; set; }
    public bool ShowMyAssetsCategory { get; set; }
    public bool ShowRecommendedCategory { get; set; }
}

/// <summary>A selector whose entries come from the server page by page, through one loader for each tab and one for the search.</summary>
public abstract class PaginatedAssetSelectorModel<TLoader, TModel> : MainAssetSelectorModel
    where TLoader : AssetSelectorPaginationLoader<TModel> where TModel : class, IEntity
{
    private readonly Dictionary<long, TLoader> _loaders;
    private readonly Func<string, TLoader>? _searchLoaderCreator;
    private readonly TLoader? _myAssetsLoader;
    /// <summary>
    /// Kept for search loaders, which are made after the size was set; null until then.
    /// </summary>
    private int? _defaultPageSize;

    protected PaginatedAssetSelectorModel(PaginatedAssetSelectorParameters<TLoader, TModel> parameters, BaseAssetSelectionHandler handler)
        : base(parameters.DisplayName, handler, parameters.Categories, parameters.ShowMyAssetsCategory, parameters.ShowRecommendedCategory)
    {
        // Category ids must be unique, since ToDictionary throws on a repeated key.
        _loaders = parameters.Categories.ToDictionary(category => category.Id, category => parameters.LoaderCreator(category.Id));
        _searchLoaderCreator = parameters.SearchLoaderCreator;
        _myAssetsLoader = parameters.MyAssetsLoader;
        RecommendedLoader = parameters.RecommendedLoader;
        // There is no search loader yet; SetFilter subscribes each one as it makes it.
        foreach (var loader in AllLoaders) ForgetIndicesOnReset(loader);
        OnInterruptDownload += DropLatePages;
    }

    /// <summary>
    /// During a search only the search loader counts, even if a category's page is still on its
    /// way.
    /// </summary>
    public override bool AwaitingData => SearchLoader?.AwaitingData ?? AllLoaders.Any(loader => loader.AwaitingData);

    protected TLoader? RecommendedLoader { get; }

    protected TLoader? SearchLoader { get; private set; }

    /// <summary>
    /// Put together anew on each read, so it includes the search loader of the moment; OfType drops
    /// the loaders that are null.
    /// </summary>
    protected IEnumerable<TLoader> AllLoaders =>
        _loaders.Values.Concat([_myAssetsLoader, RecommendedLoader, SearchLoader]).OfType<TLoader>();

    /// <summary>
    /// Without a loader both ends count as reached, as there is nothing to page through.
    /// </summary>
    public override bool IsStartOfScroll(long categoryId) => GetCurrentLoader(categoryId)?.StartOfScroll ?? true;

    public override bool IsEndOfScroll(long categoryId) => GetCurrentLoader(categoryId)?.EndOfScroll ?? true;

    public override void SetStartingItem(long categoryId, long? itemId) => GetCurrentLoader(categoryId)?.SetStartingItem(itemId);

    public override Task DownloadInitialPage(long categoryId, bool force = false, CancellationToken token = default) =>
        GetCurrentLoader(categoryId)?.DownloadInitialPage(force, token) ?? Task.CompletedTask;

    public override void DownloadFirstPage(long categoryId) => GetCurrentLoader(categoryId)?.DownloadFirstPage();

    public override void DownloadNextPage(long categoryId) => GetCurrentLoader(categoryId)?.DownloadNextPage();

    public override void SetDefaultPageSize(int size)
    {
        _defaultPageSize = size;
        foreach (var loader in AllLoaders) loader.SetDefaultPageSize(size);
    }

    /// <summary>
    /// An empty or null filter ends the search. Any other text gets a new loader, even if it is the
    /// same text as before.
    /// </summary>
    public override void SetFilter(string? filter)
    {
        if (SearchLoader is { } former)
        {
            // Not reset: it would send a first request that is still on its way once more.
            former.DropLatePages();
            // Positions from the former search would otherwise remain on the entries and could mix
            // with those of a later one.
            ForgetIndices(former);
        }

        SearchLoader = string.IsNullOrEmpty(filter) ? null : _searchLoaderCreator?.Invoke(filter);
        if (SearchLoader is null) return;

        if (_defaultPageSize is { } size) SearchLoader.SetDefaultPageSize(size);
        ForgetIndicesOnReset(SearchLoader);
    }

    public override void SetSelectedItems(long[]? itemIds = null, long[]? categoryId = null, bool silent = false)
    {
        // Ids and categories are paired by place, so arrays of unequal length set no starting
        // items. Items 12, 30 with categories 3, 4 start loader 3 at 12 and loader 4 at 30, while
        // the recommendations start at the first, 12. Categories without a loader are passed over.
        if (itemIds is not null && categoryId?.Length == itemIds.Length)
        {
            RequestScrollPositionUpdate = true;
            foreach (var (item, category) in itemIds.Zip(categoryId)) _loaders.GetValueOrDefault(category)?.SetStartingItem(item);
            if (itemIds.Length > 0 && ShowRecommendedCategory) RecommendedLoader?.SetStartingItem(itemIds[0]);
        }

        base.SetSelectedItems(itemIds, categoryId, silent);
    }

    /// <summary>Only what the list's own loader has delivered, so that there are no gaps.</summary>
    public override List<AssetSelectionItemModel> GetItemsToShow(PaginationLoaderType type, long? categoryId = null, string? filter = null)
    {
        // The guards matter: a list of own assets or recommendations gets its loader only while
        // that category is the current one, and otherwise comes out empty.
        var loader = type switch
        {
            PaginationLoaderType.Category when categoryId is { } id => _loaders.GetValueOrDefault(id),
            PaginationLoaderType.Search => SearchLoader,
            PaginationLoaderType.MyAssets when IsMyAssetsCategory => _myAssetsLoader,
            PaginationLoaderType.Recommended when IsRecommendedCategory => RecommendedLoader,
            _ => null,
        };
        var key = PaginationLoaderHelpers.LoaderTypeToString(type, categoryId, filter);
        // With 20 models delivered, the indices 0 to 19 are shown and an entry at 20, known from
        // elsewhere, is held back. A missing loader counts as 0, which lets nothing through.
        var loaded = loader?.Models.Count ?? 0;
        return base.GetItemsToShow(type, categoryId, filter).FindAll(item => item.IndexIn(key) >= 0 && item.IndexIn(key) < loaded);
    }

    public override void SetTabToSelection(bool allowAutoSwitchToRecommended)
    {
        // The recommended tab is kept only if the selected asset may be found there; in all other
        // cases the base class chooses.
        if (allowAutoSwitchToRecommended && IsRecommendedTabShown && SelectedItem is { } selected && MayBeRecommended(selected))
            TabsManagerArgs.SetSelectedTabIndexSilent(RECOMMENDED_TAB_INDEX);
        else base.SetTabToSelection(allowAutoSwitchToRecommended);
    }

    /// <summary>The server has searched, and knows more than the name.</summary>
    protected override Func<AssetSelectionItemModel, bool> MakeSearch(string? text) => _ => true;

    protected override void OnIsSelectedChangedByUser(AssetSelectionItemModel itemModel)
    {
        // The tapped entry becomes the starting item of its category and of the recommendations,
        // so that both lists are anchored to the new choice before the base class handles the tap.
        _loaders.GetValueOrDefault(itemModel.CategoryId)?.SetStartingItemSilent(itemModel.ItemId);
        if (ShowRecommendedCategory) RecommendedLoader?.SetStartingItemSilent(itemModel.ItemId);
        base.OnIsSelectedChangedByUser(itemModel);
    }

    /// <summary>Marks an event's asset, whose entry is made only where there is a data fetcher.</summary>
    protected void SelectEventAsset(long? itemId, long? categoryId, AssetSelectionItemModel? entry, bool silent)
    {
        // The entry goes in first, so that the id to be selected can already be among the entries.
        if (entry is not null) AddItems([entry]);
        ReplaceSelection(itemId, silent, categoryId);
    }

    /// <summary>
    /// The order is the precedence: a search hides every tab, then come the two special categories,
    /// and only then the category's own loader. Null for an id that has none.
    /// </summary>
    private TLoader? GetCurrentLoader(long categoryId)
    {
        if (SearchLoader is not null) return SearchLoader;
        if (IsMyAssetsCategory && _myAssetsLoader is not null) return _myAssetsLoader;
        if (IsRecommendedCategory && RecommendedLoader is not null) return RecommendedLoader;
        return _loaders.GetValueOrDefault(categoryId);
    }

    /// <summary>Until the first recommendations are there, any asset may be among them.</summary>
    private bool MayBeRecommended(AssetSelectionItemModel selected)
    {
        var key = PaginationLoaderHelpers.LoaderTypeToString(PaginationLoaderType.Recommended);
        var recommended = AllItems.FindAll(item => item.ItemIndices.ContainsKey(key));
        // Compares asset ids and not entries, because the selected entry may belong to another
        // category than the recommended one.
        return recommended.Count == 0 || recommended.Exists(item => item.ItemId == selected.ItemId);
    }

    private void ForgetIndicesOnReset(TLoader loader) => loader.OnIndexReset += () => ForgetIndices(loader);

    /// <summary>
    /// Removes only this loader's positions; the entries stay and keep their places in other lists.
    /// </summary>
    private void ForgetIndices(TLoader loader) => AllItems.ForEach(item => item.ItemIndices.Remove(loader.Key));

    private void DropLatePages()
    {
        foreach (var loader in AllLoaders) loader.DropLatePages();
    }
}
