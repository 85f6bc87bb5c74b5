/*
 * Asks the backend whether a text or an uploaded file may be shown, and turns its answer into a
 * result with a verdict. Both public methods build a POST request with a token and hand it to
 * ModerateAsync, which sends it and reads the JSON. A caller has to look at two things in order:
 * whether the check itself worked, then PassedModeration.
 */
using Ravura.Http;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.Moderation;

/// <summary>Answers whether something may be shown to others. A success can still be a no.</summary>
public sealed class ModeratedContentResult : Result
{
    private ModeratedContentResult(bool isCanceled) : base(isCanceled)
    {
    }

    private ModeratedContentResult(string? error) : base(error)
    {
    }

    /// <summary>
    /// Stays false when Error made the result, so reading it alone treats a check that failed like
    /// a refusal.
    /// </summary>
    public bool PassedModeration { get; private init; }
    public string? Reason { get; private init; }

    public static ModeratedContentResult Success(bool passedModeration, string? reason) =>
        new(isCanceled: false) { PassedModeration = passedModeration, Reason = reason };

    public static ModeratedContentResult Error(string? errorMessage) => new(errorMessage);
}

/// <summary>Checks texts, and pictures and videos that were uploaded, before others see them.</summary>
public interface IContentModerationService
{
    Task<ModeratedContentResult> ModerateTextContent(string text);
    Task<ModeratedContentResult> ModerateMediaContent(string uploadId, string fileExtension);
}

public sealed class ContentModerationService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), IContentModerationService
{
    private const string END_POINT = "moderate";

    /// <summary>Longer texts don't fit into the encoded form of a body.</summary>
    private const int LONGEST_ENCODED_TEXT = 256;

    public Task<ModeratedContentResult> ModerateTextContent(string text)
    {
        var request = CreateRequest("text");
        // The limit counts the characters before encoding: a text of 256 still goes URL-encoded,
        // one of 257 as multipart. The field is called "text" in both forms.
        request.SetBody(() => text.Length > LONGEST_ENCODED_TEXT
            ? new MultipartFormDataContent { { new StringContent(text), "text" } }
            : new FormUrlEncodedContent([new("text", text)]));
        return ModerateAsync(request, "text");
    }

    /// <summary>
    /// The file must have been uploaded before, as its id and ending travel in the path and the
    /// request has no body. Escaping keeps the ending a single path segment.
    /// </summary>
    public Task<ModeratedContentResult> ModerateMediaContent(string uploadId, string fileExtension) =>
        ModerateAsync(CreateRequest($"uploaded-visual/{uploadId}/{Uri.EscapeDataString(fileExtension)}"), "media");

    private HttpRequest CreateRequest(string path) =>
        RequestHelper.CreateRequest(ConcatUrl(Host, $"{END_POINT}/{path}"), HttpMethod.Post, addToken: true, protobuf: false);

    private async Task<ModeratedContentResult> ModerateAsync(HttpRequest request, string kind)
    {
        var response = await request.SendAsync();
        if (!response.IsSuccess) return ModeratedContentResult.Error($"Failed to moderate {kind} content. [Reason]: {response.Message}");

        var answer = DeserializeJson<ModerationResponse>(response.DataAsText)!;
        return ModeratedContentResult.Success(answer.PassedModeration, answer.Reason);
    }

    private sealed record ModerationResponse(bool PassedModeration, string? Reason);
}
