/*
 * Manages the ways into the signed-in user's account. AddAsync fills an empty method without
 * asking for proof; changing or removing one takes three calls: SendCode where a code is needed,
 * Prove, which turns a code, password or Google token into a proof, and ChangeAsync, which demands
 * it. A method added without proof is noted in AddedUnproven, and CheckProof won't accept it until
 * UNTIL_TRUSTED has passed. Changes are made on the account in memory, and a refusal before Save
 * keeps them out of the store.
 */
using System.Globalization;
using LocalServer.People;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.Work;
using Ravura.AccountVerification.Models;

namespace LocalServer.Identity;

/// <summary>Lets people add, prove, change and remove the ways they sign in with.</summary>
public class LoginMethodEditor(
    AccountStore accounts, PeopleStore people, ContactRules contacts, VerificationCodes codes, Passwords passwords,
    ForeignIdentities foreign, Session session, Caller caller, TimeProvider clock)
{
    /// <summary>Time for the owner to notice an address that a thief of his token has added.</summary>
    private static readonly TimeSpan UNTIL_TRUSTED = TimeSpan.FromDays(7);

    public CredentialStatus GetStatus()
    {
        var account = accounts.Get(caller.Id);
        return new CredentialStatus
        {
            Email = account.Email,
            PhoneNumber = account.PhoneNumber,
            HasPassword = account.PasswordHash is not null,
            HasAppleId = account.AppleId is not null,
            HasGoogleId = account.GoogleId is not null,
        };
    }

    public async Task AddAsync(AddCredentialsRequest request)
    {
        var passwordHash = request.Type == CredentialType.Password ? await HashAsync(request.Password) : null;
        var account = accounts.Get(caller.Id);
        // Only an empty method can be filled here; replacing one goes through ChangeAsync with its
        // proof.
        if (Has(account, request.Type))
            throw Refusal.Invalid("ERROR_PASSWORD_OR_TOKEN_REQUIRED", "Confirm that it's you before you change this.");

        // The waiting time starts only if the account could already be signed in to and the caller
        // has shown no proof. A temporary account's first method gets no mark, and an old mark is
        // removed. If a check below fails, the mark is never saved.
        if (account.HasLoginMethod && !codes.HasProof(caller)) account.AddedUnproven[request.Type] = clock.GetUtcNow().UtcDateTime;
        else account.AddedUnproven.Remove(request.Type);
        switch (request.Type)
        {
            case CredentialType.Email:
                SetEmail(account, request.Email, request.VerificationCode);
                break;
            case CredentialType.PhoneNumber:
                SetPhoneNumber(account, request.PhoneNumber, request.VerificationCode);
                break;
            case CredentialType.Password:
                account.PasswordHash = passwordHash;
                break;
            case CredentialType.AppleId:
                account.AppleId = foreign.RequireApple(request.AppleIdentityToken, request.AppleId);
                // The id is already set on the account, but only in memory. The search asks the
                // database, so it can't find this unsaved one, and a refusal discards it.
                RequireFree(accounts.FindByAppleId(account.AppleId), "ERROR_APPLE_ID_USED");
                break;
            case CredentialType.GoogleId:
                account.GoogleId = foreign.RequireGoogle(request.IdentityToken, request.GoogleId);
                RequireFree(accounts.FindByGoogleId(account.GoogleId), "ERROR_GOOGLE_ID_USED");
                break;
            default:
                throw Refusal.Invalid("InvalidBody", "This way to sign in isn't known.");
        }
        accounts.Save(account);
    }

    /// <summary>Sends a code to an address or number: a free one that is to be added, or one of the account.</summary>
    public void SendCode(VerifyCredentialRequest request)
    {
        // With both given, only the address is checked, which matches the choice of receiver
        // below.
        if (request.IsNew) contacts.RequireFree(request.Email, request.PhoneNumber);
        else RequireOwn(request);
        // One of the two is present by now: with neither, RequireFree fails on the missing number
        // and RequireOwn finds nothing of the account's.
        codes.Send((request.Email ?? request.PhoneNumber)!);
    }

    /// <summary>
    /// Turns a Refusal into an ordinary answer with its code and message, IsSuccessful staying
    /// false; other exceptions pass through.
    /// </summary>
    public VerifyUserResponse Prove(VerifyUserRequest request)
    {
        try
        {
            CheckProof(accounts.Get(caller.Id), request);
            return new VerifyUserResponse { IsSuccessful = true, VerificationToken = codes.IssueProof(caller) };
        }
        catch (Refusal refusal)
        {
            return new VerifyUserResponse { ErrorCode = refusal.ErrorCode, ErrorMessage = refusal.Message };
        }
    }

    /// <summary>Changes a method, or removes it when no address or number comes along.</summary>
    public async Task ChangeAsync(UpdateCredentialsRequest request)
    {
        if (!codes.IsProof(request.VerificationToken, caller))
            throw Refusal.Invalid("ERROR_PASSWORD_OR_TOKEN_REQUIRED", "Confirm again that it's you.");

        var passwordHash = request.Type == CredentialType.Password ? await HashAsync(request.Password) : null;
        var account = accounts.Get(caller.Id);
        // A null address or number means removal. A password can only be replaced here, and Apple
        // and Google ids end in the default case.
        switch (request)
        {
            case { Type: CredentialType.Email, Email: null }:
                account.Email = null;
                break;
            case { Type: CredentialType.PhoneNumber, PhoneNumber: null }:
                account.PhoneNumber = null;
                break;
            case { Type: CredentialType.Password }:
                account.PasswordHash = passwordHash;
                // Deletes the refresh tokens of all other logins, so other devices must sign in
                // anew while this one stays signed in.
                accounts.EndOtherLogins(account.Id, caller.Login);
                break;
            case { Type: CredentialType.Email }:
                SetEmail(account, request.Email, request.VerificationCode);
                break;
            case { Type: CredentialType.PhoneNumber }:
                SetPhoneNumber(account, request.PhoneNumber, request.VerificationCode);
                break;
            default:
                throw Refusal.Invalid("InvalidBody", "This way to sign in can't be changed.");
        }
        // Judged after the change: taking the address from an account that has nothing else leaves
        // no method, so it is refused before Save.
        if (!account.HasLoginMethod) throw Refusal.Invalid("ERROR_CODE", "Keep at least one way to sign in.");

        // The caller has proved who they are, so the method needs no waiting time any more.
        account.AddedUnproven.Remove(request.Type);
        accounts.Save(account);
    }

    /// <summary>
    /// The null test applies to the result of the whole switch. An unknown type counts as absent
    /// and is refused later in AddAsync.
    /// </summary>
    private static bool Has(Account account, CredentialType type) => type switch
    {
        CredentialType.Email => account.Email,
        CredentialType.PhoneNumber => account.PhoneNumber,
        CredentialType.Password => account.PasswordHash,
        CredentialType.AppleId => account.AppleId,
        CredentialType.GoogleId => account.GoogleId,
        _ => null,
    } is not null;

    /// <summary>Comes before anything else is read or changed, as others write meanwhile.</summary>
    private Task<string> HashAsync(string? password)
    {
        // Stands before the hashing, so a password that is refused costs no hash.
        passwords.Require(password, people.Get(caller.Id).Nickname);
        return session.StepAsideAsync(() => OwnThread.RunAsync(() => passwords.Hash(password!)));
    }

    /// <summary>Who is signed in has a count of their own.</summary>
    private bool IsRight(Account account, string? password)
    {
        // Trust and IsRight must get the same key; the invariant culture keeps its text the same
        // on any system.
        var login = caller.Login.ToString(CultureInfo.InvariantCulture);
        passwords.Trust(account, login);
        return passwords.IsRight(account, password, login);
    }

    private void SetEmail(Account account, string? email, string? code)
    {
        // Also refuses null and malformed addresses, which the use of email! below relies on. The
        // account's own present address counts as taken too.
        contacts.RequireFreeEmail(email);
        codes.Check(email!, code);
        account.Email = email;
    }

    private void SetPhoneNumber(Account account, string? number, string? code)
    {
        contacts.RequireFreePhoneNumber(number);
        codes.Check(number!, code);
        // The code was checked for the number as the request writes it; only the kept form loses
        // the home zero: +4901234567 becomes +491234567, while Italian numbers keep theirs.
        account.PhoneNumber = ContactRules.WithoutHomeZero(number);
    }

    private void CheckProof(Account account, VerifyUserRequest request)
    {
        // Added on day 0, a method is refused until day 7 and accepted from that moment. One
        // without a mark passes at once.
        if (account.AddedUnproven.TryGetValue(request.Type, out var added) && clock.GetUtcNow().UtcDateTime < added + UNTIL_TRUSTED)
            throw Refusal.Invalid("ERROR_LOGIN_METHOD_TOO_NEW", "This way is too new to confirm that it's you. Choose another one.");

        switch (request.Type)
        {
            case CredentialType.Email:
                codes.Check(account.Email ?? throw Unproven(), request.VerificationCode);
                break;
            case CredentialType.PhoneNumber:
                codes.Check(account.PhoneNumber ?? throw Unproven(), request.VerificationCode);
                break;
            // A wrong password fails the guard and falls to the next case, which refuses it.
            case CredentialType.Password when IsRight(account, request.Password):
                break;
            case CredentialType.Password:
                throw Refusal.Invalid("ERROR_PASSWORD_INVALID", "This password isn't right.");
            case CredentialType.GoogleId when foreign.IsOwnerOfGoogleId(request.IdentityToken, account.GoogleId):
                break;
            // The request names no id, so an unchecked token proves nothing.
            default:
                throw Refusal.Invalid("ERROR_APPLE_IDENTITY_TOKEN_INVALID", "This doesn't work here. Choose another way.");
        }
    }

    private void RequireOwn(VerifyCredentialRequest request)
    {
        var account = accounts.Get(caller.Id);
        // An address, if given, decides alone, whatever its capitals. Numbers are compared without
        // the home zero, as an older account may have kept it. With neither given, or none on the
        // account, the result is false.
        var isOwn = request.Email is { } email
            ? email.Equals(account.Email, StringComparison.OrdinalIgnoreCase)
            : request.PhoneNumber is { } number
                && ContactRules.WithoutHomeZero(number) == ContactRules.WithoutHomeZero(account.PhoneNumber);
        if (!isOwn) throw Unproven();
    }

    /// <summary>
    /// Any owner found is another account, because AddAsync comes here only when the caller's own
    /// method was empty.
    /// </summary>
    private static void RequireFree(Account? owner, string errorCode)
    {
        if (owner is not null) throw Refusal.Invalid(errorCode, "Another account already uses this.");
    }

    /// <summary>
    /// Returns the refusal instead of throwing it, so that it fits behind ?? throw.
    /// </summary>
    private static Refusal Unproven() => Refusal.Invalid("ERROR_USER_NOT_FOUND", "Your account doesn't have this.");
}
