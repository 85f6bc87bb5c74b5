using System.Net;
using System.Net.Http.Headers;
using System.Text;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.Work;
using Microsoft.AspNetCore.Builder;
using Microsoft.Extensions.DependencyInjection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Ravura;
using Ravura.Authorization;
using Ravura.Http;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Modules.Serialization;

namespace LocalServer.Tests;

/// <summary>
/// A server of its own on a free port, with the sample world as it is at the first start, and a clock that the test moves. The
/// people of the sample world keep still unless a test wakes them.
/// </summary>
public sealed class TestServer : IAsyncDisposable
{
    /// <summary>The database after a first start, made once for all tests.</summary>
    private static readonly Lazy<Task<byte[]>> FRESH_WORLD = new(async () =>
    {
        await using var server = new TestServer();
        server.Settings = server.ReadSettings();
        await server.RunAsync();
        await server._app.DisposeAsync();
        return await File.ReadAllBytesAsync(server.DatabasePath);
    });

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("local-server");
    /// <summary>A busy machine may take longer than a second to refuse a body that is too long to be sent.</summary>
    private readonly HttpClient _http = new(new SocketsHttpHandler { Expect100ContinueTimeout = TimeSpan.FromMinutes(1) });
    private WebApplication _app = null!;

    public ServerSettings Settings { get; private set; } = null!;
    public TestClock Clock { get; } = new();
    public string Root { get; private set; } = "";
    public string DataFolder => _folder.FullName;

    /// <param name="database">What the data folder holds at the start, in place of a fresh world.</param>
    public static async Task<TestServer> StartAsync(Action<ServerSettings>? change = null, byte[]? database = null)
    {
        var server = new TestServer();
        server.Settings = server.ReadSettings();
        change?.Invoke(server.Settings);
        if (server.Settings.ContentFolder is null) database ??= await FRESH_WORLD.Value;
        if (database is not null) await File.WriteAllBytesAsync(server.DatabasePath, database);
        await server.RunAsync();
        return server;
    }

    public async Task RestartAsync()
    {
        await _app.DisposeAsync();
        await RunAsync();
    }

    public async ValueTask DisposeAsync()
    {
        _http.Dispose();
        await _app.DisposeAsync();
        _folder.Delete(recursive: true);
    }

    /// <summary>Lets time pass, with all the work that falls due.</summary>
    public async Task LiveAsync(TimeSpan time)
    {
        for (var end = Clock.GetUtcNow() + time; Clock.GetUtcNow() < end; Clock.Move(TimeSpan.FromMinutes(1)))
            await Service<Worker>().RunDueAsync();
    }

    /// <summary>Changes what no request can, such as how far somebody has come.</summary>
    public async Task ChangeAsync<T>(Action<T> change) where T : notnull
    {
        await using var scope = _app.Services.CreateAsyncScope();
        var part = scope.ServiceProvider.GetRequiredService<T>();
        var session = scope.ServiceProvider.GetRequiredService<Session>();
        await session.BeginAsync(writes: true);
        change(part);
        session.Commit();
    }

    /// <summary>Lets the server do its work in the background while the client waits for it.</summary>
    public async Task<T> WithWork<T>(Task<T> operation)
    {
        while (!operation.IsCompleted)
        {
            await Service<Worker>().RunDueAsync();
            Clock.Move(TimeSpan.FromSeconds(1));
            await Task.Delay(20);
        }
        return await operation;
    }

    public T Service<T>() where T : notnull => _app.Services.GetRequiredService<T>();

    /// <summary>The app's own client on a device of its own, or again on the same one.</summary>
    public ServerRavura OpenClient(string device = "phone")
    {
        var backend = new BackendSettings { ClientIdAndSecret = Settings.ClientSecret, WebHost = Settings.WebHost };
        backend.FillIn(Root);
        return new ServerRavura(new RavuraOptions
        {
            DataFolder = Path.Combine(DataFolder, device),
            DeviceId = device,
            Version = "1.27.0",
            Backend = backend,
            Settings = new RavuraSettings { UseProtobuf = true },
            Clock = new HastyClock(),
        });
    }

    /// <summary>The same, with the sample user signed in.</summary>
    public async Task<ServerRavura> OpenClientOfSampleUserAsync(string device = "phone")
    {
        var ravura = OpenClient(device);
        var sunny = new UsernameAndPasswordCredentials { Username = Settings.SampleUser.Name, Password = Settings.SampleUser.Password };
        var login = await ravura.LogInAsync(sunny, savePassword: true);
        Assert.True(login.IsSuccess, login.ErrorMessage);
        return ravura;
    }

    /// <summary>Sends a request as the client does; <paramref name="credential"/> is the whole "Authorization" value.</summary>
    public Task<HttpResponseMessage> SendAsync(string method, string path, object? body = null, string? credential = null,
        string? accept = null, string? idempotencyKey = null)
    {
        var request = new HttpRequestMessage(new HttpMethod(method), Root + path);
        if (credential is not null) request.Headers.TryAddWithoutValidation("Authorization", credential);
        if (idempotencyKey is not null) request.Headers.Add(Idempotency.KEY_HEADER, idempotencyKey);
        if (accept is not null) request.Headers.Accept.Add(new MediaTypeWithQualityHeaderValue(accept));
        request.Content = body switch
        {
            null => null,
            HttpContent content => content,
            _ => new StringContent(JsonConvert.SerializeObject(body), Encoding.UTF8, "application/json"),
        };
        // So that a refusal is read, not a broken connection.
        request.Headers.ExpectContinue = request.Content is ByteArrayContent { Headers.ContentLength: > 1_000_000 };
        return _http.SendAsync(request);
    }

