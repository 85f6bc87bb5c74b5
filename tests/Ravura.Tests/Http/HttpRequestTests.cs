/*
 * Sends HttpRequest objects to a LoopbackServer and checks what goes over the wire, when a request
 * is repeated and how failures surface. Most tests script the server with a queue of replies, one
 * for each expected request, and then count or compare what it received. Reads may be repeated
 * after a fault. Changes may be repeated only once the server has announced that it honours
 * idempotency keys, so those tests first send a GET and keep the same transport for what follows.
 */
using System.Text;
using Ravura.Http;

namespace Ravura.Tests.Http;

public class HttpRequestTests
{
    /// <summary>
    /// Each call makes a transport of its own. Tests in which one request depends on what an
    /// earlier one left behind share a transport instead.
    /// </summary>
    private static HttpRequest RequestTo(LoopbackServer server, HttpMethod method, int retries = 3) =>
        new(new HttpTransport("Ravura v.1.0"), new Uri(server.Address + "some/path"), method) { MaxRetries = retries };

    [Fact]
    public async Task Headers_arrive_in_the_order_in_which_they_were_added()
    {
        using var server = new LoopbackServer(_ => new Reply(Body: "héllo"));
        var request = RequestTo(server, HttpMethod.Post);
        request.AddHeader("X-Second", "2");
        request.AddHeader("Accept", "text/plain");
        request.AddHeader("X-First", "1");
        request.AddJsonContent("""{"a":"é"}""");

        var response = await request.SendAsync();

        Assert.Equal("héllo", response.DataAsText);
        var received = Assert.Single(server.Requests);
        // The platform adds headers of its own, so only the three added above are compared.
        Assert.Equal(["X-Second", "Accept", "X-First"], received.Headers.Select(header => header.Key).Where(name => name is "Accept" || name.StartsWith("X-")));
        Assert.Equal("application/json", received.Header("Content-Type"));
        Assert.Equal("Ravura v.1.0", received.Header("User-Agent"));
        Assert.Equal("""{"a":"é"}""", received.Body);
    }

    [Fact]
    public async Task Reading_goes_on_after_broken_connections()
    {
        // Two faults and one good answer need three requests, which three retries allow.
        var replies = new Queue<Reply>([Reply.Break, Reply.BreakInside, new Reply(Body: "at last")]);
        using var server = new LoopbackServer(_ => replies.Dequeue());

        var response = await RequestTo(server, HttpMethod.Get).SendAsync();

        Assert.Equal("at last", response.DataAsText);
    }

    [Theory]
    [InlineData("GET", 200)]
    [InlineData("POST", 503)]
    public async Task Only_reading_asks_a_busy_server_again(string method, int expected)
    {
        var count = 0;
        // Only the first request meets 503. The GET is repeated and ends with 200, while the POST
        // has to hand the 503 to its caller.
        using var server = new LoopbackServer(_ => new Reply(++count == 1 ? 503 : 200));

        Assert.Equal(expected, (await RequestTo(server, new HttpMethod(method)).SendAsync()).StatusCode);
    }

    [Fact]
    public async Task An_answer_received_into_a_stream_begins_anew_after_a_broken_connection()
    {
        // The broken answer delivers {"half before it ends. If the target were not emptied for the
        // second try, it would hold {"halfwhole.
        var replies = new Queue<Reply>([Reply.BreakInside, new Reply(Body: "whole")]);
        using var server = new LoopbackServer(_ => replies.Dequeue());
        using var target = new MemoryStream();
        var request = RequestTo(server, HttpMethod.Get);
        request.AnswerTarget = target;

        var response = await request.SendAsync();

        Assert.Equal("whole"u8.ToArray(), target.ToArray());
        Assert.Empty(response.Data);
    }

    [Fact]
    public async Task A_full_disk_is_no_reason_to_ask_again()
    {
        using var server = new LoopbackServer(_ => new Reply(Body: "more than fits"));
        var request = RequestTo(server, HttpMethod.Get);
        request.AnswerTarget = new FullDisk();

        // A failed write to the target is an IOException, just as a broken connection can be. It
        // has to surface as another type and, despite three retries, leave a single request at the
        // server.
        var failure = await Assert.ThrowsAsync<InvalidOperationException>(() => request.SendAsync());

        Assert.Equal("No space left on device", failure.Message);
        Assert.Single(server.Requests);
    }

    [Theory]
    [InlineData("POST", true)]
    [InlineData("POST", false)]
    [InlineData("PUT", true)]
    [InlineData("DELETE", false)]
    public async Task A_change_whose_answer_was_lost_is_not_made_twice(string method, bool withBody)
    {
        // The GET is answered properly to leave a used connection behind, and each change then
        // loses its answer.
        using var server = new LoopbackServer(request => request.Method == "GET" ? new Reply() : Reply.Break);
        var transport = new HttpTransport("test");
        var address = new Uri(server.Address);
        // The connection is kept open: only on a used one does the platform repeat requests by itself.
        await new HttpRequest(transport, address, HttpMethod.Get).SendAsync();
        var change = new HttpRequest(transport, address, new HttpMethod(method)) { MaxRetries = 3 };
        if (withBody) change.AddJsonContent("{}");

        await Assert.ThrowsAsync<HttpRequestException>(() => change.SendAsync());

        // Counting at the server also catches a repeat made by the platform below HttpRequest,
        // which the caller would not notice.
        Assert.Single(server.Requests, request => request.Method == method);
    }

