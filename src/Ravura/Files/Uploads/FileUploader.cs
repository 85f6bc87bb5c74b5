using System.Collections.Concurrent;
using Newtonsoft.Json;
using Ravura.Http;
using Ravura.Models.Common;

namespace Ravura.Files;

/// <summary>
/// Uploads files ahead of the model that they belong to: the server says where to put the bytes, and the model then names them
/// by their upload id.
/// </summary>
internal sealed class FileUploader(string serverUrl, IRequestHelper requestHelper)
{
    private const int PARALLEL_UPLOADING_PROCESSES_LIMIT = 8;

    /// <summary>In place of the server's answer: without the file, trying again can't help.</summary>
    private const int NOT_ASKED = 0;

    /// <summary>
    /// Uploads files, those that share a path only once. After a cancellation it answers for those that had ended by then.
    /// </summary>
    public async Task<FileUploadResult[]> UploadFilesAsync(FileInfo[] fileInfos, CancellationToken token)
    {
        var results = new ConcurrentQueue<FileUploadResult>();
        var sharedResults = new ConcurrentQueue<FileUploadResult>();
        var options = new ParallelOptions { MaxDegreeOfParallelism = PARALLEL_UPLOADING_PROCESSES_LIMIT, CancellationToken = token };
        try
        {
            await Parallel.ForEachAsync(fileInfos.GroupBy(ContentOf), options, async (files, innerToken) =>
            {
                var result = await UploadAsync(files.First(), innerToken);
                results.Enqueue(result);
                foreach (var sharer in files.Skip(1)) sharedResults.Enqueue(Share(result, sharer));
            });
        }
        catch (OperationCanceledException) when (token.IsCancellationRequested)
        {
            return [.. results];
        }
        return [.. results, .. sharedResults];
    }

    /// <exception cref="OperationCanceledException">The token was cancelled.</exception>
    public async Task<FileUploadResult> UploadAsync(FileInfo fileInfo, CancellationToken token)
    {
        if (Validate(fileInfo) is { } reason) return new FileUploadResult(reason, NOT_ASKED);

        try
        {
            var place = await requestHelper.CreateRequest(
                serverUrl + "File/PreUploadingUrl", HttpMethod.Get, addToken: true, protobuf: false)
                .SendAsync(token);
            if (!place.IsSuccess) return new FileUploadResult(place.DataAsText);

            var (uploadId, uploadUrl) = JsonConvert.DeserializeObject<UploadPlace>(place.DataAsText)!;
            var request = requestHelper.CreateRequest(uploadUrl, HttpMethod.Put, addToken: false, protobuf: false);
            AttachContent(request, fileInfo);
            var response = await request.SendAsync(token);
            if (!response.IsSuccess) return new FileUploadResult(response.DataAsText);

            fileInfo.Source.UploadId = uploadId;
            return new FileUploadResult(fileInfo, uploadId);
        }
        catch (Exception e) when (e is not OperationCanceledException || !token.IsCancellationRequested)
        {
            return new FileUploadResult(e.Message);
        }
    }

    private static string? Validate(FileInfo fileInfo)
    {
        if (fileInfo.PlacingType == FilePlacingType.InMemory) return null;
        if (string.IsNullOrEmpty(fileInfo.FilePath)) return "Path is null for " + fileInfo.FileType;

        return fileInfo.Exists() ? null : "File does not exist locally " + fileInfo.FilePath;
    }

    private static void AttachContent(HttpRequest request, FileInfo fileInfo)
    {
        if (fileInfo.FileRawData is { } bytes)
        {
            request.SetBody(bytes);
            return;
        }

        request.AddHeader("Content-Type", "application/octet-stream");
        request.SetBody(File.OpenRead(fileInfo.FilePath));
    }

    /// <summary>Two files in memory never count as the same.</summary>
    private static object ContentOf(FileInfo file) =>
        file.PlacingType == FilePlacingType.OnDisk && !string.IsNullOrEmpty(file.FilePath) ? file.FilePath : new object();

    private static FileUploadResult Share(FileUploadResult upload, FileInfo file)
    {
        if (upload.IsError) return new FileUploadResult(upload.ErrorMessage, upload.HttpStatusCode);

        file.Source.UploadId = upload.UploadId;
        return new FileUploadResult(file, upload.UploadId);
    }

    private sealed record UploadPlace(string UploadId, string UploadUrl);
}
