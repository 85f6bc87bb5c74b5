/*
 * Opens the voting on the battles that its args bring along. Each display builds a new model from
 * these args and hands it to the view, which runs the battles until the page hides and cleans it
 * up.
 */
using Navigation.Args;
using Navigation.Core;

namespace UIManaging.Pages.VotingFeed;

public sealed class VotingFeedPageArgs : PageArgs
{
    public override PageId TargetPage => PageId.VotingFeed;

    public required IReadOnlyList<BattleData> AllBattleData { get; init; }

    public long TaskId { get; init; }

    public Action? MoveBack { get; init; }

    public Action? MoveNext { get; init; }
}

/// <summary>The user votes on pairs of videos.</summary>
public sealed class VotingFeedPage : GenericPage<VotingFeedPageArgs>
{
    [Expected] private VotingFeedView _view = null!;

    [Inject] private IRavura _ravura = null!;

    public override PageId Id => PageId.VotingFeed;

    public void GoBack() => OpenPageArgs.MoveBack?.Invoke();

    protected override void OnDisplayStart(VotingFeedPageArgs args)
    {
        base.OnDisplayStart(args);
        var model = new VotingFeedModel(args.TaskId, args.AllBattleData, _ravura);
        // The model raises this only when there are as many votes as battles, so a premature
        // finish doesn't lead on.
        model.VotingCompleted += args.MoveNext;
        _view.Initialize(model);
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _view.CleanUp();
        base.OnHidingBegin(onComplete);
    }
}
