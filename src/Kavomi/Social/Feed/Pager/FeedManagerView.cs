using Modules.VideoStreaming.Feed;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Pages.Comments;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Shows a list of videos one at a time, and has its neighbours ready so that a swipe needs no waiting.</summary>
public sealed class FeedManagerView : BaseContextDataView<FeedManagerArgs>
{
    private const int VIDEO_MODELS_MAX_COUNT = 200;
    private const int VIDEOS_LEFT_WHEN_MORE_ARE_NEEDED = 5;

    /// <summary>The video on screen is opened first, then the one before it, then those that follow.</summary>
    private static readonly int[] LOADING_ORDER = [1, 0, 2, 3];

    [Expected] private CanvasGroup _body = null!;
    [Expected] private FeedScrollView _scrollView = null!;
    [Expected] private List<FeedVideoView> _videoViews = [];
    [Expected] private VideoLoadingIndicator _loadingIndicator = null!;
    [Expected] private CommentsView _commentsView = null!;
    [Expected] private FeedVideoOptions _options = null!;

    [Inject] private VideoManager _videoManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private VideoViewTracker _videoViewTracker = null!;

    private readonly FeedLoadingQueue _loadingQueue = new();
    private FeedScrollController _controller = null!;
    private bool _isFirstVideoLoaded;
    private bool _isInterrupted;

    /// <summary>The first video to be seen is there, or known not to come.</summary>
    public event Action? OnFirstVideoLoadedEvent;

    /// <summary>A picture of the first video stands there; the film may follow later.</summary>
    public event Action? OnFirstStillShown;

    public event Action? OnRefreshDragPerformedEvent;

    /// <summary>The user has deleted this video, and may have gone on to another one meanwhile.</summary>
    public event Action<long>? OnVideoDeleted;

    public event Action? OnScrolledToTop;

    public event Action? OnScrolledAlmostToBottom;

    public event Action? OnScroll;

    public event Action<FeedVideoModel>? OnVideoStartedPlaying;

    public FeedVideoView? TargetVideoView { get; private set; }

    public RectTransform Rect => (RectTransform)Transform;

    /// <summary>There is something to see.</summary>
    public bool ShowsVideo => _body.Alpha > 0f && ContextData?.FeedVideoModels.Count > 0;

    public int VideoModelIndex => _controller.Index;

    public bool BlockScrolling { set => _controller.BlockScrolling = value; }

    private List<FeedVideoModel> Models => ContextData!.FeedVideoModels;

    public void OpenCommentsWithKeyboard()
    {
        if (TargetVideoView != null && ShowsVideo) _commentsView.Open(openKeyboard: true);
    }

    /// <summary>The video that takes the place of those that go: the next one that stays, else the last one before them.</summary>
    public long? FindSuccessor(Func<Video, bool> goes)
    {
        var videos = ContextData?.FeedVideoModels.ConvertAll(model => model.Video) ?? [];
        return videos.Skip(VideoModelIndex).Concat(videos.Take(VideoModelIndex).Reverse()).FirstOrDefault(video => !goes(video))?.Id;
    }

    public void CloseAllVideos()
    {
        _loadingQueue.Clear();
        ShowBody(false);
        foreach (var view in _videoViews) view.CloseMedia();
    }

    /// <summary>Takes in another page of the list. What the user watches stays where it is.</summary>
    public void AddVideos(IEnumerable<Video> videos, bool toTheEnd)
    {
        var known = Models.Select(model => model.Video.Id).ToHashSet();
        var news = videos.Where(video => !known.Contains(video.Id));
        FeedVideoModel[] added = [.. news.Select(video => new FeedVideoModel(video, ContextData!.FeedArgs))];
        Models.InsertRange(toTheEnd ? Models.Count : 0, added);
        if (!toTheEnd) _controller.Index += added.Length;

        var surplus = Math.Max(Models.Count - VIDEO_MODELS_MAX_COUNT, 0);
        Models.RemoveRange(toTheEnd ? 0 : Models.Count - surplus, surplus);
        if (toTheEnd) _controller.Index -= surplus;
        _controller.Amount = Models.Count;
        BindViews();
    }

    protected override void OnCreated()
    {
        ShowBody(false);
        _controller = new FeedScrollController(_videoViews);
        _scrollView.OnViewScrolledDownEvent += OnViewScrolledDown;
        _scrollView.OnViewScrolledUpEvent += OnViewScrolledUp;
        _scrollView.OnScrolledNextOnBottom += () => OnScrolledAlmostToBottom?.Invoke();
        _scrollView.OnRefreshDragPerformedEvent += () => OnRefreshDragPerformedEvent?.Invoke();
        foreach (var view in _videoViews)
        {
            view.OnVideoReadyToPlayEvent += OnVideoSettled;
            view.OnVideoNotAvailableEvent += OnVideoSettled;
            view.OnStillShown += OnStillShown;
            view.OnCommentsButtonClickedEvent += _ => _commentsView.Open();
            view.OnMoreButtonClickedEvent += OpenOptions;
        }

        _commentsView.OnOpen += () => RefreshKPI(TargetVideoView);
        _commentsView.OnClosed += () => ContextData?.FeedArgs.CommentInfo = null;
        _commentsView.OnCommentPublished += () => RefreshKPI(TargetVideoView);
        _options.OnVideoDeleted += videoId => OnVideoDeleted?.Invoke(videoId);
        _videoManager.OnPrivacyChangedEvent += RefreshVideoPrivacy;
    }

    protected override void OnDestroyed()
    {
        _videoManager.OnPrivacyChangedEvent -= RefreshVideoPrivacy;
        base.OnDestroyed();
    }

