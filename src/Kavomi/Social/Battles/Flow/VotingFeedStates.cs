/*
 * The steps the user goes through in a style battle: explanation, dressing, a look at the scene,
 * the votes and the publishing. A state's Run opens its page with data from the shared context,
 * and the page's callbacks follow one of the state's transitions, which VotingFeedStatesSetup has
 * to fill in beforehand. What a step produces, such as the outfit, is written to the context
 * before the next transition is followed. Leaving for good is confirmed in a popup from the
 * dressing on.
 */
using Extensions;
using Models;
using Modules.Amplitude;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Common;
using Modules.UserScenarios.Implementation.LevelCreation;
using Modules.UserScenarios.Implementation.LevelCreation.States;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.StyleBattle;
using UIManaging.Pages.VotingFeed;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace Modules.UserScenarios.Implementation.VotingFeed;

/// <summary>Explains the challenge.</summary>
public sealed class StyleBattleStartState(PageManager pageManager, SnackBarHelper snackBars, VotingFeedLocalization texts) : LevelFlowState
{
    public ITransition? MoveBack { get; set; }
    public ITransition? MoveNext { get; set; }

    public override ScenarioState Type => ScenarioState.StyleBattleStart;

    public override ITransition[] Transitions => Filled(MoveBack, MoveNext);

    public override void Run() => pageManager.MoveNext(new StyleBattleStartPageArgs
    {
        Task = Context.Task!,
        MoveBack = () => Follow(MoveBack),
        MoveNext = TryMoveNext,
    });

    /// <summary>
    /// Runs the transition itself instead of using Follow, so that it can wait for the end and
    /// catch a failure. The page keeps its button busy on true and frees it on false, so the user
    /// can try again.
    /// </summary>
    private async Task<bool> TryMoveNext()
    {
        try
        {
            await MoveNext!.Run();
            return true;
        }
        catch (Exception exception) when (exception is OperationCanceledException || !pageManager.IsCurrentPage(PageId.StyleBattleStart))
        {
            return false; // the user has gone elsewhere
        }
        catch (Exception exception)
        {
            // Only reached while the start page is still showing. A failure that comes after the
            // user has left is dropped above, and doesn't put a message over another page.
            Log.Error(exception.Message);
            snackBars.ShowFailSnackBar(texts.ChallengeNotStarted);
            return false;
        }
    }
}

/// <summary>The user dresses for the challenge.</summary>
public sealed class VotingFeedCharacterEditorState(
    PageManagerHelper pageManagerHelper, PopupManager popupManager, GivenUpDraft givenUpDraft) : LevelFlowState
{
    private const long CLOTHES_CATEGORY_TYPE_ID = 2;
    private const long FIRST_CATEGORY_ID = 10;

    public ITransition? MoveBack { get; set; }
    public ITransition? MoveNext { get; set; }

    public override ScenarioState Type => ScenarioState.VotingFeedCharacterEditor;

    public override ITransition[] Transitions => Filled(MoveBack, MoveNext);

    public override void Run()
    {
        // The step already holds the character that VotingFeedTaskTransition has prepared. The
        // confirmed outfit goes back into the same object.
        var step = Context.CharacterEditor;
        pageManagerHelper.MoveToUmaEditor(new UmaEditorArgs
        {
            IsNewCharacter = false,
            Character = step.Character,
            Outfit = step.Outfit,
            CharacterEditorSettings = step.CharacterEditorSettings,
            CategoryTypeId = CLOTHES_CATEGORY_TYPE_ID,
            CategoryId = FIRST_CATEGORY_ID,
            ConfirmActionType = CharacterEditorConfirmActionType.SaveOutfitAsAutomatic,
            ShowHintsOnDisplay = false,
            BackButtonAction = () => popupManager.OfferToExitChallenge(GiveUp),
            LoadingCancellationRequested = () => Leave(isLoadingCancelled: true),
            ConfirmAction = output =>
            {
                // Has to be stored before the transition is followed, so that what comes next
                // finds the new clothes in the context.
                step.Outfit = output.Outfit;
                Follow(MoveNext);
            },
        });
    }

    /// <summary>
    /// Only the confirmed exit comes through here. Cancelling the loading calls Leave directly, and
    /// so leaves the draft alone.
    /// </summary>
    private void GiveUp()
    {
        givenUpDraft.TakeBack(Context.History);
        Leave(isLoadingCancelled: false);
    }

    /// <summary>Whoever only stops waiting may have worked on the scene before, and gives nothing up.</summary>
    private void Leave(bool isLoadingCancelled)
    {
        // Set before the transition is followed, so that the exit already finds it in the context.
        Context.LevelEditor.IsLoadingCancelled = isLoadingCancelled;
        Follow(MoveBack);
    }
}

