/*
 * Checks the life of a login: signing in, storing it, resuming it at the next start, and ending
 * it. Each test runs one or more ServerRavura clients against a loopback server, and a new client
 * on the same folder plays the next start of the program. Tests on timing hold back the server's
 * answer with an event or a TaskCompletionSource, let something overtake it, and then release it.
 * The rule behind most of these is that a late answer must end as cancelled and leave both the
 * signed-in user and the stored login alone.
 */
using Ravura.Authorization;
using Ravura.Authorization.Models;
using Ravura.Http;
using Ravura.Results;
using Ravura.Tests.Http;
using static Ravura.Tests.Identity.IdentityServer;

namespace Ravura.Tests.Identity;

public sealed class LoginTests : IDisposable
{
    private static readonly UsernameAndPasswordCredentials KIM = new() { Username = "kim", Password = "lemon" };

    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Opens an existing file without sharing, so other attempts to open it fail until the stream
    /// is disposed.
    /// </summary>
    private static FileStream Hold(string file) => File.Open(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None);

    [Fact]
    public async Task A_login_tells_who_the_user_is_and_signs_the_requests_that_follow()
    {
        // "?" and ">" give the characters in which the two base64 alphabets differ.
        var token = AccessToken(
            new { UserId = 7, PrimaryGroupId = "42", Email = "kim?>?>?@example.com", QA = "true", MainCharacterId = 5 });
        // AccessToken writes the standard base64 alphabet. The two replacements turn it into the
        // URL alphabet, so the client must decode a token that contains - and _. Requests to other
        // paths get an empty 200.
        using var server = new LoopbackServer(request =>
            new Reply(Body: request.Path == "/auth/connect/token" ? TokenAnswer(token.Replace('+', '-').Replace('/', '_')) : ""));
        var ravura = Client(server, _folder);

        var result = await ravura.LogInAsync(KIM, savePassword: false);
        await ravura.UpdateUserInfo(new UpdateUserModel());

        Assert.True(result.IsSuccess, result.ErrorMessage);
        var user = ravura.Profile!;
        // Claims may come as text or as numbers: the group "42" becomes 42 and "true" becomes
        // true, while the user id is sent as a plain number.
        Assert.Equal((7, 42, "kim?>?>?@example.com", true, 5), (user.Id, user.GroupId, user.Email, user.IsQA, user.MainCharacterId));
        var login = server.Requests[0];
        Assert.Equal("Basic U2VydmVyOnNlY3JldA==", login.Header("Authorization"));
        Assert.Equal("device-1", login.Header("X-Device-Id"));
        // The option (?s) lets the dot cross line breaks, as the form fields stand on separate
        // lines. The pattern also fixes their order, and allows field names with or without an
        // opening quote.
        Assert.Matches("(?s)name=\"?scope.*name=\"?grant_type.*name=\"?username.*kim.*name=\"?password.*lemon", login.Body);
        Assert.Equal("Bearer " + ravura.Token!.Value, server.Requests[1].Header("Authorization"));
        Assert.Equal(login.Header("X-Session-Id"), server.Requests[1].Header("X-Session-Id"));
    }

    [Fact]
    public async Task A_code_that_is_sent_again_after_a_lost_answer_means_the_same_login()
    {
        var isLost = false;
        using var server = new LoopbackServer(_ => isLost ? Reply.Break : new Reply(Headers: $"{Idempotency.SUPPORT_HEADER}: true\r\n"));
        var ravura = Client(server, _folder);
        var code = new EmailCredentials { Email = "kim@example.com", VerificationCode = "123456" };
        // This call goes first so that the client has seen the header announcing support for
        // idempotency keys before it logs in.
        await ravura.GetSuggestedNicknames(1);

        isLost = true;
        await ravura.LogInAsync(code, savePassword: false);
        isLost = false;
        await ravura.LogInAsync(code, savePassword: false);

        // The request for nicknames is left out; what remains are the attempts of both logins.
        var keys = server.Requests.Skip(1).Select(request => request.Header(Idempotency.KEY_HEADER)).ToArray();
        // Without this, a single request would satisfy the next line and prove nothing about
        // repetition.
        Assert.True(keys.Length > 1);
        Assert.Single(keys.Distinct());
    }

