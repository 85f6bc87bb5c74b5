/*
 * Opens the rating page for the level in Context and follows MoveNext or SkipRating, whichever the
 * user asks for.
 */
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;

namespace Modules.UserScenarios.Implementation.LevelCreation.States;

/// <summary>Lets the user rate other videos while their own is uploaded.</summary>
public sealed class RatingFeedState(PageManager pageManager, ILevelEditor levelManager) : LevelFlowState
{
    public ITransition? MoveNext { get; set; }
    public ITransition? SkipRating { get; set; }

    public override ScenarioState Type => ScenarioState.RatingFeed;

    public override ITransition[] Transitions => Filled(MoveNext, SkipRating);

    public override void Run()
    {
        // The editor's assets are released before the page opens. The page gets its level from
        // Context, so the editor is not asked for it afterwards.
        levelManager.UnloadAllAssets();
        pageManager.MoveNext(new RatingFeedPageArgs
        {
            LevelData = Context.LevelData!,
            MoveNextRequested = () => Follow(MoveNext),
            SkipRatingRequested = () => Follow(SkipRating),
        });
    }
}
