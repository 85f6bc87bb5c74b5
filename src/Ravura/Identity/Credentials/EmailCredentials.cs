using System.Text.RegularExpressions;
using Ravura.AccountVerification.Models;

namespace Ravura.Authorization;

public abstract partial class EmailCredentialsBase : CredentialsBase
{
    public string? Email { get; set; }

    public override string LoginEndPoint => TOKEN_END_POINT;

    public override IRequestContentComposer RequestContentComposer => new MultipartRequestContentComposer(this);

    [GeneratedRegex(@"^([\w\.\-]+)@([\w\-]+)((\.(\w){2,3})+)$")]
    private static partial Regex EMAIL_REGEX { get; }

    protected bool IsEmailValid() => !string.IsNullOrWhiteSpace(Email) && EMAIL_REGEX.IsMatch(Email);
}

/// <summary>An e-mail address and the code that was sent to it.</summary>
public sealed partial class EmailCredentials : EmailCredentialsBase
{
    private const int VERIFICATION_CODE_LENGTH = 6;

    public string? VerificationCode { get; set; }

    public override CredentialType CredentialType => CredentialType.Email;

    public override string GrantType => "email_auth_token";

    public override bool IsValid =>
        IsEmailValid() && VerificationCode?.Length == VERIFICATION_CODE_LENGTH && VER_CODE_REGEX.IsMatch(VerificationCode);

    [GeneratedRegex("^[0-9]+$")]
    private static partial Regex VER_CODE_REGEX { get; }

    public override IDictionary<string, string?> GetRegistrationCredentials() => new OrderedDictionary<string, string?>
    {
        ["email"] = Email,
        ["verificationCode"] = VerificationCode,
    };

    public override IDictionary<string, string?> GetLoginCredentials() => new OrderedDictionary<string, string?>
    {
        ["scope"] = SCOPE,
        ["grant_type"] = GrantType,
        ["email"] = Email,
        ["verification_token"] = VerificationCode,
    };
}
