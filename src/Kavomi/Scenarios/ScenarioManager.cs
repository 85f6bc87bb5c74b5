/*
 * Turns each request for a flow into arguments, a resolved scenario and a run of the state
 * machine. The public methods go through Execute, which refuses while unsaved work forbids leaving
 * and notes the current page as the flow's origin. A switch between level and video-message editor
 * goes through HandOver instead, which keeps the origin of the flow before. Both end in Start,
 * which drops repeated requests, completes the arguments and passes on a check whether the user
 * still waits. Failures of the state machine or of page opening come back as a snack bar and
 * StartFailed.
 */
using Extensions;
using Models;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace Modules.UserScenarios.Common;

public sealed class ScenarioManager : IScenarioManager
{
    private readonly StateMachine _stateMachine;
    private readonly PageManager _pageManager;
    private readonly Container _container;
    private readonly SnackBarHelper _snackBarHelper;
    /// <summary>
    /// Where the latest flow began. A switch reads it and writes the same value back, so a chain
    /// keeps its origin: level editor opened from page A, then video message, then level again, all
    /// with ExecutedFrom A.
    /// </summary>
    private PageId _lastScenarioExecutedFromPage = PageId.None;

    public ScenarioManager(
        StateMachine stateMachine, PageManager pageManager, PopupManager popupManager, SnackBarHelper snackBarHelper,
        ScenarioLocalization texts, Container container)
    {
        (_stateMachine, _pageManager, _snackBarHelper, _container) = (stateMachine, pageManager, snackBarHelper, container);
        _stateMachine.StateRun += state => StateRun?.Invoke(state.Type);
        _stateMachine.StartFailed += OnStartFailed;
        _pageManager.OpeningFailed += OnStartFailed;

        // Serves both failure events. The popups go first, so the message and the listeners of
        // StartFailed find the page uncovered.
        void OnStartFailed()
        {
            // Whoever asked for the flow or the page may have covered his own until then.
            popupManager.ClosePopupByType(PopupType.Loading);
            popupManager.ClosePopupByType(PopupType.SimulatedPageLoading);
            snackBarHelper.ShowFailSnackBar(texts.StartFailed);
            StartFailed?.Invoke();
        }
    }

    public event Action<ScenarioState>? StateRun;

    public event Action? StartFailed;

    public void ExecuteNewLevelCreation(Universe? universe, HashtagInfo? hashtag = null, ChatInfo? chatInfo = null) =>
        Execute<ICreateNewLevelScenario, CreateNewLevelScenarioArgs>(new()
        {
            Universe = universe, Hashtag = hashtag, OpenedFromChat = chatInfo, ShowTemplateCreationStep = true, ShowDressingStep = true,
        });

    public void ExecuteNewLevelCreation(Universe? universe, IPlayableMusic music) =>
        Execute<ICreateNewLevelScenario, CreateNewLevelScenarioArgs>(new()
        {
            Universe = universe, Music = music, ShowTemplateCreationStep = true, ShowDressingStep = true,
        });

    /// <summary>
    /// The caller's own object goes to the flow, and Start writes ExecutedFrom and the
    /// video-message callback into it.
    /// </summary>
    public void ExecuteNewLevelCreationBasedOnTemplate(CreateNewLevelBasedOnTemplateScenarioArgs args) =>
        Execute<ICreateNewLevelBasedOnTemplateScenario, CreateNewLevelBasedOnTemplateScenarioArgs>(args);

    public void ExecuteNewLevelCreationBasedOnTemplateSocialAction(CreateNewLevelBasedOnTemplateScenarioArgs args) =>
        Execute<ICreateNewLevelBasedOnTemplateSocialActionScenario, CreateNewLevelBasedOnTemplateScenarioArgs>(args);

    public void ExecuteDraftEditing(Level level) => Execute<IEditDraftScenario, EditDraftScenarioArgs>(new() { Draft = level });

    /// <summary>
    /// The draft must have a SchoolTaskId. Without one, Value throws here, before a flow is
    /// resolved and without StartFailed.
    /// </summary>
    public void ExecuteTaskDraftEditing(Level level) =>
        Execute<IEditTaskDraftScenario, EditTaskDraftScenarioArgs>(new() { Draft = level, TaskId = level.SchoolTaskId!.Value });

    public void ExecuteLocalSavedLevelEditing(Level locallySaved, Level? original) =>
        Execute<IEditLocallySavedLevelScenario, EditLocalSavedLevelScenarioArgs>(new()
        {
            LocallySavedLevel = locallySaved, OriginalFromServer = original,
        });

