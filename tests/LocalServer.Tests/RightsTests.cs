/*
 * Checks over HTTP who may see, change, reuse or pass on what belongs to an account, and what
 * stays of it after it is hidden or deleted. xUnit builds a new instance for each case, so
 * InitializeAsync starts a server and signs in two sample users before a test body runs, and
 * DisposeAsync ends that server afterwards. Tests usually let one user publish or create
 * something, change its state, and then compare the status or JSON that another user gets. The
 * order of requests is part of what is tested, because reading, saving or sending a thing can
 * itself open it to somebody. Small helpers at the end make sounds and friends and shorten GET and
 * DELETE requests.
 */
using System.Net;
using Common.ModelsMapping;
using Engine.Device;
using Extensions;
using LocalServer.Economy;
using Newtonsoft.Json.Linq;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.VideoServer;

namespace LocalServer.Tests;

public sealed class RightsTests : IAsyncLifetime
{
    /// <summary>
    /// Set in InitializeAsync, which xUnit awaits before the test method; the null is never seen by
    /// a test body.
    /// </summary>
    private TestServer _server = null!;
    /// <summary>
    /// Credentials of the two sample users, not their ids. In paths and bodies the account behind
    /// this one appears as group 2 and robin's as group 3.
    /// </summary>
    private string _sunny = "";
    private string _robin = "";

    public async Task InitializeAsync()
    {
        // The server has to run first, since both sign-ins are requests to it.
        _server = await TestServer.StartAsync();
        (_sunny, _robin) = (await _server.SignInSampleUserAsync(), await _server.SignInAsAsync("robin"));
    }

    public async Task DisposeAsync() => await _server.DisposeAsync();

    /// <summary>
    /// Everything is made as sunny and then tried with robin's credential. The requests run one
    /// after another against the same server, and the first one that is not refused ends the test
    /// with its method and path.
    /// </summary>
    [Fact]
    public async Task Nobody_changes_what_belongs_to_somebody_else()
    {
        var video = await _server.PublishAsync(_sunny, new { CreateTemplate = true, CreateTemplateWithName = "Mine" });
        // A hidden video serves as the source for robin's attempt to make a template from a video
        // that isn't his.
        var hidden = await _server.PublishAsync(_sunny, new { IsPublic = false });
        // Read as the owner, because the ids of the scene and the generated template come with the
        // video's details and not with the answer to publishing.
        var known = await Get($"videos/video/{video}", _sunny);
        var (level, template) = ((long)known["LevelId"]!, (long)known["GeneratedTemplateId"]!);
        // The complete scene as its owner gets it. Robin sends it back unchanged, so its content
        // gives no other reason for a refusal than whose scene it is.
        var whole = (await _server.ReadAsync<LevelFullData>($"client/api/level/{level}", _sunny)).Level;
        // The answer to creating a chat is the bare id, so the whole token is cast, while the
        // message below comes as an object with an Id.
        var chat = (long)await _server.AskAsync("POST", "chats/api/chat", new { GroupIds = new[] { 3 } }, _sunny);
        var message = (await _server.AskAsync("POST", $"chats/api/chat/{chat}/message", new { Text = "Mine" }, _sunny))["Id"];
        var entity = (long)(await _server.AskAsync("POST", "manager/api/Level", new { LanguageId = 1 }, _sunny))["id"]!;
        // Stores the progress of account 2 under id 3, so that robin isn't refused merely for
        // having got less far than sunny.
        await _server.ChangeAsync<ProgressBook>(book => book.Save(WithId(book.Of(2), 3)));

        // Each row is a request that would change something of sunny's or of a crew; null stands
        // for a request without a body. Character 1002 and outfit 401 are sample data that the
        // other tests also treat as sunny's.
        foreach (var (method, path, body) in new (string, string, object?)[]
        {
            ("DELETE", $"chats/api/chat/{chat}/message/{message}", null),
            ("DELETE", $"videos/video/{video}", null),
            ("POST", $"videos/video/{video}/access", new { Access = 3 }),
            ("POST", $"videos/style-transformation/{video}", new { StyleId = 1 }),
            ("POST", "videos/template/my", new { VideoId = hidden, TemplateName = "Taken" }),
            ("PUT", $"client/api/template/{template}", new { Name = "Taken" }),
            ("POST", "client/api/level", whole),
            ("POST", "client/api/level/description", new { Id = level, Description = "Taken" }),
            ("POST", "client/api/level/events/thumbnails", new JObject { [$"{whole.Event.First().Id}"] = new JArray() }),
            ("DELETE", $"client/api/level/{level}/mark-deleted", null),
            ("POST", "client/api/character", new { Id = 1002, Name = "Taken" }),
            ("POST", "client/api/character/files", new { Id = 1002, Files = new JArray() }),
            ("DELETE", "client/api/character/1002", null),
            ("PATCH", "client/api/me", new { MainCharacterId = 1002 }),
            ("POST", "client/api/outfit", new { Id = 401, WardrobeIds = new JArray() }),
            ("PUT", "client/api/crew/4", new { Name = "Taken" }),
            ("POST", "client/api/crew/4/message-of-day", "Taken"),
            ("PUT", "videos/video/upload/any", new { LevelId = level }),
            ("PATCH", "manager/api/Level", new { Id = entity, LanguageId = 2 }),
            ("DELETE", $"manager/api/Level/{entity}", null),
        })
        {
            // Both refusals count, as some endpoints deny that the thing exists and others deny
            // the right to it. A BadRequest fails the test, so a malformed body can't pass for a
            // refusal.
            var status = await _server.StatusOfAsync(method, path, body, _robin);
            Assert.True(status is HttpStatusCode.NotFound or HttpStatusCode.Forbidden, $"{method} {path} answered {status}");
        }

        // Changes the object it is given and returns that same object, which lets the id be set
        // inside the single expression above.
        static Progress WithId(Progress progress, long id)
        {
            progress.Id = id;
            return progress;
        }
    }

    /// <summary>
    /// Publishing with CreateTemplate already makes the template, so asking for another from the
    /// same video must fail, and deleting the video must take the template out of the lists.
    /// </summary>
    [Fact]
    public async Task A_video_has_one_template_which_goes_with_it()
    {
        var video = await _server.PublishAsync(_sunny, new { CreateTemplate = true, CreateTemplateWithName = "Mine" });
        // Only the status is kept here; it is compared at the end, after the video has been
        // deleted.
        var second = await _server.StatusOfAsync("POST", "videos/template/my", new { VideoId = video, TemplateName = "Again" }, _sunny);
        var known = await Get($"videos/video/{video}", _sunny);
        Assert.True((bool)known.SelectToken("TemplateFromVideo.AllowFeature")!, "the way to the template is closed");

        // The scene of a published video can't be deleted the way a draft is, not even by its
        // owner: the answer is NotFound, and the video has to be deleted instead.
        var asDraft = await _server.StatusOfAsync("DELETE", $"client/api/level/{known["LevelId"]}/mark-deleted", null, _sunny);
        // The list is read before and after the deletion, so the title's absence afterwards is
        // shown to come from the deletion.
        var templatesBefore = await Get("client/api/template?top=100", _robin);
        await Delete($"videos/video/{video}", _sunny);
        var templates = await Get("client/api/template?top=100", _robin);

        Assert.Equal(HttpStatusCode.BadRequest, second);
        Assert.Equal(HttpStatusCode.NotFound, asDraft);
        Assert.Contains(templatesBefore, template => (string?)template["Title"] == "Mine");
        // An empty list would satisfy the next check without proving anything.
        Assert.NotEmpty(templates);
        Assert.DoesNotContain(templates, template => (string?)template["Title"] == "Mine");
    }

