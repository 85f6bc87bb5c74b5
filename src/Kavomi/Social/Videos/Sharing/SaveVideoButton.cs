/*
 * Fetches a video's file at the press of a button and then saves or shares it. Download asks the
 * server for the address, loads the file and hands its bytes to OnVideoLoaded, the one step that
 * ShareVideoButton replaces. Both waits can outlive the page or its video, so ContextData is
 * compared after the first and _download after the second. Stop ends the work whenever the view is
 * disabled or gets new data.
 */
using Engine.Device;
using Engine.Files;
using Modules.Amplitude;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Common.VideoSharing;

public sealed record SaveVideoButtonArgs(long VideoId);

/// <summary>Downloads a video and saves it among the photos and films of the phone. Leaving the page ends the download.</summary>
public class SaveVideoButton : BaseContextDataView<SaveVideoButtonArgs>
{
    [Expected] private ProgressButton _button = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private VideoSharingLocalization _localization = null!;

    private WebRequest? _download;

    [Inject] protected SnackBarHelper SnackBarHelper { get; private set; } = null!;

    protected virtual void OnVideoLoaded(byte[] data) =>
        MediaGallery.Current.Save(data, "Kavomi", "KavomiVideo.mp4", (isSaved, _) => ShowResult(isSaved));

    protected void ShowResult(bool isSaved) =>
        SnackBarHelper.ShowInformationSnackBar(
            isSaved ? _localization.VideoSaveSuccessSnackbarMessage : _localization.VideoSaveFailedSnackbarMessage);

    protected override void OnCreated() => _button.OnClick += () => _button.Run(Download);

    /// <summary>
    /// New data means another video, so a download for the previous one must not go on.
    /// </summary>
    protected override void OnInitialized() => Stop();

    protected override void OnDisabled() => Stop();

    private async Task Download()
    {
        var args = ContextData!;
        var file = await _ravura.GetVideoFileUlr(args.VideoId);
        // Compared by reference, because records are equal by value: new args with the same
        // VideoId would otherwise pass for the old ones.
        if (!IsActiveAndEnabled || !ReferenceEquals(ContextData, args)) return;

        if (!file.IsSuccess)
        {
            SnackBarHelper.ShowVideoFailure(file, Terms.Current.Get("VIDEO_GONE_CANNOT_SHARE"));
            return;
        }

        _amplitudeManager.LogEventWithEventProperties("save_video", new Dictionary<string, object> { ["Video ID"] = args.VideoId });
        // Kept in the field so that Stop can abort it, and in a local so that it can be recognized
        // after the wait.
        using var download = _download = new WebRequest(file.Url).Send();
        await download.Completion!;
        // Stop has cleared the field, so the user gets no message about a download that was broken
        // off.
        if (_download != download) return;

        _download = null;
        if (download.IsSuccess) OnVideoLoaded(download.Data);
        else ShowResult(isSaved: false);
    }

    private void Stop()
    {
        _download?.Abort();
        _download = null;
        _button.ForgetWork();
    }
}

/// <summary>Downloads a video and hands the file to whatever the user shares with.</summary>
public sealed class ShareVideoButton : SaveVideoButton
{
    /// <summary>
    /// The file has the same name each time, so the next shared video takes its place.
    /// </summary>
    protected override void OnVideoLoaded(byte[] data)
    {
        var path = Path.Combine(World.Current.Settings.DataFolder, "sharedVideo.mp4");
        try
        {
            SafeFile.WriteAllBytes(path, data);
        }
        catch (IOException exception)
        {
            Log.Error("The video to share cannot be written: " + exception.Message);
            ShowResult(isSaved: false);
            return;
        }

        new ShareSheet().AddFile(path).Open();
    }
}

public sealed class VideoSharingLocalization : LocalizedTexts
{
    public string VideoSaveSuccessSnackbarMessage => Text();
    public string VideoSaveFailedSnackbarMessage => Text();
}
