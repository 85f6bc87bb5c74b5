/*
 * Holds the data of campaigns, of the badges they can pay out, and of the records that a group
 * fulfilled a campaign or was awarded a badge. Campaign is the centre: it points to its type, its
 * way of implementation, one group and one badge, and the link classes after Badge tie it to
 * device types, groups, teams, users and vertical categories. The classes have no logic, so a key
 * and its reference, such as CampaignId and Campaign, are set separately and neither follows the
 * other. Nullable checks are off, so a reference left unset simply reads null.
 */
#nullable disable
namespace Ravura.Models.AsseManager;

/// <summary>A campaign of a group, whom it is for and what it rewards.</summary>
public class Campaign
{
    public long Id { get; set; }
    public long GroupId { get; set; }
    public long CampaignTypeId { get; set; }
    public long ImplementationTypeId { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// Null and 0 are different values here, so a test for "not given" has to compare with null.
    /// </summary>
    public int? MaxCount { get; set; }
    /// <summary>
    /// A single point in time, not a range. Left unset it is the first day of year 1, not null.
    /// </summary>
    public DateTime ValidDuring { get; set; }
    public int RewardAmount { get; set; }
    /// <summary>
    /// Null when the campaign pays out no badge. RewardAmount cannot be null and reads 0 when
    /// unset.
    /// </summary>
    public long? RewardBadgeId { get; set; }
    public string Rules { get; set; }

    public CampaignType CampaignType { get; set; }
    public Group Group { get; set; }
    public CampaignImplementationType ImplementationType { get; set; }
    public Badge RewardBadge { get; set; }

    /// <summary>
    /// The link class defines no equality of its own, so this set compares by reference: two
    /// objects with the same CampaignId and DeviceTypeId both stay in it.
    /// </summary>
    public ICollection<CampaignAndDeviceType> CampaignAndDeviceType { get; set; } = new HashSet<CampaignAndDeviceType>();
    /// <summary>
    /// Separate from GroupId, which names exactly one group; adding a link here leaves GroupId as
    /// it was.
    /// </summary>
    public ICollection<CampaignAndGroup> CampaignAndGroup { get; set; } = new HashSet<CampaignAndGroup>();
    public ICollection<CampaignAndTeam> CampaignAndTeam { get; set; } = new HashSet<CampaignAndTeam>();
    public ICollection<CampaignAndUser> CampaignAndUser { get; set; } = new HashSet<CampaignAndUser>();
    public ICollection<CampaignAndVerticalCategory> CampaignAndVerticalCategory { get; set; } = new HashSet<CampaignAndVerticalCategory>();
    public ICollection<CampaignFulfillment> CampaignFulfillment { get; set; } = new HashSet<CampaignFulfillment>();
}

/// <summary>A group fulfilled a campaign.</summary>
public class CampaignFulfillment
{
    /// <summary>
    /// There is no Id of its own: a fulfillment is told apart by its group and campaign, together
    /// with the time if need be.
    /// </summary>
    public long GroupId { get; set; }
    public long CampaignId { get; set; }
    public DateTime FulfillmentTime { get; set; }
    public Campaign Campaign { get; set; }
    public Group Group { get; set; }
}

/// <summary>The way in which a campaign is carried out.</summary>
public class CampaignImplementationType
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<Campaign> Campaign { get; set; } = new HashSet<Campaign>();
}

/// <summary>The kind of a campaign.</summary>
public class CampaignType
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<Campaign> Campaign { get; set; } = new HashSet<Campaign>();
}

/// <summary>A badge that groups can be awarded.</summary>
public class Badge
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<AwardedBadge> AwardedBadge { get; set; } = new HashSet<AwardedBadge>();
    public ICollection<Campaign> Campaign { get; set; } = new HashSet<Campaign>();
}

/// <summary>A group was awarded a badge.</summary>
public class AwardedBadge
{
    public long GroupId { get; set; }
    public long BadgeId { get; set; }
    /// <summary>
    /// Set by whoever creates the record; a new object does not take the current time by itself.
    /// </summary>
    public DateTime AwardedTime { get; set; }
    public Badge Badge { get; set; }
    public Group Group { get; set; }
}

public class CampaignAndDeviceType
{
    public long CampaignId { get; set; }
    public long DeviceTypeId { get; set; }
    public Campaign Campaign { get; set; }
    public DeviceType DeviceType { get; set; }
}

public class CampaignAndGroup
{
    public long CampaignId { get; set; }
    public long GroupId { get; set; }
    public Campaign Campaign { get; set; }
    public Group Group { get; set; }
}

public class CampaignAndTeam
{
    public long CampaignId { get; set; }
    public long TeamId { get; set; }
    public Campaign Campaign { get; set; }
    public Team Team { get; set; }
}

public class CampaignAndUser
{
    public long CampaignId { get; set; }
    public long UserId { get; set; }
    public Campaign Campaign { get; set; }
    public User User { get; set; }
}

public class CampaignAndVerticalCategory
{
    public long CampaignId { get; set; }
    public long VerticalCategoryId { get; set; }
    public Campaign Campaign { get; set; }
    public VerticalCategory VerticalCategory { get; set; }
}
