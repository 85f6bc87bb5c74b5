/*
 * Holds a user's profile as plain data without logic: a full view, its counters, and a short form
 * for lookups by nickname. Profile keeps its counters in a nested ProfileKPI, whereas
 * PublicProfile has a single follower count of its own. Nullable checks are off, so the compiler
 * gives no warning when a string, dictionary or nested object is still null.
 */
#nullable disable
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Crews;
using Ravura.Modules.Serialization;

namespace Ravura.Services.UserProfile;

/// <summary>A user as others see them.</summary>
public class Profile
{
    public long MainGroupId { get; set; }
    public string NickName { get; set; }
    public int CreatorScoreBadge { get; set; }
    /// <summary>
    /// Starts as an empty object, so a new Profile has counters of zero; the setter still accepts
    /// null.
    /// </summary>
    public ProfileKPI KPI { get; set; } = new();
    public CharacterInfo MainCharacter { get; set; }
    public bool YouFollowUser { get; set; }
    public bool UserFollowsYou { get; set; }
    public CharacterAccess CharacterAccess { get; set; }
    public string Bio { get; set; }
    public Dictionary<string, string> BioLinks { get; set; }
    public CrewProfile CrewProfile { get; set; }
    [ProtoNewField(1)] public bool IsMinor { get; set; }
    [ProtoNewField(2)] public bool AllowChat { get; set; }
    [ProtoNewField(3)] public bool IsNewFriend { get; set; }
    /// <summary>
    /// Cannot be null: if never set, it reads as DateTime.MinValue, a moment long past.
    /// </summary>
    [ProtoNewField(4)] public DateTime ChatAvailableAfterTime { get; set; }
}

/// <summary>The counters of a profile.</summary>
public class ProfileKPI
{
    public int FollowersCount { get; set; }
    public int FollowingCount { get; set; }
    public long VideoLikesCount { get; set; }
    public int PublishedVideoCount { get; set; }
    public int TotalVideoCount { get; set; }
    public int TaggedInVideoCount { get; set; }
    public int TotalDraftsCount { get; set; }
    public int TotalLevelsCount { get; set; }
    public int TaskVideoCount { get; set; }
    public int FriendsCount { get; set; }
}

/// <summary>A user in short, found by nickname.</summary>
public class PublicProfile
{
    public long MainGroupId { get; set; }
    public string NickName { get; set; }
    public int FollowersCount { get; set; }
    public CharacterInfo MainCharacter { get; set; }
}
