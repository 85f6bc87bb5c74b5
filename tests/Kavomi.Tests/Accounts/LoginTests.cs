/*
 * Plays the login through the running program's own screens: a test taps and types, the backend
 * answers with scripted results, and the asserts look at shown texts, the current page and the
 * names recorded in Backend.Calls. The constructor scripts a default for three operations, and a
 * test calls On again for an operation to put its own answer in place before the step that needs
 * it. Answers come through Soon when timing doesn't matter, and through a TaskCompletionSource
 * when a test must act while a request is still open. The private helpers build on each other:
 * OpenCodePage runs LogInByEmail, which runs OpenLogin, so they expect the onboarding page to be
 * in front.
 */
using Common.ApplicationCore;
using Engine.Device;
using Models;
using Modules.SignUp;
using Modules.TempSaves.Manager;
using Navigation.Args;
using Ravura.Authorization;
using Ravura.Authorization.Models;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Common.InputFields;
using UIManaging.Pages.AccountVerification;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.OnBoardingPage;
using UIManaging.PopupSystem;

namespace Kavomi.Tests.Accounts;

public sealed class LoginTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so pages, scripted answers and
    /// recorded calls don't carry over from one case to the next.
    /// </summary>
    private readonly OpenedProgram _program = new();

    public LoginTests()
    {
        // By default credentials are valid and a code is sent, but LogInAsync refuses. That
        // refusal is what the tests see as a wrong code or as a name and password that don't go
        // together, so a test that needs a successful login must script it.
        _program.Backend
            .On(nameof(IRavura.ValidateLoginCredentials),
            _ => Soon(new CredentialValidationResult(new ValidationResponse { IsValid = true })))
            .On(nameof(IRavura.RequestEmailVerificationCode), _ => Soon<Result>(new SuccessResult()))
            .On(nameof(IRavura.LogInAsync), _ => Soon(new LoginResult("AuthenticatePassword")));
        // The helpers start by tapping "Log in", so a test body may begin only once this page is
        // there.
        _program.WaitForPage(PageId.OnBoardingPage);
    }

    public void Dispose() => _program.Dispose();

    /// <summary>
    /// A refused code must not stay in the field as the start of the next one. Otherwise the five
    /// digits typed after the refusal would already make up a full code, and Continue would show
    /// too early.
    /// </summary>
    [Fact]
    public void A_refused_code_makes_room_for_a_whole_new_one_which_can_be_asked_for()
    {
        OpenCodePage();
        Assert.True(_program.Shows("New code in 60 s"));
        Assert.False(_program.Shows("Continue"));

        _program.Type("123456");
        _program.Tap("Continue");
        _program.WaitForText("This code isn't right. Check it, or ask for a new one.");
        Assert.False(_program.Shows("Continue"));

        _program.Rest(0.1f);
        _program.Type("65432");
        Assert.False(_program.Shows("Continue"));

        // The sixth digit completes 654321, and only now is Continue offered.
        _program.Type("1");
        Assert.True(_program.Shows("Continue"));

        // Leaves five digits, so an unfinished code stands in the field while the countdown goes
        // on.
        _program.Erase(1);
        _program.Rest(30);
        Assert.True(_program.Shows("New code in 30 s"));

        // 30 and 31 seconds together are 61, just past the 60 of the countdown, so the button
        // takes the place of the remaining time.
        _program.Rest(31);
        _program.Tap("Send a new code");
        Assert.True(_program.Shows("New code in 60 s"));
        // One request came from opening the code page, the other from the tap. The refused code
        // itself asks for none.
        Assert.Equal(2, _program.Backend.Calls.Count(call => call == nameof(IRavura.RequestEmailVerificationCode)));
    }

    /// <summary>
    /// The refusal belongs to 123456, but by the time it arrives the field holds 123457. It must
    /// not empty the field, so Continue has to be there for the corrected code.
    /// </summary>
    [Fact]
    public void Who_corrects_his_code_while_it_is_checked_can_go_on_with_the_right_one()
    {
        var answer = new TaskCompletionSource<LoginResult>();
        _program.Backend.On(nameof(IRavura.LogInAsync), _ => answer.Task);
        OpenCodePage();
        _program.Type("123456");
        _program.Tap("Continue");
        _program.Rest(0.1f);

        // The field is selected again so that the erasing and typing reach it while the check is
        // still open.
        World.Current.Scenes.FindComponent<VerificationCodePage>()!.GetComponentInChildren<SpecializedInputFieldBase>()!.Select();
        _program.Erase(1);
        _program.Type("7");
        answer.SetResult(new LoginResult("AuthenticatePassword"));
        _program.Rest(0.5f);

        Assert.True(_program.Shows("Continue"));
    }

    [Fact]
    public void The_code_goes_to_the_address_that_was_handed_in_whatever_is_typed_meanwhile()
    {
        var (validation, address) = (new TaskCompletionSource<CredentialValidationResult>(), "");
        _program.Backend.On(nameof(IRavura.ValidateLoginCredentials), _ => validation.Task)
            .On(nameof(IRavura.RequestEmailVerificationCode), args =>
            {
                address = (string)args[0]!;
                return Soon<Result>(new SuccessResult());
            });
        LogInByEmail();

        _program.Select<LoginPopup>();
        _program.Type("m");
        validation.SetResult(new CredentialValidationResult(new ValidationResponse { IsValid = true }));

        _program.WaitForPage(PageId.VerificationPage);
        Assert.Equal("sunny@mail.com", address);
    }

    /// <summary>
    /// Going back must open the login popup again on the onboarding page, not just show the bare
    /// page, so that another way to log in is at hand.
    /// </summary>
    [Fact]
    public void Who_goes_back_from_the_code_can_log_in_another_way()
    {
        OpenCodePage();
        _program.Rest(0.2f);

        _program.GoBack();

        _program.WaitForPage(PageId.OnBoardingPage);
        _program.WaitForText("Welcome back");
    }

    /// <summary>
    /// Covers two ways the compatibility check can stop a login: the server answers that this
    /// version doesn't fit, or it gives no answer. Both must close the popup and end before
    /// LogInAsync is called.
    /// </summary>
    [Theory]
    [InlineData(true, PageId.UpdateAppPage)]
    [InlineData(false, PageId.NoConnectionPage)]
    public void A_login_that_no_server_takes_leads_to_the_page_that_says_why(bool isServerUp, PageId page)
    {
        OpenLogin();
        // The constructor with a bool stands for an answer, here false for not compatible; the one
        // with only a text stands for a failed request.
        var compatibility = isServerUp
            ? new EnvironmentCompatibilityResult(QMEnvironment.Production, false, null)
            : new EnvironmentCompatibilityResult(QMEnvironment.Production, "no answer");
        _program.Backend.On(nameof(IRavura.GetEnvironmentCompatibilityData), _ => Task.FromResult(compatibility));

        _program.Enter("sunny");
        _program.Enter("some password");

        _program.WaitForPage(page);
        Assert.False(_program.Shows("Welcome back"));
        Assert.DoesNotContain(nameof(IRavura.LogInAsync), _program.Backend.Calls);
    }

    /// <summary>
    /// The first login waits in the compatibility check when new credentials replace its own. Its
    /// failed check would otherwise open NoConnectionPage, as the test above shows, so staying on
    /// the onboarding page proves that the late result is dropped.
    /// </summary>
    [Fact]
    public void A_login_that_another_one_has_overtaken_leads_nowhere()
    {
        var answer = new TaskCompletionSource<EnvironmentCompatibilityResult>();
        _program.Backend.On(nameof(IRavura.GetEnvironmentCompatibilityData), _ => answer.Task);
        var service = _program.Get<ISignInService>();
        service.SetCredentials(new PhoneNumberCredentials());
        var late = service.LoginUser();

        service.SetCredentials(new EmailCredentials());
        answer.SetResult(new EnvironmentCompatibilityResult(QMEnvironment.Production, "no answer"));
        // The overtaken login must still finish, or whoever awaits it would hang. The rest that
        // follows leaves time for a wrong page change to appear before the asserts.
        _program.WaitUntil(() => late.IsCompleted);
        _program.Rest(0.5f);

        Assert.DoesNotContain(nameof(IRavura.LogInAsync), _program.Backend.Calls);
        Assert.True(_program.Pages.IsCurrentPage(PageId.OnBoardingPage));
    }

    /// <summary>
    /// Each double tap may start its action once. The short rests after the taps give a second
    /// request time to be recorded, so that the counts would show it.
    /// </summary>
    [Fact]
    public void Hasty_taps_do_everything_once()
    {
        _program.Tap("Log in", times: 2);
        _program.Rest(0.5f);
        _program.Enter("sunny");
        // Type leaves the text unsent, unlike Enter, so the double tap on Continue is what submits
        // it.
        _program.Type("some password");
        _program.Tap("Continue", times: 2);
        _program.WaitForText("That name and password don't go together. Have another look.");
        Assert.Single(_program.Backend.Calls, nameof(IRavura.LogInAsync));

        _program.Tap("E-mail");
        _program.Rest(0.1f);
        _program.Type("sunny@mail.com");
        _program.Tap("Continue", times: 2);
        _program.WaitForPage(PageId.VerificationPage);
        _program.Rest(0.5f);
        Assert.Single(_program.Backend.Calls, nameof(IRavura.RequestEmailVerificationCode));

        _program.Type("123456");
        _program.Tap("Continue", times: 2);
        _program.Rest(0.5f);
        // One call is the login by password, the other the check of the code; a doubled tap on the
        // code page would make it three.
        Assert.Equal(2, _program.Backend.Calls.Count(call => call == nameof(IRavura.LogInAsync)));
    }

    /// <summary>
    /// Each case lets one operation hang, closes the popup meanwhile and then lets the answer come.
    /// Wherever the login stood, the result must be the same: onboarding page, nobody signed in,
    /// local work kept.
    /// </summary>
    [Theory]
    [InlineData(nameof(IRavura.ValidateLoginCredentials))]
    [InlineData(nameof(IRavura.GetEnvironmentCompatibilityData))]
    [InlineData(nameof(IRavura.LogInAsync))]
    [InlineData(nameof(IRavura.GetMyProfile))]
    public void A_login_can_be_closed_while_the_server_is_silent_and_changes_nothing_any_more(string silentAt)
    {
        // An unfinished level serves as a marker: if the abandoned login cleared or replaced local
        // data, Find would return null at the end.
        var unfinished = _program.Get<UnfinishedVideos>();
        unfinished.Keep(new Level { Id = -3 });
        // isSignedIn plays the server's session. The client's IsLoggedIn and Profile are read from
        // it, so they change at the moment a login or logout takes effect.
        var (isAnswering, isSignedIn) = (new TaskCompletionSource(), false);
        _program.Backend
            .OnGet(nameof(IRavura.IsLoggedIn), () => isSignedIn)
            .OnGet(nameof(IRavura.Profile), () => isSignedIn ? SignedInUser.Create(id: 7) : null)
            .On(nameof(IRavura.ValidateLoginCredentials), _ => Answer(nameof(IRavura.ValidateLoginCredentials), isInTime =>
                isInTime
                    ? new CredentialValidationResult(new ValidationResponse { IsValid = true })
                    : new CredentialValidationResult("no answer")))
            .On(nameof(IRavura.GetEnvironmentCompatibilityData), _ => Answer(nameof(IRavura.GetEnvironmentCompatibilityData), isInTime =>
                isInTime
                    ? new EnvironmentCompatibilityResult(QMEnvironment.Production, true, null)
                    : new EnvironmentCompatibilityResult(QMEnvironment.Production, "no answer")))
            .On(nameof(IRavura.LogInAsync), args => Answer(nameof(IRavura.LogInAsync), _ =>
            {
                // Runs after the wait in Answer, so it sees whether the token was cancelled in the
                // meantime. If LogInAsync is the silent operation, closing the popup has to cancel
                // the token, or the session would open here.
                isSignedIn = !IsGivenUp(args);
                return isSignedIn ? new LoginResult() : new LoginResult("");
            }))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Soon(new ProfileResult<MyProfile>(new MyProfile())))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Soon(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.GetMyProfile), _ =>
                Answer(nameof(IRavura.GetMyProfile), _ => new ProfileResult<Profile>(new Profile())))
            .On(nameof(IRavura.LogOut), _ =>
            {
                // Matters when GetMyProfile is silent: the session is already open by then, and
                // the final assert holds only if giving up also logs out.
                isSignedIn = false;
                return new LogOutResult();
            });
        LogInByName();
        // Closing must fall into the open request, so the test first waits until that call is
        // recorded.
        _program.WaitUntil(() => _program.Backend.Calls.Contains(silentAt));
        _program.Rest(0.2f);

        Close();
        _program.Rest(1);
        // The popup must go at once, while the server is still silent; the answer is released only
        // afterwards.
        Assert.False(_program.Shows("Welcome back"));
        isAnswering.SetResult();
        _program.Rest(0.5f);

        Assert.Equal((true, false), (_program.Pages.IsCurrentPage(PageId.OnBoardingPage), isSignedIn));
        Assert.NotNull(unfinished.Find());

        // Only the silent operation waits, and it gets false for isInTime, so validation and
        // compatibility then end with "no answer". The answer is built after the wait, which lets
        // it depend on what happened meanwhile.
        async Task<T> Answer<T>(string operation, Func<bool, T> answer)
        {
            await (operation == silentAt ? isAnswering.Task : Task.CompletedTask);
            await Task.Yield();
            return answer(operation != silentAt);
        }
    }

    /// <summary>
    /// Two code logins overlap: the first is left while LogInAsync is open, the second waits in its
    /// compatibility check. The end of the first must neither stop the second nor pass for its
    /// result.
    /// </summary>
    [Fact]
    public void A_code_that_was_left_does_not_hold_up_the_next_one()
    {
        var (answer, check) = (new TaskCompletionSource(), new TaskCompletionSource());
        var isSignedIn = false;
        _program.Backend
            .OnGet(nameof(IRavura.Profile), () => isSignedIn ? SignedInUser.Create(id: 7) : null)
            .On(nameof(IRavura.LogInAsync), args => SignIn(args))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => new TaskCompletionSource<ProfileResult<MyProfile>>().Task)
            .On(nameof(IRavura.GetMyProfile), _ => new TaskCompletionSource<ProfileResult<Profile>>().Task);
        OpenCodePage();
        _program.Type("123456");
        _program.Tap("Continue");
        _program.Rest(0.1f);
        _program.GoBack();
        _program.WaitForText("Welcome back");
        _program.Rest(0.5f);
        Close();
        _program.Rest(1);

        OpenCodePage();
        // Replaces the answers for the second login only. The first call is already running in
        // SignIn and still waits for answer.
        _program.Backend
            .On(nameof(IRavura.GetEnvironmentCompatibilityData), _ => Check())
            .On(nameof(IRavura.LogInAsync), _ => Soon(new LoginResult("AuthenticatePassword")));
        _program.Type("654321");
        _program.Tap("Continue");
        // The order is the point: the old login ends while the new one is still in its check, and
        // only then may the new one go on to its own refusal.
        answer.SetResult();
        _program.Rest(0.1f);
        check.SetResult();

        _program.WaitForText("This code isn't right. Check it, or ask for a new one.");

        async Task<LoginResult> SignIn(object?[] args)
        {
            await answer.Task;
            // Read after the wait, so leaving the code page must have cancelled the token by then;
            // otherwise the old login would sign the user in.
            isSignedIn = !IsGivenUp(args);
            return isSignedIn ? new LoginResult() : new LoginResult("");
        }

        async Task<EnvironmentCompatibilityResult> Check()
        {
            await check.Task;
            return new EnvironmentCompatibilityResult(QMEnvironment.Production, true, null);
        }
    }

    /// <summary>
    /// The error code inside the body of the 400 must lead to its own message rather than to the
    /// one for a wrong password. Continue has to stay, so the same password can be sent again.
    /// </summary>
    [Fact]
    public void Who_has_tried_too_often_reads_so_and_can_send_the_same_password_later()
    {
        _program.Backend.On(nameof(IRavura.LogInAsync),
            _ => Soon(new LoginResult("""{"ErrorCode":"ERROR_PASSWORD_TOO_MANY_TRIES"}""", 400)));

        LogInByName();

        _program.WaitForText("Those were too many tries. Wait five minutes and try again.");
        Assert.True(_program.Shows("Continue"));
    }

    [Fact]
    public void Who_no_longer_waits_for_a_new_account_can_log_in_another_way()
    {
        _program.Backend.On(nameof(IRavura.RegisterTemporaryAccount), args =>
        {
            // The request ends only when its token is cancelled, and then with a CanceledResult
            // rather than an exception. "Stop waiting" must therefore really cancel it.
            var account = new TaskCompletionSource<Result>();
            ((CancellationToken)args[2]!).Register(() => account.SetResult(new CanceledResult()));
            return account.Task;
        });
        GoogleSignIn.Current.Show = () => Task.FromResult<GoogleAccount?>(new GoogleAccount("sunny@mail.com", "token"));
        OpenLogin();
        _program.Tap("Continue with Google");
        _program.WaitForText("Stop waiting");

        _program.Tap("Stop waiting");
        _program.Rest(0.5f);
        _program.Select<LoginPopup>();
        _program.Enter("sunny");
        _program.Enter("some password");

        // This is the default refusal of LogInAsync, so seeing it proves that the second login got
        // as far as the server and wasn't blocked by the abandoned registration.
        _program.WaitForText("That name and password don't go together. Have another look.");
    }

    /// <summary>
    /// Here the popup is closed through the PopupManager, not by its own Close. A validation that
    /// succeeds afterwards must not go on to LogInAsync.
    /// </summary>
    [Fact]
    public void A_name_that_is_checked_late_logs_nobody_in_once_its_popup_is_gone()
    {
        var validation = new TaskCompletionSource<CredentialValidationResult>();
        _program.Backend.On(nameof(IRavura.ValidateLoginCredentials), _ => validation.Task);
        LogInByName();
        _program.Get<PopupManager>().CloseAllPopups();
        _program.Rest(0.5f);

        validation.SetResult(new CredentialValidationResult(new ValidationResponse { IsValid = true }));
        _program.Rest(0.5f);

        Assert.DoesNotContain(nameof(IRavura.LogInAsync), _program.Backend.Calls);
    }

    [Fact]
    public void A_check_from_before_the_popup_was_closed_does_not_end_the_login_that_came_next()
    {
        var valid = new CredentialValidationResult(new ValidationResponse { IsValid = true });
        var check = new TaskCompletionSource<CredentialValidationResult>();
        // Tells the two logins apart by the e-mail: the one by name has none and passes at once,
        // the one by e-mail hangs. LogInAsync never answers, so the second login is still under
        // way at the end.
        _program.Backend
            .On(nameof(IRavura.ValidateLoginCredentials), args => ((ValidationModel)args[0]!).Email is null ? Soon(valid) : check.Task)
            .On(nameof(IRavura.LogInAsync), _ => new TaskCompletionSource<LoginResult>().Task);
        LogInByEmail();
        Close();
        _program.Rest(1);

        LogInByName();
        _program.WaitUntil(() => _program.Backend.Calls.Contains(nameof(IRavura.LogInAsync)));
        check.SetResult(valid);
        _program.Rest(0.5f);

        // The button is busy for the second login. If the late check of the first one reset it,
        // the user could submit again in the middle of a login.
        Assert.True(World.Current.Scenes.FindComponent<LoginPopup>()!.GetComponentInChildren<ProgressButton>()!.IsBusy);
    }

    /// <summary>
    /// The sending of the code succeeds only after the popup was closed and opened anew. That
    /// success must not carry the new popup off to the code page.
    /// </summary>
    [Fact]
    public void A_code_from_before_the_popup_was_closed_is_not_asked_for_in_the_login_that_came_next()
    {
        var sending = new TaskCompletionSource<Result>();
        _program.Backend.On(nameof(IRavura.RequestEmailVerificationCode), _ => sending.Task);
        LogInByEmail();
        _program.WaitUntil(() => _program.Backend.Calls.Contains(nameof(IRavura.RequestEmailVerificationCode)));
        Close();
        _program.Rest(1);

        OpenLogin();
        sending.SetResult(new SuccessResult());
        _program.Rest(1);

        Assert.True(_program.Shows("Welcome back"));
    }

    /// <summary>
    /// Fetch is started but not awaited, and DownloadProfile follows directly. It has to use what
    /// Fetch has requested, so GetMyProfile is counted once, and it still reports true although the
    /// purchased assets fail.
    /// </summary>
    [Fact]
    public async Task What_the_start_has_asked_for_is_not_asked_for_again()
    {
        _program.Backend
            .OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(new MyProfile())))
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(new Profile())))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")));
        var user = _program.Get<LocalUserDataHolder>();
        AppEntryContext.Current.UserProfileFetcher.Fetch();

        var isLoaded = await user.DownloadProfile(refreshUserInfo: true);

        Assert.Equal((true, 1), (isLoaded, _program.Backend.Calls.Count(call => call == nameof(IRavura.GetMyProfile))));
    }

    /// <summary>
    /// CompleteOnboarding never answers here. If OnLoggedIn awaited it, the test would hang;
    /// instead the onboarding must count as completed locally, and the refresh afterwards must
    /// neither undo that nor send the call again.
    /// </summary>
    [Fact]
    public async Task A_sign_up_of_which_the_server_took_no_note_is_told_at_the_next_login_and_keeps_nobody_waiting()
    {
        _program.Backend
            .OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(new MyProfile())))
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(new Profile())))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.CompleteOnboarding), _ => new TaskCompletionSource<Result>().Task);
        var user = _program.Get<LocalUserDataHolder>();

        await _program.Get<UserAccountManager>().OnLoggedIn();
        await user.RefreshUserInfoAsync();

        Assert.True(user.IsOnboardingCompleted);
        Assert.Single(_program.Backend.Calls, nameof(IRavura.CompleteOnboarding));
    }

    [Fact]
    public void A_login_whose_profile_does_not_load_can_be_tried_again()
    {
        _program.Backend
            .On(nameof(IRavura.LogInAsync), _ => Soon(new LoginResult()))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Soon(new ProfileResult<MyProfile>("no answer")))
            .On(nameof(IRavura.GetMyProfile), _ => Soon(new ProfileResult<Profile>("no answer")));
        LogInByName();
        _program.WaitForText("We can't reach Kavomi right now. Try again in a moment.");

        _program.Rest(0.1f);
        // Adds no text and just submits, so the password still in the field is sent a second time.
        _program.Enter("");
        _program.Rest(0.1f);

        Assert.Equal(2, _program.Backend.Calls.Count(call => call == nameof(IRavura.LogInAsync)));
    }

    /// <summary>
    /// Unlike a password, an accepted code isn't sent again: the second tap on Continue repeats
    /// only the loading of the profile. Hence one LogInAsync but two GetMyProfile.
    /// </summary>
    [Fact]
    public void A_right_code_stays_right_when_the_profile_does_not_load()
    {
        _program.Backend
            .On(nameof(IRavura.LogInAsync), _ => Soon(new LoginResult()))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Soon(new ProfileResult<MyProfile>("no answer")))
            .On(nameof(IRavura.GetMyProfile), _ => Soon(new ProfileResult<Profile>("no answer")));
        OpenCodePage();
        _program.Type("123456");
        _program.Tap("Continue");
        _program.WaitForText("We can't reach Kavomi right now. Try again in a moment.");

        _program.Tap("Continue");
        _program.Rest(0.5f);

        Assert.Single(_program.Backend.Calls, nameof(IRavura.LogInAsync));
        Assert.Equal(2, _program.Backend.Calls.Count(call => call == nameof(IRavura.GetMyProfile)));
    }

    /// <summary>
    /// A 503 says nothing about whether the account exists. Treating it like an unknown user would
    /// start a sign-up, so the popup must stay open with the message instead.
    /// </summary>
    [Fact]
    public void A_login_by_Google_without_an_answer_leads_to_no_second_account()
    {
        _program.Backend.On(nameof(IRavura.LogInAsync), _ => Soon(new LoginResult("busy", 503)));
        GoogleSignIn.Current.Show = () => Task.FromResult<GoogleAccount?>(new GoogleAccount("sunny@mail.com", "token"));
        OpenLogin();

        _program.Tap("Continue with Google");

        _program.WaitForText("We can't reach Kavomi right now. Try again in a moment.");
        Assert.True(_program.Shows("Welcome back"));
    }

    /// <summary>
    /// An empty ValidationResponse has IsValid false, which means the address is unknown, and a tap
    /// on that message starts a registration. A failed request proves nothing about the address, so
    /// its message must lead nowhere.
    /// </summary>
    [Theory]
    [InlineData(false, "We don't know this e-mail yet. Check it, or sign up.", true)]
    [InlineData(true, "We can't reach Kavomi right now. Try again in a moment.", false)]
    public void Only_who_is_new_here_gets_to_the_sign_up_by_a_tap_on_the_message(bool isLineLost, string message, bool leadsOn)
    {
        _program.Backend.On(nameof(IRavura.ValidateLoginCredentials),
            _ => Soon(isLineLost ? new CredentialValidationResult("no answer") : new CredentialValidationResult(new ValidationResponse())));
        LogInByEmail();
        _program.WaitForText(message);

        _program.Tap(message);
        _program.Rest(0.5f);

        Assert.Equal(leadsOn, _program.Backend.Calls.Contains(nameof(IRavura.RegisterTemporaryAccount)));
    }

    /// <summary>
    /// OpenCodePage waits for the code page, so the page must be reached even though the sending
    /// fails. The failure then has to be told there.
    /// </summary>
    [Fact]
    public void A_code_that_was_not_sent_is_not_waited_for()
    {
        _program.Backend.On(nameof(IRavura.RequestEmailVerificationCode), _ => Soon<Result>(new ErrorResult("no answer")));

        OpenCodePage();

        _program.WaitForText("We can't reach Kavomi right now. Try again in a moment.");
    }

    /// <summary>
    /// The number is put together on submitting, not while typing: 555-123 4567 loses its dash and
    /// space, and the code of the country chosen last goes in front, giving +380 and 5551234567.
    /// </summary>
    [Fact]
    public void A_number_follows_the_country_that_is_chosen_after_typing()
    {
        string? sent = null;
        _program.Backend.On(nameof(IRavura.ValidateLoginCredentials), args =>
        {
            sent = ((ValidationModel)args[0]!).PhoneNumber;
            return Soon(new CredentialValidationResult(new ValidationResponse()));
        });

        LogInByUkrainianPhone();

        Assert.Equal("+3805551234567", sent);
    }

    /// <summary>
    /// The choice must outlast the way to the code page and back, rather than fall back to the
    /// default country.
    /// </summary>
    [Fact]
    public void A_chosen_country_is_there_again_for_who_comes_back_from_the_code()
    {
        _program.Backend.On(nameof(IRavura.RequestPhoneNumberVerificationCode), _ => Soon<Result>(new SuccessResult()));
        LogInByUkrainianPhone();
        _program.WaitForPage(PageId.VerificationPage);
        _program.Rest(0.5f);

        _program.GoBack();
        _program.WaitForText("Welcome back");
        _program.Rest(0.5f);
        _program.Tap("Phone");

        Assert.True(_program.Shows("+380"));
    }

    [Fact]
    public void A_password_can_be_looked_at()
    {
        OpenLogin();
        _program.Enter("sunny");
        _program.Type("some password");
        Assert.False(_program.Shows("some password"));

        var eye = World.Current.Scenes.FindComponent<PasswordVisibilityToggle>()!;
        // Off means readable. IsSecret must stay true all the same, because it also tells input
        // methods not to learn the text.
        eye.GetComponent<Toggle>()!.IsOn = false;

        Assert.True(_program.Shows("some password"));
        Assert.True(eye.GetComponentInParent<TextField>()!.IsSecret, "Input methods may not learn it either.");
    }

    /// <summary>
    /// The yield keeps the task from being complete when the caller gets it, so the code under test
    /// has to cope with a real wait, unlike with Task.FromResult.
    /// </summary>
    private static async Task<T> Soon<T>(T answer)
    {
        await Task.Yield();
        return answer;
    }

    /// <summary>The backend's client signs nobody in who no longer waits.</summary>
    private static bool IsGivenUp(object?[] arguments) => arguments is [.., CancellationToken { IsCancellationRequested: true }];

    /// <summary>
    /// Closes the popup directly, without a tap. It needs an existing LoginPopup; without one the
    /// call throws and the test fails here.
    /// </summary>
    private static void Close() => World.Current.Scenes.FindComponent<LoginPopup>()!.Close();

    private void OpenLogin()
    {
        _program.Tap("Log in");
        _program.WaitForText("Welcome back");
        _program.Rest(0.5f);
    }

    /// <summary>
    /// Entering the name moves on to the password, and entering the password submits. Returns
    /// without waiting for the outcome, so tests can step in while requests are open.
    /// </summary>
    private void LogInByName()
    {
        OpenLogin();
        _program.Enter("sunny");
        _program.Enter("some password");
    }

    private void LogInByEmail()
    {
        OpenLogin();
        _program.Tap("E-mail");
        _program.Rest(0.1f);
        _program.Enter("sunny@mail.com");
    }

    private void LogInByUkrainianPhone()
    {
        OpenLogin();
        _program.Tap("Phone");
        _program.Rest(0.1f);
        _program.Type("555-123 4567");
        // The label to tap is the dial code of the default country, taken from the provider so
        // that the helper doesn't depend on which country that is. The number is typed before the
        // country changes, which the tests rely on.
        _program.Tap($"+{new CountryCodeProvider().DefaultCountryCode.DialCode}");
        _program.Rest(0.5f);
        _program.Tap("Ukraine");
        _program.Rest(0.5f);
        _program.Tap("Continue");
    }

    /// <summary>
    /// Gets to the code page only if ValidateLoginCredentials is scripted to answer valid, as the
    /// constructor does.
    /// </summary>
    private void OpenCodePage()
    {
        LogInByEmail();
        _program.WaitForPage(PageId.VerificationPage);
        _program.Rest(0.1f);
    }
}
