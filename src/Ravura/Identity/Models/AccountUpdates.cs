using Newtonsoft.Json;
using Ravura.Results;

namespace Ravura.Authorization.Models;

public sealed class UpdateUserModel
{
    public string? DefaultLanguage { get; set; }
    public string? Country { get; set; }
    public DateTime BirthDate { get; set; }
}

/// <summary>Whether the name was changed; if not, why, and when it may be.</summary>
public class UpdateUsernameResult
{
    public bool Ok { get; set; }
    public string? ErrorCode { get; set; }
    public string? ErrorDetails { get; set; }
    public DateTime? UsernameUpdateAvailableOn { get; set; }
    public UserAccountRegistrationErrors? UpdateErrorDetails { get; set; }

    /// <summary>The user has logged out before anybody could tell him that the name stays.</summary>
    [JsonIgnore] public bool IsRequestCanceled => !Ok && Answer is { } answer && (answer.IsRequestCanceled || answer.HasLoginEnded);

    internal Result? Answer { get; set; }
}

public class UserAccountRegistrationErrors
{
    public bool UsernameTaken { get; set; }
    public bool UsernameLengthIncorrect { get; set; }
    public bool UsernameContainsForbiddenSymbols { get; set; }
    public bool UsernameModerationFailed { get; set; }
}