    public void ExecuteLevelRemixing(
        Universe universe, Level level, long videoId, Action? onRemixCanceled, long? initialTemplateId = null) =>
        Execute<IRemixLevelScenario, RemixLevelScenarioArgs>(new()
        {
            Universe = universe, Level = level, VideoId = videoId, OnRemixCanceled = onRemixCanceled, InitialTemplateId = initialTemplateId,
        });

    /// <summary>
    /// The way back to the level editor is given here because it can be set only at construction;
    /// the opposite callback is set in Start.
    /// </summary>
    public void ExecuteVideoMessageCreation(
        Universe universe, ChatInfo? openChatOnComplete = null, PublishingType? publishingType = null) =>
        Execute<IVideoMessageCreationScenario, VideoMessageCreationScenarioArgs>(new()
        {
            Universe = universe,
            OpenedFromChat = openChatOnComplete,
            PublishingType = publishingType,
            StartLevelCreationAction = ExecuteNewLevelCreationScenarioFromAnother,
        });

    /// <summary>
    /// Uses the same flow as a new message; Unsent makes it go on with the given level, and the
    /// publishing type is fixed.
    /// </summary>
    public void ExecuteVideoMessageEditing(Universe universe, Level unsent) =>
        Execute<IVideoMessageCreationScenario, VideoMessageCreationScenarioArgs>(new()
        {
            Universe = universe,
            PublishingType = PublishingType.VideoMessage,
            StartLevelCreationAction = ExecuteNewLevelCreationScenarioFromAnother,
            Unsent = unsent,
        });

    public void ExecuteLevelRemixingSocialAction(
        Guid recommendationId, long actionId, Level level, long videId, CharacterFullInfo[] characters) =>
        Execute<IRemixLevelSocialActionScenario, RemixLevelSocialActionScenarioArgs>(new()
        {
            RecommendationId = recommendationId, ActionId = actionId, Level = level, VideoId = videId, Characters = characters,
        });

    public void ExecuteTask(Universe universe, TaskFullInfo taskInfo, Action? onCancelled = null)
    {
        // Checked before anything starts. For a task that is over, the user gets a message and
        // StartFailed is raised, but onCancelled is not called.
        if (!CanJoin(taskInfo)) return;

        Execute<ITaskScenario, TaskScenarioArgs>(new() { TaskInfo = taskInfo, Universe = universe, OnCancelled = onCancelled });
    }

    public void ExecuteNewCharacterCreation(long raceId, Action? onDisplayed = null) =>
        Execute<ICreateNewCharacterScenario, CreateNewCharacterArgs>(new() { RaceId = raceId, OnDisplayed = onDisplayed });

    public void ExecuteNewCharacterCreationOnBoarding() => Execute<ICreateNewCharacterOnBoardingScenario, CreateNewCharacterArgs>(new());

    public void ExecuteCharacterEditing(CharacterFullInfo characterFullInfo, long? categoryTypeId = null, long? themeId = null) =>
        Execute<IEditCharacterScenario, EditCharacterArgs>(new()
        {
            Character = characterFullInfo, CategoryTypeId = categoryTypeId, ThemeId = themeId,
        });

    public void ExecuteOnboarding() => Execute<IOnboardingScenario, OnboardingArgs>(new());

    /// <summary>
    /// Same flow as the onboarding; the flag alone makes the difference.
    /// </summary>
    public void ExecuteSignIn() => Execute<IOnboardingScenario, OnboardingArgs>(new() { StartFromSignIn = true });

    public void ExecuteVotingFeed(Universe universe, TaskFullInfo taskInfo, Guid recommendationId = default, long? actionId = null)
    {
        if (!CanJoin(taskInfo)) return;

        Execute<IVotingFeedScenario, VotingFeedArgs>(new()
        {
            TaskInfo = taskInfo, ActionId = actionId, RecommendationId = recommendationId, Universe = universe,
        });
    }

    public void ExecuteNonLevelVideoCreationScenario(NonLeveVideoData videoData, ChatInfo? openChatOnComplete = null) =>
        Execute<IUploadGalleryVideoScenario, NonLevelVideoUploadArgs>(new()
        {
            NonLeveVideoData = videoData, OpenChatOnComplete = openChatOnComplete,
        });

    public void ExecuteNicknameEditingScenario() => Execute<IEditNameScenario, EditNameArgs>(new());

