/*
 * Connects a search field with a list of people. Typing, clearing the field or setting a filter
 * leads to Search, which cancels the running ProfileSearch and hands a new one to the list view.
 * That object asks for its pages through Ask, which picks the source by the filter: the server, or
 * the users that the page has named. Follow events are passed to the current search, so that its
 * rows stay right.
 */
using Extensions;
using Ravura.Models.ClientServer;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Common.SearchPanel;

public enum UsersFilter
{
    All = 0,
    Friends = 1,
    Followers = 2,
    Followed = 3,

    /// <summary>Those that the page has named.</summary>
    CustomList = 4,
}

/// <summary>Searches people by name, among all or among those who have to do with one user, and lists them.</summary>
public class SearchHandler : Component
{
    [Expected] private SearchPanelView _searchPanel = null!;
    [Expected] private SearchListView _searchListView = null!;
    [Optional] private bool _reloadOnClear = true;
    /// <summary>
    /// Counts only for the Friends filter, as _excludeMinors does only for All.
    /// </summary>
    [Optional] private bool _includeUsersWithCrew;
    [Optional] private bool _excludeMinors;

    [Inject] private IRavura _ravura = null!;
    [Inject] private FollowersManager _followersManager = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;

    private Profile[] _customProfiles = [];
    /// <summary>
    /// Null while nothing is listed; each new query gets a new object.
    /// </summary>
    private ProfileSearch? _search;
    private UsersFilter _usersFilter;
    /// <summary>
    /// Used by the Friends, Followers and Followed filters. Set it before the filter, because
    /// SetUsersFilter searches at once.
    /// </summary>
    private long _targetProfileGroupId;
    private bool _handlingEnabled = true;

    public event Action<Profile>? ProfileButtonClicked;

    public event Action? SearchCleared;

    /// <summary>The first answer to a new query has come, whatever it is.</summary>
    public event Action? SearchedProfilesLoaded;

    /// <summary>Set, it is searched for with the next change of the filter.</summary>
    public string Query { get => _searchPanel.Text; set => _searchPanel.SetTextWithoutNotify(value); }

    /// <inheritdoc cref="BaseRecyclingScrollerView{V,M}.Place" />
    public float Place { get => _searchListView.Place; set => _searchListView.Place = value; }

    /// <summary>People who are never listed.</summary>
    public HashSet<long> FilterGroupIds { get; set; } = [];

    /// <summary>Switched off, the list stays as it is whatever is typed.</summary>
    public void SetSearchHandling(bool isEnabled)
    {
        _handlingEnabled = isEnabled;
        // Catches up with what was typed while the handling was off.
        if (isEnabled) Search();
    }

    /// <summary>
    /// Needs a loaded profile, so somebody must be signed in.
    /// </summary>
    public void SetTargetProfileToLocalUser() => SetTargetProfile(_ravura.Profile!.GroupId);

    /// <summary>Whose friends, followers or followed users are searched from now on.</summary>
    public void SetTargetProfile(long groupId) => _targetProfileGroupId = groupId;

    /// <param name="filter">Among whom is searched.</param>
    /// <param name="silent">Without <see cref="SearchedProfilesLoaded"/>.</param>
    public void SetUsersFilter(UsersFilter filter, bool silent = false)
    {
        _usersFilter = filter;
        Search(silent);
    }

    /// <summary>Searches only among these users; the signed-in one is left out.</summary>
    public void SetUserList(IEnumerable<GroupShortInfo> users)
    {
        _customProfiles = [.. users.Where(user => user.Id != _localUser.GroupId).Select(user => user.ToProfile())];
        SetUsersFilter(UsersFilter.CustomList);
    }

    protected override void OnCreated()
    {
        _searchListView.ProfileButtonClicked += profile => ProfileButtonClicked?.Invoke(profile);
        _searchPanel.InputCompleted += _ => FollowInput();
        _searchPanel.InputCleared += OnSearchCleared;
        _followersManager.Followed += Update;
        _followersManager.UnFollowed += Update;
    }

    protected override void OnEnabled()
    {
        // Without a notification, so that emptying the field starts no search. With the handling
        // off the text stays.
        if (_handlingEnabled) _searchPanel.ClearWithoutNotify();
    }

    protected override void OnDisabled() => ClearList();

    protected override void OnDestroyed()
    {
        // The manager isn't part of this component and would go on calling it after its end.
        _followersManager.Followed -= Update;
        _followersManager.UnFollowed -= Update;
    }

    private void Update(Profile profile) => _search?.Update(profile);

    private void FollowInput()
    {
        if (_handlingEnabled) Search();
    }

    private void OnSearchCleared()
    {
        // With the handling off, SearchCleared isn't raised either.
        if (!_handlingEnabled) return;

        // Either everybody under the filter is listed again, or nobody until the next input.
        if (_reloadOnClear) Search();
        else ClearList();
        SearchCleared?.Invoke();
    }

    private void ClearList()
    {
        // An answer that is still on its way is then thrown away by ProfileSearch instead of being
        // added.
        _search?.Cancel();
        _search = null;
        _searchListView.CleanUp();
    }

    private void Search(bool silent = false)
    {
        _search?.Cancel();
        var query = _searchPanel.Text;
        // The query is fixed here, so later pages belong to the same text even if the field has
        // changed. The set of left-out people is handed over itself, not copied: an ID added to it
        // counts from the next page on.
        _search = new ProfileSearch((take, skip, token) => Ask(query, take, skip, token), FilterGroupIds);
        // Must be hooked up before Initialize hands the search to the list. It is raised for a
        // failed first answer too.
        if (!silent) _search.FirstAnswered += () => SearchedProfilesLoaded?.Invoke();
        // An empty query lists everybody under the filter, which doesn't count as a search result.
        _searchListView.IsSearchResult = query.Length > 0;
        _searchListView.Initialize(_search);
    }

    /// <summary>
    /// Named users are filtered, sorted and cut into pages here, as the server does for the rest.
    /// With 45 matches and 20 per page the third call skips 40 and returns 5; fewer than 20 tell
    /// ProfileSearch that this was the last page.
    /// </summary>
    private Task<ProfilesResult<Profile>> Ask(string query, int take, int skip, CancellationToken token) => _usersFilter switch
    {
        UsersFilter.All => _ravura.GetProfiles(take, skip, query, ProfileSorting.ByLevel, _excludeMinors, token),
        UsersFilter.Friends =>
            _ravura.GetFriends(_targetProfileGroupId, take, skip, query, _includeUsersWithCrew, startChatOnly: false, token),
        UsersFilter.Followers => _ravura.GetFollowersFor(_targetProfileGroupId, take, skip, query, token),
        UsersFilter.Followed => _ravura.GetFollowedBy(_targetProfileGroupId, take, skip, query, token),
        _ => Task.FromResult(new ProfilesResult<Profile>([.. _customProfiles
            .Where(profile => profile.NickName.HasPart(query))
            .OrderByCloseness(query, profile => profile.NickName)
            .Skip(skip)
            .Take(take)])),
    };
}
