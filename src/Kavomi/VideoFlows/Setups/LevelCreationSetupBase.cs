/*
 * Holds the factory methods from which the setups build their state graphs. Each one resolves a
 * state from the container, fills its transition slots with the usual targets and, where it
 * accepts a change from the caller, applies that last. Because of this order a change can read,
 * replace or clear what the usual wiring has set. StandardStates and PageExits bundle the states
 * that several flows share.
 */
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.TempSaves.Manager;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Common;
using Modules.UserScenarios.Implementation.LevelCreation.States;
using Modules.UserScenarios.Implementation.LevelCreation.Transitions;
using Modules.UserScenarios.Implementation.NonLevelVideoUploading;
using UIManaging.PopupSystem;

namespace Modules.UserScenarios.Implementation.LevelCreation.NavigationSetups;

/// <summary>
/// Names the state graphs. LevelCreationStatesSetupProvider maps each value to a setup class, so a
/// new value needs a branch there, or asking for it throws.
/// </summary>
public enum LevelCreationSetup
{
    DefaultLevelCreation = 0,
    LevelEditorToPip = 1,
    PostRecordOnly = 2,
    PostRecordWithOutfitCreation = 3,
    PostRecordWithOutfitAndNewEventCreation = 4,
    PostRecordWithNewEventCreation = 5,
    RemixSetup = 6,
    RemixSocialAction = 7,
    CharacterDressingToPostRecord = 8,
    EditLocallySavedLevel = 9,
    TemplateActionSetup = 10,
}

/// <summary>
/// Makes the states of level-creation flows with their usual wiring; a setup changes the slots in which its flow differs.
/// </summary>
public abstract class LevelCreationSetupBase(Container container) : StatesSetupBase(container)
{
    private const string RATING_FEED_FLAG = "RatingFeed";

    protected static EmptyTransition EmptyTo(ScenarioState state) => new(state);

    /// <summary>
    /// For leaving the flow from an editor, which involves the level, popups and unfinished videos.
    /// EmptyTo is the plain counterpart that is given only a target state.
    /// </summary>
    protected ExitScenarioFromEditor ExitTo(ScenarioState exit) =>
        new(exit, Resolve<ILevelManager>(), Resolve<PopupManager>(), Resolve<UnfinishedVideos>());

    /// <summary>Every page on which publishing or leaving can end.</summary>
    protected IScenarioState[] PageExits() =>
    [
        Resolve<PreviousPageExitState>(), Resolve<TasksExitState>(), Resolve<FeedExitState>(), Resolve<ProfileExitState>(),
        Resolve<InboxPageExitState>(), Resolve<ChatPageExitState>(), Resolve<CrewPageExitState>(),
    ];

    /// <summary>The steps from recording to publishing, as most flows have them.</summary>
    protected IScenarioState[] StandardStates(bool withRatingFeed = false) =>
    [
        LevelEditor(), PostRecordEditor(), CharacterEditor(), Publish(withRatingFeed && IsRatingFeedEnabled()), GalleryPublish(),
        Resolve<ExitToVideoMessageScenarioState>(), .. PageExits(),
    ];

    /// <summary>
    /// TNext varies because the page after the casting differs between flows. Without moveBack,
    /// cancelling goes to the previous page.
    /// </summary>
    protected CharacterSelectionState CharacterSelection<TNext>(ITransition? moveBack = null) where TNext : class, ITransition =>
        Wire<CharacterSelectionState>(state =>
        {
            state.MoveNext = Resolve<TNext>();
            state.MoveBack = moveBack ?? EmptyTo(ScenarioState.PreviousPageExit);
        });

    protected LevelEditorState LevelEditor(Action<LevelEditorState>? change = null) => Wire(change, state =>
    {
        state.MoveNext = Resolve<LevelToPostRecordEditorTransition>();
        // MoveNext must be assigned before this line, because the leave transition receives the
        // object and not the slot: a change that replaces MoveNext later does not reach it.
        state.MoveBack = new LeaveLevelEditorTransition(
            state.MoveNext, ExitTo(ScenarioState.PreviousPageExit), ExitTo(ScenarioState.ProfileExit), ExitTo(ScenarioState.FeedExit));
        state.DeployFromGallery = Resolve<LevelEditorToGalleryPublishTransition>();
        state.OutfitCreationTransition = Resolve<EnterCharacterEditorTransition>();
        state.CreateVideoMessageTransition = Resolve<LevelEditorToVideoMessageScenarioTransition>();
    });

