/*
 * Takes links that the program was opened with and leads the user to the page they name. A link
 * passes through two waiting places: _lastLink until it may be followed, then _destination until
 * the page found for it can be opened. OnUpdate moves it on, one step per frame, and only while
 * CanOpenPage holds; the search between the two runs asynchronously in Follow. LaunchLink brings
 * links in, and PageManager tells when a start page has been reached. A single link is handled at
 * a time, and the newest wins.
 */
using Common.Backend;
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Results;
using Ravura.Services.UserProfile;
using Kavomi.Phone;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace Modules.DeepLinking;

/// <summary>Opens the profile, video or season that a link names, as soon as the user has reached a start page.</summary>
public sealed class DeepLinksHandler : Component
{
    private const double LINK_HANDLING_TIMEOUT_SECONDS = 180;

    private static readonly PageId[] START_PAGES = [PageId.Feed, PageId.GamifiedFeed, PageId.HomePage, PageId.HomePageSimple];

    [Inject] private IRavura _ravura = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private VideoManager _videoManager = null!;
    [Inject] private IDataFetcher _dataFetcher = null!;

    /// <summary>
    /// Cancels the search of an older link when a newer one comes or is followed.
    /// </summary>
    private readonly LatestAttempt _following = new();
    /// <summary>
    /// Still to be followed; null once the search has begun.
    /// </summary>
    private string? _lastLink;

    /// <summary>Where the link leads, until it can be opened.</summary>
    private PageArgs? _destination;

    /// <summary>
    /// In seconds of Time.UnscaledNow, for comparing with the time limit at the first start page.
    /// </summary>
    private double _arrivedAt;
    private bool _startPageLoaded;

    private static WebLinks Links => new(BackendLauncher.Current.Settings.WebHost);

    /// <summary>What covers the page is answered first: it would stay above the next one.</summary>
    private bool CanOpenPage =>
        _startPageLoaded && UnsavedWork.Current.AllowsInterruptions && !_popupManager.IsPageCovered && !PhoneLayer.IsAsking;

    /// <summary>A newer link replaces one that still waits, also for an answer or for what covers the page.</summary>
    public void OnUniversalLinkOpen(string link)
    {
        // Without this, a search still running for the older link could set _destination after it
        // has been emptied here.
        _following.Cancel();
        (_lastLink, _destination, _arrivedAt) = (link, null, Time.UnscaledNow);
    }

    protected override void OnEnabled()
    {
        _pageManager.PageDisplayed += OnPageDisplayed;
        LaunchLink.Current.Changed += TakeLink;
        // A link may have come before this component listened, so it is fetched at once as well.
        TakeLink();
    }

    protected override void OnDisabled()
    {
        _pageManager.PageDisplayed -= OnPageDisplayed;
        LaunchLink.Current.Changed -= TakeLink;
    }

    protected override void OnUpdate()
    {
        // The page may have become covered while the search ran, so the condition is checked again
        // before a found page is opened.
        if ((_destination is null && _lastLink is null) || !CanOpenPage) return;

        if (_destination is { } destination)
        {
            // Emptied before moving, so that the next frame doesn't open the page a second time.
            _destination = null;
            _pageManager.MoveNext(destination);
        }
        else if (_lastLink is { } link && !IsWaitingForSeason(link))
        {
            // Emptied first, as the search takes several frames and each would start another one.
            _lastLink = null;
            Follow(link);
        }
    }

    private void TakeLink()
    {
        // Invitation links stay in LaunchLink, since AttributionClient reads them from there.
        if (LaunchLink.Current.Link is not { } link || InvitationLinks.ReadCode(link) is not null) return;

        OnUniversalLinkOpen(link);
        // Should this raise Changed again, the null check above ends that call.
        LaunchLink.Current.Link = null;
    }

    /// <summary>Who took long to get here, such as by signing up, has other things in mind than the link.</summary>
    private void OnPageDisplayed(PageData page)
    {
        // A page already found belongs to the user who was signed in and is dropped, while
        // _lastLink is kept.
        if (page.PageId == PageId.OnBoardingPage) (_startPageLoaded, _destination) = (false, null); // a link waits for the next login
        if (_startPageLoaded || !START_PAGES.Contains(page.PageId)) return;

        _startPageLoaded = true;
        // Checked only when the first start page after launch or onboarding appears. A link from
        // second 100 is kept if that happens at second 250, and dropped at 281. Links that arrive
        // later have no time limit.
        if (Time.UnscaledNow - _arrivedAt > LINK_HANDLING_TIMEOUT_SECONDS) _lastLink = null;
    }

