/*
 * Checks account operations through a ServerRavura that talks to a loopback server, and the
 * validity rules of two kinds of credentials. The server tests prepare a Reply, call the client,
 * and look either at the result or at the request the server recorded. Operations on an existing
 * account first register a temporary one, which signs the client in without storing a token. The
 * credential tests need neither server nor client.
 */
using Newtonsoft.Json.Linq;
using Ravura.AccountVerification.Models;
using Ravura.Authorization;
using Ravura.Authorization.Models;
using Ravura.Results;
using Ravura.Tests.Http;
using static Ravura.Tests.Identity.IdentityServer;

namespace Ravura.Tests.Identity;

public sealed class AccountTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so each has its own data folder and no
    /// stored login leaks from one to another.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task A_registration_sends_the_account_before_its_credentials()
    {
        // The server refuses with 409, which is enough here: the request is recorded all the same,
        // and the refusal must surface as UserAlreadyExists.
        using var server = new LoopbackServer(_ => new Reply(409, "name already exists"));

        var result = await Client(server, _folder).RegisterAsync(new UserRegistrationModel
        {
            Credentials = new PhoneNumberCredentials("+491701234567", "123456"),
            UserName = "kim",
            BirthDate = new DateTime(2001, 3, 5),
            AllowDataCollection = false,
            Country = "GB",
            DefaultLanguage = "eng",
        }, savePassword: false);

        Assert.Equal(RegistrationErrorType.UserAlreadyExists, result.ErrorType);
        var body = server.Requests.Single().Body;
        // The body is compared as text because the order of the fields matters: account data
        // first, phone number and code last. The date goes out without a time, and a gender that
        // is not set goes out as null.
        Assert.StartsWith("""{"userName":"kim","birthDate":"2001-03-05","gender":null,"allowDataCollection":false,""", body);
        Assert.EndsWith(""","country":"GB","defaultLanguage":"eng","phoneNumber":"+491701234567","verificationCode":"123456"}""", body);
    }

    [Fact]
    public async Task A_refused_user_name_comes_back_with_its_reasons()
    {
        // The lambda reads the variable and not a copy, so assigning next changes what the server
        // answers from then on.
        var next = new Reply(Body: TokenAnswer(AccessToken(new { UserId = 7 })));
        using var server = new LoopbackServer(_ => next);
        var ravura = Client(server, _folder);
        await ravura.RegisterTemporaryAccount(new TemporaryAccountRequestModel(), saveToken: false);

        next = new Reply(400, """{"Ok":false,"UpdateErrorDetails":{"UsernameTaken":true}}""");
        var taken = await ravura.UpdateUsername("kim");
        // A 400 without a body, and below a 500 with HTML, carry no reasons to read. Both must
        // still come back as a result with Ok false instead of an exception.
        next = new Reply(400);
        var unexplained = await ravura.UpdateUsername("kim");
        next = new Reply(500, "<html>");
        var broken = await ravura.UpdateUsername("kim");

        Assert.True(taken is { Ok: false, UpdateErrorDetails.UsernameTaken: true });
        Assert.False(unexplained.Ok);
        Assert.False(broken.Ok);
    }

    [Fact]
    public async Task Removing_a_phone_number_sends_it_empty()
    {
        using var server = new LoopbackServer(_ => new Reply(Body: TokenAnswer(AccessToken(new { UserId = 7 }))));
        var ravura = Client(server, _folder);
        await ravura.RegisterTemporaryAccount(new TemporaryAccountRequestModel(), saveToken: false);

        await ravura.RemoveVerificationMethod(CredentialType.PhoneNumber, "123456", "proof");

        var request = server.Requests.Last();
        Assert.Equal(("PUT", "/auth/api/credential"), (request.Method, request.Path));
        var body = JObject.Parse(request.Body);
        // The number must be present as an explicit JSON null. If the field were left out, the
        // indexer would return null and reading its Type would throw.
        Assert.Equal((1, JTokenType.Null, "proof"), ((int)body["Type"]!, body["PhoneNumber"]!.Type, (string?)body["VerificationToken"]));
    }

    [Theory]
    [InlineData("kim@example.com", "123456", true)]
    [InlineData("kim@example.com", "12345", false)]
    [InlineData("kim@example.com", "12345a", false)]
    [InlineData("kim@example.c", "123456", false)]
    [InlineData("kim@example.info", "123456", false)]
    public void An_email_login_needs_an_address_and_six_digits(string email, string code, bool isValid) =>
        Assert.Equal(isValid, new EmailCredentials { Email = email, VerificationCode = code }.IsValid);

    /// <summary>
    /// Eleven digits after the plus sign pass and nine fail; the rows leave open where between them
    /// the limit lies.
    /// </summary>
    [Theory]
    [InlineData("+12345678901", true)]
    [InlineData("call +12345678901 now", true)]
    [InlineData("+12345678901234567", true)]
    [InlineData("+123456789", false)]
    public void A_phone_login_needs_a_number_with_its_country(string number, bool isValid) =>
        Assert.Equal(isValid, new PhoneNumberCredentials(number, "1").IsValid);
}
