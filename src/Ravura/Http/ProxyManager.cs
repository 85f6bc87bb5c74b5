using System.Net;

namespace Ravura.Http;

/// <summary>Leads the traffic through a debugging proxy when the settings ask for one.</summary>
public sealed class ProxyManager(IRavuraSettings ravuraSettings)
{
    public bool ProxyEnabled => ravuraSettings.UseProxy;

    public void SetupGlobalForHttpRequests(HttpTransport transport) => transport.Proxy = MakeProxy();

    public void SetupProxy(SocketsHttpHandler handler) => handler.Proxy = MakeProxy();

    private WebProxy MakeProxy() => new(ravuraSettings.ProxyIP, ravuraSettings.ProxyPort);
}
