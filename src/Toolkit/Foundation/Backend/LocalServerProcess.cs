using System.Diagnostics;
using Engine;

namespace Common.Backend;

/// <summary>
/// The server on this machine, started as a child of the program. It lives as long as its standard input is open, so it also
/// ends when the program is killed. Should it end before, it comes back under the same address.
/// </summary>
public sealed class LocalServerProcess : IDisposable
{
    private const string GREETING = "Listening on ";
    private static readonly TimeSpan TIME_TO_END = TimeSpan.FromSeconds(5);
    private static readonly TimeSpan TIME_TO_RECOVER = TimeSpan.FromSeconds(2);

    private readonly string _program;
    private readonly string[] _arguments;
    private readonly SemaphoreSlim _starting = new(1);
    private readonly CancellationTokenSource _ending = new();
    private Process? _process;

    public LocalServerProcess(string program, IEnumerable<string> arguments) => (_program, _arguments) = (program, [.. arguments]);

    /// <summary>Where the build puts the server: "artifacts/bin/LocalServer/CONFIGURATION", beside the program's own folder.</summary>
    public static string DefaultProgram
    {
        get
        {
            var own = new DirectoryInfo(AppContext.BaseDirectory);
            return Path.GetFullPath(Path.Combine(own.FullName, "..", "..", "LocalServer", own.Name, "LocalServer.dll"));
        }
    }

    /// <summary>Ends with "/".</summary>
    public string Address { get; private set; } = "";

    public int ProcessId => _process!.Id;

    /// <summary>Answers once the server does; what it writes later, such as sign-in codes, goes to the program's own output.</summary>
    public static async Task<LocalServerProcess> StartAsync(string program, IEnumerable<string> arguments)
    {
        var server = new LocalServerProcess(program, arguments);
        await server.EnsureRunningAsync();
        return server;
    }

    /// <summary>Starts the server again at once if it has ended.</summary>
    public async Task EnsureRunningAsync()
    {
        await _starting.WaitAsync(_ending.Token);
        try
        {
            if (_process is { HasExited: false }) return;

            _process?.Dispose();
            _process = null;
            _process = await BeginAsync(Address.Length > 0 ? new Uri(Address).Port : 0);
        }
        finally
        {
            _starting.Release();
        }
    }

    public void Dispose()
    {
        _ending.Cancel();
        if (_process is not null) End(_process);
    }

    private static async Task PassOnAsync(StreamReader output)
    {
        while (await output.ReadLineAsync() is { } line) Console.WriteLine(line);
    }

    private static void End(Process process)
    {
        process.StandardInput.Close();
        if (!process.WaitForExit(TIME_TO_END)) process.Kill();
        process.Dispose();
    }

    /// <summary>The same runtime that runs the program, which need not be the one on the path.</summary>
    private static string FindRuntime() =>
        Environment.ProcessPath is { } path && Path.GetFileNameWithoutExtension(path) == "dotnet" ? path : "dotnet";

    private async Task<Process> BeginAsync(int port)
    {
        var process = Process.Start(new ProcessStartInfo(FindRuntime(), [_program, "--port", $"{port}", "--ends-with-input", "true", .. _arguments])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
        try
        {
            var greeting = await process.StandardOutput.ReadLineAsync(_ending.Token);
            if (greeting?.StartsWith(GREETING, StringComparison.Ordinal) != true)
                throw new InvalidOperationException($"The local server didn't start: {greeting ?? "it ended without a word"}");

            _ = PassOnAsync(process.StandardOutput);
            _ = ReviveAsync(process);
            Address = greeting[GREETING.Length..];
            return process;
        }
        catch
        {
            Address = ""; // Its port may be somebody else's by now.
            End(process);
            throw;
        }
    }

    /// <summary>Gives up when the server cannot start; whoever needs it then asks for it again.</summary>
    private async Task ReviveAsync(Process process)
    {
        try
        {
            await process.WaitForExitAsync(_ending.Token);
            await Task.Delay(TIME_TO_RECOVER, _ending.Token);
            await EnsureRunningAsync();
        }
        catch (OperationCanceledException) when (_ending.IsCancellationRequested) { }
        catch (Exception exception)
        {
            Log.Warning($"The server on this machine didn't come back: {exception.Message}");
        }
    }
}
