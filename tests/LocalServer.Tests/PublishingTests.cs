using System.Net;
using System.Net.Http.Headers;
using LocalServer.Storage;
using LocalServer.Work;
using Newtonsoft.Json.Linq;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;

namespace LocalServer.Tests;

public class PublishingTests
{
    [Theory]
    [InlineData("ffmpeg")]
    [InlineData("no-such-program")]
    public async Task A_video_plays_once_it_is_processed(string converter)
    {
        await using var server = await TestServer.StartAsync(settings => settings.Ffmpeg = converter);
        var token = await server.MakeAccountAsync();
        var newest = await server.AskAsync("GET", "videos/video/feed/newestId", credential: token);
        var upload = await server.AskAsync("POST", "videos/video/upload", credential: token);
        using var http = new HttpClient();
        await http.PutAsync((string)upload["UploadUrl"]!, new ByteArrayContent(await TestVideo.BYTES.Value));
        var request = new { IsVideoMessage = true, PublishTypeId = 2, DurationSec = 1 };
        var id = (long)await server.AskAsync("PUT", $"videos/video/upload-non-level/{upload["UploadId"]}", request, token);
        var again = (long)await server.AskAsync("PUT", $"videos/video/upload-non-level/{upload["UploadId"]}", request, token);

        using var early = await server.SendAsync("GET", $"videos/video/{id}/file-url", credential: token);
        await server.Service<Worker>().RunDueAsync();
        using var ready = await server.SendAsync("GET", $"videos/video/{id}/file-url", credential: token);
        var video = await server.ReadAsync<Video>($"videos/video/{id}", token);

        Assert.Equal(id, again);
        Assert.False(early.IsSuccessStatusCode);
        foreach (var address in new[] { await ready.Content.ReadAsStringAsync(), video.ThumbnailUrl })
        {
            using var part = new HttpRequestMessage(HttpMethod.Get, address) { Headers = { Range = new RangeHeaderValue(0, 99) } };
            using var answer = await http.SendAsync(part);
            Assert.Equal((HttpStatusCode.PartialContent, 100), (answer.StatusCode, (await answer.Content.ReadAsByteArrayAsync()).Length));
        }
        // A message is in no list.
        Assert.Equal(newest, await server.AskAsync("GET", "videos/video/feed/newestId", credential: token));
    }

    [Fact]
    public async Task Everybody_concerned_hears_of_a_video_once()
    {
        await using var server = await TestServer.StartAsync();
        var (maker, friend) = (await server.MakeAccountAsync(), await server.SignInSampleUserAsync());
        var before = (await server.ReadAsync<List<HashtagInfo>>("videos/hashtag/all?name=dance&skip=0&take=1", maker))[0].UsageCount;

        var id = await server.PublishAsync(maker,
            new { Description = "With @2 and @2 again #dance #dance", TaggedFriendIds = new[] { 2 },
                Links = new { OtherLink = "https://example.com" } });
        var video = await server.ReadAsync<Video>($"videos/video/{id}", friend);
        var notices = await server.AskAsync("GET", "notices/api/notifications", credential: friend);

        Assert.Equal("sunny", Assert.Single(video.Mentions).GroupNickname);
        Assert.Equal(before + 1, Assert.Single(video.Hashtags).UsageCount);
        Assert.Equal("https://example.com", video.Links["otherlink"]);
        var notice = Assert.Single(notices, notice =>
            notice.SelectTokens("$..Id").Any(number => number.Type == JTokenType.Integer && (long)number == id));
        Assert.Equal("NonCharacterTagOnVideo", notice["notificationType"]);
        Assert.NotEmpty(notice["Event"]!["Files"]!);
    }

