/*
 * Builds the state graphs of the flows that do not answer a task: a default new level, a locally
 * saved one, remixes and templates. Each SetupStates takes ready-wired states from the base class,
 * changes the few transitions in which its flow differs, and returns them as one array.
 */
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Common;
using Modules.UserScenarios.Implementation.LevelCreation.States;
using Modules.UserScenarios.Implementation.LevelCreation.Transitions;

namespace Modules.UserScenarios.Implementation.LevelCreation.NavigationSetups;

public sealed class DefaultLevelCreationSetup(Container container) : LevelCreationSetupBase(container)
{
    /// <summary>
    /// The rating feed is in the graph even when its feature flag is off; publishing then has no
    /// transition that leads there.
    /// </summary>
    protected override IScenarioState[] SetupStates() =>
        [CharacterSelection<CharacterSelectionToLevelEditorTransition>(), .. StandardStates(withRatingFeed: true), RatingFeed()];
}

public sealed class EditLocallySavedLevelSetup(Container container) : LevelCreationSetupBase(container)
{
    /// <summary>
    /// Differs from the default graph in one slot: leaving the casting goes to the feed, not to the
    /// previous page.
    /// </summary>
    protected override IScenarioState[] SetupStates() =>
    [
        CharacterSelection<CharacterSelectionToLevelEditorTransition>(moveBack: EmptyTo(ScenarioState.FeedExit)),
        .. StandardStates(withRatingFeed: true),
        RatingFeed(),
    ];
}

public sealed class RemixStatesSetup(Container container) : LevelCreationSetupBase(container)
{
    protected override IScenarioState[] SetupStates()
    {
        var states = StandardStates();
        // Relies on StandardStates holding exactly one post-record editor, since Single throws
        // otherwise. Only LeaveOpening is set, and the usual MoveBack stays.
        states.OfType<PostRecordEditorState>().Single().LeaveOpening = ExitTo(ScenarioState.PreviousPageExit);
        return [CharacterSelection<RemixCharacterSelectionToPostRecordEditorTransition>(), .. states];
    }
}

/// <summary>Begins in the post-record editor: the user has recorded nothing that he could go back to.</summary>
public sealed class RemixSocialActionStatesSetup(Container container) : LevelCreationSetupBase(container)
{
    protected override IScenarioState[] SetupStates()
    {
        var states = StandardStates();
        // Replaces the usual way back, which can lead to the level editor.
        states.OfType<PostRecordEditorState>().Single().MoveBack = Resolve<LeaveRemixTransition>();
        return states;
    }
}

/// <summary>Begins on the template's videos, to which every way back leads; from there the user returns to the home page.</summary>
public sealed class TemplateSocialActionLevelCreationSetup(Container container) : LevelCreationSetupBase(container)
{
    protected override IScenarioState[] SetupStates() =>
    [
        Wire<TemplateGridState>(state =>
        {
            state.MoveNext = Resolve<TemplateGridToLevelEditorTransition>();
            state.MoveBack = EmptyTo(ScenarioState.HomePageExit);
        }),
        CharacterSelection<CharacterSelectionToLevelEditorTransition>(moveBack: Resolve<LevelEditorToTemplateGridTransition>()),
        LevelEditor(state =>
        {
            // MoveNext is already filled here, because this change runs after the usual wiring of
            // the level editor.
            state.MoveBack = new LeaveForTemplateGridTransition(
                Resolve<ILevelManager>(), state.MoveNext!, Resolve<LevelEditorToTemplateGridTransition>());
            // This graph has no video message exit, so the slot that would lead there is emptied.
            state.CreateVideoMessageTransition = null;
        }),
        PostRecordEditor(), CharacterEditor(), Publish(), GalleryPublish(), Resolve<HomePageExitState>(), .. PageExits(),
    ];
}