    [Fact]
    public async Task A_change_is_sent_again_to_a_server_that_makes_it_once_for_each_key()
    {
        // The first reply announces support for keys, the second loses the answer to the POST and
        // the third answers its repeat.
        var replies = new Queue<Reply>([new Reply(Headers: $"{Idempotency.SUPPORT_HEADER}: true\r\n"), Reply.Break, new Reply(Body: "paid")]);
        using var server = new LoopbackServer(_ => replies.Dequeue());
        var transport = new HttpTransport("test");
        await new HttpRequest(transport, new Uri(server.Address), HttpMethod.Get).SendAsync();

        var response = await new HttpRequest(transport, new Uri(server.Address), HttpMethod.Post) { MaxRetries = 3 }.SendAsync();

        Assert.Equal("paid", response.DataAsText);
        // The GET is skipped. One distinct value over both POSTs means that the repeat carried the
        // same key, by which the server can tell that it is no new purchase.
        var key = Assert.Single(server.Requests.Skip(1).Select(request => request.Header(Idempotency.KEY_HEADER)).Distinct());
        Assert.False(string.IsNullOrEmpty(key));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_purchase_that_got_no_answer_is_the_same_one_at_the_next_try_unless_it_turned_out_to_be_made(bool isSettled)
    {
        var accepts = $"{Idempotency.SUPPORT_HEADER}: true\r\n";
        // In order, these answer the opening GET, the first purchase, whose answer is lost, and
        // two purchases that succeed.
        var replies = new Queue<Reply>([new Reply(Headers: accepts), Reply.Break, new Reply(Headers: accepts), new Reply(Headers: accepts)]);
        using var server = new LoopbackServer(_ => replies.Dequeue());
        var transport = new HttpTransport("test");
        await new HttpRequest(transport, new Uri(server.Address), HttpMethod.Get).SendAsync();

        await Assert.ThrowsAnyAsync<HttpRequestException>(Buy);
        // Settle is called on a new request, so what it settles cannot be held by the request that
        // failed.
        if (isSettled) new HttpRequest(transport, new Uri(server.Address), HttpMethod.Post).Settle();
        await Buy();
        await Buy();

        var keys = server.Requests.Skip(1).Select(request => request.Header(Idempotency.KEY_HEADER)).ToArray();
        // Unsettled, the second purchase repeats the key of the first, as it may be the same one.
        // Settled, it gets a new key.
        Assert.Equal(isSettled, keys[0] != keys[1]);
        // The second purchase was answered, so the third is a new one in both cases, although
        // OnlyOnce has the same text.
        Assert.NotEqual(keys[1], keys[2]);

        Task<HttpResponse> Buy() =>
            new HttpRequest(transport, new Uri(server.Address), HttpMethod.Post) { OnlyOnce = "a shirt" }.SendAsync();
    }

    [Fact]
    public async Task A_silent_server_is_an_error_and_not_a_cancellation()
    {
        using var server = new LoopbackServer(_ => Reply.Silence);

        var request = RequestTo(server, HttpMethod.Get);
        // The timeout is built on no token of the caller, so it must not look like a cancellation
        // the caller asked for.
        request.Timeout = TimeSpan.FromSeconds(1);

        await Assert.ThrowsAsync<TimeoutException>(() => request.SendAsync());
    }

    [Fact]
    public async Task A_film_may_take_as_long_to_send_as_its_bytes_keep_moving()
    {
        var moves = 0;
        var request = new HttpRequest(new HttpTransport("test"), new Uri("http://localhost"), HttpMethod.Put);
        request.SetBody(new byte[1_000_000]);

        // No server is needed: the message is copied to nowhere and the callback counts the signs
        // of progress. Ten calls for 1,000,000 bytes mean that on average at most 100,000 bytes
        // pass between two of them. A body reported in one piece would look silent while it is
        // being sent.
        using var message = request.ToMessage(() => moves++, hasKey: false);
        await message.Content!.CopyToAsync(Stream.Null);

        Assert.InRange(moves, 10, int.MaxValue);
    }

    [Fact]
    public async Task The_caller_can_cancel()
    {
        using var server = new LoopbackServer(_ => Reply.Silence);
        using var cancellation = new CancellationTokenSource(50);

        // ThrowsAnyAsync also accepts derived types such as TaskCanceledException.
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => RequestTo(server, HttpMethod.Get).SendAsync(cancellation.Token));
    }

    [Fact]
    public async Task Nonsense_ends_with_an_error()
    {
        using var server = new LoopbackServer(_ => Reply.Nonsense);

        // The server talks nonsense every time, so more retries would only delay the error.
        await Assert.ThrowsAsync<HttpRequestException>(() => RequestTo(server, HttpMethod.Get, retries: 1).SendAsync());
    }

    [Fact]
    public async Task A_streamed_body_begins_at_its_position_and_is_closed_in_the_end()
    {
        using var server = new LoopbackServer(_ => new Reply());
        // "skipped|" takes eight bytes, so position 8 is the first letter of "sent".
        var stream = new MemoryStream(Encoding.UTF8.GetBytes("skipped|sent")) { Position = 8 };
        var request = RequestTo(server, HttpMethod.Put);
        request.SetBody(stream);

        await request.SendAsync();

        Assert.Equal("sent", server.Requests.Single().Body);
        // SetBody hands the stream over: after sending it is closed, and the caller cannot use it
        // again.
        Assert.False(stream.CanRead);
    }

    private sealed class FullDisk : MemoryStream
    {
        /// <summary>
        /// Only this overload fails. Data written through another one would land in memory, and the
        /// test would no longer meet a full disk.
        /// </summary>
        public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancellationToken = default) =>
            throw new IOException("No space left on device");
    }
}
