/*
 * Collects the account's identity, consents, balances, character access and feature limits in one
 * record. Feature limits come in two forms, as direct members for creating levels and as repeated
 * Settings records for the other features. Members marked ProtoNewField carry numbers that start
 * at 1 in each class and do not repeat within it, so a further one needs the next free number of
 * its own class. Values are only held here; none is computed from another.
 */
#nullable disable
using Ravura.Authorization.Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Invitation;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Modules.Serialization;

namespace Ravura.Services.UserProfile;

/// <summary>The signed-in user's own profile.</summary>
public class MyProfile
{
    public string Nickname { get; set; }
    public long? MainCharacterId { get; set; }
    public long? TaxationCountryId { get; set; }
    public bool IsBlocked { get; set; }
    public bool IsEmployee { get; set; }
    public bool IsFeatured { get; set; }
    /// <summary>
    /// Has three states: null leaves the choice unknown, which differs from false, so turning it
    /// into a plain bool needs a decision for null.
    /// </summary>
    public bool? DataCollectionEnabled { get; set; }
    public DateTime? BirthDate { get; set; }
    public long? GenderId { get; set; }
    public bool AnalyticsEnabled { get; set; }
    public UserBalance UserBalance { get; set; }
    public UserCard LevelingProgress { get; set; }
    public CharacterAccess CharacterAccess { get; set; }
    public DateTime RegistrationDate { get; set; }
    public bool IsStarCreator { get; set; }
    public bool IsStarCreatorCandidate { get; set; }
    public FeatureSettings FeatureSettings { get; set; }
    public bool OnboardingTasksCompleted { get; set; }
    public string Bio { get; set; }
    /// <summary>
    /// With the default comparer, keys that differ only in case are separate entries. The
    /// dictionary is null until something fills it.
    /// </summary>
    public Dictionary<string, string> BioLinks { get; set; }
    public StarCreator SupportedStarCreator { get; set; }
    public string DetectedLocationCountry { get; set; }
    public bool MusicEnabled { get; set; }
    [ProtoNewField(1)] public bool IsMinor { get; set; }
    [ProtoNewField(2)] public bool AdvertisingTrackingEnabled { get; set; }
    [ProtoNewField(3)] public ParentalConsent ParentalConsent { get; set; }
    [ProtoNewField(4)] public bool IsParentAgeValidated { get; set; }
    [ProtoNewField(5)] public bool IsInAppPurchaseAllowed { get; set; }
    [ProtoNewField(6)] public string EmailRedacted { get; set; }
    [ProtoNewField(7)] public bool IsNicknameChangeAllowed { get; set; }
    [ProtoNewField(8)] public bool IsOnboardingCompleted { get; set; }
    [ProtoNewField(9)] public InitialAccountBalanceInfo InitialAccountBalance { get; set; }
    [ProtoNewField(10)] public DateTime? UsernameUpdateAvailableOn { get; set; }
    /// <summary>
    /// Stands beside the single MainCharacterId; nothing here keeps the two in step, so a change to
    /// one leaves the other as it was.
    /// </summary>
    [ProtoNewField(11)] public long[] MainCharacterIds { get; set; }
    [ProtoNewField(12)] public bool HasDefaultUsername { get; set; }
    [ProtoNewField(13)] public bool HasUpdatedCredentials { get; set; }
}

/// <summary>Which features are open to the user.</summary>
public class FeatureSettings
{
    public bool AllowCreatingNewLevel { get; set; }
    public int RequiredVideoCount { get; set; }
    public int CurrentVideoCount { get; set; }
    [ProtoNewField(1)] public Settings VideoToFeed { get; set; }
    [ProtoNewField(2)] public Settings CrewCreation { get; set; }
    [ProtoNewField(3)] public Settings TemplateFromVideoCreation { get; set; }
    [ProtoNewField(4)] public Settings VideoStyleTransformation { get; set; }
}

/// <summary>One feature and how far the user is from it.</summary>
public class Settings
{
    /// <summary>
    /// Held apart from the two numbers: with CurrentValue 3 and RequiredValue 5 the user lacks 2,
    /// but raising CurrentValue to 5 does not turn this flag on.
    /// </summary>
    public bool AllowFeature { get; set; }
    public int CurrentValue { get; set; }
    public int RequiredValue { get; set; }
}

/// <summary>The start gift of a new account.</summary>
public class InitialAccountBalanceInfo
{
    public bool IsAdded { get; set; }
    public int SoftCurrency { get; set; }
    public int HardCurrency { get; set; }
}

public class UserBalance
{
    public int SoftCurrencyAmount { get; set; }
    public int HardCurrencyAmount { get; set; }
}
