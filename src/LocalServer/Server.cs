using System.Net;
using LocalServer.Catalogue;
using LocalServer.Characters;
using LocalServer.Chats;
using LocalServer.Crews;
using LocalServer.Economy;
using LocalServer.Files;
using LocalServer.Identity;
using LocalServer.Levels;
using LocalServer.Life;
using LocalServer.Manager;
using LocalServer.Media;
using LocalServer.Notices;
using LocalServer.People;
using LocalServer.Safety;
using LocalServer.Sound;
using LocalServer.StartUp;
using LocalServer.Storage;
using LocalServer.Videos;
using LocalServer.Web;
using LocalServer.Work;
using LocalServer.World;

namespace LocalServer;

/// <summary>Puts the server together: settings, storage, services and the routes of every area.</summary>
public static class Server
{
    /// <summary>Enough for a long level; files have addresses of their own.</summary>
    private const int LARGEST_BODY = 8 * 1024 * 1024;

    /// <summary>Whoever has started the server is waiting for its first answers.</summary>
    private static readonly TimeSpan AFTER_FIRST_ANSWERS = TimeSpan.FromSeconds(3);
    private static readonly TimeSpan AFTER_START = TimeSpan.FromMinutes(2);

    private static readonly Dictionary<string, string> SHORT_OPTIONS = new()
    {
        ["--port"] = nameof(ServerSettings.Port),
        ["--ends-with-input"] = nameof(ServerSettings.EndsWithInput),
        ["--data"] = nameof(ServerSettings.DataFolder),
        ["--content"] = nameof(ServerSettings.ContentFolder),
    };

    public static ServerSettings ReadSettings(string[] arguments) => new ConfigurationBuilder()
        .AddJsonFile(Path.Combine(AppContext.BaseDirectory, "server-settings.json"))
        .AddEnvironmentVariables("KAVOMI_")
        .AddCommandLine(arguments, SHORT_OPTIONS)
        .Build()
        .Get<ServerSettings>()!;

    /// <summary>Answers once the sample world is in place and requests can come.</summary>
    public static async Task<WebApplication> StartAsync(ServerSettings settings, TimeProvider? clock = null)
    {
        var server = Build(settings, clock);
        if (!server.Services.GetRequiredService<WorldVersion>().IsInPlace) await PrepareAsync<WorldSeed>(server, seed => seed.Add());
        await PrepareAsync<WorkQueue>(server, work =>
        {
            work.Restart(new WorldToStir(IsStart: true), AFTER_FIRST_ANSWERS);
            work.Restart(new StorageToClean(), AFTER_START);
        });
        await server.StartAsync();
        server.Services.GetRequiredService<FileVersions>().Keep();
        return server;
    }

    /// <summary>Takes long and is asked for first: it is read while the rest begins.</summary>
    private static void ReadAhead(IServiceProvider services) => Task.Run(() => services.GetRequiredService<StartPack>().Metadata);

    private static async Task PrepareAsync<T>(WebApplication server, Action<T> prepare) where T : notnull
    {
        try
        {
            await using var scope = server.Services.CreateAsyncScope();
            var part = scope.ServiceProvider.GetRequiredService<T>();
            var session = scope.ServiceProvider.GetRequiredService<Session>();
            await session.BeginAsync(writes: true);
            prepare(part);
            session.Commit();
        }
        catch (Exception exception) when (DiskFull.IsReasonOf(exception) && server.Services.GetRequiredService<ServerState>().Find(WorldSeed.MARK) is not null)
        {
            // What is there can be shown all the same, as it was at the last start.
        }
    }

    private static WebApplication Build(ServerSettings settings, TimeProvider? clock)
    {
        // By default the host watches every folder below the current one for changes of settings that this server doesn't read.
        var builder = WebApplication.CreateSlimBuilder(new WebApplicationOptions
        {
            ContentRootPath = AppContext.BaseDirectory,
            Args = ["--hostBuilder:reloadConfigOnChange=false"],
        });
        builder.Configuration.Sources.Clear();
        builder.WebHost.ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(IPAddress.Loopback, settings.Port);
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = LARGEST_BODY;
        });
        // Standard output belongs to the address and to what is sent to users.
        builder.Logging.ClearProviders()
            .AddConsole(console => console.LogToStandardErrorThreshold = LogLevel.Trace)
            .SetMinimumLevel(LogLevel.Warning);

        builder.Services
            .AddSingleton(settings)
            .AddSingleton(clock ?? TimeProvider.System)
            .AddSingleton<Database>().AddSingleton<ServerState>().AddSingleton<Moderation>().AddSingleton<ProtectedFiles>()
            .AddSingleton<Addresses>().AddSingleton<Repeats>()
            .AddScoped<Session>().AddScoped<Caller>().AddScoped<KeptAnswers>()
            .AddIdentity().AddFiles().AddStartUp().AddPeople().AddCatalogue().AddCharacters().AddLevels().AddSound().AddEconomy(settings)
            .AddVideos()
            .AddManager().AddChats().AddCrews().AddNotices().AddWorker().AddLife().AddScoped<Reports>();

        var app = builder.Build();
        ReadAhead(app.Services);
        app.UseCommonRules();
        app.MapIdentity();
        app.MapFiles();
        app.MapStartUp();
        app.MapPeople();
        app.MapCatalogue();
        app.MapCharacters();
        app.MapLevels();
        app.MapSound();
        app.MapEconomy();
        app.MapVideos();
        app.MapMedia();
        app.MapManager();
        app.MapChats();
        app.MapCrews();
        app.MapNotices();
        return app;
    }
}
