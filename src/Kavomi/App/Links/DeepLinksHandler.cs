using Common.Backend;
using Modules.AssetsStoraging.Core;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace Modules.DeepLinking;

/// <summary>Opens the profile, video or season that a link names, as soon as the user has reached a start page.</summary>
public sealed class DeepLinksHandler : Component
{
    private const double LINK_HANDLING_TIMEOUT_SECONDS = 180;

    private static readonly PageId[] START_PAGES = [PageId.Feed, PageId.GamifiedFeed, PageId.HomePage, PageId.HomePageSimple];

    [Inject] private IRavura _ravura = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private IDataFetcher _dataFetcher = null!;

    private string? _lastLink;
    private double _arrivedAt;
    private bool _startPageLoaded;

    private static WebLinks Links => new(BackendLauncher.Current.Settings.WebHost);

    /// <summary>A newer link replaces one that still waits.</summary>
    public void OnUniversalLinkOpen(string link) => (_lastLink, _arrivedAt) = (link, Time.UnscaledNow);

    protected override void OnEnabled()
    {
        _pageManager.PageDisplayed += OnPageDisplayed;
        LaunchLink.Current.Changed += TakeLink;
        TakeLink();
    }

    protected override void OnDisabled()
    {
        _pageManager.PageDisplayed -= OnPageDisplayed;
        LaunchLink.Current.Changed -= TakeLink;
    }

    protected override void OnUpdate()
    {
        if (_lastLink is not { } link || !_startPageLoaded) return;
        if (!UnsavedWork.Current.AllowsInterruptions || IsWaitingForSeason(link)) return;

        _lastLink = null;
        Open(link);
    }

    private void TakeLink()
    {
        if (LaunchLink.Current.Link is not { } link || InvitationLinks.ReadCode(link) is not null) return;

        OnUniversalLinkOpen(link);
        LaunchLink.Current.Link = null;
    }

    /// <summary>Who took long to get here, such as by signing up, has other things in mind than the link.</summary>
    private void OnPageDisplayed(PageData page)
    {
        if (page.PageId == PageId.OnBoardingPage) _startPageLoaded = false; // After a logout a link waits for the next login.
        if (_startPageLoaded || !START_PAGES.Contains(page.PageId)) return;

        _startPageLoaded = true;
        if (Time.UnscaledNow - _arrivedAt > LINK_HANDLING_TIMEOUT_SECONDS) _lastLink = null;
    }

    /// <summary>Only who knows the running season can say whether a link leads to it.</summary>
    private bool IsWaitingForSeason(string link) => !_dataFetcher.IsFetched && Links.ReadSeasonId(link) is not null;

    private async void Open(string link)
    {
        var links = Links;
        if (links.ReadNickname(link) is { } nickname) await OpenProfile(nickname);
        else if (links.ReadShareKey(link) is { } shareKey) await OpenVideo(shareKey);
        else if (links.ReadSeasonId(link) is { } seasonId) OpenSeason(seasonId);
    }

    private async Task OpenProfile(string nickname)
    {
        if (await FindProfile(nickname) is { } profile) _pageManager.MoveNext(new UserProfileArgs(profile.MainGroupId, nickname));
    }

    private async Task OpenVideo(string shareKey)
    {
        var shared = await _ravura.GetVideoShareInfo(shareKey);
        if (!Found(shared, "video", $"video \"{shareKey}\"")) return;

        var videoId = shared.Model.VideoId;
        var result = await _ravura.GetVideoAsync(videoId);
        if (!Found(result, "video", $"video \"{videoId}\"")) return;

        if (result.ResultObject.IsVotingTask)
            _pageManager.MoveNext(new TaskFeedArgs(_videoManager, videoId, result.ResultObject.TaskId));
        else if (await FindProfile(shared.Model.GroupNickName) is { } owner)
            _pageManager.MoveNext(new RemoteUserFeedArgs(_videoManager, owner.MainGroupId, videoId));
    }

    private void OpenSeason(long seasonId)
    {
        if (_dataFetcher.CurrentSeason?.Id == seasonId) _pageManager.MoveNext(new SeasonPageArgs(SeasonPageArgs.Tab.Rewards));
        else ShowNotFound("season");
    }

    private async Task<PublicProfile?> FindProfile(string nickname)
    {
        var result = await _ravura.GetPublicProfileFor(nickname);
        return Found(result, "profile", $"profile for \"{nickname}\"") ? result.Profile : null;
    }

    private bool Found(Result result, string kind, string what)
    {
        if (!result.IsError) return result.IsSuccess;

        Log.Error($"Failed to get {what}. Reason: {result.ErrorMessage}");
        if (result.IsLost) _snackBarHelper.ShowFailSnackBar(Terms.Current.Get("REQUEST_NOT_ANSWERED"));
        else ShowNotFound(kind);
        return false;
    }

    private void ShowNotFound(string kind) =>
        _snackBarHelper.ShowInformationSnackBar(string.Format(Terms.Current.Get("LINK_NOT_FOUND_FORMAT"), kind), SnackBarHelper.BRIEF_TIME);
}
