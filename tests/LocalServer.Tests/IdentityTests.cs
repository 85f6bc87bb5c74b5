/*
 * Exercises accounts and sign-in over HTTP: registration, passwords, one-time codes, refresh
 * tokens, login methods, names and the refusal of unwanted requests. Apart from the table of phone
 * numbers, which calls ContactRules directly, each test starts its own TestServer, so the name kim
 * can be registered afresh. A code has to be requested from the server before CodeFor can hand it
 * to the test, and time passes by moving server.Clock instead of waiting. Registration and sign-in
 * use the server's client credential, while later calls carry the access token after the word
 * Bearer. RegisterAsync, RenewAsync and ReadClaims hold the steps that several tests or assertions
 * lean on.
 */
using System.Net;
using System.Text;
using LocalServer.Identity;
using LocalServer.People;
using Newtonsoft.Json.Linq;
using Ravura.Authorization;
using Ravura.Services.UserProfile;

namespace LocalServer.Tests;

public class IdentityTests
{
    /// <summary>
    /// A form without fields, which gives a body of zero bytes.
    /// </summary>
    private static readonly FormUrlEncodedContent NOTHING = new([]);

    [Fact]
    public async Task A_temporary_account_is_signed_in_at_once_and_has_a_name()
    {
        await using var server = await TestServer.StartAsync();

        var answer = await server.AskAsync("POST", "auth/account/RegisterTemporaryAccount",
            new { DefaultLanguage = "eng", Country = "GB" });

        var claims = ReadClaims(answer);
        // The ids of new accounts begin at one million or above.
        Assert.True((long)claims["PrimaryGroupId"]! >= 1_000_000);
        Assert.False((bool)claims["OnboardingCompleted"]!);
        Assert.Equal(server.Root + "videos/", answer["video_server"]);
        Assert.Equal(server.Root + "client", answer["client_server"]);
        var status = await server.AskAsync("GET", "auth/api/credential/status", credential: "Bearer " + answer["access_token"]);
        Assert.False((bool)status["HasPassword"]!);
    }

    [Fact]
    public async Task Who_registered_signs_in_again_by_name_by_email_and_by_code()
    {
        await using var server = await TestServer.StartAsync();
        // The code has to be requested first; registration below reads it with CodeFor.
        await server.AskAsync("POST", "auth/api/verify-email", new { email = "kim@example.com" });

        await server.AskAsync("POST", "auth/Account/Register", new
        {
            userName = "kim",
            birthDate = "2001-03-05",
            gender = (int?)null,
            country = "GB",
            defaultLanguage = "eng",
            email = "kim@example.com",
            verificationCode = server.CodeFor("kim@example.com"),
        }, server.ClientCredential);
        // Registration has spent the first code, so signing in by email asks for another.
        await server.AskAsync("POST", "auth/api/verify-email", new { email = "kim@example.com" });
        using var byCode = await server.SignInAsync(
            ("grant_type", "email_auth_token"), ("email", "kim@example.com"), ("verification_token", server.CodeFor("kim@example.com")));
        var token = "Bearer " + JToken.Parse(await byCode.Content.ReadAsStringAsync())["access_token"];
        // The account was registered without a password. It is added here with the token from the
        // sign-in by code, and only then can the two password logins work.
        await server.AskAsync("POST", "auth/api/credential", new { Type = 2, Password = "lemon-tree-22" }, token);
        // The name was registered as kim, so this also checks that capitals do not matter at
        // login.
        using var byName = await server.SignInAsync(("grant_type", "password"), ("username", "Kim"), ("password", "lemon-tree-22"));
        using var byEmail = await server.SignInAsync(("grant_type", "password"), ("username", "kim@example.com"),
            ("password", "lemon-tree-22"));

        Assert.Equal([HttpStatusCode.OK, HttpStatusCode.OK, HttpStatusCode.OK], [byCode.StatusCode, byName.StatusCode, byEmail.StatusCode]);
    }

