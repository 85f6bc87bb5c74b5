/*
 * Names the battle to be ranked by its task's id and name; results already at hand spare the page
 * a request.
 */
using Ravura.Models.ClientServer.Battles;

namespace Navigation.Args;

public sealed class VotingResultPageArgs(long taskId, string taskName, BattleResult[]? battleResults = null) : PageArgs
{
    public override PageId TargetPage => PageId.VotingResult;

    public long TaskId => taskId;

    public string TaskName => taskName;

    /// <summary>Null when the page has to read them.</summary>
    public BattleResult[]? BattleResults => battleResults;
}
