using System.Collections.Concurrent;
using System.Globalization;
using System.Net;
using Ravura.Http;
using Ravura.Models;

namespace Ravura.VideoServer;

public sealed partial class VideoServerRavura
{
    private const int COMPLETION_ATTEMPTS = 3;

    private static readonly TimeSpan COMPLETION_PAUSE = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan VIDEO_FILE_UPLOADING_TIMEOUT = TimeSpan.FromSeconds(360);
    private static readonly TimeSpan VIDEO_COMPLETE_UPLOADING_TIMEOUT = TimeSpan.FromSeconds(360);

    /// <summary>Uploads of one thing, whose completion nobody answered. The server may have made a video of any of them.</summary>
    private readonly ConcurrentDictionary<(object Source, long PublishTypeId), string[]> _lostUploads = [];

    public Task<VideoUploadResult> UploadLevelVideoAsync(DeployLevelVideoReq req) =>
        UploadAsync((req.LevelId, req.PublishTypeId), req.LocalPath, "upload", size => new CompleteLevelVideoUploadingRequest
        {
            LevelId = req.LevelId,
            Size = size,
            DurationSec = req.DurationSec,
            IsPublic = req.IsPublic,
            Description = req.VideoDescription,
            VideoOrientation = req.VideoOrientation,
            Access = req.Access,
            TaggedFriendIds = req.TaggedFriendIds,
            Links = req.Links,
            CreateTemplate = req.GenerateTemplate,
            CreateTemplateWithName = req.GenerateTemplateWithName,
            PublishTypeId = req.PublishTypeId,
            IsVideoMessage = req.PublishTypeId == ServerConstants.VideoPublishingType.VIDEO_MESSAGE,
            AllowRemix = req.AllowRemix,
            AllowComment = req.AllowComment,
        });

    public Task<VideoUploadResult> UploadNonLevelVideoAsync(DeployNonLevelVideoReq req) =>
        UploadAsync((req.LocalPath, req.PublishTypeId), req.LocalPath, "upload-non-level", size => new CompleteNonLevelVideoUploadingRequest
        {
            Description = req.Description,
            DurationSec = req.DurationSec,
            Size = size,
            IsPublic = req.IsPublic,
            Access = req.Access,
            IsVideoMessage = req.PublishTypeId == ServerConstants.VideoPublishingType.VIDEO_MESSAGE,
            PublishTypeId = req.PublishTypeId,
            TaggedFriendIds = req.TaggedFriendIds,
            Links = req.Links,
            AllowRemix = req.AllowRemix,
            AllowComment = req.AllowComment,
        });

    /// <summary>The file goes up first; only the completion makes a video of it.</summary>
    private async Task<VideoUploadResult> UploadAsync(
        (object Source, long PublishTypeId) published, string filePath, string endPoint, Func<long, object> completion)
    {
        if (!File.Exists(filePath)) throw new FileNotFoundException("Video does not exist at path " + filePath);

        var ticket = await SendAsync(HttpMethod.Post, BuildUrl("video/upload"));
        if (!ticket.IsSuccess) return Refused(ticket);

        var upload = DeserializeJson<VideoUploadReq>(ticket.DataAsText);
        if (string.IsNullOrEmpty(upload?.UploadUrl) || string.IsNullOrEmpty(upload.UploadId))
            return new VideoUploadResult(HttpStatusCode.BadGateway, "The server named no place for the video");

        var sent = await SendFileAsync(upload.UploadUrl, filePath);
        if (!sent.IsSuccess) return Refused(sent);

        // Counts as lost until an answer comes.
        var lost = _lostUploads.GetValueOrDefault(published, []);
        var url = BuildUrl($"video/{endPoint}/{Uri.EscapeDataString(upload.UploadId)}{ToQuery(lost)}");
        _lostUploads[published] = [.. lost, upload.UploadId];
        var completed = await CompleteAsync(url, SerializeToJson(completion(new System.IO.FileInfo(filePath).Length)));
        if (!completed.IsSuccess)
        {
            _lostUploads[published] = lost;
            return Refused(completed);
        }

        _lostUploads.TryRemove(published, out _);
        return new VideoUploadResult(long.Parse(completed.DataAsText, CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// Without an answer the video may exist all the same, and the user would publish it a second time. Asking again is safe: the server
    /// makes one video of an upload.
    /// </summary>
    private async Task<HttpResponse> CompleteAsync(string url, string json)
    {
        for (var attempt = 1; ; attempt++)
        {
            var request = RequestHelper.CreateRequest(url, HttpMethod.Put, addToken: true, protobuf: false);
            request.AddJsonContent(json);
            request.Timeout = VIDEO_COMPLETE_UPLOADING_TIMEOUT;
            try
            {
                return await request.SendAsync();
            }
            catch (Exception e) when (attempt < COMPLETION_ATTEMPTS && e is HttpRequestException or IOException or TimeoutException)
            {
                await Task.Delay(COMPLETION_PAUSE * attempt);
            }
        }
    }

    /// <summary>The server takes back what it made of them, so that nobody has his video twice.</summary>
    private static string ToQuery(string[] lostUploads) =>
        lostUploads is [] ? "" : "?" + string.Join('&', lostUploads.Select(upload => "lost=" + Uri.EscapeDataString(upload)));

    private Task<HttpResponse> SendFileAsync(string url, string filePath)
    {
        var request = RequestHelper.CreateRequest(url, HttpMethod.Put, addToken: false, protobuf: false);
        request.SetBody(File.OpenRead(filePath));
        request.Timeout = VIDEO_FILE_UPLOADING_TIMEOUT;
        return request.SendAsync();
    }

    private static VideoUploadResult Refused(HttpResponse response) => new((HttpStatusCode)response.StatusCode, response.DataAsText);
}
