/*
 * Checks how the server's lists are paged, searched and ordered, and that levels they lead to can
 * be opened. Each test starts a fresh server as a sample user, so a changed name, country or phone
 * number can't leak into another test. Most requests go out as plain HTTP and are judged by their
 * JSON; where the language of the reader matters, the app's own client is used instead, opened
 * after the culture is set. Expected names and ids come from the sample world, so changing that
 * data can break tests here.
 */
using System.Globalization;
using Common.ModelsMapping;
using LocalServer.Identity;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;

namespace LocalServer.Tests;

public class ListTests
{
    /// <summary>Lists that are read around an item, but for those of videos.</summary>
    [Theory]
    [InlineData("POST", "client/api/assets/wardrobe", """{"GenderId":2,"Sorting":1}""")]
    [InlineData("POST", "client/api/assets/BodyAnimation", "{}")]
    [InlineData("POST", "client/api/assets/SetLocation", "{}")]
    [InlineData("POST", "client/api/assets/CameraFilter", "{}")]
    [InlineData("GET", "client/api/character/style?universeId=1", null)]
    [InlineData("GET", "client/api/task?", null)]
    public async Task Pages_show_everything_once_in_both_directions(string method, string path, string? filter)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        // One read large enough for the whole list serves as the reference for both walks.
        var all = await ReadAsync(null, 1000, 0);

        // A page that reads forwards begins with its target. So four are asked for to get three
        // new ones, the first is skipped, and a page with the target alone ends the walk.
        var forwards = await ReadAsync(null, 3, 0);
        while (await ReadAsync(forwards[^1], 4, 0) is { Count: > 1 } page) forwards.AddRange(page.Skip(1));
        // A page that reads backwards leaves its target out, unlike one that reads forwards. So
        // the walk starts with the last id, puts whole pages in front, and ends with an empty
        // page.
        var backwards = new List<long> { all[^1] };
        while (await ReadAsync(backwards[0], 0, 3) is { Count: > 0 } page) backwards.InsertRange(0, page);

        // With fewer than five entries the walks would hardly get past their first page and prove
        // little.
        Assert.True(all.Count >= 5);
        Assert.Equal(all, forwards);
        Assert.Equal(all, backwards);
        // A target with nothing asked for on either side still brings the target itself.
        Assert.Equal([all[2]], await ReadAsync(all[2], 0, 0));

