using Ravura.AccountVerification.Models;

namespace Modules.AccountVerification;

/// <summary>Lets the pages that change a login method work on the same one.</summary>
public sealed class VerificationMethodsProvider
{
    private readonly Dictionary<CredentialType, IVerificationMethod> _methods = [];

    public IVerificationMethod GetVerificationMethod(CredentialType type)
    {
        if (!_methods.TryGetValue(type, out var method)) _methods[type] = method = new VerificationMethod(type);
        return method;
    }
}

public static class CredentialTypeExtensions
{
    /// <summary>Another company vouches for the user.</summary>
    public static bool IsLinkable(this CredentialType type) => type is CredentialType.AppleId or CredentialType.GoogleId;

    public static bool TryConvertToLinkableType(this CredentialType type, out LinkableCredentialType linkableType)
    {
        linkableType = type == CredentialType.GoogleId ? LinkableCredentialType.Google : LinkableCredentialType.Apple;
        return type.IsLinkable();
    }
}
