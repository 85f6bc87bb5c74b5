namespace UIManaging.Common.Abstract.Tabs;

/// <summary>One tab of a bar.</summary>
public class TabModel(int index, string name)
{
    public event Action? OnNameChangedEvent;

    /// <summary>What the page calls the tab; it need not be the place in the bar.</summary>
    public int Index => index;

    public string Name { get; private set; } = name;

    /// <summary>Others are left out of the bar.</summary>
    public bool Enabled { get; set; } = true;

    /// <summary>Marks the tab when the feed has new videos.</summary>
    public bool ShowUpdateMarker { get; init; }

    /// <summary>There is something new behind the tab.</summary>
    public bool ContainsNew { get; set; }

    /// <summary>Asked for a number that stands beside the name, unless it is 0.</summary>
    public Func<Task<int>>? CountProvideFunc { get; init; }

    public void SetName(string name)
    {
        Name = name;
        OnNameChangedEvent?.Invoke();
    }

    public override string ToString() => $"Index: {Index}, Name: {Name}";
}

/// <summary>The tabs of a page, and the selected one. Page and bar both change it.</summary>
public class TabsManagerArgs(TabModel[] tabs, int initialTabIndex = 0)
{
    /// <summary>The page has selected another tab.</summary>
    public event Action? OnSelectedTabIndexChangedEvent;

    public TabModel[] Tabs => tabs;

    public int SelectedTabIndex { get; private set; } = initialTabIndex;

    public TabModel? SelectedTab => Array.Find(tabs, tab => tab.Index == SelectedTabIndex);

    public void SetSelectedTabIndex(int tabIndex)
    {
        SetSelectedTabIndexSilent(tabIndex);
        OnSelectedTabIndexChangedEvent?.Invoke();
    }

    public void SetSelectedTabIndexSilent(int tabIndex) => SelectedTabIndex = tabIndex;

    public override string ToString() => string.Join<TabModel>(", ", tabs);
}
