/*
 * Takes one picked file from the gallery to an unsaved photo or video record. OnMediaSelected
 * checks the size, begins an attempt and runs ConvertVideo or ConvertPhoto. Both send the file to
 * the server and let CanGoOn judge the answer before they build the record and raise the success
 * event. The attempt's token travels through all steps, so that a cancelled one ends without an
 * event from Fail or CanGoOn.
 */
using Common;
using Engine.Device;
using Extensions;
using Modules.LocalStorage;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Results;
using UIManaging.Localization;
using UIManaging.PopupSystem;

namespace UIManaging.Common;

/// <summary>Lets the user pick a photo or video, has the server convert it, and hands its owner a record that is not saved yet.</summary>
public sealed class FileUploadWidget : Component
{
    private const string THUMBNAIL_NAME = "tmpGenereatedThumbnail";

    /// <summary>
    /// Each entry costs one more upload per photo when thumbnails are generated, and a single
    /// failed one fails the whole photo.
    /// </summary>
    private static readonly (Resolution Resolution, int Side)[] THUMBNAIL_SIZES = [(Resolution._256x256, 256), (Resolution._512x512, 512)];

    [Optional] private Button? _uploadButton;

    /// <summary>Shows the converted photo.</summary>
    [Optional] private RawImage? _preview;

    [Optional] private bool _generateThumbnails;

    [Inject] private IConverterRavura _ravura = null!;
    [Inject] private INativeGallery _nativeGallery = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;

    /// <summary>
    /// Gives each accepted file its own token, which the later steps ask whether anyone still waits
    /// for them.
    /// </summary>
    private readonly LatestAttempt _conversion = new();

    public event Action? MediaConversionStarted;
    public event Action<PhotoFullInfo>? OnPhotoConversionSuccess;
    public event Action<VideoClipFullInfo>? OnVideoConversionSuccess;

    /// <summary>Says in the user's language what went wrong.</summary>
    public event Action<string>? OnMediaConversionError;

    [Optional] public MediaKinds MediaType { get; set; } = MediaKinds.Image;

    public (float Min, float Max) VideoSourceSizeRangeInMb => Constants.SourceFileSizes.CONVERT_VIDEO_SOURCE_FILE_SIZE_RANGE_MB;

    public (float Min, float Max) ImageSourceSizeRangeInMb => Constants.SourceFileSizes.CONVERT_IMAGE_SOURCE_FILE_SIZE_RANGE_MB;

    public void ShowGallery() => _nativeGallery.GetMixedMediaFromGallery(OnMediaSelected, MediaType);

    /// <summary>The owner hears no more of the file that is on its way.</summary>
    public void Cancel() => _conversion.Cancel();

    protected override void OnCreated()
    {
        if (_uploadButton != null) _uploadButton.OnClick += ShowGallery;
    }

    /// <summary>
    /// The record refers to the upload by its id; the path is that of the converted file, not of
    /// the picked one.
    /// </summary>
    private static FileInfo ToMainFile(ConvertingResult result, FileExtension extension) =>
        new(result.ConvertedFilePath, FileType.MainFile, extension) { Source = new FileSource { UploadId = result.UploadId } };

    /// <summary>Who has chosen another file hears no more of the one before.</summary>
    private async void OnMediaSelected(string? path)
    {
        // Without a path it ends before anything has started, so no event is raised.
        if (string.IsNullOrEmpty(path) || IsDestroyed) return;

        // None is never cancelled, so a failure before the attempt begins is still reported.
        var conversion = CancellationToken.None;
        // The kind comes from the path, not from MediaType, and decides both the size range and
        // the way of converting.
        var isVideo = MediaFile.KindOf(path) == MediaKinds.Video;
        try
        {
            // Checked before Begin: a file of the wrong size gets its popup, but starts no attempt
            // and does not replace the one that is running.
            if (!CheckSize(path, isVideo)) return;

            conversion = _conversion.Begin();
            MediaConversionStarted?.Invoke();
            await (isVideo ? ConvertVideo(path, conversion) : ConvertPhoto(path, conversion));
        }
        catch (Exception exception)
        {
            // Nobody can await an async void method, so exceptions from the conversion have to end
            // here.
            Log.Exception(exception);
            Fail(conversion, "FILE_UPLOAD_UNREADABLE");
        }
    }

    private bool CheckSize(string path, bool isVideo)
    {
        var allowed = isVideo ? VideoSourceSizeRangeInMb : ImageSourceSizeRangeInMb;
        if (!File.Exists(path)) return true; // the conversion will say so

        var size = FileUtil.GetFileSizeInMb(path);
        // Both limits are allowed values: with a range of 1 to 100 MB, 100 passes and 100.1 opens
        // the popup.
        if (size > allowed.Max) _popupManagerHelper.OpenFileReachMaxSizeExceptionPopup(allowed.Max, size, isVideo: isVideo);
        else if (size < allowed.Min) _popupManagerHelper.OpenFileReachMinSizeExceptionPopup(allowed.Min, size, isVideo: isVideo);
        else return true;

        return false;
    }