    /// <summary>
    /// The second body holds both words and must count as a wrong email, so the login word wins
    /// over the password word.
    /// </summary>
    [Theory]
    [InlineData("AuthenticatePassword failed", LoginErrorType.WrongPassword)]
    [InlineData("AuthenticateLogin and AuthenticatePassword", LoginErrorType.WrongEmail)]
    [InlineData("authenticatelogin", LoginErrorType.Other)]
    public async Task A_refused_login_says_why(string body, LoginErrorType type)
    {
        using var server = new LoopbackServer(_ => new Reply(400, body));

        var result = await Client(server, _folder).LogInAsync(KIM, savePassword: true);

        Assert.Equal((body, type), (result.ErrorMessage, result.ErrorType));
    }

    /// <summary>
    /// Answers that must not count as a login, from plain refusals to answers that are almost
    /// right. In "missing host" the token is readable and names user 9, but one server address is
    /// absent, so a client that took over the token before checking the rest would end up with the
    /// wrong user.
    /// </summary>
    private static readonly Dictionary<string, Reply> FAILURES = new()
    {
        ["refusal"] = new Reply(401, "no"),
        ["server error"] = new Reply(500, "oh"),
        ["broken connection"] = Reply.Break,
        ["broken answer"] = Reply.BreakInside,
        ["not HTTP"] = Reply.Nonsense,
        ["not JSON"] = new Reply(Body: "<html>"),
        ["nothing"] = new Reply(),
        ["another answer"] = new Reply(Body: "{}"),
        ["missing host"] = new Reply(Body: TokenAnswer(AccessToken(new { UserId = 9 })).Replace("notification_server", "other")),
        ["unreadable token"] = new Reply(Body: TokenAnswer("a.%%%.c")),
    };

    /// <summary>
    /// The theory gets only the names, which show up in the test's title; the replies are looked up
    /// in the table.
    /// </summary>
    public static TheoryData<string> Failures => [.. FAILURES.Keys];

    [Theory]
    [MemberData(nameof(Failures))]
    public async Task A_login_that_fails_changes_nothing(string failure)
    {
        var next = new Reply(Body: TokenAnswer(AccessToken(new { UserId = 7 })));
        using var server = new LoopbackServer(_ => next);
        var ravura = Client(server, _folder);
        // User 7 signs in first, so there is a state that the failures could damage.
        await ravura.LogInAsync(KIM, savePassword: true);
        var token = ravura.Token;
        next = FAILURES[failure];

        // All three ways to get a token meet the same failure, and each must report it as a result
        // instead of throwing.
        var login = await ravura.LogInAsync(KIM, savePassword: true);
        var registration = await ravura.RegisterAsync(new UserRegistrationModel { Credentials = KIM }, savePassword: true);
        var temporary = await ravura.RegisterTemporaryAccount(new TemporaryAccountRequestModel(), saveToken: true);

        Assert.True(login.IsError && registration.IsError && temporary.IsError);
        Assert.NotNull(login.ErrorType);
        Assert.NotNull(registration.ErrorType);
        // The same object is required, not an equal one: no failed attempt may replace the token,
        // even for a moment that ends in putting back a copy.
        Assert.Same(token, ravura.Token);
        Assert.Equal(7, ravura.Profile!.Id);
    }

