using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.RegularExpressions;

namespace Kavomi.Walk;

/// <summary>What a line does with a request.</summary>
internal enum Fate
{
    Answered,
    Refused,

    /// <summary>It reaches the server, but no answer comes back.</summary>
    Unanswered,

    /// <summary>Its answer takes <see cref="PoorLine.LATENESS"/>.</summary>
    Late,

    /// <summary>The connection stays open without a word, for <see cref="PoorLine.SILENCE"/>.</summary>
    Silent,

    /// <summary>It never reaches the server, and nobody says so.</summary>
    Stuck,

    /// <summary>Its answer comes when the line is told to <see cref="PoorLine.LetGo"/>.</summary>
    Held,
}

/// <summary>Lies between the program and its server. On demand it is slow, refuses a part of the requests, or loses answers.</summary>
internal sealed partial class PoorLine : IWebProxy
{
    /// <summary>What refused requests are answered with.</summary>
    public const string REFUSAL = "Too many requests at once";

    /// <summary>Of a request, in letters. Films are longer.</summary>
    private const int MOST_KEPT = 1_000_000;

    public static readonly TimeSpan LATENESS = TimeSpan.FromSeconds(10);

    /// <summary>Nobody looks at a wheel for so long.</summary>
    public static readonly TimeSpan SILENCE = TimeSpan.FromSeconds(25);

    private static readonly byte[] REFUSING_ANSWER = Encoding.ASCII.GetBytes(
        $"HTTP/1.1 503 Service Unavailable\r\nContent-Length: {REFUSAL.Length}\r\nConnection: close\r\n\r\n{REFUSAL}");

    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly int? _onlyPort;
    private TaskCompletionSource _lettingGo = new();
    private int _delayed;

    /// <summary>Holds for all requests of the visits that begin from now on.</summary>
    /// <param name="onlyPort">Of the server that is meant, where there are several.</param>
    public PoorLine(int? onlyPort = null)
    {
        _onlyPort = onlyPort;
        _listener.Start();
        _ = ListenAsync();
        HttpClient.DefaultProxy = this;
    }

    public ICredentials? Credentials { get; set; }

    public TimeSpan LongestDelay { get; set; }

    public double RefusedShare { get; set; }

    /// <summary>How many of the requests reach the server without an answer coming back.</summary>
    public double LostShare { get; set; }

    /// <summary>Says by method and address what becomes of a request.</summary>
    public Func<string, Fate>? Decide { get; set; }

    /// <summary>Whether somebody still waits for a late or silent answer.</summary>
    public bool IsDelaying => _delayed > 0;

    /// <summary>Each request that the server has carried out, whole.</summary>
    public event Action<string>? Accepted;

    /// <summary>One fate for all requests whose method and address fit a pattern.</summary>
    public static Func<string, Fate> For(string pattern, Fate fate) =>
        request => Regex.IsMatch(request, pattern, RegexOptions.IgnoreCase) ? fate : Fate.Answered;

    /// <summary>All answers that were held come now.</summary>
    public void LetGo()
    {
        var held = _lettingGo;
        _lettingGo = new TaskCompletionSource();
        held.SetResult();
    }

    public Uri GetProxy(Uri destination) => new($"http://{_listener.LocalEndpoint}");

    public bool IsBypassed(Uri host) => !host.IsLoopback || host.Port != (_onlyPort ?? host.Port);

    [GeneratedRegex(@"^[A-Z]+ http\S+")]
    private static partial Regex RequestStart { get; }

    private async Task ListenAsync()
    {
        while (true) _ = ServeAsync(await _listener.AcceptTcpClientAsync());
    }

    private async Task ServeAsync(TcpClient program)
    {
        using var server = new TcpClient();
        using var ending = program;
        try
        {
            var (asking, buffer) = (program.GetStream(), new byte[65536]);
            var (fate, serverPort, sent) = (Fate.Answered, 0, new StringBuilder());
            while (await asking.ReadAsync(buffer) is > 0 and var count)
            {
                await Task.Delay(LongestDelay * Random.Shared.NextDouble());
                var text = Encoding.UTF8.GetString(buffer, 0, count);
                var request = RequestStart.Match(text);
                if (request.Success)
                {
                    sent.Clear();

                    // What an earlier visit has left behind still asks the server of that visit.
                    (fate, serverPort) = (FateOf(request.Value), new Uri(request.Value.Split(' ')[1]).Port);
                }

                if (sent.Length < MOST_KEPT) sent.Append(text);
                if (fate == Fate.Refused || Random.Shared.NextDouble() < RefusedShare)
                {
                    await asking.WriteAsync(REFUSING_ANSWER);
                    return;
                }

                if (fate == Fate.Stuck)
                {
                    await Task.Delay(SILENCE);
                    return;
                }

                if (!server.Connected)
                {
                    await server.ConnectAsync(IPAddress.Loopback, serverPort);
                    _ = AnswerAsync(server, program, () => fate, sent);
                }

                await server.GetStream().WriteAsync(buffer.AsMemory(0, count));
            }
        }
        catch (Exception exception) when (exception is IOException or SocketException or InvalidOperationException)
        {
            // One of the two has gone, and the other one sees its connection end.
        }
    }

    private Fate FateOf(string request) =>
        Decide?.Invoke(request) is { } decided and not Fate.Answered ? decided
        : Random.Shared.NextDouble() < LostShare ? Fate.Unanswered
        : Fate.Answered;

    private async Task AnswerAsync(TcpClient server, TcpClient program, Func<Fate> getFate, StringBuilder sent)
    {
        using var ending = program;
        try
        {
            var buffer = new byte[65536];
            while (await server.GetStream().ReadAsync(buffer) is > 0 and var count)
            {
                var (part, fate) = (Encoding.ASCII.GetString(buffer, 0, count), getFate());
                if (part.StartsWith("HTTP/1.1 2")) Accepted?.Invoke(sent.ToString());
                if (fate == Fate.Silent) await DelayAsync(SILENCE);
                if (fate is Fate.Unanswered or Fate.Silent) return;

                // A long answer comes in many parts.
                var isBeginning = part.StartsWith("HTTP/1.1 ");
                if (fate == Fate.Held && isBeginning) await _lettingGo.Task;
                if (fate == Fate.Late && isBeginning) await DelayAsync(LATENESS);
                await program.GetStream().WriteAsync(buffer.AsMemory(0, count));
            }
        }
        catch (Exception exception) when (exception is IOException or ObjectDisposedException)
        {
            // As above.
        }
    }

    private async Task DelayAsync(TimeSpan time)
    {
        Interlocked.Increment(ref _delayed);
        await Task.Delay(time);
        Interlocked.Decrement(ref _delayed);
    }
}
