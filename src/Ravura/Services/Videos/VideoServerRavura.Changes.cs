/*
 * Changes videos on the server: hearts, access, deletion, ratings, views, templates and styles.
 * Nearly all methods only build an address and hand it with its model to a sender of ServiceBase.
 * Hearts and access also pass through known.SendChange, which gets the kind of change and a
 * function that sends it, with SendInTurn inside. The face swap builds its own request, because
 * its body is a form with files.
 */
using System.Net.Http.Headers;
using Ravura.Models.ClientServer.Template;
using Ravura.Results;

namespace Ravura.VideoServer;

public sealed partial class VideoServerRavura
{
    public Task<Result> LikeVideoAsync(long videoId) => SendHeartAsync(videoId, "like");

    public Task<Result> UnlikeVideoAsync(long videoId) => SendHeartAsync(videoId, "unlike");

    public Task<Result> ChangePrivacyAsync(long videoId, UpdateVideoAccessRequest model)
    {
        var url = BuildUrl($"video/{videoId}/access");
        return known.SendChange(videoId, VideoChange.Access, () => SendInTurn(url, () => SendPostRequest(url, model)));
    }

    public Task<Result> DeleteVideo(long videoId) => SendDeleteRequest(BuildUrl($"video/{videoId}"));

    public Task<Result> DeleteVideoByLevelId(long levelId) => SendDeleteRequest(BuildUrl($"video/level/{levelId}"));

    public Task<Result> RateVideoList(RateVideoRequest requestModel) => SendPostRequest(BuildUrl("rating"), requestModel);

    public Task<Result> SendViewsData(ICollection<VideoView> views) => SendPostRequest(BuildUrl("video/views"), views);

    public Task<Result> ClaimVideoShareReward(string videoGuid) =>
        SendOnce(BuildUrl("video/share/" + Uri.EscapeDataString(videoGuid)));

    public Task<Result<TemplateInfo>> GenerateTemplate(long videoId, string templateName) =>
        SendOnce<TemplateInfo>(BuildUrl("template/my"), new { videoId, templateName });

    /// <summary>
    /// An answer without an id goes out as Success holding null, so callers look at the value as
    /// well as at the success.
    /// </summary>
    public async Task<Result<long?>> CheckTemplateName(string templateName)
    {
        var answer = await SendPostRequest<CheckTemplateNameResponse>(BuildUrl("template/check-name"), new { name = templateName });
        return answer.IsSuccess
            ? Result<long?>.Success(answer.Model.TemplateId)
            : Result<long?>.Error(answer.ErrorMessage, answer.HttpStatusCode);
    }

    public Task<Result> TransformVideoStyle(long videoId, StyleTransformRequest styleTransformRequest) =>
        SendPostRequest(BuildUrl($"style-transformation/{videoId}"), styleTransformRequest);

    public async Task<Result> SwapFaceOnVideo(long videoId, List<byte[]> photos)
    {
        var url = BuildUrl($"style-transformation/{videoId}/face-swap/v2");
        var request = RequestHelper.CreateRequest(url, HttpMethod.Post, addToken: true, protobuf: false);
        // The body is given as a function, so that each call of it builds a fresh form from the
        // same bytes; a request message disposes its content along with itself.
        request.SetBody(() => PhotoForm(photos));
        var response = await request.SendAsync();
        return response.IsSuccess ? new SuccessResult() : new ErrorResult(response.DataAsText, response.StatusCode);
    }

    /// <summary>
    /// Like and unlike have different addresses, so the key is made from the video instead: for
    /// video 5 both use "heart of 5" and share one turn.
    /// </summary>
    private Task<Result> SendHeartAsync(long videoId, string change) =>
        known.SendChange(
            videoId, VideoChange.Heart,
            () => SendInTurn($"heart of {videoId}", () => SendPostRequest(BuildUrl($"video/{videoId}/{change}"))));

    private static MultipartFormDataContent PhotoForm(List<byte[]> photos)
    {
        var form = new MultipartFormDataContent();
        for (var i = 0; i < photos.Count; i++)
        {
            var photo = new ByteArrayContent(photos[i]);
            photo.Headers.ContentType = new MediaTypeHeaderValue("application/octet-stream");
            // The parts share the field name "files", and the index tells them apart: two photos
            // become photo0.jpg and photo1.jpg, in the order of the list.
            form.Add(photo, "files", $"photo{i}.jpg");
        }
        return form;
    }

    private sealed class CheckTemplateNameResponse
    {
        public long? TemplateId { get; set; }
    }
}
