/*
 * Starts the server as a separate process and checks its life from outside: start, end, death,
 * revival and failure. Most tests go through LocalServerProcess, whose disposal ends the program;
 * one starts dotnet by hand, and the last goes through BackendLauncher. Each test has a temporary
 * data folder, which is deleted only after the server that uses it has ended.
 */
using Common.Backend;
using Engine;
using Engine.Files;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace LocalServer.Tests;

public class LocalServerProcessTests
{
    /// <summary>
    /// The tests run the built program that lies beside their own assembly, not a server within the
    /// test process.
    /// </summary>
    private static readonly string PROGRAM = Path.Combine(AppContext.BaseDirectory, "LocalServer.dll");

    [Fact]
    public async Task The_server_runs_as_long_as_its_program_holds_on_to_it()
    {
        var folder = Directory.CreateTempSubdirectory("local-server-process");
        using var http = new HttpClient();
        // Declared outside the using block because it is needed once more after the server has
        // been disposed.
        string address;
        using (var server = await LocalServerProcess.StartAsync(PROGRAM, ["--data", folder.FullName]))
        {
            address = server.Address;
            using var answer = await http.GetAsync(address + "auth/api/Client/SupportedVersions");
            Assert.True(answer.IsSuccessStatusCode);
        }

        // Nobody listens at the address any more, so the connection itself fails. Any HTTP answer,
        // even an error status, would mean that the program is still running.
        await Assert.ThrowsAsync<HttpRequestException>(() => http.GetAsync(address));
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task Nobody_else_on_the_machine_may_read_the_data()
    {
        // Unix file modes can't be read on Windows, where File.GetUnixFileMode throws.
        if (OperatingSystem.IsWindows()) return;

        var folder = Directory.CreateTempSubdirectory("local-server-process");
        // A folder that doesn't exist yet, so that the program has to create it. The temporary
        // folder itself is already closed to others on Unix and would prove nothing.
        var data = Path.Combine(folder.FullName, "server");
        using (await LocalServerProcess.StartAsync(PROGRAM, ["--data", data]))
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, File.GetUnixFileMode(data));

        folder.Delete(recursive: true);
    }

