/*
 * Limits the upload widget to the media that the target event's set location allows, and hands a
 * converted photo or video to the level editor as the background. RefreshState shows or hides the
 * panel and may open the gallery. From there the widget's events lead: a start sets _isConverting
 * and raises the loading screen, and success, error, cancel or disabling all end in EndConversion,
 * which lets just the first of them through.
 */
using Engine.Device;
using Extensions;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LocalStorage;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>Puts a photo or a video of the user's into a set location that has room for one.</summary>
public sealed class UploadingPanel : Component
{
    private const float CONVERTING_TIMEOUT = 60;

    [Expected] private FileUploadWidget _fileUploadWidget = null!;

    [Inject] private EditingPageLoading _loadingScreen = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ILevelEditor _levelManager = null!;
    [Inject] private LevelEditorAssetSelectorLocalization _localization = null!;

    private bool _isConverting;

    public void RefreshState(bool autoOpenGallery)
    {
        if (_levelManager.TargetEvent is not { } targetEvent) return;

        var location = targetEvent.GetSetLocation();
        // A location that allows video alone gives MediaKinds.Video. One that allows neither gives
        // 0, which hides the panel and leaves the widget's media type as it was.
        var kinds = (location.AllowPhoto ? MediaKinds.Image : 0) | (location.AllowVideo ? MediaKinds.Video : 0);
        SceneObject.SetActive(kinds != 0);
        if (kinds == 0) return;

        _fileUploadWidget.MediaType = kinds;
        var isEmpty = targetEvent.GetPhoto() is null && targetEvent.GetVideo() is null;

        // The widget drops what it converts while it is hidden.
        if (autoOpenGallery && location.PhotoAutoPick && isEmpty && SceneObject.IsActiveInHierarchy) _fileUploadWidget.ShowGallery();
    }

    public void OnSetLocationChanged(ISetLocationAsset setLocationAsset) => RefreshState(autoOpenGallery: true);

    protected override void OnCreated()
    {
        _fileUploadWidget.MediaConversionStarted += OnConversionStarted;
        // The files are taken over inside the callback, so a result that EndConversion ignores
        // does not reach local storage or the level.
        _fileUploadWidget.OnPhotoConversionSuccess += photo => EndConversion(() =>
        {
            photo.Files = KeepWithLevel(photo.Files);
            _levelManager.ApplySetLocationBackground(photo);
        });
        _fileUploadWidget.OnVideoConversionSuccess += video => EndConversion(() =>
        {
            video.Files = KeepWithLevel(video.Files);
            _levelManager.ApplySetLocationBackground(video);
        });
        _fileUploadWidget.OnMediaConversionError += error => EndConversion(() => ShowError(error));
    }

    protected override void OnDisabled() => EndConversion();

    /// <summary>
    /// Taking a file over yields another path, so each entry is built anew around it, with type,
    /// extension and source carried along.
    /// </summary>
    private static List<FileInfo> KeepWithLevel(List<FileInfo> files) =>
    [
        .. files.Select(file =>
            new FileInfo(LocalStorageManager.TakeOver(file.FilePath), file.FileType, file.Extension) { Source = file.Source }),
    ];

    private void OnConversionStarted()
    {
        _isConverting = true;
        _loadingScreen.ShowOverScene(Terms.Current.Get("UPLOAD_PREPARING"), CONVERTING_TIMEOUT, onCancel: () => EndConversion());
    }

    /// <summary>A result that comes after the user has cancelled is ignored.</summary>
    private void EndConversion(Action? takeResult = null)
    {
        if (!_isConverting) return;

        // The flag falls and the screen hides before the result is taken, so an exception in
        // takeResult cannot leave the loading screen up.
        _isConverting = false;
        _loadingScreen.Hide();
        takeResult?.Invoke();
    }

    private void ShowError(string? error) =>
        _snackBarHelper.ShowInformationSnackBar(string.IsNullOrEmpty(error) ? _localization.UnsupportedFileFormat : error);
}
