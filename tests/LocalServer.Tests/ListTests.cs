using Common.ModelsMapping;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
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
        var all = await ReadAsync(null, 1000, 0);

        var forwards = await ReadAsync(null, 3, 0);
        while (await ReadAsync(forwards[^1], 4, 0) is { Count: > 1 } page) forwards.AddRange(page.Skip(1));
        var backwards = new List<long> { all[^1] };
        while (await ReadAsync(backwards[0], 0, 3) is { Count: > 0 } page) backwards.InsertRange(0, page);

        Assert.True(all.Count >= 5);
        Assert.Equal(all, forwards);
        Assert.Equal(all, backwards);
        Assert.Equal([all[2]], await ReadAsync(all[2], 0, 0));

        async Task<List<long>> ReadAsync(long? target, int next, int previous)
        {
            JToken answer;
            if (filter is null)
            {
                answer = await server.AskAsync(
                    method, $"{path}&target={target}&takeNext={next}&takePrevious={previous}", credential: token);
            }
            else
            {
                var body = JObject.Parse(filter);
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

        Assert.Equal(["robin", "tinyrobot"], found.Select(person => (string)person["NickName"]!).Take(2));
    }

    [Theory]
    [InlineData("CameraFilter", "sepia", "Old film")]
    [InlineData("SetLocation", "bench", "Rooftop")]
    public async Task What_an_asset_holds_finds_it_too(string kind, string typed, string expected)
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();

        var found = await server.AskAsync("POST", $"client/api/assets/{kind}", new { Name = typed, TakeNext = 20 }, token);

        Assert.Contains(expected, found.Select(asset => (string?)asset["Name"]));
    }

    [Fact]
    public async Task The_editor_can_open_every_level_of_the_sample_world()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.SignInSampleUserAsync();
        var templates = await server.AskAsync("GET", "client/api/Template/?top=100&skip=0", credential: token);
        var tasks = await server.AskAsync("GET", "client/api/task?takeNext=100", credential: token);
        var drafts = await server.AskAsync("GET", "client/api/Level/drafts?skip=0&take=100", credential: token);
        string[] paths =
        [
            "Level/video-message",
            .. templates.Where(template => (long)template["Id"]! != 8).Select(template => $"Template/{template["Id"]}/level"),
            .. tasks.Where(task => (long)task["Id"]! is 11 or 41 or 42).Select(task => $"task/{task["Id"]}/level"),
            .. drafts.Select(draft => $"Level/{draft["Id"]}"),
        ];

        foreach (var path in paths)
        {
            var level = new LevelFullDataToLevelMapper().Map(await server.ReadAsync<LevelFullData>("client/api/" + path, token));

            Assert.NotEmpty(level.Event);
        }
        Assert.True(paths.Length > 30, JsonConvert.SerializeObject(paths));
    }
}
