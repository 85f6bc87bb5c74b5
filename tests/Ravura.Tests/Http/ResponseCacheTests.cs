/*
 * Checks when ResponseCache may answer in place of the server and what it must not store. GetAsync
 * sends a GET through a transport that uses the cache, and the servers number their answers or
 * count requests to show where a text came from. The cache lives in a temporary folder, which lets
 * a second cache with another clock share its content.
 */
using Ravura.Http;

namespace Ravura.Tests.Http;

public sealed class ResponseCacheTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly ResponseCache _cache;

    public ResponseCacheTests() => _cache = new ResponseCache(Path.Combine(_folder, "responses"), TimeProvider.System);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// The transport is new each time, so only the cache can carry an answer from one call to the
    /// next.
    /// </summary>
    private async Task<string> GetAsync(LoopbackServer server, bool signedIn = false, ResponseCache? cache = null)
    {
        var request = new HttpRequest(new HttpTransport("test", cache ?? _cache), new Uri(server.Address), HttpMethod.Get);
        if (signedIn) request.AddHeader("Authorization", "Bearer secret");
        return (await request.SendAsync()).DataAsText;
    }

    [Fact]
    public async Task A_fresh_answer_is_not_asked_for_again()
    {
        var count = 0;
        using var server = new LoopbackServer(_ => new Reply(Body: $"answer {++count}\n", Headers: "Cache-Control: max-age=60\r\n"));

        var answers = new[] { await GetAsync(server), await GetAsync(server) };
        _cache.Clear();

        Assert.Equal(["answer 1\n", "answer 1\n"], answers);
        Assert.Equal(0, _cache.SizeInBytes);
        Assert.Equal("answer 2\n", await GetAsync(server));
    }

    [Fact]
    public async Task No_answer_stays_fresh_because_the_clock_was_set_back()
    {
        var count = 0;
        using var server = new LoopbackServer(_ => new Reply(Body: $"answer {++count}", Headers: "Cache-Control: max-age=60\r\n"));
        // This cache writes to the same folder with a clock 300 days ahead. To _cache the stored
        // answer then comes from the future, and by age alone it would seem fresh for 300 days. It
        // has to be asked for again, and the new answer is fresh as usual.
        var beforehand = new ResponseCache(Path.Combine(_folder, "responses"), new ClockAhead(TimeSpan.FromDays(300)));

        Assert.Equal("answer 1", await GetAsync(server, cache: beforehand));
        Assert.Equal("answer 2", await GetAsync(server));
        Assert.Equal("answer 2", await GetAsync(server));
    }

    [Fact]
    public async Task An_unchanged_answer_comes_from_the_cache()
    {
        // The 304 has no body, so the second "content" can only come from the cache, although the
        // server was asked both times.
        using var server = new LoopbackServer(request => request.Header("If-None-Match") == "\"v1\""
            ? new Reply(304, Headers: "ETag: \"v1\"\r\n")
            : new Reply(Body: "content", Headers: "ETag: \"v1\"\r\n"));

        Assert.Equal("content", await GetAsync(server));
        Assert.Equal("content", await GetAsync(server));
        Assert.Equal(2, server.Requests.Length);
    }

    /// <summary>
    /// An answer to a signed-in request is not stored even with a max-age, no-store outweighs
    /// max-age, and an answer without caching headers is not stored either.
    /// </summary>
    [Theory]
    [InlineData("Cache-Control: max-age=60\r\n", true)]
    [InlineData("Cache-Control: no-store, max-age=60\r\n", false)]
    [InlineData("", false)]
    public async Task Nothing_private_is_stored(string headers, bool signedIn)
    {
        using var server = new LoopbackServer(_ => new Reply(Body: "mine", Headers: headers));

        await GetAsync(server, signedIn);

        Assert.Equal(0, _cache.SizeInBytes);
    }

    private sealed class ClockAhead(TimeSpan difference) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + difference;
    }
}
