/*
 * Announces a published video and handles the tap on it. OnConfigure shows the share mark only
 * where there is a SharingUrl. OnTap runs OnClick if there is one, and otherwise starts Share,
 * which downloads the video, stores it and opens the share sheet. _isSharing keeps further taps
 * out until OnHidden clears it for the bar's next use.
 */
using System.Collections;
using Engine.Device;
using Engine.Files;
using UIManaging.Common;
using UIManaging.SnackBarSystem.Configurations;

namespace UIManaging.SnackBarSystem.SnackBars;

/// <summary>The video is online. A tap leads to it, or else shares it.</summary>
public sealed class VideoPublishedSnackBar : SnackBar<VideoPublishedSnackBarConfiguration>
{
    private const string SAVE_PATH_DIRECTORY = "SharedVideos";
    private const string FILE_NAME = "video.mp4";

    [Expected] private SceneObject _share = null!;
    [Expected] private LoadingWheel _loadingCircle = null!;

    [Inject] private SnackBarManager _snackBarManager = null!;

    private bool _isSharing;

    public override SnackBarType Type => SnackBarType.VideoPublished;

    public override void OnHidden()
    {
        base.OnHidden();
        _loadingCircle.Reset();
        _isSharing = false;
    }

    protected override void OnConfigure(VideoPublishedSnackBarConfiguration configuration) =>
        _share.SetActive(!string.IsNullOrEmpty(configuration.SharingUrl));

    protected override void OnTap()
    {
        if (Configuration is not { } configuration || _isSharing) return;

        // OnClick wins even when a SharingUrl is set as well; with neither, the tap does nothing.
        if (configuration.OnClick is { } onClick)
        {
            onClick();
            RequestHide();
        }
        else if (!string.IsNullOrEmpty(configuration.SharingUrl))
        {
            configuration.OnShareClick?.Invoke();
            StartRoutine(Share(configuration.SharingUrl));
        }
    }

    /// <summary>The bar stays for as long as the download takes.</summary>
    private IEnumerator Share(string url)
    {
        _isSharing = true;
        // Without this the manager's timer could hide the bar in the middle of the download.
        _snackBarManager.CancelAutoHiding();
        _loadingCircle.StartFadeIn();
        using var request = new WebRequest(url).Send();
        yield return request;

        if (request.IsSuccess) Guarded.Run(() => OpenShareSheet(request.Data));
        else Log.Error(request.ErrorText);
        _loadingCircle.StartFadeOut();
        // Reached after success and failure alike, as no timer is left to take the bar away.
        RequestHide();
    }

    private static void OpenShareSheet(byte[] video)
    {
        // One fixed path, so a later share writes over the earlier video.
        var path = Path.Combine(World.Current.Settings.DataFolder, SAVE_PATH_DIRECTORY, FILE_NAME);
        SafeFile.WriteAllBytes(path, video);
        new ShareSheet().AddFile(path).Open();
    }
}
