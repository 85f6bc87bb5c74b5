/*
 * Lists the people around a user in three tabs with a search, and keeps the user's choices in the
 * page's args so that coming back can restore them. OnDisplayStart sets up the tabs, the profile
 * to search and the query, then calls OnTabSelectionCompleted, which also handles later tab
 * choices. That method passes the tab's filter to the search and to the message handler and starts
 * ShowRecommendations, which waits for data and must check afterwards that its tab is still
 * wanted.
 */
using Modules.Amplitude;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Common.Abstract.Tabs;
using UIManaging.Common.SearchPanel;
using UIManaging.Localization;
using UIManaging.Pages.Common.FollowersManagement.Recommendations;

namespace UIManaging.Pages.FollowersPage;

/// <summary>The friends and followers of a user, and whom he follows.</summary>
public sealed class FollowersPage : GenericPage<BaseFollowersPageArgs>
{
    [Expected] private Button _backButton = null!;
    [Expected] private TabsManagerView _tabManagerView = null!;
    [Expected] private SearchHandler _searchHandler = null!;
    [Expected] private FollowersEmptyListMessageHandler _followersMessageHandler = null!;

    [Expected] private FollowRecommendationsView _recommendations = null!;
    [Expected] private SceneObject _discoverPeopleButton = null!;

    [Inject] private FollowRecommendationsListModelProvider _recommendationsProvider = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private ProfileLocalization _localization = null!;

    public override PageId Id => PageId.FollowersPage;

    protected override float Place => _searchHandler.Place;

    protected override BaseFollowersPageArgs BackToPageArgs
    {
        // The query is copied when the args are asked for, while the tab index was already written
        // by OnTabSelectionCompleted.
        get
        {
            OpenPageArgs.SearchText = _searchHandler.Query;
            return OpenPageArgs;
        }
    }

    protected override void OnInit(PageManager pageManager)
    {
        _backButton.OnClick += pageManager.MoveBack;
        _tabManagerView.TabSelectionCompleted += OnTabSelectionCompleted;
    }

    protected override void OnDisplayStart(BaseFollowersPageArgs args)
    {
        base.OnDisplayStart(args);
        _tabManagerView.Init(new TabsManagerArgs(
        [
            new TabModel(BaseFollowersPageArgs.FRIENDS_TAB_INDEX, _localization.FriendsTab),
            new TabModel(BaseFollowersPageArgs.FOLLOWING_TAB_INDEX, _localization.FollowingTab),
            new TabModel(BaseFollowersPageArgs.FOLLOWERS_TAB_INDEX, _localization.FollowersTab),
        ], args.InitialTabIndex));
        _discoverPeopleButton.SetActive(args.IsLocalUser);
        if (args is RemoteUserFollowersPageArgs remote) _searchHandler.SetTargetProfile(remote.GroupId);
        else _searchHandler.SetTargetProfileToLocalUser();
        _searchHandler.Query = args.SearchText;
        // Called directly so that filter, message and recommendations are set for the first tab,
        // too.
        OnTabSelectionCompleted(args.InitialTabIndex);
        // Restores the value that the Place override reads from the same handler, after profile,
        // query and filter have been set.
        _searchHandler.Place = args.Place;
    }

    private void OnTabSelectionCompleted(int tabIndex)
    {
        // Must be written before ShowRecommendations runs, because that compares its own tab with
        // this value after waiting.
        OpenPageArgs.InitialTabIndex = tabIndex;
        var (filter, eventName) = tabIndex switch
        {
            BaseFollowersPageArgs.FRIENDS_TAB_INDEX => (UsersFilter.Friends, "friends_page"),
            BaseFollowersPageArgs.FOLLOWERS_TAB_INDEX => (UsersFilter.Followers, "follower_page"),
            _ => (UsersFilter.Followed, "following_page"),
        };
        _followersMessageHandler.Prepare(OpenPageArgs.IsLocalUser, filter);
        _searchHandler.SetUsersFilter(filter);
        ShowRecommendations(OpenPageArgs, tabIndex);
        _amplitudeManager.LogEvent(eventName);
    }

    /// <summary>The user finds them above his friends, and above those whom he follows.</summary>
    private async void ShowRecommendations(BaseFollowersPageArgs args, int tabIndex)
    {
        // Emptied before the check and the wait, so the former tab's recommendations don't remain
        // on a tab that has none or is still loading.
        _recommendations.Show([]);
        if (!args.IsLocalUser || tabIndex == BaseFollowersPageArgs.FOLLOWERS_TAB_INDEX) return;

        await _recommendationsProvider.PrefetchData();
        // Page and tab may both have changed during the wait. If Friends (0) is chosen and then
        // Following (2), the call for 0 finds 2 here and stops, and the call for 2 shows its own
        // list.
        if (!IsShowing(args) || args.InitialTabIndex != tabIndex) return;

        _recommendations.Show(_recommendationsProvider.GetListModel(
            tabIndex == BaseFollowersPageArgs.FRIENDS_TAB_INDEX
                ? FollowRecommendationsType.FollowBack
                : FollowRecommendationsType.Friends));
    }
}

/// <summary>Says why a list of people is empty.</summary>
public sealed class FollowersEmptyListMessageHandler : Component
{
    [Expected] private Label _message = null!;
    [Expected] private SearchPanelView _searchPanel = null!;

    [Inject] private ProfileLocalization _localization = null!;

    private string _reason = "";

    /// <summary>
    /// Stores the text without touching the label; OnEnabled puts it there. A filter other than
    /// Friends or Followers gets the text for followed people.
    /// </summary>
    public void Prepare(bool isLocalUser, UsersFilter filter) => _reason = (filter, isLocalUser) switch
    {
        (UsersFilter.Friends, true) => _localization.LocalUserFriendListPlaceholder,
        (UsersFilter.Friends, false) => _localization.RemoteUserFriendListPlaceholder,
        (UsersFilter.Followers, true) => _localization.LocalUserFollowersListPlaceholder,
        (UsersFilter.Followers, false) => _localization.RemoteUserFollowersListPlaceholder,
        (_, true) => _localization.LocalUserFollowingListPlaceholder,
        (_, false) => _localization.RemoteUserFollowingListPlaceholder,
    };

    /// <summary>
    /// Decided at the moment of enabling: with input in the search panel the search is named as the
    /// cause, otherwise the stored reason.
    /// </summary>
    protected override void OnEnabled() => _message.Text = _searchPanel.HasInput ? _localization.NobodyFound : _reason;
}
