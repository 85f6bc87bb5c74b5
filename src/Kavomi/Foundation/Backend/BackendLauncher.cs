using Engine.Files;
using Ravura.Authorization;

namespace Common.Backend;

/// <summary>Opens the backend client. Where the settings name no server, it runs one on this machine.</summary>
public sealed class BackendLauncher : IDisposable
{
    private const string SERVER_DATA = "server";

    private LocalServerProcess? _server;

    public static BackendLauncher Current => World.Current.Get<BackendLauncher>();

    /// <summary>The addresses in use.</summary>
    public BackendSettings Settings { get; private set; } = new();

    /// <summary>Null while the program runs no server of its own.</summary>
    public int? ServerProcessId => _server?.ProcessId;

    /// <summary>Where the server writes the codes that others would get by mail; null while the program runs none of its own.</summary>
    public string? OutboxPath => _server is null ? null : Path.Combine(ServerFolder, "outbox.txt");

    private static string ServerFolder => Path.Combine(World.Current.Settings.DataFolder, SERVER_DATA);

    public async Task<IRavura> OpenAsync()
    {
        Settings = BackendSettings.Read(ContentFolder.PathOf("app/settings/backend.json"));
        if (Settings.Hosts.Values.All(string.IsNullOrEmpty)) Settings.UseLocalServer(await FindServerAsync());
        return new ServerRavura(RavuraOptions.ForApp(Settings));
    }

    public void Dispose() => _server?.Dispose();

    private async Task<string> FindServerAsync()
    {
        try
        {
            if (_server is not null) await _server.EnsureRunningAsync();
            else _server = await LocalServerProcess.StartAsync(LocalServerProcess.DefaultProgram, ["--data", ServerFolder]);
            return _server.Address;
        }
        catch
        {
            _server?.Dispose();
            _server = null;
            throw;
        }
    }
}
