using System.Diagnostics;

namespace Kavomi.App.Backend;

/// <summary>
/// The server on this machine, started as a child of the program. It lives as long as its standard input is open, so it also
/// ends when the program is killed.
/// </summary>
public sealed class LocalServerProcess : IDisposable
{
    private const string GREETING = "Listening on ";
    private static readonly TimeSpan TIME_TO_END = TimeSpan.FromSeconds(5);

    private readonly Process _process;

    private LocalServerProcess(Process process, string address)
    {
        _process = process;
        Address = address;
    }

    /// <summary>Where "./run" builds the server: beside the program's own folder.</summary>
    public static string DefaultProgram => Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "..", "server", "LocalServer.dll"));

    /// <summary>Ends with "/".</summary>
    public string Address { get; }

    public bool IsRunning => !_process.HasExited;

    /// <summary>Answers once the server does; what it writes later, such as sign-in codes, goes to the program's own output.</summary>
    public static async Task<LocalServerProcess> StartAsync(string program, IEnumerable<string> arguments, CancellationToken token = default)
    {
        var process = Process.Start(new ProcessStartInfo(FindRuntime(), [program, "--port", "0", .. arguments])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
        try
        {
            var greeting = await process.StandardOutput.ReadLineAsync(token);
            if (greeting?.StartsWith(GREETING, StringComparison.Ordinal) != true)
                throw new InvalidOperationException($"The local server didn't start: {greeting ?? "it ended without a word"}");

            _ = PassOnAsync(process.StandardOutput);
            return new LocalServerProcess(process, greeting[GREETING.Length..]);
        }
        catch
        {
            End(process);
            throw;
        }
    }

    public void Dispose() => End(_process);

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
}
