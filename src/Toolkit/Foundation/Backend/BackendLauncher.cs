using Engine.Files;
using Ravura.Authorization;

namespace Common.Backend;

/// <summary>Opens the backend client. Where the settings name no server, it runs one on this machine.</summary>
public sealed class BackendLauncher : IDisposable
{
    private const string SETTINGS_FILE = "app/settings/backend.json";
    private const string SERVER_DATA = "server";

    private Task _preparation = Task.CompletedTask;
    private LocalServerProcess? _server;

    public static BackendLauncher Current => World.Current.Get<BackendLauncher>();

    /// <summary>The addresses in use.</summary>
    public BackendSettings Settings { get; private set; } = new();

    /// <summary>Null while the program runs no server of its own.</summary>
    public int? ServerProcessId => _server?.ProcessId;

    /// <summary>Where the server writes the codes that others would get by mail; null while the program runs none of its own.</summary>
    public string? OutboxPath => _server is null ? null : Path.Combine(ServerFolder, "outbox.txt");

    private static string ServerFolder => Path.Combine(World.Current.Settings.DataFolder, SERVER_DATA);

    /// <summary>
    /// Starts the server that <see cref="OpenAsync"/> will want, beside all that happens until there is a world. That call
    /// meets the same faults, and can tell the user of them.
    /// </summary>
    public void PrepareServer(WorldSettings settings) => _preparation = Task.Run(() =>
    {
        if (BackendSettings.NamesServer(Path.Combine(settings.ContentRoot, SETTINGS_FILE))) return;

        _server = CreateServer(Path.Combine(settings.DataFolder, SERVER_DATA));
        _ = _server.EnsureRunningAsync();
    });

    public async Task<IRavura> OpenAsync()
    {
        await _preparation.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        Settings = BackendSettings.Read(ContentFolder.PathOf(SETTINGS_FILE));
        Settings.FillIn(Settings.NamedServer ?? await FindServerAsync());
        return new ServerRavura(RavuraOptions.ForApp(Settings));
    }

    public void Dispose()
    {
        Task.WaitAny(_preparation);
        _server?.Dispose();
    }

    private static LocalServerProcess CreateServer(string dataFolder) => new(LocalServerProcess.DefaultProgram, ["--data", dataFolder]);

    private async Task<string> FindServerAsync()
    {
        _server ??= CreateServer(ServerFolder);
        await _server.EnsureRunningAsync();
        return _server.Address;
    }
}
