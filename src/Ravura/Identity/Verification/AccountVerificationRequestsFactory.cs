/*
 * Builds the request objects for the login methods of an account, without sending them. Each
 * method picks the properties that fit the kind of credential and leaves the others null, so the
 * kind and the filled properties agree. The narrower enums limit what a caller can ask for, and
 * are translated to CredentialType by name. A value that a method has no case for ends in an
 * ArgumentOutOfRangeException.
 */
using Ravura.AccountVerification.Models;

namespace Ravura.AccountVerification;

/// <summary>Makes the requests that add, prove, change and remove login methods.</summary>
public interface IAccountVerificationRequestsFactory
{
    AddCredentialsRequest CreateAddCredentialsRequest(VerifiableCredentialType type, string credential, string verificationCode);
    AddCredentialsRequest CreateAddCredentialsRequest(LinkableCredentialType type, string identityToken, string identityId);
    AddCredentialsRequest CreateAddCredentialsRequest(string password);
    VerifyCredentialRequest CreateVerifyCredentialRequest(VerifiableCredentialType type, string credential, bool isNew);
    VerifyUserRequest CreateVerifyUserRequest(CredentialType type, string verification);
    UpdateCredentialsRequest CreateUpdateCredentialsRequest(
        VerifiableCredentialType type, string credential, string verificationCode, string verificationToken);
    UpdateCredentialsRequest CreateUpdateCredentialsRequest(string password, string verificationToken);
    /// <summary>
    /// Yields the same type as a change does: a removal is an update that names no new address or
    /// number.
    /// </summary>
    UpdateCredentialsRequest CreateRemoveCredentialsRequest(CredentialType type, string verificationCode, string verificationToken);
}

public class AccountVerificationRequestsFactory : IAccountVerificationRequestsFactory
{
    /// <summary>
    /// The one credential string lands in Email or PhoneNumber depending on the type; the other
    /// stays null.
    /// </summary>
    public AddCredentialsRequest CreateAddCredentialsRequest(VerifiableCredentialType type, string credential, string verificationCode) =>
        type switch
        {
            VerifiableCredentialType.Email => new()
            {
                Type = CredentialType.Email, Email = credential, VerificationCode = verificationCode,
            },
            VerifiableCredentialType.PhoneNumber => new()
            {
                Type = CredentialType.PhoneNumber, PhoneNumber = credential, VerificationCode = verificationCode,
            },
            _ => throw Unknown(type),
        };

    /// <summary>
    /// Translated by case and not by a cast, because the numbers differ: Apple is 0 here but
    /// AppleId is 3, while 0 there means Email. The token's property differs as well: Apple's goes
    /// into AppleIdentityToken, Google's into IdentityToken.
    /// </summary>
    public AddCredentialsRequest CreateAddCredentialsRequest(LinkableCredentialType type, string identityToken, string identityId) =>
        type switch
        {
            LinkableCredentialType.Apple => new()
            {
                Type = CredentialType.AppleId, AppleIdentityToken = identityToken, AppleId = identityId,
            },
            LinkableCredentialType.Google => new()
            {
                Type = CredentialType.GoogleId, IdentityToken = identityToken, GoogleId = identityId,
            },
            _ => throw Unknown(type),
        };

    /// <summary>
    /// A password comes without a verification code, so VerificationCode stays null.
    /// </summary>
    public AddCredentialsRequest CreateAddCredentialsRequest(string password) =>
        new() { Type = CredentialType.Password, Password = password };

    /// <summary>
    /// This request has no Type. Which of the two properties is filled is all that tells an address
    /// from a number.
    /// </summary>
    public VerifyCredentialRequest CreateVerifyCredentialRequest(VerifiableCredentialType type, string credential, bool isNew) =>
        type switch
        {
            VerifiableCredentialType.Email => new() { Email = credential, IsNew = isNew },
            VerifiableCredentialType.PhoneNumber => new() { PhoneNumber = credential, IsNew = isNew },
            _ => throw Unknown(type),
        };

    /// <summary>
    /// The meaning of verification follows the type: a code for email and phone, the password
    /// itself, or the identity token of Apple or Google. A password passed with type Email would
    /// thus be sent as a code.
    /// </summary>
    public VerifyUserRequest CreateVerifyUserRequest(CredentialType type, string verification) => type switch
    {
        CredentialType.Email or CredentialType.PhoneNumber => new() { Type = type, VerificationCode = verification },
        CredentialType.Password => new() { Type = type, Password = verification },
        CredentialType.AppleId => new() { Type = type, AppleIdentityToken = verification },
        CredentialType.GoogleId => new() { Type = type, IdentityToken = verification },
        _ => throw Unknown(type),
    };

    /// <summary>
    /// Needs two proofs: the code and the verification token. They are both strings and stand side
    /// by side, so swapped arguments would compile.
    /// </summary>
    public UpdateCredentialsRequest CreateUpdateCredentialsRequest(
        VerifiableCredentialType type, string credential, string verificationCode, string verificationToken) => type switch
        {
            VerifiableCredentialType.Email => new()
            {
                Type = CredentialType.Email, Email = credential,
                VerificationCode = verificationCode, VerificationToken = verificationToken,
            },
            VerifiableCredentialType.PhoneNumber => new()
            {
                Type = CredentialType.PhoneNumber, PhoneNumber = credential,
                VerificationCode = verificationCode, VerificationToken = verificationToken,
            },
            _ => throw Unknown(type),
        };

    /// <summary>
    /// Unlike a new email or phone number, a new password takes the token alone.
    /// </summary>
    public UpdateCredentialsRequest CreateUpdateCredentialsRequest(string password, string verificationToken) =>
        new() { Type = CredentialType.Password, Password = password, VerificationToken = verificationToken };

    /// <summary>
    /// Email and PhoneNumber are left null on purpose, as that is what marks a removal; filling one
    /// would turn it into a change. Password, AppleId and GoogleId have no case here and throw.
    /// </summary>
    public UpdateCredentialsRequest CreateRemoveCredentialsRequest(
        CredentialType type, string verificationCode, string verificationToken) => type switch
        {
            CredentialType.Email or CredentialType.PhoneNumber => new()
            {
                Type = type, VerificationCode = verificationCode, VerificationToken = verificationToken,
            },
            _ => throw Unknown(type),
        };

    /// <summary>
    /// Takes object because three different enums arrive here. The parameter must keep the name
    /// type: nameof puts it into the exception, where it also names the caller's parameter.
    /// Returning the exception lets the switch arms throw it.
    /// </summary>
    private static ArgumentOutOfRangeException Unknown(object type) => new(nameof(type), type, null);
}
