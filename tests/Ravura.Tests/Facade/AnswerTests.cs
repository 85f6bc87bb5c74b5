/*
 * Checks how the client reads answers and guards repeated changes, using a local test server whose
 * replies each test chooses. The first tests cover parsing and error texts: unknown notifications,
 * the status before a message, and a 404 on deletion. Then a chat picture is followed through
 * upload, message and cache. The last ones compare the idempotency keys of repeated requests,
 * which depend on an earlier reply having carried the support header.
 */
using System.Text;
using Ravura.Http;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;
using Ravura.NotificationServer;
using Ravura.Results;
using Ravura.Tests.Http;

namespace Ravura.Tests.Facade;

public class AnswerTests
{
    [Fact]
    public async Task Notifications_of_unknown_kinds_are_left_out()
    {
        // Entries 2 and 4 are the ones to survive: 1 has a kind the client does not map, 3 differs
        // from a known kind in case, 5 has no kind, and 6 is not even an object. One bad entry
        // must not spoil the list.
        using var client = await SignedInClient.StartAsync(_ => new Reply(Body: """
            [
              {"id": 1, "notificationType": "Welcome"},
              {"id": 2, "notificationType": "NewFollower", "timestamp": "2030-05-15T12:00:00", "followedBy": {"id": 9, "nickname": "ann"}},
              {"id": 3, "notificationType": "newfollower"},
              {"id": 4, "notificationType": "NonCharacterTagOnVideo", "event": {"id": 5, "files": [{"file": 1, "resolution": "128x128"}]}},
              {"id": 5}, 6
            ]
            """));

        var result = await client.Ravura.MyLatestNotifications();

        Assert.True(result.IsSuccess, result.ErrorMessage);
        Assert.Equal([2L, 4L], result.Models.Select(notification => notification.Id));
        var follower = Assert.IsType<NewFollowerNotification>(result.Models[0]);
        // A time without a zone is taken as UTC. Kind is checked separately because DateTime
        // equality ignores it. A missing expiry stays null.
        Assert.Equal(
            (new DateTime(2030, 5, 15, 12, 0, 0), DateTimeKind.Utc, null), (follower.Timestamp, follower.Timestamp.Kind, follower.Expires));
        // The class does not carry the name of the kind, so NotificationType still tells which
        // kind arrived.
        var tag = Assert.IsType<YouTaggedOnVideoNotification>(result.Models[1]);
        Assert.Equal((NotificationType.NonCharacterTagOnVideo, Resolution._128x128), (tag.NotificationType, tag.Event.Files[0].Resolution));
    }

    [Fact]
    public async Task A_refused_profile_change_begins_with_its_status()
    {
        using var client = await SignedInClient.StartAsync(_ => new Reply(400, "bad"));

        Assert.Equal("400:bad", (await client.Ravura.UpdateUserBio("x")).ErrorMessage);
    }

    [Fact]
    public async Task What_is_gone_counts_as_deleted()
    {
        using var client = await SignedInClient.StartAsync(_ => new Reply(404, "This character isn't there."));

        // The character is absent either way, so a repeated deletion succeeds.
        Assert.True((await client.Ravura.DeleteCharacter(3)).IsSuccess);
    }

