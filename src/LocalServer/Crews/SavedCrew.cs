namespace LocalServer.Crews;

/// <summary>A crew as it is kept; its members have rows of their own.</summary>
public class SavedCrew
{
    public long Id { get; set; }
    public string Name { get; set; } = "";
    public string Description { get; set; } = "";
    public string? MessageOfDay { get; set; }
    public bool IsPublic { get; set; }
    public long? LanguageId { get; set; }

    /// <summary>Absent while a crew of the sample world has only the files that came with it.</summary>
    public List<FileInfo>? Files { get; set; }
}

/// <summary>Lower ones may do more.</summary>
public enum CrewRole
{
    Leader = 1,
    Coordinator = 2,
    Elder = 3,
    Member = 4,
    Recruit = 5,
}

public record CrewMembership(long CrewId, long PersonId, CrewRole Role);
