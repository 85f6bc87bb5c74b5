/*
 * Takes one video from opening its stream to the first frame, playback, or word of failure.
 * DownloadVideo and PlayVideo lead to OpenStream; OnPlayerEvent then marks the view ready or hands
 * an error to FindFilm, which reopens at a changed address or schedules a retry. IsWantedToPlay
 * keeps the caller's wish apart from the loading state, so playback can be asked for before there
 * is a frame. A still from VideoStills fills the wait. CloseMedia ends the current attempt
 * together with its search, and is called before a new download, on disabling and on cleanup.
 */
using Extensions;
using Ravura.Models.VideoServer;
using UIManaging.Common;

namespace UIManaging.Pages.Feed.Core;

/// <summary>One page of the pager: a video that fills the screen, and all that is shown over it.</summary>
public sealed class FeedVideoView : BaseContextDataView<FeedVideoModel>
{
    /// <summary>For the answer whether a film that can't be read has moved.</summary>
    private static readonly TimeSpan SEARCH_PATIENCE = TimeSpan.FromSeconds(3);

    [Expected] private MediaPlayer _player = null!;
    [Expected] private VideoDisplay _display = null!;
    [Expected] private RawImage _still = null!;
    [Expected] private SceneObject _ground = null!;
    [Expected] private ClickListener _clickListener = null!;
    [Expected] private PlayButtonAnimator _playButtonAnimator = null!;
    [Expected] private HeartBurst _heartBurst = null!;
    [Expected] private SceneObject _notAvailableOverlay = null!;
    [Expected] private FeedVideoInfo _info = null!;
    [Expected] private FeedVideoActions _actions = null!;

    [Inject] private VideoStills _stills = null!;
    [Inject] private IRavura _ravura = null!;

    private readonly DelayedRetry _retry;
    private readonly LatestAttempt _search = new();
    /// <summary>
    /// The address last given to the player. FindFilm compares it with the model's address to tell
    /// whether the video has moved since.
    /// </summary>
    private string? _openedUrl;

    public FeedVideoView() => _retry = new DelayedRetry(this, OpenStream);

    /// <summary>The first picture is there.</summary>
    public event Action<FeedVideoView>? OnVideoReadyToPlayEvent;

    public event Action<FeedVideoView>? OnVideoNotAvailableEvent;

    /// <summary>A picture stands there, and the film is still on its way.</summary>
    public event Action<FeedVideoView>? OnStillShown;

    public event Action<FeedVideoView>? OnMoreButtonClickedEvent;

    public event Action<FeedVideoView>? OnCommentsButtonClickedEvent;

    public bool IsVideoLoading { get; private set; }

    public bool IsReady { get; private set; }

    /// <summary>Nothing more will come: there is a picture, or word that there is none.</summary>
    public bool IsSettled => IsReady || !IsInitialized || !ContextData!.IsVideoAvailable;

    /// <summary>A picture of the video stands there until the film comes.</summary>
    public bool HasStill => _still.Texture != null;

    public bool IsPlaying => _player.IsPlaying;

    /// <summary>It plays, or will as soon as there is something to play.</summary>
    public bool IsWantedToPlay { get; private set; }

    /// <summary>How much of the video has been played, from 0 to 1.</summary>
    public float Progress => _player.Duration > 0 ? (float)(_player.PicturePosition / _player.Duration) : 0f;

    public RectTransform Rect => (RectTransform)Transform;

    public Video Video => ContextData!.Video;

    /// <summary>Opens the stream. The first picture comes without playing it.</summary>
    public void DownloadVideo()
    {
        if (!IsActiveAndEnabled) return;

        // Clears IsReady as well; if it stayed true, OnPlayerEvent would pass over the first frame
        // of the new stream.
        CloseMedia();
        SetAvailable(true);
        OpenStream();
    }

    /// <summary>Plays now, or as soon as there is something to play.</summary>
    public void PlayVideo()
    {
        // Set before anything else, because while a stream is loading this is all that happens
        // here: OnPlayerEvent reads the wish when the first frame comes. CloseMedia leaves it
        // standing, so it also outlives the call to DownloadVideo.
        IsWantedToPlay = true;
        if (IsReady) _player.Play();
        else if (!IsVideoLoading) DownloadVideo();
    }

    public void RewindAndStop()
    {
        IsWantedToPlay = false;
        if (IsReady) _player.Rewind(pauses: true);
    }

    public void StopMediaPlayer()
    {
        IsWantedToPlay = false;
        _player.Pause();
    }

    public void CloseMedia()
    {
        // Has to come before the flags are cleared and the player closes, since it needs IsReady
        // and the player's current texture. A video still at position 0 has not moved past its
        // start and is not kept.
        if (IsReady && _player.PicturePosition > 0 && Video.ThumbnailUrl is { } clip)
        {
            _stills.Watched = clip;
            _ = _stills.Keep(clip, _player.Texture!);
        }

        (IsVideoLoading, IsReady) = (false, false);
        _retry.Reset();
        _search.Cancel();
        _player.Close();
        _ground.SetActive(true);
    }

    public void RefreshKPIValues()
    {
        _info.RefreshKPIValues(Video.KPI);
        _actions.RefreshKPIValues(Video.KPI);
    }

    public void RefreshVideoPrivacy() => _info.RefreshVideoPrivacy();

