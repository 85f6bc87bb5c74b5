/*
 * Builds an account from the client's data, gives it one way to sign in, saves it and signs its
 * owner in at once. RegisterAsync checks the name, fills the account in memory, lets
 * SetLoginMethod prove the login and only then calls Keep, so a refusal on the way leaves no
 * account saved. The two Validate methods run similar checks beforehand and answer with a result
 * where registration would throw.
 */
using System.Globalization;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.Work;
using Newtonsoft.Json.Linq;
using Ravura.Authorization.Models;

namespace LocalServer.Identity;

/// <summary>Makes accounts, and tells before whether the data for one will do.</summary>
public class Registration(
    AccountStore accounts, PeopleStore people, Nicknames nicknames, ContactRules contacts, VerificationCodes codes, Passwords passwords,
    ForeignIdentities foreign, Logins logins, Session session, TimeProvider clock)
{
    public async Task<TokenResponse> RegisterAsync(JObject data)
    {
        // Hashing is slow and steps aside from the session, so it comes first. No await follows
        // it: the checks below and the saving in Keep aren't parted by a wait in which somebody
        // else could take the name.
        var passwordHash = data.Read<string>("password") is { } password
            ? await session.StepAsideAsync(() => OwnThread.RunAsync(() => passwords.Hash(password)))
            : null;
        var name = data.Read<string>("userName") ?? "";
        if (nicknames.Validate(name) is { IsValid: false } answer)
        {
            var isTaken = answer.UserRegistrationErrors!.UsernameTaken;
            throw Refusal.Invalid(answer.ErrorCode!, isTaken ? "A user with this name already exists." : answer.ValidationError!);
        }

        var account = Make(data.Read<string>("country"), data.Read<string>("defaultLanguage"));
        // A date that is missing, in another form such as "2001-2-3", or "0001-01-01" is stored as
        // null and refuses nobody. Reading it as UTC keeps the day from shifting with the server's
        // time zone.
        account.BirthDate = DateTime.TryParseExact(data.Read<string>("birthDate"), "yyyy-MM-dd", CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var date) && date != default
            ? AccountEditor.CheckBirthDate(date, clock)
            : null;
        account.Gender = data.Read<int?>("gender");
        account.DataCollectionAllowed = data.Read<bool?>("allowDataCollection") ?? false;
        account.AnalyticsEnabled = data.Read<bool?>("analyticsEnabled") ?? false;
        SetLoginMethod(account, name, data, passwordHash);
        return Keep(account, name);
    }

    /// <summary>
    /// Such an account has no password, contact or foreign identity, so the refresh token in the
    /// reply is what keeps its owner signed in.
    /// </summary>
    public TokenResponse RegisterTemporaryAccount(string? country, string? language) =>
        Keep(Make(country, language), nicknames.Suggest(1)[0]);

    /// <summary>
    /// With a user name, only that is judged and the contacts are ignored.
    /// </summary>
    public ValidationResponse ValidateForRegistration(ValidationModel data) => data.UserName is { } name
        ? nicknames.Validate(name)
        : Answer(() => contacts.RequireFree(data.Email, data.PhoneNumber));

    public ValidationResponse ValidateForLogin(ValidationModel data) => Answer(() => RequireKnown(data));

    /// <summary>
    /// Only a Refusal becomes an answer; other exceptions go on to the caller.
    /// </summary>
    private static ValidationResponse Answer(Action check)
    {
        try
        {
            check();
            return new ValidationResponse { IsValid = true };
        }
        catch (Refusal refusal)
        {
            return new ValidationResponse { ErrorCode = refusal.ErrorCode, ValidationError = refusal.Message };
        }
    }

    /// <summary>
    /// Looks by the first of name, email and number that is given. The form of the number is
    /// checked only when it comes alone.
    /// </summary>
    private void RequireKnown(ValidationModel data)
    {
        if (data is { PhoneNumber: { } number, UserName: null, Email: null }) ContactRules.RequirePhoneNumber(number);

        var account = data switch
        {
            { UserName: { } name } => accounts.FindByNickname(name),
            { Email: { } email } => accounts.FindByEmail(email),
            _ => accounts.FindByPhoneNumber(data.PhoneNumber),
        };
        if (account is not null) return;

        // After too many tries this throws the refusal to wait, in place of the one below.
        if (data.UserName is not null) passwords.CountGuess(data.UserName);
        throw Refusal.Invalid("ERROR_ACCOUNT_NOT_EXIST", "There is no such account.");
    }

    private Account Make(string? country, string? language) => new()
    {
        Id = session.NewId(),
        Country = country ?? "",
        Language = language ?? "eng",
        RegisteredAt = clock.GetUtcNow().UtcDateTime,
    };

    /// <summary>
    /// The person has to be added before Begin, which reads it to issue the access token.
    /// </summary>
    private TokenResponse Keep(Account account, string name)
    {
        accounts.Save(account);
        people.Add(account.Id, name);
        return logins.Begin(account);
    }

    /// <summary>
    /// The first match decides: a code, then the key appleId, then GoogleId, else a password. A
    /// password sent along with a code is not stored.
    /// </summary>
    private void SetLoginMethod(Account account, string name, JObject data, string? passwordHash)
    {
        if (data.Read<string>("verificationCode") is { } code)
        {
            account.Email = data.Read<string>("email");
            // The code proves one of the two.
            account.PhoneNumber = account.Email is null ? data.Read<string>("phoneNumber") : null;
            // Asked before Check, which uses up a right code: a refusal here leaves the code good
            // for another try.
            contacts.RequireFree(account.Email, account.PhoneNumber);
            codes.Check((account.Email ?? account.PhoneNumber)!, code);
            account.PhoneNumber = ContactRules.WithoutHomeZero(account.PhoneNumber);
        }
        else if (data.ContainsKey("appleId"))
        {
            account.AppleId = foreign.RequireApple(data.Read<string>("appleIdentityToken"), data.Read<string>("appleId"));
            if (accounts.FindByAppleId(account.AppleId) is not null)
                throw Refusal.Invalid("ERROR_APPLE_ID_USED", "An account with this Apple ID already exists.");
            // An email that another account has is left out, and registration goes on without it.
            if (foreign.TakeAppleEmail(account.AppleId) is { } email && accounts.FindByEmail(email) is null) account.Email = email;
        }
        else if (data.ContainsKey("GoogleId"))
        {
            account.GoogleId = foreign.RequireGoogle(data.Read<string>("IdentityToken"), data.Read<string>("GoogleId"));
            if (accounts.FindByGoogleId(account.GoogleId) is not null)
                throw Refusal.Invalid("ERROR_GOOGLE_ID_USED", "An account with this Google account already exists.");
        }
        else
        {
            // Judges the password itself, as its hash tells nothing of length or simplicity. A
            // missing one is refused here as empty.
            passwords.Require(data.Read<string>("password"), name);
            account.PasswordHash = passwordHash;
        }
    }
}