    [Fact]
    public async Task The_next_run_signs_in_by_itself_until_the_user_logs_out()
    {
        var count = 0;
        // Each token answer has its own number, so the request of the second client shows which
        // refresh token it had read from the folder.
        using var server = new LoopbackServer(_ =>
            new Reply(Body: TokenAnswer(AccessToken(new { UserId = 7 })).Replace("refresh-1", $"refresh-{++count}")));
        var first = Client(server, _folder);
        first.ChangeEnvironment(QMEnvironment.Stage);
        await first.LogInAsync(KIM, savePassword: true);

        var second = Client(server, _folder);
        // Read before the login and the logout below, because it must show what the new client
        // knows from the folder alone.
        var remembered = (second.RememberLastUser, second.LastLoggedEnvironment);
        var result = await second.LoginToLastSavedUserAsync();
        var session = second.SessionId;
        var logout = second.LogOut(clearCache: false);
        // Created after the logout, so it shows whether the stored login is gone for the next
        // start too.
        var third = Client(server, _folder);

        Assert.Equal((true, QMEnvironment.Stage), remembered);
        Assert.True(result.IsSuccess, result.ErrorMessage);
        // Request 0 was the first client's login and request 1 is the second client's. It must
        // send refresh-1, the token stored by the first.
        Assert.Equal(
            "refresh_token=refresh-1&grant_type=refresh_token&scope=Quillmoor.creators_api+offline_access", server.Requests[1].Body);
        Assert.True(logout.IsSuccess);
        Assert.False(second.IsLoggedIn);
        Assert.Null(second.Profile);
        // A logout begins a new session, so later requests cannot be tied to the former user by
        // the session id.
        Assert.NotEqual(session, second.SessionId);
        Assert.False(third.RememberLastUser);
        Assert.Equal("No saved info", (await third.LoginToLastSavedUserAsync()).ErrorMessage);
    }

    [Fact]
    public async Task Without_a_connection_the_stored_login_is_kept_for_the_next_try()
    {
        var isAnswering = true;
        using var server = new LoopbackServer(_ =>
            isAnswering ? new Reply(Body: TokenAnswer(AccessToken(new { UserId = 7 }))) : Reply.Break);
        await Client(server, _folder).LogInAsync(KIM, savePassword: true);
        isAnswering = false;
        var ravura = Client(server, _folder);

        var offline = await ravura.LoginToLastSavedUserAsync();
        // Kept now, because the attempt at the end logs the same client in.
        var wasLoggedIn = ravura.IsLoggedIn;
        isAnswering = true;

        Assert.True(offline.IsError);
        Assert.False(wasLoggedIn);
        // The failed attempt must leave the stored login in place; otherwise this would end with
        // "No saved info".
        Assert.True((await ravura.LoginToLastSavedUserAsync()).IsSuccess);
    }

    /// <summary>
    /// Either file is put through the same series of damage, and each start has to cope with what
    /// the step before left behind.
    /// </summary>
    [Theory]
    [InlineData("device_keys")]
    [InlineData("user_data")]
    public async Task One_file_that_is_damaged_missing_or_held_costs_nobody_the_login(string name)
    {
        using var server = new LoopbackServer(_ => new Reply(Body: TokenAnswer(AccessToken(new { UserId = 7 }))));
        await Client(server, _folder).LogInAsync(KIM, savePassword: true);
        var file = Path.Combine(_folder, name);

        File.WriteAllText(file, "damaged");
        Assert.True((await Client(server, _folder).LoginToLastSavedUserAsync()).IsSuccess);
        File.Delete(file);
        Assert.True((await Client(server, _folder).LoginToLastSavedUserAsync()).IsSuccess);
        // Hold opens only files that exist, so this also needs the start after the deletion to
        // have written the file again.
        using (Hold(file)) Assert.True((await Client(server, _folder).LoginToLastSavedUserAsync()).IsSuccess);

        // The pattern takes in every file whose name begins this way, not just the one damaged
        // above. ToArray opens them all now; a lazy query would hold nothing during the next
        // check.
        var held = Directory.GetFiles(_folder, name + "*").Select(Hold).ToArray();
        // If nothing can be read, creating the client fails. Starting as if no login were stored
        // would look to the user like a logout.
        Assert.Throws<IOException>(() => Client(server, _folder));
        foreach (var stream in held) stream.Dispose();
        // Once the files are free again the login is still there, so the failed start has
        // destroyed nothing.
        Assert.True((await Client(server, _folder).LoginToLastSavedUserAsync()).IsSuccess);
    }