    /// <summary>
    /// Covers several ways of keeping something back: a hidden video's hashtag, a scene closed to
    /// remixes, an outfit not yet shown and a character that is not shared. For each, robin must
    /// neither get it nor, where it applies, save it in a scene of his own.
    /// </summary>
    [Fact]
    public async Task What_its_maker_keeps_back_is_not_handed_out()
    {
        await _server.PublishAsync(_sunny, new { IsPublic = false, Description = "#mysecret" });
        // The inner call publishes as sunny and the outer one reads as robin: he may watch this
        // video, yet must not get its scene.
        var video = await Get($"videos/video/{await _server.PublishAsync(_sunny, new { AllowRemix = false })}", _robin);
        // From here on sunny's characters are closed to others, which is why 1002 is refused below
        // while another test, without this step, lets robin read it.
        await _server.AskAsync("PATCH", "client/api/me", new { CharacterAccess = 0 }, _sunny);
        var level = (await _server.ReadAsync<LevelFullData>("client/api/Template/1/level", _robin)).Level;
        // With id 0 the scene is saved as a new one of robin's. The object stays at 0 on this
        // side, so each POST below is again a new scene.
        level.Id = 0;
        var actor = level.Event.First().CharacterController.First();
        // Robin's own character is the counterpart to 1002 in the last request, to show that the
        // answer is filtered and not refused as a whole.
        var own = (long)(await Get("client/api/character/my?takeNext=1", _robin))[0]!["Id"]!;

        Assert.Empty(await Get("videos/hashtag/all?name=mysecret&skip=0&take=5", _robin));
        // Publishes the same scene a second time, now as a message and without naming AllowRemix.
        // This must not undo the refusal from the first publication, so the next read is still
        // Forbidden.
        await _server.PublishAsync(_sunny, new { LevelId = (long)video["LevelId"]!, PublishTypeId = 2 });
        Assert.Equal(HttpStatusCode.Forbidden, await _server.StatusOfAsync("GET", $"client/api/level/{video["LevelId"]}", null, _robin));
        Assert.Equal(HttpStatusCode.NotFound, await _server.StatusOfAsync("GET", "client/api/outfit/401", null, _robin));
        // An id that can't be read can't be smuggled in by saving it in a scene either.
        actor.OutfitId = 401;
        Assert.Equal(HttpStatusCode.NotFound, await _server.StatusOfAsync("POST", "client/api/level", level, _robin));
        actor.OutfitId = 417; // worn in a video
        Assert.Equal(HttpStatusCode.OK, await _server.StatusOfAsync("POST", "client/api/level", level, _robin));
        // The outfit stays at 417, which was just accepted, so the refusal that follows can come
        // only from the character.
        actor.CharacterId = 1002;
        Assert.Equal(HttpStatusCode.Forbidden, await _server.StatusOfAsync("POST", "client/api/level", level, _robin));
        // Asking for several characters doesn't fail over one that is closed: of the two ids, 1002
        // is left out and robin's own comes back.
        var cast = await _server.AskAsync("POST", "client/api/character/characters", new { Ids = new[] { 1002, own } }, _robin);
        Assert.Equal([own], cast.Select(character => (long)character["Id"]!));
    }

    /// <summary>
    /// Follows one character through a hidden video, a public one, its deletion and a reworked
    /// scene. What robin was once shown stays usable to him, but a character put into the scene
    /// later doesn't gain from that.
    /// </summary>
    [Fact]
    public async Task A_character_and_its_outfit_are_known_to_others_once_a_video_shows_them()
    {
        var twin = (long)(await _server.AskAsync("POST", "client/api/character", new { Name = "Twin", GenderId = 1 }, _sunny))["Id"]!;
        var level = (await _server.ReadAsync<LevelFullData>("client/api/Template/1/level", _robin)).Level;
        level.Id = 0;
        // Robin's scene with the new character is prepared now and sent twice: refused before the
        // character was shown, accepted after.
        level.Event.First().CharacterController.First().CharacterId = twin;

        // Sample character 1002 is readable from the start, so the NotFound for the new one comes
        // from its not having been shown yet.
        Assert.Equal(HttpStatusCode.OK, await _server.StatusOfAsync("GET", "client/api/character/1002", null, _robin));
        Assert.Equal(HttpStatusCode.NotFound, await Read());
        Assert.Equal(HttpStatusCode.NotFound, await _server.StatusOfAsync("POST", "client/api/level", level, _robin));

        // A hidden video shows the character to nobody else, hence both reads stay NotFound.
        await _server.PublishAsync(_sunny, new { IsPublic = false }, ShowTwin);
        Assert.Equal(HttpStatusCode.NotFound, await Read());
        Assert.Equal(HttpStatusCode.NotFound, await ReadOutfit());

        // The same change without IsPublic = false makes a public video, and this alone turns both
        // answers to OK.
        var video = await _server.PublishAsync(_sunny, change: ShowTwin);
        var scene = (long)(await Get($"videos/video/{video}", _sunny))["LevelId"]!;
        Assert.Equal(HttpStatusCode.OK, await Read());
        Assert.Equal(HttpStatusCode.OK, await ReadOutfit());

        // Has to be read while the video is up, since the video is deleted before this remix is
        // first saved. Id 0 makes it a new scene, and RemixedFromLevelId names the one it came
        // from.
        var remix = (await _server.ReadAsync<LevelFullData>($"client/api/level/{scene}", _robin)).Level;
        (remix.Id, remix.RemixedFromLevelId) = (0, scene);

        // Whoever is making a remix can still save it.
        await Delete($"videos/video/{video}", _sunny);
        // This scene is no remix and still may hold the character, because the character was
        // public once.
        Assert.Equal(HttpStatusCode.OK, await _server.StatusOfAsync("POST", "client/api/level", level, _robin));

        // The scene is a draft again, and whom it gets now was never shown.
        var draft = (await _server.ReadAsync<LevelFullData>($"client/api/level/{scene}", _sunny)).Level;
        // A second character with the same name and gender but another id, so access can't hang on
        // anything except the id.
        var newTwin = (long)(await _server.AskAsync("POST", "client/api/character", new { Name = "Twin", GenderId = 1 }, _sunny))["Id"]!;
        draft.Event.First().CharacterController.First().CharacterId = newTwin;
        await _server.AskAsync("POST", "client/api/level", draft, _sunny);
        // The draft names this character now, but nobody was shown the draft in this state.
        // Robin's earlier access to the scene must not reach it, while the first character stays
        // open to him.
        Assert.Equal(HttpStatusCode.NotFound, await _server.StatusOfAsync("GET", $"client/api/character/{newTwin}", null, _robin));
        Assert.Equal(HttpStatusCode.OK, await Read());
        Assert.Equal(HttpStatusCode.OK, await _server.StatusOfAsync("POST", "client/api/level", remix, _robin));
        // Shows that naming a scene as the source of a remix doesn't admit whatever that scene
        // holds at present: the same remix was accepted a moment ago with the first character.
        remix.Event.First().CharacterController.First().CharacterId = newTwin;
        Assert.Equal(HttpStatusCode.NotFound, await _server.StatusOfAsync("POST", "client/api/level", remix, _robin));

        // Neither somebody who never saw it nor who has the remix learns of him once he is shown to fewer people.
        await _server.PublishAsync(_sunny, new { LevelId = scene, IsPublic = false });
        // A fresh account stands for those who never saw the scene, robin for those who hold a
        // remix of it.
        foreach (var other in new[] { await _server.MakeAccountAsync(), _robin })
            Assert.Equal(HttpStatusCode.NotFound, await _server.StatusOfAsync("GET", $"client/api/character/{newTwin}", null, other));

        // Passed to PublishAsync, which hands it the scene to alter before that is published. It
        // puts both the character and outfit 401 on the first actor, so one video opens the two
        // together.
        void ShowTwin(LevelFullInfo mine)
        {
            var actor = mine.Event.First().CharacterController.First();
            (actor.CharacterId, actor.OutfitId) = (twin, 401);
        }

        // Sends a new request at each call, so the results at different points of the test show
        // how access has changed in between.
        Task<HttpStatusCode> Read() => _server.StatusOfAsync("GET", $"client/api/character/{twin}", null, _robin);
        Task<HttpStatusCode> ReadOutfit() => _server.StatusOfAsync("GET", "client/api/outfit/401", null, _robin);
    }

