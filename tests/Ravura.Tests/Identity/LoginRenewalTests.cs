/*
 * Checks what the client does when its access token stops being accepted in the middle of a run.
 * The server accepts just the token numbered _tokens, so a test makes the client's token stale by
 * raising that number. The next request then gets a 401, and the client has to renew its login
 * with the refresh token. _refusal decides whether that renewal is granted, refused or lost, and
 * Renewals counts how often it was tried.
 */
using Ravura.Authorization;
using Ravura.Authorization.Models;
using Ravura.Results;
using Ravura.Tests.Http;
using static Ravura.Tests.Identity.IdentityServer;

namespace Ravura.Tests.Identity;

/// <summary>The server takes a token no more while the program runs.</summary>
public sealed class LoginRenewalTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly LoopbackServer _server;

    /// <summary>
    /// Number of the one token that is valid now. It rises when the server grants a token, and when
    /// a test wants the client's token to expire.
    /// </summary>
    private int _tokens;
    /// <summary>
    /// The answer to renewals while it is set; null lets them succeed. A login with a password is
    /// not affected.
    /// </summary>
    private Reply? _refusal;

    /// <summary>
    /// Requests outside the token path get 200 with the current token and 401 with any other.
    /// Granting a token raises _tokens first, so access token and refresh token carry the same new
    /// number.
    /// </summary>
    public LoginRenewalTests() => _server = new LoopbackServer(request =>
        !request.Path.EndsWith("connect/token") ? new Reply(request.Header("Authorization") == $"Bearer {Token(_tokens)}" ? 200 : 401)
        : request.Body.Contains("refresh_token") && _refusal is { } refusal ? refusal
        : new Reply(Body: TokenAnswer(Token(++_tokens)).Replace("refresh-1", $"refresh-{_tokens}")));

    /// <summary>
    /// Refused and broken renewals count too, since the requests are counted and not the answers.
    /// </summary>
    private int Renewals => _server.Requests.Count(request => request.Body.Contains("grant_type=refresh_token"));

    public void Dispose()
    {
        _server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public async Task One_renewal_serves_all_requests_that_come_too_late_and_the_next_start()
    {
        var ravura = await LogInAsync();
        // The client holds token 1 while the server now wants token 2, so all eight requests meet
        // a 401. The single renewal then yields token 3.
        _tokens++;

        var results = await AskAtOnce(ravura);

        Assert.All(results, result => Assert.True(result.IsSuccess, result.ErrorMessage));
        Assert.Equal(1, Renewals);
        Assert.True((await Client(_server, _folder).LoginToLastSavedUserAsync()).IsSuccess);
        // The next start must send the refresh token from the renewal, not the one from the login.
        // That start has itself raised _tokens from 3 to 4, hence the minus one: refresh-3 is
        // expected.
        Assert.StartsWith($"refresh_token=refresh-{_tokens - 1}&", _server.Requests[^1].Body);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_refused_renewal_ends_the_login_and_is_told_once(bool beginsAnew)
    {
        var ravura = await LogInAsync();
        List<long?> isTold = [];
        ravura.LoginRefused += () =>
        {
            // A listener may close the client from inside the event, and the outcome must be the
            // same as without it.
            if (beginsAnew) ravura.Close();
            isTold.Add(ravura.Profile?.Id);
        };
        (_tokens, _refusal) = (_tokens + 1, new Reply(401, "no"));

        var results = await AskAtOnce(ravura);

        Assert.All(results, result => Assert.True(result.IsRequestCanceled));
        Assert.False((await ravura.UpdateUserInfo(new UpdateUserModel())).IsSuccess);
        // The event comes once for eight requests and one later one, and the profile can still be
        // read while it runs.
        Assert.Equal([7L], isTold);
        // The later request caused no second renewal. The user is logged out, yet the stored login
        // remains.
        Assert.Equal((1, false, true), (Renewals, ravura.IsLoggedIn, ravura.RememberLastUser));
    }

    /// <summary>
    /// Status 0 stands for a connection that breaks without an answer.
    /// </summary>
    [Theory]
    [InlineData(503)]
    [InlineData(429)]
    [InlineData(0)]
    public async Task A_server_that_is_down_logs_nobody_out(int status)
    {
        var ravura = await LogInAsync();
        ravura.LoginRefused += () => Assert.Fail("The user was logged out.");
        (_tokens, _refusal) = (_tokens + 1, status == 0 ? Reply.Break : new Reply(status, "later"));

        var lost = await ravura.UpdateUserInfo(new UpdateUserModel());
        // With the server back, the same client must renew its login and succeed without the user
        // signing in again.
        _refusal = null;

        Assert.Equal((true, true), (lost.IsLost, ravura.IsLoggedIn));
        Assert.True((await ravura.UpdateUserInfo(new UpdateUserModel())).IsSuccess);
    }

    /// <summary>The answers come one after the other, as on the program's main thread.</summary>
    private static Task<Result[]> AskAtOnce(ServerRavura ravura) => new TaskFactory(new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler)
        .StartNew(() => Task.WhenAll(Enumerable.Range(0, 8).Select(_ => ravura.UpdateUserInfo(new UpdateUserModel())))).Unwrap();

    /// <summary>
    /// The number goes into the claims only to make each token's text different; the user stays 7.
    /// </summary>
    private static string Token(int number) => AccessToken(new { UserId = 7, Number = number });

    private async Task<ServerRavura> LogInAsync()
    {
        var ravura = Client(_server, _folder);
        // The login is stored because one test goes on to start a second client from it.
        await ravura.LogInAsync(new UsernameAndPasswordCredentials { Username = "kim", Password = "lemon" }, savePassword: true);
        return ravura;
    }
}