    [Fact]
    public async Task A_picture_travels_with_its_message_and_stays_in_the_cache()
    {
        var stored = new ChatMessage { Id = 31, Files = [new FileInfo(FileType.MainFile, "v9", FileExtension.Png, null)] };
        // The message endpoint answers in protobuf while the upload endpoint answers in JSON, so
        // the client has to handle both within one call.
        using var client = await SignedInClient.StartAsync(request => request.Path switch
        {
            "/files/api/File/PreUploadingUrl" => new Reply(Body: $$"""{"uploadId":"u1","uploadUrl":"http://{{request.Header("Host")}}/put"}"""),
            "/chats/api/chat/17/message" => new Reply { Bytes = new Serializer().SerializeProtobuf(stored) },
            _ => new Reply(),
        });
        var picture = new FileInfo(FileType.MainFile) { FileRawData = "png"u8.ToArray(), Extension = FileExtension.Png };

        var result = await client.Ravura.PostMessage(17, new AddMessageModel { Text = "Hi", Files = [picture] });

        Assert.True(result.IsSuccess, result.ErrorMessage);
        // The sent message is reachable only through the typed result, hence the check of the type
        // first.
        Assert.Equal(31, Assert.IsType<Result<ChatMessage>>(result).Model.Id);
        // The spaces keep the quotes apart from the raw string's delimiters, and Trim removes them
        // again.
        Assert.Contains(""" "UploadId":"u1" """.Trim(), client.Requests[^1].Body);
        // The caller's own picture object takes the version from the reply and gives up its bytes,
        // which are then found in the data folder.
        Assert.Equal((FileState.SyncedWithServer, "v9", null), (picture.State, picture.Version, picture.FileRawData));
        var cached = Assert.Single(Directory.GetFiles(client.DataFolder, "*.png", SearchOption.AllDirectories));
        Assert.Equal("png", File.ReadAllText(cached));
    }

    [Theory]
    [InlineData("message")]
    [InlineData("exchange")]
    public async Task The_same_again_is_a_new_change_once_the_first_is_known_to_be_made(string change)
    {
        // Every POST loses its answer, so the client cannot know whether the change was made.
        // Other requests succeed and announce support for idempotency keys.
        using var client = await SignedInClient.StartAsync(request =>
            request.Method == "POST" ? Reply.Break : new Reply(Headers: $"{Idempotency.SUPPORT_HEADER}: 1\r\n"));
        // Has to come first: its reply brings the support header before any change is sent.
        await client.Ravura.GetNewestFeedVideoIdAsync();

        await Send();
        await Send();
        // Settling tells the client that the earlier change is known to be made, so the next equal
        // one is a new change.
        if (change == "message") client.Ravura.SettleMessage(17);
        else client.Ravura.SettleExchange();
        await Send();

        var keys = client.Requests.Where(request => request.Method == "POST").Select(request => request.Header(Idempotency.KEY_HEADER));
        // The two sends before settling share a key and the one after it gets another, which makes
        // two distinct keys.
        Assert.Equal(2, keys.Distinct().Count());

        Task Send() => change == "message"
            ? client.Ravura.PostMessage(17, new AddMessageModel { Text = "Hi" })
            : client.Ravura.ExchangeHardCurrency(1);
    }

    [Fact]
    public async Task A_character_whose_answer_got_lost_is_still_the_same_one_with_new_photos()
    {
        // The counter gives each photo its own upload id, u1 and then u2, so the two bodies differ
        // although the key must not. Both variables are captured by the handler, so clearing
        // isLost changes its later replies.
        var (uploads, isLost) = (0, true);
        using var client = await SignedInClient.StartAsync(request => request.Path switch
        {
            "/files/api/File/PreUploadingUrl" =>
                new Reply(Body: $$"""{"uploadId":"u{{++uploads}}","uploadUrl":"http://{{request.Header("Host")}}/put"}"""),
            "/client/api/character" => isLost ? Reply.Break : new Reply(400),
            _ => new Reply(Headers: $"{Idempotency.SUPPORT_HEADER}: 1\r\n"),
        });

        await Save("first photo");
        isLost = false;
        await Save("second photo");

        var keys = client.Requests.Where(request => request.Path == "/client/api/character").Select(request => request.Header(Idempotency.KEY_HEADER));
        // Requests without a key would also leave a single distinct value, so that value must not
        // be empty either.
        Assert.False(string.IsNullOrEmpty(Assert.Single(keys.Distinct())));

        // Builds a new model and a new picture each time, so the key cannot hang on object
        // identity.
        Task Save(string photo)
        {
            var picture = new FileInfo(FileType.Thumbnail) { FileRawData = Encoding.ASCII.GetBytes(photo), Extension = FileExtension.Png };
            return client.Ravura.SaveCharacter(new CharacterSaveModel { Name = "Minty", Files = [picture] });
        }
    }
}