    /// <summary>
    /// The text completes the sentence in the method's name and also selects what the friend does.
    /// A new case needs its own arm in the switch below, or it will run the blocking one.
    /// </summary>
    [Theory]
    [InlineData("has chosen another one")]
    [InlineData("has deleted it")]
    [InlineData("has deleted the account")]
    [InlineData("shares it no more")]
    [InlineData("has blocked the user")]
    public async Task A_video_begun_with_a_friends_character_can_be_finished_though_he(string since)
    {
        var friend = await MakeFriendOfRobinAsync();
        // The character gets a picture so that the end of the test can check that its file
        // outlived the cleaning too.
        var picture = new { File = "MainFile", Source = new { UploadId = await _server.UploadAsync(friend, "a picture"u8.ToArray()) } };
        var character = await _server.AskAsync("POST", "client/api/character", new { GenderId = 1, Files = new[] { picture } }, friend);
        // The answer isn't used, but the request matters: with it robin, still a friend, has taken
        // the character up before anything changes.
        await Get($"client/api/character/{character["Id"]}", _robin);
        var scene = (await _server.ReadAsync<LevelFullData>("client/api/Template/1/level", _robin)).Level;
        scene.Id = 0;
        // The scene exists only on this side for now and is first saved after the friend's step,
        // which is the moment under test.
        scene.Event.First().CharacterController.First().CharacterId = (long)character["Id"]!;

        // Only the chosen arm sends its request. The last arm stands for the blocking case, where
        // 3 is robin's group.
        await (since switch
        {
            "has chosen another one" => _server.AskAsync("PATCH", "client/api/me", new { MainCharacterId = await MakeCharacter() }, friend),
            "has deleted it" => Delete($"client/api/character/{character["Id"]}", friend),
            "has deleted the account" => Delete("client/api/me", friend),
            "shares it no more" => _server.AskAsync("PATCH", "client/api/me", new { CharacterAccess = CharacterAccess.Private }, friend),
            _ => _server.AskAsync("POST", "client/api/group/block/3", credential: friend),
        });

        // The third argument is sent as the body, so this saves the scene; the server's answer
        // carries its new id.
        var saved = await _server.ReadAsync<LevelFullData>("client/api/level", _robin, scene);
        var opened = await _server.ReadAsync<LevelFullData>($"client/api/level/{saved.Level.Id}", _robin);
        await _server.PublishAsync(_robin, new { LevelId = saved.Level.Id });
        // Time passes only after the scene was opened and published. The picture is asked for
        // afterwards, so a cleaning that forgot characters still in use would make that request
        // fail.
        await _server.LiveAsync(TimeSpan.FromMinutes(3)); // with the cleaning of what nobody needs

        // The opened scene must bring the friend's character with it, as robin may no longer be
        // able to ask for it by itself.
        var actor = Assert.Single(opened.Characters);
        Assert.Equal((long)character["Id"]!, actor.Id);
        Assert.Equal(HttpStatusCode.OK, await _server.StatusOfAsync("GET", $"open/media/{actor.Files[0].Version}"));
        // The rest concerns the three cases where the character or account was deleted or the
        // sharing ended. There robin's saved video goes on, but the character is closed to any new
        // beginning.
        if (since is "has chosen another one" or "has blocked the user") return;

        // Nobody begins with it any more.
        Assert.NotEqual(HttpStatusCode.OK, await _server.StatusOfAsync("GET", $"client/api/character/{actor.Id}", null, _robin));
        scene.Id = 0;
        // Sunny never took the character up, so she is refused the very scene that robin could
        // save.
        Assert.NotEqual(HttpStatusCode.OK, await _server.StatusOfAsync("POST", "client/api/level", scene, _sunny));

        // Called inside its arm of the switch, so the second character is made in that one case
        // only.
        async Task<long> MakeCharacter() =>
            (long)(await _server.AskAsync("POST", "client/api/character", new { Name = "Ash", GenderId = 1 }, friend))["Id"]!;
    }

    /// <summary>
    /// The friend sets no access on the character, so this checks what applies by default: open to
    /// robin, who is a friend, and NotFound for a fresh account.
    /// </summary>
    [Fact]
    public async Task Only_friends_take_somebodys_character_into_their_videos()
    {
        var friend = await MakeFriendOfRobinAsync();
        var character = await _server.AskAsync("POST", "client/api/character", new { GenderId = 1 }, friend);

        Assert.Equal(HttpStatusCode.OK, await Take(_robin));
        Assert.Equal(HttpStatusCode.NotFound, await Take(await _server.MakeAccountAsync()));

        Task<HttpStatusCode> Take(string token) => _server.StatusOfAsync("GET", $"client/api/character/{character["Id"]}", null, token);
    }

    /// <summary>
    /// Robin reads the scene while it is public and saves his remix after it became private. What
    /// he has read before decides, not what the request contains.
    /// </summary>
    [Fact]
    public async Task A_remix_can_be_saved_though_its_original_was_hidden_meanwhile()
    {
        var sound = await MakeSoundAsync();
        // Puts both an outfit and a sound of sunny's into the video, so that saving the remix
        // later depends on keeping access to each of them.
        var video = await _server.PublishAsync(_sunny, change: mine =>
        {
            mine.Event.First().CharacterController.First().OutfitId = 401;
            mine.Event.First().MusicController = Play(sound);
        });
        // Both reads must come before the video is made private; they are robin's beginning of the
        // remix.
        var original = (long)(await Get($"videos/video/{video}", _robin))["LevelId"]!;
        var remix = (await _server.ReadAsync<LevelFullData>($"client/api/level/{original}", _robin)).Level;
        (remix.Id, remix.RemixedFromLevelId) = (0, original);

        await _server.AskAsync("POST", $"videos/video/{video}/access", new { Access = VideoAccess.Private }, _sunny);

        var stranger = await _server.MakeAccountAsync();
        // The stranger sends exactly the same body and gets NotFound, so neither the id of the
        // original nor the content of the scene opens anything.
        Assert.Equal(HttpStatusCode.NotFound, await _server.StatusOfAsync("POST", "client/api/level", remix, stranger));
        Assert.Equal(HttpStatusCode.OK, await _server.StatusOfAsync("POST", "client/api/level", remix, _robin));
    }

