/*
 * Loads a list of videos, hands it to FeedManagerView and keeps the surroundings in step: tabs,
 * bottom bar, loading states and backdrop. OnInit wires the events; OnDisplayStart applies the
 * arguments and starts LoadFirstVideos. First load, tab change, refresh, retry, deletion and
 * blocking go through GetListOfVideos, whose answer comes to OnVideosDownloaded or
 * OnDownloadFailed. OpenPageArgs is the shared state: list type and first video are written there
 * before a download and read when it returns.
 */
using Common;
using Modules.Amplitude;
using Modules.Crew;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Bar;
using Navigation.Core;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Common.Abstract.Tabs;
using UIManaging.Localization;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;
using UIManaging.PopupSystem.Popups.Quests;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Where videos are watched. Its arguments say which, and what stands around them.</summary>
public class FeedPage : GenericPage<BaseFeedArgs>
{
    [Expected] private FeedManagerView _feedManagerView = null!;
    [Expected] private ContentStates _states = null!;
    [Expected] private SceneObject _skeleton = null!;
    [Expected] private RawImage _backdrop = null!;
    [Expected] private Button _reloadButton = null!;
    [Expected] private TabsManagerView _forMeTabsManager = null!;
    [Expected] private NavigationBar _navigationBar = null!;
    [Expected] private FeedBottomPanel _bottomPanel = null!;
    [Expected] private Button _backButton = null!;
    [Expected] private QuestOverlay _questOverlay = null!;
    [Expected] private VideoViewAutoSender _videoViewAutoSender = null!;

    [Inject] private FollowersManager _followersManager = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private CrewService _crewService = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private VideoViewTracker _videoViewTracker = null!;
    [Inject] private IProfilesProvider _profilesProvider = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private FeedLocalization _localization = null!;
    [Inject] private IBlockedAccountsManager _blockedAccounts = null!;
    [Inject] private FeedEntrance _entrance = null!;
    [Inject] private VideoStills _stills = null!;

    private FeedModelsDownloader _feedModelsDownloader = null!;
    /// <summary>
    /// OnInit may turn this into GamifiedFeed, while ArgsTarget remains Feed in both cases.
    /// </summary>
    private PageId _id = PageId.Feed;

    /// <summary>The user is leaving the present list for this one.</summary>
    public event Action<VideoListType>? TabSelectionStarted;

    public override PageId Id => _id;

    public BaseFeedArgs FeedArgs => OpenPageArgs;

    protected override PageId ArgsTarget => PageId.Feed;

    /// <summary>Coming back, the user finds the video that he left.</summary>
    protected override BaseFeedArgs BackToPageArgs
    {
        get
        {
            // A copy, so that the video to come back to is not written into the arguments of the
            // open page. Without a current video the copy keeps its first one.
            var args = (BaseFeedArgs)OpenPageArgs.Clone();
            if (CurrentVideoId is { } videoId) args.SetIdOfFirstVideoToShow(videoId);
            return args;
        }
    }

    private long? CurrentVideoId => _feedManagerView.TargetVideoView?.ContextData?.Video.Id;

    protected override void OnInit(PageManager pageManager)
    {
        if (_amplitudeManager.IsGamifiedFeedEnabled()) _id = PageId.GamifiedFeed;
        _feedModelsDownloader = new FeedModelsDownloader(_feedManagerView);
        _feedManagerView.OnFirstVideoLoadedEvent += OnFirstVideoLoaded;
        _feedManagerView.OnFirstStillShown += () => _states.Show(ContentState.Content);
        _feedManagerView.OnRefreshDragPerformedEvent += RefreshFeed;
        _feedManagerView.OnVideoDeleted += OnVideoDeleted;
        _feedManagerView.OnVideoStartedPlaying += ShowVideoInBottomPanel;
        _bottomPanel.CommentRequested += _feedManagerView.OpenCommentsWithKeyboard;
        _bottomPanel.RemixStarted += () => _feedManagerView.TargetVideoView?.StopMediaPlayer();
        // Asks for the same video again, because GetListOfVideos stored it before the attempt that
        // failed.
        _states.RetryRequested += () => GetListOfVideos(OpenPageArgs.IdOfFirstVideoToShow);
        _backButton.OnClick += pageManager.MoveBack;
        _reloadButton.OnClick += RefreshFeed;
        _questOverlay.Opened += () => _feedManagerView.TargetVideoView?.StopMediaPlayer();
        _questOverlay.Opened += () => _videoViewAutoSender.Send(onSent: _questOverlay.RefreshQuests); // a quest counts the views
        _questOverlay.Closed += () => _feedManagerView.TargetVideoView?.PlayVideo();
        _forMeTabsManager.TabSelectionStarted += OnTabSelectionStarted;
        _forMeTabsManager.TabSelectionCompleted += OnTabSelectionCompleted;
        _forMeTabsManager.SelectedTabTapped += RefreshFeed;
    }