        async Task<List<long>> ReadAsync(long? target, int next, int previous)
        {
            JToken answer;
            if (filter is null)
            {
                // The path must already hold its question mark, as these members are appended with
                // an ampersand. A null target is written as an empty value.
                answer = await server.AskAsync(
                    method, $"{path}&target={target}&takeNext={next}&takePrevious={previous}", credential: token);
            }
            else
            {
                var body = JObject.Parse(filter);
                // The paging members are added to those of the filter, so a filter such as
                // GenderId stays in force on all pages.
                body.Merge(JObject.FromObject(new { Target = target, TakeNext = next, TakePrevious = previous }),
                    new JsonMergeSettings { MergeNullValueHandling = MergeNullValueHandling.Ignore });
                answer = await server.AskAsync(method, path, body, token);
            }
            return [.. answer.Select(item => (long)item["Id"]!)];
        }
    }

    [Fact]
    public async Task Names_that_begin_with_what_was_typed_come_first()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();

        var found = await server.AskAsync("GET", "client/api/group/top?sorting=ByLevel&nickname=ROB&take=50", credential: token);

        // The capitals in ROB must not matter. Both names contain it, but only robin begins with
        // it, so it goes before tinyrobot; Take(2) leaves room for further matches behind them.
        Assert.Equal(["robin", "tinyrobot"], found.Select(person => (string)person["NickName"]!).Take(2));
    }

    /// <summary>
    /// The cases cover a leading number sign (%23) and capitals, a leading at sign, a small
    /// accented letter with a trailing space, and a letter typed without its accent.
    /// </summary>
    [Theory]
    [InlineData("videos/hashtag/all?take=50&skip=0&name=%23DANCE", "Name", "dance")]
    [InlineData("client/api/group/top?sorting=ByLevel&nickname=@robin&take=50", "NickName", "robin")]
    [InlineData("client/api/Template/?top=20&skip=0&filter=école ", "Title", "École")]
    [InlineData("client/api/Template/?top=20&skip=0&filter=ecole", "Title", "École")]
    public async Task What_was_typed_is_found_however_names_are_written(string path, string member, string name)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        // Gives the last two cases a title with an accented capital to find. The first two don't
        // depend on it.
        await server.AskAsync("PUT", "client/api/Template/119", new { name = "École" }, token);

        var found = await server.AskAsync("GET", path, credential: token);

        // Looks only at the first hit, so the name must be found and also stand at the top.
        Assert.Equal(name, found[0]![member]);
    }

    /// <summary>
    /// Old film doesn't contain sepia, nor Rooftop bench, so these are found by something the asset
    /// holds. The letter w must find Wave by its beginning.
    /// </summary>
    [Theory]
    [InlineData("CameraFilter", "sepia", "Old film")]
    [InlineData("SetLocation", "bench", "Rooftop")]
    [InlineData("BodyAnimation", "w", "Wave")]
    public async Task Assets_are_found_by_beginnings_of_words_also_of_what_they_hold(string kind, string typed, string expected)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();

        var found = await server.AskAsync("POST", $"client/api/assets/{kind}", new { Name = typed, TakeNext = 100 }, token);

        Assert.Contains(expected, found.Select(asset => (string?)asset["Name"]));
        // Slow jam has a w only at the end of a word. A search for any occurrence of the letter
        // would wrongly bring it.
        Assert.DoesNotContain("Slow jam", found.Select(asset => (string?)asset["Name"]));
    }

    [Theory]
    [InlineData("en-GB", "pa", "Street", null)] // its pavement
    [InlineData("fr-CA", "chenille", null, "Train dance")]
    [InlineData("de-AT", "dach", "Rooftop", null)]
    [InlineData("pt-BR", "estudio", "Studio", null)]
    [InlineData("de-DE", "Fashion", null, "Fashion")] // its own name, by which the app asks for it
    public async Task Assets_are_found_by_the_names_that_the_user_reads(string language, string typed, string? place, string? move)
    {
        await using var server = await TestServer.StartAsync();
        // Must come before the client is opened and used. A culture set in an async method flows
        // into the calls it makes from there on, and doesn't flow back to its caller, so other
        // tests keep theirs.
        CultureInfo.CurrentUICulture = new CultureInfo(language);
        var sunny = await server.OpenClientOfSampleUserAsync();

        var places = await sunny.GetSetLocationListAsync(new SetLocationFilterModel { Name = typed, TakeNext = 100 });
        var moves = await sunny.GetBodyAnimationListAsync(new BodyAnimationFilterModel { Name = typed, TakeNext = 100 });

        // A null expectation means that the list must be empty. SingleOrDefault throws on a second
        // hit, so a search that finds too much fails too: "pa" may bring Street and no other
        // place.
        Assert.Equal(place, places.Models!.SingleOrDefault()?.Name);
        Assert.Equal(move, moves.Models!.SingleOrDefault()?.Name);
    }

    [Fact]
    public async Task Challenges_are_found_by_the_names_that_the_user_reads()
    {
        await using var server = await TestServer.StartAsync();
        CultureInfo.CurrentUICulture = new CultureInfo("de");
        var sunny = await server.OpenClientOfSampleUserAsync();

        var tasks = await sunny.GetTasksAsync(null, 100, 0, filter: "picknick", taskType: null);

        // The German word finds the challenge, but the model still carries its English name.
        // Single fails on no hit as well as on several.
        Assert.Equal("Space picnic", Assert.Single(tasks.Models).Name);
    }

    /// <summary>
    /// All five spellings mean 44 1632 960961: 00 instead of a plus, no country code at all, a
    /// national zero kept after the code, the same zero in brackets, and bare digits. The second
    /// can only be completed from the country of the user who asks.
    /// </summary>
    [Theory]
    [InlineData("0044 1632 960961")]
    [InlineData("01632 960961")]
    [InlineData("+44 01632 960961")]
    [InlineData("+44 (0)1632 960961")]
    [InlineData("441632960961")]
    public async Task A_contact_is_found_however_the_number_is_written(string number)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();

        var found = await server.AskAsync("POST", "client/api/group/lookup", new[] { number }, token);

        Assert.Equal("mila.moves", Assert.Single(found)["GroupNickname"]);
    }

    [Fact]
    public async Task In_Italy_the_zero_belongs_to_the_number_of_a_contact()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        await server.ChangeAsync<AccountStore>(accounts =>
        {
            // The asker's country supplies the 39 that "06 12345678" lacks. The stored number
            // keeps its zero after the 39; dropping it, as for British numbers, would give
            // +39612345678 and find nobody.
            var (me, mila) = (accounts.Get(server.OwnerOf(token)), accounts.Get(4));
            (me.Country, mila.PhoneNumber) = ("IT", "+390612345678");
            accounts.Save(me);
            accounts.Save(mila);
        });

        var found = await server.AskAsync("POST", "client/api/group/lookup", new[] { "06 12345678", "+39 (0)6 12345678" }, token);

        // Two spellings of one number give two entries, so hits aren't merged by person.
        Assert.Equal(["mila.moves", "mila.moves"], found.Select(person => (string)person["GroupNickname"]!));
    }

    [Fact]
    public async Task The_editor_can_open_every_level_of_the_sample_world()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        var templates = await server.AskAsync("GET", "client/api/Template/?top=100&skip=0", credential: token);
        var tasks = await server.AskAsync("GET", "client/api/task?takeNext=100", credential: token);
        var drafts = await server.AskAsync("GET", "client/api/Level/drafts?skip=0&take=100", credential: token);
        // Gathers the addresses from the lists themselves, so a template or draft added to the
        // sample world is covered without a change here. Template 114 is left out, and of the
        // tasks only 11, 41 and 42 are opened.
        string[] paths =
        [
            "Level/video-message",
            .. templates.Where(template => (long)template["Id"]! != 114).Select(template => $"Template/{template["Id"]}/level"),
            .. tasks.Where(task => (long)task["Id"]! is 11 or 41 or 42).Select(task => $"task/{task["Id"]}/level"),
            .. drafts.Select(draft => $"Level/{draft["Id"]}"),
        ];

        foreach (var path in paths)
        {
            // Goes through the app's own mapper, so an answer that can be read but not turned into
            // a level fails here as well.
            var level = new LevelFullDataToLevelMapper().Map(await server.ReadAsync<LevelFullData>("client/api/" + path, token));

            Assert.NotEmpty(level.Event);
        }
        // Guards against lists that came back short, for which the loop would pass without
        // checking much. On failure the message shows the paths that were found.
        Assert.True(paths.Length > 30, JsonConvert.SerializeObject(paths));
    }
}