    protected override void OnCreated()
    {
        _player.Loop = true;
        _player.Events += OnPlayerEvent;
        _clickListener.OnClickedEvent += OnClicked;
        _clickListener.OnDoubleClickedEvent += OnDoubleClicked;
        _actions.CommentsRequested += () => OnCommentsButtonClickedEvent?.Invoke(this);
        _actions.RemixStarted += StopMediaPlayer;
        _actions.MoreRequested += () => OnMoreButtonClickedEvent?.Invoke(this);
    }

    protected override void OnInitialized()
    {
        _display.ScaleMode = _still.ScaleMode = ContextData!.ScaleMode;
        ShowStill(_stills.Find(Video.ThumbnailUrl));
        if (!HasStill) FetchStill(ContextData);
        _notAvailableOverlay.SetActive(false);
        _info.Initialize(ContextData);
        _actions.Initialize(ContextData);
    }

    protected override void BeforeCleanup()
    {
        // CloseMedia does not take the wish back, so it is done here. Otherwise the next video
        // bound to this view would start by itself at its first frame.
        IsWantedToPlay = false;
        CloseMedia();
        ShowStill(null);
    }

    protected override void OnDisabled() => CloseMedia();

    protected override void OnDestroyed() => ShowStill(null);

    private void OpenStream()
    {
        (IsVideoLoading, _openedUrl) = (true, ContextData!.Url);
        // The same player serves retries and other videos, so the headers of the former opening go
        // before the new one is added.
        _player.Headers.Clear();
        _player.Headers.Add(ContextData.HttpHeader);
        _player.Open(_openedUrl, MediaLocation.Web, autoPlay: false);
    }

    private void OnPlayerEvent(MediaEvent next)
    {
        switch (next.Type)
        {
            // Once the view is ready, a repeated event is passed over, so listeners hear of one
            // opening only once.
            case MediaEventType.FirstFrameReady when !IsReady:
                (IsVideoLoading, IsReady) = (false, true);
                SetAvailable(true);
                _ground.SetActive(false);
                ShowStill(null);
                if (IsWantedToPlay) _player.Play();
                OnVideoReadyToPlayEvent?.Invoke(this);
                break;
            // An error still counts as loading while FindFilm looks for another address. PlayVideo
            // therefore only notes the wish in the meantime and opens no second stream.
            case MediaEventType.Error:
                (IsVideoLoading, IsReady) = (true, false);
                FindFilm(ContextData!);
                break;
        }
    }

    /// <summary>A film moves when fewer people may watch it.</summary>
    private async void FindFilm(FeedVideoModel model)
    {
        var search = _search.Begin();
        _ground.SetActive(true);
        // The server is asked only when the model knows no newer address. If A was opened and the
        // model already says B, the stream reopens at B without a request; if it still says A, the
        // video is requested and the addresses are compared again below.
        if (model.Url == _openedUrl)
        {
            using var patience = CancellationTokenSource.CreateLinkedTokenSource(search);
            patience.CancelAfter(SEARCH_PATIENCE);
            await _ravura.GetVideoAsync(model.Video.Id, patience.Token); // brings the video up to date
        }

        // Asks search and not patience: cancelling a linked source does not reach back to the
        // token it is linked to. A request that ran out of its three seconds is thus not mistaken
        // for a search that CloseMedia has ended.
        if (search.IsCancellationRequested || !IsShowing(model)) return;

        if (model.Url != _openedUrl)
        {
            OpenStream();
            return;
        }

        // Loading ends although a retry is scheduled, so PlayVideo may open the stream again
        // without waiting for it. The retry calls OpenStream directly, which leaves the overlay up
        // until a first frame arrives.
        IsVideoLoading = false;
        SetAvailable(false);
        _retry.Schedule();
        OnVideoNotAvailableEvent?.Invoke(this);
    }

    private async void FetchStill(FeedVideoModel model)
    {
        if (await _stills.Fetch(VideoStills.KeyOf(model.Video)) is not { } still) return;

        // The fetched texture belongs to this method until ShowStill takes it over. If the view
        // shows another video by now, the film is ready or a still is already there, it is
        // destroyed here, or nothing else would release it.
        if (!IsShowing(model) || IsReady || HasStill)
        {
            still.Destroy();
            return;
        }

        ShowStill(still);
        OnStillShown?.Invoke(this);
    }

    /// <summary>
    /// The view owns the texture it shows: setting another, or null, destroys the former one. The
    /// image is switched first, so it does not refer to a destroyed texture.
    /// </summary>
    private void ShowStill(Texture? still)
    {
        var former = _still.Texture;
        _still.Texture = still;
        former?.Destroy();
    }

    private void SetAvailable(bool isAvailable)
    {
        ContextData!.IsVideoAvailable = isAvailable;
        _notAvailableOverlay.SetActive(!isAvailable);
    }

    private void OnClicked()
    {
        if (!IsReady) return;

        // IsPlaying still tells the state before the tap, so its opposite is what the tap brings
        // about: a playing video passes false and gets the pause icon.
        _playButtonAnimator.PlayAnimation(!IsPlaying);
        if (IsPlaying) StopMediaPlayer();
        else PlayVideo();
    }

    private void OnDoubleClicked()
    {
        if (!ContextData!.ShowActionsBar) return;

        // Asked before ToggleLike, while the flag still holds the state before the double tap. The
        // heart bursts only over a video not yet liked.
        if (!Video.LikedByCurrentUser) _heartBurst.Play();
        _actions.ToggleLike();
    }
}
