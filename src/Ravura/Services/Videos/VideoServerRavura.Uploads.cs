/*
 * Publishes the video of a level or a film of one's own: it asks the server for a place, puts the
 * file there and sends a completion. Both public methods share UploadAsync and differ in the
 * endpoint, the completion model and the name by which a second try is known. UploadAsync notes
 * the upload in lostUploads before the completion and removes it when the outcome is clear.
 * CompleteAsync repeats the completion with growing pauses and tells through MayBePublished
 * whether a video may exist although no id came back.
 */
using System.Globalization;
using System.Net;
using System.Security.Cryptography;
using Ravura.Http;
using Ravura.Models;

namespace Ravura.VideoServer;

public sealed partial class VideoServerRavura
{
    private static readonly TimeSpan FIRST_COMPLETION_PAUSE = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan LAST_COMPLETION_PAUSE = TimeSpan.FromSeconds(32);
    private static readonly TimeSpan VIDEO_FILE_UPLOADING_TIMEOUT = TimeSpan.FromSeconds(360);
    /// <summary>
    /// Holds for one request, not for the whole loop in CompleteAsync; the pauses come on top.
    /// </summary>
    private static readonly TimeSpan VIDEO_COMPLETE_UPLOADING_TIMEOUT = TimeSpan.FromSeconds(360);

    /// <summary>
    /// The completion is a function of the size, because UploadAsync measures the file only when
    /// the upload itself is done.
    /// </summary>
    public Task<VideoUploadResult> UploadLevelVideoAsync(DeployLevelVideoReq req) =>
        UploadAsync($"level {req.LevelId}", req.PublishTypeId, req.LocalPath, "upload", size => new CompleteLevelVideoUploadingRequest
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
        UploadAsync(levelName: null, req.PublishTypeId, req.LocalPath, "upload-non-level", size => new CompleteNonLevelVideoUploadingRequest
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
    /// <param name="levelName">By it a second try is known as one, since each rendering differs a little. A film is known by its bytes.</param>
    private async Task<VideoUploadResult> UploadAsync(
        string? levelName, long publishTypeId, string filePath, string endPoint, Func<long, object> completion)
    {
        if (!File.Exists(filePath)) throw new FileNotFoundException("Video does not exist at path " + filePath);

        var ticket = await SendAsync(HttpMethod.Post, BuildUrl("video/upload"));
        if (!ticket.IsSuccess) return Refused(ticket);

        var upload = DeserializeJson<VideoUploadReq>(ticket.DataAsText);
        // Covers an empty model as well as empty fields. The status is set here, as the server
        // itself reported success.
        if (string.IsNullOrEmpty(upload?.UploadUrl) || string.IsNullOrEmpty(upload.UploadId))
            return new VideoUploadResult(HttpStatusCode.BadGateway, "The server named no place for the video");

        // A failure up to here leaves nothing in lostUploads, since no completion was sent that
        // could have made a video.
        var sent = await SendFileAsync(upload.UploadUrl, filePath);
        if (!sent.IsSuccess) return Refused(sent);

        // Counts as lost until an answer comes.
        var source = $"{levelName ?? await HashAsync(filePath)}, type {publishTypeId}";
        // Has to come before Add, or this upload would be found too and named to the server as
        // lost in its own completion.
        var lost = lostUploads.Find(source);
        // Stored before the completion is sent, so that the entry is still there if the program
        // ends while waiting for the answer.
        lostUploads.Add(source, upload.UploadId);
        var url = BuildUrl($"video/{endPoint}/{Uri.EscapeDataString(upload.UploadId)}{ToQuery(lost)}");
        var result = await CompleteAsync(url, SerializeToJson(completion(new System.IO.FileInfo(filePath).Length)));
        // Success settles the earlier uploads too, since this completion named them. A clear
        // refusal removes only the new one, and the earlier ones wait for the next try. If the
        // video may be published, all of them stay.
        if (result.IsSuccess) lostUploads.Remove([.. lost, upload.UploadId]);
        else if (!result.MayBePublished) lostUploads.Remove([upload.UploadId]);
        return result;
    }

    /// <summary>
    /// Without an answer the video may exist all the same, so the server is asked again for about a minute. That is safe: it makes one
    /// video of an upload.
    /// </summary>
    private async Task<VideoUploadResult> CompleteAsync(string url, string json)
    {
        var mayBePublished = false;
        // The pauses are 1, 2, 4, 8, 16 and 32 seconds, 63 in all. After the seventh attempt the
        // pause stands at 64, above the last one allowed, and the loop gives up.
        for (var pause = FIRST_COMPLETION_PAUSE; ; pause *= 2)
        {
            var request = RequestHelper.CreateRequest(url, HttpMethod.Put, addToken: true, protobuf: false);
            request.AddJsonContent(json);
            request.Timeout = VIDEO_COMPLETE_UPLOADING_TIMEOUT;
            string problem;
            try
            {
                var response = await request.SendAsync();
                if (response.IsSuccess) return new VideoUploadResult(long.Parse(response.DataAsText, CultureInfo.InvariantCulture));
                // A refusal ends the loop but keeps what earlier attempts left open: a 504
                // followed by a 400 is returned as 400 with MayBePublished set, and so the upload
                // stays listed.
                if (!IsFromGateway(response)) return Refused(response, mayBePublished);

                (mayBePublished, problem) = (true, response.DataAsText);
            }
            catch (Exception e) when (e is HttpRequestException or IOException or TimeoutException)
            {
                (mayBePublished, problem) = (mayBePublished || !HttpTransport.CanRepeat(HttpMethod.Put, e), e.Message);
            }

            if (pause > LAST_COMPLETION_PAUSE)
                return new VideoUploadResult(HttpStatusCode.GatewayTimeout, problem) { MayBePublished = mayBePublished };

            await Task.Delay(pause, clock);
        }
    }

    /// <summary>Something on the way has answered for a server that it did not hear.</summary>
    private static bool IsFromGateway(HttpResponse response) =>
        (HttpStatusCode)response.StatusCode is HttpStatusCode.BadGateway or HttpStatusCode.ServiceUnavailable or HttpStatusCode.GatewayTimeout;

    /// <summary>The server takes back what it made of them, so that nobody has his video twice.</summary>
    private static string ToQuery(string[] lostUploads) =>
        lostUploads is [] ? "" : "?" + string.Join('&', lostUploads.Select(upload => "lost=" + Uri.EscapeDataString(upload)));

    /// <summary>
    /// The same bytes give the same name wherever the file lies. The file is hashed as a stream, so
    /// it need not fit into memory.
    /// </summary>
    private static async Task<string> HashAsync(string path)
    {
        await using var file = File.OpenRead(path);
        return Convert.ToHexString(await SHA256.HashDataAsync(file));
    }

    private Task<HttpResponse> SendFileAsync(string url, string filePath)
    {
        // The address comes from the ticket and not from BuildUrl, and the login token is not sent
        // to it.
        var request = RequestHelper.CreateRequest(url, HttpMethod.Put, addToken: false, protobuf: false);
        request.SetBody(File.OpenRead(filePath));
        request.Timeout = VIDEO_FILE_UPLOADING_TIMEOUT;
        return request.SendAsync();
    }

    /// <summary>Who was refused may have been heard before, when the answer was lost.</summary>
    private static VideoUploadResult Refused(HttpResponse response, bool mayBePublished = false) =>
        new((HttpStatusCode)response.StatusCode, response.DataAsText) { MayBePublished = mayBePublished };
}
