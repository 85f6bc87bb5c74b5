using Common.Backend;
using System.Diagnostics;

namespace LocalServer.Tests;

public class LocalServerProcessTests
{
    private static readonly string PROGRAM = Path.Combine(AppContext.BaseDirectory, "LocalServer.dll");

    [Fact]
    public async Task The_server_runs_as_long_as_its_program_holds_on_to_it()
    {
        var folder = Directory.CreateTempSubdirectory("local-server-process");
        using var http = new HttpClient();
        string address;
        using (var server = await LocalServerProcess.StartAsync(PROGRAM, ["--data", folder.FullName]))
        {
            address = server.Address;
            using var answer = await http.GetAsync(address + "auth/api/Client/SupportedVersions");
            Assert.True(answer.IsSuccessStatusCode);
        }

        await Assert.ThrowsAsync<HttpRequestException>(() => http.GetAsync(address));
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task Nobody_else_on_the_machine_may_read_the_data()
    {
        if (OperatingSystem.IsWindows()) return;

        var folder = Directory.CreateTempSubdirectory("local-server-process");
        var data = Path.Combine(folder.FullName, "server");
        using (await LocalServerProcess.StartAsync(PROGRAM, ["--data", data]))
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute, File.GetUnixFileMode(data));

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
                await process.WaitForExitAsync();
            }

            await server.EnsureRunningAsync();
            using var answer = await http.GetAsync(address + "auth/api/Client/SupportedVersions");
            Assert.True(answer.IsSuccessStatusCode);
        }

        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task A_server_that_cannot_start_is_reported()
    {
        var folder = Directory.CreateTempSubdirectory("local-server-process");

        var failure = await Assert.ThrowsAsync<InvalidOperationException>(
            () => LocalServerProcess.StartAsync(PROGRAM, ["--data", folder.FullName, "--content", folder.FullName]));

        Assert.Contains("didn't start", failure.Message);
        folder.Delete(recursive: true);
    }
}
