/*
 * Gives the shapes of identity data: tokens, versions, service addresses, results of checks, login
 * methods and a parent's consent. They contain no logic, so agreement between fields, such as an
 * error code only beside a failure, is up to whoever fills them. The positional records compare by
 * value, while ParentalConsent is a class that can be changed after it is made.
 */
namespace LocalServer.Identity;

#pragma warning disable IDE1006 // the keys of the wire

/// <summary>Answer to every login, registration and renewal.</summary>
public record TokenAnswer(
    string access_token, string refresh_token, string server_url, string assetmanager_server, string client_server, string asset_server,
    string social_server, string notification_server, string video_server, string chat_server);

#pragma warning restore IDE1006

public record SupportedVersions(string RavuraMinVersion, string? RavuraMaxVersion, int KavomiMinBuild, int KavomiMaxBuild,
    string KavomiMinVersion, string KavomiMaxVersion);

public record ServicesUrls(string Main, string Asset, string Transcoding, string Video, string Social, string Notification,
    string AssetManager, string Chat, string Client);

public record LoginOrRegistrationData(string? Email, string? PhoneNumber, string? UserName);

/// <summary>
/// The flags are independent, so one name can have several faults at once.
/// </summary>
public record UserRegistrationErrors(
    bool UsernameTaken, bool UsernameLengthIncorrect, bool UsernameContainsForbiddenSymbols, bool UsernameModerationFailed);

/// <summary>
/// The defaults make new ValidationAnswer(true) a complete answer for a pass.
/// </summary>
public record ValidationAnswer(bool IsValid, string? ErrorCode = null, string? ValidationError = null, UserRegistrationErrors? UserRegistrationErrors = null);

public record InvitationCodeAnswer(bool IsValid, string? Error);

public record PasswordStrength(bool Ok, bool IsStrong, bool IsLongEnough, bool IsTooSimple, string? Error, string? ErrorCode);

public record UsernameUpdate(
    bool Ok, string? ErrorCode, string? ErrorDetails, DateTime? UsernameUpdateAvailableOn, UserRegistrationErrors? UpdateErrorDetails);

public record ProvenLogin(bool IsSuccessful, string? VerificationToken, string? ErrorCode, string? ErrorMessage);

/// <summary>
/// Address and number are given in full, the other methods only as yes or no, so no hash or foreign
/// id has a place here.
/// </summary>
public record LoginMethods(string? Email, string? PhoneNumber, bool HasAppleId, bool HasPassword, bool HasGoogleId);

/// <summary>
/// Values follow the order, from Email = 0 to GoogleId = 4. A new one belongs at the end: put in
/// earlier, it would shift the numbers behind it. An unset field reads as Email.
/// </summary>
public enum LoginMethod
{
    Email,
    PhoneNumber,
    Password,
    AppleId,
    GoogleId,
}

/// <summary>Adds, proves or changes a login method; each request fills what its method needs.</summary>
public record LoginMethodRequest(
    LoginMethod Type, string? Email, string? PhoneNumber, string? VerificationCode, string? Password, string? AppleIdentityToken, string? AppleId,
    string? IdentityToken, string? GoogleId, string? VerificationToken, bool IsNew);

/// <summary>What a parent allows a young user to do.</summary>
public class ParentalConsent
{
    /// <summary>
    /// Starts false like its neighbours, so a new consent allows nothing that wasn't set, apart
    /// from purchases.
    /// </summary>
    public bool AllowChat { get; set; }
    public bool AllowComments { get; set; }
    public bool AllowVideoDescription { get; set; }
    public bool AllowCaptions { get; set; }
    public bool AudioUploads { get; set; }
    public bool VideoUploads { get; set; }
    public bool ImageUploads { get; set; }
    public bool AccessMicrophone { get; set; }
    public bool AccessCamera { get; set; }
    public bool ShareContacts { get; set; }
    public bool PushNotifications { get; set; }
    public bool AllowCrewCreation { get; set; }
    /// <summary>
    /// The exception: stays true unless it is set to false.
    /// </summary>
    public bool AllowInAppPurchase { get; set; } = true;
}
