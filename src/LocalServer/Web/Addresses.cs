using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;

namespace LocalServer.Web;

/// <summary>Under which addresses the client reaches the server's areas.</summary>
public class Addresses(IServer server)
{
    /// <summary>Known once the server listens. Ends with "/".</summary>
    public string Root => server.Features.Get<IServerAddressesFeature>()!.Addresses.Single() + "/";

    public string Client => Root + "client";
    public string Videos => Root + "videos/";
    public string Chats => Root + "chats";
    public string Notices => Root + "notices";
    public string Files => Root + "files";
    public string Manager => Root + "manager";

    public string MusicProvider => Root + "music/";

    /// <summary>Addresses that need no token, since their last part cannot be guessed.</summary>
    public string Open => Root + "open/";

    public string MediaOf(string? version) => $"{Open}media/{version ?? "missing"}";

    // Nothing is asked there, but the client needs an address for each.
    public string Main => Root + "main";
    public string Social => Root + "social";
}
