using Extensions;
using Ravura.Models.Common;
using UIManaging.Common.Abstract.Tabs;
using UIManaging.Localization;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>A selector with category tabs and search. It holds all its entries at once, unless a subclass pages them.</summary>
public abstract class MainAssetSelectorModel : AssetSelectorModel
{
    public const int MY_ASSETS_TAB_INDEX = AssetCategoryTabsManagerArgs.MY_ASSETS_TAB_INDEX;
    public const int RECOMMENDED_TAB_INDEX = AssetCategoryTabsManagerArgs.RECOMMENDED_TAB_INDEX;

    protected MainAssetSelectorModel(
        string displayName, BaseAssetSelectionHandler handler, ICategory[] categories, bool showMyAssetsCategory = false,
        bool showRecommendedCategory = false) : base(displayName, handler)
    {
        Categories = categories;

        // The effects with animations stand under the same index as the user's own assets.
        ShowMyAssetsCategory = showMyAssetsCategory && categories.All(category => category.Id != MY_ASSETS_TAB_INDEX);
        ShowRecommendedCategory = showRecommendedCategory;
        var tabs = GetTabs();
        var firstTab = Array.Find(tabs, tab => tab.Index >= 0) ?? tabs.FirstOrDefault();
        TabsManagerArgs = new(tabs, firstTab?.Index ?? 0, ShowMyAssetsCategory, () => IsRecommendedTabShown);
    }

    /// <summary>The owner is to set anew the values that filter the selector's requests.</summary>
    public event Action? OnUpdateRequestValues;

    public event Action? OnInterruptDownload;

    public ICategory[] Categories { get; }

    /// <summary>Shown together with this one: the spawn positions of a set location, the variants of a filter.</summary>
    public AssetSelectorModel? SubSelector { get; set; }

    public AssetCategoryTabsManagerArgs TabsManagerArgs { get; }

    /// <summary>The panel is to move to the tab and the place of the selection.</summary>
    public bool RequestScrollPositionUpdate { get; set; }

    public bool ShowMyAssetsCategory { get; }

    public bool ShowRecommendedCategory { get; }

    /// <summary>A category's id, or the index of one of the two fixed tabs.</summary>
    public int CurrentTab => TabsManagerArgs.SelectedTabIndex;

    public bool IsMyAssetsCategory => ShowMyAssetsCategory && CurrentTab == MY_ASSETS_TAB_INDEX;

    public bool IsRecommendedCategory => ShowRecommendedCategory && CurrentTab == RECOMMENDED_TAB_INDEX;

    public virtual string NoAvailableAssetsMessage => Localization.AssetSearchEmptyPlaceholder;

    protected static LevelEditorAssetSelectorLocalization Localization { get; } = new();

    protected virtual bool IsRecommendedTabShown => ShowRecommendedCategory;

    public void UpdateRequestValues() => OnUpdateRequestValues?.Invoke();

    public void InterruptDownload() => OnInterruptDownload?.Invoke();

    public void UpdateTabs() => TabsManagerArgs.SetSelectedTabIndex(CurrentTab);

    public virtual bool IsStartOfScroll(long categoryId) => true;

    public virtual bool IsEndOfScroll(long categoryId) => true;

    public virtual void SetDefaultPageSize(int size) { }

    public virtual void SetFilter(string? filter) { }

    public virtual void SetStartingItem(long categoryId, long? itemId) { }

    public virtual Task DownloadInitialPage(long categoryId, bool force = false, CancellationToken token = default) => Task.CompletedTask;

    public virtual void DownloadFirstPage(long categoryId) { }

    public virtual void DownloadNextPage(long categoryId) { }

    public virtual List<AssetSelectionItemModel> GetItemsToShow(PaginationLoaderType type, long? categoryId = null, string? filter = null)
    {
        Func<AssetSelectionItemModel, bool>? belongs = type switch
        {
            PaginationLoaderType.Category => item => item.CategoryId == categoryId || categoryId < 0,
            PaginationLoaderType.Search => MakeSearch(filter),
            PaginationLoaderType.MyAssets => item => item.IsPurchased,
            PaginationLoaderType.Recommended => _ => true,
            _ => null,
        };
        if (belongs is null)
        {
            Log.Error($"Unknown pagination loader type {type}");
            return [];
        }

        var key = PaginationLoaderHelpers.LoaderTypeToString(type, categoryId, filter);
        return [.. GetItemsToShow().Where(belongs).OrderBy(item => item.IndexIn(key))];
    }

    public virtual void SetTabToSelection(bool allowAutoSwitchToRecommended)
    {
        if (SelectedItem is { } item) TabsManagerArgs.SetSelectedTabIndexSilent((int)item.CategoryId);
        LeaveHiddenTab();
    }

    /// <summary>The editor's settings and the spawn position can take away the tab that was open.</summary>
    public void LeaveHiddenTab()
    {
        var shown = TabsManagerArgs.Tabs.Where(tab => tab.Enabled).Select(tab => tab.Index).ToList();
        if (IsRecommendedTabShown) shown.Insert(0, RECOMMENDED_TAB_INDEX);
        if (shown.Count > 0 && !shown.Contains(CurrentTab) && !IsMyAssetsCategory) TabsManagerArgs.SetSelectedTabIndexSilent(shown[0]);
    }

    /// <summary>0 without a selection, -1 when the open tab does not hold it.</summary>
    public int GetSelectedItemIndexInCategory() =>
        SelectedItem is { } item ? GetItemsToShow(PaginationLoaderType.Category, CurrentTab).IndexOf(item) : 0;

    /// <summary>-1 unless the open tab holds the selection.</summary>
    public long GetSelectedItemIdInCategory()
    {
        var type = IsRecommendedCategory ? PaginationLoaderType.Recommended : PaginationLoaderType.Category;
        return SelectedItem is { } item && GetItemsToShow(type, CurrentTab).Contains(item) ? item.ItemId : -1;
    }

    protected virtual TabModel[] GetTabs() =>
    [
        .. Categories.Select(category => new TabModel((int)category.Id, category.Name.Localized())
        {
            ContainsNew = category is IAssetCategory { HasNew: true },
        }),
    ];

    protected virtual Func<AssetSelectionItemModel, bool> MakeSearch(string? text)
    {
        if (text is null)
        {
            Log.Error("Searching for null string");
            return _ => false;
        }

        var wordStart = text.ToWordStart();
        return item => wordStart(item.DisplayName);
    }
}