    /// <summary>Only who knows the running season can say whether a link leads to it.</summary>
    private bool IsWaitingForSeason(string link) => !_dataFetcher.IsFetched && Links.ReadSeasonId(link) is not null;

    /// <summary>
    /// Only stores the page; OnUpdate opens it when nothing is in the way. The answer counts only
    /// if no newer link has come meanwhile. Null, for an unknown link or a failed search, leaves
    /// nothing to open.
    /// </summary>
    private async void Follow(string link)
    {
        var newest = _following.Begin();
        var page = await FindPage(link);
        if (!newest.IsCancellationRequested) _destination = page;
    }

    /// <summary>
    /// The first reader that recognises the link decides: profile, then video, then season. A link
    /// that none of them knows gives null without a message.
    /// </summary>
    private async Task<PageArgs?> FindPage(string link)
    {
        var links = Links;
        if (links.ReadNickname(link) is { } nickname) return await FindProfilePage(nickname);
        if (links.ReadShareKey(link) is { } shareKey) return await FindVideoPage(shareKey);
        return links.ReadSeasonId(link) is { } seasonId ? FindSeasonPage(seasonId) : null;
    }

    private async Task<PageArgs?> FindProfilePage(string nickname) =>
        await FindProfile(nickname) is { } profile ? new UserProfileArgs(profile.MainGroupId, nickname) : null;

    /// <summary>
    /// Needs up to three answers in turn: the share key gives the video's id and its owner's
    /// nickname, the id gives the video, and the nickname gives the group whose feed is opened. Any
    /// failure ends the search, and Found has told the user by then where there is something to
    /// tell.
    /// </summary>
    private async Task<PageArgs?> FindVideoPage(string shareKey)
    {
        var shared = await _ravura.GetVideoShareInfo(shareKey);
        if (!Found(shared, "video", $"video \"{shareKey}\"")) return null;

        var videoId = shared.Model.VideoId;
        var result = await _ravura.GetVideoAsync(videoId);
        if (!Found(result, "video", $"video \"{videoId}\"")) return null;
        // A voting task opens in the feed of its task, so its owner isn't looked up.
        if (result.ResultObject.IsVotingTask) return new TaskFeedArgs(_videoManager, videoId, result.ResultObject.TaskId);

        return await FindProfile(shared.Model.GroupNickName) is { } owner
            ? new RemoteUserFeedArgs(_videoManager, owner.MainGroupId, videoId)
            : null;
    }

    /// <summary>
    /// Only the running season has a page to open; any other id is reported as not found. OnUpdate
    /// holds season links back until the data has been fetched, so CurrentSeason can be relied on
    /// to have been read.
    /// </summary>
    private PageArgs? FindSeasonPage(long seasonId)
    {
        if (_dataFetcher.CurrentSeason?.Id == seasonId) return new SeasonPageArgs(SeasonPageArgs.Tab.Rewards);

        ShowNotFound("season");
        return null;
    }

    private async Task<PublicProfile?> FindProfile(string nickname)
    {
        var result = await _ravura.GetPublicProfileFor(nickname);
        return Found(result, "profile", $"profile for \"{nickname}\"") ? result.Profile : null;
    }

    /// <summary>
    /// Turns an answer into yes or no and reports errors on the way. An answer that is neither
    /// error nor success gives false silently. The kind goes into the user's message, the more
    /// exact description only into the log.
    /// </summary>
    private bool Found(Result result, string kind, string what)
    {
        if (!result.IsError) return result.IsSuccess;

        Log.Error($"Failed to get {what}. Reason: {result.ErrorMessage}");
        // A lost request says nothing about whether the thing exists, so the user is told that no
        // answer came, not that the link leads nowhere.
        if (result.IsLost) _snackBarHelper.ShowFailSnackBar(Terms.Current.Get("REQUEST_NOT_ANSWERED"));
        else ShowNotFound(kind);
        return false;
    }

    private void ShowNotFound(string kind) =>
        _snackBarHelper.ShowInformationSnackBar(string.Format(Terms.Current.Get("LINK_NOT_FOUND_FORMAT"), kind), SnackBarHelper.BRIEF_TIME);
}
