/*
 * Checks that data written by an earlier release, or under an earlier sample world, survives the
 * start of this one. Most tests unpack a stored database, some add rows to it by SQL, and hand it
 * to a TestServer, which upgrades it while starting; requests then show what users would see.
 * Others start with a fresh world, change the content or the database, and restart or run an
 * upgrade step by hand. To alter the sample world, CopyWorld comes first, then Change or
 * ChangePictures, and then the start with the copy as content folder.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using System.Net;
using LocalServer.World;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json.Linq;

namespace LocalServer.Tests;

/// <summary>
/// A data folder that the first release wrote. There "sunny" has renamed a sound, dropped a favourite and deleted a video; "newbie"
/// has registered, liked a video and saved a character and a draft.
/// </summary>
public sealed class UpgradeTests : IDisposable
{
    /// <summary>
    /// This character and the draft below belong to "newbie" in the stored database.
    /// </summary>
    private const long CHARACTER = 1000126;
    private const long DRAFT = 1000127;
    /// <summary>
    /// The wardrobe still has this item, so it must stay on the character when an unknown one is
    /// dropped.
    /// </summary>
    private const long WORN_ITEM = 5208;

    /// <summary>
    /// Each test gets its own folder, which serves as changed content, as a data folder or as a
    /// place to prepare a database.
    /// </summary>
    private readonly string _content = Directory.CreateTempSubdirectory("changed-world").FullName;

    /// <summary>
    /// Links in the folder are removed as links, so the shipped files behind them stay.
    /// </summary>
    public void Dispose() => Directory.Delete(_content, recursive: true);

    [Fact]
    public async Task What_users_did_outlasts_new_tables_and_a_new_sample_world()
    {
        CopyWorld();
        // The new sample person takes a nickname that a registered user already has. The user
        // keeps it, and the sample person comes out as "newbie2".
        Change("people/people", people => people.Add(JObject.Parse("""{"Id": 900, "Nickname": "newbie", "Bio": "Sample", "GenderId": 1}""")));
        Change("people/people", people => people.Single(person => (long)person["Id"]! == 7)["Bio"] = "Rewritten");
        Change("people/videos", videos => videos[0]["Description"] = "Retold");
        // Two members are listed for the crew, but the check below expects only one to be counted
        // after the upgrade.
        Change("people/crews", crews => crews.Add(JObject.Parse(
            """{"Id": 900, "Name": "Latecomers", "LanguageId": 1, "Members": [{"PersonId": 900, "Role": 1}, {"PersonId": 2, "Role": 4}]}""")));

        await using var server = await TestServer.StartAsync(settings => settings.ContentFolder = _content, ReadFixture());
        var (sunny, newbie) = (await server.SignInSampleUserAsync(), await server.SignInAsAsync("newbie"));
        var video = await Get("videos/video/1", newbie);

        Assert.Equal("robin", (string)(await Get("client/api/me", await server.SignInAsAsync("robin")))["Nickname"]!);
        Assert.Equal("Here since version one.", (await Get("client/api/me", newbie))["Bio"]);
        Assert.Equal(500, (await Get("client/api/me/balance", newbie))["SoftCurrencyAmount"]);
        Assert.Single(await Get("client/api/level/drafts?skip=0&take=9", newbie));
        Assert.Equal("My kettle", (await Get("client/api/assets/usersound/1", sunny))["Name"]);
        Assert.False((bool)(await Get("client/api/assets/song/1", sunny))["IsFavorite"]!);
        Assert.Equal(HttpStatusCode.NotFound, await server.StatusOfAsync("GET", "videos/video/5", credential: sunny));
        Assert.Equal(("Retold", true), ((string)video["Description"]!, (bool)video["LikedByCurrentUser"]!));
        Assert.Equal("Rewritten", (await Get("client/api/group/7", sunny))["Bio"]);
        Assert.Equal("newbie2", (await Get("client/api/group/900", sunny))["NickName"]);
        Assert.Equal([1027, 1033, 1039], (await Get("client/api/character/stars?takeNext=9&universeId=2", newbie)).Select(star => (long)star["Id"]!));
        Assert.Equal(8, (await Get("client/api/group/27", sunny))["CreatorScoreBadge"]);
        Assert.Equal(1, (await Get("client/api/crew/900", sunny))["MembersCount"]);

        Task<JToken> Get(string path, string token) => server.AskAsync("GET", path, credential: token);
    }

    /// <summary>
    /// Opens the database directly, without a server, as its constructor is what must throw. The
    /// message has to name the data folder.
    /// </summary>
    [Fact]
    public void A_world_that_a_later_release_wrote_is_refused()
    {
        // SQLite keeps the user version at byte 60 of the file's header, as four bytes with the
        // highest first. Writing 900 there makes the file look newer than this release.
        const int versionInHeader = 60;
        var database = ReadFixture();
        BinaryPrimitives.WriteInt32BigEndian(database.AsSpan(versionInHeader), 900);
        File.WriteAllBytes(Path.Combine(_content, "server.db"), database);

        var failure = Assert.Throws<InvalidDataException>(() => new Storage.Database(new ServerSettings { DataFolder = _content }));

        Assert.Contains(_content, failure.Message);
    }

    [Fact]
    public async Task A_character_stays_when_something_that_it_wears_has_left_the_wardrobe()
    {
        await using var server = await TestServer.StartAsync(database: ReadFixture());
        // The character is saved through the store, which lets it wear 987654, an item that the
        // wardrobe does not have. Reading it must leave that item out and not fail.
        await server.ChangeAsync<Characters.CharacterStore>(characters =>
        {
            var character = characters.Get(CHARACTER);
            character.WardrobeIds = [WORN_ITEM, 987654];
            characters.Save(character);
        });

        var read = await server.AskAsync("GET", $"client/api/character/{CHARACTER}", credential: await server.SignInAsAsync("newbie"));

        Assert.Equal([WORN_ITEM], read["Wardrobes"]!.Select(item => (long)item["Id"]!));
    }

    [Fact]
    public async Task An_outfit_that_was_for_nobody_is_for_the_character_who_wears_it()
    {
        const int pebble = 4;
        // The character gets gender 4 and wears 5401 and 11101; the outfit names no gender and
        // holds 5401 and 11102. They share only one item, yet the outfit must end up listed for
        // gender 4 and not for 2. The second insert takes its owner from the row that the first
        // one made, so their order matters.
        var older = ReadFixture(with:
            """
            insert into characters (id, data)
                select 1900001, json_set(data, '$.Id', 1900001, '$.GenderId', 4, '$.WardrobeIds', json('[5401, 11101]'))
                from characters where id = 1000126;
            insert into outfits (id, data) select 1900002, json_object(
                'Id', 1900002, 'OwnerId', owner, 'SaveMethod', 0, 'GenderIds', json('[]'), 'WardrobeIds', json('[5401, 11102]'))
                from characters where id = 1900001;
            """);

        await using var server = await TestServer.StartAsync(database: older);
        var token = await server.SignInAsAsync("newbie");

        Assert.Equal([1900002], await ListFor(pebble));
        Assert.DoesNotContain(1900002, await ListFor(gender: 2));

        async Task<IEnumerable<long>> ListFor(int gender) =>
            (await server.AskAsync("GET", $"client/api/outfit?take=9&skip=0&genderId={gender}", credential: token))
                .Select(outfit => (long)outfit["Id"]!);
    }

    /// <summary>
    /// Two of the four items are exchanged and the order is kept: 7102 becomes 7402 and 8204
    /// becomes 8404, while 5401 and 11102 stay.
    /// </summary>
    [Fact]
    public async Task A_pebble_wears_what_its_wardrobe_has_by_now()
    {
        var older = ReadFixture(with:
            $"""
            update characters set data = json_set(data, '$.GenderId', 4, '$.WardrobeIds', json('[5401, 7102, 8204, 11102]'))
                where id = {CHARACTER};
            """);

        await using var server = await TestServer.StartAsync(database: older);
        var read = await server.AskAsync("GET", $"client/api/character/{CHARACTER}", credential: await server.SignInAsAsync("newbie"));

        Assert.Equal([5401, 7402, 8404, 11102], read["Wardrobes"]!.Select(item => (long)item["Id"]!));
    }

    [Fact]
    public async Task New_pictures_of_the_sample_world_reach_its_drafts_and_take_no_template_its_new_name()
    {
        await using var server = await TestServer.StartAsync();
        await server.AskAsync("PUT", "client/api/template/119", new { Name = "Renamed" }, await server.SignInSampleUserAsync());
        CopyWorld();
        ChangePictures("Event");
        // RestartAsync uses this same settings object and the same data folder, so the old
        // database now meets the changed world.
        server.Settings.ContentFolder = _content;

        await server.RestartAsync();
        var token = await server.SignInSampleUserAsync();
        var drafts = await server.AskAsync("GET", "client/api/level/drafts?skip=0&take=1", credential: token);
        // The version comes from the draft itself and is then used to fetch the picture, so the
        // draft must name one that the server can deliver after the change.
        var picture = drafts.SelectToken("[0].FirstEventFiles[0].Version");

        Assert.Equal(HttpStatusCode.OK, await server.StatusOfAsync("GET", $"files/api/cdn/event/1/thumbnail/128x128/{picture}"));
        Assert.Equal("Renamed", (await server.AskAsync("GET", "client/api/template/119", credential: token))["Title"]);
    }

    [Fact]
    public async Task A_new_star_of_the_sample_world_leaves_users_their_codes()
    {
        await using var server = await TestServer.StartAsync();
        await server.AskAsync("POST", "client/api/invitation-code/my/Comet", credential: await server.SignInSampleUserAsync());
        CopyWorld();
        // The newcomer's nickname differs from the user's code only in its capital letter. The
        // user's code must win.
        Change("people/people", people => people.Add(JObject.Parse(
            """{"Id": 900, "Nickname": "comet", "GenderId": 1, "IsStarCreator": true}""")));
        server.Settings.ContentFolder = _content;

        await server.RestartAsync();
        var own = await server.AskAsync("GET", "client/api/invitation-code/my", credential: await server.SignInSampleUserAsync());

        Assert.Equal("Comet", own["Code"]);
    }

    [Fact]
    public async Task Videos_that_were_deleted_before_give_back_their_scenes_and_take_their_templates_with_them()
    {
        // Builds what an earlier deletion left: a deleted video with its clip, a template
        // generated from it, and its level no longer marked as a draft. After the start the level
        // must be a draft again and the template gone.
        var older = ReadFixture(with:
            $"""
            insert into videos (id, data, is_deleted) select 1000001, json_object(
                'Id', 1000001, 'OwnerId', owner, 'LevelId', id, 'Access', 0, 'IsMessage', json('false'), 'ShareKey', 'key',
                'GeneratedTemplateId', 1000002, 'ClipFile', 'clip'), true
                from levels where id = {DRAFT};
            insert into files values ('clip', 'Video', 1000001, 'blob', 0);
            insert into templates (id, data) select 1000002, json_object(
                'Id', 1000002, 'Title', 'Left over', 'LevelId', id, 'CreatorId', owner, 'OriginalVideoId', 1000001)
                from levels where id = {DRAFT};
            update levels set is_draft = false where id = {DRAFT};
            """);

        await using var server = await TestServer.StartAsync(database: older);
        var newbie = await server.SignInAsAsync("newbie");
        var drafts = await server.AskAsync("GET", "client/api/level/drafts?skip=0&take=9", credential: newbie);
        var templates = await server.AskAsync("GET", "client/api/template?top=100", credential: newbie);

        Assert.Equal(DRAFT, Assert.Single(drafts)["Id"]);
        Assert.DoesNotContain(templates, template => (string?)template["Title"] == "Left over");

        // The clip goes through work in the background, not at the start. Ten minutes pass in
        // steps of one, each with a run of the worker.
        await server.LiveAsync(TimeSpan.FromMinutes(10));
        Assert.Equal(HttpStatusCode.NotFound, await server.StatusOfAsync("GET", "open/media/clip"));
    }

    [Fact]
    public async Task Levels_and_clothes_that_used_to_get_lost_are_given_back()
    {
        await using var server = await TestServer.StartAsync();
        // The server is already running on this file. Without pooling the connection really closes
        // at the end of the block, so no handle keeps the file open.
        using (var database = new SqliteConnection($"Data Source={Path.Combine(server.DataFolder, "server.db")};Pooling=False"))
        {
            database.Open();
            // Puts the sample user, person 2, back into a state with losses: lower progress, a
            // premium pass that was paid for but has no purchase, and a character wearing two
            // items that are not among the purchases.
            Run(
                """
                update progress set data = json_set(data, '$.Xp', 48, '$.CreatorScore', 9, '$.LikesThisSeason', 4) where id = 2;
                insert into rewarded_likes select min(id), 7 from videos where owner = 2;
                insert into bookings values (2, 'premium pass 0', 0, -30, 0);
                delete from purchases where person = 2;
                update characters set data = json_set(data, '$.WardrobeIds', json('[11230, 5204]')) where id = 1002;
                """);
            // The upgrade step is read from the server's own assembly, so the test runs the very
            // SQL that the server carries.
            using var step = new StreamReader(typeof(Storage.Database).Assembly.GetManifestResourceStream("014-kept-levels.sql")!);
            Run(await step.ReadToEndAsync());

            void Run(string sql)
            {
                using var command = database.CreateCommand();
                command.CommandText = sql;
                command.ExecuteNonQuery();
            }
        }

        var sunny = await server.SignInSampleUserAsync();
        var mine = (await server.AskAsync("GET", "client/api/me", credential: sunny))["LevelingProgress"]!;
        var owned = await server.AskAsync("GET", "client/api/me/PurchasedAssetsInfo", credential: sunny);

        // Experience rises from 48 to 50, the creator score from 9 to 10 and the likes from 4 to
        // 5, and the pass counts again. Of the two worn items only 11230 becomes owned; 5204 does
        // not.
        Assert.Equal((50, 10, 5, true),
            ((int)mine["Xp"]!["Xp"]!, (int)mine["CreatorScore"]!, (int)mine["LikesReceivedThisSeason"]!, (bool)mine["IsPremium"]!));
        Assert.Contains(11230, owned["Wardrobes"]!.Select(id => (long)id));
        Assert.DoesNotContain(5204, owned["Wardrobes"]!.Select(id => (long)id));
    }

    /// <summary>
    /// Unpacks into a new array at each call, so a test may overwrite bytes without touching what
    /// others read.
    /// </summary>
    private static byte[] ReadFixture()
    {
        var path = Path.Combine(AppContext.BaseDirectory, "Fixtures", "server-version-2.db.gz");
        using var packed = new GZipStream(File.OpenRead(path), CompressionMode.Decompress);
        using var bytes = new MemoryStream();
        packed.CopyTo(bytes);
        return bytes.ToArray();
    }

    /// <param name="with">What else has happened there, as SQL.</param>
    private byte[] ReadFixture(string with)
    {
        var path = Path.Combine(_content, "older.db");
        File.WriteAllBytes(path, ReadFixture());
        using (var database = new SqliteConnection($"Data Source={path};Pooling=False"))
        {
            database.Open();
            using var command = database.CreateCommand();
            command.CommandText = with + "pragma journal_mode = delete;";
            command.ExecuteNonQuery();
        }

        return File.ReadAllBytes(path);
    }

    /// <summary>
    /// Only the JSON tables are copied, because Change writes to them. The large folders are links
    /// to the shipped ones, so nothing may be written through them.
    /// </summary>
    private void CopyWorld()
    {
        var shipped = new WorldFolder(new ServerSettings()).Path;
        foreach (var folder in new[] { "files", "texts", "storage" })
            Directory.CreateSymbolicLink(Path.Combine(_content, folder), Path.Combine(shipped, folder));
        foreach (var table in Directory.GetFiles(Path.Combine(shipped, "world"), "*.json", SearchOption.AllDirectories))
        {
            // The path relative to the shipped folder keeps the "world" part, so the copy ends up
            // where Change looks for it.
            var copy = Path.Combine(_content, Path.GetRelativePath(shipped, table));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(table, copy);
        }
    }

    /// <summary>
    /// Gives every file of one kind new content while the shipped files stay as they are. CopyWorld
    /// must have run, as "files" has to be a link here.
    /// </summary>
    private void ChangePictures(string kind)
    {
        var files = Path.Combine(_content, "files");
        // The target must be read before the link is deleted, since nothing else here would tell
        // where it led.
        var shipped = Directory.ResolveLinkTarget(files, returnFinalTarget: true)!.FullName;
        Directory.Delete(files);
        Directory.CreateDirectory(files);
        // The other kinds are linked one by one, so that only the changed kind takes real copies.
        foreach (var folder in Directory.GetDirectories(shipped).Where(folder => Path.GetFileName(folder) != kind))
            Directory.CreateSymbolicLink(Path.Combine(files, Path.GetFileName(folder)), folder);
        foreach (var picture in Directory.GetFiles(Path.Combine(shipped, kind), "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(files, Path.GetRelativePath(shipped, picture));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(picture, copy);
            // The added bytes change the length and content of the file but leave the picture data
            // before them alone.
            File.AppendAllText(copy, "changed");
        }
    }

    /// <summary>
    /// The table is named by its path below "world" without the ending: "people/crews" stands for
    /// world/people/crews.json. The file must hold a JSON array, which is changed in memory and
    /// written back whole.
    /// </summary>
    private void Change(string table, Action<JArray> change)
    {
        var path = Path.Combine(_content, "world", table + ".json");
        var records = JArray.Parse(File.ReadAllText(path));
        change(records);
        File.WriteAllText(path, records.ToString());
    }
}
