namespace LocalServer.Life;

/// <summary>Whether the people of the sample world do anything by themselves, and how soon.</summary>
public class SampleUsersSettings
{
    public bool Active { get; set; } = true;

    /// <summary>2 makes everything come twice as soon.</summary>
    public double Pace { get; set; } = 1;

    /// <summary>Makes them do the same things in every run; for tests.</summary>
    public int? Seed { get; set; }
}