/// <summary>The user looks at the scene in the new clothes.</summary>
public sealed class VotingFeedPostRecordEditorState(
    PageManager pageManager, PageManagerHelper pageManagerHelper, AppCacheForceResetHelper cacheReset, GivenUpDraft givenUpDraft,
    PopupManager popupManager) : PostRecordEditorStateBase(pageManager, pageManagerHelper, cacheReset, givenUpDraft)
{
    /// <summary>
    /// Leaves the flow, whereas MoveBack only returns to the dressing.
    /// </summary>
    public ITransition? ExitScenario { get; set; }

    public override ITransition[] Transitions => Filled([.. base.Transitions, ExitScenario]);

    protected override bool ShowHints => false;

    /// <summary>
    /// Going back from the scene can mean two things here, so the user is asked first. The choice
    /// is kept in a local that both callbacks share, and OnMovingBack receives whatever it holds
    /// when the request arrives.
    /// </summary>
    protected override void SetupBackRequest(PostRecordEditorArgs args)
    {
        // Applies if a request to move back comes without a choice in the popup.
        var way = MoveBack;
        args.CheckIfUserMadeEnoughChangesForTask = false;
        args.OnMovingBackRequested = data => OnMovingBack(data, way);
        args.AskBeforeMovingBack = leave =>
        {
            popupManager.OfferToExitChallenge(() => LeaveBy(ExitScenario), onGoBack: () => LeaveBy(MoveBack));

            void LeaveBy(ITransition? chosen)
            {
                // Must be set before leave is called, because the request that follows reads it:
                // after a choice to exit it holds ExitScenario, after a choice to go back
                // MoveBack.
                way = chosen;
                leave();
            }
        };
    }
}

/// <summary>Between the finished scene and the votes.</summary>
public sealed class SubmitAndVoteState(PageManager pageManager) : LevelFlowState
{
    public ITransition? MoveBack { get; set; }
    public ITransition? MoveNext { get; set; }

    public override ScenarioState Type => ScenarioState.SubmitAndVote;

    public override ITransition[] Transitions => Filled(MoveBack, MoveNext);

    public override void Run() => pageManager.MoveNext(new SubmitAndVotePageArgs
    {
        MoveBack = () => Follow(MoveBack),
        MoveNext = () => Follow(MoveNext),
    }, savePrevPageToHistory: false);
}

/// <summary>The user votes on videos of others.</summary>
public sealed class VotingFeedState(PageManager pageManager, PopupManager popupManager, PublicationNote publicationNote) : LevelFlowState
{
    public ITransition? MoveBack { get; set; }
    public ITransition? MoveNext { get; set; }

    public override ScenarioState Type => ScenarioState.VotingFeed;

    public override ITransition[] Transitions => Filled(MoveBack, MoveNext);

