/*
 * Saves and deletes drafts through ServerRavura, the client of the app, against a test server. Two
 * clients of the sample user stand for two devices. The first makes a draft, LetHappenAsync lets
 * the second do something to it, and then the first acts on the copy it still has. What decides
 * the outcome is the key, the id and the modified time that go with the copy. The clock of the
 * server is moved by a second between steps, so that an earlier state can be told from a later
 * one.
 */
using Ravura;
using Ravura.Authorization;
using Ravura.Models.ClientServer.Level.Full;

namespace LocalServer.Tests;

/// <summary>Which draft a save brings up to date, with the app's own client on several devices.</summary>
public class DraftTests
{
    /// <summary>The draft was made with the key "first".</summary>
    /// <param name="since">What has become of it by then.</param>
    /// <param name="key">With which it is saved.</param>
    /// <param name="isKnown">Whether this device has heard of it before that.</param>
    /// <param name="isSame">Whether it is still one draft afterwards.</param>
    [Theory]
    [InlineData("", "first", false, true)] // no answer had come
    [InlineData("", "first", true, true)]
    [InlineData("", "second", true, true)] // opened from the list
    [InlineData("", "second", false, false)] // a new video
    [InlineData("edited", "first", false, false)]
    [InlineData("edited", "first", true, false)]
    [InlineData("edited", "second", true, false)]
    [InlineData("described", "second", true, true)] // on the way to publishing, of which the editor does not hear
    [InlineData("deleted", "first", true, false)]
    [InlineData("published", "first", true, false)]
    public async Task An_old_copy_never_replaces_newer_work_and_nothing_is_there_twice(string since, string key, bool isKnown, bool isSame)
    {
        await using var server = await TestServer.StartAsync();
        var (here, elsewhere) = (await server.OpenClientOfSampleUserAsync(), await server.OpenClientOfSampleUserAsync("tablet"));
        var level = await MakeLevelAsync(here);
        // From here on level is what a device holds that never got the answer, and draft is what
        // the answer brought, with the id that the server gave.
        var draft = (await here.SaveLevel(level, "first")).Model.Level;
        await LetHappenAsync(server, elsewhere, since, draft.Id);

        // An unanswered copy has id 0, so only its key can lead to the draft: "first" finds it and
        // "second" makes a new one. An answered copy has the id, and then "second" finds the draft
        // too.
        var copy = isKnown ? draft : level;
        copy.Description = "from here";
        server.Clock.Move(TimeSpan.FromSeconds(1));
        var saved = (await here.SaveLevel(copy, key)).Model.Level;
        // Sends the same copy once more, as after a lost answer. It is now older than what it has
        // itself saved, yet it must end up in that same draft, even if the first save had to make
        // a new one.
        var savedAgain = (await here.SaveLevel(copy, key)).Model.Level;

        Assert.Equal(isSame, saved.Id == draft.Id);
        Assert.Equal(saved.Id, savedAgain.Id);
        Assert.Equal("from here", (await elsewhere.GetLevel(saved.Id)).Model.Level.Description);
        // After an edit elsewhere the save has gone into a second draft, and the first must still
        // hold the other device's text. A description set on the way to publishing has no such
        // protection: there the draft stays the same and "from here" replaces it.
        if (since == "edited") Assert.Equal("from elsewhere", (await here.GetLevel(draft.Id)).Model.Level.Description);
    }

    /// <param name="isKnown">Whether an answer has told which draft it is.</param>
    [Theory]
    [InlineData("", true, false)]
    [InlineData("", false, false)]
    [InlineData("described", true, false)]
    [InlineData("edited", true, true)]
    [InlineData("edited", false, true)]
    public async Task Whoever_gives_up_what_he_has_made_leaves_what_another_device_has_saved_since(string since, bool isKnown, bool stays)
    {
        await using var server = await TestServer.StartAsync();
        var (here, elsewhere) = (await server.OpenClientOfSampleUserAsync(), await server.OpenClientOfSampleUserAsync("tablet"));
        var draft = (await here.SaveLevel(await MakeLevelAsync(here), "first")).Model.Level;
        await LetHappenAsync(server, elsewhere, since, draft.Id);

        // With id 0 the key alone has to name the draft, as when the answer to the save never
        // came.
        await here.DeleteLevel(isKnown ? draft.Id : 0, "first");

        Assert.Equal(stays, (await elsewhere.GetLevel(draft.Id)).IsSuccess);
    }

