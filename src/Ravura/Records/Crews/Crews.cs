/*
 * Describes crews at several levels of detail: CrewModel with its members and competition,
 * CrewShortInfo and CrewTopInfo for lists, and CrewProfile for a user's page.
 * CrewModelExtensions.ToCrewShortInfo leads from the full form to the short one, reducing the
 * relation flags of each CrewMember to three counts and an order of members. The classes hold data
 * and check nothing, so whoever fills them in has to keep counts and lists in step.
 */
#nullable disable
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.Gamification.Reward;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Crews;

/// <summary>A crew: users with a chat, a weekly trophy hunt and rewards.</summary>
public class CrewModel : IThumbnailOwner
{
    public long Id { get; set; }
    public string Name { get; set; }
    public string Description { get; set; }
    public long ChatId { get; set; }
    public int MembersCount { get; set; }
    public int TotalMembersCount { get; set; }
    /// <summary>
    /// Can be null, which ToCrewShortInfo treats as no members; it copies MembersCount as it is and
    /// does not take it from the length of this list.
    /// </summary>
    public List<CrewMember> Members { get; set; }
    /// <summary>
    /// Can be null; the short form then shows a trophy score of 0.
    /// </summary>
    public CrewCompetition Competition { get; set; }
    public List<FileInfo> Files { get; set; }
    public string MessageOfDay { get; set; }
    public bool IsPublic { get; set; }
    [ProtoNewField(1)] public bool IsInvited { get; set; }
    [ProtoNewField(2)] public bool IsJoinRequested { get; set; }
    [ProtoNewField(3)] public long? LanguageId { get; set; }
}

/// <summary>A user in a crew.</summary>
public class CrewMember
{
    public GroupShortInfo Group { get; set; }
    public long RoleId { get; set; }
    public bool IsOnline { get; set; }
    public int Trophies { get; set; }
    /// <summary>
    /// The three relation flags can be set together. ToCrewShortInfo lets IsFriend win, so a friend
    /// with IsFollowing set adds to FriendsCount alone.
    /// </summary>
    [ProtoNewField(1)] public bool IsFriend { get; set; }
    [ProtoNewField(2)] public bool IsFollowing { get; set; }
    [ProtoNewField(3)] public bool IsFollower { get; set; }
    [ProtoNewField(4)] public DateTime JoinedCrewTime { get; set; }
    [ProtoNewField(5)] public DateTime LastLoginTime { get; set; }
    /// <summary>
    /// IsFollowing alone is enough, although the name does not say so. It is the second sort key in
    /// ToCrewShortInfo, after IsFriend, and so parts members with some relation to the user from
    /// those with none.
    /// </summary>
    public bool IsFriendOrFollower => IsFriend || IsFollower || IsFollowing;
}

/// <summary>The weekly trophy hunt of a crew.</summary>
public class CrewCompetition
{
    public int TrophyScore { get; set; }
    public DateTime EndDate { get; set; }
    public List<CrewReward> Rewards { get; set; }
    public List<long> ClaimedRewardIds { get; set; }
    [ProtoNewField(1)] public int WeekNumber { get; set; }
}

/// <summary>What a crew gets once it has enough trophies.</summary>
public class CrewReward : IRewardModel
{
    public long Id { get; set; }
    public string Title { get; set; }
    public int RequiredTrophyScore { get; set; }
    /// <summary>
    /// Nothing here ties the kinds of reward to one another, so a reader has to look at
    /// SoftCurrency, HardCurrency, LootBox and Asset each on its own.
    /// </summary>
    public int? SoftCurrency { get; set; }
    public int? HardCurrency { get; set; }
    public LootBox LootBox { get; set; }
    public AssetInfo Asset { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>A crew as an entry of a list.</summary>
public class CrewShortInfo : IThumbnailOwner
{
    public long Id { get; set; }
    public string Name { get; set; }
    public string Description { get; set; }
    public List<FileInfo> Files { get; set; }
    public int MembersCount { get; set; }
    public int TotalMembersCount { get; set; }
    /// <summary>
    /// When made by ToCrewShortInfo, 0 can mean either no trophies or no competition.
    /// </summary>
    public int TrophyScore { get; set; }
    public bool IsPublic { get; set; }
    /// <summary>
    /// With a friend who is also followed, a member with just IsFollowing and one with just
    /// IsFollower, ToCrewShortInfo sets this count and the next two to 1 each.
    /// </summary>
    [ProtoNewField(1)] public int FriendsCount { get; set; }
    [ProtoNewField(2)] public int FollowingCount { get; set; }
    [ProtoNewField(3)] public int FollowersCount { get; set; }
    /// <summary>
    /// ToCrewShortInfo puts friends first, then members with another relation, then the rest, each
    /// set in its former order. The role, trophies and flags of a member are lost here, so the
    /// order is the only trace of the relation.
    /// </summary>
    [ProtoNewField(4)] public List<GroupShortInfo> Members { get; set; }
    [ProtoNewField(5)] public long? LanguageId { get; set; }
}

/// <summary>A crew in the top list.</summary>
public class CrewTopInfo : IThumbnailOwner
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int TrophyScore { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>The crew shown on a user's profile.</summary>
public class CrewProfile
{
    /// <summary>
    /// This form has no files and is no IThumbnailOwner, so ExtractAllModelWithFiles does not list
    /// it.
    /// </summary>
    public long Id { get; set; }
    public string Name { get; set; }
    [ProtoNewField(1)] public long RoleId { get; set; }
    [ProtoNewField(2)] public long ChatId { get; set; }
}

/// <summary>A user who asks to join a crew.</summary>
public class CrewMemberRequest
{
    public GroupShortInfo Group { get; set; }
    public string UserPitch { get; set; }
    [ProtoNewField(1)] public long Id { get; set; }
}
