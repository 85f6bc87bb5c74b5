/*
 * Shows the signed-in user or somebody else, with that person's videos in three grids, and can
 * pass from one profile to the next without being rebuilt. OnDisplayStart clears the page, picks
 * the local or the remote helper, starts the first grid and calls StartLoadingUI, which loads the
 * profile and hands it to ShowProfile. The grids don't wait for the profile, but the tabs do,
 * since they show its counts. Clear cancels the token from _loading, so a late answer can't fill
 * the page. While enabled, the page also reloads one's own grids when videos are published,
 * deleted or restored.
 */
using Extensions;
using Modules.UserScenarios.Common;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Bar;
using Navigation.Core;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.Abstract.Tabs;
using UIManaging.Common.Args.Buttons;
using UIManaging.Common.Portraits;
using UIManaging.Pages.Chats;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.FollowersManagement.Recommendations;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Crews;
using UIManaging.Pages.PublishPage;
using UIManaging.PopupSystem.Popups.Quests;

namespace UIManaging.Pages.UserProfile;

/// <summary>Who somebody is, and the videos of that person: the signed-in user or any other.</summary>
public sealed class UserProfilePage : GenericPage<UserProfileArgs>
{
    /// <summary>
    /// These are tab ids and positions in _userProfileVideosGrids at once, and OnTabSelected also
    /// picks a grid's args by them. A change of order must be made in all of these places.
    /// </summary>
    private const int USER_POST_TAB_INDEX = 0;
    private const int USER_TASK_POST_INDEX = 1;
    private const int USER_TAGGED_POST_INDEX = 2;

    [Expected] private ProfileScrollablePanel _scrollablePanel = null!;
    [Expected] private ProfileInfoPanel _profileInfoPanel = null!;
    [Expected] private LocalUserProfileHelper _localProfileHelper = null!;
    [Expected] private RemoteUserProfileHelper _remoteProfileHelper = null!;
    [Expected] private NavigationBar _navigationBar = null!;
    [Expected] private Button _backButton = null!;
    [Expected] private Button _friendsButton = null!;
    [Expected] private Button _followersButton = null!;
    [Expected] private Button _followedButton = null!;
    [Expected] private FollowUserButton _followUserButton = null!;
    [Expected] private SendMessageButton _sendMessageButton = null!;
    [Expected] private ShareProfileButton _shareProfileButton = null!;
    [Expected] private UserPortrait _userPortrait = null!;
    [Expected] private UserPortrait _userBackground = null!;
    [Expected] private NicknameView _nicknameView = null!;
    [Expected] private Label _nicknameInBar = null!;
    [Expected] private RankBadgeView _rankBadgeView = null!;
    [Expected] private ProfileCrewButton _crewButton = null!;
    [Expected] private TabsManagerView _videosTabsManagerView = null!;

    /// <summary>In the order of the tab indexes.</summary>
    [Expected] private List<VideoGrid> _userProfileVideosGrids = [];
    [Expected] private ContentStates _states = null!;
    [Expected] private QuestOverlay _questOverlay = null!;

    [Inject] private IAuthRavura _ravura = null!;
    [Inject] private IPublishVideoHelper _publishVideoHelper = null!;
    [Inject] private DraftRestorer _draftRestorer = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private IScenarioManager _scenarioManager = null!;
    [Inject] private FollowRecommendationsListModelProvider _recommendationsProvider = null!;

    private readonly LatestAttempt _loading = new();

    /// <summary>
    /// Set in OnDisplayStart and null before that, so the handlers of outside events test
    /// IsDisplayed before they use it.
    /// </summary>
    private BaseUserProfileHelper _profileHelper = null!;
    private TabModel[] _tabModels = [];

    public override PageId Id => PageId.UserProfile;

    /// <summary>
    /// The active grid is the record of the chosen tab; there is no field for it. With no active
    /// grid this is -1, so OnDisplayStart selects a tab before it starts the load that leads to
    /// SetupTabs.
    /// </summary>
    private int ShownTabIndex => _userProfileVideosGrids.FindIndex(grid => grid.SceneObject.IsActive);

