/*
 * Fetches the first videos around a chosen one, then further pages at either end as the view
 * reports scrolling near it. The feed arguments make the requests, so they have to be set by
 * OnDisplayStart before a list is asked for. Each request carries the token of its list, and its
 * answers are dropped once that is cancelled. Pages that arrive go straight into the view, while
 * the first list goes to the caller.
 */
using Extensions;
using Navigation.Args;
using Ravura.Models.VideoServer;
using UIManaging.Common;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Gets the list of a feed page by page. With each new list, answers for the former one count no more.</summary>
public sealed class FeedModelsDownloader
{
    public const int VIDEOS_PER_REQUEST = 10;
    public const int VIDEOS_BEFORE_FIRST = 5;

    private readonly FeedManagerView _feedManagerView;
    /// <summary>
    /// Ids of the edge videos from which a page is being fetched; null stands for an empty list.
    /// </summary>
    private readonly HashSet<long?> _anchorsInFlight = [];
    private readonly DelayedRetry _previousRetry;
    private readonly DelayedRetry _nextRetry;
    private readonly LatestAttempt _lists = new();
    private BaseFeedArgs _feedArgs = null!;

    /// <summary>Cancelled when the list is no longer shown.</summary>
    private CancellationToken _token;

    public FeedModelsDownloader(FeedManagerView feedManagerView)
    {
        _feedManagerView = feedManagerView;
        _previousRetry = new DelayedRetry(feedManagerView, DownloadPrevious);
        _nextRetry = new DelayedRetry(feedManagerView, DownloadNext);
        feedManagerView.OnScrolledToTop += DownloadPrevious;
        feedManagerView.OnScrolledAlmostToBottom += DownloadNext;
        feedManagerView.OnScroll += OnScrollPage;
    }

    /// <summary>A list has been asked for since the page was opened.</summary>
    public bool HasBegun => _lists.IsUnderWay;

    public void OnDisplayStart(BaseFeedArgs feedArgs)
    {
        _lists.Cancel(); // the feed may have been open with other arguments
        _feedArgs = feedArgs;
    }

    public void OnHidingBegin()
    {
        _lists.Cancel();
        ForgetFailures();
    }

    public void GetListOfVideos(long? videoId, Action<Video[]> onSuccess, Action<string?> onFail)
    {
        var token = _token = _lists.Begin();
        // Dropped answers never take their anchors out, so the set is emptied here; otherwise the
        // new list could not ask from the same video again.
        _anchorsInFlight.Clear();
        ForgetFailures();
        _feedArgs.DownloadFirstVideos(
            WhileWanted<Video[]>(OnDownloaded, token), WhileWanted(onFail, token), videoId, VIDEOS_PER_REQUEST, VIDEOS_BEFORE_FIRST, token);

        void OnDownloaded(Video[] videos)
        {
            // Comes first because DownloadPrevious takes its anchor from the list that the view
            // holds by then. If videoId is null, no first video matches it and no earlier page is
            // requested here.
            onSuccess(videos);

            // Not every list can tell at once what stands before a video.
            if (videos is [var first, ..] && first.Id == videoId) DownloadPrevious();
        }
    }

    private void ForgetFailures()
    {
        _previousRetry.Reset();
        _nextRetry.Reset();
    }

    private void DownloadPrevious() =>
        DownloadPage(_feedManagerView.ContextData!.FeedVideoModels.FirstOrDefault(), next: 0, previous: VIDEOS_PER_REQUEST, _previousRetry);

    private void DownloadNext() =>
        DownloadPage(_feedManagerView.ContextData!.FeedVideoModels.LastOrDefault(), next: VIDEOS_PER_REQUEST, previous: 0, _nextRetry);

    /// <summary>
    /// Asks for videos on one side of the edge video: next 10 and previous 0 extend the end, 0 and
    /// 10 the beginning.
    /// </summary>
    private void DownloadPage(FeedVideoModel? edge, int next, int previous, DelayedRetry retry)
    {
        var anchor = edge?.Video.Id;
        // Scrolling can ask repeatedly before the answer is there; a second request from the same
        // anchor is ignored. With a single video both directions share one anchor, so they can't
        // run together.
        if (!_anchorsInFlight.Add(anchor)) return;

        // Kept in a local, as the field changes with the next list and the answers must be judged
        // by their own.
        var token = _token;
        _feedArgs.DownloadVideos(
            WhileWanted<Video[]>(OnPageDownloaded, token), WhileWanted<string?>(OnPageFailed, token), anchor, next, previous, token);

        void OnPageDownloaded(Video[] videos)
        {
            _anchorsInFlight.Remove(anchor);
            retry.Reset();
            _feedManagerView.AddVideos(videos, toTheEnd: next > 0);
        }

        void OnPageFailed(string? message)
        {
            // Freed before the retry is scheduled, or the repeated request would be turned away as
            // still in flight.
            _anchorsInFlight.Remove(anchor);
            retry.Schedule();
        }
    }

    /// <summary>Some lists answer also after they were cancelled.</summary>
    private static Action<T> WhileWanted<T>(Action<T> action, CancellationToken token) => answer =>
    {
        if (!token.IsCancellationRequested) action(answer);
    };

    private void OnScrollPage()
    {
        // Position and count are written back to the arguments whenever the view shows a target.
        _feedArgs.VideoModelIndex = _feedManagerView.VideoModelIndex;
        _feedArgs.VideoModelsCount = _feedManagerView.ContextData!.FeedVideoModels.Count;
    }
}
