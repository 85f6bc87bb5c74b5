/*
 * Supplies the identity tests with token answers and with clients set up to use a test server.
 * AccessToken builds a token from claims, TokenAnswer wraps it in the JSON of a login answer, and
 * Client creates a ServerRavura for an address and a data folder. Two clients on the same folder
 * share what is stored there, which is how tests play a restart of the program.
 */
using System.Text;
using Newtonsoft.Json;
using Ravura.Authorization;
using Ravura.Tests.Http;

namespace Ravura.Tests.Identity;

/// <summary>What an identity server answers, for tests that need no real one.</summary>
public static class IdentityServer
{
    /// <summary>
    /// Tests replace the text refresh-1 or a key name in the finished JSON to vary the answer, so a
    /// change to these strings can silently turn such a replacement into nothing.
    /// </summary>
    public static string TokenAnswer(string accessToken, string? chatServer = "http://h/chats") => JsonConvert.SerializeObject(new Dictionary<string, string?>
    {
        ["access_token"] = accessToken,
        ["refresh_token"] = "refresh-1",
        ["server_url"] = "http://h/main/",
        ["assetmanager_server"] = "http://h/manager",
        ["client_server"] = "http://h/client",
        ["asset_server"] = "http://h/files",
        ["social_server"] = "http://h/social",
        ["notification_server"] = "http://h/notices",
        ["video_server"] = "http://h/videos/v2/",
        ["chat_server"] = chatServer,
    });

    /// <summary>
    /// Only the middle part carries data; head and signature are fixed words. The payload is base64
    /// without padding: the 13 bytes of {"UserId":42} give 20 characters, of which the two trailing
    /// equals signs are cut.
    /// </summary>
    public static string AccessToken(object claims)
    {
        var payload = Convert.ToBase64String(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(claims)));
        return $"head.{payload.TrimEnd('=')}.signature";
    }

    public static ServerRavura Client(LoopbackServer server, string dataFolder) => Client(server.Address, dataFolder);

    public static ServerRavura Client(string address, string dataFolder)
    {
        var backend = new BackendSettings { ClientIdAndSecret = "Server:secret" };
        backend.FillIn(address);
        // The device id and the version are expected literally by tests on login headers and on
        // compatibility.
        return new ServerRavura(new RavuraOptions
        {
            DataFolder = dataFolder, DeviceId = "device-1", Version = "1.27.3", Backend = backend, Clock = new PauselessClock(),
        });
    }

    /// <summary>The client asks again at once where it would wait.</summary>
    private sealed class PauselessClock : TimeProvider
    {
        /// <summary>
        /// The requested delay is dropped, so a time limit set through this clock would also run
        /// out at once. Only timers are changed; the time of day stays real.
        /// </summary>
        public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
            base.CreateTimer(callback, state, TimeSpan.Zero, period);
    }
}