    protected override void OnInit(PageManager pageManager)
    {
        _backButton.OnClick += pageManager.MoveBack;
        _states.RetryRequested += StartLoadingUI;
        _friendsButton.OnClick += () => OpenFollowers(BaseFollowersPageArgs.FRIENDS_TAB_INDEX);
        _followersButton.OnClick += () => OpenFollowers(BaseFollowersPageArgs.FOLLOWERS_TAB_INDEX);
        _followedButton.OnClick += () => OpenFollowers(BaseFollowersPageArgs.FOLLOWING_TAB_INDEX);
        _videosTabsManagerView.TabSelectionCompleted += OnTabSelected;
    }

    protected override void OnDisplayStart(UserProfileArgs args)
    {
        // One profile may lead to the next on this same page.
        Clear();
        var ownId = _ravura.Profile?.GroupId ?? 0;
        // A GroupId of 0 stands for the signed-in user. If that user's own id is 7, then 0 and 7
        // both choose the local helper with 7, and 9 chooses the remote helper with 9.
        var isLocalUser = args.GroupId == 0 || args.GroupId == ownId;
        _profileHelper = isLocalUser ? _localProfileHelper : _remoteProfileHelper;
        _profileHelper.Begin(isLocalUser ? ownId : args.GroupId);
        _backButton.SceneObject.SetActive(args.ShowBackButton);
        _navigationBar.SceneObject.SetActive(args.ShowNavigationBar);
        ((RectTransform)_scrollablePanel.Transform).SetBottom(
            _navigationBar.SceneObject.IsActive ? _navigationBar.SceneObject.Rect!.Height : 0f);
        // The former profile may have been left scrolled up. This puts the panel back and tells
        // the grids to hold still again.
        _scrollablePanel.ResetToInitialState();
        _questOverlay.ShowButton(isLocalUser);
        base.OnDisplayStart(args);

        // Has to follow Begin above, because the grid's args come from the helper.
        OnTabSelected(USER_POST_TAB_INDEX);
        StartLoadingUI();
        if (!isLocalUser) return;

        // Neither is waited for. The recommendations are fetched ahead for FollowersPage, which
        // awaits the same call before it shows them.
        _ = _localUser.UpdateBalance();
        _ = _recommendationsProvider.PrefetchData();
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        Clear();
        base.OnHidingBegin(onComplete);
    }

    protected override void OnEnabled()
    {
        // Each of these needs its counterpart in OnDisabled, or the next enabling would make the
        // handler run twice per event.
        _publishVideoHelper.VideoPublished += OnVideoPublished;
        _videoManager.VideoDeleted += RefreshOwnVideos;
        _draftRestorer.Restored += LoadOwnGridsAgain;
    }

    protected override void OnDisabled()
    {
        _draftRestorer.Restored -= LoadOwnGridsAgain;
        _videoManager.VideoDeleted -= RefreshOwnVideos;
        _publishVideoHelper.VideoPublished -= OnVideoPublished;
    }

    /// <summary>What is new may belong into any of the grids; those out of view load when they are chosen.</summary>
    private void LoadOwnGridsAgain()
    {
        if (!IsDisplayed || !_profileHelper.IsCurrentUser) return;

        // OnTabSelected passes over initialized grids, so they are cleaned up first; then just the
        // one in view loads at once.
        foreach (var grid in _userProfileVideosGrids) grid.CleanUp();
        OnTabSelected(ShownTabIndex);
    }

    private void OnVideoPublished(Video video) => RefreshOwnVideos();

    private async void RefreshOwnVideos()
    {
        if (!IsDisplayed || !_profileHelper.IsCurrentUser) return;

        // Remembered for the check after the wait, since this load has no token that Clear could
        // cancel. The grids reload right away, and the counts in the tabs follow once the profile
        // has arrived; if that fails, the old counts stay.
        var args = OpenPageArgs;
        LoadOwnGridsAgain();
        if (await _profileHelper.LoadUserProfileAsync() && IsShowing(args)) SetupTabs(_profileHelper.Profile!.KPI);
    }

    private void Clear()
    {
        // Makes StartLoadingUI stop after its wait, so that the former profile doesn't appear on
        // the cleared page.
        _loading.Cancel();
        _localProfileHelper.End();
        _remoteProfileHelper.End();
        _userPortrait.CleanUp();
        _sendMessageButton.CleanUp();
        _shareProfileButton.UpdateProfileURL("");
        _userBackground.CleanUp();
        _profileInfoPanel.Hide();
        // Stays hidden until SetupTabs has counts to show.
        _videosTabsManagerView.SceneObject.SetActive(false);
        _states.Show(ContentState.Content);
        _nicknameView.CleanUp();
        _nicknameInBar.Text = "";
        foreach (var grid in _userProfileVideosGrids) grid.CleanUp();
    }