    [Fact]
    public async Task A_logout_whose_stored_login_cannot_be_deleted_leaves_the_user_signed_in()
    {
        using var server = new LoopbackServer(_ => new Reply(Body: TokenAnswer(AccessToken(new { UserId = 7 }))));
        var ravura = Client(server, _folder);
        await ravura.LogInAsync(KIM, savePassword: true);
        var file = Path.Combine(_folder, "user_data");
        var content = File.ReadAllText(file);
        // The file has to go first, since a directory cannot be created under a name that a file
        // has.
        File.Delete(file);
        Directory.CreateDirectory(file + "/in-the-way"); // stands for a file that another program holds

        // The logout must report the failure and keep the user signed in. Otherwise the user would
        // seem to be logged out and be signed in again at the next start.
        Assert.True(ravura.LogOut(clearCache: false).IsError);
        Assert.True(ravura.IsLoggedIn);
    }

    /// <summary>
    /// 401 and 403 are the server's word on the login itself. 429 and 503 only say that it cannot
    /// answer now, so they are errors without being refusals.
    /// </summary>
    [Theory]
    [InlineData(401, true)]
    [InlineData(403, true)]
    [InlineData(429, false)]
    [InlineData(503, false)]
    public async Task Only_the_servers_own_refusal_ends_a_stored_login(int status, bool isRefused)
    {
        var next = new Reply(Body: TokenAnswer(AccessToken(new { UserId = 7 })));
        using var server = new LoopbackServer(_ => next);
        await Client(server, _folder).LogInAsync(KIM, savePassword: true);
        next = new Reply(status, "no");

        var result = await Client(server, _folder).LoginToLastSavedUserAsync();

        Assert.Equal((true, isRefused), (result.IsError, result.IsRefused));
    }

    [Fact]
    public async Task Who_signs_up_after_a_refusal_that_was_a_mistake_is_back_in_the_old_account_at_the_next_start()
    {
        // The server names whichever user is in next, and refuses everything while isRefusing is
        // true. The test changes both between calls.
        var (next, isRefusing) = (7, false);
        using var server = new LoopbackServer(_ => isRefusing ? new Reply(401, "no") : new Reply(Body: TokenAnswer(AccessToken(new { UserId = next }))));
        await Client(server, _folder).LogInAsync(KIM, savePassword: true);
        var second = Client(server, _folder);
        isRefusing = true;
        await second.LoginToLastSavedUserAsync();
        (next, isRefusing) = (8, false);
        await second.RegisterTemporaryAccount(new TemporaryAccountRequestModel(), saveToken: false);
        second.SaveSignUpToken();

        next = 7;
        var third = Client(server, _folder);
        await third.LoginToLastSavedUserAsync();

        Assert.Equal(7, third.Profile!.Id);
    }

    [Fact]
    public async Task What_is_not_answered_at_the_logout_is_cancelled_at_once()
    {
        var hasAnswered = false;
        // Declared before the server and therefore disposed after it, so the event outlives the
        // handlers that wait on it.
        using var isChecked = new ManualResetEventSlim();
        using var server = new LoopbackServer(request =>
        {
            if (!request.Path.Contains("token"))
            {
                // The limit keeps a failing test from hanging: if the logout cancelled nothing,
                // the answers would come after ten seconds with hasAnswered true, and the
                // assertion would fail.
                isChecked.Wait(TimeSpan.FromSeconds(10));
                hasAnswered = true;
            }

            return new Reply(Body: TokenAnswer(AccessToken(new { UserId = 7 })));
        });
        var ravura = Client(server, _folder);
        await ravura.LogInAsync(KIM, savePassword: false);
        // Both requests are started without waiting, so they are still open when the logout comes.
        var (answer, name) = (ravura.UpdateUserInfo(new UpdateUserModel()), ravura.UpdateUsername("kim.dances"));

        ravura.LogOut(clearCache: false);

        // A tuple is evaluated from left to right, so hasAnswered is read after both calls have
        // ended. False proves that they ended without the server.
        Assert.Equal((true, true, false), ((await answer).IsRequestCanceled, (await name).IsRequestCanceled, hasAnswered));
        isChecked.Set();
    }

