namespace LocalServer.Life;

/// <summary>What somebody of the sample world is going to do, to whom or to what.</summary>
public record SampleAction(long PersonId, SampleDeed Deed, long TargetId);

public enum SampleDeed
{
    Follow,
    Answer,
    Greet,
    Watch,
    Remix,
    JoinCrew,
    AcceptInvitation,
    InviteToCrew,
    PostVideo,
}
