using Ravura.AccountVerification.Models;

namespace Modules.AccountVerification.LoginMethods;

/// <summary>A way to log in, and whether the user's account has it.</summary>
public sealed record LoginMethodInfo(CredentialType Type, CredentialStatus Status)
{
    public bool IsLinked => Type switch
    {
        CredentialType.Email => !string.IsNullOrEmpty(Status.Email),
        CredentialType.PhoneNumber => !string.IsNullOrEmpty(Status.PhoneNumber),
        CredentialType.Password => Status.HasPassword,
        CredentialType.AppleId => Status.HasAppleId,
        CredentialType.GoogleId => Status.HasGoogleId,
        _ => throw new InvalidOperationException($"{Type} is no way to log in."),
    };

    /// <summary>An identity at another company can only be linked.</summary>
    public bool IsChangeable => !Type.IsLinkable() || !IsLinked;
}
