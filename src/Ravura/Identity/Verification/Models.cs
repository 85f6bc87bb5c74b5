/*
 * Defines the kinds of login methods and the data sent and received when they are proven, added,
 * changed or removed. One request type serves several kinds, so its properties are nullable and
 * only those for the given kind are filled. AccountVerificationRequestsFactory keeps to that rule;
 * the types themselves don't enforce it.
 */
namespace Ravura.AccountVerification.Models;

/// <summary>The kinds of login methods.</summary>
public enum CredentialType
{
    Email = 0,
    PhoneNumber = 1,
    Password = 2,
    AppleId = 3,
    GoogleId = 4,
}

/// <summary>Methods that are proven by a code sent to the user.</summary>
public enum VerifiableCredentialType
{
    /// <summary>
    /// Both numbers match CredentialType, which is not so for LinkableCredentialType: there 0 is
    /// Apple, here and in CredentialType it is Email.
    /// </summary>
    Email = 0,
    PhoneNumber = 1,
}

/// <summary>Methods that another company vouches for.</summary>
public enum LinkableCredentialType
{
    Apple = 0,
    Google = 1,
}

/// <summary>
/// Type decides which properties count: PhoneNumber, for example, goes with PhoneNumber and
/// VerificationCode.
/// </summary>
public class AddCredentialsRequest
{
    public CredentialType Type { get; set; }
    public string? AppleIdentityToken { get; set; }
    public string? AppleId { get; set; }
    public string? Email { get; set; }
    public string? PhoneNumber { get; set; }
    public string? VerificationCode { get; set; }
    public string? Password { get; set; }
    public string? IdentityToken { get; set; }
    public string? GoogleId { get; set; }
}

public class VerifyCredentialRequest
{
    public string? Email { get; set; }
    public string? PhoneNumber { get; set; }
    public bool IsNew { get; set; }
}

public class VerifyUserRequest
{
    public CredentialType Type { get; set; }
    public string? AppleIdentityToken { get; set; }
    public string? IdentityToken { get; set; }
    public string? Password { get; set; }
    public string? VerificationCode { get; set; }
}

public class VerifyUserResponse
{
    /// <summary>
    /// Separate from the Result around it: the request can succeed while the proof fails, so both
    /// need a check.
    /// </summary>
    public bool IsSuccessful { get; set; }
    public string? VerificationToken { get; set; }
    public string? ErrorCode { get; set; }
    public string? ErrorMessage { get; set; }
}

/// <summary>Without an address or a number, the login method is removed.</summary>
public class UpdateCredentialsRequest
{
    public CredentialType Type { get; set; }
    /// <summary>
    /// Bears the same name as the token in VerifyUserResponse, which is null if none was given.
    /// </summary>
    public string? VerificationToken { get; set; }
    public string? VerificationCode { get; set; }
    public string? Email { get; set; }
    public string? PhoneNumber { get; set; }
    public string? Password { get; set; }
}

/// <summary>The login methods that an account has.</summary>
public class CredentialStatus
{
    /// <summary>
    /// Email and phone number are given as text, the other methods only as flags.
    /// </summary>
    public string? Email { get; set; }
    public string? PhoneNumber { get; set; }
    public bool HasAppleId { get; set; }
    public bool HasPassword { get; set; }
    public bool HasGoogleId { get; set; }
}
