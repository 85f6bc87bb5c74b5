/*
 * Checks how photos, generated pictures, licensed music and selfies travel through several
 * services before a result comes back. Each test starts a server whose lambda plays all those
 * services, choosing the reply by path, and then looks at both the result and the recorded
 * requests. Replies that contain addresses point back to the same server, so uploads, polls and
 * downloads are recorded as well. Positions in client.Requests matter: an additional request early
 * in a flow shifts the indexes that some assertions use. Variables captured by a lambda, such as
 * polls and isUp, let a service change its answer between calls.
 */
using Newtonsoft.Json.Linq;
using Ravura.ClientServer.ImageGeneration;
using Ravura.Tests.Http;

namespace Ravura.Tests.Facade;

public class MediaTests
{
    [Fact]
    public async Task The_same_photo_is_converted_once()
    {
        using var client = await SignedInClient.StartAsync(request => request.Path switch
        {
            "/files/api/File/PreConversionUrl/heic" => new Reply(Body: $$"""
                {"uploadUrl": "{{RootOf(request)}}source", "uploadId": "u1", "checkFileConvertedUrl": "{{RootOf(request)}}check",
                 "convertedFileUrl": "{{RootOf(request)}}converted", "targetFileExtension": ".jpg"}
                """),
            "/client/api/moderate/uploaded-visual/u1/heic" => new Reply(Body: """{"passedModeration": true}"""),
            "/converted" => new Reply(Body: "jpg"),
            _ => new Reply(),
        });
        var photo = Path.Combine(client.DataFolder, "photo.heic");
        File.WriteAllText(photo, "heic");

        var first = await client.Ravura.ConvertAsync(File.OpenRead(photo), photo, "heic");
        var requests = client.Requests.Length;
        // The copy has the same bytes under another path, so a result remembered by path alone
        // would not be found for the second call.
        File.Copy(photo, photo + "2");
        using var unused = File.OpenRead(photo);
        var second = await client.Ravura.ConvertAsync(unused, photo + "2", "heic");

        Assert.True(first.IsSuccess, first.ErrorMessage);
        Assert.Equal(
            ("u1", "jpg", ".jpg"), (first.UploadId, File.ReadAllText(first.ConvertedFilePath), Path.GetExtension(first.ConvertedFilePath)));
        Assert.Equal((first.ConvertedFilePath, "u1"), (second.ConvertedFilePath, second.UploadId));
        // An unchanged count shows that the second result came without any upload, check or
        // moderation.
        Assert.Equal(requests, client.Requests.Length);
        // Single also demands that the photo was uploaded just once. The upload address must not
        // receive the session's token.
        Assert.Null(client.Requests.Single(request => request.Path == "/source").Header("Authorization"));
    }

    /// <summary>
    /// Each case stops at a different obstacle: an extension that would lead out of the folder, a
    /// refusal by moderation, and a converted file that the server answers with 404.
    /// </summary>
    [Theory]
    [InlineData(".jpg/../../../../secret", """{"passedModeration": true}""", "is no name for a file")]
    [InlineData(".jpg", """{"passedModeration": false, "reason": "x"}""", "Media can not contain inappropriate content")]
    [InlineData(".jpg", """{"passedModeration": true}""", "NotFound")]
    public async Task A_photo_that_may_not_be_used_or_does_not_arrive_leaves_no_file(string extension, string moderation, string reason)
    {
        using var client = await SignedInClient.StartAsync(request => request.Path switch
        {
            "/files/api/File/PreConversionUrl/png" => new Reply(Body: $$"""
                {"uploadUrl": "{{RootOf(request)}}source", "uploadId": "u1", "checkFileConvertedUrl": "{{RootOf(request)}}check",
                 "convertedFileUrl": "{{RootOf(request)}}converted", "targetFileExtension": "{{extension}}"}
                """),
            "/client/api/moderate/uploaded-visual/u1/png" => new Reply(Body: moderation),
            "/converted" => new Reply(404),
            _ => new Reply(),
        });
        var photo = Path.Combine(client.DataFolder, "photo.png");
        File.WriteAllText(photo, "png");
        // Listed after the photo is written, so the photo itself is part of both lists and only
        // files left behind by ConvertAsync make them differ.
        var before = Directory.GetFiles(client.DataFolder, "*", SearchOption.AllDirectories);

        var result = await client.Ravura.ConvertAsync(File.OpenRead(photo), photo, "png");

        Assert.Contains(reason, result.ErrorMessage);
        Assert.Equal(before, Directory.GetFiles(client.DataFolder, "*", SearchOption.AllDirectories));
    }