    [Fact]
    public async Task A_right_code_whose_answer_got_lost_is_right_again()
    {
        await using var server = await TestServer.StartAsync();
        var account = await server.AskAsync("POST", "auth/account/RegisterTemporaryAccount", new { DefaultLanguage = "eng", Country = "GB" });
        var token = "Bearer " + account["access_token"];
        // IsNew marks an address that is being added to the account. The later request without it
        // asks for a code to the address the account already has.
        await server.AskAsync("POST", "auth/api/credential/verify", new { Email = "kim@example.com", IsNew = true }, token);
        var email = new { Type = 0, Email = "kim@example.com", VerificationCode = server.CodeFor("kim@example.com") };
        await server.AskAsync("POST", "auth/api/credential", email, token);
        await server.AskAsync("POST", "auth/api/credential/verify", new { Email = "kim@example.com" }, token);
        var proof = new { Type = 0, VerificationCode = server.CodeFor("kim@example.com") };

        var answers = new List<JToken>();
        // The same code is sent three times. The second request repeats the key of the first, as a
        // client does that never got the answer, and hears the same success. The third has a new
        // key, counts as a new request and finds the code spent.
        foreach (var key in new[] { "one", "one", "another" })
        {
            using var answer = await server.SendAsync("POST", "auth/api/credential/verify/user", proof, token, idempotencyKey: key);
            answers.Add(JToken.Parse(await answer.Content.ReadAsStringAsync())["IsSuccessful"]!);
        }

        Assert.Equal([true, true, false], answers.Select(answer => (bool)answer));
    }

    [Fact]
    public async Task Who_asks_again_for_the_end_of_his_account_hears_that_it_is_gone()
    {
        await using var server = await TestServer.StartAsync();
        var leaver = await server.MakeAccountAsync();

        // This answer is ignored, as if it had been lost on the way. The repeat with the same key
        // has to get OK although the account is already gone, while a new key meets a token
        // without an account and gets Unauthorized.
        using var lost = await server.SendAsync("DELETE", "client/api/me", credential: leaver, idempotencyKey: "one");
        using var answer = await server.SendAsync("DELETE", "client/api/me", credential: leaver, idempotencyKey: "one");
        using var other = await server.SendAsync("DELETE", "client/api/me", credential: leaver, idempotencyKey: "another");

        Assert.Equal([HttpStatusCode.OK, HttpStatusCode.Unauthorized], [answer.StatusCode, other.StatusCode]);
    }

    /// <summary>
    /// The first two rows use the password that belongs to kim, yet the login name is what gets
    /// refused. Only the third row reaches the password check, so the answer names the password
    /// instead.
    /// </summary>
    [Theory]
    [InlineData("nobody", "lemon-tree-22", "AuthenticateLogin")]
    [InlineData("otto_lune", "lemon-tree-22", "AuthenticateLogin")]
    [InlineData("kim", "wrong", "AuthenticatePassword")]
    public async Task A_refused_login_says_what_was_wrong(string name, string password, string expected)
    {
        await using var server = await TestServer.StartAsync();
        await RegisterAsync(server, "kim", "lemon-tree-22");

        using var answer = await server.SignInAsync(("grant_type", "password"), ("username", name), ("password", password));

        Assert.Equal(HttpStatusCode.BadRequest, answer.StatusCode);
        Assert.Contains(expected, await answer.Content.ReadAsStringAsync());
    }

    [Fact]
    public async Task Who_guesses_passwords_has_to_wait_even_with_the_right_one()
    {
        await using var server = await TestServer.StartAsync();
        await RegisterAsync(server, "kim", "lemon-tree-22");
        // The ten guesses end in 0 to 9, so none of them is the right password. They use up the
        // tries, and the eleventh login is refused although it is correct.
        for (var i = 0; i < 10; i++) Assert.Equal(HttpStatusCode.BadRequest, await SignInAsync("lemon-tree-" + i));

        Assert.Equal(HttpStatusCode.BadRequest, await SignInAsync("lemon-tree-22"));
        // Five minutes on the server's clock are enough to end the pause.
        server.Clock.Move(TimeSpan.FromMinutes(5));
        Assert.Equal(HttpStatusCode.OK, await SignInAsync("lemon-tree-22"));

        async Task<HttpStatusCode> SignInAsync(string password)
        {
            using var answer = await server.SignInAsync(("grant_type", "password"), ("username", "kim"), ("password", password));
            return answer.StatusCode;
        }
    }

