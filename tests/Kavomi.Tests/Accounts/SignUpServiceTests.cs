/*
 * Checks signing up, from suggested names and the rules for credentials to saving the account and
 * resuming after an interruption. xUnit makes a new instance of the class for each test, so the
 * opened program and its scripted backend are shared by the steps of one test and not between
 * tests. Answers are scripted before the step that asks for them. The tests about resuming also
 * load a catalogue first and let the user's characters come from the startup assets.
 */
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.SignUp;
using Modules.UserScenarios.Common;
using Modules.UserScenarios.Implementation.Onboarding;
using Navigation.Args;
using Ravura.Authorization;
using Ravura.Authorization.Models;
using Ravura.ClientServer.StartPack;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Results;
using UIManaging.Common.InputFields;
using UIManaging.Localization;
using UIManaging.Pages.OnBoardingPage;

namespace Kavomi.Tests.Accounts;

public sealed class SignUpServiceTests : IDisposable
{
    private readonly OpenedProgram _program = new();
    private readonly ISignUpService _signUp;

    public SignUpServiceTests() => _signUp = _program.Get<ISignUpService>();

    public void Dispose() => _program.Dispose();

    [Fact]
    public async Task Names_come_from_the_end_of_the_servers_list_until_it_is_used_up()
    {
        _program.Backend.On(nameof(IRavura.GetSuggestedNicknames),
            _ => Task.FromResult(Result<string[]>.Success(["a", "b", "c", "d", "e"])));

        var names = await _signUp.GetUsernameSuggestionList(6);

        // Six names are wanted and the server sends five. They are taken as e, d, c, b, a; then
        // the list is empty, a second request brings the same five, and e comes again. Hence two
        // calls.
        Assert.Equal(["e", "d", "c", "b", "a", "e"], names);
        Assert.Equal(2, _program.Backend.Calls.Count(call => call == nameof(IRavura.GetSuggestedNicknames)));
    }

    [Fact]
    public void A_name_that_the_server_suggests_late_does_not_replace_the_typed_one()
    {
        // Holds the server's answer back until the test has typed a name, which fixes the order of
        // the two events.
        var suggestions = new TaskCompletionSource<Result<string[]>>();
        _program.Backend.On(nameof(IRavura.GetSuggestedNicknames), _ => suggestions.Task);
        string? name = null;
        _program.Open(new OnBoardingUsernamePageArgs
        {
            RegistrationType = SpecializationType.UserName, OnInputChanged = text => name = text,
        });
        _program.Type("ann");

        suggestions.SetResult(Result<string[]>.Success(["sunny"]));
        // Gives the page time to act on the late answer. Without it the check could pass before
        // the suggestion had any chance to replace the typed name.
        _program.Rest(0.2f);

        Assert.Equal("ann", name);
    }

    /// <summary>
    /// The account owns character 7 in both rows. If 7 is not among the former characters, it was
    /// made in the interrupted run, so it is taken up and nothing new is made. If 7 was there
    /// before, the user still has his new one to make and Character stays null.
    /// </summary>
    [Theory]
    [InlineData(new long[0], false)]
    [InlineData(new[] { 7L }, true)]
    public void A_character_that_was_saved_when_the_program_ended_is_not_made_again(long[] former, bool isNew)
    {
        _program.LoadCatalogue(new MetadataStartPack());
        var characters = _program.Get<CharacterManager>();
        var assets = new DefaultUserAssets { UserCharacters = [new CharacterInfo { Id = 7 }] };
        _program.Backend
            .On(nameof(IRavura.GetUserStartupAssetsDataAsync), _ => Task.FromResult(StartPackResult<DefaultUserAssets>.Success(assets)))
            .On(nameof(IRavura.GetCharacter), _ => Task.FromResult(Result<CharacterFullInfo>.Success(new CharacterFullInfo { Id = 7 })));
        _program.Get<IDataFetcher>().RefreshUserAssets();
        // RefreshUserAssets is not awaited, so the test waits until the list holds exactly one
        // character. Resuming earlier would find none to take up.
        _program.WaitUntil(() => characters.UserCharacters is [_]);
        var context = new OnboardingContext
        {
            CurrentState = ScenarioState.OnboardingCharacterEditor, IsNewCharacter = true, FormerCharacters = former,
        };
        var resumption = _program.Get<StartCharacterCreationTransition>();
        resumption.SetContext(context);

        var run = resumption.Run();
        _program.WaitUntil(() => run.IsCompleted);

        Assert.Equal((isNew, isNew ? null : 7L), (context.IsNewCharacter, context.Character?.Id));
    }

    [Fact]
    public void Who_resumes_while_his_saved_character_does_not_load_is_told_and_makes_no_second_one()
    {
        _program.LoadCatalogue(new MetadataStartPack());
        _program.Backend
            .OnGet(nameof(IRavura.IsLoggedIn), () => true)
            .On(nameof(IRavura.SaveSignUpToken), _ => null)
            .On(nameof(IRavura.DeleteTempFiles), _ => null)
            .On(nameof(IRavura.HasCached), _ => false)
            .On(nameof(IRavura.GetUserStartupAssetsDataAsync), _ => Task.FromResult(StartPackResult<DefaultUserAssets>.Success(
                new DefaultUserAssets { UserCharacters = [new CharacterInfo { Id = 7 }] })))
            .On(nameof(IRavura.GetCurrentSeason), _ => Task.FromResult(Result<CurrentSeason>.Success(new CurrentSeason())))
            .On(nameof(IRavura.FetchStartPackAssets), _ => Task.CompletedTask)
            .On(nameof(IRavura.GetCharacter), _ => Task.FromResult(Result<CharacterFullInfo>.Error("no answer")));
        _program.Get<IDataFetcher>().ResetData();
        // The progress goes to disk and ExecuteOnboarding is given no argument, so the scenario
        // has to find the interrupted run by itself.
        _program.Get<OnboardingProgress>().Save(
            new OnboardingContext { CurrentState = ScenarioState.OnboardingCharacterEditor, IsNewCharacter = true });

        _program.Get<IScenarioManager>().ExecuteOnboarding();

        _program.WaitForText("We can't reach Kavomi right now. Try again in a moment.");
        _program.WaitForPage(PageId.OnBoardingPage);
        // The stored progress must survive the failure, so that a later attempt can resume at the
        // same point.
        Assert.True(_program.Get<OnboardingProgress>().Load()!.IsNewCharacter);
    }