    protected override void OnDisplayStart(BaseFeedArgs args)
    {
        _profilesProvider.ResetCache();
        _feedModelsDownloader.OnDisplayStart(args);
        _feedManagerView.BlockScrolling = args.BlockScrolling;
        _forMeTabsManager.SceneObject.SetActive(args.ShouldShowTabs());
        ShowBottomBar(args.ShouldShowNavigationBar());
        _backButton.SceneObject.SetActive(!args.ShouldShowNavigationBar() && args.ShowBackButton);
        if (args.ShouldShowTabs())
        {
            // This can replace the list type in the arguments, so it has to run before the videos
            // are asked for.
            InitializeTabs(args);
            ShowBackdrop(_stills.Find(_stills.Watched));
        }

        // Comes after the backdrop, since the skeleton is left out where a picture stands already.
        ShowLoading();
        _questOverlay.ShowButton(args.ShowQuestsButton && args.ShouldShowNavigationBar());
        _entrance.Greet(args, () => _feedManagerView.ShowsVideo);
        base.OnDisplayStart(args);
        LoadFirstVideos(args);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        ShowBackdrop(null);
        _feedModelsDownloader.OnHidingBegin();
        _videoViewAutoSender.Send();
        base.OnHidingBegin(onComplete);
    }

    /// <summary>
    /// Paired with OnDisabled, so that a disabled page doesn't react to a blocked account and
    /// enabling it again doesn't subscribe twice.
    /// </summary>
    protected override void OnEnabled() => _blockedAccounts.AccountBlocked += DropVideosOf;

    protected override void OnDisabled() => _blockedAccounts.AccountBlocked -= DropVideosOf;

    protected override void OnDestroyed()
    {
        // The page owns the backdrop's picture: ShowBackdrop frees the former one as it replaces
        // it, and this frees the last.
        _backdrop.Texture?.Destroy();
        base.OnDestroyed();
    }

    private void DropVideosOf(Ravura.Services.UserProfile.Profile blocked)
    {
        if (!IsDisplayed) return;

        // Looked up before the videos are closed, while there is still a list to search. The
        // result becomes the first video of the new list.
        var successor = _feedManagerView.FindSuccessor(video => video.GroupId == blocked.MainGroupId);
        _feedManagerView.CloseAllVideos();
        GetListOfVideos(successor);
    }

    /// <summary>The videos end where the bar begins.</summary>
    private void ShowBottomBar(bool isNavigation)
    {
        _navigationBar.SceneObject.SetActive(isNavigation);
        _bottomPanel.SceneObject.SetActive(!isNavigation);
        _bottomPanel.Hide();
        var bar = isNavigation ? _navigationBar.SceneObject : _bottomPanel.SceneObject;
        // The bottom margin takes the height of whichever bar is in use, such as 80 for one 80
        // high, and 0 if that bar is not active.
        _feedManagerView.Rect.Margin = new Padding(0f, 0f, 0f, bar.IsActive ? bar.Rect!.Height : 0f);
    }

    private void ShowVideoInBottomPanel(FeedVideoModel model)
    {
        if (_bottomPanel.SceneObject.IsActive) _bottomPanel.Initialize(model);
    }

    /// <summary>The tab that the user chose last wins over the arguments.</summary>
    private void InitializeTabs(BaseFeedArgs args)
    {
        // Present once the tabs have been built. The cast works because the tabs below take their
        // index from VideoListType.
        if (_forMeTabsManager.TabsManagerArgs is { } tabs) args.SetVideoListType((VideoListType)tabs.SelectedTabIndex);
        else
        {
            _forMeTabsManager.Init(new TabsManagerArgs(
            [
                new TabModel((int)VideoListType.ForMe, _localization.FeedTabForMe),
                new TabModel((int)VideoListType.Following, _localization.FeedTabFollowing),
                new TabModel((int)VideoListType.Friends, _localization.FeedTabFriends),
            ], (int)args.VideoListType));
        }
    }

    private async void LoadFirstVideos(BaseFeedArgs args)
    {
        // Without a profile there is no crew to ask for, and the videos do not wait for one.
        var crewRefresh = _localUser.UserProfile is null ? Task.CompletedTask : _crewService.RefreshCrewDataAsync();

        // A change of these lists makes those of their videos start anew. The user may choose a tab meanwhile.
        await Task.WhenAll(_followersManager.PrefetchDataForLocalUser(), crewRefresh);
        // After the wait the page may show other arguments, or a chosen tab may have begun its own
        // download, which a second one would disturb. PageLoaded is raised in either case.
        if (IsShowing(args) && !_feedModelsDownloader.HasBegun) GetListOfVideos(args.IdOfFirstVideoToShow);
        args.PageLoaded?.Invoke();
    }