    /// <summary>What may happen while the answer about a new account is on its way.</summary>
    private static readonly Dictionary<string, Func<ServerRavura, Task>> OVERTAKING = new()
    {
        ["login"] = ravura => ravura.LogInAsync(KIM, savePassword: true),
        ["refused login"] = ravura => ravura.LogInAsync(new PhoneNumberCredentials("+12345678901", "wrong"), savePassword: true),
        ["login and logout"] = async ravura =>
        {
            await ravura.LogInAsync(KIM, savePassword: true);
            ravura.LogOut(clearCache: false);
        },
        ["other environment"] = ravura =>
        {
            ravura.ChangeEnvironment(QMEnvironment.Test);
            return Task.CompletedTask;
        },
        ["next start"] = ravura =>
        {
            ravura.Close();
            return Task.CompletedTask;
        },
    };

    public static TheoryData<string> Overtakings => [.. OVERTAKING.Keys];

    [Theory]
    [MemberData(nameof(Overtakings))]
    public async Task A_new_account_that_comes_too_late_signs_nobody_in(string overtaking)
    {
        using var isOvertaken = new ManualResetEventSlim();
        using var server = new LoopbackServer(request =>
        {
            // Login requests are answered at once, the one with the code "wrong" by a refusal.
            // Only the registration gets past these two lines and waits.
            if (request.Body.Contains("wrong")) return new Reply(400, "no");
            if (request.Path.EndsWith("token")) return new Reply(Body: TokenAnswer(AccessToken(new { UserId = 7 })));

            isOvertaken.Wait();
            return new Reply(Body: TokenAnswer(AccessToken(new { UserId = 8 })));
        });
        var ravura = Client(server, _folder);
        var account = ravura.RegisterTemporaryAccount(new TemporaryAccountRequestModel(), saveToken: true);

        await OVERTAKING[overtaking](ravura);
        // Records the state after the overtaking step, which differs from entry to entry: a login
        // leaves a token and a stored login, a login with logout leaves no stored one. The late
        // answer for user 8 must change neither.
        var (token, stored) = (ravura.Token, Client(server, _folder).RememberLastUser);
        isOvertaken.Set();

        Assert.True((await account).IsRequestCanceled);
        Assert.Same(token, ravura.Token);
        // A fresh client reads the folder again, so an account stored by the late answer would
        // show here even if the first client ignored it.
        Assert.Equal(stored, Client(server, _folder).RememberLastUser);
    }

    [Fact]
    public async Task Who_no_longer_waits_for_a_new_account_and_asks_again_need_not_wait_for_the_stuck_answer_and_gets_the_same_one()
    {
        var isStuck = new TaskCompletionSource();
        using var server = new LoopbackServer(request =>
        {
            // TrySetResult is true only the first time, so the first registration is never
            // answered and the second one is. It also tells the test that the request has arrived.
            if (request.Path.EndsWith("RegisterTemporaryAccount") && isStuck.TrySetResult()) return Reply.Silence;

            return new Reply(Headers: $"{Idempotency.SUPPORT_HEADER}: true\r\n", Body: TokenAnswer(AccessToken(new { UserId = 7 })));
        });
        var ravura = Client(server, _folder);
        // As this answer carries the support header, the client knows before the registration that
        // the server understands idempotency keys.
        await ravura.GetSuggestedNicknames(1);
        using var patience = new CancellationTokenSource();
        var account = ravura.RegisterTemporaryAccount(new TemporaryAccountRequestModel(), saveToken: false, patience.Token);
        // Cancelling earlier could stop the request before it was sent, and then there would be no
        // stuck answer to test.
        await isStuck.Task;

        await patience.CancelAsync();
        var given = await account;
        Assert.Equal((true, false), (given.IsRequestCanceled, ravura.IsLoggedIn));

        // The country differs from the first attempt, yet the key must stay the same, so that the
        // server can recognise the repetition and give the same account.
        var again = await ravura.RegisterTemporaryAccount(new TemporaryAccountRequestModel { Country = "DE" }, saveToken: false);
        Assert.True(again.IsSuccess, again.ErrorMessage);
        Assert.Equal(7, ravura.Profile!.Id);
        var keys = server.Requests.Skip(1).Select(request => request.Header(Idempotency.KEY_HEADER)).ToArray();
        // Two registrations and one key between them; the request for nicknames is skipped above.
        Assert.Equal((2, 1), (keys.Length, keys.Distinct().Count()));
    }

