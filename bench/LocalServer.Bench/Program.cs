using Common.Backend;
using LocalServer;
using Ravura.Http;
using System.Diagnostics;
using System.Net.Http.Headers;
using System.Text;
using System.Text.Json;

// dotnet run -p:CompileAhead=true --project bench/LocalServer.Bench
//
// The server as the program starts it: compiled as ./run does it, in a process of its own, with an empty data folder and the whole
// sample world.

const int STARTS = 5, PAGES = 300, AT_ONCE = 50, CHANGES = 30_000;

var program = Path.Combine(AppContext.BaseDirectory, "LocalServer.dll");
var settings = Server.ReadSettings([]);
using var http = new HttpClient();
var dataFolder = "";

var starts = new List<double>();
for (var i = 0; i < STARTS; i++)
{
    await WithServerAsync(async (server, watch) =>
    {
        (await http.GetAsync(server.Address + "client/api/country/gb")).EnsureSuccessStatusCode();
        starts.Add(watch.Elapsed.TotalMilliseconds);
    });
}
Report("first start until the first answer, ms", Median(starts), 2000);

await WithServerAsync(async (server, _) =>
{
    http.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Bearer", await SignInAsync(server.Address));
    http.DefaultRequestHeaders.Accept.ParseAdd("application/vnd.google.protobuf");
    var page = server.Address + "videos/video/fyp-v2?&$takeNext=20";

    var pages = new List<double>();
    for (var i = 0; i < PAGES; i++) pages.Add(await MeasureAsync(page));
    Report("feed page of 20 videos, ms", Median(pages), 10);

    var watch = Stopwatch.StartNew();
    await Task.WhenAll(Enumerable.Range(0, AT_ONCE).Select(_ => MeasureAsync(page)));
    Report($"{AT_ONCE} such pages asked for at once, ms", watch.Elapsed.TotalMilliseconds, 1000);
});

await WithServerAsync(async (server, _) =>
{
    var (message, search) = await new BusyServer(server.Address, await SignInAsync(server.Address), settings.ClientSecret).MeasureWaitsAsync();
    Report("chat message among busy others, ms more than alone", message, 50);
    Report("music search among busy others, ms more than alone", search, 50);
});

await WithServerAsync(async (server, _) =>
{
    http.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Bearer", await SignInAsync(server.Address));
    var atFirst = await LikeAsync(server.Address, PAGES);
    await LikeAsync(server.Address, CHANGES);
    Report($"like after {CHANGES} changes, times as long as at first", await LikeAsync(server.Address, PAGES) / atFirst, 1.5);
    Report("memory of the server then, MB", Process.GetProcessById(server.ProcessId).WorkingSet64 / 1e6, 300);
});

var lists = new Dictionary<string, string>
{
    ["feed page"] = "videos/video/fyp-v2?&$takeNext=20",
    ["page of new videos"] = "videos/video/new?&$takeNext=20",
    ["profile"] = "client/api/group/4",
    ["list of 20 people"] = "client/api/group/2/following?take=20&skip=0",
};
await WithServerAsync(async (server, _) =>
{
    http.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Bearer", await SignInAsync(server.Address));
    var small = new Dictionary<string, double>();
    foreach (var (name, path) in lists) small[name] = await MedianOfAsync(server.Address + path);

    LargeWorld.Grow(Path.Combine(dataFolder, "server.db"), times: 100);
    Process.GetProcessById(server.ProcessId).Kill();
    await Task.Delay(500);
    await server.EnsureRunningAsync();
    foreach (var (name, path) in lists)
        Report($"{name} with 100 times the data, times", await MedianOfAsync(server.Address + path) / small[name], 3);
});

async Task<double> LikeAsync(string address, int times)
{
    var likes = new List<double>();
    for (var i = 0; i < times; i++)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, $"{address}videos/video/1/{(i % 2 == 0 ? "like" : "unlike")}");
        request.Headers.Add(Idempotency.KEY_HEADER, Guid.NewGuid().ToString());
        var watch = Stopwatch.StartNew();
        using var answer = await http.SendAsync(request);
        answer.EnsureSuccessStatusCode();
        likes.Add(watch.Elapsed.TotalMilliseconds);
    }
    return Median(likes);
}

async Task<double> MedianOfAsync(string address)
{
    var times = new List<double>();
    for (var i = 0; i < PAGES; i++) times.Add(await MeasureAsync(address));
    return Median(times);
}

async Task WithServerAsync(Func<LocalServerProcess, Stopwatch, Task> use)
{
    var folder = dataFolder = Directory.CreateTempSubdirectory("local-server-bench-").FullName;
    try
    {
        var watch = Stopwatch.StartNew();
        using var server = await LocalServerProcess.StartAsync(program, ["--data", folder]);
        await use(server, watch);
    }
    finally
    {
        Directory.Delete(folder, recursive: true);
    }
}

async Task<string> SignInAsync(string address)
{
    var credential = Convert.ToBase64String(Encoding.UTF8.GetBytes(settings.ClientSecret));
    using var request = new HttpRequestMessage(HttpMethod.Post, address + "auth/connect/token")
    {
        Headers = { Authorization = new AuthenticationHeaderValue("Basic", credential), Accept = { new("application/json") } },
        Content = new FormUrlEncodedContent(new Dictionary<string, string>
        {
            ["grant_type"] = "password", ["username"] = settings.SampleUser.Name, ["password"] = settings.SampleUser.Password,
        }),
    };
    using var answer = await http.SendAsync(request);
    using var token = JsonDocument.Parse(await answer.Content.ReadAsStringAsync());
    return token.RootElement.GetProperty("access_token").GetString()!;
}

async Task<double> MeasureAsync(string address)
{
    var watch = Stopwatch.StartNew();
    using var answer = await http.GetAsync(address);
    answer.EnsureSuccessStatusCode();
    await answer.Content.ReadAsByteArrayAsync();
    return watch.Elapsed.TotalMilliseconds;
}
