using Newtonsoft.Json;
using Ravura.AccountVerification.Models;
using Ravura.Authorization.Models;

namespace LocalServer.Identity;

/// <summary>How a person signs in, and what only they and the server know of them.</summary>
public class Account
{
    public long Id { get; set; }
    public string? Email { get; set; }
    public string? PhoneNumber { get; set; }
    public string? PasswordHash { get; set; }
    public string? AppleId { get; set; }
    public string? GoogleId { get; set; }
    public string? ParentEmail { get; set; }
    public DateTime? BirthDate { get; set; }
    public int? Gender { get; set; }
    public string Country { get; set; } = "";
    public string Language { get; set; } = "eng";
    public bool DataCollectionAllowed { get; set; }
    public bool AnalyticsEnabled { get; set; }
    public ParentalConsent? ParentalConsent { get; set; }
    public DateTime RegisteredAt { get; set; }
    public DateTime? NicknameChangedAt { get; set; }

    /// <summary>When an address or number came beside another login method with no proof but a token.</summary>
    public Dictionary<CredentialType, DateTime> AddedUnproven { get; set; } = [];

    /// <summary>Without one of these the account is a temporary one, lost with the device.</summary>
    [JsonIgnore]
    public bool HasLoginMethod => (Email ?? PhoneNumber ?? PasswordHash ?? AppleId ?? GoogleId) is not null;
}
