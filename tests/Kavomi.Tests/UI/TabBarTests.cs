/*
 * Checks that a tab bar and the TabsManagerArgs it was given stay in step, whichever side makes
 * the change. The constructor puts the bar on the bench, initialises it and only then subscribes,
 * so _told holds nothing of the first selection. Each test then taps a tab or sets the index on
 * the arguments, and compares the events in _told with the tabs that are on.
 */
using UIManaging.Common.Abstract.Tabs;

namespace Kavomi.Tests.UI;

public sealed class TabBarTests : IDisposable
{
    private readonly PieceBench _bench = new();
    /// <summary>
    /// The indices are neither positions nor in a row, so mixing up index and position shows. The
    /// disabled tab gets no view.
    /// </summary>
    private readonly TabsManagerArgs _args = new(
        [new TabModel(5, "One"), new TabModel(-1, "Hidden") { Enabled = false }, new TabModel(7, "Two")], 7);
    private readonly TabsManagerView _bar;
    private readonly List<string> _told = [];

    public TabBarTests()
    {
        _bar = _bench.Put<TabsManagerView>("TabBar");
        _bar.Init(_args);
        _bar.TabSelectionStarted += index => _told.Add($"begins {index}");
        _bar.TabSelectionCompleted += index => _told.Add($"done {index}");
        _args.OnSelectedTabIndexChangedEvent += () => _told.Add("page");
    }

    private IEnumerable<int> TabsOn => _bar.TabViews.Where(tab => tab.Toggle.IsOn).Select(tab => tab.Index);

    public void Dispose() => _bench.Dispose();

    [Fact]
    public void The_page_hears_what_the_user_selects()
    {
        Assert.Equal([5, 7], _bar.TabViews.Select(tab => tab.Index));
        Assert.Equal([7], TabsOn);

        _bench.Tap("One");

        // A tap raises the bar's two events but not the one of the arguments, though their index
        // has changed too.
        Assert.Equal(["begins 5", "done 5"], _told);
        Assert.Equal(5, _args.SelectedTabIndex);
        Assert.Equal([5], TabsOn);
    }

    [Fact]
    public void The_bar_follows_the_page_in_silence()
    {
        _args.SetSelectedTabIndex(5);

        // The other way round only the arguments speak; an event from the bar here would send the
        // page's own change back to it.
        Assert.Equal(["page"], _told);
        Assert.Equal([5], TabsOn);
    }

    [Fact]
    public void New_tabs_take_the_place_of_the_former_ones()
    {
        _bar.Init(new TabsManagerArgs([new TabModel(1, "Only")], 1));
        // The former arguments are changed after the bar has left them. Had it kept listening,
        // this would disturb the selection of the new tab.
        _args.SetSelectedTabIndex(5);

        Assert.Equal([1], TabsOn);
        Assert.False(_bench.Shows("Two"));
    }
}