    [Fact]
    public async Task A_login_for_which_nobody_waits_any_more_ends_at_once_and_signs_nobody_in()
    {
        var isStuck = new TaskCompletionSource();
        using var server = new LoopbackServer(_ =>
        {
            // SetResult may be called only once, so a second request would throw here.
            isStuck.SetResult();
            return Reply.Silence;
        });
        var ravura = Client(server, _folder);
        using var patience = new CancellationTokenSource();
        var login = ravura.LogInAsync(KIM, savePassword: true, patience.Token);
        await isStuck.Task;

        await patience.CancelAsync();

        // The login asked to be stored, but since it was given up, nothing may be remembered
        // either.
        Assert.Equal((true, false, false), ((await login).IsRequestCanceled, ravura.IsLoggedIn, ravura.RememberLastUser));
    }

    [Fact]
    public async Task A_login_that_comes_too_late_leaves_alone_who_has_gone_on_signing_up()
    {
        using var hasGoneOn = new ManualResetEventSlim();
        using var server = new LoopbackServer(request =>
        {
            var isLogin = request.Path.EndsWith("token");
            // Only the login waits. The registration has another path, so user 8 can sign up while
            // the answer for user 7 is still held back.
            if (isLogin) hasGoneOn.Wait();
            return new Reply(Body: TokenAnswer(AccessToken(new { UserId = isLogin ? 7 : 8 })));
        });
        var ravura = Client(server, _folder);
        await ravura.RegisterTemporaryAccount(new TemporaryAccountRequestModel(), saveToken: false);
        var login = ravura.LogInAsync(KIM, savePassword: true);

        // Going on with the sign-up is what makes the open login outdated. The login must then end
        // as cancelled although the server grants it.
        ravura.SaveSignUpToken();
        hasGoneOn.Set();

        Assert.True((await login).IsRequestCanceled);
        Assert.Equal(8, ravura.Profile!.Id);
    }

    [Fact]
    public async Task A_start_that_was_given_up_stores_no_login()
    {
        using var isGivenUp = new ManualResetEventSlim();
        var isFirst = true;
        using var server = new LoopbackServer(request =>
        {
            // Holds back the renewal of the first start only. The second start clears isFirst
            // beforehand and is answered at once.
            if (isFirst && request.Body.Contains("refresh_token")) isGivenUp.Wait();
            return new Reply(Body: TokenAnswer(AccessToken(new { UserId = 7 })));
        });
        await Client(server, _folder).LogInAsync(KIM, savePassword: true);
        var former = Client(server, _folder);
        var late = former.LoginToLastSavedUserAsync();

        former.Close();
        isFirst = false;
        var next = Client(server, _folder);
        await next.LoginToLastSavedUserAsync();
        // After this logout no login is stored, so one that exists at the end can only come from
        // the closed client.
        next.LogOut(clearCache: false);
        isGivenUp.Set();

        Assert.True((await late).IsRequestCanceled);
        // A closed client stays closed: a new login through it is cancelled as well.
        Assert.True((await former.LogInAsync(KIM, savePassword: true)).IsRequestCanceled);
        Assert.False(Client(server, _folder).RememberLastUser);
    }

