/*
 * Shows a user's friends in a scrolling row whose first cell opens a page with more people.
 * Initializing draws the row at once with that cell alone, and Load fills in the friends after
 * reading first the profile and then the friends list. A failed read schedules Load again through
 * _retry. Since reading takes time, Load checks that the same group id is still shown before it
 * touches the row, and cleanup resets the retry and empties the data.
 */
using Navigation.Args;
using Navigation.Core;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.Home;

/// <summary>The friends of a user in one row, behind a cell that leads to more of them. Its model is the user's group id.</summary>
public sealed class FriendsRowView : BaseContextDataView<long>, ICellSource
{
    [Expected] private RecyclingScroller _scroller = null!;
    [Expected] private CellView _addFriendsCell = null!;
    [Expected] private CellView _friendCell = null!;
    /// <summary>
    /// The most friends requested; there is no further paging in this row.
    /// </summary>
    [Optional] private int _maxAmount = 50;

    [Inject] private ISocialRavura _ravura = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private PageManager _pageManager = null!;

    private readonly DelayedRetry _retry;
    private Profile? _userProfile;
    private Profile[] _profiles = [];

    public FriendsRowView() => _retry = new DelayedRetry(this, Load);

    /// <summary>
    /// One more than the friends, for the leading cell: 3 friends make 4 cells, and with none the
    /// row still has one.
    /// </summary>
    public int GetNumberOfCells(RecyclingScroller scroller) => _profiles.Length + 1;

    /// <summary>
    /// The leading cell gets the same width as a friend.
    /// </summary>
    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => _friendCell.Rect.Width;

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        if (dataIndex == 0)
        {
            var first = scroller.GetCellView(_addFriendsCell);
            first.GetComponent<ViewAllItem>()!.Initialize(OpenFriendsSearch);
            return first;
        }

        var cell = scroller.GetCellView(_friendCell);
        // Shifted by the leading cell, so index 1 shows the friend at 0.
        cell.GetComponent<FriendsRowItemView>()!.Initialize(_profiles[dataIndex - 1]);
        return cell;
    }

    protected override void OnCreated() => _scroller.Source = this;

    protected override void OnInitialized()
    {
        // Shows the leading cell without waiting for the service.
        _scroller.ReloadData();
        Load();
    }

    protected override void BeforeCleanup()
    {
        // Drops a pending retry, which would otherwise load for a row that has been cleaned up.
        _retry.Reset();
        (_userProfile, _profiles) = (null, []);
        if (_scroller != null) _scroller.RecycleAll();
    }

    private async void Load()
    {
        // Kept in a local because ContextData may be another user's by the time the answer
        // arrives.
        var groupId = ContextData;
        var friends = await ReadFriends(groupId);
        if (!IsShowing(groupId)) return;

        // Null means that a read failed; a user without friends gives an empty array and isn't
        // retried.
        if (friends is null)
        {
            _retry.Schedule();
            return;
        }

        _profiles = friends;
        _scroller.ReloadData();
    }

    private async Task<Profile[]?> ReadFriends(long groupId)
    {
        var profile = await _ravura.GetProfile(groupId);
        if (!profile.IsSuccess) return null;

        // Kept even if the friends can't be read, so the leading cell can already open this user's
        // page.
        _userProfile = profile.Profile;
        var friends = await _ravura.GetFriends(_userProfile.MainGroupId, _maxAmount, 0, null, withCrewMembers: true, startChatOnly: false);
        return friends.IsSuccess ? friends.Profiles : null;
    }

    /// <summary>One's own friends stand on a page that offers more of them.</summary>
    private void OpenFriendsSearch()
    {
        // One's own page needs no profile, but for another user a tap does nothing until the
        // profile has been read.
        if (ContextData == _localUser.GroupId) _pageManager.MoveNext(new UserFollowersPageArgs());
        else if (_userProfile is { } user) _pageManager.MoveNext(new RemoteUserFollowersPageArgs(user.MainGroupId));
    }
}

public sealed class FriendsRowItemView : BaseContextDataButton<Profile>
{
    [Expected] private UserPortraitView _userPortraitView = null!;
    [Expected] private Label _nicknameText = null!;

    [Inject] private PageManager _pageManager = null!;

    protected override void OnInitialized()
    {
        _nicknameText.Text = ContextData!.NickName;
        // Cells are recycled, so the portrait of the former friend is cleared before the next one
        // is set.
        _userPortraitView.CleanUp();
        _userPortraitView.InitializeFromProfile(ContextData);
    }

    protected override void OnUIInteracted() => _pageManager.MoveNext(new UserProfileArgs(ContextData!.MainGroupId, ContextData.NickName));
}
