/*
 * Carries the tabs of an asset selector to its view, with the choice of two fixed tabs for own and
 * recommended assets. The fixed tabs have negative indexes, which no array position can have.
 */
using UIManaging.Localization;

namespace UIManaging.Common.Abstract.Tabs;

/// <summary>The categories of an asset selector, and which of the two fixed tabs stand before them.</summary>
public sealed class AssetCategoryTabsManagerArgs(
    TabModel[] tabs, int initialTabIndex, bool showMyAssetsCategory, Func<bool>? showRecommendedCategoryFunc)
    : TabsManagerArgs(tabs, initialTabIndex)
{
    public const int MY_ASSETS_TAB_INDEX = -1;
    public const int RECOMMENDED_TAB_INDEX = -2;
    public static string MyAssetsTabName => Terms.Current.Get("SELECTOR_MY_ASSETS");
    public static string RecommendedTabName => Terms.Current.Get("SELECTOR_SUGGESTED");

    public AssetCategoryTabsManagerArgs(TabModel[] tabs, bool showMyAssetsCategory, Func<bool>? showRecommendedCategoryFunc)
        : this(tabs, 0, showMyAssetsCategory, showRecommendedCategoryFunc) { }

    public bool ShowMyAssetsCategory => showMyAssetsCategory;

    /// <summary>
    /// Asked anew at each read, so the answer can change between two spawns; without a function the
    /// tab is left out.
    /// </summary>
    public bool ShowRecommendedCategory => showRecommendedCategoryFunc?.Invoke() ?? false;
}