    [Fact]
    public async Task The_pause_after_many_wrong_passwords_tells_nobody_which_names_there_are()
    {
        await using var server = await TestServer.StartAsync();
        await RegisterAsync(server, "kim", "lemon-tree-22");

        Assert.Equal(await TryAsync("kim"), await TryAsync("nobody"));

        // Returns the number of the try at which the pause is first announced, or 0 if it is not
        // announced within 19 tries. Both names go through the same two requests in each round, so
        // their numbers can be compared.
        async Task<int> TryAsync(string name)
        {
            for (var tries = 1; tries < 20; tries++)
            {
                var known = await server.AskAsync("POST", "auth/Account/ValidateLoginInfo", new { UserName = name });
                using var answer = await server.SignInAsync(("grant_type", "password"), ("username", name), ("password", "guess"));
                // For a name that is not valid the message is looked for in the answer to
                // ValidateLoginInfo, since a client would stop there; otherwise in the answer to
                // the login.
                var problem = (bool)known["IsValid"]! ? await answer.Content.ReadAsStringAsync() : known.ToString();
                if (problem.Contains("ERROR_PASSWORD_TOO_MANY_TRIES")) return tries;
            }

            return 0;
        }
    }

    [Fact]
    public async Task A_password_that_was_once_kept_with_a_space_for_its_line_end_is_good_without_it()
    {
        await using var server = await TestServer.StartAsync();
        // The space at the end is deliberate: it puts the account in the state of one whose
        // password was kept with it.
        await RegisterAsync(server, "kim", "lemon-tree-22 ");

        foreach (var password in new[] { "lemon-tree-22", "lemon-tree-22 " })
        {
            using var answer = await server.SignInAsync(("grant_type", "password"), ("username", "kim"), ("password", password));
            Assert.Equal(HttpStatusCode.OK, answer.StatusCode);
        }
    }

    [Fact]
    public async Task Who_guesses_passwords_at_once_gets_no_more_tries()
    {
        await using var server = await TestServer.StartAsync();
        await RegisterAsync(server, "kim", "lemon-tree-22");

        // The logins overlap, so the tries have to be counted correctly even when many checks run
        // at once. The x at the end matters: without it, number 22 would be the right password.
        var answers = await Task.WhenAll(Enumerable.Range(0, 30).Select(async i =>
        {
            using var answer = await server.SignInAsync(("grant_type", "password"), ("username", "kim"), ("password", $"lemon-tree-{i}x"));
            return await answer.Content.ReadAsStringAsync();
        }));

        // Of 30 guesses 10 are judged and the other 20 hear that there were too many, the same
        // limit as for guesses made one after another.
        Assert.Equal(20, answers.Count(answer => answer.Contains("too many")));
    }

    [Fact]
    public async Task Strangers_who_guess_a_password_do_not_lock_its_owner_out()
    {
        await using var server = await TestServer.StartAsync();
        (await server.OpenClientOfSampleUserAsync("own phone")).LogOut(clearCache: false);
        // Ten wrong guesses reach the limit for the sample user's name. The device called own
        // phone has signed in before them and logged out without clearing its cache.
        for (var i = 0; i < 10; i++)
        {
            (await server.SignInAsync(("grant_type", "password"), ("username", server.Settings.SampleUser.Name), ("password", "guess")))
                .Dispose();
        }

        // Both devices send the right password. The known one gets in during the pause, while the
        // unknown one has to wait like the guessers.
        Assert.True((await LogInAsync("own phone")).IsSuccess);
        Assert.False((await LogInAsync("new phone")).IsSuccess);

        Task<LoginResult> LogInAsync(string device) => server.OpenClient(device).LogInAsync(
            new UsernameAndPasswordCredentials { Username = server.Settings.SampleUser.Name, Password = server.Settings.SampleUser.Password },
            savePassword: false);
    }

