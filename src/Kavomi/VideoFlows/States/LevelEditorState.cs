/*
 * Opens the level editor page and turns what the user does there into transitions of the flow. Run
 * builds the page's arguments from Context. Their callbacks write the outcome back to Context
 * first and then follow a transition slot, because the next state reads its input from there.
 * Starting over follows no slot: it resets the context, hides the page and calls Run again in the
 * same state. A slot that a flow leaves null drops out of Transitions, and following it only logs
 * an error.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.TempSaves.Manager;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Common;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Template;
using UIManaging.Pages.PublishPage;

namespace Modules.UserScenarios.Implementation.LevelCreation.States;

public sealed class LevelEditorState(
    PageManager pageManager, PageManagerHelper pageManagerHelper, UnfinishedVideos unfinishedVideos, AppCacheForceResetHelper cacheReset,
    GivenUpDraft givenUpDraft, DraftChoices draftChoices, ILevelEditor levelEditor) : LevelFlowState
{
    public ITransition? MoveNext { get; set; }
    public ITransition? MoveBack { get; set; }
    public ITransition? DeployFromGallery { get; set; }
    public ITransition? OutfitCreationTransition { get; set; }
    public ITransition? CreateVideoMessageTransition { get; set; }

    /// <summary>For whoever stops waiting for the editor, where leaving it leads on.</summary>
    public ITransition? LeaveOpening { get; set; }

    public override ScenarioState Type => ScenarioState.LevelEditor;

    public override ITransition[] Transitions =>
        Filled(MoveNext, MoveBack, DeployFromGallery, OutfitCreationTransition, CreateVideoMessageTransition, LeaveOpening);

    private LevelEditorContext Step => Context.LevelEditor;

    public override void Run()
    {
        var args = CreateArgs();
        // CreateArgs has already read ShowTaskInfo, so clearing it here makes it hold for one
        // opening; cleared before, the task info would never show. IsLoadingCancelled is lowered
        // so that giving up an earlier opening does not count for this one.
        Step.ShowTaskInfo = Step.IsLoadingCancelled = false;
        if (Step.ShowLoadingPagePopup) pageManagerHelper.MoveToLevelEditor(args, savePrevPageToHistory: true);
        else pageManager.MoveNext(args);
    }

    /// <summary>
    /// A visit counts as new only while the level is missing or empty and no draft event waits.
    /// Otherwise Music is null and both guided steps are false, whatever the context holds. The
    /// page gets null for a callback whose way is not open, as for the film upload during a task.
    /// </summary>
    private LevelEditorArgs CreateArgs()
    {
        // Whoever comes back has passed the guided steps, and may have chosen another song since, or none.
        var isNew = (Context.LevelData?.IsEmpty() ?? true) && Step.DraftEventData.Event is null;

        // A film from the gallery is no entry for a challenge.
        var acceptsFilms = DeployFromGallery is not null && Context.Task is null;
        return new LevelEditorArgs
        {
            LevelData = Context.LevelData,
            History = Context.History,
            DraftEventData = Step.DraftEventData,
            Template = Step.TemplateId is { } templateId ? new TemplateInfo { Id = templateId } : null,
            ReplaceCharactersData =
                Step.CharactersToUseInTemplate?.Select(role => new ReplaceCharacterData(role.Key, role.Value, null)).ToArray(),
            LinkTemplateToEvent = Step.LinkTemplateToEvent,
            ExitButtonBehaviour = Step.ExitButtonBehaviour,
            OpenVideoUploadMenu = Step.OpenVideoUploadMenu,
            NewEventsDeletionOnly = Step.NewEventsDeletionOnly,
            TaskFullInfo = Context.Task,
            TemplateHashtagInfo = Context.Hashtag,
            Music = isNew ? Context.Music : null,
            Settings = Step.LevelEditorSettings,
            NavigationMessage = Context.NavigationMessage,
            ShowHintsOnDisplay = false,
            ShowTemplateCreationStep = Step.ShowTemplateCreationStep && isNew,
            ShowDressingStep = Step.ShowDressingStep && isNew,
            ShowTaskInfo = Step.ShowTaskInfo,
            OnLevelEditorLoaded = OnLevelEditorLoaded,
            CancelLoadingAction = OnCancelLoadingRequested,
            OnMovingForwardRequested = OnMovingForwardRequested,
            OnExitRequested = OnExitRequested,
            OnStartOverRequested = OnStartOverRequested,
            OnLevelEmptied = OnLevelEmptied,
            OnOutfitCreationRequested = OnOutfitCreationRequested,
            OnCreateVideoMessageRequested = CreateVideoMessageTransition is null ? null : () => Follow(CreateVideoMessageTransition),
            OnOpenVideoUploadPageRequested = acceptsFilms ? OnVideoUploadPageRequested : null,
        };
    }

    private void OnLevelEditorLoaded()
    {
        // The level comes from the editor, as Context.LevelData may still be null for a new video.
        // PublishState and OnLevelEmptied later look up the choices by level.
        draftChoices.Begin(levelEditor.GetRequiredLevel(), Context.PublishContext.VideoPublishSettings);
        Step.OnLevelEditorLoaded?.Invoke();
    }

    private void OnMovingForwardRequested(MovingForwardArgs args)
    {
        Context.NavigationMessage = args.NavigationMessage;
        Follow(MoveNext);
    }

    private void OnExitRequested(LevelEditorExitArgs args)
    {
        // The draft is settled while History still describes this visit, before the flow moves on.
        // SavedAsDraft is then written in either case, so that no older value survives.
        if (args.LosesChanges) givenUpDraft.TakeBack(Context.History);
        Context.SavedAsDraft = args.SavedToDraft;
        Follow(MoveBack);
    }

    /// <summary>
    /// Unlike OnExitRequested, this takes no draft back. Loadings are cancelled before the cache is
    /// cleared, since one still running could fill it again. A flow without LeaveOpening leaves by
    /// MoveBack.
    /// </summary>
    private void OnCancelLoadingRequested()
    {
        Step.IsLoadingCancelled = true;
        cacheReset.CancelAllLoadings();
        cacheReset.ClearCache();
        Follow(LeaveOpening ?? MoveBack);
    }

    /// <summary>
    /// Everything that Run reads must be reset before it is called at the end. Without a level to
    /// start over from, LevelData is null and the draft event is empty, so CreateArgs sees a new
    /// visit and offers the music and guided steps again. The level to start over from is cloned,
    /// so edits to the new take leave it fit for another start.
    /// </summary>
    private void OnStartOverRequested()
    {
        givenUpDraft.DeleteIfNew(Context.History);
        Context.PublishContext.StartOver();
        Context.LevelData = Context.LevelToStartOver?.Clone();
        if (Context.LevelToStartOver is null) unfinishedVideos.Forget();
        else Guarded.Run(Context.LevelToStartOver, unfinishedVideos.Keep);

        // A level to start over from has its own cast, and its last take shows how the next one begins.
        Step.TemplateId = Context.LevelToStartOver is null ? Context.InitialTemplateId : null;
        Step.DraftEventData = default;
        Step.CharactersToUseInTemplate = Context.CharacterSelection.PickedCharacters;
        // The editor is still the current page here, so it is hidden before Run opens it again
        // with new arguments.
        pageManager.CurrentPage!.Hide(null);
        Run();
    }

    /// <summary>Whoever records another take means it for the same people.</summary>
    private void OnLevelEmptied(Level level)
    {
        // Looked up before the id and the key change below, as the lookup by level might not find
        // the choices afterwards. If DeleteIfNew deletes nothing, the level keeps its id, its key
        // and its choices.
        var chosen = draftChoices.Find(level);
        if (!givenUpDraft.DeleteIfNew(Context.History)) return;

        // An id of 0 marks a level without a saved copy; TempLevelSaveChecker, for one, asks the
        // server only for ids above 0. The new key keeps the next take apart from the deleted
        // draft.
        level.Id = 0;
        level.RenewDraftKey();
        if (chosen is { } choices) draftChoices.Keep(level, choices);
    }

    /// <summary>
    /// Run builds its arguments anew when the user returns, so the level and the unfinished take
    /// must be in Context by then. A draft event also makes the visit no longer new: even with an
    /// empty level, the guided steps are not shown twice.
    /// </summary>
    private void OnOutfitCreationRequested(LevelEditorCreationOutfitReqData request)
    {
        Context.CharacterEditor.OpenedFrom = Type;
        Context.CharacterEditor.Character = request.TargetCharacter;
        Context.CharacterEditor.Outfit = request.CurrentOutfit;
        Context.LevelData = request.Level;
        Step.DraftEventData = request.DraftEventData;
        Follow(OutfitCreationTransition);
    }

    /// <summary>
    /// Reached only where DeployFromGallery is filled and there is no task, since CreateArgs passes
    /// null otherwise.
    /// </summary>
    private void OnVideoUploadPageRequested(NonLeveVideoData video)
    {
        Context.PublishContext.NonLevelVideoData = video;
        Follow(DeployFromGallery);
    }
}
