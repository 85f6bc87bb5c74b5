namespace Ravura.Http;

/// <summary>One request to a server: address, headers in the order in which they were added, and a body.</summary>
public sealed class HttpRequest(HttpTransport transport, Uri uri, HttpMethod method)
{
    private const string SIGNATURE = "Authorization";

    private readonly List<KeyValuePair<string, string>> _headers = [];

    private AuthToken? _token;
    private TokenRenewal? _renewal;
    private Func<Action, HttpContent>? _makeBody;
    private Stream? _streamedBody;

    public Uri Uri { get; } = uri;

    public HttpMethod Method { get; } = method;

    public IReadOnlyList<KeyValuePair<string, string>> Headers => _headers;

    /// <summary>How often the request is sent again when no answer came and nothing can happen twice.</summary>
    public int MaxRetries { get; set; }

    /// <summary>Limit for one whole exchange. Without it, the exchange may take as long as bytes keep moving.</summary>
    public TimeSpan? Timeout { get; set; }

    /// <summary>Whether a stored answer may be given and the new one be stored.</summary>
    public bool UseResponseCache { get; set; } = true;

    /// <summary>What is asked for may not be there yet, or at all; that is no fault to report.</summary>
    public bool MayFindNothing { get; set; }

    /// <summary>Names a change that must not happen twice, also when the user asks for it again because no answer came.</summary>
    public string? OnlyOnce { get; set; }

    /// <summary>Takes the body of a good answer, which then is not held in memory. It must be able to begin anew.</summary>
    public Stream? AnswerTarget { get; set; }

    public void AddHeader(string name, string value) => _headers.Add(new(name, value));

    public void Sign(AuthToken token, TokenRenewal? renewal)
    {
        (_token, _renewal) = (token, renewal);
        _headers.RemoveAll(header => header.Key == SIGNATURE);
        AddHeader(SIGNATURE, "Bearer " + token.Value);
    }

    public void SetBody(byte[] bytes) => _makeBody = moved => new StreamBody(new MemoryStream(bytes), 0, moved);

    /// <summary>Sends what the stream holds from its current position on; the stream is closed when the exchange ends.</summary>
    public void SetBody(Stream stream)
    {
        _streamedBody = stream;
        var start = stream.CanSeek ? stream.Position : 0;
        _makeBody = moved => new StreamBody(stream, start, moved);
    }

    /// <summary>For forms. The body is made anew for each attempt, since a content object can be sent only once.</summary>
    public void SetBody(Func<HttpContent> makeBody) => _makeBody = _ => makeBody();

    /// <exception cref="OperationCanceledException">The given token was cancelled.</exception>
    /// <exception cref="TimeoutException">The server went silent.</exception>
    /// <exception cref="HttpRequestException">No answer came.</exception>
    public async Task<HttpResponse> SendAsync(CancellationToken token = default)
    {
        try
        {
            return await transport.SendAsync(this, token).ConfigureAwait(false);
        }
        finally
        {
            if (_streamedBody is not null) await _streamedBody.DisposeAsync().ConfigureAwait(false);
        }
    }

    /// <summary>
    /// The change that was last sent to this address without an answer has turned out to be made. The same again is a new one.
    /// </summary>
    public void Settle() => transport.Settle(Uri);

    internal string IdempotencyKey { get; set; } = Guid.NewGuid().ToString();

    internal bool CanBeSentAgain => _streamedBody is null or { CanSeek: true };

    /// <summary>For a server that takes the token no more.</summary>
    /// <returns>False when the login cannot be renewed, or none is needed.</returns>
    internal async Task<bool> SignAnewAsync(CancellationToken token)
    {
        if (_token is null || _renewal is null) return false;
        if (await _renewal.Replace(_token).WaitAsync(token).ConfigureAwait(false) is not { } renewed) return false;

        Sign(renewed, _renewal);
        return true;
    }

    internal HttpRequestMessage ToMessage(Action moved, bool hasKey)
    {
        var message = new HttpRequestMessage(Method, Uri)
        {
            Version = System.Net.HttpVersion.Version20,
            VersionPolicy = HttpVersionPolicy.RequestVersionOrLower,
            Content = MakeContent(moved),
        };
        foreach (var (name, value) in _headers)
            if (!message.Headers.TryAddWithoutValidation(name, value)) SetContentHeader(message.Content, name, value);
        if (hasKey) message.Headers.Add(Idempotency.KEY_HEADER, IdempotencyKey);
        return message;
    }

    // A change without a body still gets an empty one: the platform repeats body-less requests on its own when a
    // kept-open connection breaks, and a purchase would then be made twice.
    private HttpContent? MakeContent(Action moved) =>
        _makeBody?.Invoke(moved) ?? (HttpTransport.OnlyReads(Method) ? null : new ByteArrayContent([]));

    private static void SetContentHeader(HttpContent? content, string name, string value)
    {
        content?.Headers.Remove(name);
        content?.Headers.TryAddWithoutValidation(name, value);
    }
}
