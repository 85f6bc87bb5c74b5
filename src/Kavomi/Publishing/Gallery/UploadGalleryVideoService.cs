using Common;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Navigation.Args;

public sealed class UploadGalleryVideoService(
    INativeGallery nativeGallery, PopupManager popupManager, PopupManagerHelper popupManagerHelper, LocalUserDataHolder localUser)
    : IUploadGalleryVideoService
{
    private const int MAX_VIDEO_DURATION = 60_000;
    private const int MAX_FILE_SIZE_MB = 50;
    private const long MAX_FILE_SIZE_BYTES = MAX_FILE_SIZE_MB * 1024 * 1024;

    private static readonly string[] VIDEO_FORMATS = [".mp4", ".mov"];
    private static readonly Refusal TOO_BIG = new("Your file is too big", $"Please make sure file is maximum {MAX_FILE_SIZE_MB} MB");
    private static readonly Refusal WRONG_FORMAT = new("Your file has wrong format", "Please make sure file format is .mp4 or .mov");
    private static readonly Refusal TOO_LONG = new("Your file is too long", "Please make sure file is maximum 1 minute long");

    public bool IsVideoToFeedAllowed => localUser.LevelingProgress?.AllowVideoToFeed ?? false;

    public void TryToOpenVideoGallery(Action<NonLeveVideoData> videoSelected, Action? onClosed = null, Action? onFail = null)
    {
        if (!IsVideoToFeedAllowed)
        {
            popupManager.PushPopupToQueue(new AlertPopupConfiguration { PopupType = PopupType.VideoToFeedLocked });
            onFail?.Invoke();
            return;
        }

        popupManager.PushPopupToQueue(new DialogPopupConfiguration
        {
            PopupType = PopupType.UploadVideoToFeedPopup,
            OnYes = () => nativeGallery.GetVideoFromGallery(path => OnVideoPicked(path, videoSelected, onFail)),
            OnClose = _ =>
            {
                onFail?.Invoke();
                onClosed?.Invoke();
            },
        });
    }

    /// <summary>Null for a file that may be published.</summary>
    internal static Refusal? Check(string path, long bytes, Engine.Device.VideoProperties video)
    {
        if (bytes > MAX_FILE_SIZE_BYTES) return TOO_BIG;
        if (!VIDEO_FORMATS.Contains(Path.GetExtension(path), StringComparer.OrdinalIgnoreCase)) return WRONG_FORMAT;
        if (video.Width == 0 || video.Duration == 0) return WRONG_FORMAT;

        return video.Duration > MAX_VIDEO_DURATION ? TOO_LONG : null;
    }

    private void OnVideoPicked(string? path, Action<NonLeveVideoData> videoSelected, Action? onFail)
    {
        if (string.IsNullOrEmpty(path)) return;

        var file = new System.IO.FileInfo(path);
        var video = file.Exists ? nativeGallery.GetVideoInfo(path) : default;
        if (Check(path, file.Exists ? file.Length : 0, video) is not { } refusal)
        {
            videoSelected(new NonLeveVideoData(path, (int)(video.Duration / 1000), AllowComment: false));
            return;
        }

        popupManagerHelper.ShowAlertPopup(refusal.Message, refusal.Title, "OK");
        onFail?.Invoke();
    }

    internal sealed record Refusal(string Title, string Message);
}

/// <summary>Lets the user pick a video file, and reports one that may be published.</summary>
public sealed class UploadGalleryButton : Component
{
    [Expected] private Button _button = null!;

    [Inject] private IUploadGalleryVideoService _service = null!;

    public event Action<NonLeveVideoData>? VideoSelected;

    protected override void OnCreated() => _button.OnClick += () => _service.TryToOpenVideoGallery(video => VideoSelected?.Invoke(video));
}
