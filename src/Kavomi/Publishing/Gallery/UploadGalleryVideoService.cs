/*
 * Leads the user from a question popup to the device gallery and checks the file he picks.
 * TryToOpenVideoGallery first requires the leveling right, then shows the popup, whose yes opens
 * the gallery. The picked path goes to OnVideoPicked, where Check either accepts it, and
 * videoSelected receives the data, or names a refusal that is shown as an alert.
 * UploadGalleryButton puts this behind a button and turns the result into an event.
 */
using Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Navigation.Args;

public sealed class UploadGalleryVideoService(
    INativeGallery nativeGallery, PopupManager popupManager, PopupManagerHelper popupManagerHelper, LocalUserDataHolder localUser)
    : IUploadGalleryVideoService
{
    /// <summary>
    /// In milliseconds, as the duration is divided by 1000 to get seconds: one minute.
    /// </summary>
    private const int MAX_VIDEO_DURATION = 60_000;
    private const int MAX_FILE_SIZE_MB = 50;
    /// <summary>
    /// 50 × 1024 × 1024 is 52,428,800 bytes. A file of exactly that size still passes.
    /// </summary>
    private const long MAX_FILE_SIZE_BYTES = MAX_FILE_SIZE_MB * 1024 * 1024;

    private static readonly string[] VIDEO_FORMATS = [".mp4", ".mov"];

    internal enum Refusal
    {
        TooBig,
        WrongFormat,
        TooLong,
    }

    /// <summary>
    /// False as long as the user's progress is not loaded.
    /// </summary>
    public bool IsVideoToFeedAllowed => localUser.LevelingProgress?.AllowVideoToFeed ?? false;

    public void TryToOpenVideoGallery(Action<NonLeveVideoData> videoSelected, Action? onClosed = null, Action? onFail = null)
    {
        if (!IsVideoToFeedAllowed)
        {
            popupManager.ShowPopup(new AlertPopupConfiguration { PopupType = PopupType.VideoToFeedLocked });
            onFail?.Invoke();
            return;
        }

        popupManager.ShowPopup(new DialogPopupConfiguration
        {
            PopupType = PopupType.UploadVideoToFeedPopup,
            OnYes = () => nativeGallery.GetVideoFromGallery(path => OnVideoPicked(path, videoSelected, onFail)),
            OnClose = _ =>
            {
                // Runs however the popup closes. With a refused file later on, onFail runs a
                // second time, so handlers have to bear repeats.
                onFail?.Invoke();
                onClosed?.Invoke();
            },
        });
    }

    /// <summary>Null for a file that may be published.</summary>
    internal static Refusal? Check(string path, long bytes, Engine.Device.VideoProperties video)
    {
        // The first failing rule decides the message, so a file that is both too big and of
        // another format is reported as too big.
        if (bytes > MAX_FILE_SIZE_BYTES) return Refusal.TooBig;
        // The extension keeps its dot and case is ignored, so "CLIP.MOV" passes.
        if (!VIDEO_FORMATS.Contains(Path.GetExtension(path), StringComparer.OrdinalIgnoreCase)) return Refusal.WrongFormat;
        // Zero width or duration means no usable picture was read, whatever the extension says.
        if (video.Width == 0 || video.Duration == 0) return Refusal.WrongFormat;

        // Exactly 60,000 passes, 60,001 is too long.
        return video.Duration > MAX_VIDEO_DURATION ? Refusal.TooLong : null;
    }

    private static (string Title, string Message) Explain(Refusal refusal) => refusal switch
    {
        Refusal.TooBig => (
            Terms.Current.Get("UPLOAD_TOO_BIG_TITLE"), string.Format(Terms.Current.Get("UPLOAD_TOO_BIG_FORMAT"), MAX_FILE_SIZE_MB)),
        Refusal.TooLong => (Terms.Current.Get("UPLOAD_TOO_LONG_TITLE"), Terms.Current.Get("UPLOAD_TOO_LONG_TEXT")),
        _ => (Terms.Current.Get("UPLOAD_WRONG_FORMAT_TITLE"), Terms.Current.Get("UPLOAD_WRONG_FORMAT_TEXT")),
    };

    private void OnVideoPicked(string? path, Action<NonLeveVideoData> videoSelected, Action? onFail)
    {
        // Without a path there is nothing to check or explain, so neither callback runs.
        if (string.IsNullOrEmpty(path)) return;

        var file = new System.IO.FileInfo(path);
        // A missing file is checked with default properties and 0 bytes, so its zero width gets it
        // refused as a wrong format.
        var video = file.Exists ? nativeGallery.GetVideoInfo(path) : default;
        if (Check(path, file.Exists ? file.Length : 0, video) is not { } refusal)
        {
            // Whole seconds, rounded down: 59,999 ms become 59. Comments start out forbidden, and
            // the publish page's choice replaces this later.
            videoSelected(new NonLeveVideoData(path, (int)(video.Duration / 1000), AllowComment: false));
            return;
        }

        var (title, message) = Explain(refusal);
        popupManagerHelper.ShowAlertPopup(message, title, Terms.Current.Get("POPUP_OK"));
        onFail?.Invoke();
    }
}

/// <summary>Lets the user pick a video file, and reports one that may be published.</summary>
public sealed class UploadGalleryButton : Component
{
    [Expected] private Button _button = null!;

    [Inject] private IUploadGalleryVideoService _service = null!;

    public event Action<NonLeveVideoData>? VideoSelected;

    protected override void OnCreated() => _button.OnClick += () => _service.TryToOpenVideoGallery(video => VideoSelected?.Invoke(video));
}