    /// <summary>
    /// Deleting the video closes the sound to robin and empties his favourites, yet the scene he
    /// had begun can be saved, and this saving opens the sound to him again.
    /// </summary>
    [Fact]
    public async Task A_voice_goes_with_its_video_but_whoever_has_begun_with_it_can_finish()
    {
        var sound = await MakeSoundAsync();
        var video = await _server.PublishAsync(_sunny, change: mine => mine.Event.First().MusicController = Play(sound));
        // Starts from a sample template instead of the video's scene, so the right to the sound
        // can't come from being a remix.
        var begun = (await _server.ReadAsync<LevelFullData>("client/api/Template/1/level", _robin)).Level;
        (begun.Id, begun.Event.First().MusicController) = (0, Play(sound));
        // Puts the sound among robin's favourites, so that the empty list after the deletion
        // proves it was taken out.
        await _server.AskAsync("POST", $"client/api/assets/favorite-sound/{sound}/{(int)SoundType.UserSound}", credential: _robin);

        await Delete($"videos/video/{video}", _sunny);

        // Must be asked before robin saves his scene. The same request is answered with OK
        // afterwards, since a scene of his own then uses the sound.
        Assert.Equal(HttpStatusCode.NotFound, await _server.StatusOfAsync("GET", $"client/api/assets/usersound/{sound}", null, _robin));
        Assert.Empty(await Get("client/api/assets/favorite-sound?take=9&skip=0", _robin));
        Assert.Equal(HttpStatusCode.OK, await _server.StatusOfAsync("POST", "client/api/level", begun, _robin));
        Assert.Equal(HttpStatusCode.OK, await _server.StatusOfAsync("GET", $"client/api/assets/usersound/{sound}", null, _robin));
        // The deletion of the video took nothing from the sound's owner.
        Assert.Equal(HttpStatusCode.OK, await _server.StatusOfAsync("GET", $"client/api/assets/usersound/{sound}", null, _sunny));
    }

    /// <summary>
    /// A permission once used holds for the remix already begun, even if the same scene is
    /// published anew with remixing forbidden.
    /// </summary>
    [Fact]
    public async Task A_remix_can_be_published_though_its_original_came_back_without_allowing_any()
    {
        var video = await _server.PublishAsync(_sunny);
        var original = (long)(await Get($"videos/video/{video}", _robin))["LevelId"]!;
        // Fetched only for its effect: robin has opened the scene for a remix while that was
        // allowed.
        await Get($"client/api/level/{original}", _robin);

        await Delete($"videos/video/{video}", _sunny);
        await _server.PublishAsync(_sunny, new { LevelId = original, AllowRemix = false });

        await _server.PublishAsync(_robin, change: mine => mine.RemixedFromLevelId = original);
        // Being able to finish is not a permission to open: a new read of the scene is refused
        // although the remix was just published.
        Assert.Equal(HttpStatusCode.Forbidden, await _server.StatusOfAsync("GET", $"client/api/level/{original}", null, _robin));
    }

    /// <summary>
    /// Runs the same checks after hiding the video and after deleting it. They differ in what the
    /// owner still sees: a hidden video's template stays in her own list, a deleted one's does not.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_template_is_closed_to_others_while_its_video_is_hidden_and_gone_when_that_is_deleted(bool isDeleted)
    {
        var stranger = await _server.MakeAccountAsync();
        var twin = (long)(await _server.AskAsync("POST", "client/api/character", new { Name = "Twin", GenderId = 1 }, _sunny))["Id"]!;
        var sound = await MakeSoundAsync();
        // The scene holds a character, an outfit and a sound of sunny's, so robin's later save
        // needs access to all three as well as to the template.
        var id = await _server.PublishAsync(_sunny, new { CreateTemplate = true, CreateTemplateWithName = "Mine" }, mine =>
        {
            var actor = mine.Event.First().CharacterController.First();
            (actor.CharacterId, actor.OutfitId) = (twin, 401);
            mine.Event.First().MusicController = Play(sound);
        });
        var video = await Get($"videos/video/{id}", _sunny);
        var template = video["GeneratedTemplateId"];
        // Robin opens the template's scene before it closes; the stranger never does, and this is
        // the only difference between them later.
        var begun = (await _server.ReadAsync<LevelFullData>($"client/api/template/{template}/level", _robin)).Level;
        begun.Id = 0;
        // Empties the file lists of the events and camera animations, so the scene that is sent
        // carries no trace of where it was taken from. The chained assignment gives both
        // properties the same empty list.
        foreach (var e in begun.Event) e.Files = e.CameraController.CameraAnimation.Files = [];
        // Shows that the template was open to the stranger at first, so the refusals below result
        // from the step that follows.
        Assert.Equal(HttpStatusCode.OK, await _server.StatusOfAsync("GET", $"client/api/template/{template}", null, stranger));

        if (isDeleted) await Delete($"videos/video/{id}", _sunny);
        else await _server.AskAsync("POST", $"videos/video/{id}/access", new { Access = VideoAccess.ForFriends }, _sunny);

        // The template, its scene and the video's scene must close together. The path stands in
        // both tuples only so that a failure names it.
        foreach (var path in new[] { $"template/{template}", $"template/{template}/level", $"level/{video["LevelId"]}" })
            Assert.Equal((path, HttpStatusCode.NotFound), (path, await _server.StatusOfAsync("GET", $"client/api/{path}", null, stranger)));
        // For a hidden video the expected pair is (false, true), for a deleted one (false, false).
        Assert.Equal((false, !isDeleted), (await IsListed(stranger), await IsListed(_sunny)));

        // Whoever has begun with it keeps what they began, and can't be told from others by anything that they send.
        if (!isDeleted) Assert.Equal(HttpStatusCode.NotFound, await _server.StatusOfAsync("POST", "client/api/level", begun, stranger));
        Assert.Equal(HttpStatusCode.OK, await _server.StatusOfAsync("POST", "client/api/level", begun, _robin));

        // Looks for the title, which is the one given when the video was published.
        async Task<bool> IsListed(string forWhom) =>
            (await Get("client/api/template?top=100", forWhom)).Any(listed => (string?)listed["Title"] == "Mine");
    }

    /// <summary>
    /// Three checks share one chat: a video sent after robin left stays closed to him, a deleted
    /// message doesn't live on in a reply to it, and somebody who has blocked a user isn't drawn
    /// into a chat by that user.
    /// </summary>
    [Fact]
    public async Task Chats_show_nothing_to_who_has_left_and_nothing_of_what_was_deleted()
    {
        var chat = $"chats/api/chat/{await _server.AskAsync("POST", "chats/api/chat", new { GroupIds = new[] { 3, 4 } }, _sunny)}";
        // Robin's DELETE takes himself out of the chat and doesn't end it: sunny goes on writing
        // there below.
        await Delete(chat, _robin);
        // Hidden, so that being sent the video in a chat would be robin's only way to it.
        var video = await _server.PublishAsync(_sunny, new { IsPublic = false });
        await _server.AskAsync("POST", $"{chat}/message", new { VideoId = video }, _sunny);
        var regretted = (await _server.AskAsync("POST", $"{chat}/message", new { Text = "Regretted" }, _sunny))["Id"];
        // The reply is sent while the message still exists; after the deletion it is the place
        // where the old text could remain.
        await _server.AskAsync("POST", $"{chat}/message", new { Text = "Oops", ReplyToMessageId = regretted }, _sunny);
        await Delete($"{chat}/message/{regretted}", _sunny);

        Assert.Equal(HttpStatusCode.NotFound, await _server.StatusOfAsync("GET", $"videos/video/{video}", null, _robin));
        // Searches the whole answer as text, so the word is found even if it is nested inside the
        // reply.
        Assert.DoesNotContain("Regretted", (await Get($"{chat}/message?takeOlder=9", _sunny)).ToString());

        await _server.AskAsync("POST", "client/api/group/block/3", credential: _sunny);
        // Robin asks for 2 and 4, but sunny has just blocked him: the chat is made without her and
        // holds 3, robin himself, and 4. The ids are sorted because their order doesn't matter
        // here.
        var withoutBlocker = await _server.AskAsync("POST", "chats/api/chat", new { GroupIds = new[] { 2, 4 } }, _robin);
        Assert.Equal([3, 4], (await Get($"chats/api/chat/{withoutBlocker}", _robin))["Members"]!.Select(member => (long)member["Id"]!).Order());
    }