    [Fact]
    public async Task A_name_is_told_which_rules_it_breaks()
    {
        _program.Backend.On(nameof(IRavura.ValidateRegistrationCredentials),
            args => Task.FromResult(new CredentialValidationResult(new ValidationResponse
        {
            ValidationError = $"{((ValidationModel)args[0]!).UserName} is taken",
            UserRegistrationErrors = new UserRegistrationErrors { UsernameTaken = true },
        })));
        _signUp.SetUserName("sunny");

        var result = await _signUp.ValidateUsername();

        Assert.Equal((false, "sunny is taken"), (result.IsValid, result.ReasonPhrase));
        // The rules come as pairs of a requirement and a flag. Those with true are the broken
        // ones, and here that is the taken name alone.
        Assert.Equal([RequirementType.UsernameTaken], result.RequirementFailed.Where(rule => rule.Value).Select(rule => rule.Key));
    }

    [Fact]
    public async Task A_lost_connection_is_not_taken_for_a_used_address()
    {
        _program.Backend.On(nameof(IRavura.ValidateRegistrationCredentials),
            _ => Task.FromResult(new CredentialValidationResult("time-out")));

        var result = await _signUp.ValidateEmail(new EmailCredentials { Email = "sunny@mail.com" });

        Assert.Equal((false, _program.Get<OnBoardingLocalization>().ConnectionFailed), (result.IsValid, result.ReasonPhrase));
    }

    [Fact]
    public async Task Short_passwords_are_refused_without_asking_the_server()
    {
        // Seven characters, one short of the limit. No answer to ValidatePasswordStrength is
        // scripted, and the refusal is expected all the same.
        var result = await _signUp.ValidatePassword("1234567", "sunny");

        Assert.Equal((false, "Use at least 8 characters"), (result.IsValid, result.ReasonPhrase));
    }

    [Fact]
    public async Task A_refused_password_is_explained_in_the_programs_own_words()
    {
        _program.Backend.On(nameof(IRavura.ValidatePasswordStrength), _ => Task.FromResult(
            Result<ValidatePasswordStrengthResult>.Success(new() { Error = "weak", ErrorCode = "ERROR_PASSWORD_TOO_SIMPLE" })));

        var result = await _signUp.ValidatePassword("password", "sunny");

        Assert.Equal((false, "This password is easy to guess. Make it longer."), (result.IsValid, result.ReasonPhrase));
    }

    [Fact]
    public async Task The_account_gets_the_end_of_the_birth_month_and_a_country_even_when_the_server_knows_none()
    {
        UpdateUserModel? saved = null;
        _program.Backend.On(nameof(IRavura.UpdateUserInfo), args =>
        {
            saved = (UpdateUserModel)args[0]!;
            return Task.FromResult<Result>(new SuccessResult());
        });

        _signUp.SetBirthdayAndCalculateAge(2, 2008);
        await _signUp.SaveUserInfo();

        // A month and a year are all the user gives, so the day becomes the last of the month: 29
        // for February of the leap year 2008. No country answer is scripted, yet a code of two
        // letters must be sent.
        Assert.Equal((new DateTime(2008, 2, 29), 2, "eng"), (saved!.BirthDate, saved.Country!.Length, saved.DefaultLanguage));
        // A birthday in the future gives the age 0, not a negative number.
        Assert.Equal(0, _signUp.SetBirthdayAndCalculateAge(12, DateTime.UtcNow.Year + 1));
    }

    [Fact]
    public void Nobody_goes_back_while_his_birthday_is_being_saved()
    {
        var backs = 0;
        _program.Backend.On(nameof(IRavura.GetCountryInfoAsync),
            _ => Task.FromResult(Result<CountryInfo>.Success(new CountryInfo { Iso2Code = "GB", AgeOfConsent = 13 })));
        var args = new OnBoardingScrollSelectorPageArgs { RequestMoveNext = (_, _) => { }, RequestMoveBack = () => backs++ };
        _program.Open(args);

        // RequestMoveNext does nothing here, so the page stays in the state of saving after the
        // tap, and going back must be ignored.
        _program.Tap("Continue");
        _program.GoBack();
        Assert.Equal(0, backs);

        // The test never sets MoveNextFailed. The page puts it into the arguments, and calling it
        // ends the saving and opens the way back again.
        args.MoveNextFailed!();
        _program.GoBack();
        Assert.Equal(1, backs);
    }

    [Fact]
    public async Task Who_is_registered_gets_on_when_the_season_does_not_load()
    {
        _program.Backend
            .On(nameof(IRavura.UpdateUserInfo), _ => Task.FromResult<Result>(new SuccessResult()))
            .On(nameof(IRavura.SaveToken), _ => null)
            .On(nameof(IRavura.GetCurrentSeason), _ => Task.FromResult(Result<CurrentSeason>.Error("")));

        await _program.Get<FinishOnboardingTransition>().Run();

        // Run must not throw on the season's error, and the token must be stored nevertheless, or
        // the registered user would not get on.
        Assert.Contains(nameof(IRavura.SaveToken), _program.Backend.Calls);
    }
}
