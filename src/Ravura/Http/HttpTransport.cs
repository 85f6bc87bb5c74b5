/*
 * Carries a request through nested steps: SendAsync picks the idempotency key, SendSignedAsync
 * repeats after a renewed login, SendUntilAnsweredAsync retries with growing pauses, SendOnceAsync
 * sets the time limit, and ExchangeAsync turns to the response cache and the network. Requests
 * share the connections, the keys of unanswered changes, and the list of servers that honour such
 * keys, which is learned from their answers. A body that cannot be read again rules out a repeat
 * at each of these steps.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Net;
using System.Text.RegularExpressions;
using Engine;

namespace Ravura.Http;

/// <summary>Sends the requests of the backend client over shared connections, and answers what it may from its response cache.</summary>
public sealed partial class HttpTransport(string userAgent, ResponseCache? cache = null)
{
    private static readonly TimeSpan CONNECT_LIMIT = TimeSpan.FromSeconds(20);
    private static readonly TimeSpan FIRST_RETRY_PAUSE = TimeSpan.FromMilliseconds(100);

    /// <summary>Servers that make a change once, however often it is sent.</summary>
    private readonly ConcurrentDictionary<string, bool> _idempotentServers = [];

    private readonly UnansweredChanges _unanswered = new(TimeProvider.System);

    /// <summary>
    /// Made by the first exchange that needs the network. Setting a ping value clears it, so the
    /// next exchange connects with the new values while those under way go on over the old
    /// connections.
    /// </summary>
    private HttpMessageInvoker? _connections;
    private TimeSpan _pingFrequency = TimeSpan.FromSeconds(2);
    private TimeSpan _pingTimeout = TimeSpan.FromSeconds(6);

    public ResponseCache? Cache { get; } = cache;

    /// <summary>How long an exchange may stand still.</summary>
    public TimeSpan SilenceLimit { get; init; } = TimeSpan.FromSeconds(60);

    /// <summary>Time between two HTTP/2 pings; a change holds for new connections.</summary>
    public TimeSpan PingFrequency
    {
        get => _pingFrequency;
        set => (_pingFrequency, _connections) = (value, null);
    }

    /// <summary>How long the answer to a ping may take before the connection counts as dead.</summary>
    public TimeSpan PingTimeout
    {
        get => _pingTimeout;
        set => (_pingTimeout, _connections) = (value, null);
    }

    public LogLevel LogLevel { get; set; } = LogLevel.Warning;

    /// <summary>
    /// Read when the connections are made, so it has to be set before the first exchange.
    /// </summary>
    internal IWebProxy? Proxy { get; set; }

    /// <summary>
    /// PUT and DELETE count as changes too: they get an empty body if they have none, and are
    /// repeated only with a key or when no connection came about.
    /// </summary>
    internal static bool OnlyReads(HttpMethod method) => method == HttpMethod.Get || method == HttpMethod.Head;

    internal async Task<HttpResponse> SendAsync(HttpRequest request, CancellationToken token)
    {
        if (request.OnlyOnce is not { } change) return await SendSignedAsync(request, token).ConfigureAwait(false);

        // A key kept from an earlier try of the same change at the same address wins over the
        // request's own, so that a server which made the change then can recognise it.
        request.IdempotencyKey = _unanswered.Take(request.Uri, change) ?? request.IdempotencyKey;
        // Stays false when sending throws, so the key is also kept after a timeout, a broken
        // connection or a cancellation.
        var isAnswered = false;
        try
        {
            var response = await SendSignedAsync(request, token).ConfigureAwait(false);
            // A 502, 503 or 504 leaves open whether the change was made. Other statuses, even a
            // 400 or 500, settle it, and asking again then counts as a new change.
            isAnswered = !IsServerBusy(response);
            return response;
        }
        finally
        {
            if (!isAnswered) _unanswered.Keep(request.Uri, change, request.IdempotencyKey);
        }
    }

    internal void Settle(Uri address) => _unanswered.Forget(address);

    /// <summary>Who has signed in too long ago is refused before anything happens, so the request goes out once more after a renewal.</summary>
    private async Task<HttpResponse> SendSignedAsync(HttpRequest request, CancellationToken token)
    {
        var response = await SendUntilAnsweredAsync(request, token).ConfigureAwait(false);
        // Renewal replaces the Authorization header in the request itself. It comes before the
        // check of the body, so with a body that cannot be replayed the login is renewed all the
        // same, but the caller gets the 401. A second 401 is returned too.
        var canBeSigned = response.StatusCode == (int)HttpStatusCode.Unauthorized && await request.SignAnewAsync(token).ConfigureAwait(false);
        return canBeSigned && request.CanBeSentAgain ? await SendUntilAnsweredAsync(request, token).ConfigureAwait(false) : response;
    }

    private async Task<HttpResponse> SendUntilAnsweredAsync(HttpRequest request, CancellationToken token)
    {
        // The key goes only to servers that announced support in an earlier answer, so the first
        // change sent to a server goes without one. The choice holds for all tries of this loop,
        // even if an answer brings the announcement meanwhile.
        var hasKey = !OnlyReads(request.Method) && _idempotentServers.ContainsKey(request.Uri.Authority);
        for (var retries = 0; ; retries++)
        {
            string problem;
            try
            {
                var response = await SendOnceAsync(request, hasKey, token).ConfigureAwait(false);
                problem = response.StatusCode.ToString();
                // With MaxRetries 2, the tries run with retries 0, 1 and 2, three in all. After
                // the last, a busy answer is returned like any other, whereas an exception goes on
                // to the caller.
                var canRepeat = retries < request.MaxRetries && request.CanBeSentAgain && (OnlyReads(request.Method) || hasKey);
                if (!canRepeat || !IsServerBusy(response))
                {
                    var isExpected = response.IsSuccess || request.MayFindNothing && response.StatusCode == (int)HttpStatusCode.NotFound;
                    Report(isExpected ? LogLevel.Information : LogLevel.Warning, request, problem);
                    return response;
                }
            }
            catch (Exception e) when (retries < request.MaxRetries && request.CanBeSentAgain && CanRepeat(request.Method, e, hasKey))
            {
                problem = e.Message;
            }

            Report(LogLevel.Warning, request, $"{problem}; trying again");
            // Pauses double: 100 ms, 200 ms, then 400 ms.
            await Task.Delay(FIRST_RETRY_PAUSE * (1 << retries), token).ConfigureAwait(false);
        }
    }

    /// <summary>Somebody before the server has answered in its place, or it has too much to do at the moment.</summary>
    private static bool IsServerBusy(HttpResponse response) => (HttpStatusCode)response.StatusCode
        is HttpStatusCode.BadGateway or HttpStatusCode.ServiceUnavailable or HttpStatusCode.GatewayTimeout;

    /// <summary>
    /// Headers, bodies and queries stay out of the log: they hold tokens, passwords and codes. So do names in a path that nobody can
    /// guess: whoever knows such an address may use it.
    /// </summary>
    private void Report(LogLevel level, HttpRequest request, string outcome)
    {
        if (level < LogLevel) return;

        var line = $"{request.Method} {request.Uri.Authority}{Unguessable().Replace(request.Uri.AbsolutePath, "…")}: {outcome}";
        if (level >= LogLevel.Warning) Log.Warning(line);
        else Log.Info(line);
    }

    private async Task<HttpResponse> SendOnceAsync(HttpRequest request, bool hasKey, CancellationToken token)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(token);
        // Without a Timeout this is only the first deadline, and Moved pushes it back. With one,
        // it stands for the whole exchange.
        limit.CancelAfter(request.Timeout ?? SilenceLimit);
        try
        {
            using var message = request.ToMessage(Moved, hasKey);
            message.Headers.TryAddWithoutValidation("User-Agent", userAgent);
            message.Headers.TryAddWithoutValidation("Accept-Language", CultureInfo.CurrentUICulture.Name);
            // An answer written to a target leaves Data empty, so the cache must neither keep it
            // nor stand in for it.
            var cache = request is { UseResponseCache: true, AnswerTarget: null } ? Cache : null;
            return await ExchangeAsync(message, cache, request.AnswerTarget, Moved, limit.Token).ConfigureAwait(false);
        }
        catch (OperationCanceledException e) when (!token.IsCancellationRequested)
        {
            // CanRepeat does not accept this exception, so silence ends the request at once,
            // whatever MaxRetries says.
            throw new TimeoutException($"{request.Uri.Host} did not answer in time", e);
        }
        catch (HttpRequestException e) when (e.HttpRequestError == HttpRequestError.NameResolutionError)
        {
            // Every system has other words for it.
            throw new HttpRequestException(e.HttpRequestError, $"Could not resolve host '{request.Uri.Host}'", e);
        }

        // Runs whenever bytes of the request body or the answer move. With a limit of 60 seconds,
        // a transfer that moves something every 50 seconds can go on for hours.
        void Moved()
        {
            if (request.Timeout is null) limit.CancelAfter(SilenceLimit);
        }
    }

    private async Task<HttpResponse> ExchangeAsync(
        HttpRequestMessage message, ResponseCache? cache, Stream? target, Action moved, CancellationToken token)
    {
        // A fresh entry is returned without touching the network. A stale one makes the request
        // conditional: a 304 then renews the entry, and another answer is handed to Keep.
        var stored = cache?.Find(message);
        if (stored is { IsFresh: true }) return stored.Response;

        stored?.AskWhetherChanged(message);
        _connections ??= Connect();
        // Returns once the headers are there, as an invoker does not buffer the body; ReadAsync
        // fetches that piece by piece under the same limit.
        using var answer = await _connections.SendAsync(message, token).ConfigureAwait(false);
        moved();
        if (answer.Headers.Contains(Idempotency.SUPPORT_HEADER)) _idempotentServers[message.RequestUri!.Authority] = true;
        var response = await ReadAsync(answer, target, moved, token).ConfigureAwait(false);
        if (cache is null) return response;

        return stored is not null && answer.StatusCode == HttpStatusCode.NotModified
            ? cache.Renew(message, stored, response)
            : cache.Keep(message, response);
    }

    private static async Task<HttpResponse> ReadAsync(HttpResponseMessage answer, Stream? target, Action moved, CancellationToken token)
    {
        using var data = new MemoryStream();
        // The body of a failed answer goes to memory, so that the target never receives an error
        // text and the caller can read it in DataAsText.
        var receiver = target is not null && answer.IsSuccessStatusCode ? target : data;
        // Drops what an earlier try left in the target, which must therefore allow its length to
        // be set.
        receiver.SetLength(0);
        await using (var body = await answer.Content.ReadAsStreamAsync(token).ConfigureAwait(false))
        {
            var chunk = new byte[81920];
            int count;
            while ((count = await body.ReadAsync(chunk, token).ConfigureAwait(false)) > 0)
            {
                await WriteAsync(receiver, chunk.AsMemory(0, count), token).ConfigureAwait(false);
                moved();
            }
        }

        var headers = answer.Headers.Concat(answer.Content.Headers)
            .ToDictionary(header => header.Key, header => string.Join(", ", header.Value), StringComparer.OrdinalIgnoreCase);
        return new HttpResponse((int)answer.StatusCode, answer.ReasonPhrase ?? "", headers, data.ToArray());
    }

    private static async ValueTask WriteAsync(Stream receiver, ReadOnlyMemory<byte> bytes, CancellationToken token)
    {
        try
        {
            await receiver.WriteAsync(bytes, token).ConfigureAwait(false);
        }
        catch (IOException e)
        {
            // A full disk is not the server's fault: asking again would only fill it again.
            throw new InvalidOperationException(e.Message, e);
        }
    }

    /// <summary>
    /// Only what cannot happen twice is repeated: reading, requests that never left this machine, and those by whose key the server
    /// knows them again.
    /// </summary>
    internal static bool CanRepeat(HttpMethod method, Exception failure, bool hasKey = false) => failure switch
    {
        HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError or HttpRequestError.ConnectionError
            or HttpRequestError.SecureConnectionError or HttpRequestError.ProxyTunnelError } => true,
        HttpRequestException or IOException => hasKey || OnlyReads(method),
        _ => false,
    };

    /// <summary>
    /// Pings go out only while a request is active; with the default values a dead HTTP/2
    /// connection is noticed after about 2 + 6 seconds. Connections are replaced after 15 minutes,
    /// so that changed DNS entries are picked up.
    /// </summary>
    private HttpMessageInvoker Connect() => new(new SocketsHttpHandler
    {
        AutomaticDecompression = DecompressionMethods.All,
        ConnectTimeout = CONNECT_LIMIT,
        KeepAlivePingDelay = PingFrequency,
        KeepAlivePingTimeout = PingTimeout,
        KeepAlivePingPolicy = HttpKeepAlivePingPolicy.WithActiveRequests,
        Proxy = Proxy,
        PooledConnectionLifetime = TimeSpan.FromMinutes(15),
        UseCookies = false,
    });

    /// <summary>
    /// Matches a path segment of 20 or more characters with a digit in it:
    /// "/files/a1b2c3d4e5f6a7b8c9d0" is logged as "/files/…", while "/File/PreUploadingUrl" stays
    /// readable.
    /// </summary>
    [GeneratedRegex(@"(?=[^/]*\d)[^/]{20,}")]
    private static partial Regex Unguessable();
}
