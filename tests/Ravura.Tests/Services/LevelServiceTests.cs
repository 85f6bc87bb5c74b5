/*
 * Runs SaveLevel and the AI remix through a signed-in client against a scripted server. Saving
 * uploads the files first, then posts the level, and the answer's ids and versions go back into
 * the caller's events and into the cache on disk. The tests read the outcome from the result, the
 * client's recorded requests and its data folder. Event builds the takes for both sides, with a
 * picture only where the device has one.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.Level.Shuffle;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;
using Ravura.Tests.Facade;
using Ravura.Tests.Http;

namespace Ravura.Tests.Services;

public class LevelServiceTests
{
    [Fact]
    public async Task Files_of_a_saved_level_stay_on_the_device_under_the_ids_that_the_server_gave()
    {
        // The device lists sequence 2 before 1 and the answer lists 1 before 2, so pairing by
        // position would swap the pictures. Pairing by LevelSequence gives "first" the id 501.
        var level = new LevelFullInfo { Event = [Event(-1, 2, "second"), Event(-2, 1, "first")] };
        var answer = new LevelFullData { Level = new LevelFullInfo { Id = 9, Event = [Event(501, 1, null), Event(502, 2, null)] } };
        using var client = await StartWithServerThatSaves(answer);

        var result = await client.Ravura.SaveLevel(level);

        Assert.True(result.IsSuccess, result.ErrorMessage);
        Assert.Equal(9, result.Model.Level.Id);
        // Once uploaded, a file counts as synced and its bytes are released from memory.
        Assert.All(level.Event, e => Assert.Equal((FileState.SyncedWithServer, null), (e.Files[0].State, e.Files[0].FileRawData)));
        // In the order of the caller's list: the take with sequence 2 comes first and got v502.
        Assert.Equal(["v502", "v501"], level.Event.Select(e => e.Files[0].Version));
        var cached = Directory.GetFiles(client.DataFolder, "*.jpg", SearchOption.AllDirectories).OrderBy(path => path);
        Assert.Equal([("501", "first"), ("502", "second")], cached.Select(path => (IdIn(path), File.ReadAllText(path))));
    }

    [Fact]
    public async Task A_level_that_the_server_has_stored_is_saved_also_when_the_cache_cannot_be_written()
    {
        var answer = new LevelFullData { Level = new LevelFullInfo { Id = 9, Event = [Event(501, 1, null)] } };
        using var client = await StartWithServerThatSaves(answer);
        // The first save is there to create the Incoming folder, which is then replaced by a file
        // of the same name, so that the next save cannot write to the cache.
        await client.Ravura.SaveLevel(new LevelFullInfo { Event = [Event(-1, 1, "first")] });
        var incoming = Directory.GetDirectories(client.DataFolder, "Incoming", SearchOption.AllDirectories).Single();
        Directory.Delete(incoming);
        File.WriteAllText(incoming, "no folder can be made here");

        var result = await client.Ravura.SaveLevel(new LevelFullInfo { Event = [Event(-1, 1, "second")] });

        Assert.True(result.IsSuccess, result.ErrorMessage);
        Assert.Equal(9, result.Model.Level.Id);
    }

    [Fact]
    public async Task A_level_is_not_sent_without_its_files()
    {
        using var client = await SignedInClient.StartAsync(_ => new Reply(507, "full"));

        var result = await client.Ravura.SaveLevel(new LevelFullInfo { Event = [Event(-1, 1, "picture")] });

        Assert.Equal("full", result.ErrorMessage);
        // The failed upload ends the save early; a level posted now would refer to files that the
        // server lacks.
        Assert.DoesNotContain(client.Requests, request => request.Path == "/client/api/Level");
    }

    /// <summary>
    /// In the first case poll 1 fails with 500, poll 2 is not ready and poll 3 is. In the second,
    /// poll 99 is not reached: the client gives up after 31 polls.
    /// </summary>
    [Theory]
    [InlineData(3, 3, null)]
    [InlineData(99, 31, "Time out")]
    public async Task A_remix_is_asked_for_until_it_is_ready(int readyAtPoll, int polls, string? error)
    {
        var poll = 0;
        // Only the starting request ends with "/ai"; the others are polls and raise the counter. A
        // single 500 among them must not end the waiting.
        using var client = await SignedInClient.StartAsync(request =>
            request.Path.EndsWith("/ai") ? new Reply(Body: """{"RemixRequestId":"r7"}""")
            : ++poll == 1 ? new Reply(500)
            : new Reply(Body: $$"""{"IsReady":{{(poll == readyAtPoll ? "true" : "false")}},"Transcription":"rain"}"""));

        var result = await client.Ravura.GetShuffledLevelRemixAI(new MlRemixRequest { VideoId = 4, Text = "rain" });

        Assert.Equal((error, error is null), (result.ErrorMessage, result.IsSuccess));
        Assert.Equal(polls, client.Requests.Count(request => request.Path == "/client/api/Level/shuffle/ai/poll-status/r7"));
    }

    /// <summary>
    /// The upload address points back to this same server through the Host header, so the upload
    /// itself lands in the last arm and gets a plain reply.
    /// </summary>
    private static Task<SignedInClient> StartWithServerThatSaves(LevelFullData answer) => SignedInClient.StartAsync(request =>
        request.Path switch
        {
            "/files/api/File/PreUploadingUrl" =>
                new Reply(Body: $$"""{"uploadId":"u1","uploadUrl":"http://{{request.Header("Host")}}/put"}"""),
            "/client/api/Level" => new Reply { Bytes = new Serializer().SerializeProtobuf(answer) },
            _ => new Reply(),
        });

    private static EventFullInfo Event(long id, int sequence, string? picture)
    {
        var thumbnail = new FileInfo(FileType.Thumbnail, $"v{id}", FileExtension.Jpg, Resolution._128x128);
        // Without a picture the file has a version but no content, as in an answer of the server.
        if (picture is not null) thumbnail.FileRawData = System.Text.Encoding.UTF8.GetBytes(picture);
        return new EventFullInfo
        {
            Id = id,
            LevelSequence = sequence,
            Files = [thumbnail],
            CharacterController = [new CharacterControllerFullInfo { FaceVoice = new() }],
            CameraController = new() { CameraAnimation = new CameraAnimationFullInfo { Files = [] } },
            SetLocationController = new(),
        };
    }

    /// <summary>
    /// The id is a folder of its own in the cache path, so it is compared with whole path parts.
    /// </summary>
    private static string IdIn(string path) => path.Split(Path.DirectorySeparatorChar).First(part => part is "501" or "502");
}
