/*
 * Leads a new user from an account without data to a saved main character. The loading state
 * creates the account if needed, saves the progress and fetches data, then runs a transition
 * onward. StartCharacterCreationTransition either resumes at the state kept in the context or
 * picks the first step by how many universes are open. The editor state opens the character editor
 * and writes its results back. The shared OnboardingContext carries race, style, unsaved look and
 * character between them, and OnboardingProgress keeps it for a later start.
 */
using Extensions;
using Filtering;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.SignUp;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.CharacterCreation;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace Modules.UserScenarios.Implementation.Onboarding;

/// <summary>
/// Signs the new user in to an account of which nothing is known yet, and fetches the catalogue. Who has such an account from an
/// earlier start of the program keeps it.
/// </summary>
public sealed class OnboardingLoadingState(
    PageManager pageManager,
    ISignUpService signUpService,
    IDataFetcher dataFetcher,
    OnboardingProgress progress,
    PopupManager popupManager,
    SnackBarHelper snackBarHelper,
    OnBoardingLocalization texts) : StateBase<OnboardingContext>, IResolvable
{
    public ITransition MoveNext { get; set; } = null!;

    public ITransition GiveUp { get; set; } = null!;

    public override ScenarioState Type => ScenarioState.OnboardingLoadingState;

    public override ITransition[] Transitions => [MoveNext, GiveUp];

    public override async void Run()
    {
        // With saved progress the account exists already, so a plain success stands in for
        // creating one.
        var account = progress.Exists ? new SuccessResult() : await CreateAccount();
        // Neither moves on nor gives up: after a cancelled request there is nothing to tell the
        // user.
        if (account.IsRequestCanceled) return;

        if (account.IsSuccess)
        {
            // Saved as soon as the account exists, so that a later run finds it through
            // progress.Exists and doesn't create a second one.
            progress.Save(Context);
            // OnDataFetched continues from here once the loading page has fetched its data.
            pageManager.MoveNext(new LoadingPageArgs { OnDataFetchedAction = OnDataFetched });
            return;
        }

        await TellAndGiveUp();
    }

    /// <summary>The page is covered meanwhile: another tap there would begin a login.</summary>
    private Task<Result> CreateAccount() =>
        popupManager.ShowLoadingWhile(Terms.Current.Get("CREATING_ACCOUNT"), signUpService.CreateTemporaryAccount);

    private async void OnDataFetched()
    {
        await dataFetcher.FetchLocalization();
        // An IOException can come out of the transition, for instance when FindSavedCharacter
        // can't load the character. It ends like a failed account creation, but the saved progress
        // remains.
        try
        {
            await MoveNext.Run();
        }
        catch (IOException exception)
        {
            Log.Warning(exception.Message);
            await TellAndGiveUp();
        }
    }

    /// <summary>Another tap on "Sign up" goes on from here.</summary>
    private Task TellAndGiveUp()
    {
        snackBarHelper.ShowFailSnackBar(texts.ConnectionFailed);
        return GiveUp.Run();
    }
}

/// <summary>Where only one universe takes new characters, nobody is asked for a race.</summary>
public sealed class StartCharacterCreationTransition(IMetadataProvider metadataProvider, CharacterManager characterManager)
    : TransitionBase<OnboardingContext>, IResolvable
{
    /// <summary>
    /// A fresh start has the loading state as its current state; any other value was kept from an
    /// earlier run and is where the user goes on.
    /// </summary>
    private bool IsResumed => Context.CurrentState != ScenarioState.OnboardingLoadingState;

    public override ScenarioState To
    {
        // For a fresh start this relies on Context.Race, so UpdateContext must have run before the
        // target is read. A known race skips the race selection.
        get
        {
            if (IsResumed) return Context.CurrentState;
            return Context.Race is null ? ScenarioState.RaceSelection : ScenarioState.CombinedStyleSelection;
        }
    }

    protected override async Task UpdateContext()
    {
        if (IsResumed)
        {
            // Only an editor left with a character still marked as new can have an unnoticed save
            // behind it; other resumed states keep their context as it is.
            if (Context is { CurrentState: ScenarioState.OnboardingCharacterEditor, IsNewCharacter: true }) await FindSavedCharacter();
            return;
        }

        var startPack = metadataProvider.MetadataStartPack!;
        // A universe counts as open if at least one of its races takes new characters. With one
        // open universe out of three, its first race is set and style selection follows; with two
        // open, or none, Race is null and the user is asked.
        var open = startPack.Universes.Where(universe => universe.Races.Any(race => race.Settings.CanCreateCharacters)).ToArray();
        Context.Race = open is [var only] ? startPack.GetRace(only.Races.First().RaceId) : null;
    }

    /// <summary>The program may have ended before it heard that the character was saved. Saving it again must not make another one.</summary>
    private async Task FindSavedCharacter()
    {
        // A character that was not there when the editor opened must be the one saved since. With
        // former ids 7 and 8 and characters 7, 8 and 9 now, 9 is found. Without a list or a new
        // id, the character stays marked as new.
        var saved = characterManager.UserCharacters?.FirstOrDefault(character => !Context.FormerCharacters.Contains(character.Id));
        if (saved is null) return;

        Context.Character = await characterManager.GetCharacterAsync(saved.Id)
            ?? throw new IOException("The character that was saved could not be loaded.");
        // Changed only after loading has succeeded, so a failure above leaves the context ready
        // for another attempt.
        Context.IsNewCharacter = false;
    }
}

