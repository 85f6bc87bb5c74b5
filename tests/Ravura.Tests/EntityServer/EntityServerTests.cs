/*
 * Runs the client's entity calls against a local test server and checks both what was sent and
 * what came back into the caller's objects. Each test gives SignedInClient a function that answers
 * by request path, calls client.Ravura, then reads client.Requests and the result. Saving with
 * files takes several requests: an upload address is asked for, the bytes are put there, and the
 * entity is sent with the upload id. The last test needs no server and looks at the cleaner and
 * the JSON settings alone.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Ravura.AssetManagerServer;
using Ravura.Models.AsseManager;
using Ravura.Models.Common;
using Ravura.Tests.Facade;
using Ravura.Tests.Http;

namespace Ravura.Tests.EntityServer;

public class EntityServerTests
{
    /// <summary>
    /// Passed as raw header text to Reply, hence the line break at its end.
    /// </summary>
    private const string JSON = "Content-Type: application/json; charset=utf-8\r\n";

    [Fact]
    public async Task A_saved_level_learns_its_ids_and_is_sent_without_what_others_own()
    {
        // The upload address is made from the request's own Host header, so the upload comes back
        // to this same server and is met by the empty default reply. The level's reply lists event
        // 502 before 501 on purpose.
        using var client = await SignedInClient.StartAsync(request => request.Path switch
        {
            "/files/api/File/PreUploadingUrl" => new Reply(Body: $$"""{"uploadId":"u1","uploadUrl":"http://{{request.Header("Host")}}/put"}"""),
            "/manager/api/Level/" => new Reply(Body: """
                {"Id": 90, "GroupId": 7, "Event": [
                  {"Id": 502, "LevelSequence": 2, "Files": []},
                  {"Id": 501, "LevelSequence": 1, "Files": [{"File": 1, "Resolution": "128x128", "Version": "v5", "Extension": 8}],
                   "CharacterController": [{"Id": 601, "CharacterId": 10}]}
                ]}
                """, Headers: JSON),
            _ => new Reply(),
        });
        var picture = new FileInfo(FileType.Thumbnail, "", FileExtension.Jpg, Resolution._128x128) { FileRawData = "picture"u8.ToArray() };
        var first = new Event
        {
            LevelSequence = 1,
            Files = [picture],
            CharacterController = [new CharacterController { Character = new Character { Id = 10, Name = "Ann" } }],
        };
        var second = new Event { LevelSequence = 2, Files = [] };
        // The level has a Group object but no GroupId, so the 7 found in the body below has to be
        // taken from the object.
        var level = new Level { Group = new Group { Id = 7 }, Event = [first, second], LevelAndHashtag = [new LevelAndHashtag()] };

        var result = await client.Ravura.PostAsync(level);

        Assert.True(result.IsSuccess, result.ErrorMessage);
        // The caller's own instance is filled in and returned, so references held to it and its
        // children stay valid.
        Assert.Same(level, result.ResultObject);
        // Events are matched by LevelSequence, not by position: the reply's second event has
        // sequence 1, so first gets 501 and second gets 502.
        Assert.Equal((90, 501, 502, 601), (level.Id, first.Id, second.Id, first.CharacterController.Single().Id));
        Assert.Equal((90, 501), (first.LevelId, first.CharacterController.Single().EventId));
        // Once saved, the picture takes the server's version and lets go of its bytes; the next
        // check finds them in the data folder instead.
        Assert.Equal((FileState.SyncedWithServer, "v5", null), (picture.State, picture.Version, picture.FileRawData));
        Assert.Equal(
            "picture", File.ReadAllText(Assert.Single(Directory.GetFiles(client.DataFolder, "*.jpg", SearchOption.AllDirectories))));
        var sent = JObject.Parse(client.Requests.Single(request => request.Path == "/manager/api/Level/").Body);
        // Objects owned elsewhere go out as null with just their id kept beside them.
        Assert.Equal((7, JTokenType.Null, JTokenType.Null), ((int)sent["groupId"]!, sent["group"]!.Type, sent["levelAndHashtag"]!.Type));
        Assert.Equal((10, JTokenType.Null), ((int)sent.SelectToken("event[0].characterController[0].characterId")!, sent.SelectToken("event[0].characterController[0].character")!.Type));
        Assert.Equal("u1", (string)sent.SelectToken("event[0].files[0].source.uploadId")!);
        // SelectToken returns a C# null only for a missing token, whereas a JSON null would be a
        // token of type Null; so filePath must be absent altogether.
        Assert.Null(sent.SelectToken("event[0].files[0].filePath"));
    }

    [Fact]
    public async Task Entities_are_read_by_id_and_by_query()
    {
        // Any path not listed here, such as that of level 43, is answered with 404 and the text
        // that the client is to report as its error message.
        using var client = await SignedInClient.StartAsync(request => request.Path switch
        {
            "/manager/api/Level/42" => new Reply(Body: """{"Id": 42, "LanguageId": 3}""", Headers: JSON),
            "/manager/api/Level?$top=2" => new Reply(Body: """[{"Id": 1}, {"Id": 2}]""", Headers: JSON),
            _ => new Reply(404, "gone"),
        });
        var query = new Query<Level>();
        query.SetMaxTop(2);

        Assert.Equal(3, (await client.Ravura.GetAsync<Level>(42)).ResultObject.LanguageId);
        Assert.Equal([1L, 2L], (await client.Ravura.GetAsync(query)).Models.Select(level => level.Id));
        Assert.Equal("gone", (await client.Ravura.GetAsync<Level>(43)).ErrorMessage);
        Assert.Equal("gone", (await client.Ravura.DeleteAsync<Level>(43)).ErrorMessage);
        // A token cancelled beforehand gives a result marked as cancelled, still with the id,
        // instead of an exception.
        Assert.True((await client.Ravura.DeleteAsync<Level>(43, new CancellationToken(canceled: true))) is { IsRequestCanceled: true, EntityId: 43 });
    }

    [Fact]
    public async Task Nothing_is_sent_when_nothing_changed()
    {
        // Answers whatever arrives with success, so a needless request would not fail by itself;
        // the request count below is what reveals it.
        using var client = await SignedInClient.StartAsync(_ => new Reply(Body: """{"Id": 1}""", Headers: JSON));
        var origin = new Level { Id = 1 };

        var unchanged = await client.Ravura.UpdateAsync(new DifferenceDeepUpdateReq<Level>(origin, new Level { Id = 1 }));
        // Has to be read before the second update, which does send something.
        var requestsSoFar = client.Requests.Length;
        await client.Ravura.UpdateAsync(new DifferenceDeepUpdateReq<Level>(origin, new Level { Id = 1, LanguageId = 2 }));

        // With no difference, the origin itself serves as the result.
        Assert.Same(origin, unchanged.ResultObject);
        Assert.Equal(0, requestsSoFar);
        Assert.Equal(("PATCH", "/manager/api/Level/", """{"id":1,"languageId":2}"""),
            (client.Requests[0].Method, client.Requests[0].Path, client.Requests[0].Body));
    }

    [Fact]
    public async Task Files_of_an_entity_are_replaced_without_sending_it()
    {
        using var client = await SignedInClient.StartAsync(request => request.Path switch
        {
            "/files/api/File/PreUploadingUrl" => new Reply(Body: $$"""{"uploadId":"u1","uploadUrl":"http://{{request.Header("Host")}}/put"}"""),
            _ => new Reply(Body: """{"Id": 5, "Files": [{"File": 1, "Resolution": "128x128", "Version": "v9"}]}""", Headers: JSON),
        });
        var picture = new FileInfo(FileType.Thumbnail, "", FileExtension.Png, Resolution._128x128) { FileRawData = [1] };

        // This call marks the picture as synced, which is why the same object is refused in the
        // next call. The order of the two calls matters.
        var result = await client.Ravura.UpdateFilesAsync<Character>(5, [picture]);
        var again = await client.Ravura.UpdateFilesAsync<Character>(5, [picture]);

        Assert.True(result.IsSuccess, result.ErrorMessage);
        // The refused call is stopped before sending, so the last request is still the first
        // update, with nothing but the id and the files.
        Assert.Equal(["id", "files"], JObject.Parse(client.Requests[^1].Body).Properties().Select(member => member.Name));
        Assert.Equal((FileState.SyncedWithServer, "v9"), (picture.State, picture.Version));
        Assert.Equal(
            "You must attach at least 1 modified file. You have tried to send 1 files. State of files: SyncedWithServer",
            again.ErrorMessage);
    }

    [Fact]
    public void A_group_of_wardrobe_items_is_sent_as_ids()
    {
        // The group lists hat's own id 5 among its items, so sending it whole would repeat items
        // within items. Cleaning cuts each down to its id.
        var hat = new Wardrobe { Id = 5, Tags = [3], WardrobeGenderGroup = new WardrobeGenderGroup { Id = 12, Wardrobe = [new() { Id = 5 }, new() { Id = 6 }] } };

        var sent = ModelCleanerProvider.GetCleaner<Wardrobe>().Clean(hat, cleanFromSyncedFilesData: true);
        var body = JObject.Parse(JsonConvert.SerializeObject(sent, EntityJson.GetSettings<Wardrobe>()));

        // The inner "Wardrobe" keeps its capital letter, unlike the other names in the body.
        Assert.Equal("""{"id":12,"Wardrobe":[{"id":5},{"id":6}]}""", body["wardrobeGenderGroup"]!.ToString(Formatting.None));
        Assert.Null(sent.Tags);
    }
}
