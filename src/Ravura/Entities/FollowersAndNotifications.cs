/*
 * Data classes with no logic of their own that record which group follows which and which users a
 * notification goes to; each link stores its two ends both as ids and as object references.
 */
#nullable disable
namespace Ravura.Models.AsseManager;

/// <summary>One group follows another.</summary>
public class Follower
{
    public long FollowingId { get; set; }
    public long FollowerId { get; set; }
    /// <summary>
    /// Counterpart of FollowerId; it needs the suffix because a C# class cannot have a member with
    /// its own name.
    /// </summary>
    public Group FollowerNavigation { get; set; }
    public Group Following { get; set; }
}

/// <summary>One group followed another for a time.</summary>
public class FollowerHistory
{
    public long FollowerHistoryId { get; set; }
    public long FollowingId { get; set; }
    public long FollowerId { get; set; }
    public DateTime TimePeriod { get; set; }
    public Group Follower { get; set; }
    public Group Following { get; set; }
}

/// <summary>A message for users, with an optional link.</summary>
public class Notification
{
    public long Id { get; set; }
    public DateTime TimeStamp { get; set; }
    public DateTime Expires { get; set; }
    public bool DeleteOnRead { get; set; }
    public string Message { get; set; }
    public string Link { get; set; }
    public ICollection<NotificationAndUser> NotificationAndUser { get; set; } = new HashSet<NotificationAndUser>();
}

public class NotificationAndUser
{
    /// <summary>
    /// One row per recipient, so a notification for three users has three of these.
    /// </summary>
    public long NotificationId { get; set; }
    public long UserId { get; set; }
    public Notification Notification { get; set; }
    public User User { get; set; }
}
