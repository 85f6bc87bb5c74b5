/*
 * Follows a video through its three requests: one for a ticket, one that puts the file at the
 * address in the ticket, and one that completes the upload and returns the id of the video. The
 * tests play the server through the function given to SignedInClient, which refuses or breaks off
 * a chosen step, and then check the result and the recorded paths. The main concern is the
 * completion: when its answer is lost, the video may exist already, so the client repeats it,
 * reports MayBePublished and names the lost upload in a later try.
 */
using System.Net;
using Ravura.Models.VideoServer;
using Ravura.Tests.Http;
using Ravura.VideoServer;

namespace Ravura.Tests.Facade;

public class VideoUploadTests
{
    /// <summary>
    /// Filled in with Replace, as string.Format would take the braces of the JSON for placeholders.
    /// The tests use the Host header for the address, because the client that knows it doesn't
    /// exist yet when the answering function is written.
    /// </summary>
    private const string TICKET = """{"uploadId":"u1","uploadUrl":"{0}put/here"}""";

    [Fact]
    public async Task A_video_is_uploaded_and_then_published_with_its_settings()
    {
        using var client = await SignedInClient.StartAsync(request => request.Path switch
        {
            "/videos/video/upload" => new Reply(Body: TICKET.Replace("{0}", "http://" + request.Header("Host") + "/")),
            "/videos/video/upload/u1" => new Reply(Body: "12345"),
            _ => new Reply(),
        });
        var video = VideoIn(client);

        var result = await client.Ravura.UploadLevelVideoAsync(new DeployLevelVideoReq
        {
            LocalPath = video, LevelId = 4, DurationSec = 9, Access = VideoAccess.ForFriends, PublishTypeId = 2, AllowRemix = true,
            VideoOrientation = VideoOrientation.Portrait,
        });

        Assert.True(result is { IsSuccess: true, VideoId: 12345, ErrorData: null }, result.ErrorMessage);
        Assert.Equal(["/videos/video/upload", "/put/here", "/videos/video/upload/u1"], client.Requests.Select(request => request.Path));
        // The file goes out as it is and without the login token, since uploadUrl may lead to any
        // address.
        Assert.Equal(("film", null), (client.Requests[1].Body, client.Requests[1].Header("Authorization")));
        // Size is 4, the length of "film". Access 1 is ForFriends, which also makes IsPublic
        // false, and AllowRemix shows up a second time as IsRemixable.
        Assert.Equal(
            """{"LevelId":4,"Size":4,"DurationSec":9,"IsPublic":false,"IsRemixable":true,"Description":null,"VideoOrientation":1"""
            + ""","Access":1,"TaggedFriendIds":null,"Links":null,"CreateTemplate":false,"CreateTemplateWithName":null,"PublishTypeId":2"""
            + ""","IsVideoMessage":true,"AllowRemix":true,"AllowComment":false,"StyleTransformRequest":null}""",
            client.Requests[2].Body);
    }

    /// <summary>
    /// Only the completion is sent again: the server breaks off the first one and answers the
    /// second, while the file is put just once.
    /// </summary>
    [Fact]
    public async Task A_lost_answer_to_the_completion_is_asked_for_again()
    {
        var completions = 0;
        using var client = await SignedInClient.StartAsync(request =>
            !request.Path.EndsWith("/u1") ? new Reply(Body: TICKET.Replace("{0}", "http://" + request.Header("Host") + "/"))
            : ++completions == 1 ? Reply.Break
            : new Reply(Body: "12345"));

        var result = await client.Ravura.UploadNonLevelVideoAsync(new(VideoIn(client), 9, VideoAccess.Public, 1, "Hi", [], []));

        Assert.Equal(12345, result.VideoId);
        Assert.Single(client.Requests, request => request.Path == "/put/here");
    }

