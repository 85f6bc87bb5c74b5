/*
 * Loads and shows the photo and video of a message, in the list as well as in a quote.
 * OnInitialized lays out the holders from what the message names, then starts both downloads,
 * which end independently. The video is kept in _video for the tap, or _isVideoGone records that
 * there is none to be had. BeforeCleanup stops the loading and clears this state, so that nothing
 * of one message reaches the next.
 */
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
    [Optional] private Icon? _videoSign;

    [Inject] private IRavura _ravura = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;

    private readonly TextureLoader _photoLoader;
    private readonly DelayedRetry _videoRetry;
    private Video? _video;
    /// <summary>
    /// Set by the last answer of the server; it changes the sign on the video and lets a tap
    /// explain itself.
    /// </summary>
    private bool _isVideoGone;

    public MessageMediaView()
    {
        // The photo goes by itself when nobody shows it any more: the preview may still do.
        _photoLoader = new TextureLoader(this, ShowPhoto, free: _ => { });
        _videoRetry = new DelayedRetry(this, LoadVideo, DelayedRetry.ATTEMPTS_FOR_PICTURE);
    }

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
        // A message without files or with an empty list has no photo; with neither photo nor video
        // the whole view is hidden.
        var (hasPhoto, hasVideo) = (message.Files is { Count: > 0 }, message.VideoId is not null);
        SceneObject.SetActive(hasPhoto || hasVideo);
        _photoHolder.SetActive(hasPhoto);
        _videoHolder.SetActive(hasVideo);
        ShowVideoSign();
        if (hasPhoto) _photoLoader.Load(token => DownloadPhoto(message, token));
        if (hasVideo) LoadVideo();
    }

    protected override void BeforeCleanup()
    {
        _photoLoader.Clear();
        // A retry left pending would run LoadVideo on the next message, which may have no video id
        // to read.
        _videoRetry.Reset();
        (_video, _isVideoGone) = (null, false);
        if (!IsDestroyed) _videoThumbnail.CleanUp();
    }

    private void Listen(LongPressButton button, Action onTapped)
    {
        button.OnClick += onTapped;
        button.OnLongPress += () => LongPressed?.Invoke();
    }

    private void OnPhotoTapped()
    {
        // Until the photo has loaded there is no texture, and the tap does nothing.
        if (_photoThumbnail.Texture is { } photo) PhotoTapped?.Invoke(photo);
    }

    /// <summary>
    /// While the video is still loading neither branch applies, so the tap is silent.
    /// </summary>
    private void OnVideoTapped()
    {
        if (_video is not null) VideoTapped?.Invoke(_video);
        else if (_isVideoGone) _snackBarHelper.ShowInformationSnackBar(Terms.Current.Get("VIDEO_GONE"));
    }

    private async Task<Texture?> DownloadPhoto(ChatMessage message, CancellationToken token)
    {
        var result = await _ravura.GetMessageFiles(message, token);
        if (result.IsError) Log.Error("Failed to fetch message media: " + result.ErrorMessage);
        // A message may have several files; the first image is the one shown, and a failed or
        // empty answer gives null.
        return result is { IsSuccess: true, Images: [var photo, ..] } ? photo : null;
    }

    private void ShowPhoto(Texture? photo)
    {
        _photoThumbnail.Texture = photo;
        // The cast keeps the fraction, as 3 / 4 in whole numbers would be 0. A photo of 3000 by
        // 1000 has the ratio 3 and is held to 2.4, one of 500 by 1000 is raised from 0.5 to 0.6,
        // and 1200 by 1000 stays at 1.2.
        if (photo is not null && _photoAspectFitter is not null)
            _photoAspectFitter.AspectRatio = Math.Clamp((float)photo.Width / photo.Height, NARROWEST, WIDEST);
    }

    private void ShowVideoSign()
    {
        if (_videoSign is not null) _videoSign.Symbol = _isVideoGone ? "eye-slash" : "play-fill";
    }

    /// <summary>
    /// Called by OnInitialized and again by the retry, so it reads the message afresh and remembers
    /// it for the check after the wait.
    /// </summary>
    private async void LoadVideo()
    {
        var message = ContextData!;
        var result = await _ravura.GetVideoAsync(message.VideoId!.Value);
        // The view may show another message by now, or an earlier call may have brought the video
        // already.
        if (!IsShowing(message) || _video is not null) return;

        if (result.IsError) Log.Warning($"Failed to resolve video URL for ID {message.VideoId}: {result.ErrorMessage}");
        _isVideoGone = result.IsGone;
        ShowVideoSign();
        if (!result.IsSuccess)
        {
            // A lost request is tried again later; after any other failure the sign stays as it
            // was just set.
            if (result.IsLost) _videoRetry.Schedule();
            return;
        }

        _video = result.ResultObject;
        _videoThumbnail.Initialize(new VideoThumbnailModel(_video.ThumbnailUrl, VideoStills.KeyOf(_video)));
    }
}