    [Fact]
    public async Task A_picture_is_made_from_a_text_and_lies_on_this_device()
    {
        // Incremented before it is compared: the first poll answers isReady false, the second
        // true, so GenerateImage has to ask again before it downloads the picture.
        var polls = 0;
        using var client = await SignedInClient.StartAsync(request => request.Path switch
        {
            "/client/api/ai/v1/replicate" => new Reply(Body: """{"predictionId": "p1"}"""),
            "/client/api/ai/v1/replicate/p1" => new Reply(Body: $$"""
                {"ok": true, "isReady": {{(++polls > 1 ? "true" : "false")}}, "uploadId": "u1", "signedFileUrl": "{{RootOf(request)}}picture"}
                """),
            "/picture" => new Reply(Body: "png"),
            _ => new Reply(404),
        });

        var result = await client.Ravura.GenerateImage(
            new ReplicateRequest { Version = "v", Input = new ReplicateInput { Prompt = "A beach" } });

        Assert.True(result.IsSuccess, result.ErrorMessage);
        Assert.Equal(("u1", "png"), (result.Model.UploadId, File.ReadAllText(result.Model.LocalFilePath)));
        // The test sets only the version and the prompt; the other values are what
        // ReplicateRequest and ReplicateInput send by themselves. The second literal begins with a
        // space because a quote can't directly follow the opening quotes of a raw string, and
        // Trim, which applies to that literal alone, removes it.
        Assert.Equal(
            """{"version":"v","input":{"width":1024,"height":1024,"prompt":"A beach","scheduler":"K_EULER","refine":"no_refiner","lora_scale":0.6,"""
            + """ "num_outputs":1,"guidance_scale":7.5,"apply_watermark":true,"high_noise_frac":0.8,"prompt_strength":0.8,"num_inference_steps":50}}""".Trim(),
            client.Requests[0].Body);
    }

    [Fact]
    public async Task Licensed_tracks_are_asked_for_at_signed_addresses_only()
    {
        // The signing service returns the address it was given with "?signed=1" added. The music
        // paths are matched with that ending, so a request to an unsigned address gets 404 and the
        // test fails.
        using var client = await SignedInClient.StartAsync(request => request.Path switch
        {
            "/client/api/MusicProvider/SignUrl" => new Reply(Body: $$"""{"url": "{{JObject.Parse(request.Body)["BaseUrl"]}}?signed=1"}"""),
            "/music/1.2/track/search?signed=1" => new Reply(Body: """
                {"status": "ok", "searchResults": {"searchResult": [
                  {"track": {"id": 11, "title": "Love", "duration": 215, "artist": {"name": "Ann"}, "release": {"image": "cover"}}},
                  {"track": {"id": 12, "duration": 12}}]}}
                """),
            "/music/1.2/track/details/batch?signed=1" => new Reply(Body: """{"items": {"tracks": [{"id": 11}], "errors": [{"itemId": 13, "code": 9}]}}"""),
            _ => new Reply(404),
        });

        var found = await client.Ravura.SearchExternalTracksAsync("love", 1);
        var details = await client.Ravura.GetBatchTrackDetails([11, 13]);

        // Durations arrive in seconds and leave in milliseconds, limited to 30 seconds: 215
        // becomes 30000, 12 becomes 12000. The second track has no title, artist or release, which
        // must give empty texts and no exception; hence the lone spaces around its number.
        Assert.Equal(["Love 30000 Ann cover", " 12000  "],
            found.Models.Select(track => $"{track.Title} {track.Duration} {track.ArtistName} {track.ThumbnailUrl}"));
        // A batch may succeed in part: track 11 is delivered, while 13 is reported among the
        // errors and does not fail the whole call.
        Assert.Equal((11, 13), (Assert.Single(details.Models).Id, Assert.Single(details.TrackErrors).ItemId));
        // Request 0 is the call to the signing service for the search. The query parameters go
        // there as JSON, and the search text "love" is expected with an "&" at its end.
        Assert.EndsWith(
            """ "HttpMethod":"get","QueryParameters":{"usageTypes":"adsupportedstreaming","imageSize":"100","page":"1","q":"love&"}}""".Trim(),
            client.Requests[0].Body);
        // Request 1 is the search itself. The signing reply held no authorizationHeader, so none
        // may be sent, least of all the session's own.
        Assert.Null(client.Requests[1].Header("Authorization"));
    }