    /// <summary>
    /// After the deletion the old credential, the stream, the profile and the chat must all fail,
    /// each with its own request.
    /// </summary>
    [Fact]
    public async Task A_deleted_account_neither_acts_nor_plays_nor_is_found()
    {
        // The stream's location is noted beforehand, as a viewer would have it, to check that an
        // old one stops working too.
        var stream = (string)(await Get($"videos/video/{await _server.PublishAsync(_sunny)}", _robin))["RedirectUrl"]!;
        // Nobody but the two is in this chat, so after the deletion robin has no one left to write
        // to, and his message gets NotFound.
        var chat = await _server.AskAsync("POST", "chats/api/chat", new { GroupIds = new[] { 2 } }, _robin);
        await _server.AskAsync("POST", "client/api/invitation-code/my/deleted2", credential: _robin);

        await Delete("client/api/me", _sunny);

        // Unauthorized and not NotFound: video 1 isn't the matter, the credential itself has
        // ended.
        Assert.Equal(HttpStatusCode.Unauthorized, await _server.StatusOfAsync("POST", "videos/video/1/like", null, _sunny));
        Assert.Equal(HttpStatusCode.NotFound, await _server.StatusOfAsync("GET", stream));
        Assert.Equal(HttpStatusCode.NotFound, await _server.StatusOfAsync("GET", "client/api/group/2", null, _robin));
        Assert.Equal(
            HttpStatusCode.NotFound, await _server.StatusOfAsync("POST", $"chats/api/chat/{chat}/message", new { Text = "Hi" }, _robin));
    }

    /// <summary>
    /// Sunny claims the reward only after the invited account is gone, so it can't depend on that
    /// account being found. The 3 at the end of the path is robin's id.
    /// </summary>
    [Fact]
    public async Task The_coins_for_bringing_somebody_stay_when_they_have_left_again()
    {
        var invitation = (await Get("client/api/invitation-code/my", _sunny))["InvitationGuid"];
        await _server.AskAsync("POST", $"client/api/invitation-code/usage/{invitation}", credential: _robin);

        await Delete("client/api/me", _robin);

        Assert.Equal(HttpStatusCode.OK, await _server.StatusOfAsync("POST", "client/api/gamification/reward/inviter/3", null, _sunny));
    }

    /// <summary>
    /// What stays listed after a deletion must not give the id of the deleted account, here 2.
    /// Entries that name no maker at all yield nothing to the path and are passed over.
    /// </summary>
    [Fact]
    public async Task Nobody_is_named_as_the_maker_of_what_a_deleted_account_leaves()
    {
        await Delete("client/api/me", _sunny);

        var templates = await Get("client/api/template?top=100", _robin);
        var videos = await Get("videos/video/new?&$takeNext=100", _robin);

        Assert.DoesNotContain(templates.SelectTokens("[*].Creator.Id"), id => (long)id == 2);
        Assert.DoesNotContain(videos.SelectTokens("[*].OriginalCreator.Id"), id => (long)id == 2);
    }

    /// <summary>
    /// Being signed in is not enough to set a new password; a proof by the current one is needed.
    /// The change then ends the account's other logins but keeps the one that made it.
    /// </summary>
    [Fact]
    public async Task A_token_alone_changes_no_password_and_a_new_password_ends_other_logins()
    {
        // A second login of the same sample account, with a credential of its own.
        var otherDevice = await _server.SignInSampleUserAsync();
        await _server.AskAsync("POST", "auth/account/verifyparentemail", new { ParentEmail = "thief@mail.com" }, otherDevice);
        var parent = new { ParentEmail = "thief@mail.com", VerificationCode = _server.CodeFor("thief@mail.com") };
        // The code for the parent's address was got without the password. Offered as the proof for
        // a new password, it must be refused.
        var stolen = (await _server.AskAsync("POST", "auth/account/assignparentemail", parent, otherDevice))["NewEmailCode"];
        Assert.Equal(HttpStatusCode.BadRequest, await ChangePassword(stolen, otherDevice));

        // Proves the account by its current password; the token in the answer is what the change
        // accepts.
        var proof = await _server.AskAsync(
            "POST", "auth/api/credential/verify/user", new { Type = "Password", Password = "sunny-side-up" }, _sunny);
        Assert.Equal(HttpStatusCode.OK, await ChangePassword(proof["VerificationToken"], _sunny));

        Assert.Equal(HttpStatusCode.Unauthorized, await _server.StatusOfAsync("GET", "client/api/me", null, otherDevice));
        Assert.Equal(HttpStatusCode.OK, await _server.StatusOfAsync("GET", "client/api/me", null, _sunny));

        // Takes a nullable token because it comes straight out of a JSON answer; the two calls
        // differ just in that token and in the login that sends it.
        Task<HttpStatusCode> ChangePassword(JToken? token, string credential) => _server.StatusOfAsync(
            "PUT", "auth/api/credential", new { Type = "Password", Password = "another-one", VerificationToken = token }, credential);
    }

    /// <summary>
    /// An address can be added without proving the account first, but it can't serve as a proof
    /// until it has been there for a while.
    /// </summary>
    [Fact]
    public async Task An_address_that_was_added_with_a_token_alone_proves_nothing_yet()
    {
        const string email = "thief@mail.com";
        var owner = await _server.SignInSampleUserAsync();
        // The password is proved in another login of the same account. The address is then added
        // from a login that has proved nothing, so this also shows that a proof doesn't carry over
        // between logins.
        await _server.AskAsync("POST", "auth/api/credential/verify/user", new { Type = "Password", Password = "sunny-side-up" }, owner);
        await _server.AskAsync("POST", "auth/api/verify-email", new { Email = email });
        var addition = new { Type = "Email", Email = email, VerificationCode = _server.CodeFor(email) };
        await _server.AskAsync("POST", "auth/api/credential", addition, _sunny);
        Assert.False(await Proves());

        // Nothing but the clock changes between the two attempts. Eight days are enough; the test
        // doesn't fix where exactly the wait ends.
        _server.Clock.Move(TimeSpan.FromDays(8));
        Assert.True(await Proves());

        // Asks for a new code at each call, so the attempt after eight days doesn't lean on a code
        // from before. The refusal comes back as IsSuccessful in the answer.
        async Task<bool> Proves()
        {
            await _server.AskAsync("POST", "auth/api/verify-email", new { Email = email });
            var request = new { Type = "Email", VerificationCode = _server.CodeFor(email) };
            return (bool)(await _server.AskAsync("POST", "auth/api/credential/verify/user", request, _sunny))["IsSuccessful"]!;
        }
    }

