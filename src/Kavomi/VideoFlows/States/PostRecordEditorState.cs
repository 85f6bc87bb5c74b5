/*
 * Opens the post-record editor for the level in Context and leads on from it. Run takes over the
 * values that hold for one opening, builds the arguments and has the derived class add the way
 * back before the page opens. Going back ends in OnMovingBack, which settles the draft and stores
 * the editor's level before it follows the given way. Context carries the level, the history and
 * the draft state between states, while _wasOpened belongs to this object and tells its first
 * opening from later ones.
 */
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Common;
using Modules.UserScenarios.Implementation.LevelCreation.Transitions;
using Navigation.Args;
using Navigation.Core;

namespace Modules.UserScenarios.Implementation.LevelCreation.States;

/// <summary>Opens the post-record editor; each flow says for itself what leaving it means.</summary>
public abstract class PostRecordEditorStateBase(
    PageManager pageManager, PageManagerHelper pageManagerHelper, AppCacheForceResetHelper cacheReset, GivenUpDraft givenUpDraft)
    : LevelFlowState
{
    /// <summary>
    /// Set by the first Run and not lowered again, so LeaveOpening serves only the first opening;
    /// giving up a later one leads by MoveBack.
    /// </summary>
    private bool _wasOpened;

    public ITransition? MoveNext { get; set; }
    public ITransition? MoveBack { get; set; }
    public ITransition? OnPreviewFinished { get; set; }
    public ITransition? OutfitCreationTransition { get; set; }
    public ITransition? EventCreationTransition { get; set; }

    /// <summary>For whoever stops waiting for the first opening. None where the flow has shown another editor before.</summary>
    public ITransition? LeaveOpening { get; set; }

    public override ScenarioState Type => ScenarioState.PostRecordEditor;

    public override ITransition[] Transitions =>
        Filled(MoveNext, MoveBack, OnPreviewFinished, OutfitCreationTransition, EventCreationTransition, LeaveOpening);

    protected virtual bool ShowHints => true;

    private PostRecordEditorContext Step => Context.PostRecordEditor;

    /// <summary>Going back gives up all that was made in the flow, not only what was edited since recording.</summary>
    private bool EndsWithGoingBack => MoveBack is ExitScenarioFromEditor;

    public override void Run()
    {
        // Both locals must be read before the assignment below resets their sources. On a first
        // Run with SavedAsDraft true and LeaveOpening filled, isSaved is true and wayOut is
        // LeaveOpening; read afterwards, they would be false and MoveBack.
        var isSaved = Context.SavedAsDraft;
        var wayOut = _wasOpened ? MoveBack : LeaveOpening ?? MoveBack;
        (Context.SavedAsDraft, _wasOpened) = (false, true);
        if (EndsWithGoingBack) Context.History.LetUndoLeadToStart();
        var args = new PostRecordEditorArgs
        {
            LevelData = Context.LevelData!,
            History = Context.History,
            NavigationMessage = Context.NavigationMessage,
            TaskFullInfo = Context.Task,
            Settings = Step.PostRecordEditorSettings,
            IsPreviewMode = Step.IsPreviewMode,
            CheckIfUserMadeEnoughChangesForTask = Step.CheckIfUserMadeEnoughChangesForTask,
            CheckIfLevelWasModifiedBeforeExit = Step.CheckIfLevelWasModifiedBeforeExit,
            DecompressBundlesAfterPreview = Step.DecompressBundlesAfterPreview,
            OpeningState = Step.OpeningPipState,
            ShowHintsOnDisplay = ShowHints,
            ShowTaskInfo = Step.ShowTaskInfo,
            CancelLoadingAction = () => OnCancelLoadingRequested(isSaved, wayOut),
            OnMoveForwardRequested = () => Follow(MoveNext),
            OnPreviewCompleted = () => Follow(OnPreviewFinished),
            OnOutfitCreationRequested = OnOutfitCreationRequested,
            OnNewEventCreationRequested = OnNewEventRequested,
        };
        // Comes after the initializer, so that a derived class can replace values taken from Step.
        // It also has to set OnMovingBackRequested, which is not set above.
        SetupBackRequest(args);
        // The arguments have read ShowTaskInfo by now, so it holds for one opening. The cancel
        // flag lives in the level editor's context but serves both editors.
        Step.ShowTaskInfo = Context.LevelEditor.IsLoadingCancelled = false;
        if (Step.ShowPageLoadingPopup) pageManagerHelper.MoveToPiP(args, savePrevPageToHistory: true);
        else pageManager.MoveNext(args);
    }

    protected abstract void SetupBackRequest(PostRecordEditorArgs args);

    /// <summary>
    /// The draft is taken back only if the way leaves the scenario and the user did not save; a
    /// saved draft or a way to another state keeps it. The check looks at the way passed in, not at
    /// MoveBack, so a derived class may offer several.
    /// </summary>
    protected void OnMovingBack(MovingBackData data, ITransition? way)
    {
        if (way is ExitScenarioFromEditor && !data.SavedAsDraft) givenUpDraft.TakeBack(Context.History);
        Context.LevelData = data.LevelData;
        Context.SavedAsDraft = data.SavedAsDraft;
        Follow(way);
    }

    /// <summary>A draft that was only to be opened is left for good. There are no takes to go back to.</summary>
    private void OnCancelLoadingRequested(bool isSaved, ITransition? wayOut)
    {
        // Run has lowered the flag, so the value from before the opening is put back: a draft
        // opened as saved still counts as saved when its loading is given up.
        Context.SavedAsDraft = isSaved;
        Context.LevelEditor.IsLoadingCancelled = true;
        cacheReset.CancelAllLoadings();
        cacheReset.ClearAllAssetFiles();
        Follow(wayOut);
    }

    private void OnOutfitCreationRequested(PiPOutfitCreationRequestData request)
    {
        Context.CharacterEditor.OpenedFrom = Type;
        Context.CharacterEditor.Character = request.TargetCharacter;
        Context.CharacterEditor.Outfit = request.CurrentOutfit;
        // Run passes this on as OpeningState, so the editor reopens at the event whose outfit was
        // being changed.
        Step.OpeningPipState = new OpeningState(request.TargetEventSequenceNumber);
        Follow(OutfitCreationTransition);
    }

    private void OnNewEventRequested(CreateNewEventRequestData request)
    {
        // LevelEditorState builds the Template of its arguments from this id, so it must be set
        // before the transition runs.
        Context.LevelEditor.TemplateId = request.TemplateId;
        Follow(EventCreationTransition);
    }
}

public sealed class PostRecordEditorState(
    PageManager pageManager, PageManagerHelper pageManagerHelper, AppCacheForceResetHelper cacheReset, GivenUpDraft givenUpDraft)
    : PostRecordEditorStateBase(pageManager, pageManagerHelper, cacheReset, givenUpDraft)
{
    protected override void SetupBackRequest(PostRecordEditorArgs args)
    {
        // Replaces what Run took from Step, so this check is on here whatever the context says.
        // The lambda below reads MoveBack only when the user goes back.
        args.CheckIfUserMadeEnoughChangesForTask = true;
        args.OnMovingBackRequested = data => OnMovingBack(data, MoveBack);
    }
}
