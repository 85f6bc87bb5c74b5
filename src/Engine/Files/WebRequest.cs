/*
 * Fetches the bytes at an http, https or file address without blocking the calling thread. Send
 * starts RunAsync once, and IsOver and IsSuccess follow its task in Completion. The outcome in
 * Data, Status, Error and ErrorText is settled when that task ends, while ReceivedBytes already
 * grows during a download. One token source serves both Abort and the silence limit, so either
 * ends a running request as a Connection error.
 */
namespace Engine.Files;

public enum WebRequestError
{
    None,

    /// <summary>No answer came: no network, no such host, a time-out, or the request was aborted.</summary>
    Connection,

    /// <summary>The server answered with a status of 400 or above.</summary>
    Http,
}

/// <summary>A GET request that routines wait for and tasks await. Reads "file://" addresses too.</summary>
public sealed class WebRequest : Wait, IDisposable
{
    /// <summary>
    /// Shared by the requests so that connections are reused. Its own time-out is off because
    /// SilenceLimit bounds the pauses, not the whole transfer.
    /// </summary>
    private static readonly HttpClient CLIENT = new() { Timeout = Timeout.InfiniteTimeSpan };

    private readonly CancellationTokenSource _abort = new();
    private readonly Uri _address;
    private readonly Dictionary<string, string> _headers = [];

    public WebRequest(string address)
    {
        _address = new Uri(address);
        if (_address.Scheme is not ("http" or "https" or "file"))
            throw new ArgumentException($"'{_address.Scheme}' addresses are not opened.", nameof(address));
    }

    /// <summary>How long nothing may come before the request is given up. A slow line takes its time.</summary>
    public TimeSpan SilenceLimit { get; init; } = TimeSpan.FromSeconds(30);

    /// <summary>
    /// False until Send is called, so waiting for an unsent request does not end.
    /// </summary>
    public override bool IsOver => Completion?.IsCompleted ?? false;

    public Task? Completion { get; private set; }

    public bool IsSuccess => IsOver && Error == WebRequestError.None;

    public WebRequestError Error { get; private set; }

    public string ErrorText { get; private set; } = "";

    public int Status { get; private set; }

    public long ReceivedBytes { get; private set; }

    /// <summary>
    /// Set only when the whole body is in: it stays empty after a broken download, even if
    /// ReceivedBytes is above zero, but holds the server's answer after an Http error.
    /// </summary>
    public byte[] Data { get; private set; } = [];

    public string Text => System.Text.Encoding.UTF8.GetString(Data);

    /// <summary>
    /// Has an effect only before Send, which copies the headers into the message. A repeated name
    /// replaces the value, and file addresses use none.
    /// </summary>
    public void SetHeader(string name, string value) => _headers[name] = value;

    public WebRequest Send()
    {
        Completion ??= RunAsync();
        return this;
    }

    public void Abort() => _abort.Cancel();

    public void Dispose()
    {
        Abort();
        _abort.Dispose();
    }

    private async Task RunAsync()
    {
        try
        {
            _abort.CancelAfter(SilenceLimit);
            if (_address.IsFile) Data = await File.ReadAllBytesAsync(_address.LocalPath, _abort.Token).ConfigureAwait(false);
            else await DownloadAsync().ConfigureAwait(false);
            ReceivedBytes = Data.Length;
        }
        catch (Exception exception)
            when (exception is HttpRequestException or IOException or OperationCanceledException or UnauthorizedAccessException)
        {
            (Error, ErrorText) = (WebRequestError.Connection, exception is OperationCanceledException
                ? "The request took too long or was aborted."
                : exception.Message);
        }
    }

    private async Task DownloadAsync()
    {
        using var message = new HttpRequestMessage(HttpMethod.Get, _address);
        foreach (var (name, value) in _headers) message.Headers.TryAddWithoutValidation(name, value);
        // Returns as soon as the headers are in, so that the loop below can count the bytes and
        // watch for silence.
        using var answer = await CLIENT.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, _abort.Token).ConfigureAwait(false);
        Status = (int)answer.StatusCode;

        await using var body = await answer.Content.ReadAsStreamAsync(_abort.Token).ConfigureAwait(false);
        using var received = new MemoryStream();
        var buffer = new byte[81_920];
        for (int read; (read = await body.ReadAsync(buffer, _abort.Token).ConfigureAwait(false)) > 0;)
        {
            received.Write(buffer, 0, read);
            ReceivedBytes = received.Length;
            // Each chunk restarts the limit: at 30 seconds, a line that brings something every 20
            // seconds goes on, while a gap of 30 cancels the request.
            _abort.CancelAfter(SilenceLimit);
        }

        Data = received.ToArray();
        if (Status >= 400) (Error, ErrorText) = (WebRequestError.Http, $"HTTP {Status} {answer.ReasonPhrase}");
    }
}
