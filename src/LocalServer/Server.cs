using System.Net;
using LocalServer.Identity;
using LocalServer.People;
using LocalServer.Safety;
using LocalServer.Storage;
using LocalServer.Web;

namespace LocalServer;

/// <summary>Puts the server together: settings, storage, services and the routes of every area.</summary>
public static class Server
{
    /// <summary>Enough for a long level; files have addresses of their own.</summary>
    private const int LARGEST_BODY = 8 * 1024 * 1024;

    private static readonly Dictionary<string, string> SHORT_OPTIONS = new()
    {
        ["--port"] = nameof(ServerSettings.Port),
        ["--data"] = nameof(ServerSettings.DataFolder),
        ["--content"] = nameof(ServerSettings.ContentFolder),
    };

    public static ServerSettings ReadSettings(string[] arguments) => new ConfigurationBuilder()
        .AddJsonFile(Path.Combine(AppContext.BaseDirectory, "server-settings.json"))
        .AddEnvironmentVariables("KAVOMI_")
        .AddCommandLine(arguments, SHORT_OPTIONS)
        .Build()
        .Get<ServerSettings>()!;

    public static WebApplication Build(ServerSettings settings, TimeProvider? clock = null)
    {
        var builder = WebApplication.CreateSlimBuilder();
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
            .AddSingleton<Database>()
            .AddScoped<Session>()
            .AddScoped<Caller>()
            .AddIdentity()
            .AddPeople()
            .AddSingleton<Moderation>();

        var app = builder.Build();
        app.UseCommonRules();
        app.MapIdentity();
        return app;
    }
}
