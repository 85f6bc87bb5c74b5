/*
 * Runs sign-up and login as one graph of states around a shared OnboardingContext. SetupContext
 * loads saved progress or starts anew, SetupStates takes the wired states from
 * OnboardingStatesSetup, and the entry transition picks login or sign-up as the first state.
 * Meanwhile OnStateRun listens to IScenarioManager: it saves the context at the states a user can
 * come back to, and deletes the saved progress at PostOnboardingExit. OnExit has to run to end
 * that listening.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.SignUp;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.CharacterCreation;
using Navigation.Args;
using Newtonsoft.Json;
using Ravura.Authorization;

namespace Modules.UserScenarios.Implementation.Onboarding;

/// <summary>What the screens of signing up and logging in share.</summary>
public interface ISignupContext
{
    /// <summary>What the user has typed on the way; null when nothing.</summary>
    ICredentials? Credentials { get; set; }
}

/// <summary>
/// OnboardingProgress saves this object as a local file. A property that must not reach the disk
/// needs JsonIgnore, as Credentials has; it is therefore null again after a load.
/// </summary>
public sealed class OnboardingContext : CharacterCreationContext, ISignupContext
{
    /// <summary>Where a user who left the program half-way goes on.</summary>
    public ScenarioState CurrentState { get; set; } = ScenarioState.OnboardingLoadingState;

    /// <summary>What the user has made of the character, and not saved yet.</summary>
    public CharacterLook? UnsavedLook { get; set; }

    /// <summary>The style that he made it from.</summary>
    public long? UnsavedLookStyleId { get; set; }

    /// <summary>The characters that he had when the editor opened.</summary>
    public long[] FormerCharacters { get; set; } = [];

    /// <summary>May hold a password.</summary>
    [JsonIgnore]
    public ICredentials? Credentials { get; set; }
}

/// <summary>Leads from the entry page to the signed-in user.</summary>
public sealed class OnboardingScenario(Container container, ISignUpService signUpService, OnboardingProgress progress)
    : ScenarioBase<OnboardingArgs, OnboardingContext>(container), IOnboardingScenario
{
    /// <summary>
    /// Pairs with the subscription in SetupEntryTransition. Without it the manager would go on
    /// calling this scenario, which would save its old context during later runs.
    /// </summary>
    public override void OnExit() => Resolve<IScenarioManager>().StateRun -= OnStateRun;

    /// <summary>
    /// Load gives null when nobody is signed in or no file exists for the user; only then does a
    /// new context begin. A loaded one keeps the values it was saved with.
    /// </summary>
    protected override Task<OnboardingContext> SetupContext() =>
        Task.FromResult(progress.Load() ?? new OnboardingContext { IsNewCharacter = true });

    protected override ITransition SetupEntryTransition()
    {
        var scenarios = Resolve<IScenarioManager>();
        // Removing a handler that is not there does nothing, so this line keeps a second call of
        // the method from subscribing twice and saving twice for each state.
        scenarios.StateRun -= OnStateRun;
        scenarios.StateRun += OnStateRun;
        return new EntryTransition(InitialArgs, signUpService);
    }

    protected override Task<IScenarioState[]> SetupStates() => Task.FromResult(Resolve<OnboardingStatesSetup>().States);

    private void OnStateRun(ScenarioState state)
    {
        switch (state)
        {
            // The file's path is built from the id of the profile at this moment, so the progress
            // removed is that of the user who is signed in now.
            case ScenarioState.PostOnboardingExit:
                progress.Remove();
                break;
            // Progress is saved at these states alone; any other state leaves the file as it was.
            // Taking a selfie starts a new look, so the unsaved one is dropped before the save:
            // who leaves there comes back with CurrentState at TakingSelfie and no UnsavedLook.
            case ScenarioState.RaceSelection or ScenarioState.CombinedStyleSelection or ScenarioState.TakingSelfie
                or ScenarioState.AvatarPreview or ScenarioState.OnboardingCharacterEditor or ScenarioState.SignUpBirthday:
                if (state == ScenarioState.TakingSelfie) Context.UnsavedLook = null;
                // Has to be set before the save, or the file would name the state before this one.
                Context.CurrentState = state;
                progress.Save(Context);
                break;
        }
    }

    private sealed class EntryTransition(OnboardingArgs args, ISignUpService signUpService) : EntryTransitionBase<OnboardingContext>(args)
    {
        public override ScenarioState To => args.StartFromSignIn ? ScenarioState.SignInOverlay : ScenarioState.OnboardingLoadingState;

        /// <summary>Who only logs in need not wait for what a new account is made of.</summary>
        protected override async Task UpdateContext()
        {
            // The preparation starts in both cases, but only sign-up waits for it. With
            // StartFromSignIn the login opens while it may still be running.
            var preparation = signUpService.Initialize();
            if (!args.StartFromSignIn) await preparation;
            await base.UpdateContext();
        }
    }
}

public sealed class OnboardingStatesSetup(Container container) : StatesSetupBase(container)
{
    /// <summary>
    /// Each state is resolved into a local, so that the transitions that lead to it and the
    /// returned array hold the same instance. The optional ways of a state must be set here, before
    /// the array is handed out.
    /// </summary>
    protected override IScenarioState[] SetupStates()
    {
        var login = Resolve<SignInOverlayState>();
        var code = Resolve<SignInVerificationCodeState>();
        var exit = Resolve<SignInExitFromOverlayState>();
        var signUp = Resolve<OnboardingLoadingState>();
        login.MoveBack = new EmptyTransition(exit);
        login.MoveNext = new EmptyTransition(code);
        login.MoveNextNoVerification = Resolve<SignInCompletedTransition>();
        login.SignUp = new EmptyTransition(signUp);
        code.MoveBack = Resolve<SignInMoveBackTransition>();
        code.MoveNext = Resolve<SignInCompletedTransition>();
        // The last state is not wired by an EmptyTransition: SignInCompletedTransition names its
        // target only by the value PostOnboardingExit. A new state has to be added to this list as
        // well as to the transitions.
        return [login, exit, code, .. SetupSignUp(signUp), Resolve<ExitToPostOnboardingPageState>()];
    }

    /// <summary>
    /// The way forward is race, style, editor, birthday, with a detour from style through selfie
    /// and preview to the editor. Going back from race leaves the sign-up through the same exit as
    /// giving up while loading.
    /// </summary>
    private IScenarioState[] SetupSignUp(OnboardingLoadingState loading)
    {
        var race = Resolve<RaceSelectionState>();
        var style = Resolve<CharacterStyleSelectionState>();
        var selfie = Resolve<TakingSelfieState>();
        var preview = Resolve<AvatarPreviewState>();
        var editor = Resolve<OnboardingCharacterEditorState>();
        var birthday = Resolve<OnboardingBirthdayState>();
        var exit = Resolve<SignUpExitState>();
        loading.MoveNext = Resolve<StartCharacterCreationTransition>();
        loading.GiveUp = new EmptyTransition(exit);
        race.MoveBack = new EmptyTransition(exit);
        race.MoveNext = new EmptyTransition(style);
        style.MoveBack = new EmptyTransition(race);
        style.StyleSelectedTransition = new EmptyTransition(editor);
        style.SelfieSelectedTransition = new EmptyTransition(selfie);
        selfie.MoveBack = new EmptyTransition(style);
        selfie.OnSelfieCapturedTransition = new EmptyTransition(preview);
        preview.MoveBack = Resolve<AvatarPreviewToSelfieTakingTransition>();
        preview.MoveNext = new EmptyTransition(editor);
        // The editor can be entered from style or from preview, so its way back is a transition of
        // its own and not one fixed state.
        editor.MoveBack = Resolve<BackFromCharacterEditorTransition>();
        editor.MoveNext = new EmptyTransition(birthday);
        birthday.MoveBack = new EmptyTransition(editor);
        birthday.MoveNext = Resolve<FinishOnboardingTransition>();
        return [loading, race, style, selfie, preview, editor, birthday, exit];
    }
}
