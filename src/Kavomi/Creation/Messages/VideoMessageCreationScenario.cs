/*
 * Runs the flow from the video-message editor to publishing, or out of it to level creation. Enter
 * fills the shared context from the arguments, gets the level and starts in the editor state.
 * VideoMessageStatesSetup supplies the states and connects their exits to transitions, which
 * prepare the level's assets where the next state needs it.
 */
using Common;
using Extensions;
using Modules.AssetsManaging.Loaders;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Common;
using Modules.UserScenarios.Implementation.LevelCreation.NavigationSetups;
using Modules.UserScenarios.Implementation.LevelCreation.States;
using Modules.UserScenarios.Implementation.LevelCreation.Transitions;
using Navigation.Args;
using Ravura.Models;

namespace Modules.UserScenarios.Implementation.LevelCreation.Scenarios;

public sealed class VideoMessageCreationScenario(
    Container container, ILevelForVideoMessageProvider levelProvider, ISetLocationBackgroundInMemoryCacheControl backgroundCache)
    : LevelCreationScenarioBase<VideoMessageCreationScenarioArgs>(container), IVideoMessageCreationScenario
{
    public override void OnExit()
    {
        // The backgrounds are cached in memory for this flow only, so they are released when it
        // ends.
        backgroundCache.Clear([]);
        base.OnExit();
    }

    protected override StatesSetupBase GetStatesSetup() => Resolve<VideoMessageStatesSetup>();

    protected override async Task<ScenarioState> Enter(VideoMessageCreationScenarioArgs args, ILevelCreationScenarioContext context)
    {
        context.ExecuteLevelCreationScenario = args.StartLevelCreationAction;
        context.OpenedFromChat = args.OpenedFromChat;
        context.PublishContext.Begin(args.ShareDestination, args.OpenedFromChat, args.PublishingType);

        // The character selection and the level must agree on the race, so it is looked up once
        // from the universe and used for both.
        var race = context.CharacterSelection.Race = StartPack.GetRaceByUniverseId(args.Universe.Id)!;
        // An unsent message is taken up again as it is; only without one is a new level requested.
        context.LevelData = args.Unsent ?? await levelProvider.GetLevelForVideoMessage(race);
        // Set for both sources, so a message that is taken up again is surely of this type too.
        context.LevelData.LevelTypeId = ServerConstants.LevelType.VIDEO_MESSAGE;
        return ScenarioState.VideoMessageEditor;
    }
}

public sealed class VideoMessageStatesSetup(Container container) : LevelCreationSetupBase(container)
{
    /// <summary>
    /// The message editor has four ways out, and the publish page leads back to that editor rather
    /// than to another one. Saving to drafts leaves the flow by the same exit as going back from
    /// the editor.
    /// </summary>
    protected override IScenarioState[] SetupStates() =>
    [
        Wire<VideoMessageEditorState>(state =>
        {
            // Going back does no asset work here, whereas the three transitions below stop the
            // play mode, unload assets or do both.
            state.MoveBack = EmptyTo(ScenarioState.PreviousPageExit);
            state.MoveNext = Resolve<VideoMessageEditorToPublishTransition>();
            state.ExitToLevelCreation = Resolve<VideoMessageToLevelCreationScenarioTransition>();
            state.NonLevelVideoUploading = Resolve<VideoMessageEditorToPublishNonLevelVideoTransition>();
        }),
        Wire<PostRecordEditorState>(state => state.OnPreviewFinished = Resolve<BackToPublishScreenAfterVideoMessagePreviewTransition>()),
        Publish(change: state =>
        {
            state.MoveBack = EmptyTo(ScenarioState.VideoMessageEditor);
            state.SaveToDraftsRequested = EmptyTo(ScenarioState.PreviousPageExit);
        }),
        GalleryPublish(backTo: ScenarioState.VideoMessageEditor), Resolve<ExitToCreationNewLevelScenarioState>(), .. PageExits(),
    ];
}