    [Fact]
    public async Task A_second_account_with_the_same_name_is_refused()
    {
        await using var server = await TestServer.StartAsync();
        await RegisterAsync(server, "kim", "lemon-tree-22");

        // Only the capitals differ from the registered name, and that does not make it a new one.
        using var answer = await server.SendAsync("POST", "auth/account/register", new { userName = "KIM", password = "lemon-tree-22" },
            server.ClientCredential);

        Assert.Contains("already exists", await answer.Content.ReadAsStringAsync());
    }

    [Fact]
    public async Task A_used_refresh_token_works_until_the_new_one_comes_back()
    {
        await using var server = await TestServer.StartAsync();
        var first = (string)(await RegisterAsync(server, "kim", "lemon-tree-22"))["refresh_token"]!;

        // The first token is used twice, as by a client that lost the first answer. Both renewals
        // succeed because neither of the new tokens has been used so far.
        var second = await RenewAsync(server, first);
        var secondAgain = await RenewAsync(server, first);
        // The restart shows that the state of the tokens outlives the running server.
        await server.RestartAsync();
        // Using secondAgain proves that the client received it. From then on the first token and
        // the unused sibling are refused, so this call has to come before the last two checks.
        var third = await RenewAsync(server, secondAgain);

        Assert.NotNull(third);
        Assert.Null(await RenewAsync(server, first));
        Assert.Null(await RenewAsync(server, second));
    }

    [Fact]
    public async Task A_code_can_be_guessed_five_times_and_grows_old()
    {
        await using var server = await TestServer.StartAsync();
        await server.AskAsync("POST", "auth/api/verify-phone-number", new { phoneNumber = "+441234567890" });
        var right = server.CodeFor("+441234567890");
        // Picks a code that is sure to be wrong, even in the case that the right one is 000000.
        var wrong = right == "000000" ? "000001" : "000000";
        object Registration(string name, string code) => new { userName = name, phoneNumber = "+441234567890", verificationCode = code };

        // Five wrong codes use up the tries, so the right code that follows is refused as well.
        for (var i = 0; i < 5; i++)
            (await server.SendAsync("POST", "auth/account/register", Registration("kim", wrong), server.ClientCredential)).Dispose();
        using var tooLate = await server.SendAsync("POST", "auth/account/register", Registration("kim", right), server.ClientCredential);
        // A fresh code is needed here: the old one is already refused for its wrong tries, and
        // only a new one can show that age alone, 11 minutes, is enough.
        await server.AskAsync("POST", "auth/api/verify-phone-number", new { phoneNumber = "+441234567890" });
        server.Clock.Move(TimeSpan.FromMinutes(11));
        using var tooOld = await server.SendAsync(
            "POST", "auth/account/register", Registration("kim", server.CodeFor("+441234567890")), server.ClientCredential);

        Assert.Contains("ERROR_VERIFICATION_CODE_INVALID", await tooLate.Content.ReadAsStringAsync());
        Assert.Contains("ERROR_VERIFICATION_CODE_INVALID", await tooOld.Content.ReadAsStringAsync());
    }

