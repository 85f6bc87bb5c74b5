/*
 * Registers the identity services and maps the routes under /auth to them. The routes come in
 * three groups: open ones need no credential, those that sign in or register need the client's
 * credential, which RequireClientCredential checks before the handler runs, and the rest are
 * mapped without AllowAnonymous and work on the caller's account. Handlers hold little logic: they
 * unpack the body and pass it to a service, which throws a Refusal when it won't comply.
 */
using System.Security.Cryptography;
using System.Text;
using LocalServer.People;
using LocalServer.Web;
using Models.Client;
using Newtonsoft.Json.Linq;
using Ravura.AccountVerification.Models;
using Ravura.Authorization;
using Ravura.Authorization.Models;

namespace LocalServer.Identity;

/// <summary>Logins, registrations and accounts: all that a client may ask before it has a token, and what changes the way to one.</summary>
public static class IdentityArea
{
    /// <summary>
    /// All fields of these bodies may be null, as a client can leave any of them out; the handlers
    /// or the methods behind them must cope with that.
    /// </summary>
    private sealed record CodeBody(string? Code);
    private sealed record AppleBody(string? AppleId, string? Email);
    private sealed record ContactBody(string? Email, string? PhoneNumber);
    private sealed record ParentBody(string? ParentEmail, string? VerificationCode);
    /// <summary>
    /// Serves three routes; the one for a parent's address and the one for a new name read only
    /// Username.
    /// </summary>
    private sealed record NameBody(string? Username, string? Password);
    private sealed record AccountBody(DateTime? BirthDate, string? Country, string? DefaultLanguage);

    /// <summary>
    /// ForeignIdentities must be a singleton, as it holds Apple addresses in memory from one
    /// request to a later one. AccountStore works on a Session, and ContactRules and both editors
    /// take an AccountStore, so they are scoped: a singleton built on them would hold on to one
    /// request's objects.
    /// </summary>
    public static IServiceCollection AddIdentity(this IServiceCollection services) => services
        .AddSingleton<AccessTokens>().AddSingleton<Outbox>().AddSingleton<VerificationCodes>()
        .AddSingleton<Passwords>().AddSingleton<ForeignIdentities>()
        .AddScoped<AccountStore>().AddScoped<ContactRules>().AddScoped<Nicknames>().AddScoped<Logins>().AddScoped<Registration>()
        .AddScoped<LoginMethodEditor>().AddScoped<AccountEditor>();

