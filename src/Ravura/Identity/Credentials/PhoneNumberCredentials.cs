using System.Text.RegularExpressions;
using Ravura.AccountVerification.Models;

namespace Ravura.Authorization;

/// <summary>A phone number and the code that was sent to it.</summary>
public sealed partial class PhoneNumberCredentials(string? phoneNumber = null, string? verificationCode = null) : CredentialsBase
{
    public string? PhoneNumber { get; set; } = phoneNumber;

    public string? VerificationCode { get; set; } = verificationCode;

    public override CredentialType CredentialType => CredentialType.PhoneNumber;

    public override string GrantType => "phone_number_token";

    public override string LoginEndPoint => TOKEN_END_POINT;

    public override IRequestContentComposer RequestContentComposer => new MultipartRequestContentComposer(this);

    public override bool IsValid => !string.IsNullOrWhiteSpace(VerificationCode) && PhoneNumberRegex.IsMatch(PhoneNumber ?? "");

    [GeneratedRegex(@"\+\d{10,15}")]
    private static partial Regex PhoneNumberRegex { get; }

    public override IDictionary<string, string?> GetRegistrationCredentials() => new OrderedDictionary<string, string?>
    {
        ["phoneNumber"] = PhoneNumber,
        ["verificationCode"] = VerificationCode,
    };

    public override IDictionary<string, string?> GetLoginCredentials() => new OrderedDictionary<string, string?>
    {
        ["scope"] = SCOPE,
        ["grant_type"] = GrantType,
        ["phone_number"] = PhoneNumber,
        ["verification_token"] = VerificationCode,
    };
}
