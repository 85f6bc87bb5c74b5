/*
 * Drives levels, characters and outfits through a locally started server and checks what it
 * stores, hands back or refuses. Each test starts its own TestServer and then makes accounts or
 * signs in the sample user. The level tests take the level of template 1, clear its ids with
 * ForgetIds and save it under LEVEL; the reply carries the ids that later calls depend on.
 * UploadedAsync has to run before a save, because the level names its files by upload id, and
 * ReadFileAsync after it, because the address needs the id and version from the reply.
 */
using System.Net;
using Common.ModelsMapping;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;

namespace LocalServer.Tests;

public class MakingTests
{
    /// <summary>
    /// Takes whole levels to be saved, and is the stem of the paths for one draft, its info, its
    /// description, its deletion and the list of drafts.
    /// </summary>
    private const string LEVEL = "client/api/Level";

    /// <summary>
    /// Saves twice: first the template's level with a new photo, voice and camera filter, then the
    /// server's own reply unchanged. The first save has to hand out ids and file versions, the
    /// second has to keep them.
    /// </summary>
    [Fact]
    public async Task A_saved_level_comes_back_whole_and_serves_the_same_bytes()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var level = (await server.ReadAsync<LevelFullData>("client/api/Template/1/level", token)).Level;
        ForgetIds(level);
        var first = level.Event[0];
        // Remembered before saving, so that the version of the template's camera file can be
        // compared with the one in the reply.
        var formerCamera = first.CameraController.CameraAnimation.Files[0];
        first.CameraFilterController = new CameraFilterControllerFullInfo { CameraFilterVariantId = 41, CameraFilterValue = 100 };
        first.SetLocationController.Photo =
            new PhotoFullInfo { Files = [await UploadedAsync(server, token, FileType.MainFile, "a photo"u8.ToArray())] };
        first.CharacterController[0].FaceVoice.VoiceTrack =
            new VoiceTrackFullInfo { Files = [await UploadedAsync(server, token, FileType.MainFile, "a voice"u8.ToArray())] };

        var saved = await server.ReadAsync<LevelFullData>(LEVEL, token, level);
        var savedAgain = await server.ReadAsync<LevelFullData>(LEVEL, token, saved.Level);