    /// <summary>
    /// Needs a level and a task id in the context. The flow gets here by way of SubmitAndVote,
    /// which PostRecordEditorToSubmitAndVoteTransition chooses only when there are battles.
    /// </summary>
    public override void Run()
    {
        publicationNote.Add(new(Context.LevelData!.Id)); // he has sent it in, as he sees it
        pageManager.MoveNext(new VotingFeedPageArgs
        {
            AllBattleData = ((VotingFeedContext)Context).AllBattleData,
            TaskId = Context.TaskId!.Value,
            MoveBack = AskBeforeLeaving,
            MoveNext = () =>
            {
                // The last reveal ends on a timer, perhaps while the user is being asked whether
                // to leave. Left open, the popup would lie over the next page and still offer the
                // way out of the voting.
                popupManager.ClosePopupByType(PopupType.ExitVotingFeedPopup);
                Follow(MoveNext);
            },
        });
    }

    /// <summary>
    /// Leaves only on confirmation. The voting isn't paused meanwhile, so it may finish beneath the
    /// popup.
    /// </summary>
    private void AskBeforeLeaving() => popupManager.ShowPopup(new ExitVotingPopupConfiguration { ExitConfirmed = () => Follow(MoveBack) });
}

/// <summary>The user sends in the own entry.</summary>
public sealed class VotingDoneState(
    PageManager pageManager, PopupManager popupManager, LocalUserDataHolder localUser, IPublishVideoPopupManager popups,
    IPublishVideoController controller, AmplitudeManager amplitude, PublicationNote publicationNote, LateEntryPrompt lateEntryPrompt)
    : PublishStateBase(popups, controller, amplitude, publicationNote)
{
    public ITransition? MoveBack { get; set; }

    public override ScenarioState Type => ScenarioState.VotingDone;

    public override ITransition[] Transitions => Filled([.. base.Transitions, MoveBack]);

    /// <summary>
    /// The way back is the exit of the flow, not a return to the votes, hence the question before
    /// it.
    /// </summary>
    public override void Run() => pageManager.MoveNext(new VotingDonePageArgs
    {
        Task = Context.Task!,
        CreatedLevel = Context.LevelData!,
        User = localUser.UserProfile!,
        PublishStart = Publish,
        MoveBack = () => popupManager.OfferToExitChallenge(() => Follow(MoveBack)),
    }, savePrevPageToHistory: false);

    /// <summary>
    /// Asks first where the entry may be late. If the user declines, nothing is requested and the
    /// page stays as it is.
    /// </summary>
    private async void Publish()
    {
        if (!await lateEntryPrompt.Confirm(Context.Task)) return;

        // The user isn't asked for these settings: an entry goes out public and open to comments.
        var info = new PublishInfo { Access = VideoAccess.Public, AllowComment = true, ExternalLinkType = ExternalLinkType.Invalid };
        // There is no message info because the entry is published as a post.
        OnPublishRequested(new VideoUploadingSettings(PublishingType.Post, info, MessagePublishInfo: null));
    }
}

/// <summary>
/// Shared by the dressing, the scene and the publishing state, so that they put the same question.
/// Only the scene state passes onGoBack and so gets a second option; for the others, exit is the
/// only one.
/// </summary>
internal static class ChallengeExitPrompt
{
    /// <summary>The popup has a way to cancel of its own.</summary>
    public static void OfferToExitChallenge(this PopupManager popupManager, Action onExit, Action? onGoBack = null)
    {
        var options = new OptionsPopupConfiguration();
        options.AddOption(new Option(Terms.Current.Get("CHALLENGE_EXIT"), () => Choose(onExit), OptionColor.Red));
        if (onGoBack is not null) options.AddOption(new Option(Terms.Current.Get("GO_BACK"), () => Choose(onGoBack)));
        popupManager.ShowPopup(options);

        void Choose(Action action)
        {
            // Closed before the action runs, since popups are closed by their type, and closing
            // afterwards could hit an options popup that the action itself has opened.
            popupManager.ClosePopupByType(PopupType.OptionsPopup);
            action();
        }
    }
}