    /// <summary>
    /// Reached through StartVideoMessageEditorAction from a running level flow. The new arguments
    /// carry the opposite callback, so the user can switch back again.
    /// </summary>
    private void ExecuteVideoMessageCreationScenarioFromAnother(VideoMessageOpenArgs args) =>
        HandOver<IVideoMessageCreationScenario, VideoMessageCreationScenarioArgs>(new()
        {
            Universe = args.Universe,
            OpenedFromChat = args.ChatInfo,
            ShareDestination = args.ShareDestination,
            StartLevelCreationAction = ExecuteNewLevelCreationScenarioFromAnother,
        });

    /// <summary>
    /// Leaves both step flags false, so the template and dressing steps are not asked for after a
    /// switch.
    /// </summary>
    private void ExecuteNewLevelCreationScenarioFromAnother(StartLevelCreationArgs args) =>
        HandOver<ICreateNewLevelScenario, CreateNewLevelScenarioArgs>(new()
        {
            Universe = args.Universe, OpenedFromChat = args.ChatInfo, ShareDestination = args.ShareDestination,
        });

    /// <summary>What was still open when it was shown may be over by now.</summary>
    private bool CanJoin(TaskFullInfo task)
    {
        if (!task.IsOver()) return true;

        _snackBarHelper.ShowInformationSnackBar(Terms.Current.Get("CHALLENGE_DEADLINE_PASSED"));
        // Raised directly, not through OnStartFailed: listeners learn that no flow comes, while
        // the user sees just the deadline message and the popups stay as they are.
        StartFailed?.Invoke();
        return false;
    }

    private void Execute<TScenario, TArgs>(TArgs args) where TScenario : class, IScenario<TArgs> where TArgs : ScenarioArgsBase
    {
        // Ends without any event, so a caller is not told that nothing was started.
        if (!UnsavedWork.Current.AllowsLeaving) return;

        // Before a first page is shown there is no current one, and the flow gets PageId.None as
        // its origin.
        Start<TScenario, TArgs>(args, _pageManager.CurrentPage != null ? _pageManager.CurrentPage.Id : PageId.None);
    }

    /// <summary>The new flow ends where the first one began, not in the editor that the user has left.</summary>
    private void HandOver<TScenario, TArgs>(TArgs args) where TScenario : class, IScenario<TArgs> where TArgs : ScenarioArgsBase =>
        Start<TScenario, TArgs>(args, _lastScenarioExecutedFromPage);

    private void Start<TScenario, TArgs>(TArgs args, PageId from) where TScenario : class, IScenario<TArgs> where TArgs : ScenarioArgsBase
    {
        var scenario = _container.Resolve<TScenario>();
        // A flow of this type is already coming and still wanted, so a second tap changes nothing.
        if (_stateMachine.IsStarting(scenario)) return;
        // Still being set up, but for nobody any more. Setting up the same instance again would
        // overwrite its context and states, and Run would ignore it, so a fresh one is created
        // from the concrete type.
        if (_stateMachine.IsPreparing(scenario))
        {
            if (_pageManager.IsChangingPage) return;

            scenario = (TScenario)_container.Create(scenario.GetType());
        }

        // Done only after the checks above, so a dropped request leaves the remembered origin
        // untouched.
        _lastScenarioExecutedFromPage = args.ExecutedFrom = from;
        if (args is LevelCreationScenarioArgs creation)
            creation.StartVideoMessageEditorAction = ExecuteVideoMessageCreationScenarioFromAnother;

        // Must come before Run, which begins Setup at once and may read the arguments there.
        scenario.SetArgs(args);
        _stateMachine.Run(scenario, RememberPage());
    }

    /// <summary>Answers whether the user is still on the page of now, or on the one that is just coming.</summary>
    private Func<bool> RememberPage()
    {
        // Both values are taken now, while the returned check is asked later. If no page was
        // changing and the user then goes elsewhere, it answers false and the flow is given up; if
        // one was changing, only unsaved work can make it false.
        var (isStillThere, wasChanging) = (_pageManager.RememberPlace(), _pageManager.IsChangingPage);
        return () => UnsavedWork.Current.AllowsLeaving && (wasChanging || isStillThere());
    }
}

public sealed class ScenarioLocalization : LocalizedTexts
{
    /// <summary>
    /// Evaluated at each reading, so the text is fetched when a start fails.
    /// </summary>
    public string StartFailed => Text();
}