    /// <summary>Former versions of the program don't say when they have read a draft, and name it by its id alone.</summary>
    [Fact]
    public async Task A_former_version_of_the_program_goes_on_with_its_draft()
    {
        await using var server = await TestServer.StartAsync();
        var ravura = await server.OpenClientOfSampleUserAsync();
        var draft = (await ravura.SaveLevel(await MakeLevelAsync(ravura))).Model.Level;
        // Stands for a client that sends no time of reading. The same object is saved twice, so
        // the second save comes with no hint that the draft has changed in between, and must still
        // reach it.
        draft.ModifiedTime = default;

        server.Clock.Move(TimeSpan.FromSeconds(1));
        Assert.Equal(draft.Id, (await ravura.SaveLevel(draft)).Model.Level.Id);
        server.Clock.Move(TimeSpan.FromSeconds(1));
        Assert.Equal(draft.Id, (await ravura.SaveLevel(draft)).Model.Level.Id);
    }

    [Fact]
    public async Task Two_saves_at_once_with_one_key_make_one_draft()
    {
        await using var server = await TestServer.StartAsync();
        var (here, elsewhere) = (await server.OpenClientOfSampleUserAsync(), await server.OpenClientOfSampleUserAsync("tablet"));
        var (level, same) = (await MakeLevelAsync(here), await MakeLevelAsync(here));

        // Both levels have id 0, so nothing but the key ties them together, and neither request
        // can count on the other being finished.
        var saved = await Task.WhenAll(here.SaveLevel(level, "key"), elsewhere.SaveLevel(same, "key"));

        Assert.Equal(saved[0].Model.Level.Id, saved[1].Model.Level.Id);
    }

    [Fact]
    public async Task A_key_leads_to_nobody_else_s_draft()
    {
        await using var server = await TestServer.StartAsync();
        var (sunny, robin) = (await server.OpenClientOfSampleUserAsync(), server.OpenClient("tablet"));
        // Robin logs in with the password of the sample user, which the accounts of the sample
        // world share. The key is the same on both sides, so only the account can keep the drafts
        // apart.
        await robin.LogInAsync(
            new UsernameAndPasswordCredentials { Username = "robin", Password = server.Settings.SampleUser.Password }, savePassword: false);

        var first = await sunny.SaveLevel(await MakeLevelAsync(sunny), "key");
        var second = await robin.SaveLevel(await MakeLevelAsync(robin), "key");

        Assert.NotEqual(first.Model.Level.Id, second.Model.Level.Id);
    }

    /// <summary>It has been in no draft before.</summary>
    private static async Task<LevelFullInfo> MakeLevelAsync(ServerRavura ravura)
    {
        // The template comes with an id of its own. Zero marks the level as one that the server
        // has not stored yet.
        var level = (await ravura.GetLevelTemplateForVideoMessage()).Model.Level;
        level.Id = 0;
        return level;
    }

    private static async Task LetHappenAsync(TestServer server, ServerRavura elsewhere, string what, long id)
    {
        // Time passes before anything happens, so the change is later than the save it follows.
        // With an empty name no case applies, and the second is all that passes.
        server.Clock.Move(TimeSpan.FromSeconds(1));
        switch (what)
        {
            case "edited":
                var opened = (await elsewhere.GetLevel(id)).Model.Level;
                opened.Description = "from elsewhere";
                // Makes sure that the other device has changed this draft and not made one of its
                // own, or the tests would prove nothing.
                Assert.Equal(id, (await elsewhere.SaveLevel(opened, "elsewhere")).Model.Level.Id);
                break;
            case "described":
                Assert.True((await elsewhere.UpdateLevelDescription(id, "from elsewhere")).IsSuccess);
                break;
            case "deleted":
                Assert.True((await elsewhere.DeleteLevel(id)).IsSuccess);
                break;
            case "published":
                await server.PublishAsync(await server.SignInSampleUserAsync(), new { LevelId = id });
                break;
        }
    }
}