    protected override void OnEnabled()
    {
        _popupManager.PopupShown += OnPopupsChanged;
        _popupManager.PopupHidden += OnPopupsChanged;
    }

    protected override void OnDisabled()
    {
        _popupManager.PopupHidden -= OnPopupsChanged;
        _popupManager.PopupShown -= OnPopupsChanged;
        ShowBody(false);
        _loadingQueue.Clear();
    }

    protected override void OnInitialized()
    {
        _loadingQueue.Clear();
        _isFirstVideoLoaded = false;
        (TargetVideoView, _isInterrupted) = (null, false);
        (_controller.Index, _controller.Amount) = (ContextData!.IndexOfFirstVideoToShow, Models.Count);
        _scrollView.Initialize(_controller);
        BindViews();
        if (Models.Count > 0)
        {
            ShowTarget();
            return;
        }

        _loadingIndicator.Switch(false);
        ShowBody(true); // it can still be pulled down
    }

    /// <summary>What is hidden takes no taps: nobody likes a video that he doesn't see.</summary>
    private void ShowBody(bool isShown) => (_body.Alpha, _body.BlocksTouches) = (isShown ? 1f : 0f, isShown);

    private bool IsModelIndexValid(int index) => index >= 0 && index < Models.Count;

    /// <summary>Gives each view the video of its place, and has it opened if it is another one than before.</summary>
    private void BindViews()
    {
        foreach (var slot in LOADING_ORDER)
        {
            var view = _controller.VideoViews[slot];
            var index = VideoModelIndex + slot - FeedScrollController.VISIBLE_POSITION;
            var model = IsModelIndexValid(index) ? Models[index] : null;
            view.SceneObject.SetActive(model is not null);
            if (model is null) _loadingQueue.RemoveFromQueue(view);
            if (model is null || view.ContextData == model && (view.IsReady || view.IsVideoLoading)) continue;

            if (view.ContextData != model) view.Initialize(model);
            _loadingQueue.Add(view);
        }
    }

    private void OnViewScrolledDown()
    {
        _controller.VideoViews[FeedScrollController.VISIBLE_POSITION - 1].RewindAndStop();
        BindViews();
        ShowTarget();
        if (Models.Count - VideoModelIndex == VIDEOS_LEFT_WHEN_MORE_ARE_NEEDED) OnScrolledAlmostToBottom?.Invoke();
    }

    private void OnViewScrolledUp()
    {
        _controller.VideoViews[FeedScrollController.VISIBLE_POSITION + 1].RewindAndStop();
        BindViews();
        ShowTarget();
        if (VideoModelIndex == 1) OnScrolledToTop?.Invoke();
    }

    private void ShowTarget()
    {
        var target = TargetVideoView = _controller.VideoViews[FeedScrollController.VISIBLE_POSITION];
        var video = target.Video;
        _loadingIndicator.Switch(!target.IsSettled);
        if (target.HasStill) ShowBody(true);
        target.PlayVideo();
        InterruptHiddenVideo(target);
        _videoViewTracker.Add(video.Id, ContextData!.FeedArgs.VideoListType, ContextData.FeedArgs.Name);
        _commentsView.VideoId = video.Id;
        if (_options.ContextData?.Video.Id != video.Id) _options.Close();
        RefreshKPI(target);
        if (ContextData.FeedArgs.CommentInfo is { } comment) _commentsView.OpenWithCommentOnTop(comment);
        OnScroll?.Invoke();
        if (_isFirstVideoLoaded) OnVideoStartedPlaying?.Invoke(target.ContextData!);
    }

    /// <summary>After a lost answer the video may have learnt only now who may watch it, and the page would say otherwise.</summary>
    private void OpenOptions(FeedVideoView view)
    {
        view.RefreshVideoPrivacy();
        _options.Initialize(view.ContextData!);
    }

    private void RefreshVideoPrivacy(Video video)
    {
        if (_videoViews.Find(view => view.ContextData?.Video == video) is { } shown) shown.RefreshVideoPrivacy();
    }

    private void RefreshKPI(FeedVideoView? target)
    {
        if (target is null) return;

        var video = target.Video;
        _videoManager.RefreshVideoKPIInCache(video.Id, _ =>
        {
            if (!target.IsDestroyed && target.ContextData?.Video == video) target.RefreshKPIValues();
        });
    }

    private void OnStillShown(FeedVideoView view)
    {
        if (view != TargetVideoView || ShowsVideo) return;

        ShowBody(true);
        OnFirstStillShown?.Invoke();
    }

    private void OnVideoSettled(FeedVideoView view)
    {
        if (view != TargetVideoView) return;

        _loadingIndicator.Switch(false);
        if (_isFirstVideoLoaded) return;

        _isFirstVideoLoaded = true;
        ShowBody(true);
        OnFirstVideoLoadedEvent?.Invoke();
        OnVideoStartedPlaying?.Invoke(view.ContextData!);
    }

    private void OnPopupsChanged(PopupType _)
    {
        if (TargetVideoView is { } target) InterruptHiddenVideo(target);
    }

    /// <summary>Nobody wants to hear a film behind a popup that hides it, such as the news of one's own video.</summary>
    private void InterruptHiddenVideo(FeedVideoView target)
    {
        if (_popupManager.IsPageHidden)
        {
            _isInterrupted |= target.IsWantedToPlay;
            target.StopMediaPlayer();
        }
        else if (_isInterrupted)
        {
            _isInterrupted = false;
            target.PlayVideo();
        }
    }
}
