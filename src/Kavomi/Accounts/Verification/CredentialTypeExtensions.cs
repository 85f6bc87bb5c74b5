/*
 * Tells the credential types that Apple or Google vouches for from the rest, and converts them to
 * LinkableCredentialType.
 */
using Ravura.AccountVerification.Models;

namespace Modules.AccountVerification;

public static class CredentialTypeExtensions
{
    /// <summary>Another company vouches for the user.</summary>
    public static bool IsLinkable(this CredentialType type) => type is CredentialType.AppleId or CredentialType.GoogleId;

    public static bool TryConvertToLinkableType(this CredentialType type, out LinkableCredentialType linkableType)
    {
        // An out parameter needs a value in any case: Email gives Apple here, but returns false,
        // so use it only after true.
        linkableType = type == CredentialType.GoogleId ? LinkableCredentialType.Google : LinkableCredentialType.Apple;
        return type.IsLinkable();
    }
}
