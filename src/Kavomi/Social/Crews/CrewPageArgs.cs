/*
 * Says which crew page to open and hands it what it needs: each class names its page in TargetPage
 * and carries the data beside it.
 */
using Ravura.Models.ClientServer.Crews;

namespace Navigation.Args;

/// <summary>Opens the user's own crew.</summary>
public sealed class CrewPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.CrewPage;

    public bool OpenJoinRequests { get; set; }
    public string? SearchQuery { get; set; }
}

/// <summary>Opens a crew that the user is not in.</summary>
public sealed class CrewInfoPageArgs(CrewShortInfo crewShortInfo) : PageArgs
{
    public override PageId TargetPage => PageId.CrewInfo;

    public CrewShortInfo CrewShortInfo => crewShortInfo;
}

public sealed class CrewSearchPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.CrewSearch;

    public string SearchQuery { get; set; } = "";
}

public sealed class CrewCreatePageArgs : PageArgs
{
    public override PageId TargetPage => PageId.CrewCreate;

    /// <summary>
    /// Created once for each arguments object and filled in by CreateCrewPage, so new arguments
    /// mean a new crew. Files starts as an empty list because the page reads its Count before any
    /// photo is chosen.
    /// </summary>
    public SaveCrewModel SaveCrewModel { get; } = new() { Name = "", Description = "", Files = [] };
}
