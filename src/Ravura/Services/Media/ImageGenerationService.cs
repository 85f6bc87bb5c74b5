/*
 * Has the backend make a picture from a text and stores it in the temporary file cache, with its
 * path in LocalFilePath. One overload of GenerateImage gets the picture's address from its first
 * answer; the other gets a prediction id, with which GetConvertingResult asks until the picture is
 * ready. Both end in DownloadFile. Refused requests come back as error results, whereas a failed
 * download throws.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Serialization;
using Ravura.Files;
using Ravura.Http;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.ImageGeneration;

/// <summary>Pictures made from texts. The server passes the wishes on to one of two services and keeps the picture.</summary>
public interface IImageGenerationService
{
    Task<Result<StabilityCreateImageResponse>> GenerateImage(CreateImageRequest req);
    Task<Result<ReplicateResultResponse>> GenerateImage(ReplicateRequest req, CancellationToken token = default);
}

public sealed class ImageGenerationService(
    string host, IRequestHelper requestHelper, ISerializer serializer, TempFileCache tempFileCache, TimeProvider clock)
    : ServiceBase(host, requestHelper, serializer), IImageGenerationService
{
    /// <summary>
    /// Together with PAUSE this allows 121 × 0.5 s = 60.5 s of waiting, to which the time of the
    /// requests themselves is added.
    /// </summary>
    private const int ATTEMPTS = 121;
    private static readonly TimeSpan PAUSE = TimeSpan.FromMilliseconds(500);

    /// <summary>The names that both services know.</summary>
    private static readonly JsonSerializerSettings JSON = new()
    {
        NullValueHandling = NullValueHandling.Ignore,
        ContractResolver = new DefaultContractResolver { NamingStrategy = new SnakeCaseNamingStrategy() },
        Converters = { new StringEnumConverter() },
    };

    public async Task<Result<StabilityCreateImageResponse>> GenerateImage(CreateImageRequest req)
    {
        var result = await SendPostRequest<StabilityCreateImageResponse>(
            ConcatUrl(Host, "ai/text-to-image/stable-diffusion-xl-1024-v1-0"), req);
        if (result.IsSuccess) result.Model.LocalFilePath = await DownloadFile(result.Model.SignedFileUrl, result.Model.UploadId);
        return result;
    }

    public async Task<Result<ReplicateResultResponse>> GenerateImage(ReplicateRequest req, CancellationToken token = default)
    {
        var start = await SendPostRequest<ReplicateProgressResponse>(ConcatUrl(Host, "ai/v1/replicate"), req);
        if (!start.IsSuccess) return Result<ReplicateResultResponse>.Error(start.ErrorMessage);

        var result = await GetConvertingResult(start.Model.PredictionId, token);
        if (!result.IsSuccess) return Result<ReplicateResultResponse>.Error(result.ErrorMessage);
        // A success can still be unfinished here: the polling hands back its last answer when the
        // attempts run out.
        if (!result.Model.IsReady) return Result<ReplicateResultResponse>.Error("The picture was not ready in time");

        result.Model.LocalFilePath = await DownloadFile(result.Model.SignedFileUrl, result.Model.UploadId, token);
        return result;
    }

    /// <summary>
    /// Applies the settings above to what is sent: a property PredictionId would be written as
    /// prediction_id, nulls are left out and enums appear by name.
    /// </summary>
    protected override string SerializeToJson(object obj) => Serializer.SerializeToJson(obj, JSON);

    private async Task<Result<ReplicateResultResponse>> GetConvertingResult(string predictionId, CancellationToken token)
    {
        var url = ConcatUrl(Host, "ai/v1/replicate/" + predictionId);
        for (var attempt = 1; ; attempt++)
        {
            var result = await SendRequestForSingleModel<ReplicateResultResponse>(url, token, useProtobuf: false);
            // A failed answer is treated like an unfinished picture and asked for again, so an
            // error reaches the caller just when it comes from the last attempt. Cancelling during
            // the pause ends the loop with an exception.
            if (result is { IsSuccess: true, Model.IsReady: true }) return result;

            await Task.Delay(PAUSE, clock, token);
            if (attempt == ATTEMPTS) return result;
        }
    }

    private async Task<string> DownloadFile(string url, string uploadId, CancellationToken token = default)
    {
        var response = await RequestHelper.CreateRequest(url, HttpMethod.Get, addToken: false, protobuf: false).SendAsync(token);
        return response.IsSuccess
            ? await tempFileCache.SaveAsync(uploadId + ".png", response.Data)
            : throw new HttpRequestException($"The picture cannot be fetched: {response.StatusCode} {response.Message}");
    }
}
