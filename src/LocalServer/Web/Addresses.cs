using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;

namespace LocalServer.Web;

/// <summary>Under which addresses the client reaches the server's areas.</summary>
public class Addresses(IServer server)
{
    /// <summary>Ends with "/".</summary>
    public string Root { get; } = server.Features.Get<IServerAddressesFeature>()!.Addresses.Single() + "/";

    public string Client => Root + "client";
    public string Videos => Root + "videos/";
    public string Chats => Root + "chats";
    public string Notices => Root + "notices";
    public string Files => Root + "files";
    public string Manager => Root + "manager";

    // Nothing is asked there, but the client needs an address for each.
    public string Main => Root + "main";
    public string Social => Root + "social";
}
