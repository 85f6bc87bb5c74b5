/*
 * Registers the file services and maps the routes through which clients upload and fetch bytes. An
 * upload starts with a request for an address, which stores a row with a secret; the bytes are
 * then put to that address and read back from the same one once they are ready. Files of saved
 * records and stored pictures are served separately, looked up by version. Both kinds of answer go
 * through Stream, which derives the content type from the extension.
 */
using LocalServer.Media;
using LocalServer.Web;
using LocalServer.Work;
using LocalServer.World;
using Microsoft.AspNetCore.Mvc;
using Ravura.Models.Common;

namespace LocalServer.Files;

/// <summary>Files of records by version, and the way for new ones to the server.</summary>
public static class FilesArea
{
    /// <summary>
    /// 2 GiB is 2,147,483,648, one more than an int can hold, hence the long factor.
    /// </summary>
    private const long LARGEST_UPLOAD = 2L * 1024 * 1024 * 1024;

    public static IServiceCollection AddFiles(this IServiceCollection services) => services
        .AddSingleton<Blobs>().AddSingleton<WorldFolder>().AddSingleton<FileVersions>().AddSingleton<WorldFiles>().AddSingleton<WorldTables>()
        .AddSingleton<StoredPictures>()
        .AddScoped<Uploads>().AddScoped<RecordFiles>().AddSingleton<Converter>().AddSingleton<PicturePainter>().AddScoped<PaintedPictures>()
        .AddWork<UploadToConvert, UploadConverter>(isAwaited: true)
        .AddWork<StorageToClean, StorageCleaner>()
        .AddWork<SparedFiles, FileSparing>()
        .AddWork<OlderFilesToClean, OlderFilesCleaner>();

    public static void MapFiles(this IEndpointRouteBuilder routes)
    {
        var files = routes.MapArea("/files/api");
        // Without an extension the upload is not converted: it can be read back as soon as it has
        // been received.
        files.MapGet("file/preuploadingurl", (Uploads uploads) => uploads.Begin()).Writing();
        files.MapGet("file/preconversionurl/{extension}", (string extension, Uploads uploads) =>
        {
            // Comes before Begin, so that an unknown extension is refused without leaving a row in
            // uploads.
            var target = TargetOf(extension);
            var upload = uploads.Begin(target);
            // All three addresses are the same. Reading it answers "not found" until the converted
            // blob is recorded, which is how a client can check progress. For "heic" the
            // extensions are ".heic" and ".jpg".
            return new
            {
                upload.UploadId,
                upload.UploadUrl,
                ConvertedFileUrl = upload.UploadUrl,
                CheckFileConvertedUrl = upload.UploadUrl,
                OriginalFileExtension = "." + extension,
                TargetFileExtension = "." + target.ToString().ToLowerInvariant(),
            };
        }).Writing();

        // Players stream without a token. A version is either made of random bytes or belongs to the sample world.
        var open = routes.MapArea("/files/api/cdn").AllowAnonymous();
        open.MapGet("{kind}/{id:long}/{type}/{variant}/{version}", (string version, RecordFiles records) =>
            records.Find(version) is { } file ? Stream(file.Path, file.Extension)
            : WorldFiles.DrawStandIn(version) is var (picture, extension) ? Results.Bytes(picture, TypeOf(extension))
            : throw Refusal.NotFound("This file"));
        open.MapGet("storagefile/{version}/{**key}", (string version, StoredPictures pictures) =>
            pictures.FindPath(version) is { } path
                ? Stream(path, FileExtension.Png)
                : throw Refusal.NotFound("This picture"));

        routes.MapArea("/open/uploads").AllowAnonymous().Map(["GET", "HEAD"], "{secret}", (string secret, Uploads uploads) =>
            uploads.Find(secret) is { } file ? Stream(file.Path, file.Extension) : throw Refusal.NotFound("This file")).ReadingOnly();
        // No token is asked for: the secret in the path decides which upload the bytes belong to.
        // The raised size limit holds for this route alone.
        routes.MapPut("/open/uploads/{secret}", (string secret, HttpRequest request, Uploads uploads) =>
            uploads.ReceiveAsync(secret, request.Body, request.HttpContext.RequestAborted))
            .AllowAnonymous().WithMetadata(new RequestSizeLimitAttribute(LARGEST_UPLOAD));
    }

    /// <summary>Thumbnails stay as sharp as they are; photos and videos get the formats that everything can show.</summary>
    private static FileExtension TargetOf(string extension) => extension.ToLowerInvariant() switch
    {
        "png" => FileExtension.Png,
        "jpg" or "jpeg" or "heic" => FileExtension.Jpg,
        "mp4" or "mov" or "avi" or "webm" or "mkv" => FileExtension.Mp4,
        _ => throw Refusal.Invalid("FileTypeUnknown", "This kind of file can't be used."),
    };

    /// <summary>Answers parts of a file too, as players ask for them.</summary>
    public static IResult Stream(string path, FileExtension extension) =>
        Results.File(path, TypeOf(extension), enableRangeProcessing: true);

    /// <summary>
    /// An upload begun without an extension has Null here and goes out as plain bytes.
    /// </summary>
    private static string TypeOf(FileExtension extension) => extension switch
    {
        FileExtension.Png => "image/png",
        FileExtension.Jpg or FileExtension.Jpeg => "image/jpeg",
        FileExtension.Gif => "image/gif",
        FileExtension.Mp3 => "audio/mpeg",
        FileExtension.Ogg => "audio/ogg",
        FileExtension.Wav => "audio/wav",
        FileExtension.Mp4 => "video/mp4",
        FileExtension.Mov => "video/quicktime",
        FileExtension.Txt => "text/plain",
        _ => "application/octet-stream",
    };
}
