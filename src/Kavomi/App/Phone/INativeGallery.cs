using Engine.Device;

namespace Common;

public enum GalleryPermission
{
    Read = 0,
    Write = 1,
}

/// <summary>
/// The user's pictures and films. Callbacks get a null path when nothing was picked, an empty one when nothing was saved.
/// </summary>
public interface INativeGallery
{
    void GetMixedMediaFromGallery(Action<string?> callback, MediaKinds mediaTypes, string title = "");

    void GetVideoFromGallery(Action<string?> callback, string title = "");

    void SaveVideoWithCurrentDateToGallery(byte[] mediaBytes, string album, string filename, Action<bool, string>? callback = null);

    void SaveVideoToGallery(byte[] mediaBytes, string album, string filename, Action<bool, string>? callback = null);

    void SaveVideoToGallery(string existingMediaPath, string album, string filename, Action<bool, string>? callback = null);

    /// <summary>With readable pixels; null when the file is no picture.</summary>
    Task<Texture?> LoadImageAtPath(string imagePath, int? maxSize = null);

    /// <summary>The first frame, in the video's own size.</summary>
    Task<Texture?> GetVideoThumbnail(string videoPath);

    VideoProperties GetVideoInfo(string videoPath);
}

public interface INativeGalleryPermissionsHelper
{
    bool IsPermissionGranted(GalleryPermission permissionType, MediaKinds mediaType);

    /// <summary>Always explains the need in a popup, even when the permission is there.</summary>
    void RequestPermission(GalleryPermission permissionType, Action? onSuccess, Action? onFail);
}
