/*
 * Listens on a free local port from its construction on and answers one connection after the other
 * until it is disposed. Each request is noted, then answered with the full length of the file but
 * only a share of its bytes, so that a share below 1 looks like a lost connection.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Engine.Tests.Video;

/// <summary>A web server that hands out one file, breaks off where it is told to, and remembers what it was asked.</summary>
public sealed class FlakyServer : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly byte[] _file;

    public FlakyServer(string path, double breaksOffAt = 1)
    {
        _file = File.ReadAllBytes(path);
        BreaksOffAt = breaksOffAt;
        _listener.Start();
        // Not awaited: it runs beside the test until Dispose closes the listener and the pending
        // accept throws.
        _ = ServeAsync();
    }

    public string Address => $"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}/film.mp4";

    public List<string> Requests { get; } = [];

    /// <summary>The share of the file that is sent.</summary>
    public double BreaksOffAt { get; set; }

    public void Dispose() => _listener.Dispose();

    private async Task ServeAsync()
    {
        while (true)
        {
            try
            {
                using var client = await _listener.AcceptTcpClientAsync();
                await AnswerAsync(client.GetStream());
            }
            catch (IOException)
            {
                // The player hung up.
            }
            catch (Exception e) when (e is ObjectDisposedException or SocketException)
            {
                return;
            }
        }
    }

    private async Task AnswerAsync(Stream stream)
    {
        using var reader = new StreamReader(stream, leaveOpen: true);
        var request = new StringBuilder();
        while (await reader.ReadLineAsync() is { Length: > 0 } line) request.AppendLine(line);
        lock (Requests) Requests.Add(request.ToString());
        // Sends the file from its first byte, whatever range was asked for.
        await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nContent-Length: {_file.Length}\r\nContent-Type: video/mp4\r\nConnection: close\r\n\r\n"));
        // At 0 the client gets only the headers.
        await stream.WriteAsync(_file.AsMemory(0, (int)(_file.Length * BreaksOffAt)));
    }
}
