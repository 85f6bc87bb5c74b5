namespace LocalServer.People;

/// <summary>A user as others see them; the backend calls this a group.</summary>
public class Person
{
    public long Id { get; set; }
    public string Nickname { get; set; } = "";
    public string InvitationCode { get; set; } = "";
    public string Bio { get; set; } = "";
    public long? MainCharacterId { get; set; }
    public bool IsOnboardingCompleted { get; set; }
}
