/*
 * Turns media files into playable ones by way of the server: upload the source, let the server
 * work, ask until the outcome exists, then fetch it. ConvertAsync looks into ConvertedFilesCache
 * first, puts moderation between upload and waiting, and streams the outcome into a file there.
 * ExtractAudioAsync starts its own job, saves the sound as an mp3 in the Temp folder and decodes
 * it. Both share UploadAsync and WaitForAsync, which work on addresses that the server handed out.
 */
using System.Security.Cryptography;
using Engine;
using Engine.Files;
using Ravura.ClientServer.Moderation;
using Ravura.Files;
using Ravura.Http;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.Transcoding;

/// <summary>Has the server bring media files into the formats that the app plays.</summary>
public interface ITranscodingService
{
    /// <summary>The sound of a video.</summary>
    Task<ExtractingAudioResult> ExtractAudioAsync(byte[] videoBytes, int durationSec);

    /// <summary>Converts what the stream holds, and closes it. By the file at the path it knows what was converted before.</summary>
    Task<ConvertingResult> ConvertAsync(Stream fileStream, string filePath, string fileExtension);

    Task CleanCacheFromConvertedFilesAsync();
}

internal sealed class TranscodingService(
    string host, IAssetService assetService, IRequestHelper requestHelper, IContentModerationService contentModerationService,
    ISerializer serializer, string dataFolder, TimeProvider clock)
    : ServiceBase(ConcatUrl(host, "transcoding"), requestHelper, serializer), ITranscodingService
{
    private const int PING_INTERVAL_MS = 2000;
    private const int TIMEOUT_MS = 60000;

    /// <summary>A file that cannot be used is told in an answer that looks like a success.</summary>
    private const int REFUSED = 400;

    private readonly string _localSaveFolderPath = Path.Combine(dataFolder, "Temp");
    /// <summary>
    /// Compared with write times from the file system, so it has to be real UTC time and not that
    /// of the injected clock.
    /// </summary>
    private readonly DateTime _begunAt = DateTime.UtcNow;
    private readonly ConvertedFilesCache _filesCache = new(dataFolder);

    /// <summary>
    /// The stream is what gets uploaded, but the file at filePath is what gets hashed, so both must
    /// hold the same content. The file is read again at the end to store the entry and has to stay
    /// unchanged until then.
    /// </summary>
    public async Task<ConvertingResult> ConvertAsync(Stream fileStream, string filePath, string fileExtension)
    {
        if (!File.Exists(filePath)) return ConvertingResult.GetFailedResult("File does not exists. File path: " + filePath);
        if (await _filesCache.FindConvertedFileFor(filePath) is { } known)
            return ConvertingResult.GetSuccessResult(known.FilePath, known.UploadId);

        var conversion = await assetService.InitConverting(fileExtension);
        if (!conversion.IsSuccess) return ConvertingResult.GetFailedResult(conversion.ErrorMessage);

        // The stream must be seekable; one that was read before would otherwise send just its
        // rest.
        fileStream.Position = 0;
        var upload = await UploadAsync(conversion.SourceFileDestinationUrl, request => request.SetBody(fileStream));
        if (!upload.IsSuccess) return ConvertingResult.GetFailedResult(upload.DataAsText);

        // Moderation comes before the download, so a refused file does not enter the cache, and a
        // cache hit above stands for a file that has passed.
        var moderation = await contentModerationService.ModerateMediaContent(conversion.UploadId, fileExtension);
        if (!moderation.IsSuccess) return ConvertingResult.GetFailedResult(moderation.ErrorMessage);
        // Refusals carry this fixed constant instead of the moderation's reason, so callers can
        // tell them from technical failures by comparing.
        if (!moderation.PassedModeration) return ConvertingResult.GetFailedResult(ConvertingResult.MODERATION_FAILED);

        return await DownloadConvertedFile(conversion, filePath);
    }

    public async Task<ExtractingAudioResult> ExtractAudioAsync(byte[] videoBytes, int durationSec)
    {
        var job = await SendPostRequest<TranscodingInfo>(ConcatUrl(Host, "upload"));
        if (!job.IsSuccess) return new ExtractingAudioResult(job.ErrorMessage, job.HttpStatusCode);

        var upload = await UploadAsync(job.Model.TranscodingFileUploadUrl, request => request.SetBody(videoBytes));
        if (!upload.IsSuccess) return new ExtractingAudioResult(upload.DataAsText, upload.StatusCode);

        var answer = await SendPutRequest<TranscodeResult>(
            ConcatUrl(Host, "transcode"), new { job.Model.TranscodingId, DurationSec = durationSec });
        if (!answer.IsSuccess) return new ExtractingAudioResult(answer.ErrorMessage, answer.HttpStatusCode);

        var transcoding = answer.Model;
        if (!transcoding.Ok) return new ExtractingAudioResult($"{transcoding.ErrorCode}. {transcoding.ErrorDescription}", REFUSED);

        // Asking with GET means that the successful answer already holds the sound; no second
        // request is needed.
        if (await WaitForAsync(HttpMethod.Get, transcoding.ConvertedFileUrl) is not { } sound)
            return new ExtractingAudioResult("Failed file transcoding. Reason: Timeout");

        // The same film has the same name, or the server would keep its sound twice when an answer got lost.
        var name = Convert.ToHexString(SHA256.HashData(videoBytes));
        var path = Path.Combine(Directory.CreateDirectory(_localSaveFolderPath).FullName, $"{name}.mp3");
        // Overwriting renews the write time, which keeps the sound from being taken for one of an
        // earlier run in the clean-up.
        await File.WriteAllBytesAsync(path, sound.Data);
        var clip = await Task.Run(() => AudioClip.Decode(sound.Data));
        return new ExtractingAudioResult(clip, path, transcoding.MediaIdentificationResultRaw);
    }

    /// <summary>A sound of this run may still be on its way to become one of the user's own. Whoever has asked for it deletes it.</summary>
    public Task CleanCacheFromConvertedFilesAsync() => Task.Run(() =>
    {
        var sounds = Directory.Exists(_localSaveFolderPath) ? Directory.GetFiles(_localSaveFolderPath) : [];
        // If the service was created at 10:00, a sound written at 9:59 goes and one from 10:01
        // stays. Converted files get no such grace: Clean removes them all, so their paths are
        // dead afterwards.
        foreach (var left in sounds.Where(sound => File.GetLastWriteTimeUtc(sound) < _begunAt)) File.Delete(left);
        _filesCache.Clean();
    });

    private async Task<ConvertingResult> DownloadConvertedFile(ConvertingUrlResponse conversion, string sourceFilePath)
    {
        // HEAD checks for the file without loading it; the body is fetched below, straight into a
        // file.
        if (await WaitForAsync(HttpMethod.Head, conversion.CheckingFileExistenceUrl) is null)
            return ConvertingResult.GetFailedResult($"Time out error. Converting took more than {TIMEOUT_MS} ms");

        var path = _filesCache.GetNewPath(conversion.ConvertedFileExtension);
        var isWhole = false;
        try
        {
            await using var file = File.Create(path);
            var download = CreateOpenRequest(HttpMethod.Get, conversion.ConvertedFileUrl);
            download.AnswerTarget = file;
            var response = await download.SendAsync();
            if (!response.IsSuccess) return ConvertingResult.GetFailedResult(response.Message);

            isWhole = true;
        }
        finally
        {
            // Runs for error answers and exceptions alike, to remove a partial file. The stream
            // belongs to the try block and is closed by now, so it no longer holds the file open.
            if (!isWhole) SafeFile.CleanUp(path);
        }

        await _filesCache.KeepAsync(sourceFilePath, new ConvertedFileCacheEntry(path, conversion.UploadId));
        return ConvertingResult.GetSuccessResult(path, conversion.UploadId);
    }

    private Task<HttpResponse> UploadAsync(string url, Action<HttpRequest> setBody)
    {
        var request = CreateOpenRequest(HttpMethod.Put, url);
        setBody(request);
        return request.SendAsync();
    }

    /// <summary>Asks until the file is there; null when that takes too long.</summary>
    private async Task<HttpResponse?> WaitForAsync(HttpMethod method, string url)
    {
        // 60000 / 2000 gives 30 attempts, each failed one followed by a pause of 2 s. The
        // requests' own time comes on top, so giving up takes a minute or more.
        for (var attempts = TIMEOUT_MS / PING_INTERVAL_MS; attempts > 0; attempts--)
        {
            if (await TryAskAsync(method, url) is { IsSuccess: true } response) return response;

            await Task.Delay(TimeSpan.FromMilliseconds(PING_INTERVAL_MS), clock);
        }
        return null;
    }

    /// <summary>A lost connection only means "not yet".</summary>
    private async Task<HttpResponse?> TryAskAsync(HttpMethod method, string url)
    {
        var request = CreateOpenRequest(method, url);
        request.MayFindNothing = true;
        try
        {
            // The await has to stay: returning the bare task would let its exceptions pass the
            // catch below.
            return await request.SendAsync();
        }
        catch (Exception e) when (e is HttpRequestException or IOException or TimeoutException)
        {
            return null;
        }
    }

    /// <summary>For addresses that the server has handed out: they need no token, and may belong to others.</summary>
    private HttpRequest CreateOpenRequest(HttpMethod method, string url) =>
        RequestHelper.CreateRequest(url, method, addToken: false, protobuf: false);

    private sealed record TranscodingInfo(string TranscodingId, string TranscodingFileUploadUrl);

    private sealed record TranscodeResult(
        bool Ok, string? ErrorCode, string? ErrorDescription, string ConvertedFileUrl, string? MediaIdentificationResultRaw);
}
