/*
 * Runs a small HTTP server on a loopback port for tests, with replies that can also break the
 * protocol. AcceptAsync takes connections and starts a ServeAsync for each, which reads requests
 * one after another, records them, asks the test's function for a Reply and writes it. The
 * function runs on the connection's task and may block to hold back an answer. Recorded requests
 * can be read at any time through Requests.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Ravura.Tests.Http;

public record ReceivedRequest(string Method, string Path, List<KeyValuePair<string, string>> Headers, string Body)
{
    /// <summary>
    /// Names are compared without regard to case. The first of several equal headers wins, and a
    /// missing one gives null.
    /// </summary>
    public string? Header(string name) =>
        Headers.Where(header => header.Key.Equals(name, StringComparison.OrdinalIgnoreCase)).Select(header => header.Value)
            .FirstOrDefault();
}

/// <summary>How the server behaves towards one request.</summary>
public record Reply(int Status = 200, string Body = "", string Headers = "")
{
    /// <summary>The connection stays open, and nothing comes.</summary>
    public static readonly Reply Silence = new();

    /// <summary>The connection ends without an answer.</summary>
    public static readonly Reply Break = new();

    /// <summary>The connection ends in the middle of the answer.</summary>
    public static readonly Reply BreakInside = new();

    /// <summary>What comes is not HTTP.</summary>
    public static readonly Reply Nonsense = new();

    /// <summary>
    /// When set, these are sent in place of Body, for content such as pictures that is not text.
    /// </summary>
    public byte[]? Bytes { get; init; }
}

/// <summary>A small server on this machine that can also misbehave.</summary>
public sealed class LoopbackServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose a free port, so several servers can run at once.
    /// </summary>
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly ConcurrentQueue<ReceivedRequest> _requests = new();
    private readonly Func<ReceivedRequest, Reply> _answer;

    /// <summary>Kept, or the garbage collector would close a connection on which nothing happens.</summary>
    private readonly ConcurrentBag<Task> _connections = [];

    public LoopbackServer(Func<ReceivedRequest, Reply> answer)
    {
        _answer = answer;
        // The chosen port is known only after the start, so Address has to be built after it.
        _listener.Start();
        Address = $"http://{_listener.LocalEndpoint}/";
        _ = AcceptAsync();
    }

    public string Address { get; }

    public ReceivedRequest[] Requests => [.. _requests];

    /// <summary>
    /// Closing the listener makes the pending accept throw, which ends AcceptAsync. Connections
    /// already open are not closed here.
    /// </summary>
    public void Dispose() => _listener.Dispose();

    private async Task AcceptAsync()
    {
        try
        {
            while (true)
            {
                _connections.Add(ServeAsync(await _listener.AcceptTcpClientAsync()));
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            // The test is over.
        }
    }

    private async Task ServeAsync(TcpClient connection)
    {
        using var _ = connection;

        // An answer that waits must not keep the next connection from being accepted.
        await Task.Yield();
        try
        {
            var stream = connection.GetStream();
            while (await ReadAsync(stream) is { } request)
            {
                // Recorded before the answer is asked for, so that a function holding its answer
                // back, or a test waiting for it, already finds this request in Requests.
                _requests.Enqueue(request);
                var reply = _answer(request);
                // Records compare by value, and the special replies have the same values as a
                // plain new Reply(). With == each ordinary empty 200 would be taken for Break.
                if (ReferenceEquals(reply, Reply.Break)) return;

                if (ReferenceEquals(reply, Reply.Silence)) await Task.Delay(Timeout.Infinite);
                await stream.WriteAsync(BytesOf(reply));
                if (ReferenceEquals(reply, Reply.BreakInside) || ReferenceEquals(reply, Reply.Nonsense)) return;
            }
        }
        catch (IOException)
        {
            // The client has gone.
        }
    }

    private static byte[] BytesOf(Reply reply)
    {
        if (ReferenceEquals(reply, Reply.Nonsense)) return "Good evening!\n\n"u8.ToArray();
        // 500 bytes are promised and only six follow before the connection closes, so the client
        // knows that the answer is incomplete.
        if (ReferenceEquals(reply, Reply.BreakInside)) return "HTTP/1.1 200 OK\r\nContent-Length: 500\r\n\r\n{\"half"u8.ToArray();

        var body = reply.Bytes ?? Encoding.UTF8.GetBytes(reply.Body);
        // The length counts bytes, not characters: "héllo" has 6. Each line in Headers must bring
        // its own \r\n, because the last one here makes the empty line that ends the head.
        var head = $"HTTP/1.1 {reply.Status} {(HttpStatusCode)reply.Status}\r\nContent-Length: {body.Length}\r\n{reply.Headers}\r\n";
        return [.. Encoding.ASCII.GetBytes(head), .. body];
    }

    private static async Task<ReceivedRequest?> ReadAsync(NetworkStream stream)
    {
        // A closed connection gives null and an empty line gives no text. Both end the loop in
        // ServeAsync.
        if (await ReadLineAsync(stream) is not { Length: > 0 } first) return null;

        var headers = new List<KeyValuePair<string, string>>();
        while (await ReadLineAsync(stream) is { Length: > 0 } line)
        {
            var colon = line.IndexOf(':');
            // Only the first colon separates, so a value may contain others.
            headers.Add(new(line[..colon], line[(colon + 1)..].Trim()));
        }

        var words = first.Split(' ');
        var request = new ReceivedRequest(words[0], words[1], headers, "");
        if (request.Header("Transfer-Encoding") == "chunked") return request with { Body = await ReadChunksAsync(stream) };

        return request with { Body = await ReadTextAsync(stream, int.Parse(request.Header("Content-Length") ?? "0")) };
    }

    private static async Task<string> ReadChunksAsync(NetworkStream stream)
    {
        var body = new StringBuilder();
        // Chunk sizes are hexadecimal, "1a" being 26 bytes, and a size of 0 ends the body.
        while (Convert.ToInt32(await ReadLineAsync(stream), 16) is > 0 and var length)
        {
            body.Append(await ReadTextAsync(stream, length));
            await ReadLineAsync(stream);
        }
        // The empty line after the last chunk must be consumed, or the next ReadAsync would take
        // it for the end of the connection.
        await ReadLineAsync(stream);
        return body.ToString();
    }

    private static async Task<string> ReadTextAsync(NetworkStream stream, int length)
    {
        var bytes = new byte[length];
        await stream.ReadExactlyAsync(bytes);
        return Encoding.UTF8.GetString(bytes);
    }

    private static async Task<string?> ReadLineAsync(NetworkStream stream)
    {
        var line = new StringBuilder();
        var one = new byte[1];
        // Reading single bytes takes nothing beyond the line, so the body is still in the stream
        // for the next reader.
        while (await stream.ReadAsync(one) == 1)
        {
            if (one[0] == '\n') return line.ToString().TrimEnd('\r');

            line.Append((char)one[0]);
        }
        return null;
    }
}