    /// <summary>
    /// Sends the right account id each time it links or signs in, so the identity token alone
    /// decides whether that succeeds.
    /// </summary>
    [Fact]
    public async Task Only_who_holds_the_token_of_a_google_account_signs_in_with_it_and_proves_himself()
    {
        var account = new GoogleAccount("sunny@google.com", "a secret of sunny's device");
        Assert.Equal(HttpStatusCode.BadRequest, await Link("guessed"));
        Assert.Equal(HttpStatusCode.OK, await Link(account.IdToken));

        Assert.Equal(HttpStatusCode.BadRequest, await SignIn("guessed"));
        Assert.Equal(HttpStatusCode.OK, await SignIn(account.IdToken));
        Assert.False(await Proves("guessed"));
        // The account was linked without a proof by password, so it has to wait like an added
        // address before it can prove anything.
        _server.Clock.Move(TimeSpan.FromDays(8));
        Assert.True(await Proves(account.IdToken));

        Task<HttpStatusCode> Link(string token) =>
            _server.StatusOfAsync(
                "POST", "auth/api/credential", new { Type = "GoogleId", IdentityToken = token, GoogleId = account.Id }, _sunny);

        // Signs in with the client's credential and not with a user's, since nobody is signed in
        // yet at this point.
        Task<HttpStatusCode> SignIn(string token) => _server.StatusOfAsync(
            "POST", "auth/account/loginwithgoogle", new { IdentityToken = token, GoogleId = account.Id }, _server.ClientCredential);

        async Task<bool> Proves(string token)
        {
            var request = new { Type = "GoogleId", IdentityToken = token };
            return (bool)(await _server.AskAsync("POST", "auth/api/credential/verify/user", request, _sunny))["IsSuccessful"]!;
        }
    }

    /// <summary>
    /// The counterpart to the address added with a token alone: here the same login proves the
    /// password first, so the address counts without any waiting.
    /// </summary>
    [Fact]
    public async Task A_method_that_is_added_again_after_a_proof_proves_at_once()
    {
        const string email = "sunny@mail.com";
        await AddEmail();
        var proof = await _server.AskAsync(
            "POST", "auth/api/credential/verify/user", new { Type = "Password", Password = "sunny-side-up" }, _sunny);
        // Gives the token but no address, which takes the address off the account so that it can
        // be added again.
        await _server.AskAsync(
            "PUT", "auth/api/credential", new { Type = "Email", VerificationToken = proof["VerificationToken"] }, _sunny);
        // The second adding follows the proof in the same login, and that is what makes the
        // difference; the first one came before it.
        await AddEmail();

        // Asked without IsNew, as the address belongs to the account by now.
        await _server.AskAsync("POST", "auth/api/credential/verify", new { Email = email }, _sunny);
        var request = new { Type = "Email", VerificationCode = _server.CodeFor(email) };
        // The clock has not been moved, so the success can't come from the waiting time having
        // passed.
        Assert.True((bool)(await _server.AskAsync("POST", "auth/api/credential/verify/user", request, _sunny))["IsSuccessful"]!);

        async Task AddEmail()
        {
            await _server.AskAsync("POST", "auth/api/credential/verify", new { Email = email, IsNew = true }, _sunny);
            await _server.AskAsync(
                "POST", "auth/api/credential", new { Type = "Email", Email = email, VerificationCode = _server.CodeFor(email) }, _sunny);
        }
    }

    /// <summary>
    /// Sends the identical form twice: the first use consumes the code, so the second gets
    /// BadRequest and not another login.
    /// </summary>
    [Fact]
    public async Task A_code_signs_in_once()
    {
        const string email = "robin@example.com";
        await _server.AskAsync("POST", "auth/api/verify-email", new { Email = email });
        (string, string)[] form = [("grant_type", "email_auth_token"), ("email", email), ("verification_token", _server.CodeFor(email))];

        using var first = await _server.SignInAsync(form);
        using var second = await _server.SignInAsync(form);

        Assert.Equal((HttpStatusCode.OK, HttpStatusCode.BadRequest), (first.StatusCode, second.StatusCode));
    }

    /// <summary>
    /// The stranger must get NotFound for each request and never Forbidden, so the answers don't
    /// tell him that the chat exists.
    /// </summary>
    [Fact]
    public async Task Who_is_not_in_a_chat_neither_reads_nor_changes_it()
    {
        var stranger = await _server.MakeAccountAsync();
        var chat = (long)await _server.AskAsync("POST", "chats/api/chat", new { GroupIds = new[] { 3, 4 } }, _sunny);
        var message = (await _server.AskAsync("POST", $"chats/api/chat/{chat}/message", new { Text = "Between us" }, _sunny))["Id"];

        // Covers reading, writing, liking, renaming and leaving; with the invitation the stranger
        // tries to bring himself in by his own id.
        foreach (var (method, path, body) in new (string, string, object?)[]
        {
            ("GET", $"{chat}", null), ("GET", $"{chat}/message?takeOlder=9", null), ("GET", $"{chat}/reports?skip=0&take=9", null),
            ("POST", $"{chat}/message", new { Text = "Hi" }), ("POST", $"{chat}/message/{message}/like", null),
            ("POST", "invites", new { ChatId = chat, GroupIds = new[] { _server.OwnerOf(stranger) } }),
            ("PUT", $"{chat}", new { Title = "Taken" }), ("DELETE", $"{chat}", null),
        })
        {
            var status = await _server.StatusOfAsync(method, $"chats/api/chat/{path}", body, stranger);
            Assert.Equal((path, HttpStatusCode.NotFound), (path, status));
        }

        // Robin's view confirms that the refused requests had no effect: there is still one
        // message, and the members are the three from the beginning.
        Assert.Equal("Between us", Assert.Single(await Get($"chats/api/chat/{chat}/message?takeOlder=9", _robin))["Text"]);
        Assert.Equal(3, (await Get($"chats/api/chat/{chat}", _robin))["Members"]!.Count());
    }

    /// <summary>
    /// Being sent a hidden video opens it to robin, but his sending it on opens it to nobody. This
    /// differs from a video message, which may be passed on.
    /// </summary>
    [Fact]
    public async Task Who_passes_a_hidden_video_on_opens_it_to_nobody()
    {
        var stranger = await _server.MakeAccountAsync();
        var video = await _server.PublishAsync(_sunny, new { IsPublic = false });
        await _server.AskAsync("POST", "chats/api/chat/message", new { GroupIds = new[] { 3 }, VideoId = video }, _sunny);

        // The stranger makes the chat and so is surely in it when robin sends the video there.
        var chat = await _server.AskAsync("POST", "chats/api/chat", new { GroupIds = new[] { 3, 4 } }, stranger);
        await _server.AskAsync("POST", $"chats/api/chat/{chat}/message", new { VideoId = video }, _robin);

        Assert.Equal(HttpStatusCode.OK, await _server.StatusOfAsync("GET", $"videos/video/{video}", null, _robin));
        Assert.Equal(HttpStatusCode.NotFound, await _server.StatusOfAsync("GET", $"videos/video/{video}", null, stranger));
    }

