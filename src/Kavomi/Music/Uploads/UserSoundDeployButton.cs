/*
 * Uploads a sound from a file in the device's gallery. A click stops playback and opens the
 * picker; the chosen file is checked for size, read, sent for extraction, examined for a rights
 * match and registered, and the new record goes out through SoundUploaded. Failures are shown in a
 * popup or snack bar, while a cancelled request ends the run silently. The button can be destroyed
 * during a wait, so IsDestroyed is checked before its state is changed or its event raised.
 */
using Common;
using Engine.Device;
using Modules.Amplitude;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Makes a user sound of a video or sound file: the server takes the sound out of it and checks it for rights.</summary>
public sealed class UserSoundDeployButton : BaseButton
{
    /// <summary>
    /// These texts are looked up at each use, so they follow whichever terms are current.
    /// </summary>
    private static string DefaultText => Terms.Current.Get("SOUND_UPLOAD");
    private static string UploadingText => Terms.Current.Get("SOUND_UPLOADING");
    private static string FailedText => Terms.Current.Get("SOUND_UPLOAD_FAILED");
    private const float FAILURE_SECONDS = 5;

    [Expected] private SceneObject _loadingWheel = null!;
    [Expected] private SceneObject _uploadImage = null!;
    [Expected] private Label _uploadText = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private INativeGallery _nativeGallery = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;
    [Inject] private MusicPlayerController _musicPlayerController = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;

    public event Action<UserSoundFullInfo>? SoundUploaded;

    protected override void OnCreated() => ShowUploading(false);

    protected override void OnClickHandler()
    {
        _musicPlayerController.Stop();
        _nativeGallery.GetMixedMediaFromGallery(OnMediaSelected, MediaKinds.Video | MediaKinds.Audio);
    }

    /// <summary>
    /// Nothing awaits an async void method, so file errors have to be caught inside it; they are
    /// logged and shown as a failed upload. An empty path ends the run without a message.
    /// </summary>
    private async void OnMediaSelected(string? path)
    {
        if (string.IsNullOrWhiteSpace(path) || IsDestroyed) return;

        try
        {
            // Stands inside the try because measuring the file can fail just as reading it can.
            if (!CheckSize(path)) return;

            var extracted = await Extract(path);
            if (extracted is null or { IsRequestCanceled: true }) return; // he has logged out

            if (CheckExtraction(extracted)) await Register(extracted);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Warning("A sound cannot be uploaded: " + exception.Message);
            _snackBarHelper.ShowFailSnackBar(FailedText, FAILURE_SECONDS);
        }
    }

    private bool CheckSize(string path)
    {
        // Both limits are themselves allowed. If the range were 1 to 50, a size of 50 would pass
        // and 51 would open the popup for files that are too large.
        var (min, max) = Constants.SourceFileSizes.CONVERT_AUDIO_SOURCE_FILE_SIZE_RANGE_MB;
        var size = FileUtil.GetFileSizeInMb(path);
        if (size > max) _popupManagerHelper.OpenFileReachMaxSizeExceptionPopup(max, size, isVideo: false);
        else if (size < min) _popupManagerHelper.OpenFileReachMinSizeExceptionPopup(min, size, isVideo: false);
        return size >= min && size <= max;
    }

    /// <summary>Null when the user has logged out before the file was read: it would go to the next one.</summary>
    private async Task<ExtractingAudioResult?> Extract(string path)
    {
        var user = _localUser.GroupId;
        ShowUploading(true);
        try
        {
            // Reading happens on a pool thread, so a large file does not block the caller. The
            // duration is divided by 1000 and cut to a whole number: 12700 is sent as 12.
            var (bytes, duration) = await Task.Run(() => (File.ReadAllBytes(path), _nativeGallery.GetVideoInfo(path).Duration));
            return _localUser.GroupId == user ? await _ravura.ExtractAudioAsync(bytes, (int)(duration / 1000)) : null;
        }
        finally
        {
            // Runs after success, a change of user and an exception alike, so the button does not
            // stay disabled.
            if (!IsDestroyed) ShowUploading(false);
        }
    }

    /// <summary>A sound in which the check has only found something is still registered, with what was found.</summary>
    private bool CheckExtraction(ExtractingAudioResult result)
    {
        var isProtected = result.IsSuccess
            ? !string.IsNullOrEmpty(result.CopyrightsCheckInfo)
            : result.FailedWith(Constants.ErrorMessage.COPYRIGHT_ERROR_IDENTIFIER);
        _amplitudeManager.LogEventWithEventProperties(
            "get_copyright_notice", new Dictionary<string, object> { ["Copyright Match"] = isProtected, ["Media Type"] = "Sound" });
        if (isProtected) _popupManagerHelper.ShowCopyrightFailedPopup();
        if (result.IsSuccess) return true;

        // A match has already had its popup, so this is for the other failures, with a text of its
        // own for a request that got no answer.
        if (!isProtected)
            _snackBarHelper.ShowFailSnackBar(result.IsLost ? Terms.Current.Get("REQUEST_NOT_ANSWERED") : FailedText, FAILURE_SECONDS);
        _amplitudeManager.LogEvent("sound_upload_failed");
        return false;
    }

    private async Task Register(ExtractingAudioResult extracted)
    {
        // Size is read from the extracted file, which must therefore still exist here. A clip
        // length of 2.5 becomes a duration of 2500.
        var created = await _ravura.CreateUserSoundAsync(new CreateUserSoundModel
        {
            Size = new System.IO.FileInfo(extracted.FilePath).Length,
            Duration = (int)(extracted.AudioClip.Length * 1000),
            Files = [new FileInfo(extracted.FilePath, FileType.MainFile, FileExtension.Null)],
            CopyrightCheckResults = extracted.CopyrightsCheckInfo,
        });
        // Comes before the result is examined, so the extracted file is removed whether the sound
        // was accepted, refused or cancelled.
        File.Delete(extracted.FilePath);
        if (created.IsRequestCanceled) return;
        if (!created.IsSuccess)
        {
            _snackBarHelper.ShowInformationSnackBar(
                Terms.Current.Get(created.IsLost ? "REQUEST_NOT_ANSWERED" : "SOUND_WRONG_FILE_FORMAT"));
            return;
        }

        _snackBarHelper.ShowSuccessDarkSnackBar(Terms.Current.Get("SOUND_UPLOADED"), SnackBarHelper.BRIEF_TIME);
        // The server has the sound by now; if the button is gone, only the event is left out.
        if (!IsDestroyed) SoundUploaded?.Invoke(created.Model);
    }

    /// <summary>
    /// Disabling the button along with the change of picture keeps a click from starting a second
    /// upload while a file is being read and extracted.
    /// </summary>
    private void ShowUploading(bool isUploading)
    {
        Button.Interactable = !isUploading;
        _loadingWheel.SetActive(isUploading);
        _uploadImage.SetActive(!isUploading);
        _uploadText.Text = isUploading ? UploadingText : DefaultText;
    }
}