    /// <summary>
    /// IsLost tells a caller whether trying again makes sense. 503 may pass, so it is true; 404
    /// will not, and neither will a 200 whose body "no sound" can't be used as a clip, although all
    /// three are errors.
    /// </summary>
    [Theory]
    [InlineData(503, true)]
    [InlineData(404, false)]
    [InlineData(200, false)] // and what comes is no sound
    public async Task A_licensed_clip_is_worth_another_try_only_after_a_fault_of_line_or_server(int status, bool isLost)
    {
        using var client = await SignedInClient.StartAsync(request => request.Path == "/client/api/MusicProvider/SignUrl"
            ? new Reply(Body: $$"""{"url": "{{JObject.Parse(request.Body)["BaseUrl"]}}"}""")
            : new Reply(status, "no sound"));

        var clip = await client.Ravura.DownloadExternalTrackClip(11);

        Assert.Equal((true, isLost), (clip.IsError, clip.IsLost));
    }

    [Fact]
    public async Task The_music_provider_gets_the_signature_of_a_playlist_and_hears_nothing_of_the_session()
    {
        // The flow has four steps: the list of playlists, the tracks of p1, the signing of an
        // address, and the track details from that address. The playlist gives the track id as the
        // text "11", the details as the number 11.
        using var client = await SignedInClient.StartAsync(request => request.Path switch
        {
            "/client/api/external-playlists" => new Reply(Body: """[{"externalPlaylistId": "p1", "sortOrder": "1"}]"""),
            "/client/api/music/playlist/p1" => new Reply(Body: """{"playlist": {"name": "Calm", "tracks": [{"trackId": "11"}]}}"""),
            "/client/api/MusicProvider/SignUrl" => new Reply(Body: $$"""
                {"url": "{{JObject.Parse(request.Body)["BaseUrl"]}}?signed=1", "authorizationHeader": "signature"}
                """),
            "/music/1.2/track/details/batch?signed=1" => new Reply(Body: """{"items": {"tracks": [{"id": 11}]}}"""),
            _ => new Reply(404),
        });

        var playlists = await client.Ravura.GetExternalPlaylists(null, 0, 10);

        Assert.Equal(11, Assert.Single(Assert.Single(playlists.Models).Tracks).Id);
        var asked = client.Requests.Single(request => request.Path.StartsWith("/music/"));
        // The provider gets the authorizationHeader from the signing reply, with "Bearer " in
        // front, in place of the session's token, and no session id.
        Assert.Equal(("Bearer signature", null), (asked.Header("Authorization"), asked.Header("X-Session-Id")));
        // Request 2 is the signing call, after the playlist list and the playlist itself.
        Assert.DoesNotContain("showErrors", client.Requests[2].Body);
    }

    [Fact]
    public async Task A_selfie_waits_for_no_service_that_is_offline()
    {
        var isUp = false;
        // The selfie reply uses curly quotation marks, which are not valid JSON, so the client has
        // to replace them before it can parse the predictions.
        using var client = await SignedInClient.StartAsync(request => request.Path == "/selfie/health"
            ? new Reply(Body: $$"""{"success": {{(isUp ? "true" : "false")}}}""")
            : new Reply(Body: "{“success”: true, “predictions”: {“gender”: 2, “faceAttributes”: {“chinWidth”: 7}}}"));

        var offline = await client.Ravura.GetSelfieJsonAsync([1, 2], "female", 1.5f);
        isUp = true;
        var result = await client.Ravura.GetSelfieJsonAsync([1, 2], "female", 1.5f);

        Assert.Equal("Selfie ML service is offline", offline.ErrorMessage);
        Assert.True(result.IsSuccess, result.ErrorMessage);
        Assert.Equal(7, result.SelfieJson.predictions.faceAttributes.chinWidth);
        // The offline call stops after its health check and sends no picture. The second call asks
        // for the health again, so an earlier "offline" is not remembered.
        Assert.Equal(["/selfie/health", "/selfie/health", "/selfie/reroute"], client.Requests.Select(request => request.Path));
    }

    /// <summary>
    /// Takes the server's address from the request, since the lambdas are handed to StartAsync
    /// before client is assigned. It ends in a slash, so callers append a path without one.
    /// </summary>
    private static string RootOf(ReceivedRequest request) => $"http://{request.Header("Host")}/";
}