    /// <summary>
    /// Access to a message runs along a chain: whoever got it can watch it and send it on, and
    /// whoever didn't can do neither. The account called friend is a fresh one that nobody follows
    /// here.
    /// </summary>
    [Fact]
    public async Task A_video_message_is_open_to_those_to_whom_it_was_sent_or_passed_on()
    {
        var (friend, stranger) = (await _server.MakeAccountAsync(), await _server.MakeAccountAsync());
        // Access is set to Public on purpose: for a message this must not open it to those who
        // weren't sent it.
        var message = await _server.PublishAsync(_sunny, new { PublishTypeId = 2, Access = VideoAccess.Public });
        var level = (await Get($"videos/video/{message}", _sunny))["LevelId"];

        await Send(_sunny, _robin);
        Assert.Equal((HttpStatusCode.OK, HttpStatusCode.NotFound), (await Watch(_robin), await Watch(friend)));
        Assert.Equal(HttpStatusCode.NotFound, await _server.StatusOfAsync("GET", $"client/api/level/{level}", null, friend));

        // Knowing the id is not enough to send the message. The line after shows that the refused
        // attempt opened it to neither of the two.
        Assert.Equal(HttpStatusCode.NotFound, await Send(friend, stranger));
        Assert.Equal((HttpStatusCode.NotFound, HttpStatusCode.NotFound), (await Watch(friend), await Watch(stranger)));

        // The same request by friend that was refused above succeeds as soon as robin has passed
        // the message on to him.
        Assert.Equal(HttpStatusCode.OK, await Send(_robin, friend));
        Assert.Equal(HttpStatusCode.OK, await Send(friend, stranger));
        Assert.Equal((HttpStatusCode.OK, HttpStatusCode.OK), (await Watch(friend), await Watch(stranger)));

        Task<HttpStatusCode> Watch(string who) => _server.StatusOfAsync("GET", $"videos/video/{message}/file-url", null, who);

        Task<HttpStatusCode> Send(string who, string toWhom) => _server.StatusOfAsync(
            "POST", "chats/api/chat/message", new { GroupIds = new[] { _server.OwnerOf(toWhom) }, VideoId = message }, who);
    }

    /// <summary>
    /// Sunny wrote the message and shares the chat, yet sees an empty list of reports; robin sees
    /// the one that he made himself.
    /// </summary>
    [Fact]
    public async Task Nobody_in_a_chat_learns_who_has_reported_a_message()
    {
        var chat = $"chats/api/chat/{await _server.AskAsync("POST", "chats/api/chat", new { GroupIds = new[] { 3 } }, _sunny)}";
        var message = (await _server.AskAsync("POST", $"{chat}/message", new { Text = "Rude" }, _sunny))["Id"];
        await _server.AskAsync("POST", $"{chat}/report", new { ChatMessageId = message, ReasonId = 1, ReportText = "Too rude" }, _robin);

        Assert.Empty(await Get($"{chat}/reports?skip=0&take=9", _sunny));
        Assert.Single(await Get($"{chat}/reports?skip=0&take=9", _robin));
    }

    /// <summary>
    /// Robin may publish the remix in both cases and gets the same score for it. Only the mention
    /// of the original depends on whether he may watch it.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_remix_names_its_original_only_where_its_maker_may_watch_that(bool isPublic)
    {
        var original = await _server.PublishAsync(_sunny, new { IsPublic = isPublic });
        // Read as sunny, because robin gets no answer for the video when it is hidden.
        var level = (long)(await Get($"videos/video/{original}", _sunny))["LevelId"]!;

        // Taken before publishing, so that the rise can be measured against the setting.
        var score = await ReadScoreAsync();
        var remix = await Get($"videos/video/{await _server.PublishAsync(_robin, change: mine => mine.RemixedFromLevelId = level)}", _robin);

        Assert.Equal(score + _server.Settings.Economy.VideoFromTemplate.CreatorScore, await ReadScoreAsync());
        // With a public original, its id and maker 2 are given; with a hidden one both must be
        // null, even for the remix's own maker.
        Assert.Equal(isPublic ? original : null, (long?)remix["RemixedFromVideoId"]);
        Assert.Equal(isPublic ? 2 : null, (long?)remix.SelectToken("OriginalCreator.Id"));

        async Task<long> ReadScoreAsync() => (long)(await Get("client/api/me", _robin)).SelectToken("LevelingProgress.CreatorScore")!;
    }

    /// <summary>
    /// Who reads the remix decides what it says of its source: robin got the message and sees the
    /// sender, while the stranger may watch the remix but learns neither the sender nor the
    /// original's id.
    /// </summary>
    [Fact]
    public async Task A_public_remix_of_a_message_names_its_sender_only_to_those_who_got_that()
    {
        var stranger = await _server.MakeAccountAsync();
        var message = await _server.PublishAsync(_sunny, new { PublishTypeId = 2 });
        var chat = await _server.AskAsync("POST", "chats/api/chat", new { GroupIds = new[] { 3 } }, _sunny);
        await _server.AskAsync("POST", $"chats/api/chat/{chat}/message", new { VideoId = message }, _sunny);
        var level = (long)(await Get($"videos/video/{message}", _robin))["LevelId"]!;

        var remix = await _server.PublishAsync(_robin, change: mine => mine.RemixedFromLevelId = level);

        Assert.Equal(2, (long?)(await Get($"videos/video/{remix}", _robin)).SelectToken("OriginalCreator.Id"));
        var seen = await Get($"videos/video/{remix}", stranger);
        // The nullable casts turn a missing property and a JSON null into the same null, so either
        // form passes.
        Assert.Equal((null, null), ((long?)seen.SelectToken("OriginalCreator.Id"), (long?)seen["RemixedFromVideoId"]));
    }

    /// <summary>
    /// A newcomer without the pass is told that the premium template is closed to him, but its
    /// scene answers as if it didn't exist. The lists still show the template, at their end.
    /// </summary>
    [Fact]
    public async Task A_premium_template_is_closed_like_its_scene_and_stands_last_for_whoever_lacks_the_pass()
    {
        const int template = 114;
        var scene = 0L;
        // Used here only to read: the store is reached inside the callback, which hands the
        // scene's id out through the captured variable.
        await _server.ChangeAsync<Levels.LevelStore>(levels => scene = levels.GetTemplate(template).LevelId);
        var newcomer = await _server.MakeAccountAsync();

        Assert.Equal(HttpStatusCode.Forbidden, await _server.StatusOfAsync("GET", $"client/api/template/{template}/level", null, newcomer));
        Assert.Equal(HttpStatusCode.NotFound, await _server.StatusOfAsync("GET", $"client/api/level/{scene}", null, newcomer));
        foreach (var list in new[] { "personal", "trending", "discovery" })
        {
            var templates = await Get($"client/api/template/{list}?top=100&skip=0", newcomer);
            Assert.Equal(template, (int)templates.Last()["Id"]!);
        }
    }

