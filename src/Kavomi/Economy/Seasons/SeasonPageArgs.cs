/*
 * Carries how a visit to the season page starts and ends: the first tab, a quest for the quests
 * tab to start at, and the way back.
 */
namespace Navigation.Args;

public sealed class SeasonPageArgs(SeasonPageArgs.Tab startingTab, long? startQuestId = null, Action? moveBack = null) : PageArgs
{
    public enum Tab
    {
        Rewards = 0,
        Quests = 1,
    }

    public override PageId TargetPage => PageId.SeasonInfo;

    public Tab StartingTab => startingTab;

    public long? StartQuestId => startQuestId;

    /// <summary>Replaces the page's own way back.</summary>
    public Action? MoveBack => moveBack;
}
