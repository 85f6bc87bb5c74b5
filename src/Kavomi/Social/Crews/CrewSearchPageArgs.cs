/*
 * Carries the query for the crew search page, "" unless the sender sets one.
 */
namespace Navigation.Args;

public sealed class CrewSearchPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.CrewSearch;

    public string SearchQuery { get; set; } = "";
}
