using Common;
using Extensions;
using Navigation.Args;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Chats;

/// <summary>The photo and the video of a message, each of which comes when it has been loaded.</summary>
public sealed class MessageMediaView : BaseContextDataView<ChatMessage>
{
    /// <summary>Narrower and wider photos are cropped to these, and seen whole in the preview.</summary>
    private const float NARROWEST = 0.6f;
    private const float WIDEST = 2.4f;

    [Expected] private SceneObject _photoHolder = null!;
    [Expected] private RawImage _photoThumbnail = null!;
    [Expected] private SceneObject _videoHolder = null!;
    [Expected] private VideoThumbnail _videoThumbnail = null!;

    // The small picture in a quote is square, and nothing to tap.
    [Optional] private AspectFitter? _photoAspectFitter;
    [Optional] private LongPressButton? _photoButton;
    [Optional] private LongPressButton? _videoButton;

    [Inject] private IRavura _ravura = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    private readonly DelayedRetry _retry;
    private CancellationTokenSource? _cancellationSource;
    private Video? _video;
    private bool _isVideoGone;

    public MessageMediaView() => _retry = new DelayedRetry(this, Load, DelayedRetry.ATTEMPTS_FOR_PICTURE);

    public event Action<Texture>? PhotoTapped;
    public event Action<Video>? VideoTapped;
    public event Action? LongPressed;

    protected override void OnCreated()
    {
        if (_photoButton is not null) Listen(_photoButton, OnPhotoTapped);
        if (_videoButton is not null) Listen(_videoButton, OnVideoTapped);
    }

    protected override void OnInitialized()
    {
        var message = ContextData!;
        var (hasPhoto, hasVideo) = (message.Files is { Count: > 0 }, message.VideoId is not null);
        SceneObject.SetActive(hasPhoto || hasVideo);
        _photoHolder.SetActive(hasPhoto);
        _videoHolder.SetActive(hasVideo);
        _cancellationSource = new CancellationTokenSource();
        Load();
    }

    protected override void BeforeCleanup()
    {
        _retry.Reset();
        _cancellationSource.CancelAndDispose();
        (_cancellationSource, _video, _isVideoGone) = (null, null, false);
        if (IsDestroyed) return;

        // The photo goes by itself when nobody shows it any more: the preview may still do.
        _photoThumbnail.Texture = null;
        _videoThumbnail.CleanUp();
    }

    private void Listen(LongPressButton button, Action onTapped)
    {
        button.OnClick += onTapped;
        button.OnLongPress += () => LongPressed?.Invoke();
    }

    private void OnPhotoTapped()
    {
        if (_photoThumbnail.Texture is { } photo) PhotoTapped?.Invoke(photo);
    }

    private void OnVideoTapped()
    {
        if (_video is not null) VideoTapped?.Invoke(_video);
        else if (_isVideoGone) _snackBarHelper.ShowInformationSnackBar(Terms.Current.Get("VIDEO_GONE"));
    }

    /// <summary>Only what is still missing.</summary>
    private void Load()
    {
        var (message, token) = (ContextData!, _cancellationSource!.Token);
        if (message.Files is { Count: > 0 } && _photoThumbnail.Texture is null) LoadPhoto(message, token);
        if (message.VideoId is { } videoId && _video is null) LoadVideo(videoId, token);
    }

    private async void LoadPhoto(ChatMessage message, CancellationToken token)
    {
        var result = await _ravura.GetMessageFiles(message, token);
        if (token.IsCancellationRequested || IsDestroyed) return;

        if (result.IsError)
        {
            Log.Error("Failed to fetch message media: " + result.ErrorMessage);
            _retry.Schedule();
        }
        else if (result.Images is [var photo, ..])
        {
            if (_photoAspectFitter is not null)
                _photoAspectFitter.AspectRatio = Math.Clamp((float)photo.Width / photo.Height, NARROWEST, WIDEST);
            _photoThumbnail.Texture = photo;
        }
        else Log.Error("Failed to fetch message media: no textures available.");
    }

    private async void LoadVideo(long videoId, CancellationToken token)
    {
        var result = await _ravura.GetVideoAsync(videoId, token);
        if (token.IsCancellationRequested || IsDestroyed) return;

        if (result.IsError) Log.Warning($"Failed to resolve video URL for ID {videoId}: {result.ErrorMessage}");
        _isVideoGone = ServerError.ReadCode(result.ErrorMessage) == "NotFound";
        if (!result.IsSuccess)
        {
            if (result.IsLost) _retry.Schedule();
            return;
        }

        _video = result.ResultObject;
        _videoThumbnail.Initialize(new VideoThumbnailModel(_video.ThumbnailUrl, VideoStills.KeyOf(_video)));
    }
}