    [Fact]
    public async Task A_friend_who_is_tagged_later_hears_of_it_once_he_can_see_the_video()
    {
        await using var server = await TestServer.StartAsync();
        var (maker, friend) = (await server.SignInSampleUserAsync(), await server.SignInAsAsync("robin"));
        var id = await server.PublishAsync(maker);

        foreach (var access in new[] { VideoAccess.Private, VideoAccess.ForTaggedGroups, VideoAccess.Public })
            await server.AskAsync("POST", $"videos/video/{id}/access", new { Access = access, TaggedFriendIds = new[] { 3 } }, maker);

        var notices = await server.AskAsync("GET", "notices/api/notifications", credential: friend);
        Assert.Single(notices, notice => (string?)notice["notificationType"] == "NonCharacterTagOnVideo"
            && notice.SelectTokens("$..Id").Any(number => number.Type == JTokenType.Integer && (long)number == id));
    }

    [Fact]
    public async Task Nobody_hears_of_a_remix_that_is_hidden_from_them()
    {
        await using var server = await TestServer.StartAsync();
        var (maker, friend) = (await server.MakeAccountAsync(), await server.SignInSampleUserAsync());
        var source = await server.ReadAsync<Video>($"videos/video/{await server.PublishAsync(maker)}", maker);

        var remix = await server.PublishAsync(friend, new { IsPublic = false }, level => level.RemixedFromLevelId = source.LevelId);
        var whileHidden = await server.AskAsync("GET", "notices/api/notifications", credential: maker);
        await server.AskAsync("POST", $"videos/video/{remix}/access", new { Access = VideoAccess.Public }, friend);
        var whilePublic = await server.AskAsync("GET", "notices/api/notifications", credential: maker);

        Assert.Equal((0, 1), (whileHidden.Count(), whilePublic.Count()));
    }

    [Fact]
    public async Task A_published_level_is_no_draft_and_brings_its_maker_forward()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();

        var source = await server.PublishAsync(token);
        var level = (await server.ReadAsync<Video>($"videos/video/{source}", token)).LevelId;
        await server.PublishAsync(token, change: remix => remix.RemixedFromLevelId = level);
        var drafts = await server.AskAsync("GET", "client/api/Level/drafts?skip=0&take=9", credential: token);
        var me = await server.ReadAsync<MyProfile>("client/api/me", token);
        var original = await server.ReadAsync<Video>($"videos/video/{source}", token);
        await server.AskAsync("DELETE", $"videos/video/{source}", credential: token);
        using var deleted = await server.SendAsync("GET", $"videos/video/{source}", credential: token);