    private async Task ConvertVideo(string path, CancellationToken conversion)
    {
        await using var file = File.OpenRead(path);
        // The server gets the extension without its dot: "clip.mp4" gives "mp4". The stream has to
        // stay open until the answer is there.
        var result = await _ravura.ConvertAsync(file, path, Path.GetExtension(path).Replace(".", ""));
        if (!CanGoOn(result, conversion)) return;

        // Read from the converted file, away from the calling thread. The cast below drops the
        // fraction, so 7.9 becomes 7.
        var duration = await Task.Run(() => _nativeGallery.GetVideoInfo(result.ConvertedFilePath).Duration);
        OnVideoConversionSuccess?.Invoke(new VideoClipFullInfo
        {
            Id = LocalStorageManager.GetNextLocalId(nameof(VideoClipFullInfo)),
            Files = [ToMainFile(result, FileExtension.Null)],
            Duration = (int)duration,
        });
    }

    private async Task ConvertPhoto(string path, CancellationToken conversion)
    {
        if (await _nativeGallery.LoadImageAtPath(path) is not { } photo)
        {
            Fail(conversion, "FILE_UPLOAD_UNREADABLE");
            return;
        }

        // From here on the photo belongs to this method, and the finally block destroys it on
        // every way out, early returns and exceptions included.
        try
        {
            // The photo is sent as JPEG, whatever format was picked.
            var result = await _ravura.ConvertAsync(new MemoryStream(await Task.Run(() => photo.EncodeJpeg())), path, "jpg");
            if (!CanGoOn(result, conversion)) return;

            // WhenAll waits for every upload even if one throws, so none still uses the photo when
            // it is destroyed. Without thumbnails the empty array passes the null check below.
            var thumbnails = _generateThumbnails ? await Task.WhenAll(THUMBNAIL_SIZES.Select(size => UploadThumbnail(photo, size))) : [];
            if (!IsWaitedFor(conversion)) return;

            if (thumbnails.Contains(null))
            {
                // Nothing that has this photo could be saved.
                Fail(conversion, "FILE_UPLOAD_FAILED");
                return;
            }

            // The preview is loaded before the event, so listeners find it in place.
            await ShowPreview(result.ConvertedFilePath);
            OnPhotoConversionSuccess?.Invoke(new PhotoFullInfo
            {
                Id = LocalStorageManager.GetNextLocalId(nameof(PhotoFullInfo)),
                Files = [ToMainFile(result, result.Extension), .. thumbnails!],
            });
        }
        finally
        {
            photo.Destroy();
        }
    }

    /// <summary>A widget that was hidden meanwhile drops its result.</summary>
    private bool IsWaitedFor(CancellationToken conversion) =>
        !conversion.IsCancellationRequested && !IsDestroyed && SceneObject.IsActiveInHierarchy;

    private void Fail(CancellationToken conversion, string term)
    {
        // Only cancellation silences an error; a hidden widget still reports it, although it drops
        // a success.
        if (!conversion.IsCancellationRequested) OnMediaConversionError?.Invoke(Terms.Current.Get(term));
    }

    private bool CanGoOn(ConvertingResult result, CancellationToken conversion)
    {
        // A result that is neither an error nor a success ends without a message.
        if (!result.IsError) return result.IsSuccess && IsWaitedFor(conversion);

        Log.Warning($"The file was not converted: {result.ErrorMessage}");
        // A refusal by moderation is told from other errors only by its message text, which must
        // equal the constant.
        var isRefused = result.ErrorMessage == ConvertingResult.MODERATION_FAILED;
        Fail(conversion, isRefused ? "FILE_UPLOAD_REFUSED" : "FILE_UPLOAD_FAILED");
        return false;
    }

    /// <summary>Null when it did not arrive.</summary>
    private async Task<FileInfo?> UploadThumbnail(Texture photo, (Resolution Resolution, int Side) size)
    {
        // A side of 256 gives a square of 256 by 256, whatever the shape of the photo.
        var creator = new FileThumbnailCreator(new Vector2Int(size.Side, size.Side), size.Resolution);
        var thumbnail = await Task.Run(() => creator.CreateThumbnail(THUMBNAIL_NAME, photo));
        // The captured texture is no longer needed, as the upload reads the picture from the saved
        // file.
        creator.DestroyCapturedTexture();

        var picture = await File.ReadAllBytesAsync(thumbnail.FilePath);
        var result = await _ravura.ConvertAsync(new MemoryStream(picture), thumbnail.FilePath, "png");
        if (!result.IsSuccess)
        {
            Log.Warning($"The thumbnail {size.Resolution} was not uploaded: {result.ErrorMessage}");
            // ConvertPhoto takes null as the sign to give up the whole photo.
            return null;
        }

        (thumbnail.Source, thumbnail.Extension) = (new FileSource { UploadId = result.UploadId }, FileExtension.Png);
        return thumbnail;
    }

    private async Task ShowPreview(string path)
    {
        if (_preview == null) return;

        _preview.SceneObject.SetActive(true);
        // Loads a texture of its own from the converted file, because the picked photo is
        // destroyed when ConvertPhoto ends.
        _preview.Texture = await _nativeGallery.LoadImageAtPath(path);
    }
}