        var e = Assert.Single(saved.Level.Event);
        // The request named only variant 41, so the filter's own id, 4, has to be filled in by the
        // server.
        Assert.Equal(4, e.CameraFilterController.CameraFilterId);
        Assert.Equal("a photo", await ReadFileAsync(server, "Photo", e.SetLocationController.Photo));
        Assert.Equal("a voice", await ReadFileAsync(server, "VoiceTrack", e.CharacterController[0].FaceVoice.VoiceTrack));
        var camera = e.CameraController.CameraAnimation;
        // The camera animation went out with id 0, so it has to come back as a record with a file
        // version of its own instead of sharing the template's.
        Assert.NotEqual(formerCamera.Version, camera.Files[0].Version);
        // The file is text with columns parted by bars: 15 columns mean 14 bars in its first line.
        Assert.Equal(15, (await ReadFileAsync(server, "CameraAnimation", camera)).Split('\n')[0].Split('|').Length);
        var ids = new[] { saved.Level.Id, e.Id, camera.Id, e.CameraController.Id, e.SetLocationController.Id,
            e.SetLocationController.Photo.Id, e.CharacterController[0].Id };
        // Ids of different kinds of record are compared in one set, so a level and a photo, for
        // example, may not share a number either. An id below 1,000,000 would mean that a record
        // kept its 0 or a lower id from the template.
        Assert.True(ids.All(id => id >= 1_000_000) && ids.Distinct().Count() == ids.Length);
        // Saving a level that already has its ids edits it in place: neither the event nor the
        // camera file may be made anew.
        Assert.Equal((e.Id, camera.Files[0].Version),
            (savedAgain.Level.Event[0].Id, savedAgain.Level.Event[0].CameraController.CameraAnimation.Files[0].Version));
        Assert.Single(new LevelFullDataToLevelMapper().Map(saved).Event);
    }

    [Fact]
    public async Task A_draft_belongs_to_its_maker()
    {
        await using var server = await TestServer.StartAsync();
        var (maker, other) = (await server.MakeAccountAsync(), await server.MakeAccountAsync());
        var level = (await server.ReadAsync<LevelFullData>("client/api/Template/1/level", maker)).Level;
        ForgetIds(level);
        var id = (await server.ReadAsync<LevelFullData>(LEVEL, maker, level)).Level.Id;
        // Gives the maker's real id to the level that the other account posts below, so that the
        // POST aims at an existing draft and does not make a new one.
        level.Id = id;

        // Reading, overwriting, describing and deleting are each tried with the other account's
        // token, and each has to end in 404.
        foreach (var (method, path, body) in new (string, string, object?)[]
        {
            ("GET", $"{LEVEL}/{id}", null), ("GET", $"{LEVEL}/{id}/info", null), ("POST", LEVEL, level),
            ("POST", $"{LEVEL}/description", new { Id = id, Description = "mine now" }), ("DELETE", $"{LEVEL}/{id}/mark-deleted", null),
        })
        {
            using var answer = await server.SendAsync(method, path, body, other);
            Assert.Equal(HttpStatusCode.NotFound, answer.StatusCode);
        }
        // Still listed for the maker after the other account's DELETE, so that request changed
        // nothing. Only then does the maker delete it.
        Assert.Equal(
            [id], (await server.ReadAsync<List<LevelShortInfo>>($"{LEVEL}/drafts?skip=0&take=21", maker)).Select(draft => draft.Id));
        await server.AskAsync("DELETE", $"{LEVEL}/{id}/mark-deleted", credential: maker);
        // An answer that reads as null counts as an empty list here.
        Assert.Empty(await server.ReadAsync<List<LevelShortInfo>>($"{LEVEL}/drafts?skip=0&take=21", maker) ?? []);
    }

    /// <summary>
    /// Covers a photo removed by a save, removed by a save with the draft deleted afterwards, and a
    /// draft deleted while the server still had the photo in it.
    /// </summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, true)]
    public async Task What_was_taken_out_of_a_draft_can_be_put_back_also_when_the_draft_is_gone(bool isTakenOut, bool isDeleted)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var level = (await server.ReadAsync<LevelFullData>("client/api/Template/1/level", token)).Level;
        ForgetIds(level);
        level.Event[0].SetLocationController.Photo =
            new PhotoFullInfo { Files = [await UploadedAsync(server, token, FileType.MainFile, "a photo"u8.ToArray())] };
        var draft = (await server.ReadAsync<LevelFullData>(LEVEL, token, level)).Level;
        var photo = draft.Event[0].SetLocationController.Photo;

        // Changes only the copy held by the test. The server learns of it in the next line, and
        // only if isTakenOut is set.
        draft.Event[0].SetLocationController.Photo = null;
        if (isTakenOut) await server.ReadAsync<LevelFullData>(LEVEL, token, draft);
        if (isDeleted) await server.AskAsync("DELETE", $"{LEVEL}/{draft.Id}/mark-deleted", credential: token);
        await server.LiveAsync(TimeSpan.FromMinutes(10));
        // The same photo record as before, with its id and file version and no new upload, so the
        // server must still have the file.
        draft.Event[0].SetLocationController.Photo = photo;
        var saved = (await server.ReadAsync<LevelFullData>(LEVEL, token, draft)).Level;

        Assert.Equal("a photo", await ReadFileAsync(server, "Photo", saved.Event[0].SetLocationController.Photo));
        // Exactly one draft may be listed, so putting the photo back must not leave a second copy
        // beside the saved one.
        Assert.Equal(
            [saved.Id], (await server.ReadAsync<List<LevelShortInfo>>($"{LEVEL}/drafts?skip=0&take=21", token)).Select(one => one.Id));
        // A deleted draft comes back under a new id, a living one keeps its own. For (false, true)
        // the ids differ and both sides are true; for (true, false) they match and both are false.
        Assert.Equal(isDeleted, saved.Id != draft.Id);
    }

    [Fact]
    public async Task A_draft_that_was_deleted_or_published_on_another_device_can_still_be_published_or_edited_on_this_one()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var level = (await server.ReadAsync<LevelFullData>("client/api/Template/1/level", token)).Level;
        ForgetIds(level);
        var draft = (await server.ReadAsync<LevelFullData>(LEVEL, token, level)).Level;

        await server.AskAsync("DELETE", $"{LEVEL}/{draft.Id}/mark-deleted", credential: token);
        // Publishes by the id that was marked deleted just before, so the mark must not make the
        // level unknown to publishing.
        await server.PublishAsync(token, new { LevelId = draft.Id });
        draft.Description = "edited on";
        var edited = (await server.ReadAsync<LevelFullData>(LEVEL, token, draft)).Level;

        // The edit was sent under the id of the published level. It must not reach that level, but
        // has to turn up among the drafts under the id in the reply.
        Assert.NotEqual("edited on", (await server.ReadAsync<LevelFullData>($"{LEVEL}/{draft.Id}", token)).Level.Description);
        Assert.Contains(
            edited.Id, (await server.ReadAsync<List<LevelShortInfo>>($"{LEVEL}/drafts?skip=0&take=21", token)).Select(one => one.Id));
    }

    [Fact]
    public async Task A_description_of_as_many_emojis_as_its_field_takes_stays_with_the_draft()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var level = (await server.ReadAsync<LevelFullData>("client/api/Template/1/level", token)).Level;
        ForgetIds(level);
        var draft = (await server.ReadAsync<LevelFullData>(LEVEL, token, level)).Level;
        // Each family is four emojis held together by three joiners: one sign to the eye, but 4 *
        // 2 + 3 = 11 chars in a .NET string. The thousand make 11,000 chars, so a limit counted in
        // chars would be reached far earlier than one counted in visible signs.
        var description = string.Concat(Enumerable.Repeat("👨‍👩‍👧‍👦", 1000));

        await server.AskAsync("POST", $"{LEVEL}/description", new { draft.Id, Description = description }, token);

        Assert.Equal(description, (await server.ReadAsync<LevelFullData>($"{LEVEL}/{draft.Id}", token)).Level.Description);
    }

    [Fact]
    public async Task A_deleted_character_goes_on_acting_in_its_makers_drafts_only()
    {
        await using var server = await TestServer.StartAsync();
        var (maker, other) = (await server.MakeAccountAsync(), await server.MakeAccountAsync());
        var level = (await server.ReadAsync<LevelFullData>("client/api/Template/1/level", maker)).Level;
        ForgetIds(level);
        // Needs an id of its own, as the character is deleted further down while the draft goes on
        // naming it.
        var character = (long)(await server.AskAsync("POST", "client/api/character", new { Name = "Me", GenderId = 1 }, maker))["Id"]!;
        level.Event[0].CharacterController[0].CharacterId = character;
        var draft = (await server.ReadAsync<LevelFullData>(LEVEL, maker, level)).Level;

        await server.AskAsync("DELETE", $"client/api/character/{character}", credential: maker);

        // The draft has to bring the deleted character along in its Characters, and saving it
        // again must neither be refused nor give it a new id.
        Assert.Equal(character, Assert.Single((await server.ReadAsync<LevelFullData>($"{LEVEL}/{draft.Id}", maker)).Characters).Id);
        Assert.Equal(draft.Id, (await server.ReadAsync<LevelFullData>(LEVEL, maker, draft)).Level.Id);
        // Asked for directly, the character is gone for its maker as well; only the draft still
        // delivers it.
        foreach (var viewer in new[] { maker, other })
        {
            using var answer = await server.SendAsync("GET", $"client/api/character/{character}", null, viewer);
            Assert.Equal(HttpStatusCode.NotFound, answer.StatusCode);
        }
    }

    /// <summary>
    /// Each row has one id that exists, 1, and one that does not, 999. The second and third rows
    /// send the same level and look for different parts of the same answer. The text is compared
    /// with the raw body, so the spacing of the JSON counts.
    /// </summary>
    [Theory]
    [InlineData("Inaccessible", 999L, 1L)]
    [InlineData("SongNotAvailable", 1L, 999L)]
    [InlineData("\"Clips\":[1]", 1L, 999L)]
    public async Task A_level_that_uses_what_is_gone_is_refused(string text, long place, long song)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var level = (await server.ReadAsync<LevelFullData>("client/api/Template/1/level", token)).Level;
        ForgetIds(level);
        level.Event[0].SetLocationController.SetLocationId = place;
        level.Event[0].MusicController.SongId = song;

        using var answer = await server.SendAsync("POST", LEVEL, level, token);

        Assert.Equal(HttpStatusCode.BadRequest, answer.StatusCode);
        Assert.Contains(text, await answer.Content.ReadAsStringAsync());
    }

    [Fact]
    public async Task An_outfit_is_for_whoever_wears_it_whatever_its_items_were_made_for()
    {
        const int pebble = 4;
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        var items = new[] { 5401, 11201 };

        // Saved first without an Id, which makes the outfit. The next call names that Id and
        // changes only the SaveMethod, and the list asked for with Manual then has to hold this
        // one outfit.
        var worn = await server.ReadAsync<OutfitFullInfo>(
            "client/api/Outfit", token, new { SaveMethod = 1, WardrobeIds = items, GenderId = pebble });
        await server.ReadAsync<OutfitFullInfo>("client/api/Outfit", token, new { worn.Id, SaveMethod = 0, WardrobeIds = items });
        var favourites = await server.AskAsync("GET", $"client/api/Outfit?take=9&skip=0&saveMethod=Manual&genderId={pebble}", credential: token);

        // The outfit is filed under the GenderId that was sent, 4, and under no other, whichever
        // items it holds.
        Assert.Equal([pebble], worn.GenderWardrobes.Keys);
        Assert.Equal([worn.Id], favourites.Select(outfit => (long)outfit["Id"]!));
    }

    [Fact]
    public async Task Clothes_are_paid_for_once_when_an_outfit_is_saved()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        // 150 coins and 12 gems.
        var outfit = new { SaveMethod = 1, Files = Array.Empty<object>(), WardrobeIds = new[] { 10203, 10202 } };

        // Has to come before the initial balance is fetched: the account cannot pay yet, so the
        // save must fail and, as the next line checks, leave no item owned.
        using var poor = await server.SendAsync("POST", "client/api/Outfit", outfit, token);
        var stillNothing = await server.AskAsync("GET", "client/api/me/PurchasedAssetsInfo", credential: token);
        await server.AskAsync("POST", "client/api/me/balance/initial", credential: token);
        var saved = await server.ReadAsync<OutfitFullInfo>("client/api/Outfit", token, outfit);
        // The same items again, now owned: this save must succeed without a second payment.
        await server.ReadAsync<OutfitFullInfo>("client/api/Outfit", token, outfit);
        var balance = await server.AskAsync("GET", "client/api/me/balance", credential: token);

        Assert.Equal(HttpStatusCode.BadRequest, poor.StatusCode);
        Assert.Empty(stillNothing["Wardrobes"]!);
        Assert.Equal(["outfit_f_pyjamas_v1_v1", "outfit_f_astronaut_v1_v1"], saved.Wardrobes.Select(item => item.UmaBundle.Name));
        // One payment leaves 500 - 150 = 350 coins and 20 - 12 = 8 gems. A second could not be met
        // from 8 gems.
        Assert.Equal((350, 8), ((int)balance["SoftCurrencyAmount"]!, (int)balance["HardCurrencyAmount"]!));
        Assert.Equal(2, (int)(await server.AskAsync("POST", "client/api/assets/wardrobe/my/info", new { GenderId = 2 },
            token))["WardrobesCount"]!);
    }

    /// <summary>
    /// Turns a level read from the server into one to be saved as new, by setting the ids of the
    /// level, its events and their camera animations to 0. Other ids stay as they were read. Each
    /// event must have a camera controller with an animation, or this throws.
    /// </summary>
    private static void ForgetIds(LevelFullInfo level)
    {
        level.Id = 0;
        foreach (var e in level.Event)
        {
            e.Id = 0;
            e.CameraController.CameraAnimation.Id = 0;
        }
    }

    /// <summary>
    /// Uploads the bytes first and hands back a file that names them by upload id only; saving the
    /// level turns that into a stored file. The inner braces set a member of the Source that
    /// FileInfo already has, they do not make a new one.
    /// </summary>
    private static async Task<FileInfo> UploadedAsync(TestServer server, string token, FileType type, byte[] bytes) =>
        new(type) { Source = { UploadId = await server.UploadAsync(token, bytes) } };

    /// <summary>
    /// Fetches the single file of a saved record as text, without a credential. The kind has to
    /// match the record, as it is part of the address beside the id and version, and more or fewer
    /// files than one fail the test.
    /// </summary>
    private static async Task<string> ReadFileAsync(TestServer server, string kind, IFilesAttachedEntity record)
    {
        var file = Assert.Single(record.Files);
        using var answer = await server.SendAsync("GET", $"files/api/Cdn/{kind}/{record.Id}/MainFile/iOS/{file.Version}");
        return await answer.Content.ReadAsStringAsync();
    }
}
