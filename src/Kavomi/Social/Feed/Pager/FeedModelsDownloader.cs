using Navigation.Args;
using Ravura.Models.VideoServer;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Gets the list of a feed page by page. With each new list, answers for the former one count no more.</summary>
public sealed class FeedModelsDownloader
{
    private const int VIDEOS_PER_REQUEST = 10;
    private const int VIDEOS_BEFORE_FIRST = 5;

    private readonly FeedManagerView _feedManagerView;
    private readonly HashSet<long?> _anchorsInFlight = [];
    private BaseFeedArgs _feedArgs = null!;
    private CancellationTokenSource _cancellation = new();

    public FeedModelsDownloader(FeedManagerView feedManagerView)
    {
        _feedManagerView = feedManagerView;
        feedManagerView.OnScrolledToTop += () => DownloadPage(models => models.FirstOrDefault(), next: 0, previous: VIDEOS_PER_REQUEST);
        feedManagerView.OnScrolledAlmostToBottom += () =>
            DownloadPage(models => models.LastOrDefault(), next: VIDEOS_PER_REQUEST, previous: 0);
        feedManagerView.OnScroll += OnScrollPage;
    }

    public void OnDisplayStart(BaseFeedArgs feedArgs) => _feedArgs = feedArgs;

    public void OnHidingBegin() => _cancellation.Cancel();

    public void GetListOfVideos(long? videoId, Action<Video[]> onSuccess, Action<string?> onFail)
    {
        _cancellation.Cancel();
        _cancellation = new CancellationTokenSource();
        _anchorsInFlight.Clear();
        Download(onSuccess, onFail, videoId, VIDEOS_PER_REQUEST, VIDEOS_BEFORE_FIRST);
    }

    private void DownloadPage(Func<List<FeedVideoModel>, FeedVideoModel?> chooseAnchor, int next, int previous)
    {
        var anchor = chooseAnchor(_feedManagerView.ContextData!.FeedVideoModels)?.Video.Id;
        if (!_anchorsInFlight.Add(anchor)) return;

        Download(videos =>
        {
            _anchorsInFlight.Remove(anchor);
            _feedManagerView.AddVideos(videos, toTheEnd: next > 0);
        }, _ => _anchorsInFlight.Remove(anchor), anchor, next, previous);
    }

    /// <summary>Some lists answer also after they were cancelled.</summary>
    private void Download(Action<Video[]> onSuccess, Action<string?> onFail, long? videoId, int next, int previous)
    {
        var token = _cancellation.Token;
        _feedArgs.DownloadVideos(WhileWanted(onSuccess), WhileWanted(onFail), videoId, next, previous, token);

        Action<T> WhileWanted<T>(Action<T> action) => answer =>
        {
            if (!token.IsCancellationRequested) action(answer);
        };
    }

    private void OnScrollPage()
    {
        _feedArgs.VideoModelIndex = _feedManagerView.VideoModelIndex;
        _feedArgs.VideoModelsCount = _feedManagerView.ContextData!.FeedVideoModels.Count;
    }
}
