/*
 * Builds the requests and clients with which one session talks to its servers. A token stored by
 * SetToken reaches only what is created afterwards, since it is read at the moment of creation.
 * Backend requests run over the shared transport and can renew a refused token, whereas a client
 * from CreateClient has its own connections and a fixed Bearer header.
 */
using System.Net.Http.Headers;

namespace Ravura.Http;

public sealed class RequestHelper(HttpTransport transport, ProxyManager proxyManager, string sessionId, IRavuraSettings ravuraSettings)
    : IRequestHelper
{
    private const int REQUEST_RETRIES_COUNT = 3;
    private const string SessionHeader = "X-Session-Id";
    private const string EngineVersionHeader = "x-engine-version";
    private const string ProtobufFormat = "application/vnd.google.protobuf";

    private AuthToken? _token;
    private TokenRenewal? _renewal;

    public AuthToken? Token => _token;

    /// <summary>
    /// Both fields change together: leaving out the renewal also drops the earlier one.
    /// </summary>
    public void SetToken(AuthToken? token, TokenRenewal? renewal = null) => (_token, _renewal) = (token, renewal);

    public HttpRequest CreateRequest(string url, HttpMethod method, bool addToken, bool protobuf) =>
        CreateRequest(new Uri(url), method, addToken, protobuf);

    public HttpRequest CreateRequest(Uri uri, HttpMethod method, bool addToken, bool protobuf)
    {
        var request = new HttpRequest(transport, uri, method) { MaxRetries = REQUEST_RETRIES_COUNT };
        // Without a token the request goes out unsigned instead of failing.
        if (addToken && _token is { } token) request.Sign(token, _renewal);
        if (protobuf && ravuraSettings.UseProtobuf) request.AddHeader("Accept", ProtobufFormat);
        request.AddHeader(SessionHeader, sessionId);
        request.AddHeader(EngineVersionHeader, EngineConstants.EngineVersion);
        return request;
    }

    public HttpRequest CreateOutsideRequest(string url) =>
        new(transport, new Uri(url), HttpMethod.Get) { MaxRetries = REQUEST_RETRIES_COUNT };

    public HttpClient CreateClient(bool addToken, bool addRetryPolicy)
    {
        var connections = new SocketsHttpHandler();
        // The proxy of the shared transport does not reach this new handler, so it is set here
        // too.
        if (proxyManager.ProxyEnabled) proxyManager.SetupProxy(connections);

        // Disposing the client also disposes the handlers it wraps.
        var client = new HttpClient(addRetryPolicy ? new RetryHandler(connections) : connections);
        if (addToken && _token is { } token)
            client.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Bearer", token.Value);
        client.DefaultRequestHeaders.Add(SessionHeader, sessionId);
        return client;
    }
}
