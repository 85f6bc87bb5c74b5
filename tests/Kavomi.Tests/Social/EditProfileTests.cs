/*
 * Drives the pages that edit a bio, its links and a user name in an opened program whose server
 * calls get scripted answers. The constructor scripts both bio calls: a text is refused, while
 * links are accepted and kept in _sent. A test that needs another answer registers it under the
 * same method name before its page asks, and the later registration counts. The tests then type
 * and tap as a user would, and wait for a text or a page before they check the outcome, since
 * answers and page changes take time.
 */
using Navigation.Args;
using Ravura.Authorization;
using Ravura.Authorization.Models;
using Ravura.Results;
using UIManaging.Localization;
using UIManaging.Pages.EditProfile;
using static Common.Constants.ProfileLinks;

namespace Kavomi.Tests.Social;

public sealed class EditProfileTests : IDisposable
{
    private readonly OpenedProgram _program = new();
    /// <summary>
    /// Stays null until a page sends links, so comparing it with the expected dictionary also fails
    /// when nothing was sent.
    /// </summary>
    private Dictionary<string, string>? _sent;

    public EditProfileTests() => _program.Backend
        .On(nameof(IRavura.UpdateUserBio), _ => Task.FromResult<Result>(new ErrorResult("400: This profile bio is inappropriate.")))
        .On(nameof(IRavura.UpdateUserBioLinks), args =>
        {
            // The fake hands over the bare arguments of the call, so this cast ties the test to
            // the order and the concrete type of the parameters.
            _sent = (Dictionary<string, string>)args[0]!;
            return Task.FromResult<Result>(new SuccessResult());
        });

    public void Dispose() => _program.Dispose();

    [Theory]
    [InlineData("https://tiktok.com/@ann", true)]
    [InlineData("http://www.tiktok.com/@ann and more", true)]
    [InlineData("https://tiktokxcom/@ann", false)]
    [InlineData("https://evil.example/tiktok.com/@ann", false)]
    [InlineData("https://tiktok.com/", false)]
    public void A_link_must_begin_with_a_page_of_its_service(string link, bool isValid) =>
        Assert.Equal(isValid, EditBioLinksPage.IsPageOf("tiktok.com", link));

    [Fact]
    public void A_refused_text_stays_and_the_user_learns_why()
    {
        // Typing adds to the text that the page was opened with, so the field holds "Hi you" when
        // Save is tapped.
        _program.Open(new EditBioPageArgs("Hi"));
        _program.Type(" you");

        _program.Tap("Save");

        _program.WaitForText("This text could hurt someone. Try other words.");
        Assert.True(_program.Shows("Hi you"));
    }

    [Fact]
    public void Changes_are_not_lost_by_accident()
    {
        _program.Open(new EditBioPageArgs("Hi"));
        _program.Type("!");

        _program.GoBack();
        _program.WaitForText("Leave without saving?");
        _program.Rest(0.5f);
        _program.Tap("Leave");

        _program.WaitForPage(PageId.OnBoardingPage);
    }

    [Fact]
    public void Nobody_is_asked_any_more_about_changes_that_are_saved()
    {
        // Open until the test sets it, which keeps the save under way while the user goes back.
        var answer = new TaskCompletionSource<Result>();
        _program.Backend.On(nameof(IRavura.UpdateUserBio), _ => answer.Task);
        _program.Open(new EditBioPageArgs("Hi"));
        _program.Type("!");

        _program.Tap("Save");
        _program.GoBack();
        _program.WaitForText("Leave without saving?");
        // Nobody taps "Leave" here: the success has to close the page and take the question away
        // with it.
        answer.SetResult(new SuccessResult());

        _program.WaitForPage(PageId.OnBoardingPage);
        _program.WaitUntil(() => !_program.Shows("Leave without saving?"));
    }