    public async Task<JToken> AskAsync(string method, string path, object? body = null, string? credential = null)
    {
        using var answer = await SendAsync(method, path, body, credential);
        var text = await answer.Content.ReadAsStringAsync();
        Assert.True(answer.IsSuccessStatusCode, $"{method} {path} answered {(int)answer.StatusCode}: {text}");
        return text == "" ? JValue.CreateNull() : JToken.Parse(text);
    }

    /// <summary>Asks as the client does for records: in protobuf, read by its own classes.</summary>
    public async Task<T> ReadAsync<T>(string path, string credential, object? body = null, string? method = null)
    {
        using var answer = await SendAsync(method ?? (body is null ? "GET" : "POST"), path, body, credential,
            "application/vnd.google.protobuf");
        var bytes = await answer.Content.ReadAsByteArrayAsync();
        Assert.True(answer.IsSuccessStatusCode, $"{path} answered {(int)answer.StatusCode}: {Encoding.UTF8.GetString(bytes)}");
        return new Serializer().DeserializeProtobuf<T>(bytes);
    }

    /// <summary>Sends bytes on the way that files take, and answers the id that a record names them by.</summary>
    public async Task<string> UploadAsync(string token, byte[] bytes)
    {
        var place = await AskAsync("GET", "files/api/File/PreUploadingUrl", credential: token);
        using var answer = await _http.PutAsync((string)place["UploadUrl"]!, new ByteArrayContent(bytes));
        answer.EnsureSuccessStatusCode();
        return (string)place["UploadId"]!;
    }

    /// <summary>Saves a level like the first template's and publishes a video of it; answers the video's id.</summary>
    public async Task<long> PublishAsync(string token, object? details = null, Action<LevelFullInfo>? change = null)
    {
        var level = (await ReadAsync<LevelFullData>("client/api/Template/1/level", token)).Level;
        level.Id = 0;
        foreach (var e in level.Event) e.TemplateId = null;
        change?.Invoke(level);
        var request = JObject.FromObject(new { LevelId = (await ReadAsync<LevelFullData>("client/api/Level", token, level)).Level.Id,
            DurationSec = 1, IsPublic = true, AllowRemix = true, AllowComment = true });
        request.Merge(JObject.FromObject(details ?? new { }));

        var upload = await AskAsync("POST", "videos/video/upload", credential: token);
        using var sent = await _http.PutAsync((string)upload["UploadUrl"]!, new ByteArrayContent(await TestVideo.BYTES.Value));
        var id = (long)await AskAsync("PUT", $"videos/video/upload/{upload["UploadId"]}", request, token);
        await Service<Worker>().RunDueAsync();
        return id;
    }

    /// <summary>The token of the sample user who can sign in at once.</summary>
    public Task<string> SignInSampleUserAsync() => SignInAsAsync(Settings.SampleUser.Name);

    /// <summary>The token of somebody who has the sample password.</summary>
    public async Task<string> SignInAsAsync(string name)
    {
        using var answer = await SignInAsync(("grant_type", "password"), ("username", name), ("password", Settings.SampleUser.Password));
        return "Bearer " + JToken.Parse(await answer.Content.ReadAsStringAsync())["access_token"];
    }

    /// <summary>The id of whoever has this token.</summary>
    public long OwnerOf(string token) => Service<Identity.AccessTokens>().ReadOwner(token["Bearer ".Length..])!.Value.User;

    public async Task<HttpStatusCode> StatusOfAsync(string method, string path, object? body = null, string? credential = null)
    {
        using var answer = await SendAsync(method, path.Replace(Root, ""), body, credential);
        return answer.StatusCode;
    }

    /// <summary>Sends bytes to an address that the server has handed out.</summary>
    public Task<HttpStatusCode> PutAsync(JToken address, byte[] bytes) =>
        StatusOfAsync("PUT", (string)address!, new ByteArrayContent(bytes));

    public Task<HttpResponseMessage> SignInAsync(params (string Key, string Value)[] fields)
    {
        var form = new MultipartFormDataContent();
        foreach (var (key, value) in fields) form.Add(new StringContent(value), key);
        return SendAsync("POST", "auth/connect/token", form, ClientCredential);
    }

    public async Task<string> MakeAccountAsync() =>
        "Bearer " + await AskAsync("POST", "auth/account/RegisterTemporaryAccount", new { DefaultLanguage = "eng", Country = "GB" }) switch
        {
            var answer => (string)answer["access_token"]!,
        };

    public string ClientCredential => "Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes(Settings.ClientSecret));

    /// <summary>The newest code sent to an address, read where a user reads it.</summary>
    public string CodeFor(string address) =>
        File.ReadLines(Path.Combine(DataFolder, "outbox.txt")).Last(line => line.Contains($"to {address}:"))[^6..];

    private string DatabasePath => Path.Combine(DataFolder, "server.db");

    private ServerSettings ReadSettings()
    {
        var settings = Server.ReadSettings(["--data", DataFolder]);
        settings.SampleUsers.Active = false;
        return settings;
    }

    private async Task RunAsync()
    {
        _app = await Server.StartAsync(Settings, Clock);
        Root = Service<Addresses>().Root;
    }
}

public sealed class TestClock : TimeProvider
{
    private DateTimeOffset _now = new(2030, 5, 15, 12, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => _now;

    public void Move(TimeSpan by) => _now += by;
}

/// <summary>Pauses of the client are soon over, but not the time after which it gives up.</summary>
public sealed class HastyClock : TimeProvider
{
    private static readonly TimeSpan LONGEST_PAUSE = TimeSpan.FromSeconds(5);

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
        base.CreateTimer(callback, state, dueTime > LONGEST_PAUSE ? dueTime : dueTime / 10, period);
}
