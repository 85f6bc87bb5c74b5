/*
 * Builds a state graph for each combination of editors that a task can ask for. The base class
 * adapts the shared factory methods: publishing gets a task exit, the level editor loses the video
 * message, and the post-record editor leaves by a given exit and offers only what the setup
 * allows. The setups combine these and clear or reroute slots to suit the states they contain.
 */
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.LevelCreation.States;
using Modules.UserScenarios.Implementation.LevelCreation.Transitions;

namespace Modules.UserScenarios.Implementation.LevelCreation.NavigationSetups;

/// <summary>A task offers only some of the editors, never the video message, and ends on the tasks page.</summary>
public abstract class TaskSetupBase(Container container) : LevelCreationSetupBase(container)
{
    /// <summary>
    /// One transition object serves all three kinds of publishing, so the task ends alike whoever
    /// may see the video, and the rating feed is not reached.
    /// </summary>
    protected IScenarioState[] PublishAndExits() =>
    [
        Publish(change: state =>
            state.MoveNextChat = state.MoveNextPublic = state.MoveNextLimitedAccess = Resolve<ExitTaskScenarioFromPublish>()),
        .. PageExits(),
    ];

    /// <summary>
    /// The caller's change runs last, so it sees the slots as the task has left them and has the
    /// final word.
    /// </summary>
    protected LevelEditorState TaskLevelEditor(Action<LevelEditorState>? change = null) => LevelEditor(state =>
    {
        state.CreateVideoMessageTransition = null;
        change?.Invoke(state);
    });

    /// <summary>
    /// Pass false for an editor that the setup's array leaves out. Its slot is then null, and no
    /// transition points to a state that is not there.
    /// </summary>
    protected PostRecordEditorState TaskPostRecordEditor(ScenarioState backTo, bool offersOutfits, bool offersRecording) =>
        PostRecordEditor(state =>
        {
            // Leaves the flow, where the usual wiring could go back to the level editor.
            state.MoveBack = ExitTo(backTo);
            if (!offersOutfits) state.OutfitCreationTransition = null;
            if (!offersRecording) state.EventCreationTransition = null;
        });
}

public sealed class LevelEditorAndPip(Container container) : TaskSetupBase(container)
{
    /// <summary>
    /// Takes the plain PostRecordEditor and not the task version, because here the level editor
    /// comes first and the usual way back to it is wanted.
    /// </summary>
    protected override IScenarioState[] SetupStates() =>
    [
        CharacterSelection<CharacterSelectionToLevelEditorTaskTransition>(),
        TaskLevelEditor(), PostRecordEditor(), CharacterEditor(), GalleryPublish(), .. PublishAndExits(),
    ];
}

public sealed class PiPSetup(Container container) : TaskSetupBase(container)
{
    /// <summary>
    /// The array has neither a character editor nor a level editor, so both offers are off.
    /// </summary>
    protected override IScenarioState[] SetupStates() =>
    [
        CharacterSelection<CharacterSelectionToPostRecordEditorTaskTransition>(),
        TaskPostRecordEditor(ScenarioState.PreviousPageExit, offersOutfits: false, offersRecording: false),
        .. PublishAndExits(),
    ];
}

public sealed class PiPAndCharacterEditorSetup(Container container) : TaskSetupBase(container)
{
    /// <summary>
    /// The outfit step is reached from the post-record editor alone, so its way back can be fixed
    /// to that page.
    /// </summary>
    protected override IScenarioState[] SetupStates() =>
    [
        CharacterSelection<CharacterSelectionToPostRecordEditorTaskTransition>(),
        TaskPostRecordEditor(ScenarioState.PreviousPageExit, offersOutfits: true, offersRecording: false),
        CharacterEditor(state => state.MoveBack = EmptyTo(ScenarioState.PostRecordEditor)),
        .. PublishAndExits(),
    ];
}

public sealed class PiPAndCharacterAndLevelEditorSetup(Container container) : TaskSetupBase(container)
{
    /// <summary>
    /// This array has no GalleryPublish, so the level editor's slot that leads there is cleared.
    /// </summary>
    protected override IScenarioState[] SetupStates() =>
    [
        CharacterSelection<CharacterSelectionToPostRecordEditorTaskTransition>(),
        TaskPostRecordEditor(ScenarioState.PreviousPageExit, offersOutfits: true, offersRecording: true),
        CharacterEditor(),
        TaskLevelEditor(state => state.DeployFromGallery = null),
        .. PublishAndExits(),
    ];
}

public sealed class PiPWithCreationNewEventOnlySetup(Container container) : TaskSetupBase(container)
{
    /// <summary>
    /// Both right-hand values are read before either slot is written. LeaveOpening therefore gets
    /// the usual leave transition and MoveBack gets the one to the post-record editor, so that
    /// going back returns there instead of leaving the flow.
    /// </summary>
    protected override IScenarioState[] SetupStates() =>
    [
        CharacterSelection<CharacterSelectionToLevelEditorTaskTransition>(),
        TaskLevelEditor(state => (state.LeaveOpening, state.MoveBack) = (state.MoveBack, state.MoveNext)),
        TaskPostRecordEditor(ScenarioState.PreviousPageExit, offersOutfits: true, offersRecording: true),
        CharacterEditor(), GalleryPublish(), .. PublishAndExits(),
    ];
}

/// <summary>The user dresses first.</summary>
public sealed class CharacterEditorAndPipSetup(Container container) : TaskSetupBase(container)
{
    /// <summary>
    /// Only MoveNext is fixed, to the post-record editor that follows the dressing; MoveBack keeps
    /// its usual transition. Recording is not offered, as the array has no level editor.
    /// </summary>
    protected override IScenarioState[] SetupStates() =>
    [
        CharacterSelection<CharacterSelectionToCharacterEditorTaskTransition>(),
        CharacterEditor(state => state.MoveNext = Resolve<OutfitCreationToPostRecordEditor>()),
        TaskPostRecordEditor(ScenarioState.ProfileExit, offersOutfits: true, offersRecording: false),
        .. PublishAndExits(),
    ];
}
