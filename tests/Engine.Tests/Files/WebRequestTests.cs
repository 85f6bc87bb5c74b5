/*
 * Serves a hand-written HTTP answer from a local TcpListener to see that SilenceLimit measures the
 * gap between pieces and not the whole download.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using WebRequest = Engine.Files.WebRequest;

namespace Engine.Tests.Files;

public sealed class WebRequestTests
{
    [Fact]
    public async Task A_slow_answer_is_waited_for_as_long_as_something_comes()
    {
        const int PIECES = 8;
        // Port 0 lets the system pick a free one; LocalEndpoint names it once the listener has
        // started.
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        using var request = new WebRequest($"http://{server.LocalEndpoint}/film.mp4") { SilenceLimit = TimeSpan.FromSeconds(3) };
        request.Send();

        using var client = await server.AcceptTcpClientAsync();
        var answer = client.GetStream();
        await answer.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nContent-Length: {PIECES}\r\n\r\n"));
        for (var sent = 0; sent < PIECES; sent++)
        {
            // Eight pauses of 0.5 seconds make 4 seconds, more than the limit of 3, while no
            // single gap comes near it.
            await Task.Delay(500);
            await answer.WriteAsync(new byte[1]);
        }

        await request.Completion!;
        Assert.True(request.IsSuccess, request.ErrorText);
        Assert.Equal(PIECES, request.Data.Length);
    }
}