    /// <summary>Whose Linux has no such data runs .NET in this mode.</summary>
    [Fact]
    public async Task A_system_without_data_of_cultures_knows_the_countries_with_rules()
    {
        var folder = Directory.CreateTempSubdirectory("local-server-process");
        // Started by hand because the environment of the process has to be set. With
        // --ends-with-input the program lives until its input is closed.
        using var server = Process.Start(new ProcessStartInfo("dotnet", [PROGRAM, "--data", folder.FullName, "--ends-with-input", "true"])
        {
            RedirectStandardInput = true, RedirectStandardOutput = true,
            Environment = { ["DOTNET_SYSTEM_GLOBALIZATION_INVARIANT"] = "1" },
        })!;
        // The address is the last word of the first line that the program prints. Reading that
        // line also waits until there is an address to call.
        var address = (await server.StandardOutput.ReadLineAsync())!.Split(' ')[^1];
        using var http = new HttpClient();

        Assert.Contains("DEU", await http.GetStringAsync(address + "client/api/country/DE"));
        // Has to come before the wait, which would otherwise not end, and the folder can be
        // deleted only after both.
        server.StandardInput.Close();
        await server.WaitForExitAsync();
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task A_server_that_has_died_comes_back_under_its_address()
    {
        var folder = Directory.CreateTempSubdirectory("local-server-process");
        using var http = new HttpClient();
        using (var server = await LocalServerProcess.StartAsync(PROGRAM, ["--data", folder.FullName]))
        {
            var address = server.Address;
            using (var process = Process.GetProcessById(server.ProcessId))
            {
                process.Kill();
                // Kill only asks for the end. Without this wait, EnsureRunningAsync could still
                // find the old process alive and do nothing.
                await process.WaitForExitAsync();
            }

            await server.EnsureRunningAsync();
            // Uses the address noted before the kill, so a revived server under a different port
            // would fail here.
            using var answer = await http.GetAsync(address + "auth/api/Client/SupportedVersions");
            Assert.True(answer.IsSuccessStatusCode);
        }

        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task A_server_whose_port_is_taken_meanwhile_gets_another()
    {
        var folder = Directory.CreateTempSubdirectory("local-server-process");
        using (var server = await LocalServerProcess.StartAsync(PROGRAM, ["--data", folder.FullName]))
        {
            var address = server.Address;
            using (var process = Process.GetProcessById(server.ProcessId))
            {
                process.Kill();
                await process.WaitForExitAsync();
            }

            // Takes the port while the server is dead, and keeps it until the block ends, so that
            // the old address can't be had again.
            using var other = new TcpListener(IPAddress.Loopback, new Uri(address).Port);
            other.Start();
            // The first attempt may fail over the taken port, and its exception is deliberately
            // let go. The second must succeed, under another address.
            await Record.ExceptionAsync(server.EnsureRunningAsync);
            await server.EnsureRunningAsync();
            Assert.NotEqual(address, server.Address);
        }

        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task A_server_waits_until_no_other_has_its_data()
    {
        var folder = Directory.CreateTempSubdirectory("local-server-process");
        // Holds the lock in the data folder as another server would, before the start begins.
        Assert.True(FileLock.TryTake(Path.Combine(folder.FullName, "server.lock"), out var other));

        // Not awaited, since it can't succeed while the lock is held.
        var start = LocalServerProcess.StartAsync(PROGRAM, ["--data", folder.FullName]);
        // A whole start and end in another folder serves as the measure of time: it is long enough
        // for a start that isn't held up.
        var ownFolder = Directory.CreateTempSubdirectory("local-server-process");
        (await LocalServerProcess.StartAsync(PROGRAM, ["--data", ownFolder.FullName])).Dispose();
        // Asks for success rather than mere completion, because the waiting start may have given
        // up with an exception by now.
        Assert.False(start.IsCompletedSuccessfully); // though one that began later has opened and ended
        other!.Dispose();

        // On a very busy machine the first has given up by now.
        using (await (start.IsFaulted ? LocalServerProcess.StartAsync(PROGRAM, ["--data", folder.FullName]) : start)) { }
        ownFolder.Delete(recursive: true);
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task A_server_that_cannot_start_is_reported()
    {
        var folder = Directory.CreateTempSubdirectory("local-server-process");

        // The content folder is an empty one, so the program finds nothing to serve and the start
        // has to fail with an exception instead of waiting on.
        var failure = await Assert.ThrowsAsync<InvalidOperationException>(
            () => LocalServerProcess.StartAsync(PROGRAM, ["--data", folder.FullName, "--content", folder.FullName]));

        Assert.Contains("didn't start", failure.Message);
        folder.Delete(recursive: true);
    }

    /// <summary>Whoever taps "Try again" while the program starts begins a second start beside the first one.</summary>
    [Fact]
    public void Every_start_is_told_why_there_is_no_server()
    {
        var folder = Directory.CreateTempSubdirectory("local-server-process");
        // A plain file occupies the name, so no folder called server can be created there and both
        // starts must fail.
        File.WriteAllText(Path.Combine(folder.FullName, "server"), "in the way");
        using var world = new Engine.World(new WorldSettings(WorldSettings.FindContent(), folder.FullName, new FixedTimeSource(1.0 / 30)));
        using var launcher = new BackendLauncher();

        // Both starts run off this thread, side by side on one launcher, while this thread keeps
        // the world stepping.
        var problems = Wait(world, Task.Run(() => Task.WhenAll(FindProblem(launcher), FindProblem(launcher))));

        Assert.All(problems, problem => Assert.Contains("didn't start", problem));
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// Without an exception there is no message to read and this line itself throws, so a start
    /// that unexpectedly succeeds fails the test too.
    /// </summary>
    private static async Task<string> FindProblem(BackendLauncher launcher) => (await Record.ExceptionAsync(launcher.OpenAsync)).Message;

    /// <summary>
    /// Steps the world between short waits of 5 ms, so that work which needs its steps can go on;
    /// merely blocking could wait forever. A failed task makes Wait throw, so it ends the loop as
    /// well.
    /// </summary>
    private static T Wait<T>(Engine.World world, Task<T> task)
    {
        while (!task.Wait(millisecondsTimeout: 5)) world.Step();
        return task.Result;
    }
}
