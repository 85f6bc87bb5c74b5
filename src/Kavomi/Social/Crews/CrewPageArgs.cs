namespace Navigation.Args;

/// <summary>Opens the user's own crew.</summary>
public sealed class CrewPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.CrewPage;

    public bool OpenJoinRequests { get; set; }
    public string? SearchQuery { get; set; }
}
