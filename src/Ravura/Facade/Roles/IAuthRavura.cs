using Ravura.Authorization;
using Ravura.Authorization.Models;
using Ravura.Http;
using Ravura.Results;

namespace Ravura;

/// <summary>Login, registration and the account itself.</summary>
public interface IAuthRavura
{
    AuthToken? Token { get; }

    /// <summary>The user of the current login; null before the first one.</summary>
    UserProfile? Profile { get; }

    /// <summary>Whether a login is stored on this device.</summary>
    bool RememberLastUser { get; }

    bool IsLoggedIn { get; }

    /// <summary>
    /// The server takes the login no more: its password was changed elsewhere, or there is no account any longer. It stays stored, since
    /// the refusal may be a mistake, and <see cref="Profile"/> tells until the listeners are through whose it was.
    /// </summary>
    event Action? LoginRefused;

    Task<EnvironmentCompatibilityResult> GetEnvironmentCompatibilityData(QMEnvironment environment);
    Task<Result> StoreEmailForAppleId(string appleId, string email);
    Task<Result> RequestPhoneNumberVerificationCode(string phoneNumber);
    Task<Result> RequestEmailVerificationCode(string email);
    Task<Result> RequestMyParentEmailVerificationCode();
    Task<Result> VerifyMyParentEmail(string verificationCode);
    Task<LoginResult> LogInAsync(ICredentials credentials, bool savePassword, CancellationToken token = default);
    Task<LoginResult> LoginToLastSavedUserAsync();

    /// <summary>The same, after the stored login was read from disk again.</summary>
    Task<LoginResult> ReloadLastSavedUserAndLogin();

    Task<CredentialValidationResult> ValidateRegistrationCredentials(ValidationModel validationModel);
    Task<CredentialValidationResult> ValidateLoginCredentials(ValidationModel validationModel);
    Task<Result<string[]>> GetSuggestedNicknames(int count, CancellationToken token = default);
    Task<ValidationInvitationCodeResult> ValidateInvitationCode(string invitationCode);
    Task<RegistrationResult> RegisterAsync(UserRegistrationModel userData, bool savePassword);
    Task<Result> ConfigureParentalConsent(ConfigureParentalConsentRequest configureParentalConsentRequest);
    Task<Result> RequestParentEmailVerificationCode(string parentEmail);
    Task<AssignParentEmailResult> AssignParentEmail(string parentEmail, string verificationCode);

    /// <summary>Ends with an error, and leaves the user signed in, when the stored login cannot be deleted now.</summary>
    LogOutResult LogOut(bool clearCache);
    Task<Result<bool>> CheckIfParentEmailBound(string username);

    /// <summary>Who no longer waits for the account, and then asks again, gets the same one.</summary>
    Task<Result> RegisterTemporaryAccount(TemporaryAccountRequestModel model, bool saveToken, CancellationToken token = default);

    /// <summary>Keeps the current login for the next run.</summary>
    void SaveToken();

    /// <summary>
    /// Keeps the login to an account that is still being made, beside the stored one, which stays until the next <see cref="SaveToken"/>.
    /// Another login that is still under way counts no more.
    /// </summary>
    void SaveSignUpToken();

    Task<Result<ValidatePasswordStrengthResult>> ValidatePasswordStrength(string password, string nickname);
    Task<UpdateUsernameResult> UpdateUsername(string username);
    Task<Result> UpdateUserInfo(UpdateUserModel model);
}
