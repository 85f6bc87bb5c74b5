/*
 * Declares what the app can ask of one environment's identity server. The server addresses sit in
 * a base interface, so code that needs only those can do without the account methods. The
 * asynchronous methods hand back objects that tell success from failure, and callers check them
 * before using the data. A login starts from credentials or from a token that is already at hand.
 */
using Models.Client;
using Ravura.Authorization.Models;
using Ravura.Http;
using Ravura.Results;

namespace Ravura.Authorization;

/// <summary>Where the servers of the current login are.</summary>
public interface IHostProvider
{
    string AuthUrl { get; }
    string ClientServerHost { get; }
    string MainServerHost { get; }
    string AssetManagerServerHost { get; }
    string AssetSeverHost { get; }
    string UserServerHost { get; }
    string VideoServerHost { get; }
    string NotificationServerHost { get; }
    string ChatServerHost { get; }
}

/// <summary>The identity server of one environment: logins, registrations and the account itself.</summary>
public interface IAuthService : IHostProvider
{
    QMEnvironment Environment { get; }
    /// <summary>
    /// Can be null, so whoever needs the token has to cover the case without one.
    /// </summary>
    AuthToken? Token { get; }
    UserProfile Profile { get; }
    bool IsLoggedIn { get; }

    /// <summary>The server takes the login no more, and doesn't renew it.</summary>
    bool HasEnded { get; }

    /// <summary>A client of the same server that holds no login yet.</summary>
    IAuthService ForNextLogin(IRequestHelper requests);

    Task<LoginResult> LogInAsync(ICredentials credentials, CancellationToken token = default);
    /// <summary>
    /// Null is accepted, which fits UserData.Token: a stored login declares its token as nullable.
    /// </summary>
    Task<LoginResult> LogInAsync(AuthToken? token);
    Task<Result> RequestPhoneNumberVerificationCode(string phoneNumber);
    Task<Result> RequestEmailVerification(string email);
    Task<Result> VerifyMyParentEmail(string verificationCode);
    Task<Result> RequestMyParentEmailVerification();
    Task<RegistrationResult> RegisterAsync(UserRegistrationModel userData);
    LogOutResult LogOut();
    Task<CredentialValidationResult> ValidateRegistrationCredentials(ValidationModel validationModel);
    Task<CredentialValidationResult> ValidateLoginCredentials(ValidationModel validationModel);
    /// <summary>
    /// A code that the server turns down is still a success, with IsValid false. Test for an error
    /// first, then read IsValid.
    /// </summary>
    Task<ValidationInvitationCodeResult> ValidateInvitationCode(string invitationCode);
    Task<Result<string[]>> GetSuggestedNicknames(int count, CancellationToken token);
    Task<Result> StoreEmailForAppleId(string appleId, string email);
    Task<Result<ServicesUrls>> GetServicesUrls(CancellationToken token);
    Task<Result> RequestParentEmailVerificationCode(string parentEmail);
    Task<AssignParentEmailResult> AssignParentEmail(string parentEmail, string verificationCode);
    /// <summary>
    /// Carries two answers: whether the request worked, and only then whether an address is bound.
    /// </summary>
    Task<Result<bool>> CheckIfParentEmailBound(string username);
    Task<Result> ConfigureParentalConsent(ConfigureParentalConsentRequest request);
    Task<Result> RegisterTemporaryAccount(TemporaryAccountRequestModel model, CancellationToken token = default);
    Task<Result<ValidatePasswordStrengthResult>> ValidatePasswordStrength(string password, string nickname);
    /// <summary>
    /// UpdateUsernameResult doesn't derive from Result, so success is read from its Ok.
    /// </summary>
    Task<UpdateUsernameResult> UpdateUsername(string username);
    Task<Result> UpdateUserInfo(UpdateUserModel model);
}
