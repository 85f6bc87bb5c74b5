/*
 * Serves the program's gallery interfaces by passing the calls on: choosing and saving go to
 * MediaGallery, reading pictures and film data to MediaFile. It keeps no state of its own.
 * Permission counts as granted throughout, yet RequestPermission still shows its popup, and the
 * user's answer there decides which callback runs.
 */
using Engine.Device;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Common;

/// <summary>The gallery of a desktop: folders of the user, which need no permission.</summary>
public sealed class NativeGalleryService(PopupManager popupManager, NativeGalleryPermissionPopupLocalization localization)
    : INativeGallery, INativeGalleryPermissionsHelper
{
    public void GetMixedMediaFromGallery(Action<string?> callback, MediaKinds mediaTypes, string title = "") =>
        MediaGallery.Current.Pick(mediaTypes, title, callback);

    public void GetVideoFromGallery(Action<string?> callback, string title = "") =>
        GetMixedMediaFromGallery(callback, MediaKinds.Video, title);

    /// <summary>
    /// Passes the file name on as it came, just as SaveVideoToGallery does.
    /// </summary>
    public void SaveVideoWithCurrentDateToGallery(
        byte[] mediaBytes, string album, string filename, Action<bool, string>? callback = null) =>
        SaveVideoToGallery(mediaBytes, album, filename, callback);

    public void SaveVideoToGallery(byte[] mediaBytes, string album, string filename, Action<bool, string>? callback = null) =>
        MediaGallery.Current.Save(mediaBytes, album, filename, callback);

    public void SaveVideoToGallery(string existingMediaPath, string album, string filename, Action<bool, string>? callback = null) =>
        MediaGallery.Current.Save(existingMediaPath, album, filename, callback);

    /// <summary>
    /// A limit of 256 gives a thumbnail; null, 0 or a negative one loads the picture without a
    /// limit.
    /// </summary>
    public Task<Texture?> LoadImageAtPath(string imagePath, int? maxSize = null) =>
        maxSize is > 0 ? MediaFile.GetThumbnailAsync(imagePath, maxSize.Value) : MediaFile.LoadImageAsync(imagePath);

    /// <summary>
    /// The thumbnail method wants a limit; at 32767 a frame of any usual size keeps its own.
    /// </summary>
    public Task<Texture?> GetVideoThumbnail(string videoPath) => MediaFile.GetThumbnailAsync(videoPath, maxSize: short.MaxValue);

    public VideoProperties GetVideoInfo(string videoPath) => MediaFile.GetVideoProperties(videoPath);

    public bool IsPermissionGranted(GalleryPermission permissionType, MediaKinds mediaType) => true;

    /// <summary>
    /// Stores nothing: the answer only reaches the caller, through onSuccess or onFail. An unknown
    /// permission type throws before any popup is shown.
    /// </summary>
    public void RequestPermission(GalleryPermission permissionType, Action? onSuccess, Action? onFail)
    {
        var (title, description) = permissionType switch
        {
            GalleryPermission.Read => (localization.ReadAccessTitle, localization.ReadAccessDescription),
            GalleryPermission.Write => (localization.WriteAccessTitle, localization.WriteAccessDescription),
            _ => throw new ArgumentOutOfRangeException(nameof(permissionType)),
        };
        popupManager.ShowPopup(new DialogPopupConfiguration
        {
            PopupType = PopupType.NativeGalleryPermission,
            Title = title,
            Description = description,
            YesButtonText = localization.AllowButtonText,
            OnYes = onSuccess,
            OnNo = onFail,
        });
    }
}

/// <summary>
/// Each text is looked up anew by its property's name, so renaming a property or the class changes
/// the term: ReadAccessTitle reads NATIVE_GALLERY_PERMISSION_POPUP_READ_ACCESS_TITLE.
/// </summary>
public sealed class NativeGalleryPermissionPopupLocalization : LocalizedTexts
{
    public string ReadAccessTitle => Text();
    public string ReadAccessDescription => Text();
    public string WriteAccessTitle => Text();
    public string WriteAccessDescription => Text();
    public string AllowButtonText => Text();
}