    [Fact]
    public void Whoever_takes_a_change_back_while_it_is_saved_can_save_that_too()
    {
        // Both saves share one answer: the first waits for it, the second finds it complete. The
        // first save turns stored into "Hi!", so the "Hi" at the end can only come from a second
        // one.
        var (answer, stored) = (new TaskCompletionSource<Result>(), "Hi");
        _program.Backend.On(nameof(IRavura.UpdateUserBio), args =>
        {
            stored = (string)args[0]!;
            return answer.Task;
        });
        _program.Open(new EditBioPageArgs("Hi"));
        _program.Type("!");

        _program.Tap("Save");
        // Set directly, because typing would add to "Hi!" instead of taking the change back.
        _program.Pages.CurrentPage!.GetComponentInChildren<InputField>()!.Text = "Hi";
        answer.SetResult(new SuccessResult());
        // Lets the page deal with the first answer before Save is tapped again.
        _program.Rest(0.1f);
        _program.Tap("Save");

        _program.WaitForPage(PageId.OnBoardingPage);
        Assert.Equal("Hi", stored);
    }

    [Fact]
    public void Links_are_saved_with_what_was_left_out()
    {
        _program.Open(new EditBioLinksPageArgs(new Dictionary<string, string> { [LINK_KEY_YOUTUBE] = "https://old.example/ann" }));
        _program.Select<EditBioLinksPage>();
        _program.Type("tiktok.com/@ann");

        _program.Tap("Save");

        _program.WaitForPage(PageId.OnBoardingPage);
        Assert.Equal(new() { [LINK_KEY_TIKTOK] = "https://tiktok.com/@ann", [LINK_KEY_INSTAGRAM] = "", [LINK_KEY_YOUTUBE] = "https://old.example/ann" }, _sent);
    }

    [Fact]
    public void A_taken_name_is_answered_with_free_ones()
    {
        AnswerNames(taken: "ann");
        _program.Backend
            .On(nameof(IRavura.GetSuggestedNicknames),
            _ => Task.FromResult(Result<string[]>.Success(["ann.dances", "annable", "ann", "annika", "anna"])));
        string? chosen = null;
        _program.Open(new EditUsernamePageArgs("") { UpdateRequested = name => chosen = name });
        _program.Select<EditUsernamePage>();
        _program.Type("ann");

        _program.WaitForText("annika");
        // AnswerNames refuses just "ann", so the suggestion passes the check and Save can hand it
        // to UpdateRequested.
        _program.Tap("annika");
        _program.Tap("Save");

        Assert.Equal("annika", chosen);
    }

    [Fact]
    public void No_name_is_saved_before_the_server_has_agreed()
    {
        AnswerNames(taken: "ann");
        _program.Open(new EditUsernamePageArgs("") { UpdateRequested = name => Assert.Fail($"{name} was taken") });
        _program.Select<EditUsernamePage>();
        _program.Type("bo");

        // Tapped right after typing, before the check is through. The server would accept "bo", so
        // it is the early save alone that must not reach the callback, which fails the test.
        _program.Tap("Save");
        _program.Rest(0.3f);
    }

    [Fact]
    public void A_name_that_could_not_be_checked_is_checked_again()
    {
        // The scripted answer reads isLost at the time of each call, so changing the variable
        // later changes the answer without a new registration.
        var (isLost, chosen) = (true, "");
        _program.Backend.On(nameof(IRavura.ValidateRegistrationCredentials), _ => Task.FromResult(
            isLost ? new CredentialValidationResult("time-out") : new CredentialValidationResult(new ValidationResponse { IsValid = true })));
        _program.Open(new EditUsernamePageArgs("") { UpdateRequested = name => chosen = name });
        _program.Select<EditUsernamePage>();
        _program.Type("bo");
        var problem = _program.Get<OnBoardingLocalization>().ConnectionFailed;

        _program.WaitForText(problem);
        isLost = false;
        // Nothing is typed in between, so the message can go only if the page repeats the check by
        // itself.
        _program.WaitUntil(() => !_program.Shows(problem));
        _program.Tap("Save");

        Assert.Equal("bo", chosen);
    }

    /// <summary>
    /// Refuses exactly one name and accepts any other. The comparison is case-sensitive: with "ann"
    /// taken, "Ann" is free.
    /// </summary>
    private void AnswerNames(string taken) => _program.Backend.On(nameof(IRavura.ValidateRegistrationCredentials), args =>
    {
        var isTaken = ((ValidationModel)args[0]!).UserName == taken;
        return Task.FromResult(new CredentialValidationResult(new ValidationResponse
        {
            IsValid = !isTaken,
            UserRegistrationErrors = new UserRegistrationErrors { UsernameTaken = isTaken },
        }));
    });
}
