using System.Diagnostics;
using System.Net.Http.Json;
using System.Text.Json;
using Engine;

/// <summary>What one user notices of others who publish, paint, and guess passwords.</summary>
internal sealed class BusyServer(string address, string token, string clientSecret)
{
    private const int GUESSERS = 16, GUESSES = 9, TIMES = 100;

    private readonly HttpClient _user = new() { DefaultRequestHeaders = { Authorization = new("Bearer", token) } };
    private readonly HttpClient _stranger = new()
    {
        DefaultRequestHeaders = { Authorization = new("Basic", Convert.ToBase64String(System.Text.Encoding.UTF8.GetBytes(clientSecret))) },
    };
    private int _names;

    /// <summary>By how much a chat message and a music search take longer than alone, in milliseconds.</summary>
    public async Task<(double Message, double Search)> MeasureWaitsAsync()
    {
        var alone = await MeasureAsync();
        using var end = new CancellationTokenSource();
        var film = MakeFilm();
        Task[] others =
        [
            RepeatAsync(() => PublishAsync(film), end.Token),
            RepeatAsync(() => AskAsync(_user, "client/api/ai/v1/replicate", new { input = new { prompt = "a castle by the sea" } }), end.Token),
            .. Enumerable.Range(0, GUESSERS).Select(_ => RepeatAsync(GuessAsync, end.Token)),
        ];
        var among = await MeasureAsync();
        await end.CancelAsync();
        await Task.WhenAll(others);
        return (among.Message - alone.Message, among.Search - alone.Search);
    }

    private async Task<(double Message, double Search)> MeasureAsync()
    {
        var (messages, searches) = (new List<double>(), new List<double>());
        for (var i = 0; i < TIMES; i++)
        {
            var watch = Stopwatch.StartNew();
            await AskAsync(_user, "chats/api/chat/message", new { GroupIds = new[] { 3 }, Text = "hello" });
            messages.Add(watch.Elapsed.TotalMilliseconds);
            watch.Restart();
            var signed = await AskAsync(_user, "client/api/musicprovider/signurl",
                new { BaseUrl = address + "music/1.2/track/search", HttpMethod = "GET" });
            (await _user.GetAsync(signed.GetProperty("Url").GetString())).EnsureSuccessStatusCode();
            searches.Add(watch.Elapsed.TotalMilliseconds);
        }
        return (Figures.Median(messages), Figures.Median(searches));
    }

    private async Task PublishAsync(byte[] film)
    {
        var upload = await AskAsync(_user, "videos/video/upload", new { });
        (await _user.PutAsync(upload.GetProperty("UploadUrl").GetString(), new ByteArrayContent(film))).EnsureSuccessStatusCode();
        (await _user.PutAsJsonAsync($"{address}videos/video/upload-non-level/{upload.GetProperty("UploadId").GetString()}",
            new { PublishTypeId = 2, DurationSec = 1 })).EnsureSuccessStatusCode();
    }

    /// <summary>An account takes only some wrong passwords, so each round has a new one.</summary>
    private async Task GuessAsync()
    {
        var name = $"guessed{Interlocked.Increment(ref _names)}";
        await AskAsync(_stranger, "auth/account/register", new { userName = name, password = "lemon-tree-22", country = "GB" });
        for (var i = 0; i < GUESSES; i++)
        {
            using var form = new FormUrlEncodedContent(new Dictionary<string, string>
            {
                ["grant_type"] = "password", ["username"] = name, ["password"] = "wrong",
            });
            using var answer = await _stranger.PostAsync(address + "auth/connect/token", form);
        }
    }

    private async Task<JsonElement> AskAsync(HttpClient http, string path, object body)
    {
        using var answer = await http.PostAsJsonAsync(address + path, body);
        answer.EnsureSuccessStatusCode();
        var text = await answer.Content.ReadAsStringAsync();
        return text == "" ? default : JsonSerializer.Deserialize<JsonElement>(text);
    }

    private static async Task RepeatAsync(Func<Task> work, CancellationToken end)
    {
        while (!end.IsCancellationRequested) await work();
    }

    private static byte[] MakeFilm()
    {
        var path = Path.Combine(Path.GetTempPath(), $"bench-film-{Guid.NewGuid():N}.mp4");
        FFmpegProcess.Run(["-f", "lavfi", "-i", "testsrc=size=360x640:duration=1", "-pix_fmt", "yuv420p", path]);
        var film = File.ReadAllBytes(path);
        File.Delete(path);
        return film;
    }
}
