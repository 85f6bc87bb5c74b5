/*
 * Plays the first minutes of the game against a running server and checks that the answers fit
 * together. Each test starts its own TestServer, gets a token for the sample user or for a fresh
 * account, and reads typed models over HTTP with it. Most checks follow references: an id or file
 * version found in one answer has to be present in another list or be downloadable. Accounts and
 * settings are not shared between tests, and await using stops the server at the end of each.
 */
using System.Net;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;
using Ravura.Services.UserProfile;

namespace LocalServer.Tests;

public class FirstStartTests
{
    [Fact]
    public async Task The_sample_user_finds_a_living_world()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();

        var pack = await server.ReadAsync<MetadataStartPack>("client/api/start-pack/metadata", token);
        var own = await server.ReadAsync<DefaultUserAssets>("client/api/start-pack/default-user-assets", token);
        var me = await server.ReadAsync<MyProfile>("client/api/me", token);
        var feed = await server.ReadAsync<List<Video>>("videos/video/fyp?&$takeNext=10", token);
        // Skipping 20 and taking 20 asks for the second page, so the full count below needs at
        // least 40 friends.
        var friends = await server.ReadAsync<List<Profile>>("client/api/group/2/friends?take=20&skip=20", token);

        Assert.Equal(37, pack.CameraCategories.Sum(category => category.CameraAnimationTemplates.Count));
        // The order is compared as well as the content, so sorting by id would fail here.
        Assert.Equal([1L, 3L, 2L], pack.WardrobeCategoryTypes.Select(type => type.Id));
        Assert.All(own.MainCharacterIds, id => Assert.Contains(own.UserCharacters, character => character.Id == id));
        Assert.Equal(("sunny", 1500), (me.Nickname, me.UserBalance.SoftCurrencyAmount));
        // The comparison is strict, because equal bounds would leave a level with no span to make
        // progress in.
        Assert.True(me.LevelingProgress.Xp.NextLevel.Xp > me.LevelingProgress.Xp.CurrentLevel.Xp);
        Assert.Equal(10, feed.Count);
        Assert.All(feed, video => Assert.NotEmpty(video.Owner.MainCharacterFiles));
        Assert.Equal(20, friends.Count);
        Assert.All(friends, friend => Assert.True(friend is { YouFollowUser: true, UserFollowsYou: true }));
    }

    [Fact]
    public async Task Missing_files_keep_nobody_out()
    {
        // The default settings are used only to find the folder with the shipped content; the
        // server itself gets the temporary one.
        var (content, shipped) = (Directory.CreateTempSubdirectory("without-files"), new WorldFolder(new ServerSettings()).Path);
        // Only these two folders are linked in, so whatever else the shipped content holds is
        // absent for this server. Creating the links may need extra rights on Windows.
        foreach (var folder in new[] { "world", "texts" })
            Directory.CreateSymbolicLink(Path.Combine(content.FullName, folder), Path.Combine(shipped, folder));
        await using var server = await TestServer.StartAsync(settings => settings.ContentFolder = content.FullName);

        var feed = await server.ReadAsync<List<Video>>("videos/video/fyp?&$takeNext=10", await server.SignInSampleUserAsync());

        Assert.Equal(10, feed.Count);
        // A recursive delete removes the symbolic links themselves and does not go into their
        // targets, so the shipped folders stay.
        content.Delete(recursive: true);
    }

    [Fact]
    public async Task What_is_fetched_ahead_comes_at_once_and_is_small()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();

        var pack = await server.ReadAsync<PreFetchPack>("client/api/start-pack/pre-fetch", token);
        // The keys are the type names as they stand in the download address, since the pack's
        // property names differ from them.
        var bundles = new Dictionary<string, List<PreFetchEntityInfo>>
        {
            ["BodyAnimation"] = pack.BodyAnimations, ["SetLocationBundle"] = pack.SetLocationBundles, ["UmaBundle"] = pack.UmaBundles,
        };
        // Single also demands that an entity has exactly one file; none or two would throw here.
        var paths = bundles.SelectMany(kind => kind.Value.Select(entity =>
            $"files/api/Cdn/{kind.Key}/{entity.Id}/MainFile/Android/{entity.Files.Single().Version}")).ToArray();
        // At least 50 downloads run at the same time. With fewer paths the index wraps round: with
        // 20 paths, request 20 fetches path 0 again. An empty pack fails too, because the
        // remainder by zero throws.
        var sizes = await Task.WhenAll(Enumerable.Range(0, Math.Max(50, paths.Length)).Select(async i =>
        {
            using var answer = await server.SendAsync("GET", paths[i % paths.Length]);
            Assert.Equal(HttpStatusCode.OK, answer.StatusCode);
            return (await answer.Content.ReadAsByteArrayAsync()).Length;
        }));

        // WhenAll returns the sizes in the order of the requests, so the first paths.Length
        // entries count each path once and leave the repeats out. The sum has to stay within 10
        // million bytes.
        Assert.InRange(sizes.Take(paths.Length).Sum(), 1, 10_000_000);
    }

    [Fact]
    public async Task What_moves_is_shown_moving()
    {
        await using var server = await TestServer.StartAsync();
        var ravura = await server.OpenClientOfSampleUserAsync();
        var token = await server.SignInSampleUserAsync();

        var move = await server.ReadAsync<BodyAnimationInfo>("client/api/assets/BodyAnimation/171", token);
        var place = await server.ReadAsync<SetLocationFullInfo>("client/api/assets/SetLocation/1", token);

        // The cast is part of the check: the moving thumbnail has to arrive as raw bytes, while
        // the one of the place below arrives as a texture.
        var dance = (byte[])(await ravura.GetThumbnailAsync(move, Resolution._256x256)).Object;
        // Both GIF formats, GIF87a and GIF89a, begin with these four bytes.
        Assert.Equal("GIF8"u8, dance.AsSpan(0, 4));
        // A size that is not kept is stood in for by the largest one.
        Assert.Equal(256, ((Engine.Texture)(await ravura.GetThumbnailAsync(place, Resolution._1600x900)).Object).Width);
    }

    [Fact]
    public async Task A_new_user_can_begin_at_once()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();

        var own = await server.ReadAsync<DefaultUserAssets>("client/api/start-pack/default-user-assets", token);
        var styles = await server.ReadAsync<List<CharacterInfo>>(
            "client/api/character/style?takeNext=50&takePrevious=0&universeId=1&filter=", token);
        await server.AskAsync("PUT", "client/api/me", new { isOnboardingCompleted = true, universeId = 0 }, token);
        // The initial balance is asked for twice on purpose. The last assertion compares the
        // user's balance with one grant, so a second payment would double the amount and fail.
        await server.AskAsync("POST", "client/api/me/balance/initial", credential: token);
        await server.AskAsync("POST", "client/api/me/balance/initial", credential: token);
        var me = await server.ReadAsync<MyProfile>("client/api/me", token);

        // A new account has no main character yet, which is why the list of styles to choose from
        // has to be filled.
        Assert.Null(own.MainCharacterId);
        Assert.Equal(12, styles.Count);
        Assert.All(styles, style => Assert.Contains(style.Files, file => file.Resolution == Resolution._512x512));
        Assert.True(me is { IsOnboardingCompleted: true, HasUpdatedCredentials: false, InitialAccountBalance.IsAdded: true });
        Assert.Equal(me.InitialAccountBalance.SoftCurrency, me.UserBalance.SoftCurrencyAmount);
    }

    /// <summary>
    /// Each path returns a level together with the records it refers to by id. The test walks
    /// through the events and looks up those ids in the lists of the same answer, because a client
    /// could not show an event whose records are missing.
    /// </summary>
    [Theory]
    [InlineData("client/api/Level/video-message")]
    [InlineData("client/api/Template/1/level")]
    [InlineData("client/api/Template/4/level")]
    [InlineData("client/api/Template/7/level")]
    public async Task A_level_brings_every_record_that_it_names(string path)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();

        var data = await server.ReadAsync<LevelFullData>(path, token);

        foreach (var e in data.Level.Event)
        {
            // The spawn position is searched within the event's own location; a position that
            // exists only in another location does not count.
            Assert.Contains(data.SetLocations, place => place.Id == e.SetLocationController.SetLocationId
                && place.CharacterSpawnPosition.Any(position => position.Id == e.CharacterSpawnPositionId));
            Assert.All(e.CharacterController, actor =>
            {
                Assert.Contains(data.Characters, character => character.Id == actor.CharacterId);
                Assert.Contains(data.BodyAnimations, move => move.Id == actor.BodyAnimation.BodyAnimationId);
                Assert.NotNull(actor.FaceVoice);
            });
            // Music is optional. The pattern matches only when both the controller and its SongId
            // are there, so an event without a song is passed over.
            if (e.MusicController is { SongId: { } song }) Assert.Contains(data.Songs, known => known.Id == song);
            var camera = Assert.Single(e.CameraController.CameraAnimation.Files);
            using var file = await server.SendAsync(
                "GET", $"files/api/Cdn/CameraAnimation/{e.CameraController.CameraAnimation.Id}/MainFile/iOS/{camera.Version}");
            // The animation file is text. Its first line has to split at the bars into 15 fields,
            // that is 14 bars; a carriage return at the line end would stay in the last field and
            // not change the count.
            Assert.Equal(15, (await file.Content.ReadAsStringAsync()).Split('\n')[0].Split('|').Length);
        }
    }

    [Fact]
    public async Task Texts_are_sent_once_for_each_version()
    {
        await using var server = await TestServer.StartAsync();

        using var first = await server.SendAsync("GET", "1.27/client/api/localization/eng");
        var version = Assert.Single(first.Headers.GetValues("x-localization-version"));
        // A plain client is used so that the version header can be sent back. This request also
        // leaves out the 1.27 prefix, so the version has to hold for both forms of the address.
        using var http = new HttpClient();
        http.DefaultRequestHeaders.Add("x-localization-version", version);
        using var second = await http.GetAsync(server.Root + "client/api/localization/eng");

        Assert.StartsWith("key,eng\n", await first.Content.ReadAsStringAsync());
        Assert.Equal(HttpStatusCode.NotModified, second.StatusCode);
        // The answer without a body still has to name the version, and it is the same one.
        Assert.Equal(version, Assert.Single(second.Headers.GetValues("x-localization-version")));
    }

    /// <summary>
    /// The %2F stands for a slash that is decoded only after the address has been split into
    /// segments. Decoded, the first row ends in ../../server.db, and the second in /etc/passwd, a
    /// rooted path, for which Path.Combine would drop the folder before it. Each row has to end as
    /// not found.
    /// </summary>
    [Theory]
    [InlineData("Cdn/Character/1004/Thumbnail/128x128/..%2F..%2Fserver.db")]
    [InlineData("Cdn/Character/1004/MainFile/iOS/%2Fetc%2Fpasswd")]
    [InlineData("Cdn/StorageFile/1/../../server.db")]
    [InlineData("Cdn/StorageFile/1/%2Fetc%2Fpasswd")]
    public async Task No_address_leads_out_of_a_folder(string path)
    {
        await using var server = await TestServer.StartAsync();

        using var answer = await server.SendAsync("GET", "files/api/" + path);

        Assert.Equal(HttpStatusCode.NotFound, answer.StatusCode);
    }
}