    [Fact]
    public async Task Whoever_writes_the_zero_of_his_country_or_not_has_one_account_by_his_phone_number()
    {
        await using var server = await TestServer.StartAsync();
        await server.AskAsync("POST", "auth/api/verify-phone-number", new { phoneNumber = "+330612345678" });
        // The number was sent with the zero, but the code is filed under the form without it.
        var code = server.CodeFor("+33612345678");
        await server.AskAsync("POST", "auth/account/register",
            new { userName = "kim", phoneNumber = "+330612345678", verificationCode = code }, server.ClientCredential);
        // This account is put straight into the store, past the registration, so its number keeps
        // the zero. The person is added under the same id, so that the account has a profile to
        // sign in to.
        await server.ChangeAsync<AccountStore>(accounts => accounts.Save(new Account { Id = 2_000_000, PhoneNumber = "+4401712345678" }));
        await server.ChangeAsync<PeopleStore>(people => people.Add(2_000_000, "signed.up.before"));

        // Two spellings for each of the two accounts. Each has to count as taken for registration
        // and as known for login, whichever form was stored.
        foreach (var number in new[] { "+33612345678", "+330612345678", "+441712345678", "+4401712345678" })
        {
            var other = await server.AskAsync("POST", "auth/account/validateregistrationinfo", new { PhoneNumber = number });
            Assert.Equal("ERROR_PHONE_NUMBER_USED", other["ErrorCode"]);
            Assert.True((bool)(await server.AskAsync("POST", "auth/account/validatelogininfo", new { PhoneNumber = number }))["IsValid"]!);

            await server.AskAsync("POST", "auth/api/verify-phone-number", new { phoneNumber = number });
            // CodeFor wants the form without the zero: +4401712345678 becomes +441712345678, and a
            // number already written that way is left as it is.
            using var login = await server.SignInAsync(("grant_type", "phone_number_token"), ("phone_number", number),
                ("verification_token", server.CodeFor(number.Replace("+330", "+33").Replace("+440", "+44"))));
            Assert.Equal(HttpStatusCode.OK, login.StatusCode);
        }
    }

    /// <summary>
    /// The zero goes only where it follows the country code and is not part of the number abroad:
    /// +49 0171 becomes +49 171, and for +380 only the zero after the code's own is cut. In +30 and
    /// +350 the zero belongs to the code itself. Numbers under +39, +378, +225 and +226 keep
    /// theirs, and text that is no phone number comes back unchanged.
    /// </summary>
    [Theory]
    [InlineData("+4901712345678", "+491712345678")]
    [InlineData("+3800441234567", "+380441234567")]
    [InlineData("+33601020304", "+33601020304")]
    [InlineData("+302101234567", "+302101234567")]
    [InlineData("+35020012345", "+35020012345")]
    [InlineData("+390612345678", "+390612345678")]
    [InlineData("+3780549123456", "+3780549123456")]
    [InlineData("+2250712345678", "+2250712345678")]
    [InlineData("+22601234567", "+22601234567")]
    [InlineData("+330612@example.com", "+330612@example.com")]
    public void Only_a_zero_that_is_dialled_at_home_alone_is_left_out(string written, string kept) =>
        Assert.Equal(kept, ContactRules.WithoutHomeZero(written));

    [Fact]
    public async Task A_login_method_changes_only_with_a_proof_and_the_last_one_stays()
    {
        await using var server = await TestServer.StartAsync();
        var token = "Bearer " + (await RegisterAsync(server, "kim", "lemon-tree-22"))["access_token"];
        await server.AskAsync("POST", "auth/api/credential/verify", new { Email = "kim@example.com", IsNew = true }, token);
        await server.AskAsync("POST", "auth/api/credential",
            new { Type = 0, Email = "kim@example.com", VerificationCode = server.CodeFor("kim@example.com") }, token);

        // The made-up token has to be refused before the real proof is fetched, while the email is
        // still on the account.
        using var unproven = await server.SendAsync("PUT", "auth/api/credential", new { Type = 0, VerificationToken = "guess" }, token);
        var refused = await server.AskAsync("POST", "auth/api/credential/verify/user", new { Type = 2, Password = "wrong" }, token);
        var proof = await server.AskAsync("POST", "auth/api/credential/verify/user", new { Type = 2, Password = "lemon-tree-22" }, token);
        // A change of type 0 that carries a proof but no new address takes the email off the
        // account. The password remains as a way to sign in.
        await server.AskAsync("PUT", "auth/api/credential", new { Type = 0, VerificationToken = (string)proof["VerificationToken"]! },
            token);

        Assert.Equal(HttpStatusCode.BadRequest, unproven.StatusCode);
        Assert.Equal("ERROR_PASSWORD_INVALID", refused["ErrorCode"]);
        Assert.Null((string?)(await server.AskAsync("GET", "auth/api/credential/status", credential: token))["Email"]);
    }

