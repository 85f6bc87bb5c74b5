/*
 * Offers the user's videos in three tabs on a sheet and reports the chosen one through the
 * callback given to Show. Show resets the grids, and OnTabSelected then gives a grid its loader
 * when its tab is first needed. A tap runs OnVideoSelected, which passes on the video together
 * with a running thumbnail download and closes the sheet. The callback is also the sign that the
 * panel is in use: Hide and OnDisabled set it to null.
 */
using Common.RavuraAdapter;
using Extensions;
using Models;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Common.Abstract.Tabs;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.Chats;

/// <summary>Lets the user choose one of his videos: his posts, those for challenges, and those in which he is tagged.</summary>
public sealed class CrewChatVideoSelectionPanel : Component
{
    private const int USER_VIDEOS_TAB_INDEX = 0;
    private const int USER_TASKS_TAB_INDEX = 1;
    private const int USER_TAGGED_TAB_INDEX = 2;

    [Expected] private Sheet _sheet = null!;
    [Expected] private TabsManagerView _tabsManager = null!;

    /// <summary>In the order of the tab indexes.</summary>
    [Expected] private List<VideoGrid> _videosGrids = [];

    [Inject] private IRavura _ravura = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private ILevelService _levelService = null!;
    [Inject] private LocalUserDataHolder _userData = null!;

    private readonly LatestAttempt _thumbnail = new();
    private Action<Video, Task<Texture?>>? _onVideoSelected;

    /// <param name="onVideoSelected">Takes the video at once. Its picture follows, or null when there is none.</param>
    public void Show(Action<Video, Task<Texture?>> onVideoSelected)
    {
        _onVideoSelected = onVideoSelected;
        _sheet.Open();
        SetupTabs();
        RefreshCounts();
    }

    public void Hide()
    {
        _onVideoSelected = null;
        _sheet.Close();
    }

    protected override void OnCreated() => _tabsManager.TabSelectionCompleted += OnTabSelected;

    protected override void OnDisabled() => _onVideoSelected = null;

    /// <summary>
    /// Cancelled here and not in Hide, which runs right after a choice, when the picture is still
    /// being fetched for the message.
    /// </summary>
    protected override void OnDestroyed() => _thumbnail.Cancel();

    /// <summary>There may be new videos since the last time.</summary>
    private void SetupTabs()
    {
        foreach (var grid in _videosGrids) grid.CleanUp();
        // ShowCounts must run before the next line, since it creates the TabsManagerArgs on the
        // first opening. The tab is then selected by hand, so that its cleaned grid loads again.
        ShowCounts();
        OnTabSelected(_tabsManager.TabsManagerArgs!.SelectedTabIndex);
    }

    private async void RefreshCounts()
    {
        // The counts known so far are already in view. Fresh ones replace them only if the
        // download succeeds and the panel has not been closed meanwhile.
        if (await _userData.DownloadProfile(refreshUserInfo: false) && _onVideoSelected is not null) ShowCounts();
    }

    private void ShowCounts()
    {
        // With 12 videos in total, 5 of them for tasks, the first tab shows 7 and the second 5.
        // Without a profile, the defaults of a new object are shown. The selected tab is carried
        // over, so a refresh does not move the user to another one.
        var counts = _userData.UserProfile?.KPI ?? new();
        _tabsManager.Init(new TabsManagerArgs(
        [
            new TabModel(USER_VIDEOS_TAB_INDEX, $"<sprite=1> {counts.TotalVideoCount - counts.TaskVideoCount}"),
            new TabModel(USER_TASKS_TAB_INDEX, $"<sprite=2> {counts.TaskVideoCount}"),
            new TabModel(USER_TAGGED_TAB_INDEX, $"<sprite=0> {counts.TaggedInVideoCount}"),
        ], _tabsManager.TabsManagerArgs?.SelectedTabIndex ?? USER_VIDEOS_TAB_INDEX));
    }

    /// <summary>Each tab loads when it is first seen, and keeps what it has until the panel opens again.</summary>
    private void OnTabSelected(int tabIndex)
    {
        // The tab index is also the position in the list of grids, so a grid in the wrong place
        // would get another tab's videos.
        foreach (var (index, grid) in _videosGrids.Index()) grid.SceneObject.SetActive(index == tabIndex);
        if (!_videosGrids[tabIndex].IsInitialized) _videosGrids[tabIndex].Initialize(GetVideoLoader(tabIndex));
    }

    private ChatVideoListLoader GetVideoLoader(int tabIndex) => tabIndex switch
    {
        USER_VIDEOS_TAB_INDEX => new UserPublicVideoListLoader(_videoManager, _pageManager, _ravura, OnVideoSelected),
        USER_TASKS_TAB_INDEX => new UserTaskVideoListLoader(_videoManager, _pageManager, _ravura, OnVideoSelected),
        _ => new UserTaggedVideoListLoader(_videoManager, _pageManager, _ravura, OnVideoSelected),
    };

    private void OnVideoSelected(BaseLevelItemArgs args)
    {
        // With no callback left, the arguments are not evaluated either, and no download starts.
        // Hide has to come after the call, because it clears the callback.
        _onVideoSelected?.Invoke(args.Video!, DownloadThumbnail(args.Video!, _thumbnail.Begin()));
        Hide();
    }

    private async Task<Texture?> DownloadThumbnail(Video video, CancellationToken token)
    {
        // A video without a level, or one whose level can't be loaded, gives null, and the message
        // goes without a picture.
        var level = video.LevelId is { } levelId ? await DownloadFullLevelData(levelId, token) : null;
        return level is null ? null : await _videoManager.GetThumbnailForLevel(level, Resolution._128x128, token);
    }

    private async Task<Level?> DownloadFullLevelData(long levelId, CancellationToken token)
    {
        var result = await _levelService.GetLevelAsync(levelId, token);
        // Lost assets only add a warning here. Whether there is a level to show is decided by
        // IsSuccess below.
        if (result.AreAssetsGone) Log.Warning("Cannot open because assets are no longer accessible");
        return result.IsSuccess ? result.Level : null;
    }
}
