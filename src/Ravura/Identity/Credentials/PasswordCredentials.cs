using Ravura.AccountVerification.Models;

namespace Ravura.Authorization;

/// <summary>For accounts from the time when an e-mail address and a password could be registered.</summary>
public sealed class EmailAndPasswordCredentials : EmailCredentialsBase
{
    public string? Password { get; set; }

    public override CredentialType CredentialType => CredentialType.Password;

    public override string GrantType => "password";

    public override bool IsValid => IsEmailValid() && !string.IsNullOrEmpty(Password);

    public override IDictionary<string, string?> GetRegistrationCredentials() =>
        throw new InvalidOperationException("Registration with email and password is obsolete");

    public override IDictionary<string, string?> GetLoginCredentials() => new OrderedDictionary<string, string?>
    {
        ["scope"] = SCOPE,
        ["grant_type"] = GrantType,
        ["email"] = Email,
        ["username"] = Email,
        ["password"] = Password,
    };
}

public sealed class UsernameAndPasswordCredentials : EmailCredentialsBase
{
    public string? Password { get; set; }

    public string? Username { get; set; }

    public override CredentialType CredentialType => CredentialType.Password;

    public override string GrantType => "password";

    public override bool IsValid => !string.IsNullOrEmpty(Password);

    public override IDictionary<string, string?> GetRegistrationCredentials() => new OrderedDictionary<string, string?>
    {
        ["username"] = Username,
        ["password"] = Password,
    };

    public override IDictionary<string, string?> GetLoginCredentials() => new OrderedDictionary<string, string?>
    {
        ["scope"] = SCOPE,
        ["grant_type"] = GrantType,
        ["username"] = Username,
        ["password"] = Password,
    };
}
