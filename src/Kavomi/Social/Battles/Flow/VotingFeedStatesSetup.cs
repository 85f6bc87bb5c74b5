/*
 * Builds the states of a style battle and connects them. Each state is resolved, given its
 * transitions, and returned in one array together with the exit states. The main way runs from the
 * start page over dressing, scene and votes to publishing;
 * PostRecordEditorToSubmitAndVoteTransition can leave out the votes. Dressing, scene, voting and
 * publishing share one exit transition.
 */
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.TempSaves.Manager;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Common;
using Modules.UserScenarios.Implementation.LevelCreation.States;
using Modules.UserScenarios.Implementation.LevelCreation.Transitions;
using UIManaging.PopupSystem;

namespace Modules.UserScenarios.Implementation.VotingFeed;

/// <summary>Dress, look at the scene, vote, publish. Each step can also end the flow.</summary>
public sealed class VotingFeedStatesSetup(Container container) : StatesSetupBase(container)
{
    protected override IScenarioState[] SetupStates()
    {
        // What was made until then is given up.
        var exit = new ExitScenarioFromEditor(
            ScenarioState.PreviousPageExit, Resolve<ILevelManager>(), Resolve<PopupManager>(), Resolve<UnfinishedVideos>());

        // Nothing has been made at this point, so the way back needs no clean-up and ends the flow
        // directly.
        var start = Resolve<StyleBattleStartState>();
        (start.MoveBack, start.MoveNext) = (new EmptyTransition(ScenarioState.PreviousPageExit), Resolve<VotingFeedTaskTransition>());

        var dressing = Resolve<VotingFeedCharacterEditorState>();
        (dressing.MoveBack, dressing.MoveNext) = (exit, Resolve<MoveNextFromCharacterEditorTransition>());

        // A separate state from the dressing, for outfits opened from the scene editor. It has its
        // own way back, while the dressing's leads out of the flow.
        var outfitEditor = Resolve<CharacterEditorState>();
        outfitEditor.MoveBack = Resolve<MoveBackFromCharacterEditorTransition>();
        outfitEditor.MoveNext = Resolve<MoveNextFromCharacterEditorTransition>();

        // The level was already taken from the editor on the way in, so neither direction has
        // anything to prepare.
        var submitting = Resolve<SubmitAndVoteState>();
        submitting.MoveBack = new EmptyTransition(ScenarioState.PostRecordEditor);
        submitting.MoveNext = new EmptyTransition(ScenarioState.VotingFeed);

        // Going back from the votes gives up the challenge and doesn't return to the submit page.
        var voting = Resolve<VotingFeedState>();
        (voting.MoveBack, voting.MoveNext) = (exit, Resolve<VotingFeedToVotingDoneTransition>());

        var done = Resolve<VotingDoneState>();
        done.MoveBack = exit;
        // Whichever of the three ways the publishing takes, the flow ends in the same transition.
        done.MoveNextChat = done.MoveNextPublic = done.MoveNextLimitedAccess = Resolve<ExitTaskScenarioFromPublish>();

        // These have to be the instances connected above, as a state resolved anew might come
        // without its transitions.
        return
        [
            start, dressing, outfitEditor, PostRecordEditor(exit), submitting, voting, done,
            Resolve<PreviousPageExitState>(), Resolve<TasksExitState>(),
        ];
    }

    /// <summary>
    /// Takes the shared exit, so that giving up at the scene does the same as in the other steps.
    /// MoveBack goes to the dressing, and the state's popup lets the user choose between the two.
    /// </summary>
    private VotingFeedPostRecordEditorState PostRecordEditor(ITransition exit)
    {
        var editor = Resolve<VotingFeedPostRecordEditorState>();
        editor.MoveNext = Resolve<PostRecordEditorToSubmitAndVoteTransition>();
        editor.MoveBack = Resolve<MoveBackToVotingFeedCharacterEditorTransition>();
        editor.OnPreviewFinished = Resolve<BackToPublishAfterPreview>();
        editor.OutfitCreationTransition = Resolve<EnterCharacterEditorTransition>();
        editor.ExitScenario = exit;
        return editor;
    }
}
