using Ravura.AccountVerification.Models;

namespace Ravura.Authorization;

public sealed class AppleAuthCredentials(string? email = null, string? appleIdentityToken = null, string? appleId = null) : CredentialsBase
{
    public string? Email { get; set; } = email;

    public string? AppleIdentityToken { get; set; } = appleIdentityToken;

    public string? AppleId { get; set; } = appleId;

    public override CredentialType CredentialType => CredentialType.AppleId;

    public override string GrantType => "apple_auth_token";

    public override string LoginEndPoint => "/Account/LoginWithApple";

    public override IRequestContentComposer RequestContentComposer => new JsonRequestContentComposer(this);

    public override bool IsValid => !string.IsNullOrWhiteSpace(AppleIdentityToken) && !string.IsNullOrWhiteSpace(AppleId);

    public override IDictionary<string, string?> GetRegistrationCredentials() => GetLoginCredentials();

    public override IDictionary<string, string?> GetLoginCredentials() => new OrderedDictionary<string, string?>
    {
        ["email"] = Email,
        ["appleIdentityToken"] = AppleIdentityToken,
        ["appleId"] = AppleId,
    };
}

public sealed class GoogleAuthCredentials(string? email = null, string? googleIdentityToken = null, string? googleId = null)
    : CredentialsBase
{
    public string? Email { get; set; } = email;

    public string? GoogleIdentityToken { get; set; } = googleIdentityToken;

    public string? GoogleId { get; set; } = googleId;

    public override CredentialType CredentialType => CredentialType.GoogleId;

    public override string GrantType => "google_auth_token";

    public override string LoginEndPoint => "/Account/LoginWithGoogle";

    public override IRequestContentComposer RequestContentComposer => new JsonRequestContentComposer(this);

    public override bool IsValid => !string.IsNullOrWhiteSpace(GoogleIdentityToken) && !string.IsNullOrWhiteSpace(GoogleId);

    public override IDictionary<string, string?> GetRegistrationCredentials() => GetLoginCredentials();

    public override IDictionary<string, string?> GetLoginCredentials() => new OrderedDictionary<string, string?>
    {
        ["email"] = Email,
        ["IdentityToken"] = GoogleIdentityToken,
        ["GoogleId"] = GoogleId,
    };
}
