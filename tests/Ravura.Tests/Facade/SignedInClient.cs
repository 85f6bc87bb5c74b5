/*
 * Gives the tests of this namespace a ServerRavura that is signed in at a loopback server,
 * together with the list of requests it has sent. StartAsync builds the server and the client and
 * logs in; the token request gets a fixed answer, and the others go to the function of the test.
 * Client and server share one temporary data folder and one address, which stay the same over a
 * restart and end with Dispose.
 */
using Newtonsoft.Json;
using Ravura.Authorization;
using Ravura.Tests.Files;
using Ravura.Tests.Http;
using Ravura.Tests.Identity;

namespace Ravura.Tests.Facade;

/// <summary>A client that has signed in as the user of group 7 at a small server, which then answers as the test wants.</summary>
public sealed class SignedInClient : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("signed-in-client");
    private readonly LoopbackServer _server;

    private SignedInClient(Func<ReceivedRequest, Reply> answer)
    {
        // The token answer has to name the server's address, which exists only once the server
        // does. The lambda therefore captures this local, which is set by the time the first
        // request comes.
        LoopbackServer server = null!;
        server = _server = new LoopbackServer(
            request => request.Path.EndsWith("/connect/token") ? TokenAnswer(server.Address) : answer(request));
        Ravura = IdentityServer.Client(_server, DataFolder);
    }

    public ServerRavura Ravura { get; private set; }

    public string DataFolder => _folder.FullName;

    public string Address => _server.Address;

    /// <summary>Those after the login.</summary>
    public ReceivedRequest[] Requests => _server.Requests[1..];

    public static async Task<SignedInClient> StartAsync(Func<ReceivedRequest, Reply> answer)
    {
        var client = new SignedInClient(answer);
        await client.LogInAsync();
        return client;
    }

    /// <summary>
    /// A test may call this again after a logout. Requests leaves out just the first token request,
    /// so a later one appears in it.
    /// </summary>
    public async Task LogInAsync()
    {
        var login = await Ravura.LogInAsync(
            new UsernameAndPasswordCredentials { Username = "kim", Password = "secret" }, savePassword: false);
        Assert.True(login.IsSuccess, login.ErrorMessage);
    }

    /// <summary>As after the program has ended and begun anew.</summary>
    public Task RestartAsync()
    {
        // The new client gets the same folder, so it finds what the former one stored there.
        Ravura = IdentityServer.Client(_server, DataFolder);
        return LogInAsync();
    }

    public void Dispose()
    {
        _server.Dispose();
        FileService.DeleteFolder(_folder.FullName);
    }

    /// <summary>
    /// Each service gets a path prefix of its own, by which a test can tell from the recorded path
    /// which server was addressed.
    /// </summary>
    private static Reply TokenAnswer(string address) => new(Body: JsonConvert.SerializeObject(new Dictionary<string, string>
    {
        ["access_token"] = IdentityServer.AccessToken(new { UserId = 1, PrimaryGroupId = 7 }),
        ["refresh_token"] = "refresh-1",
        ["server_url"] = address + "main",
        ["assetmanager_server"] = address + "manager",
        ["client_server"] = address + "client",
        ["asset_server"] = address + "files",
        ["social_server"] = address + "social",
        ["notification_server"] = address + "notices",
        ["video_server"] = address + "videos/",
        ["chat_server"] = address + "chats",
    }));
}