    protected PostRecordEditorState PostRecordEditor(Action<PostRecordEditorState>? change = null) => Wire(change, state =>
    {
        state.MoveNext = Resolve<PostRecordEditorToPublishTransition>();
        // Two ways back are handed over, one to the level editor and one out to the profile.
        // Setups that begin in this editor replace the whole slot.
        state.MoveBack =
            new PostRecordEditorMoveBackTransition(Resolve<PostRecordEditorToLevelEditorTransition>(), ExitTo(ScenarioState.ProfileExit));
        state.OnPreviewFinished = Resolve<BackToPublishAfterPreview>();
        state.OutfitCreationTransition = Resolve<EnterCharacterEditorTransition>();
        state.EventCreationTransition = Resolve<EnterPureRecordingTransition>();
    });

    /// <summary>
    /// A setup with a fixed page before or after the outfit step replaces one slot:
    /// PiPAndCharacterEditorSetup sets MoveBack, CharacterEditorAndPipSetup sets MoveNext.
    /// </summary>
    protected CharacterEditorState CharacterEditor(Action<CharacterEditorState>? change = null) => Wire(change, state =>
    {
        state.MoveNext = Resolve<MoveNextFromCharacterEditorTransition>();
        state.MoveBack = Resolve<MoveBackFromCharacterEditorTransition>();
    });

    protected PublishState Publish(bool leadsToRatingFeed = false, Action<PublishState>? change = null) => Wire(change, state =>
    {
        state.MoveNextChat = Resolve<ExitScenarioFromPublish>();
        // Only public publishing can pass through the rating feed. A caller that passes true must
        // also put RatingFeed into its array.
        state.MoveNextPublic = leadsToRatingFeed ? Resolve<PublishToRatingFeedTransition>() : Resolve<ExitScenarioFromPublish>();
        state.MoveNextLimitedAccess = Resolve<ExitScenarioFromPublish>();
        state.MoveBack = Resolve<BackFromPublishToPostRecordEditorTransition>();
        state.PreviewRequested = Resolve<PreviewFromPublishTransition>();
        state.SaveToDraftsRequested = Resolve<ExitFromSaveToDrafts>();
    });

    /// <summary>
    /// The state in backTo should be part of the same graph, as it is where the user lands on going
    /// back.
    /// </summary>
    protected PublishNonLevelVideoState GalleryPublish(ScenarioState backTo = ScenarioState.LevelEditor) =>
        Wire<PublishNonLevelVideoState>(state =>
        {
            state.OnBack = EmptyTo(backTo);
            state.OnVideoPublishingRequested = Resolve<NonLevelVideoUploadingTransition>();
        });

    /// <summary>
    /// Rating and skipping end alike, through the same kind of exit that publishing takes when
    /// there is no feed.
    /// </summary>
    protected RatingFeedState RatingFeed() => Wire<RatingFeedState>(state =>
    {
        state.MoveNext = Resolve<ExitScenarioFromPublish>();
        state.SkipRating = Resolve<ExitScenarioFromPublish>();
    });

    /// <summary>
    /// The action given here is the usual wiring, so it goes into the second parameter of the
    /// overload below, and no later change follows.
    /// </summary>
    protected T Wire<T>(Action<T> wiring) where T : class => Wire(null, wiring);

    private T Wire<T>(Action<T>? change, Action<T> usualWiring) where T : class
    {
        var state = Resolve<T>();
        usualWiring(state);
        change?.Invoke(state);
        return state;
    }

    private bool IsRatingFeedEnabled()
    {
        // A missing start pack, flag list or flag ends as a null value, which counts as off.
        var flags = Resolve<IMetadataProvider>().MetadataStartPack?.FeatureFlags;
        // Name and value are both matched without regard to case: a flag named ratingfeed with the
        // value ENABLED turns the feed on, while a value such as true leaves it off.
        var value = flags?.Find(flag => RATING_FEED_FLAG.Equals(flag.Name, StringComparison.OrdinalIgnoreCase))?.Value;
        return "Enabled".Equals(value, StringComparison.OrdinalIgnoreCase);
    }
}
