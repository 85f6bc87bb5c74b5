using LocalServer.People;
using LocalServer.Web;

namespace LocalServer.Identity;

/// <summary>Lets people add, prove, change and remove the ways they sign in with.</summary>
public class LoginMethodEditor(
    AccountStore accounts, PeopleStore people, ContactRules contacts, VerificationCodes codes, Passwords passwords, ForeignIdentities foreign,
    Caller caller)
{
    public LoginMethods GetStatus()
    {
        var account = accounts.Get(caller.Id);
        return new LoginMethods(
            account.Email, account.PhoneNumber, account.AppleId is not null, account.PasswordHash is not null, account.GoogleId is not null);
    }

    public void Add(LoginMethodRequest request)
    {
        var account = accounts.Get(caller.Id);
        switch (request.Type)
        {
            case LoginMethod.Email or LoginMethod.PhoneNumber:
                SetContact(account, request);
                break;
            case LoginMethod.Password:
                if (account.PasswordHash is not null)
                    throw Refusal.Invalid("ERROR_PASSWORD_OR_TOKEN_REQUIRED", "Confirm that it's you before you change your password.");
                passwords.Set(account, request.Password, people.Get(account.Id).Nickname);
                break;
            case LoginMethod.AppleId:
                account.AppleId = foreign.RequireApple(request.AppleIdentityToken, request.AppleId);
                RequireFree(accounts.FindByAppleId(account.AppleId), "ERROR_APPLE_ID_USED");
                break;
            case LoginMethod.GoogleId:
                account.GoogleId = foreign.RequireGoogle(request.IdentityToken, request.GoogleId);
                RequireFree(accounts.FindByGoogleId(account.GoogleId), "ERROR_GOOGLE_ID_USED");
                break;
            default:
                throw Refusal.Invalid("InvalidBody", "This way to sign in isn't known.");
        }
        accounts.Save(account);
    }

    /// <summary>Sends a code to an address or number: a free one that is to be added, or one of the account.</summary>
    public void SendCode(LoginMethodRequest request)
    {
        if (request is { IsNew: true, Email: not null }) contacts.RequireFreeEmail(request.Email);
        else if (request.IsNew) contacts.RequireFreePhoneNumber(request.PhoneNumber);
        else RequireOwn(request);
        codes.Send((request.Email ?? request.PhoneNumber)!);
    }

    public ProvenLogin Prove(LoginMethodRequest request)
    {
        try
        {
            CheckProof(accounts.Get(caller.Id), request);
            return new ProvenLogin(true, codes.IssueProof(caller.Id), null, null);
        }
        catch (Refusal refusal)
        {
            return new ProvenLogin(false, null, refusal.ErrorCode, refusal.Message);
        }
    }

    /// <summary>Changes a method, or removes it when no address or number comes along.</summary>
    public void Change(LoginMethodRequest request)
    {
        if (!codes.IsProof(request.VerificationToken, caller.Id))
            throw Refusal.Invalid("ERROR_PASSWORD_OR_TOKEN_REQUIRED", "Confirm again that it's you.");

        var account = accounts.Get(caller.Id);
        switch (request)
        {
            case { Type: LoginMethod.Email, Email: null }:
                account.Email = null;
                break;
            case { Type: LoginMethod.PhoneNumber, PhoneNumber: null }:
                account.PhoneNumber = null;
                break;
            case { Type: LoginMethod.Password }:
                passwords.Set(account, request.Password, people.Get(account.Id).Nickname);
                break;
            default:
                SetContact(account, request);
                break;
        }
        if (!account.HasLoginMethod) throw Refusal.Invalid("ERROR_CODE", "Keep at least one way to sign in.");

        accounts.Save(account);
    }

    private void SetContact(Account account, LoginMethodRequest request)
    {
        if (request.Type == LoginMethod.Email)
        {
            contacts.RequireFreeEmail(request.Email);
            codes.Check(request.Email!, request.VerificationCode);
            account.Email = request.Email;
        }
        else
        {
            contacts.RequireFreePhoneNumber(request.PhoneNumber);
            codes.Check(request.PhoneNumber!, request.VerificationCode);
            account.PhoneNumber = request.PhoneNumber;
        }
    }

    private void CheckProof(Account account, LoginMethodRequest request)
    {
        switch (request.Type)
        {
            case LoginMethod.Email:
                codes.Check(account.Email ?? throw Unproven(), request.VerificationCode);
                break;
            case LoginMethod.PhoneNumber:
                codes.Check(account.PhoneNumber ?? throw Unproven(), request.VerificationCode);
                break;
            case LoginMethod.Password when passwords.IsRight(account, request.Password):
                break;
            case LoginMethod.Password:
                throw Refusal.Invalid("ERROR_PASSWORD_INVALID", "This password isn't right.");
            // The request names no id, so even an unchecked token proves nothing.
            default:
                throw Refusal.Invalid("ERROR_APPLE_IDENTITY_TOKEN_INVALID", "This doesn't work here. Choose another way.");
        }
    }

    private void RequireOwn(LoginMethodRequest request)
    {
        var account = accounts.Get(caller.Id);
        var isOwn = request.Email is { } email
            ? email.Equals(account.Email, StringComparison.OrdinalIgnoreCase)
            : request.PhoneNumber is not null && request.PhoneNumber == account.PhoneNumber;
        if (!isOwn) throw Unproven();
    }

    private static void RequireFree(Account? owner, string errorCode)
    {
        if (owner is not null) throw Refusal.Invalid(errorCode, "Another account already uses this.");
    }

    private static Refusal Unproven() => Refusal.Invalid("ERROR_USER_NOT_FOUND", "Your account doesn't have this.");
}
