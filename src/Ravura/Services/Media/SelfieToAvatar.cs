/*
 * Sends a photo of a face to a separate service and returns the measurements it answers with.
 * UploadUserPhotoForProcessing first asks the health address through TestConnection, then posts
 * the photo and its details as one multipart form, and finally reads the JSON. Failure can show at
 * each of these three stages, and is then told by a SelfieAvatarResult with an error message.
 */
using System.Text;
using Ravura.Http;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.Services.SelfieAvatar;

/// <summary>Answers with what can be seen in a photo of a face.</summary>
public sealed class SelfieAvatarResult : Result
{
    public SelfieAvatarResult(string? errorMessage) : base(errorMessage)
    {
    }

    public SelfieAvatarResult(JSONSelfie selfie) : base(false) => SelfieJson = selfie;

    /// <summary>
    /// Null after an error, because that constructor leaves it unset; check for success before
    /// reading it.
    /// </summary>
    public JSONSelfie SelfieJson { get; }
}

/// <summary>The service that measures faces for new characters. It stands apart from the backend, and sometimes still.</summary>
public sealed class SelfieToAvatar(string serviceUrl, IRequestHelper requestHelper, ISerializer serializer, QMEnvironment environment)
    : ServiceBase(serviceUrl, requestHelper, serializer)
{
    public async Task<SelfieAvatarResult> UploadUserPhotoForProcessing(
        byte[] byteImage, string gender, float distance, long groupId, CancellationToken token = default)
    {
        if (!await TestConnection(token)) return new SelfieAvatarResult("Selfie ML service is offline");

        using var client = RequestHelper.CreateClient(addToken: false, addRetryPolicy: true);
        client.DefaultRequestHeaders.Add("emailVerified", "True");
        using var response = await client.PostAsync(ConcatUrl(Host, "reroute"), new MultipartFormDataContent
        {
            { new ByteArrayContent(byteImage), "image", "image.png" },
            { Text(gender), "gender", "gender.dat" },
            { Text(distance.ToString()), "distance", "distance.dat" },
            { Text(environment.ToString()), "env", "environment.dat" },
            { Text(groupId.ToString()), "groupid", "groupId.dat" },
        }, token);
        if (!response.IsSuccessStatusCode) return new SelfieAvatarResult(response.ReasonPhrase);

        // The service sometimes writes typographic quotes.
        var answer = await response.Content.ReadAsStringAsync(token);
        // Curly quotes around names and values are not valid JSON, so “success” has to become
        // "success" before the text is deserialized.
        var selfie = DeserializeJson<JSONSelfie>(answer.Replace('\u201C', '"').Replace('\u201D', '"'));
        // An HTTP success may still carry a refusal, whose text is then taken from request_status.
        return selfie.success ? new SelfieAvatarResult(selfie) : new SelfieAvatarResult(selfie.request_status);
    }

    private async Task<bool> TestConnection(CancellationToken token)
    {
        var request = RequestHelper.CreateRequest(ConcatUrl(Host, "health"), HttpMethod.Get, addToken: false, protobuf: false);
        var response = await request.SendAsync(token);
        // An answer that deserializes to null counts as offline, just like one in which Success is
        // false.
        return response.IsSuccess && DeserializeJson<HealthResult>(response.DataAsText)?.Success == true;
    }

    /// <summary>
    /// Leaves the part without a content type, which StringContent would add.
    /// </summary>
    private static ByteArrayContent Text(string text) => new(Encoding.UTF8.GetBytes(text));

    private sealed record HealthResult(bool Success);
}
