/*
 * Declares how the login methods of an account are looked up, added, changed and removed. A
 * verifiable credential is added or changed with a code, which SendVerificationCode requests, and
 * both changing and removing take the token that VerifyCredentials yields.
 */
using Ravura.AccountVerification.Models;
using Ravura.Results;

namespace Ravura;

/// <summary>The login methods of the account.</summary>
public interface IAccountVerificationRavura
{
    Task<Result<CredentialStatus>> GetCredentialsStatus(CancellationToken token = default);
    Task<Result> SendVerificationCode(VerifiableCredentialType type, string credential, bool isNew);
    Task<Result> AddVerificationMethod(VerifiableCredentialType type, string credential, string verificationCode);
    Task<Result> AddVerificationMethod(LinkableCredentialType type, string identityToken, string identityId);
    /// <summary>
    /// A single string selects this overload, so a password is added without code or token.
    /// </summary>
    Task<Result> AddVerificationMethod(string password);

    /// <summary>Proves the user by one method; the answer's token allows to change another.</summary>
    Task<Result<VerifyUserResponse>> VerifyCredentials(CredentialType type, string verification);

    Task<Result> ChangeVerificationMethod(
        VerifiableCredentialType type, string credential, string verificationCode, string verificationToken);
    /// <summary>
    /// Both arguments are strings, password first; swapped ones still compile.
    /// </summary>
    Task<Result> ChangeVerificationMethod(string password, string verificationToken);
    Task<Result> RemoveVerificationMethod(CredentialType type, string verificationCode, string verificationToken);
}
