using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Engine;
using LocalServer.Economy;
using LocalServer.Work;
using Ravura;
using Ravura.Models.Common;
using Ravura.Results;

namespace LocalServer.Tests.ClientOperations;

/// <summary>
/// The app's own client against the server, operation by operation: each gets the answer that it expects, and can read it. The
/// operations run in order, and later ones work on what earlier ones have made.
/// </summary>
public partial class ClientOperationsTests : IAsyncLifetime
{
    private const long TRACK = 9001;

    private TestServer _server = null!;

    /// <summary>The sample user, and a new one who signs up first.</summary>
    private ServerRavura _sunny = null!, _kim = null!;

    private long Sunny => _sunny.Profile!.GroupId;
    private long Kim => _kim.Profile!.GroupId;

    public async Task InitializeAsync()
    {
        _server = await TestServer.StartAsync(settings =>
        {
            settings.ContentFolder = MakeContent(settings);
            // Enough for all that can be bought, and for all that has to be earned first.
            settings.Economy.WelcomeHardCurrency = 100_000;
            settings.Economy.OwnVideo = new Gain(50, 100_000, 10);
        });
        _sunny = await _server.OpenClientOfSampleUserAsync();
        _kim = _server.OpenClient("tablet");
    }

    public Task DisposeAsync() => _server.DisposeAsync().AsTask();

    [Fact]
    public async Task Every_operation_is_answered()
    {
        Operation[] operations =
        [
            .. Accounts, .. StartUp, .. Catalogue, .. Characters, .. Levels, .. Entities, .. Music, .. Media, .. Videos, .. Publishing,
            .. People, .. Crews, .. Chats, .. Economy, .. Goodbye,
        ];

        var failures = new List<string>();
        foreach (var (code, refusal, run) in operations)
        {
            var result = await run();
            var isRight = refusal is null ? result.IsSuccess : result.ErrorMessage?.Contains(refusal) == true;
            if (!isRight) failures.Add($"{code}: {result.HttpStatusCode} {result.ErrorMessage}");
        }

        Assert.True(failures.Count == 0, string.Join('\n', failures));
        var called = operations.SelectMany(operation => Call().Matches(operation.Code)).Select(call => call.Groups[1].Value);
        Assert.Empty(NamesOfAll().Except(called));
    }

    private static IEnumerable<string> NamesOfAll() =>
        from role in typeof(IRavura).GetInterfaces()
        from method in role.GetMethods()
        where method.ReturnType.IsGenericType && typeof(Result).IsAssignableFrom(method.ReturnType.GetGenericArguments()[0])
        select method.Name;

    [GeneratedRegex(@"\.([A-Z]\w+)(<\w+>)?\(")]
    private static partial Regex Call();

    /// <summary>The sample world, with a picture and a clip of music of the test's own.</summary>
    private static string MakeContent(ServerSettings settings)
    {
        var content = Directory.CreateDirectory(Path.Combine(settings.DataFolder, "content")).FullName;
        string[] ofLevels =
        [
            "BodyAnimation", "CameraAnimation", "CameraFilterVariant", "FaceAnimation", "SetLocationBackground", "SetLocationBundle",
            "Song", "Vfx", "VoiceTrack",
        ];
        foreach (var part in ofLevels.Select(kind => "files/" + kind).Concat(["world", "texts"]))
        {
            var link = Path.Combine(content, part);
            Directory.CreateDirectory(Path.GetDirectoryName(link)!);
            Directory.CreateSymbolicLink(link, Path.Combine(WorldSettings.FindContent(), part));
        }
        var pictures = Directory.CreateDirectory(Path.Combine(content, "storage")).FullName;
        File.WriteAllBytes(Path.Combine(pictures, "hello.png"), new Texture(8, 8).EncodePng());
        var clips = Directory.CreateDirectory(Path.Combine(content, "files", "ExternalTrack", TRACK.ToString())).FullName;
        FFmpegProcess.Run(["-f", "lavfi", "-i", "sine=duration=1", Path.Combine(clips, "MainFile.mp3")]);
        return content;
    }

    private static FileInfo Picture() => new(new Texture(128, 128), FileExtension.Png, Resolution._128x128, FileType.Thumbnail);
}

/// <summary>A call of the client, its own code, and the refusal that is the right answer to it.</summary>
public sealed record Operation(string Code, string? Refusal, Func<Task<Result>> Run);

public sealed class Operations : List<Operation>
{
    public void Add<T>(Func<Task<T>> run, [CallerArgumentExpression(nameof(run))] string code = "") where T : Result =>
        Add(new Operation(code, null, async () => await run()));

    public void Add<T>(string refusal, Func<Task<T>> run, [CallerArgumentExpression(nameof(run))] string code = "") where T : Result =>
        Add(new Operation(code, refusal, async () => await run()));
}

public static class ResultExtensions
{
    /// <summary>Hands on what later operations need.</summary>
    public static async Task<T> Keep<T>(this Task<T> operation, Action<T> keep) where T : Result
    {
        var result = await operation;
        if (result.IsSuccess) keep(result);
        return result;
    }
}