    public static void MapIdentity(this IEndpointRouteBuilder routes)
    {
        var open = routes.MapArea("/auth").AllowAnonymous();
        open.MapGet("api/client/supportedversions", () =>
            new SupportedVersions { RavuraMinVersion = "1.0", KavomiMinVersion = "1.0", KavomiMaxBuild = int.MaxValue });
        // Video and Transcoding share one address, so a change of addresses.Videos moves both.
        open.MapGet("api/client/urls", (Addresses addresses) => new ServicesUrls
        {
            Main = addresses.Main,
            Client = addresses.Client,
            Asset = addresses.Files,
            AssetManager = addresses.Manager,
            Video = addresses.Videos,
            Chat = addresses.Chats,
            Notification = addresses.Notices,
            Social = addresses.Social,
            Transcoding = addresses.Videos,
        });

        // A birth date in this body is ignored; only country and language go on.
        open.MapPost("account/registertemporaryaccount", (Body<AccountBody> body, Registration registration) =>
            registration.RegisterTemporaryAccount(body.Value.Country, body.Value.DefaultLanguage));
        open.MapPost("account/validateregistrationinfo", (Body<ValidationModel> body, Registration registration) =>
            registration.ValidateForRegistration(body)).ReadingOnly();
        open.MapPost("account/validatelogininfo", (Body<ValidationModel> body, Registration registration) =>
            registration.ValidateForLogin(body)).ReadingOnly();
        open.MapPost("account/checkifparentemailbound", (Body<NameBody> body, AccountEditor editor) =>
            new ParentEmailCheckResponse { isLoginByParentEmailAvailable = editor.HasParentEmail(body.Value.Username) }).ReadingOnly();
        // Answers nothing, even when the address isn't kept: ForeignIdentities drops it if
        // unchecked identities are off, the id is missing or the address is malformed. The first
        // address for an id stays until it is taken.
        open.MapPost("account/storeemailforappleid", (Body<AppleBody> body, ForeignIdentities foreign) =>
            foreign.RememberAppleEmail(body.Value.AppleId, body.Value.Email)).ReadingOnly();
        // An unknown code is a normal answer with IsValid left false, not a refusal.
        open.MapPost("invitation-code/validate", (Body<CodeBody> body, PeopleStore people) =>
            people.FindByInvitationCode(body.Value.Code) is null
                ? new ValidationInvitationCodeResp { Error = "This code isn't known." }
                : new ValidationInvitationCodeResp { IsValid = true }).ReadingOnly();
        // Limits the count to 0 through 20: 50 gives 20 and -3 gives 0.
        open.MapPost("account/suggestnicknames", (int count, Nicknames nicknames) => nicknames.Suggest(Math.Clamp(count, 0, 20)))
            .ReadingOnly();
        open.MapPost("account/validatepassword", (Body<NameBody> body, Passwords passwords) =>
            passwords.Judge(body.Value.Password, body.Value.Username)).ReadingOnly();
        // Checks only the form of the address, so a code goes out whether or not an account
        // already uses it.
        open.MapPost("api/verify-email", (Body<ContactBody> body, VerificationCodes codes) =>
        {
            ContactRules.RequireEmail(body.Value.Email);
            codes.Send(body.Value.Email);
        }).HandlingCodes();
        open.MapPost("api/verify-phone-number", (Body<ContactBody> body, VerificationCodes codes) =>
        {
            ContactRules.RequirePhoneNumber(body.Value.PhoneNumber);
            codes.Send(body.Value.PhoneNumber);
        }).HandlingCodes();

        // These routes hand out tokens, so callers can't have one yet; the filter asks for the
        // client's credential in its place.
        var clients = routes.MapArea("/auth").AllowAnonymous().AddFilter(RequireClientCredential);
        // Binding a form makes ASP.NET Core expect an antiforgery token, which a client posting
        // directly doesn't have.
        clients.MapPost("connect/token", (IFormCollection form, Logins logins) => logins.SignInAsync(form)).DisableAntiforgery();
        clients.MapPost("account/loginwithapple", (Body<JObject> body, Logins logins) => logins.SignInWithApple(body));
        clients.MapPost("account/loginwithgoogle", (Body<JObject> body, Logins logins) => logins.SignInWithGoogle(body));
        clients.MapPost("account/register", (Body<JObject> body, Registration registration) => registration.RegisterAsync(body));

        // Here the editors act on Caller and never on an id from the body, so users reach only
        // their own account.
        var users = routes.MapArea("/auth");
        users.MapPost("account/verifymyaccountemail", (AccountEditor editor) => editor.SendParentCode()).HandlingCodes();
        users.MapPost("account/verifymyaccountemailcode", (Body<ParentBody> body, AccountEditor editor) =>
            editor.CheckParentCode(body.Value.VerificationCode)).HandlingCodes();
        users.MapPost("account/verifyparentemail", (Body<ParentBody> body, AccountEditor editor) =>
            editor.SendNewParentCode(body.Value.ParentEmail)).HandlingCodes();
        // NewEmailCode carries the proof from AssignParentEmail, or an empty string when the
        // account already has a login method.
        users.MapPost("account/assignparentemail", (Body<ParentBody> body, AccountEditor editor) =>
            new { NewEmailCode = editor.AssignParentEmail(body.Value.ParentEmail, body.Value.VerificationCode) }).AnsweringSecret();
        users.MapPost("account/configureparentalconsent", (Body<ConfigureParentalConsentRequest> body, AccountEditor editor) =>
            editor.SetConsent(body.Value.ParentalConsent));
        users.MapPut("account/update", (Body<AccountBody> body, AccountEditor editor) =>
            editor.ChangeData(body.Value.BirthDate, body.Value.Country, body.Value.DefaultLanguage));

        // A missing name becomes an empty one, because ChangeName calls Equals on it; the name
        // rules then judge it.
        users.MapPost("api/credential/username", (Body<NameBody> body, AccountEditor editor) =>
            editor.ChangeName(body.Value.Username ?? ""));
        users.MapGet("api/credential/status", (LoginMethodEditor editor) => editor.GetStatus());
        users.MapPost("api/credential", (Body<AddCredentialsRequest> body, LoginMethodEditor editor) => editor.AddAsync(body));
        // Comes last of three steps: verify sends a code, verify/user exchanges it or another
        // proof for a token, and this route demands that token.
        users.MapPut("api/credential", (Body<UpdateCredentialsRequest> body, LoginMethodEditor editor) => editor.ChangeAsync(body));
        users.MapPost("api/credential/verify", (Body<VerifyCredentialRequest> body, LoginMethodEditor editor) => editor.SendCode(body))
            .HandlingCodes();
        users.MapPost("api/credential/verify/user", (Body<VerifyUserRequest> body, LoginMethodEditor editor) => editor.Prove(body))
            .HandlingCodes();
    }

    /// <summary>
    /// Compares the whole Authorization header with "Basic " and the Base64 form of ClientSecret.
    /// The setting is encoded as it stands, so it must hold all that the client encodes. A missing
    /// header reads as an empty string and is refused.
    /// </summary>
    private static ValueTask<object?> RequireClientCredential(EndpointFilterInvocationContext context, EndpointFilterDelegate next)
    {
        var settings = context.HttpContext.RequestServices.GetRequiredService<ServerSettings>();
        var expected = "Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes(settings.ClientSecret));
        var given = context.HttpContext.Request.Headers.Authorization.ToString();
        // For equal lengths the time taken doesn't tell how many bytes matched, which an ordinary
        // comparison could reveal.
        return CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(given), Encoding.UTF8.GetBytes(expected))
            ? next(context)
            : throw Refusal.NotSignedIn();
    }
}
