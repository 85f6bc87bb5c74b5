using Navigation.Args;
using Navigation.Core;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.Portraits;

namespace UIManaging.Pages.Home;

/// <summary>The friends of a user in one row, behind a cell that leads to more of them. Its model is the user's group id.</summary>
public sealed class FriendsRowView : BaseContextDataView<long>, ICellSource
{
    [Expected] private RecyclingScroller _scroller = null!;
    [Expected] private CellView _addFriendsCell = null!;
    [Expected] private CellView _friendCell = null!;
    [Optional] private int _maxAmount = 50;

    [Inject] private IRavura _ravura = null!;
    [Inject] private PageManager _pageManager = null!;

    private Profile? _userProfile;
    private Profile[] _profiles = [];

    public int GetNumberOfCells(RecyclingScroller scroller) => _profiles.Length + 1;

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
        cell.GetComponent<FriendsRowItemView>()!.Initialize(_profiles[dataIndex - 1]);
        return cell;
    }

    protected override void OnCreated() => _scroller.Source = this;

    protected override async void OnInitialized()
    {
        var groupId = ContextData;
        _scroller.ReloadData();
        var profile = await _ravura.GetProfile(groupId);
        if (!profile.IsSuccess || !IsShown()) return;

        _userProfile = profile.Profile;
        var friends = await _ravura.GetFriends(_userProfile.MainGroupId, _maxAmount, 0, null, withCrewMembers: true, startChatOnly: false);
        if (!friends.IsSuccess || !IsShown()) return;

        _profiles = friends.Profiles;
        _scroller.ReloadData();

        bool IsShown() => !IsDestroyed && IsInitialized && ContextData == groupId;
    }

    protected override void BeforeCleanup()
    {
        (_userProfile, _profiles) = (null, []);
        if (_scroller != null) _scroller.RecycleAll();
    }

    private void OpenFriendsSearch()
    {
        if (_userProfile is { } user) _pageManager.MoveNext(new RemoteUserFollowersPageArgs(user.MainGroupId));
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
        _userPortraitView.CleanUp();
        _userPortraitView.InitializeFromProfile(ContextData);
    }

    protected override void OnUIInteracted() => _pageManager.MoveNext(new UserProfileArgs(ContextData!.MainGroupId, ContextData.NickName));
}
