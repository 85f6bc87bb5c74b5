/*
 * Checks how RetryHandler repeats requests, using a scripted inner handler in place of a network.
 * SendAsync puts the handler around a Script, which hands out its prepared answers one by one and
 * counts them in Attempts. The tests then compare the final response with that count, so they see
 * both what the caller gets and how often the network was asked.
 */
using System.Net;
using Ravura.Http;

namespace Ravura.Tests.Http;

public class RetryHandlerTests
{
    /// <summary>
    /// Each answer is an int for a status code or an exception for a failed send. A request beyond
    /// the last answer runs off the array and throws, so a list must cover the attempts that are
    /// expected.
    /// </summary>
    private sealed class Script(params object[] answers) : HttpMessageHandler
    {
        public int Attempts { get; private set; }

        /// <summary>
        /// The index is read before it is raised, so the first call takes answers[0] and leaves
        /// Attempts at 1.
        /// </summary>
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token) => answers[Attempts++] switch
        {
            int status => Task.FromResult(new HttpResponseMessage((HttpStatusCode)status)),
            var failure => Task.FromException<HttpResponseMessage>((Exception)failure),
        };
    }

    private static async Task<HttpResponseMessage> SendAsync(HttpMethod method, HttpMessageHandler script)
    {
        using var client = new HttpMessageInvoker(new RetryHandler(script));
        return await client.SendAsync(new HttpRequestMessage(method, "http://server/"), default);
    }

    /// <summary>
    /// GET with 503, 503, 200 ends in 200 after three attempts, and three 500s hand back the last
    /// 500. POST stops at its first 503 although a 200 is waiting.
    /// </summary>
    [Theory]
    [InlineData("GET", 200, 3, 503, 503, 200)]
    [InlineData("GET", 500, 3, 500, 500, 500)]
    [InlineData("POST", 503, 1, 503, 200, 200)]
    public async Task Failed_reads_are_tried_three_times(string method, int status, int attempts, params int[] answers)
    {
        // The ints are boxed one by one because an int[] is no object[]; passed as it is, the
        // whole array would become a single answer.
        var script = new Script([.. answers.Cast<object>()]);

        var response = await SendAsync(new HttpMethod(method), script);

        Assert.Equal((status, attempts), ((int)response.StatusCode, script.Attempts));
    }

    [Fact]
    public async Task A_dead_network_becomes_an_answer()
    {
        var failure = new HttpRequestException("No route");

        var response = await SendAsync(HttpMethod.Get, new Script(failure, failure, failure));

        // The third exception does not reach the caller. It becomes a 400 whose text is the
        // exception's type name and message.
        Assert.Equal(HttpStatusCode.BadRequest, response.StatusCode);
        Assert.Equal("HttpRequestException : No route", await response.Content.ReadAsStringAsync());
    }

    [Fact]
    public async Task A_cancellation_ends_the_attempts()
    {
        // The 200 is there to be caught: a second attempt would succeed, and no exception would be
        // thrown.
        var script = new Script(new TaskCanceledException(), 200);

        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => SendAsync(HttpMethod.Get, script));
        Assert.Equal(1, script.Attempts);
    }
}
