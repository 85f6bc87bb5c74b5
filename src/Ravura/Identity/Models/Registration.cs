/*
 * Holds the data exchanged while an account is made or its input is tested: requests for full and
 * temporary accounts, and the answers on names, invitation codes and passwords. The types only
 * carry values and check nothing themselves.
 */
namespace Ravura.Authorization.Models;

/// <summary>Everything that a new account begins with.</summary>
public class UserRegistrationModel
{
    /// <summary>
    /// Null after the parameterless constructor, which leaves the caller to fill it in.
    /// </summary>
    public ICredentials? Credentials;

    public UserRegistrationModel() { }

    /// <summary>
    /// Country and DefaultLanguage aren't among the parameters and stay null until the caller sets
    /// them.
    /// </summary>
    public UserRegistrationModel(
        ICredentials credentials, string userName, DateTime birthDate, int? gender, bool? allowDataCollection, bool analyticsEnabled)
    {
        Credentials = credentials;
        UserName = userName;
        BirthDate = birthDate;
        Gender = gender;
        AllowDataCollection = allowDataCollection;
        AnalyticsEnabled = analyticsEnabled;
    }

    public string? UserName { get; set; }
    public DateTime BirthDate { get; set; }
    public int? Gender { get; set; }
    public bool? AllowDataCollection { get; set; }
    public bool AnalyticsEnabled { get; set; }
    public string? Country { get; set; }
    public string? DefaultLanguage { get; set; }
}

public class TemporaryAccountRequestModel
{
    public string? DefaultLanguage { get; set; }
    public string? Country { get; set; }
}

/// <summary>What is to be tested before a registration or a login; the rest stays empty.</summary>
public sealed class ValidationModel
{
    public string? Email { get; set; }
    public string? PhoneNumber { get; set; }
    public string? UserName { get; set; }
}

public class ValidationResponse
{
    public bool IsValid { get; set; }
    public string? ErrorCode { get; set; }
    public string? ValidationError { get; set; }
    /// <summary>
    /// Can be null, so check it before reading the single reasons.
    /// </summary>
    public UserRegistrationErrors? UserRegistrationErrors { get; set; }
}

/// <summary>
/// UserAccountRegistrationErrors has the same four flags for a change of name, but is a separate
/// type: a reason added here doesn't appear there.
/// </summary>
public class UserRegistrationErrors
{
    public bool UsernameTaken { get; set; }
    public bool UsernameLengthIncorrect { get; set; }
    public bool UsernameContainsForbiddenSymbols { get; set; }
    public bool UsernameModerationFailed { get; set; }
}

/// <summary>
/// As a struct it is never null; its default value reads as an invalid code without an error text.
/// </summary>
public struct ValidationInvitationCodeResp
{
    public bool IsValid { get; set; }
    public string? Error { get; set; }
}

public class ValidatePasswordStrengthResult
{
    public bool Ok { get; set; }
    public bool IsStrong { get; set; }
    public bool IsLongEnough { get; set; }
    public bool IsTooSimple { get; set; }
    public string? Error { get; set; }
    public string? ErrorCode { get; set; }
}
