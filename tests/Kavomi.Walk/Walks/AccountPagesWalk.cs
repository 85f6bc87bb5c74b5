/*
 * Opens pages directly by their arguments, with small callbacks in place of the flow that would
 * normally answer them. Each method builds such arguments, lets Open wait for the page, acts as
 * the user, and then checks what the callbacks have written into its local variables. The methods
 * share nothing but the user, and each opens its own page, whatever page the former one left
 * behind. Only TestTexts depends on more: the server setting made before the visit, which lists
 * sunny as an employee.
 */
using Modules.CharacterManagement;
using Modules.SignUp;
using Navigation.Args;
using Ravura.Authorization;
using UIManaging.Common.InputFields;
using UIManaging.Pages.OnBoardingPage;

namespace Kavomi.Walk;

/// <summary>
/// Opens the pages for new users that no flow leads to yet, and the settings as somebody sees them who builds the program.
/// </summary>
internal sealed class AccountPagesWalk : Walk
{
    protected override void Run()
    {
        SetServerSetting("Employees:0", "sunny");
        VisitAs("sunny", user =>
        {
            AskForText(user);
            AskForChoice(user);
            AskForName(user);
            AskForCredentials(user);
            FollowContacts(user);
            FollowStarCreators(user);
            ChooseTemplate(user);
            CelebrateCharacter(user);
            AskForDataCollection(user);
            TestTexts(user);
        });
    }

    /// <summary>
    /// Skips whatever would normally lead to the page, and takes the page to wait for from the
    /// arguments themselves.
    /// </summary>
    private static void Open(User user, PageArgs args)
    {
        user.Pages!.MoveNext(args);
        user.WaitForPage(args.TargetPage);
    }

    private static void AskForText(User user)
    {
        // Texts and the final "done" go into one list, so that a single comparison shows their
        // number and their order.
        var answers = new List<string>();
        Open(user, new OnBoardingTextInputPageArgs
        {
            TitleText = "Where can we reach you?",
            DescriptionText = "Only when something important happens.",
            RegistrationType = SpecializationType.Email,
            PlaceholderText = "name@mail.com",
            ValidationCheck = () =>
                Task.FromResult(new ValidationResult(answers.Last().Contains('@'), ErrorCode: "ERROR_USER_WITH_EMAIL_NOT_FOUND")),
            SetFinishedText = answers.Add,
            OnContinueButtonClick = () => answers.Add("done"),
        });
        user.Type("kim");
        user.Tap("Continue");
        user.WaitFor("We don't know this e-mail yet.");
        user.TakePicture("text");
        user.Type("@mail.com");
        user.Tap("Continue");
        Expect(answers is ["kim", "kim@mail.com", "done"], $"the answers, not {string.Join(", ", answers)}");
    }

    private static void AskForChoice(User user)
    {
        // Stands for no choice, as the options count from zero. InputCheckerFunction relies on
        // that.
        var chosen = -1;
        Open(user, new OnBoardingToggleSelectorPageArgs
        {
            TitleText = "What brings you here?",
            Options = ["Dancing", "Telling stories", "My friends"],
            SetValue = value => chosen = value,
            OnAllTogglesUnselectedAction = () => chosen = -1,
            InputCheckerFunction = () => chosen >= 0,
        });
        user.Tap("Dancing");
        user.Tap("My friends");
        user.TakePicture("choice");
        // "Dancing" has set 0 and "My friends" then sets 2, so the later choice has replaced the
        // earlier one.
        Expect(chosen == 2, $"the third answer, not {chosen}");
        // A second tap on the chosen option takes it back, which must reach
        // OnAllTogglesUnselectedAction.
        user.Tap("My friends");
        Expect(chosen == -1, "no answer");
    }

    private static void AskForName(User user)
    {
        Open(user, new OnBoardingUsernamePageArgs
        {
            TitleText = "What's your name?", RegistrationType = SpecializationType.UserName, InputType = InputType.Standard,
        });
        // The page starts with a name from the server, and the button can only be used once that
        // has arrived.
        user.WaitUntil(() => user.WaitFor<OnBoardingUsernamePage>().ContinueButton.Interactable, "a name by the server");
        user.TakePicture("name");
        user.Tap<UserNameSpecializedInputField>();
        user.Erase(25);
        user.Type("robin");
        user.WaitFor("Somebody already has this name.");
        user.TakePicture("name-taken");
        user.Tap<UsernameLabel>();
        user.Tap("Continue");
    }

