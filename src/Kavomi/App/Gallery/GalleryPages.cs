/*
 * Fills one gallery page with fixed sample data, so that its bars, rows and wheels can be seen
 * without a server. OnCreated sets up the tabs, the people and video rows and the navigation bar;
 * OnStarted fills the wheels. Rows are filled by their position in the arrays, however many there
 * are, but the wheels are addressed as 0 and 1, so that array needs at least two entries.
 */
using System.Globalization;
using Navigation.Args;
using Navigation.Bar;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;
using Ravura.VideoServer.Models;
using UIManaging.Common;
using UIManaging.Common.Abstract.Tabs;
using UIManaging.Common.ScrollSelector;
using UIManaging.Common.SearchPanel;

namespace Kavomi.Gallery;

/// <summary>What pages are made of: bars and rows with sample content.</summary>
public sealed class GalleryPages : Component
{
    [Expected] private TabsManagerView _tabs = null!;
    [Expected] private SearchUserBaseItemView[] _people = [];
    [Expected] private VideoListItem[] _videos = [];
    [Expected] private ScrollSelectorView[] _wheels = [];

    protected override void OnCreated()
    {
        _tabs.Init(new TabsManagerArgs([
            new TabModel(0, "For you"),
            new TabModel(1, "Friends") { CountProvideFunc = () => Task.FromResult(12) },
            new TabModel(2, "Crew"),
        ]));
        // The follow flags repeat after four rows: neither, only you, only they, both. Followers
        // shrink fast, 12345, 301, 76, so that long and short numbers show.
        for (var i = 0; i < _people.Length; i++) _people[i].Initialize(SamplePerson(i));
        // Integer division gives 70000, 769 and 386 likes for the first three.
        for (var i = 0; i < _videos.Length; i++)
            _videos[i].Initialize(
                new LevelPreviewItemArgs(new Video { KPI = new VideoKPI { Likes = 70_000 / (i * 90 + 1) } }, onClick: null));
        GetComponentInChildren<NavigationBarToggle>(true)!.Switch(true);
        GetComponentInChildren<NavBarNotificationBubble>(true)!.Show(3);
    }

    protected override void OnStarted()
    {
        // MonthNames has thirteen entries, the last one empty in a twelve-month calendar, hence
        // the cut.
        _wheels[0].Initialize(new ScrollSelectorModel(CultureInfo.CurrentCulture.DateTimeFormat.MonthNames[..12], 4));
        _wheels[1].Initialize(new ScrollSelectorModel([.. Enumerable.Range(1950, 70).Select(year => year.ToString())], 57));
    }

    /// <summary>Each of them follows and is followed in another way.</summary>
    private static Profile SamplePerson(int number) => new()
    {
        MainGroupId = number + 1,
        NickName = GalleryPeople.NameOf(number),
        KPI = new ProfileKPI { FollowersCount = 12_345 / (number * number * 40 + 1) },
        YouFollowUser = number % 2 == 1,
        UserFollowsYou = number / 2 % 2 == 1,
    };
}