    [Fact]
    public async Task What_is_asked_for_until_it_is_answered_is_not_asked_for_in_the_name_of_the_next_user()
    {
        // Logins succeed and everything else fails with 500, which counts as lost, so
        // Persistently.Ask has a reason to go on asking.
        using var server = new LoopbackServer(request => request.Path.EndsWith("token")
            ? new Reply(Body: TokenAnswer(AccessToken(new { UserId = 7 })))
            : new Reply(500));
        var ravura = Client(server, _folder);
        await ravura.LogInAsync(KIM, savePassword: false);
        var isLost = new TaskCompletionSource();
        var answer = Persistently.Ask(async () =>
        {
            var result = await ravura.UpdateUserInfo(new UpdateUserModel());
            // Signals that the first answer is lost. A second round would throw here, because
            // SetResult accepts one call only.
            isLost.SetResult();
            return result;
        });
        await isLost.Task;

        ravura.LogOut(clearCache: false);
        // The same user 7 signs in again. The question must end all the same, as it belongs to the
        // login that has ended and not to the user id.
        await ravura.LogInAsync(KIM, savePassword: false);

        Assert.True((await answer).IsRequestCanceled);
    }

    /// <summary>
    /// A 400 is an error that repeating will not cure, while a 500 is also marked as lost. The
    /// success row shows that a success stays one after the logout.
    /// </summary>
    [Theory]
    [InlineData(200, true, false, null, false)]
    [InlineData(400, false, true, 400, false)]
    [InlineData(500, false, true, 500, true)]
    public async Task A_failure_counts_as_cancelled_once_its_user_has_logged_out(
        int status, bool isSuccess, bool isError, int? statusOfError, bool isLost)
    {
        using var server = new LoopbackServer(request => request.Path.EndsWith("token")
            ? new Reply(Body: TokenAnswer(AccessToken(new { UserId = 7 })))
            : new Reply(status, "no"));
        var ravura = Client(server, _folder);
        await ravura.LogInAsync(KIM, savePassword: false);
        // The same result object is examined before and after the logout, so its properties must
        // follow the state of the login and not be fixed when the answer arrives.
        var result = await ravura.UpdateUserInfo(new UpdateUserModel());
        Assert.Equal((isSuccess, isError, false, isLost), (result.IsSuccess, result.IsError, result.IsRequestCanceled, result.IsLost));
        Assert.Equal((isError ? "no" : null, statusOfError, false), (result.ErrorMessage, result.HttpStatusCode, result.HasLoginEnded));

        ravura.LogOut(clearCache: false);

        // An error turns into a cancellation: IsError and IsLost become false, and message and
        // status become null. Code that looks at an old result therefore shows no error to the
        // next user.
        Assert.Equal((isSuccess, false, isError, false), (result.IsSuccess, result.IsError, result.IsRequestCanceled, result.IsLost));
        Assert.Equal((null, null, true), (result.ErrorMessage, result.HttpStatusCode, result.HasLoginEnded));
    }

    [Fact]
    public async Task The_environment_cannot_change_under_a_signed_in_user()
    {
        using var server = new LoopbackServer(_ => new Reply(Body: TokenAnswer(AccessToken(new { UserId = 7 }))));
        var ravura = Client(server, _folder);
        await ravura.LogInAsync(KIM, savePassword: false);

        // The exception is kept to compare its message. After the logout the same call must go
        // through, so it is the login that stands in the way.
        var error = Assert.Throws<InvalidOperationException>(() => ravura.ChangeEnvironment(QMEnvironment.Test));
        ravura.LogOut(clearCache: false);
        ravura.ChangeEnvironment(QMEnvironment.Test);

        Assert.Equal("Please logout before changing server", error.Message);
        Assert.Equal(QMEnvironment.Test, ravura.Environment);
    }

    [Fact]
    public async Task Before_a_login_account_operations_end_with_an_error()
    {
        // No test server is needed, as nobody is signed in and the operations must end in errors
        // anyway.
        var ravura = Client("http://127.0.0.1:1/", _folder);

        // Each operation reports the failure through its own kind of result, a message, Ok or
        // IsError, and none may throw.
        Assert.Equal("User not logged", (await ravura.GetCredentialsStatus()).ErrorMessage);
        Assert.False((await ravura.UpdateUsername("kim")).Ok);
        Assert.True((await ravura.RequestPhoneNumberVerificationCode(" ")).IsError);
    }
}