    private async void StartLoadingUI()
    {
        _states.Show(ContentState.Loading);
        var token = _loading.Begin();
        var isLoaded = await _profileHelper.LoadUserProfileAsync(token);
        // After a cancel the page may already be loading somebody else, so not even the state may
        // be touched.
        if (token.IsCancellationRequested || IsDestroyed) return;

        // A profile that no longer exists is told apart from a load that failed. RetryRequested
        // leads back into this method.
        _states.Show(isLoaded ? ContentState.Content : _profileHelper.IsGone ? ContentState.Gone : ContentState.Failed);
        if (isLoaded) ShowProfile(_profileHelper.Profile!, token);
    }

    private void ShowProfile(Profile profile, CancellationToken token)
    {
        _profileHelper.UpdateRelatedUI(true);
        ShowNickname(profile.NickName);
        _rankBadgeView.Initialize(profile.CreatorScoreBadge);
        _crewButton.Show(profile);
        _profileInfoPanel.ShowBio(profile);
        _shareProfileButton.UpdateProfileURL(profile.NickName);
        if (!_profileHelper.IsCurrentUser) _followUserButton.Initialize(new FollowUserButtonArgs(profile));
        if (!_profileHelper.IsCurrentUser) _sendMessageButton.Initialize(profile);
        // Without a main character both portraits stay as Clear left them.
        if (profile.MainCharacter is not null)
        {
            _userPortrait.LoadAndShow(profile, Resolution._128x128, token);
            _userBackground.LoadAndShow(profile, Resolution._256x256, token);
        }

        SetupTabs(profile.KPI);
    }

    /// <summary>One's own name can be changed with a tap. A mark asks those to do so who could not log in again.</summary>
    private void ShowNickname(string nickname)
    {
        var isOwn = _profileHelper.IsCurrentUser;
        _nicknameInBar.Text = isOwn ? "" : nickname; // coins and buttons fill one's own bar
        _nicknameView.Initialize(new NicknameModel
        {
            Nickname = nickname,
            ShowNotificationMark = isOwn && !_localUser.HasSetupCredentials,
            OnClicked = isOwn ? _scenarioManager.ExecuteNicknameEditingScenario : null,
        });
    }

    private void SetupTabs(ProfileKPI counts)
    {
        // One's own posts are counted without the task videos, which have the next tab: 12 in
        // total with 5 tasks gives 7 and 5. For others the published count is used as it is.
        var posts = _profileHelper.IsCurrentUser ? counts.TotalVideoCount - counts.TaskVideoCount : counts.PublishedVideoCount;
        _tabModels =
        [
            new TabModel(USER_POST_TAB_INDEX, $"<sprite=1> {posts}"),
            new TabModel(USER_TASK_POST_INDEX, $"<sprite=2> {counts.TaskVideoCount}"),
            new TabModel(USER_TAGGED_POST_INDEX, $"<sprite=0> {counts.TaggedInVideoCount}"),
        ];
        _videosTabsManagerView.SceneObject.SetActive(true);
        // Passing the shown tab keeps the user's choice when the counts are refreshed after a
        // publication or deletion.
        _videosTabsManagerView.Init(new TabsManagerArgs(_tabModels, ShownTabIndex));
    }

    private void OnTabSelected(int tabIndex)
    {
        // Leaves exactly one grid active, which is what ShownTabIndex looks for.
        for (var i = 0; i < _userProfileVideosGrids.Count; i++) _userProfileVideosGrids[i].SceneObject.SetActive(i == tabIndex);
        // A grid that has been loaded keeps its videos when the user returns to its tab; one that
        // was cleaned up loads again here.
        if (_userProfileVideosGrids[tabIndex].IsInitialized) return;

        _userProfileVideosGrids[tabIndex].Initialize(tabIndex switch
        {
            USER_POST_TAB_INDEX => _profileHelper.CreateLevelsPanelArgs(),
            USER_TASK_POST_INDEX => _profileHelper.InitTaskLevelPanelArgs(),
            _ => _profileHelper.InitTaggedLevelPanelArgs(),
        });
    }

    /// <summary>
    /// The helper in use makes the args, so the same three buttons serve one's own lists and those
    /// of others.
    /// </summary>
    private void OpenFollowers(int tabIndex) => Manager.MoveNext(_profileHelper.GetFollowersPageArgs(tabIndex));
}
