/*
 * Builds the tab row of an asset selector and keeps the selected tab in view. SpawnTabs puts the
 * fixed tabs before those of the base class, and OnTabsSpawned hooks them all to the analytics
 * event and raises TabsCreated. A selection does not scroll at once: OnToggleSetOn leaves a
 * duration in _pendingScrollSeconds, and OnLateUpdate uses it up.
 */
using System.Numerics;
using Engine.Tweens;
using Modules.Amplitude;
using static UIManaging.Common.Abstract.Tabs.AssetCategoryTabsManagerArgs;

namespace UIManaging.Common.Abstract.Tabs;

/// <summary>The categories of an asset selector, in a row that scrolls to the selected one.</summary>
public sealed class AssetCategoryTabsManagerView : TabsManagerView<AssetCategoryTabsManagerArgs>
{
    private const double SCROLL_SECONDS = 0.1;

    [Expected] private ScrollView _scrollRect = null!;
    [Expected] private TabView _myAssetsTab = null!;
    [Expected] private TabView _recommendedTab = null!;

    [Inject] private AmplitudeManager _amplitudeManager = null!;

    /// <summary>
    /// Null when no scroll is due, 0 for a selection not made by the user. A second selection
    /// before the next update overwrites it, so only one scroll follows.
    /// </summary>
    private double? _pendingScrollSeconds;

    public event Action? TabsCreated;

    protected override IEnumerable<TabView> SpawnTabs()
    {
        var args = TabsManagerArgs!;
        var showsMyAssets = args.ShowMyAssetsCategory && _amplitudeManager.IsShoppingCartFeatureEnabled();
        return
        [
            .. ShowFixedTab(_myAssetsTab, showsMyAssets, new TabModel(MY_ASSETS_TAB_INDEX, MyAssetsTabName)),
            .. ShowFixedTab(_recommendedTab, args.ShowRecommendedCategory, new TabModel(RECOMMENDED_TAB_INDEX, RecommendedTabName)),
            .. base.SpawnTabs(),
        ];
    }

    protected override void OnTabsSpawned()
    {
        foreach (var tab in TabViews) tab.OnSelected += OnCategorySelected;
        LayoutQueue.RebuildAll();
        TabsCreated?.Invoke();
    }

    /// <summary>The row scrolls once it is laid out, which a hidden one is not.</summary>
    protected override void OnToggleSetOn(int index, bool setByUser) => _pendingScrollSeconds = setByUser ? SCROLL_SECONDS : 0;

    protected override void OnLateUpdate()
    {
        if (_pendingScrollSeconds is { } seconds) ScrollToSelected(seconds);
        _pendingScrollSeconds = null;
        base.OnLateUpdate();
    }

    private static TabView[] ShowFixedTab(TabView tab, bool isShown, TabModel model)
    {
        tab.SceneObject.SetActive(isShown);
        // A hidden tab is neither initialized nor returned, so it adds nothing to the spawned
        // tabs.
        if (!isShown) return [];

        tab.Initialize(model);
        return [tab];
    }

    private void ScrollToSelected(double seconds)
    {
        // Positions are measured below, so the layout has to be up to date first.
        LayoutQueue.RebuildAll();
        var goal = 0f;
        if (TabViews.FirstOrDefault(tab => tab.Toggle.IsOn) is { } selected)
        {
            var offCenter = selected.SceneObject.Rect!.GetWorldRect().Center.X - _scrollRect.SceneObject.Rect!.GetWorldRect().Center.X;
            // Brings the tab's centre to that of the view, within the ends of the row: at position
            // 100 with a range of 300, a tab 250 right of centre gives 350, held to 300; one 150
            // to the left gives -50, held to 0.
            goal = Math.Clamp(_scrollRect.Position.X + offCenter, 0, _scrollRect.Range.X);
        }

        _scrollRect.ScrollTo(() => new Vector2(goal, 0), seconds, Ease.InOutQuart);
    }

    private void OnCategorySelected(int id, string name) => _amplitudeManager.LogEventWithEventProperties(
        "asset_category_selected", new Dictionary<string, object> { ["Category ID"] = id, ["Category Name"] = name });
}
