/*
 * Leaves both ways out of the page to whoever opened it: going back and continuing each run a
 * callback from the page's arguments, and do nothing when it is null.
 */
using Navigation.Args;
using Navigation.Core;

namespace UIManaging.Pages.StyleBattle;

public sealed class SubmitAndVotePageArgs : PageArgs
{
    public override PageId TargetPage => PageId.SubmitAndVote;

    public Action? MoveBack { get; init; }

    public Action? MoveNext { get; init; }
}

/// <summary>Says that the votes come first.</summary>
public sealed class SubmitAndVotePage : GenericPage<SubmitAndVotePageArgs>
{
    public override PageId Id => PageId.SubmitAndVote;

    public void GoBack() => OpenPageArgs.MoveBack?.Invoke();

    public void Continue() => OpenPageArgs.MoveNext?.Invoke();
}
