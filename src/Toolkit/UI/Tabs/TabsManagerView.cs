namespace UIManaging.Common.Abstract.Tabs;

/// <summary>A bar of tabs, made from what the page hands over. A mark lies at the selected one.</summary>
public class TabsManagerView<TArgs> : Component where TArgs : TabsManagerArgs
{
    [Expected] private ViewSpawner _viewSpawner = null!;
    [Expected] private ToggleGroup _toggleGroup = null!;
    [Optional] private RectTransform? _mark;

    private List<TabView> _tabViews = [];
    private (TabView? Tab, float Start, float Width) _marked;

    /// <summary>The user is selecting a tab; the page learns first that it begins, then that it is done.</summary>
    public event Action<int>? TabSelectionStarted;

    public event Action<int>? TabSelectionCompleted;

    /// <summary>The user has tapped the tab that he is on.</summary>
    public event Action? SelectedTabTapped;

    public IReadOnlyList<TabView> TabViews => _tabViews;

    public TArgs? TabsManagerArgs { get; private set; }

    public virtual void Init(TArgs tabsManagerArgs)
    {
        if (TabsManagerArgs is { } former) former.OnSelectedTabIndexChangedEvent -= FollowPage;
        TabsManagerArgs = tabsManagerArgs;
        _tabViews = [.. SpawnTabs()];
        foreach (var tab in _tabViews)
        {
            tab.Toggle.Group = _toggleGroup;
            tab.OnSelected += FollowUser;
            tab.OnTappedAgain += () => SelectedTabTapped?.Invoke();
        }

        SceneObject.GetOrAddComponent<CanvasGroup>().Alpha = 1;
        OnTabsSpawned();

        tabsManagerArgs.OnSelectedTabIndexChangedEvent += FollowPage;
        FollowPage();

        // Else the mark would be seen to jump in the second frame.
        LayoutQueue.RebuildAll();
        MoveMark();
    }

    /// <summary>Makes the bar invisible until its next tabs; it keeps its room.</summary>
    public void Hide() => SceneObject.GetOrAddComponent<CanvasGroup>().Alpha = 0;

    /// <summary>Answers the tabs in their order, each with its model.</summary>
    protected virtual IEnumerable<TabView> SpawnTabs() =>
        _viewSpawner.Spawn<TabModel, TabView>(TabsManagerArgs!.Tabs.Where(tab => tab.Enabled));

    protected virtual void OnTabsSpawned() { }

    protected virtual void OnToggleSetOn(int index, bool setByUser) { }

    protected override void OnLateUpdate() => MoveMark();

    protected override void OnDestroyed()
    {
        if (TabsManagerArgs is { } args) args.OnSelectedTabIndexChangedEvent -= FollowPage;
    }

    /// <summary>The mark glides to another tab, and stays with its own when names and numbers move the tabs.</summary>
    private void MoveMark()
    {
        if (_mark == null) return;

        var selected = _tabViews.Find(tab => tab.Index == TabsManagerArgs!.SelectedTabIndex);
        _mark.SceneObject.SetActive(selected is not null);
        if (selected is null) return;

        var rect = (RectTransform)selected.Transform;
        if (_marked == (selected, rect.AnchoredPosition.X, rect.Width)) return;

        _mark.SlideTo(rect, isAnimated: _marked.Tab is not null && _marked.Tab != selected);
        _marked = (selected, rect.AnchoredPosition.X, rect.Width);
    }

    private void FollowPage()
    {
        foreach (var tab in _tabViews) tab.SetValueSilent(tab.Index == TabsManagerArgs!.SelectedTabIndex);
        OnToggleSetOn(TabsManagerArgs!.SelectedTabIndex, setByUser: false);
    }

    private void FollowUser(int index, string name)
    {
        TabSelectionStarted?.Invoke(index);
        TabsManagerArgs!.SetSelectedTabIndexSilent(index);
        OnToggleSetOn(index, setByUser: true);
        TabSelectionCompleted?.Invoke(index);
    }
}

public class TabsManagerView : TabsManagerView<TabsManagerArgs>;