    [Fact]
    public async Task Who_corrects_the_capitals_of_his_name_can_still_change_it()
    {
        await using var server = await TestServer.StartAsync();
        var token = "Bearer " + (await RegisterAsync(server, "kim", "lemon-tree-22"))["access_token"];

        // Changing only the capitals must not use up the allowed change of name. The next call is
        // the first real change, and the one after it is refused.
        await server.AskAsync("POST", "auth/api/credential/username", new { Username = "Kim" }, token);
        await server.AskAsync("POST", "auth/api/credential/username", new { Username = "kim.dances" }, token);
        using var third = await server.SendAsync("POST", "auth/api/credential/username", new { Username = "kim.sings" }, token);

        Assert.Contains("UsernameUpdateNotAvailable", await third.Content.ReadAsStringAsync());
        // The refused request must leave the second name in place, seen here through the profile.
        Assert.Equal("kim.dances", (await server.ReadAsync<MyProfile>("client/api/me", token)).Nickname);
    }

    /// <summary>
    /// Each refused name raises just the one flag given, and null means no flag. The pair SHIT_99
    /// and yoshita marks the border: a forbidden word is found whatever its capitals, but the same
    /// letters inside an ordinary name are let through.
    /// </summary>
    [Theory]
    [InlineData("kim", false, "UsernameTaken")]
    [InlineData("k", false, "UsernameLengthIncorrect")]
    [InlineData("kim & co", false, "UsernameContainsForbiddenSymbols")]
    [InlineData("forbiddenword1", false, "UsernameModerationFailed")]
    [InlineData("SHIT_99", false, "UsernameModerationFailed")]
    [InlineData("theFuckers", false, "UsernameModerationFailed")]
    [InlineData("yoshita", true, null)]
    public async Task A_name_is_judged_before_it_is_taken(string name, bool isValid, string? flag)
    {
        await using var server = await TestServer.StartAsync();
        await RegisterAsync(server, "kim", "lemon-tree-22");

        var answer = await server.AskAsync("POST", "auth/Account/ValidateRegistrationInfo", new { Email = (string?)null, UserName = name });

        Assert.Equal(isValid, answer["IsValid"]);
        // Collects the names of the error properties that are true, so a second, unexpected flag
        // would fail the comparison too.
        var flags = ((JObject)answer["UserRegistrationErrors"]!).Properties().Where(p => (bool)p.Value).Select(p => p.Name);
        Assert.Equal(flag is null ? [] : [flag], flags);
    }

    /// <summary>
    /// An Unauthorized answer shows that the address exists and wants a token, unlike the two that
    /// are not found.
    /// </summary>
    [Theory]
    [InlineData("auth/api/Client/SupportedVersions", HttpStatusCode.OK)]
    [InlineData("1.27/auth/api/Client/SupportedVersions", HttpStatusCode.OK)]
    [InlineData("Registration/Production/block_registration", HttpStatusCode.NotFound)]
    [InlineData("auth/nothing", HttpStatusCode.NotFound)]
    [InlineData("auth/api/credential/status", HttpStatusCode.Unauthorized)]
    public async Task Addresses_work_with_and_without_the_api_version(string path, HttpStatusCode expected)
    {
        await using var server = await TestServer.StartAsync();

        using var answer = await server.SendAsync("GET", path);

        Assert.Equal(expected, answer.StatusCode);
    }

