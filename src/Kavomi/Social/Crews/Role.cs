namespace UIManaging.Pages.Crews.Sidebar;

/// <summary>A lower value is a higher rank.</summary>
public enum Role
{
    Leader = 1,
    Coordinator = 2,
    Elder = 3,
    Member = 4,
    Recruit = 5,
}