    private static void AskForCredentials(User user)
    {
        ICredentials? given = null;
        // Asking for the login page instead would clear what was given, and the wait below would
        // then fail.
        var args = new SignUpArgs { ValidCredentialsProvided = credentials => given = credentials, MoveToSignInRequested = _ => given = null };
        Open(user, args);
        user.TakePicture("sign-up");
        user.Tap(Target.Named("ByEmail"));
        user.Type("robin@kavomi.example");
        user.Tap(Target.Named("ByPassword"));
        user.Type("lemon-tree-22");
        user.Tap("Save");
        user.WaitUntil(() => given is UsernameAndPasswordCredentials { Password: "lemon-tree-22" }, "the password");
        // The page is expected to have put its own handler here. The walk calls it as a flow would
        // whose next step has failed.
        args.MoveNextFailed!();
        user.WaitFor("That didn't work. Try again, or choose another way.");
        user.TakePicture("sign-up-failed");
    }

    private static void FollowContacts(User user)
    {
        var isDone = false;
        Open(user, new OnboardingContactsPageArgs(() => isDone = true));
        user.TakePicture("contacts-question");
        user.Tap("Allow");
        user.Tap("Allow");
        // All three contacts are chosen at first. After the two taps below, the button must count
        // one fewer.
        user.WaitFor("Follow 3");
        user.TakePicture("contacts");
        user.Tap("Mila");
        user.Tap(Target.Of<Toggle>().Inside(Target.Of<OnboardingContactsItem>()).At(0));
        user.Tap("Follow 2");
        user.WaitUntil(() => isDone, "the end of following");
    }

    private static void FollowStarCreators(User user)
    {
        var isDone = false;
        Open(user, new OnboardingStarCreatorsPageArgs { OnContinueButtonClick = () => isDone = true });
        user.WaitFor<FollowStarCreatorView>();
        user.Tap<FollowStarCreatorView>();
        user.TakePicture("star-creators");
        user.Tap("Continue");
        user.WaitUntil(() => isDone, "the end of following");
    }

    private static void ChooseTemplate(User user)
    {
        Open(user, new OnboardingTemplateSelectionArgs());
        user.WaitFor<CarouselTemplateItem>();
        user.Watch(2);
        user.TakePicture("templates");
    }

    private static void CelebrateCharacter(User user)
    {
        var (characters, isConfirmed) = (user.Get<CharacterManager>(), false);
        // Loads the character by its id, as the page wants more than the selection offers.
        var character = user.Await(characters.GetCharacterAsync(characters.SelectedCharacter!.Id));
        Open(user, new OnboardingCharacterResultArgs { Character = character!, OnConfirm = () => isConfirmed = true });
        // The callback only sets a flag and opens no other page, so the picture can still be taken
        // after the tap.
        user.Tap("Continue");
        user.TakePicture("character");
        Expect(isConfirmed, "that the character is confirmed");
    }

    private static void AskForDataCollection(User user)
    {
        // Null means that nobody has answered, which neither true nor false could tell. The first
        // check shows that merely opening the page gives no answer. The second accepts either
        // value, as long as the tap has given one.
        bool? answer = null;
        Open(user, new GeneralDataProtectionPageArgs { OnGeneralDataProtectionToggleChanged = isOn => answer = isOn });
        Expect(answer is null, "no answer before the first tap");
        user.Tap<Toggle>();
        Expect(answer is not null, "an answer");
        user.TakePicture("data-collection");
    }

    private static void TestTexts(User user)
    {
        Open(user, new AppSettingsPageArgs());
        // The entry bears the name of the current choice, so it is found as "Default" now and as
        // "Display keys" on the way back. With keys shown, the title reads SETTINGS_TITLE instead
        // of "Settings".
        user.Tap("Default");
        user.Tap("Display keys");
        user.WaitFor("SETTINGS_TITLE");
        user.TakePicture("settings-of-an-employee");
        user.Tap("Display keys");
        user.Tap("Default");
        user.WaitFor("Settings");
    }
}