    private void OnTabSelectionStarted(int index)
    {
        // OpenPageArgs still names the list being left, and CurrentVideoId its video;
        // OnTabSelectionCompleted changes that. The video is stored for its list, so that a return
        // to the tab resumes there.
        var left = OpenPageArgs.VideoListType;
        if (left != VideoListType.ForMe) _videoManager.ForgetPreviousVideos(left);
        OpenPageArgs.SetLastShownForVideoListType(left, CurrentVideoId);
        TabSelectionStarted?.Invoke((VideoListType)index);
    }

    private void OnTabSelectionCompleted(int index)
    {
        _amplitudeManager.LogEventWithEventProperties(
            "feed_tab_selected",
            new Dictionary<string, object> { ["Feed Tab Name"] = _forMeTabsManager.TabsManagerArgs!.SelectedTab!.Name });
        _feedManagerView.CloseAllVideos();
        // The type must be set before the next line, which uses it to look up the video last shown
        // in the new list.
        OpenPageArgs.SetVideoListType((VideoListType)index);
        GetListOfVideos(OpenPageArgs.GetLastShownVideoListType(OpenPageArgs.VideoListType));
    }

    private void OnVideoDeleted(long deleted)
    {
        if (!IsDisplayed) return;

        OpenPageArgs.OnVideoDeleted();
        // With arguments that don't want a refresh, nothing is downloaded here.
        if (OpenPageArgs.ShouldRefreshOnVideoDeleted()) GetListOfVideos(_feedManagerView.FindSuccessor(video => video.Id == deleted));
    }

    private void RefreshFeed()
    {
        // ForMe drops videos up to and including the one seen last, and nothing if none was seen;
        // other lists forget their previous videos. Then the list is loaded without a wanted
        // video.
        var list = OpenPageArgs.VideoListType;
        if (list != VideoListType.ForMe) _videoManager.ForgetPreviousVideos(list);
        else if (_videoViewTracker.GetLastSeenVideoId(list, ignoreRepeatableViews: true) is { } lastSeen)
            _videoManager.ClearAllVideosBefore(list, lastSeen, includingTarget: true);
        GetListOfVideos(null);
    }

    private void GetListOfVideos(long? videoId)
    {
        ShowLoading();
        // Stored before the request, because OnVideosDownloaded searches the answer for this id
        // and a retry reads it too.
        OpenPageArgs.SetIdOfFirstVideoToShow(videoId);
        _feedModelsDownloader.GetListOfVideos(videoId, OnVideosDownloaded, OnDownloadFailed);
    }

    private void OnVideosDownloaded(Video[] videos)
    {
        // For videos 7, 9 and 12 and a wanted 9 this is 1. A null or absent id gives -1, which
        // Math.Max below turns into 0, the front of the list.
        var first = Array.FindIndex(videos, video => video.Id == OpenPageArgs.IdOfFirstVideoToShow);
        // When a remixable video is wanted, one that can't be remixed gives way to the first that
        // can. Without any, the search ends at -1 and so at the front.
        if (OpenPageArgs.FindVideoWithRemix && (first < 0 || !videos[first].IsRemixable))
            first = Array.FindIndex(videos, video => video.IsRemixable);
        _feedManagerView.Initialize(
            new FeedManagerArgs([.. videos.Select(video => new FeedVideoModel(video, OpenPageArgs))], Math.Max(first, 0), OpenPageArgs));
        // If nothing is visible yet, loading goes on until the first still or video arrives.
        if (_feedManagerView.ShowsVideo) _states.Show(ContentState.Content);
        // An empty answer will bring no first video to end the loading, so the state and the
        // backdrop are settled here.
        if (videos is not []) return;

        _states.Show(ContentState.Empty);
        _bottomPanel.Hide();
        ShowBackdrop(null);
    }

    /// <summary>What the user was watching stays. A notification may lead to a video that is gone.</summary>
    private void OnDownloadFailed(string? message)
    {
        ShowBackdrop(null);
        // NotFound leads to Gone, any other code to Failed; both states are for a page with no
        // video to keep.
        if (!_feedManagerView.ShowsVideo)
        {
            _states.Show(ServerError.ReadCode(message) == "NotFound" ? ContentState.Gone : ContentState.Failed);
            return;
        }

        _states.Show(ContentState.Content);
        _snackBarHelper.ShowFailSnackBar(_localization.LoadingFailedSnackbarMessage);
    }

    private void ShowLoading()
    {
        // The skeleton shows only if neither a video nor a backdrop is there to look at during
        // loading.
        _skeleton.SetActive(!_feedManagerView.ShowsVideo && _backdrop.Texture is null);
        _states.Show(ContentState.Loading);
    }

    /// <summary>What the user watched last stands there until the first video does.</summary>
    private void ShowBackdrop(Texture? picture)
    {
        // The former picture is destroyed here, so a caller gives up the texture that it passes in
        // and must not use it elsewhere.
        _backdrop.Texture?.Destroy();
        _backdrop.Texture = picture;
    }

    private void OnFirstVideoLoaded()
    {
        ShowBackdrop(null);
        _states.Show(ContentState.Content);
        OpenPageArgs.FirstVideoLoaded?.Invoke();
    }
}