    [Fact]
    public async Task A_changed_or_old_token_is_refused()
    {
        await using var server = await TestServer.StartAsync();
        var token = await server.MakeAccountAsync();
        var other = (await server.MakeAccountAsync()).Split('.');
        // Takes the first and last part from one token and the claims from another. Each part was
        // issued by the server, but the signature was made for other claims.
        var mixed = string.Join('.', token.Split('.')[0], other[1], token.Split('.')[2]);

        using var changed = await server.SendAsync("GET", "auth/api/credential/status", credential: mixed);
        // The mixed token is tried before the clock moves, so its refusal cannot come from age.
        // The second token is unchanged, and only the 31 days speak against it.
        server.Clock.Move(TimeSpan.FromDays(31));
        using var old = await server.SendAsync("GET", "auth/api/credential/status", credential: token);

        Assert.Equal([HttpStatusCode.Unauthorized, HttpStatusCode.Unauthorized], [changed.StatusCode, old.StatusCode]);
    }

    /// <summary>
    /// The same address answers OK without these headers, so the Forbidden comes from the header
    /// alone. The Host row changes only the header; the connection still goes to the local server.
    /// </summary>
    [Theory]
    [InlineData("Origin", "https://example.com")]
    [InlineData("Sec-Fetch-Site", "cross-site")]
    [InlineData("Host", "example.com")]
    public async Task Web_pages_are_kept_out(string header, string value)
    {
        await using var server = await TestServer.StartAsync();
        using var http = new HttpClient();
        http.DefaultRequestHeaders.Add(header, value);

        using var answer = await http.GetAsync(server.Root + "auth/api/Client/SupportedVersions");

        Assert.Equal(HttpStatusCode.Forbidden, answer.StatusCode);
    }

    [Fact]
    public async Task A_body_that_is_no_json_or_far_too_long_is_refused()
    {
        await using var server = await TestServer.StartAsync();

        // Three bodies with two outcomes: unfinished JSON and an empty form are bad requests,
        // while 300 million bytes are refused for their size. The large array is really allocated
        // in the test process.
        using var broken = await server.SendAsync("POST", "auth/account/validatelogininfo", new StringContent("{"));
        using var none = await server.SendAsync("POST", "auth/account/validatelogininfo", NOTHING);
        using var huge = await server.SendAsync("POST", "auth/account/validatelogininfo", new ByteArrayContent(new byte[300_000_000]));

        Assert.Equal([HttpStatusCode.BadRequest, HttpStatusCode.BadRequest, HttpStatusCode.RequestEntityTooLarge],
            [broken.StatusCode, none.StatusCode, huge.StatusCode]);
    }

    /// <summary>
    /// Sends the name under both spellings of the field. The answer already holds an access token
    /// and a refresh token, so callers need no separate login.
    /// </summary>
    private static Task<JToken> RegisterAsync(TestServer server, string name, string password) =>
        server.AskAsync("POST", "auth/account/register", new { userName = name, username = name, password }, server.ClientCredential);

    /// <summary>
    /// Trades a refresh token for the next one. A refusal becomes null instead of an exception, so
    /// tests can assert on it; a null token is sent as an empty field.
    /// </summary>
    private static async Task<string?> RenewAsync(TestServer server, string? refreshToken)
    {
        var form = new FormUrlEncodedContent([new("refresh_token", refreshToken), new("grant_type", "refresh_token")]);
        using var answer = await server.SendAsync("POST", "auth/connect/token", form, server.ClientCredential);
        return answer.IsSuccessStatusCode ? (string?)JToken.Parse(await answer.Content.ReadAsStringAsync())["refresh_token"] : null;
    }

    /// <summary>
    /// Decodes the middle of the token's three parts without checking the signature.
    /// FromBase64String accepts only the standard alphabet with padding and throws if the length is
    /// not a multiple of four.
    /// </summary>
    private static JToken ReadClaims(JToken answer) =>
        JToken.Parse(Encoding.UTF8.GetString(Convert.FromBase64String(((string)answer["access_token"]!).Split('.')[1])));
}