/// <summary>
/// Opens the character editor for the chosen gender and style, and takes over what the user makes
/// there. Run needs a context filled by the earlier steps; MoveNext and MoveBack must be set before
/// the editor calls back.
/// </summary>
public sealed class OnboardingCharacterEditorState(
    PageManagerHelper pageManagerHelper,
    CharacterManager characterManager,
    UsersManager usersManager,
    LocalUserDataHolder localUser,
    IMetadataProvider metadataProvider,
    OnboardingProgress progress) : StateBase<OnboardingContext>, IResolvable
{
    private const long BODY_CATEGORY_TYPE_ID = 1;

    public ITransition MoveNext { get; set; } = null!;

    public ITransition MoveBack { get; set; } = null!;

    public override ScenarioState Type => ScenarioState.OnboardingCharacterEditor;

    public override ITransition[] Transitions => [MoveNext, MoveBack];

    public override void Run()
    {
        // Noted before the editor can save anything, as FindSavedCharacter compares against these
        // ids. A missing list counts as empty.
        Context.FormerCharacters = [.. (characterManager.UserCharacters ?? []).Select(character => character.Id)];
        // The unsaved look is passed on only if it was made for the style now chosen: a look kept
        // for style 3 is left out when the user comes back with style 5.
        pageManagerHelper.MoveToUmaEditor(new UmaEditorArgs
        {
            IsNewCharacter = Context.IsNewCharacter,
            Gender = Context.Gender,
            Style = Context.Style,
            Character = Context.Character,
            UnsavedLook = Context.UnsavedLookStyleId == Context.Style?.Id ? Context.UnsavedLook : null,
            LookChanged = KeepLook,
            DefaultFilteringSetting = new FilteringSetting { Sorting = AssetSorting.NewestFirst, AssetPriceFilter = AssetPriceFilter.Free },
            CategoryTypeId = BODY_CATEGORY_TYPE_ID,
            ConfirmActionType = CharacterEditorConfirmActionType.Onboarding,
            ShowHintsOnDisplay = false,
            EnableStoreButton = false,
            ConfirmAction = OnMoveNext,
            BackButtonAction = OnMoveBack,
            LoadingCancellationRequested = async () => await MoveBack.Run(),
        });
    }

    /// <summary>Who comes back from the next page goes on with this character.</summary>
    private async void OnMoveNext(CharacterEditorOutput output)
    {
        (Context.Character, Context.IsNewCharacter, Context.UnsavedLook) = (output.Character, false, null);
        // Comes before the transition, so that the next state already finds the new main
        // character. The editor must hand over a character here; null would throw.
        MakeMain(output.Character!.ToCharacterInfo());
        await MoveNext.Run();
    }

    private async void OnMoveBack()
    {
        // Going back by choice discards the look, while cancelling the loading keeps it.
        Context.UnsavedLook = null;
        await MoveBack.Run();
    }

    /// <summary>
    /// Called by the editor when the look changes. The style's id is stored with it, so that Run
    /// can tell whether the look still fits.
    /// </summary>
    private void KeepLook(CharacterLook? look)
    {
        (Context.UnsavedLook, Context.UnsavedLookStyleId) = (look, Context.Style?.Id);
        // Saved at each change, so that the look can outlast an end of the program.
        progress.Save(Context);
    }

    /// <summary>The user may have gone back and begun anew; the last one counts.</summary>
    private void MakeMain(CharacterInfo character)
    {
        // The main character is set for a universe, which is found through the character's gender.
        // The start pack must be loaded and must know that gender.
        var universe = metadataProvider.MetadataStartPack!.GetUniverseByGenderId(character.GenderId)!;
        characterManager.SelectCharacter(character);
        localUser.SetMainCharacter(character);
        // The local user is updated first and the server after it; the outcome of the server call
        // is not looked at here.
        usersManager.UpdateMainCharacterIdForLocalUserOnServer(character.Id, universe.Id);
    }
}