        Assert.Equal((1, 80, 30L), (original.KPI.Remixes, me.LevelingProgress.Xp.Xp, me.LevelingProgress.CreatorScore));
        Assert.True(me.FeatureSettings is { CurrentVideoCount: 2, AllowCreatingNewLevel: true });
        Assert.Equal(HttpStatusCode.NotFound, deleted.StatusCode);
        Assert.Empty(drafts);
    }

    [Fact]
    public async Task A_scene_is_a_draft_again_once_none_of_its_makers_videos_shows_it()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var first = await server.PublishAsync(token);
        var level = await LevelOf(first);
        var second = await server.PublishAsync(token, new { LevelId = level });
        var message = await server.PublishAsync(token, new { PublishTypeId = 2 });
        var sent = await LevelOf(message);
        await server.AskAsync("POST", "chats/api/chat/message", new { GroupIds = new[] { 2 }, VideoId = message }, token);

        await Delete(first);
        await Delete(message);
        Assert.Equal((false, false), (await IsDraft(level), await IsDraft(sent)));

        await Delete(second);
        Assert.True(await IsDraft(level));

        var score = await ReadScoreAsync();
        var again = await server.PublishAsync(token, new { LevelId = level });
        Assert.Equal((level, false, score), (await LevelOf(again), await IsDraft(level), await ReadScoreAsync()));

        async Task<long> LevelOf(long video) => (await server.ReadAsync<Video>($"videos/video/{video}", token)).LevelId!.Value;

        async Task<long> ReadScoreAsync() => (await server.ReadAsync<MyProfile>("client/api/me", token)).LevelingProgress.CreatorScore;

        Task Delete(long video) => server.AskAsync("DELETE", $"videos/video/{video}", credential: token);

        async Task<bool> IsDraft(long id) =>
            (await server.AskAsync("GET", "client/api/Level/drafts?skip=0&take=9", credential: token)).Any(draft => (long)draft["Id"]! == id);
    }

    [Fact]
    public async Task The_scenes_of_the_sample_users_first_videos_are_drafts_too_once_these_are_deleted()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        var videos = (await server.AskAsync("GET", "videos/video/my-videos?$takeNext=99", credential: token))
            .Where(video => video["LevelId"]!.Type != JTokenType.Null).ToArray();
        var before = await CountDraftsAsync();
        await server.ChangeAsync<Session>(session => // their song may be gone by then
            session.Run($"update levels set data = json_set(data, '$.Event[0].MusicController.SongId', 999)"));

        foreach (var video in videos) await server.AskAsync("DELETE", $"videos/video/{video["Id"]}", credential: token);

        Assert.NotEmpty(videos);
        Assert.Equal(before + videos.Length, await CountDraftsAsync());

        async Task<int> CountDraftsAsync() =>
            (await server.AskAsync("GET", "client/api/Level/drafts?skip=0&take=99", credential: token)).Count();
    }

    [Fact]
    public async Task The_first_video_of_a_newcomer_can_become_a_template()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();

        var id = await server.PublishAsync(token, new { CreateTemplate = true, CreateTemplateWithName = "First steps" });

        Assert.NotNull((await server.ReadAsync<Video>($"videos/video/{id}", token)).GeneratedTemplateId);
    }

    [Fact]
    public async Task A_message_stays_a_draft_until_it_is_in_a_chat()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var message = await server.PublishAsync(token, new { PublishTypeId = 2 });

        var before = await server.AskAsync("GET", "client/api/Level/drafts?skip=0&take=9", credential: token);
        await server.AskAsync("POST", "chats/api/chat/message", new { GroupIds = new[] { 2 }, VideoId = message }, token);
        var after = await server.AskAsync("GET", "client/api/Level/drafts?skip=0&take=9", credential: token);

        Assert.Equal((1, 0), (before.Count(), after.Count()));
    }

    [Fact]
    public async Task A_video_takes_the_place_of_one_that_its_maker_never_heard_of()
    {
        await using var server = await TestServer.StartAsync();
        var (token, stranger) = (await server.SignInSampleUserAsync(), await server.MakeAccountAsync());
        var film = await TestVideo.BYTES.Value;
        var (lost, secondTry, foreign) = (
            await server.UploadAsync(token, film), await server.UploadAsync(token, film), await server.UploadAsync(stranger, film));
        var first = await CompleteAsync(lost, token);
        var score = await ReadScoreAsync();

        var second = await CompleteAsync($"{secondTry}?lost={lost}", token);
        await CompleteAsync($"{foreign}?lost={secondTry}", stranger, typeId: 2);
        await server.Service<Worker>().RunDueAsync();

        using var gone = await server.SendAsync("GET", $"videos/video/{first}", credential: token);
        using var kept = await server.SendAsync("GET", $"videos/video/{second}", credential: token);
        Assert.Equal((HttpStatusCode.NotFound, HttpStatusCode.OK), (gone.StatusCode, kept.StatusCode));
        Assert.Equal(score, await ReadScoreAsync());

        await server.AskAsync("POST", $"videos/video/{second}/like", credential: token);
        await CompleteAsync($"{await server.UploadAsync(token, film)}?lost={secondTry}", token);
        using var liked = await server.SendAsync("GET", $"videos/video/{second}", credential: token);
        Assert.Equal(HttpStatusCode.OK, liked.StatusCode);

        async Task<long> CompleteAsync(string upload, string who, int typeId = 1) =>
            (long)await server.AskAsync(
                "PUT", $"videos/video/upload-non-level/{upload}", new { DurationSec = 1, PublishTypeId = typeId }, who);

        async Task<long> ReadScoreAsync() => (await server.ReadAsync<MyProfile>("client/api/me", token)).LevelingProgress.CreatorScore;
    }

    [Theory]
    [InlineData("This music belongs to somebody else.", "CopyrightedContent")]
    [InlineData("Nobody should see this.", "Video content is inappropriate")]
    public async Task A_file_that_is_known_as_bad_is_refused(string content, string text)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var upload = await server.UploadAsync(token, System.Text.Encoding.UTF8.GetBytes(content));

        using var answer = await server.SendAsync("PUT", $"videos/video/upload-non-level/{upload}", new { PublishTypeId = 2 }, token);

        Assert.Equal(HttpStatusCode.BadRequest, answer.StatusCode);
        Assert.Contains(text, await answer.Content.ReadAsStringAsync());
    }

    [Fact]
    public async Task A_long_upload_arrives_whole()
    {
        const int length = 200 * 1024 * 1024;
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var address = (string)(await server.AskAsync("GET", "files/api/File/PreUploadingUrl", credential: token))["UploadUrl"]!;
        using var http = new HttpClient();

        using var sent = await http.PutAsync(address, new ByteArrayContent(new byte[length]));
        using var back = await http.SendAsync(new HttpRequestMessage(HttpMethod.Head, address));

        Assert.True(sent.IsSuccessStatusCode);
        Assert.Equal(length, back.Content.Headers.ContentLength);
    }

    [Fact]
    public async Task A_killed_server_finishes_its_work_at_the_next_start()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var upload = await server.UploadAsync(token, await TestVideo.BYTES.Value);
        var id = (long)await server.AskAsync("PUT", $"videos/video/upload-non-level/{upload}", new { PublishTypeId = 2 }, token);

        await server.RestartAsync();
        server.Clock.Move(TimeSpan.FromDays(2));
        await server.ChangeAsync<Files.Uploads>(uploads => uploads.Tidy());
        await server.Service<Worker>().RunDueAsync();

        using var answer = await server.SendAsync("GET", $"videos/video/{id}/file-url", credential: token);
        Assert.Equal(HttpStatusCode.OK, answer.StatusCode);
    }

    [Fact]
    public async Task Work_that_two_take_up_at_once_is_done_once()
    {
        await using var server = await TestServer.StartAsync();
        var (token, friend) = (await server.SignInSampleUserAsync(), await server.SignInAsAsync("robin"));
        var upload = await server.UploadAsync(token, await TestVideo.BYTES.Value);
        var request = new { DurationSec = 1, IsPublic = true, TaggedFriendIds = new[] { 3 } };
        await server.AskAsync("PUT", $"videos/video/upload-non-level/{upload}", request, token);

        await Task.WhenAll(server.Service<Worker>().RunDueAsync(), server.Service<Worker>().RunDueAsync());

        var notices = await server.AskAsync("GET", "notices/api/notifications", credential: friend);
        Assert.Single(notices, notice => (string?)notice["notificationType"] == "NonCharacterTagOnVideo");
    }

    [Fact]
    public async Task Only_the_first_shares_of_a_day_bring_coins()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var key = ((string)(await server.AskAsync("GET", "videos/video/1/sharing-info", credential: token))["SharedPlayerUrl"]!)
            .Split("/v_")[1];

        for (var i = 0; i < 8; i++) await server.AskAsync("POST", $"videos/video/share/{key}", credential: token);

        Assert.Equal(50, (int)(await server.AskAsync("GET", "client/api/me/balance", credential: token))["SoftCurrencyAmount"]!);
        Assert.Equal(1, (long)(await server.AskAsync("GET", $"videos/video/watch/{key}", credential: token))["VideoId"]!);
    }
}
