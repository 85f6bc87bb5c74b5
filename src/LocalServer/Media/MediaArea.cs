/*
 * Answers the client's requests for moderation, painted pictures, sound from videos and selfies.
 * Pictures and sounds are both uploads, and the id of the upload is what the client holds on to:
 * as PredictionId it asks with it until the picture is ready, as TranscodingId it sends it back
 * once the file is uploaded. Verdicts and unusable sounds are ordinary answers with a flag and a
 * reason, while missing pictures or photos are thrown as a Refusal.
 */
using LocalServer.Files;
using LocalServer.Safety;
using LocalServer.Storage;
using LocalServer.Web;
using Microsoft.AspNetCore.Mvc;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Ravura.Models.Common;

namespace LocalServer.Media;

/// <summary>What stands for services that lie outside elsewhere: moderation, painted pictures, sound from videos, and selfies.</summary>
public static class MediaArea
{
    /// <summary>Pictures are there at once; the client looks again until it finds them ready.</summary>
    private static readonly TimeSpan TIME_TO_PAINT = TimeSpan.FromSeconds(2);

    private sealed record TranscodeBody(string TranscodingId);

    public static void MapMedia(this IEndpointRouteBuilder routes)
    {
        var client = routes.MapArea("/client/api");
        client.MapPost("moderate/text", async (HttpRequest request, Moderation moderation) =>
        {
            var form = await request.ReadFieldsAsync();
            return Judge(moderation.Passes(form["text"]));
        }).ReadingOnly();
        client.MapPost("moderate/uploaded-visual/{upload}/{extension}", (string upload, Uploads uploads, ProtectedFiles known) =>
            Judge(!known.IsRefused(uploads.GetOriginal(upload)))).ReadingOnly();

        client.MapPost("ai/text-to-image/{engine}", async (Body<JObject> body, PaintedPictures pictures) =>
        {
            // Prompts with a negative weight name what shouldn't be in the picture, so they are
            // left out. One without a weight stays: of the weights 1, none and -1, the first two
            // texts are joined.
            var text = string.Join(' ', body.Value.SelectTokens("text_prompts[*]")
                .Where(part => part.Read<float?>("weight") is not < 0).Select(part => part.Read<string>("text")));
            var picture = await pictures.AddAsync(text, body.Value.Read<int?>("width"), body.Value.Read<int?>("height"));
            return new { Ok = true, picture.UploadId, SignedFileUrl = picture.UploadUrl };
        });
        client.MapPost("ai/v1/replicate", async (Body<JObject> body, PaintedPictures pictures) =>
        {
            // The fields may lie within "input" or directly in the body.
            var input = body.Value["input"] ?? body.Value;
            var picture = await pictures.AddAsync(input.Read<string>("prompt") ?? "", input.Read<int?>("width"), input.Read<int?>("height"));
            return new { Ok = true, PredictionId = picture.UploadId };
        });
        client.MapGet("ai/v1/replicate/{id}", (string id, Session session, Caller caller, Uploads uploads, TimeProvider clock) =>
        {
            // Null means that there is no such upload of this caller, so somebody else's picture
            // is answered like an unknown one.
            var begun = session.Value<DateTime?>($"select begun_at from uploads where id = {id} and owner = {caller.Id}")
                ?? throw Refusal.NotFound("This picture");
            // Goes by age alone: after 1.9 seconds the client still gets nulls for id and address,
            // from 2 seconds on both. Ok is true either way, so only IsReady tells them apart.
            var isReady = clock.GetUtcNow().UtcDateTime - begun >= TIME_TO_PAINT;
            return new { IsReady = isReady, Ok = true, UploadId = isReady ? id : null,
                SignedFileUrl = isReady ? uploads.AddressOf(id) : null };
        });

        var videos = routes.MapArea("/videos/transcoding");
        videos.MapPost("upload", (Uploads uploads) =>
        {
            var upload = uploads.Begin(FileExtension.Mp3);
            return new { TranscodingId = upload.UploadId, TranscodingFileUploadUrl = upload.UploadUrl };
        });
        videos.MapPut("transcode", async (Body<TranscodeBody> body, Uploads uploads, ProtectedFiles known, Blobs blobs, Converter converter) =>
        {
            // Comes before the look for sound, so protected music is turned down without running
            // the converter.
            if (known.Contains(uploads.GetOriginal(body.Value.TranscodingId)))
                return new Transcoding(false, "CopyrightedContent", "This music belongs to somebody else.", null, """{"match":"protected"}""");

            // Only checks that there is sound; the address is that of the upload itself. Without
            // ffmpeg, HasSoundAsync accepts any file that isn't empty.
            return await converter.HasSoundAsync(blobs.PathOf(uploads.GetSource(body.Value.TranscodingId)))
                ? new Transcoding(true, null, null, uploads.AddressOf(body.Value.TranscodingId), null)
                : new Transcoding(false, "NoSound", "This file has no sound that can be used.", null, null);
        }).ReadingOnly();

        // Applies to both routes below: they answer without a sign-in, so nothing in them may rely
        // on a caller.
        var selfies = routes.MapArea("/selfie").AllowAnonymous();
        selfies.MapGet("health", () => new { success = true });
        // Takes at most 32 * 1024 * 1024 = 33,554,432 bytes, which also bounds the photo that is
        // held in memory here.
        selfies.MapPost("reroute", async (HttpRequest request) =>
        {
            var form = await request.ReadFieldsAsync();
            using var photo = new MemoryStream();
            await (form.Files["image"] ?? throw Refusal.Invalid("PhotoMissing", "There is no photo.")).CopyToAsync(photo);
            // The gender arrives as a file of the form, not as a field. Where it is missing, the
            // empty stream makes it an empty text, while a missing photo is refused.
            using var gender = new StreamReader(form.Files["gender"]?.OpenReadStream() ?? Stream.Null);
            var face = await Selfies.ReadAsync(photo.ToArray(), await gender.ReadToEndAsync());
            return Answers.OfJson(face.ToString(Formatting.None));
        }).ReadingOnly().WithMetadata(new RequestSizeLimitAttribute(32 * 1024 * 1024));
    }

    /// <summary>
    /// The error members are null when Ok is true, and the address is null when it is false.
    /// </summary>
    private sealed record Transcoding(bool Ok, string? ErrorCode, string? ErrorDescription, string? ConvertedFileUrl,
        string? MediaIdentificationResultRaw);

    private static object Judge(bool passes) =>
        new { PassedModeration = passes, Reason = passes ? null : "This isn't friendly enough for everybody." };
}
