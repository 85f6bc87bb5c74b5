/*
 * The work done between the steps of a style battle. The first transition prepares character and
 * scene while the start page waits, the next takes the finished level out of the editor and
 * decides whether there is a voting, and the others clean up on the way back to the dressing and
 * after the votes. They pass on results through the context, so each one relies on what the steps
 * before have stored there.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.LevelCreation;
using Modules.UserScenarios.Implementation.LevelCreation.Scenarios;
using Modules.UserScenarios.Implementation.LevelCreation.Transitions;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;

namespace Modules.UserScenarios.Implementation.VotingFeed;

/// <summary>Gets the scene of the task, with the user's own character in it.</summary>
public sealed class VotingFeedTaskTransition(TaskStart taskStart, PageManager pageManager)
    : TransitionBase<ILevelCreationScenarioContext>, IResolvable
{
    public override ScenarioState To => ScenarioState.VotingFeedCharacterEditor;

    protected override async Task UpdateContext()
    {
        var task = Context.Task!;
        Context.CharacterEditor.OpenedFrom = ScenarioState.PostRecordEditor;
        Context.LevelEditor.ShowLoadingPagePopup = true;
        Context.PostRecordEditor.CheckIfUserMadeEnoughChangesForTask = false;
        // Character and scene both have to be in the context before CastUser, which reads the two.
        await taskStart.InitializeCharacter(Context, task.IsDressed);
        await taskStart.InitializeTask(Context, task);
        CastUser();
        // Needs a task with at least one page.
        TaskStart.InitializeShowingTaskInfo(Context, task.Pages[0]);
        // Checked after the waiting, during which the user may have left. Throwing keeps the flow
        // from opening the dressing over another page, and StyleBattleStartState takes this
        // exception as a quiet false.
        if (!pageManager.IsCurrentPage(PageId.StyleBattleStart)) throw new OperationCanceledException("The user has gone back meanwhile.");
    }

    /// <summary>A scene that is the same for everybody comes with a figure that stands in for the user's.</summary>
    private void CastUser()
    {
        var (level, character) = (Context.LevelData!, Context.CharacterEditor.Character!);
        var lead = level.GetFirstEvent()!.GetFirstCharacterController()!.CharacterId;
        // The user is already in the scene, so its characters and outfits stay as they are.
        if (level.AllCharacterControllers().Any(actor => actor.CharacterId == character.Id)) return;

        level.RemoveAllOutfits();
        // Replaces only the lead. In a scene with characters 7 and 8, where 7 is the lead, user
        // character 42 takes the place of 7, and 8 stays.
        level.ReplaceCharacters(new Dictionary<long, CharacterFullInfo> { [lead] = character });
    }
}

public sealed class PostRecordEditorToSubmitAndVoteTransition(ILevelEditor levelManager)
    : TransitionBase<VotingFeedContext>, IResolvable
{
    /// <summary>Without videos of others there is nothing to vote on.</summary>
    public override ScenarioState To => Context.AllBattleData.Count > 0 ? ScenarioState.SubmitAndVote : ScenarioState.VotingDone;

    protected override Task UpdateContext()
    {
        // The level is fetched before the assets are unloaded. Voting and publishing both read it
        // from the context.
        Context.LevelData = levelManager.GetRequiredLevel();
        levelManager.UnloadAllAssets();
        return Task.CompletedTask;
    }
}

/// <summary>
/// The dressing opens an editor of its own, so the assets of the scene are unloaded first.
/// </summary>
public sealed class MoveBackToVotingFeedCharacterEditorTransition(ILevelEditor levelManager)
    : LevelFlowTransition(ScenarioState.VotingFeedCharacterEditor), IResolvable
{
    protected override void Prepare() => levelManager.UnloadAllAssets();
}

public sealed class VotingFeedToVotingDoneTransition : TransitionBase<VotingFeedContext>, IResolvable
{
    public override ScenarioState To => ScenarioState.VotingDone;

    protected override Task UpdateContext()
    {
        // Also empties the list, so that the scenario's OnExit finds nothing left to delete.
        Context.DeleteBattleVideos();
        return Task.CompletedTask;
    }
}