    /// <summary>
    /// Deleting the account doesn't take the template of a public sample video with it; if the
    /// video was made private before, the template is gone as well.
    /// </summary>
    [Theory]
    [InlineData(VideoAccess.Public, HttpStatusCode.OK)]
    [InlineData(VideoAccess.Private, HttpStatusCode.NotFound)]
    public async Task The_template_of_a_sample_video_outlives_its_makers_account_unless_it_was_hidden(
        VideoAccess access, HttpStatusCode status)
    {
        // Picks a video by its scene's id to get one from the sample data. A video without a scene
        // has null there, which compares as false and is passed over.
        var video = (long)(await Get("videos/video/my-videos?&$takeNext=9", _sunny)).First(mine => (long?)mine["LevelId"] < 1000)["Id"]!;
        var scene = (long)(await Get($"videos/video/{video}", _sunny))["LevelId"]!;
        var template = new Levels.SavedTemplate
        {
            Id = 1_900_000, Title = "Mine", LevelId = scene, CreatorId = _server.OwnerOf(_sunny), OriginalVideoId = video,
        };
        // Written straight into the store, since the video already exists and isn't published
        // through the API in this test.
        await _server.ChangeAsync<Levels.LevelStore>(levels => levels.Save(template));
        // Must come before the account is deleted, as it needs sunny's credential.
        await _server.AskAsync("POST", $"videos/video/{video}/access", new { Access = access }, _sunny);

        await Delete("client/api/me", _sunny);

        Assert.Equal(status, await _server.StatusOfAsync("GET", $"client/api/template/{template.Id}", null, _robin));
    }

    /// <summary>
    /// Robin saved his draft while the sound was there. After its maker's account is gone, the
    /// draft must still open, and it must be possible to tell lost music from a scene that never
    /// had any.
    /// </summary>
    [Fact]
    public async Task A_draft_whose_sound_left_with_its_maker_has_no_music_and_says_so()
    {
        var sound = await MakeSoundAsync();
        await _server.PublishAsync(_sunny, change: mine => mine.Event.First().MusicController = Play(sound));
        var level = (await _server.ReadAsync<LevelFullData>("client/api/Template/1/level", _robin)).Level;
        level.Id = 0;
        level.Event.First().MusicController = Play(sound);
        var draft = (await _server.ReadAsync<LevelFullData>("client/api/level", _robin, level)).Level;

        await Delete("client/api/me", _sunny);

        var opened = await _server.ReadAsync<LevelFullData>($"client/api/level/{draft.Id}", _robin);
        Assert.True(LevelFullDataToLevelMapper.HasLostSound(opened.Level.Event[0]));
        // The mapper must leave the music controller out instead of passing on one whose sound is
        // no longer there.
        Assert.False(new LevelFullDataToLevelMapper().Map(opened).Event.First().HasMusicController());
    }

    /// <summary>
    /// Characters without a name appear under the nickname of their owner, and searching by that
    /// nickname finds them.
    /// </summary>
    [Fact]
    public async Task Friends_are_found_by_their_names_with_a_character_in_each_world()
    {
        var friend = await MakeFriendOfRobinAsync();
        var id = _server.OwnerOf(friend);
        // The two genders belong to different worlds, so each search by universe below must find
        // exactly one of the two characters.
        foreach (var gender in new[] { 1, 4 })
            await _server.AskAsync("POST", "client/api/character", new { Name = "", GenderId = gender }, friend);
        var name = (string)(await Get($"client/api/group/{id}", _robin))["NickName"]!;

        foreach (var universe in new[] { 1, 2 })
        {
            var found = Assert.Single(await Get($"client/api/character/friends?takeNext=9&universeId={universe}&filter={name}", _robin));
            Assert.Equal((name, (int)CharacterAccess.ForFriends), ((string)found["Name"]!, (int)found["Access"]!));
            // The owner's own list has to fill in the nickname in the same way as the list of
            // friends.
            var own = Assert.Single(await Get($"client/api/character/my?takeNext=9&universeId={universe}", friend));
            Assert.Equal(name, (string)own["Name"]!);
        }
    }

    /// <summary>
    /// Robin has to try first: if sunny had published already, his refusal could come from the
    /// upload having been used.
    /// </summary>
    [Fact]
    public async Task Nobody_publishes_a_film_that_somebody_else_has_sent()
    {
        var upload = await _server.UploadAsync(_sunny, await TestVideo.BYTES.Value);

        Assert.Equal(HttpStatusCode.BadRequest, await Publish(_robin));
        Assert.Equal(HttpStatusCode.OK, await Publish(_sunny));

        Task<HttpStatusCode> Publish(string token) =>
            _server.StatusOfAsync("PUT", $"videos/video/upload-non-level/{upload}", new { IsVideoMessage = true, DurationSec = 1 }, token);
    }

    /// <summary>
    /// Files are opened without a credential, so what protects them after a deletion is that they
    /// are no longer there.
    /// </summary>
    [Fact]
    public async Task Pictures_of_what_was_deleted_can_no_longer_be_opened()
    {
        var chat = await _server.AskAsync("POST", "chats/api/chat", new { GroupIds = new[] { 3 } }, _sunny);
        // The same upload is named for both the message and the character; each answer gives its
        // own version, from which the two locations are built.
        var files = new[] { new { File = "MainFile", Source = new { UploadId = await _server.UploadAsync(_sunny, "a photo"u8.ToArray()) } } };
        var message = await _server.AskAsync("POST", $"chats/api/chat/{chat}/message", new { Text = "Look", Files = files }, _sunny);
        var character = await _server.AskAsync("POST", "client/api/character", new { Name = "Twin", GenderId = 1, Files = files }, _sunny);
        string[] pictures = [.. new[] { message, character }.Select(holder => $"open/media/{holder["Files"]![0]!["Version"]}")];
        // Both must open at first, or the NotFound at the end would prove nothing.
        foreach (var picture in pictures) Assert.Equal(HttpStatusCode.OK, await _server.StatusOfAsync("GET", picture));

        await Delete($"chats/api/chat/{chat}/message/{message["Id"]}", _sunny);
        await Delete($"client/api/character/{character["Id"]}", _sunny);

        foreach (var picture in pictures) Assert.Equal(HttpStatusCode.NotFound, await _server.StatusOfAsync("GET", picture));
    }

    /// <summary>
    /// Names the sound by id and leaves all other settings at their defaults.
    /// </summary>
    private static MusicControllerFullInfo Play(long sound) => new() { UserSound = new UserSoundFullInfo { Id = sound } };

    /// <summary>
    /// Makes the sound as sunny, whoever the test is about. The file has to be uploaded first,
    /// because the sound refers to it by the upload's id.
    /// </summary>
    private async Task<long> MakeSoundAsync() => (long)(await _server.AskAsync("POST", "client/api/assets/usersound", new
    {
        Name = "Mine", Duration = 1000,
        Files = new[] { new { File = "MainFile", Source = new { UploadId = await _server.UploadAsync(_sunny, "a sound"u8.ToArray()) } } },
    }, _sunny))["Id"]!;

    /// <summary>
    /// Friendship takes a follow in each direction: robin follows the new account, and that follows
    /// group 3, which is robin's. Returns the new account's credential; its id comes from OwnerOf.
    /// </summary>
    private async Task<string> MakeFriendOfRobinAsync()
    {
        var friend = await _server.MakeAccountAsync();
        await _server.AskAsync("POST", $"client/api/group/{_server.OwnerOf(friend)}/follower", credential: _robin);
        await _server.AskAsync("POST", "client/api/group/3/follower", credential: friend);
        return friend;
    }

    /// <summary>
    /// Some tests call this only for its effect on the server, where a read counts as having begun
    /// with a thing, so a call with an unused result is not superfluous.
    /// </summary>
    private Task<JToken> Get(string path, string token) => _server.AskAsync("GET", path, credential: token);

    private Task<JToken> Delete(string path, string token) => _server.AskAsync("DELETE", path, credential: token);
}