    /// <summary>
    /// Upload u1 is lost, and a restart doesn't make the client forget it. u2 has another publish
    /// type and so doesn't name it; u3 is the same video again and sends lost=u1. As u3 is
    /// answered, u4 names nothing. After the loss of u5 the file has changed, so u6 counts as
    /// another video. After the loss of u7 a logout drops the memory, even with clearCache false,
    /// and u8 names nothing.
    /// </summary>
    [Fact]
    public async Task A_second_try_names_the_uploads_that_nobody_answered()
    {
        var (tickets, isAnswering) = (0, true);
        using var client = await SignedInClient.StartAsync(request =>
            request.Path == "/videos/video/upload"
                ? new Reply(Body: $$"""{"uploadId":"u{{++tickets}}","uploadUrl":"http://{{request.Header("Host")}}/put"}""")
            : request.Path == "/put" || isAnswering ? new Reply(Body: "12345")
            : Reply.Break);
        var film = VideoIn(client);

        await LoseAsync();
        await client.RestartAsync();
        await PublishAsync(typeId: 2);
        await PublishAsync();
        await PublishAsync();

        await LoseAsync();
        File.WriteAllText(film, "another film");
        await PublishAsync();

        await LoseAsync();
        client.Ravura.LogOut(clearCache: false);
        await client.LogInAsync();
        await PublishAsync();

        // A lost completion is repeated under the same path, hence Distinct. The filter leaves out
        // the tickets, the puts and the later logins.
        var completions = client.Requests.Select(request => request.Path).Where(path => path.Contains("non-level")).Distinct();
        Assert.Equal(["u1", "u2", "u3?lost=u1", "u4", "u5", "u6", "u7", "u8"], completions.Select(path => path.Split('/')[^1]));

        // Ticket and put still succeed in here; only the completion stays without an answer, which
        // is the one case that sets MayBePublished.
        async Task LoseAsync()
        {
            isAnswering = false;
            Assert.True((await PublishAsync()).MayBePublished);
            isAnswering = true;
        }

        Task<VideoUploadResult> PublishAsync(long typeId = 1) =>
            client.Ravura.UploadNonLevelVideoAsync(new(film, 9, VideoAccess.Public, typeId, "Hi", [], []));
    }

    /// <summary>
    /// The step is the index of the broken request, so a try that fails there has sent step + 1
    /// requests. Each case runs twice: first the server refuses with a 400, then it breaks off the
    /// connection.
    /// </summary>
    [Theory]
    [InlineData("/videos/video/upload", 0)]
    [InlineData("/put/here", 1)]
    [InlineData("/videos/video/upload-non-level/u1", 2)]
    public async Task Whatever_step_fails_the_caller_learns_why(string brokenPath, int step)
    {
        var refuse = true;
        using var client = await SignedInClient.StartAsync(request =>
            request.Path == brokenPath ? refuse ? new Reply(400, "CopyrightedContent") : Reply.Break
            : new Reply(Body: TICKET.Replace("{0}", "http://" + request.Header("Host") + "/")));
        var request = new DeployNonLevelVideoReq(VideoIn(client), 9, VideoAccess.Public, 1, "Hi", [], []);

        var refused = await client.Ravura.UploadNonLevelVideoAsync(request);
        refuse = false;
        var lost = await client.Ravura.UploadNonLevelVideoAsync(request);

        Assert.Equal(new ErrorData(HttpStatusCode.BadRequest, "CopyrightedContent"), refused.ErrorData);
        Assert.True(lost is { IsSuccess: false, VideoId: 0, ErrorData.ErrorMessage: not null });
        // Only the completion is repeated, and only it can have made a video.
        Assert.Equal(step == 2, lost.MayBePublished);
        // Two tries of step + 1 requests each. A refusal isn't repeated, but a lost completion is
        // sent six more times: for step 2 that makes 3 + 3 + 6 = 12.
        Assert.Equal(2 * (step + 1) + (step == 2 ? 6 : 0), client.Requests.Length);
    }

    /// <summary>
    /// The first completion may have made the video before its answer was lost, so the 500 that
    /// follows can't rule it out and MayBePublished stays true.
    /// </summary>
    [Fact]
    public async Task A_refusal_after_a_lost_answer_does_not_mean_that_there_is_no_video()
    {
        var completions = 0;
        using var client = await SignedInClient.StartAsync(request => request.Path switch
        {
            "/videos/video/upload-non-level/u1" when completions++ == 0 => Reply.Break,
            "/videos/video/upload-non-level/u1" => new Reply(500, "Out of order"),
            _ => new Reply(Body: TICKET.Replace("{0}", "http://" + request.Header("Host") + "/")),
        });

        var result = await client.Ravura.UploadNonLevelVideoAsync(new(VideoIn(client), 9, VideoAccess.Public, 1, "Hi", [], []));

        Assert.True(result is { IsSuccess: false, MayBePublished: true });
    }

    /// <summary>
    /// The path is checked before a ticket is asked for, so no upload is opened for nothing.
    /// </summary>
    [Fact]
    public async Task A_missing_file_is_told_without_a_request()
    {
        using var client = await SignedInClient.StartAsync(_ => new Reply());

        var result = await client.Ravura.UploadLevelVideoAsync(new DeployLevelVideoReq { LocalPath = "/no/such.mp4" });

        Assert.Equal("Video does not exist at path /no/such.mp4", result.ErrorData!.ErrorMessage);
        Assert.Empty(client.Requests);
    }

    /// <summary>
    /// The file lies in the client's data folder and so goes when the client is disposed. Its four
    /// bytes are what the tests find as body and size.
    /// </summary>
    private static string VideoIn(SignedInClient client)
    {
        var path = Path.Combine(Directory.CreateDirectory(client.DataFolder).FullName, "video.mp4");
        File.WriteAllText(path, "film");
        return path;
    }
}
