/*
 * Converts an upload outside any transaction and records the outcome afterwards. PrepareAsync does
 * the slow part and leaves its blob name in _result, which Finish writes to the upload's row, so
 * both must run on the same instance, in that order.
 */
using LocalServer.Media;
using LocalServer.Storage;
using LocalServer.Work;
using Ravura.Models.Common;

namespace LocalServer.Files;

public record UploadToConvert(string Secret);

/// <summary>Turns an upload into the format that was asked for.</summary>
public class UploadConverter(Converter converter, Blobs blobs, Session session) : IWork<UploadToConvert>
{
    private string? _result;

    public async Task PrepareAsync(UploadToConvert task, CancellationToken token)
    {
        await session.BeginAsync(writes: false);
        var upload = session.Rows($"select source, extension from uploads where secret = {task.Secret}",
            row => (Source: row.GetString(0), Extension: (FileExtension)row.GetInt32(1))).FirstOrDefault();
        // Ends the transaction before the conversion, which may take long.
        session.Commit();
        // The row is gone, so Finish will update nothing.
        if (upload.Source is null) return;

        var source = blobs.PathOf(upload.Source);
        var converted = upload.Extension switch
        {
            FileExtension.Mp3 => await converter.MakeSoundAsync(source, token),
            FileExtension.Mp4 => await converter.MakeVideoAsync(source, token),
            var extension => await converter.MakePictureAsync(source, extension.ToString().ToLowerInvariant(), token),
        };
        // A picture or video that can't be converted may still do as it is; a video is no sound.
        if (converted is not null) _result = await blobs.TakeAsync(converted, token);
        else if (upload.Extension != FileExtension.Mp3) _result = await blobs.RemoveMetadataAsync(upload.Source, token);
    }

    /// <summary>
    /// For a sound that couldn't be made this stores null, and Uploads.Find goes on answering null
    /// for the address.
    /// </summary>
    public void Finish(UploadToConvert task) => session.Run($"update uploads set blob = {_result} where secret = {task.Secret}");
}
