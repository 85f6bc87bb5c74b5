#nullable disable
namespace Ravura.Models.AsseManager;

/// <summary>A team of users.</summary>
public class Team
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long ManagerId { get; set; }
    public int MemberCount { get; set; }

    public User Manager { get; set; }

    public ICollection<CampaignAndTeam> CampaignAndTeam { get; set; } = new HashSet<CampaignAndTeam>();
    public ICollection<CharacterTeamPermission> CharacterTeamPermission { get; set; } = new HashSet<CharacterTeamPermission>();
    public ICollection<PriceruleAndTeam> PriceruleAndTeam { get; set; } = new HashSet<PriceruleAndTeam>();
    public ICollection<TeamMember> TeamMember { get; set; } = new HashSet<TeamMember>();
}

/// <summary>A user's place in a team.</summary>
public class TeamMember
{
    public long UserId { get; set; }
    public long TeamId { get; set; }
    public Team Team { get; set; }
    public User User { get; set; }
}

/// <summary>A group's place among the most popular ones.</summary>
public class TopGroups
{
    public long GroupId { get; set; }
    /// <summary>The place in the list.</summary>
    public int SortKey { get; set; }
    public int NumFollowing { get; set; }
    public int NumFollowers { get; set; }
    public int NumPosts { get; set; }
    public int NumLikes { get; set; }
    public Group Group { get; set; }
}

/// <summary>The kind of an account transaction.</summary>
public class TransactionType
{
    public long Id { get; set; }
    public string Name { get; set; }
    public string DisplayName { get; set; }
    public ICollection<AccountTransaction> AccountTransaction { get; set; } = new HashSet<AccountTransaction>();
}

public class UserAndGroup
{
    public long UserId { get; set; }
    public long GroupId { get; set; }
    public Group Group { get; set; }
    public User User { get; set; }
}

/// <summary>A block of a currency that can be paid out, and its cost.</summary>
public class WithdrawalBlock
{
    public long Id { get; set; }
    public long CurrencyId { get; set; }
    public long BlockValue { get; set; }
    public decimal Cost { get; set; }
    public Currency Currency { get; set; }
}
