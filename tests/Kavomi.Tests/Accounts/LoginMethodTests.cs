using Engine.Device;
using Modules.AccountVerification;
using Modules.AccountVerification.Events;
using Modules.AccountVerification.LoginMethods;
using Modules.FeaturesOpening;
using Navigation.Args;
using Navigation.Core;
using Ravura.AccountVerification.Models;
using Ravura.Authorization;
using Ravura.Authorization.Models;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Pages.AccountVerification;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.OnBoardingPage;
using UIManaging.Pages.PublishPage;
using UIManaging.PopupSystem;

namespace Kavomi.Tests.Accounts;

public sealed class LoginMethodTests : IDisposable
{
    private readonly OpenedProgram _program = new();
    private readonly LoginMethodsProvider _loginMethods;
    /// <summary>
    /// Read anew at each request, so a test changes what the server says by replacing it and then
    /// calling UpdateLoginMethodsAsync.
    /// </summary>
    private CredentialStatus _status = new() { Email = "sunny@mail.com", HasPassword = true };
    /// <summary>
    /// The handler that the AppFeaturesManager from MakeFeatures has subscribed; null before that
    /// and after it has unsubscribed.
    /// </summary>
    private Action<Video>? _onPublished;

    public LoginMethodTests()
    {
        _program.Backend.On(nameof(IRavura.GetCredentialsStatus), _ => Task.FromResult(Result<CredentialStatus>.Success(_status)));
        _program.WaitForPage(PageId.OnBoardingPage);
        _loginMethods = _program.Get<LoginMethodsProvider>();
    }

    public void Dispose() => _program.Dispose();

    [Fact]
    public async Task The_badge_is_there_while_nothing_is_linked_and_the_next_user_sees_nothing_of_the_former_one()
    {
        var badge = _program.Get<LoginMethodsNotificationBadgeDataProvider>().NotificationBadgeModel;
        Assert.Equal(0, badge.NotificationCount);

        // This status links nothing, so the badge shows 1. The Google id further down is enough on
        // its own to bring it back to 0.
        _status = new CredentialStatus { Email = "" };
        await _loginMethods.UpdateLoginMethodsAsync();
        Assert.Equal(1, badge.NotificationCount);

        _status = new CredentialStatus { HasGoogleId = true };
        await _loginMethods.UpdateLoginMethodsAsync();
        Assert.Equal((0, true), (badge.NotificationCount, _loginMethods.IsLinked(CredentialType.GoogleId)));

        _loginMethods.ClearUserData();
        Assert.Empty(_loginMethods.LoginMethods);
    }

    [Fact]
    public async Task What_the_server_did_not_tell_is_asked_for_again()
    {
        _program.Backend.On(nameof(IRavura.GetCredentialsStatus), _ => Task.FromResult(Result<CredentialStatus>.Error("no answer")));
        await _loginMethods.UpdateLoginMethodsAsync();
        Assert.False(_loginMethods.Initialized);

        _program.Backend.On(nameof(IRavura.GetCredentialsStatus), _ => Task.FromResult(Result<CredentialStatus>.Success(_status)));

        // The test does not call UpdateLoginMethodsAsync again, so the provider has to repeat the
        // failed request without being told.
        _program.WaitUntil(() => _loginMethods.IsLinked(CredentialType.Email));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_proof_counts_only_while_its_popup_is_open(bool isClosed)
    {
        // Holds back the answer to the proof, so that the popup can be closed while the request is
        // still under way.
        var answer = new TaskCompletionSource<Result<VerifyUserResponse>>();
        string? token = null;
        _program.Backend
            .On(nameof(IRavura.VerifyCredentials), _ => answer.Task)
            .On(nameof(IRavura.RemoveVerificationMethod), args =>
            {
                // The third argument is the token from the proof. The error returned afterwards
                // does not matter, since only the arrival of the token is checked.
                token = (string)args[2]!;
                return Task.FromResult<Result>(new ErrorResult("gone"));
            });
        // Loads the default status, which has a password, before the popup is asked to offer
        // "Password".
        await _loginMethods.UpdateLoginMethodsAsync();
        var popups = _program.Get<PopupManager>();
        popups.SetupPopup(
            new VerifyUserPopupConfiguration(new VerificationMethod(CredentialType.Email), VerificationMethodOperationType.Remove));
        popups.ShowPopup(PopupType.VerifyUser);
        _program.Rest(0.5f);
        _program.Tap("Password");
        _program.Rest(0.2f);
        _program.Enter("some password");

        // Has to come before SetResult, as the case is about an answer that finds its popup
        // closed.
        if (isClosed) popups.ClosePopupByType(PopupType.VerifyUser);
        answer.SetResult(Result<VerifyUserResponse>.Success(new VerifyUserResponse { IsSuccessful = true, VerificationToken = "proof" }));
        _program.Rest(0.5f);

        Assert.Equal(isClosed ? null : "proof", token);
    }

    [Fact]
    public void An_address_from_before_the_form_was_closed_is_not_handed_in_when_it_opens_again()
    {
        // Both openings of the form share this one pending answer and this one counter.
        var (answer, given) = (new TaskCompletionSource<CredentialValidationResult>(), 0);
        _program.Backend.On(nameof(IRavura.ValidateRegistrationCredentials), _ => answer.Task);
        var popups = _program.Get<PopupManager>();
        OpenForm();
        _program.Enter("sunny@mail.com");
        popups.ClosePopupByType(PopupType.AddLoginMethod);
        _program.Rest(1);

        OpenForm();
        // No address was entered after the second opening, so an address handed in now could only
        // be the old one.
        answer.SetResult(new CredentialValidationResult(new ValidationResponse { IsValid = true }));
        _program.Rest(0.1f);

        // Without this check the zero below would also hold if the first form had never asked the
        // server.
        Assert.Contains(nameof(IRavura.ValidateRegistrationCredentials), _program.Backend.Calls);
        Assert.Equal(0, given);

        void OpenForm()
        {
            // A new configuration for each opening, but counting into the same variable, so a late
            // call through either one is noticed.
            popups.ShowPopup(new AddLoginMethodConfiguration("sunny") { ValidCredentialsProvided = _ => given++ });
            _program.Rest(1);
            _program.Tap("E-mail");
            _program.Rest(0.1f);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_checked_code_counts_only_while_its_page_is_open(bool isLeft)
    {
        var answer = new TaskCompletionSource<Result<VerifyUserResponse>>();
        var isRemoved = false;
        _program.Backend
            .On(nameof(IRavura.VerifyCredentials), _ => answer.Task)
            .On(nameof(IRavura.RemoveVerificationMethod), _ =>
            {
                isRemoved = true;
                return Task.FromResult<Result>(new ErrorResult("gone"));
            });
        // The email is what gets verified, while the configuration asks for the phone number to be
        // removed. Removal is therefore the step that follows a valid code and shows whether it
        // counted.
        var flow = _program.Get<VerificationFlowProvider>().GetFlowHandler(CredentialType.Email, new VerifyUserPopupConfiguration(
            new VerificationMethod(CredentialType.PhoneNumber), VerificationMethodOperationType.Remove));
        flow.UserVerificationMethod.Input = "sunny@mail.com";
        // Not awaited, because the test itself has to bring the program on to the page and type
        // the code there.
        _ = flow.MoveNextAsync();
        _program.WaitForPage(PageId.VerificationPage);
        _program.Rest(0.5f);
        _program.Type("123456");
        _program.Tap("Continue");
        _program.Rest(0.2f);

        if (isLeft)
        {
            // Leaves while the answer is pending. The code comes back as valid in both cases, so
            // only the closed page can prevent the removal.
            _program.Pages.MoveBack();
            _program.WaitForPage(PageId.OnBoardingPage);
        }

        answer.SetResult(Result<VerifyUserResponse>.Success(new VerifyUserResponse { IsSuccessful = true, VerificationToken = "proof" }));
        _program.Rest(0.5f);

        Assert.Equal(!isLeft, isRemoved);
    }

    [Fact]
    public async Task Who_has_lost_his_old_address_still_gets_another_way_to_log_in()
    {
        await _loginMethods.UpdateLoginMethodsAsync();
        _program.Get<PopupManager>().ShowPopup(new VerifyUserPopupConfiguration(
            new VerificationMethod(CredentialType.PhoneNumber), VerificationMethodOperationType.Add));
        _program.WaitForText("Is it really you?");
        _program.Rest(0.5f);

        _program.Tap("I can't use any of these");

        // The page for the new method is reached without any proof having been given.
        _program.WaitForPage(PageId.VerificationMethodUpdate);
    }

    [Fact]
    public void Who_closes_the_window_of_google_is_not_signed_in()
    {
        GoogleAccount? account = null;
        // The lambda reads the variable at each call: null acts as a closed window, and the
        // account set later as a finished sign-in.
        GoogleSignIn.Current.Show = () => Task.FromResult(account);
        // The profile requests fail on purpose, since only the call of LogInAsync is looked at.
        _program.Backend.On(nameof(IRavura.LogInAsync), _ => Task.FromResult(new LoginResult()))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>("no answer")))
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>("no answer")));
        _program.Tap("Log in");
        _program.WaitForText("Welcome back");
        _program.Rest(0.5f);

        _program.Tap("Continue with Google");
        _program.Rest(0.2f);
        Assert.DoesNotContain(nameof(IRavura.LogInAsync), _program.Backend.Calls);

        account = new GoogleAccount("sunny@google.com", "token");
        _program.Tap("Continue with Google");
        _program.Rest(0.2f);
        // The same tap now does log in, which shows that the earlier silence came from the missing
        // account.
        Assert.Contains(nameof(IRavura.LogInAsync), _program.Backend.Calls);
    }

    [Fact]
    public void Who_gives_up_at_google_does_not_stay_on_the_page_of_a_used_code()
    {
        GoogleSignIn.Current.Show = () => Task.FromResult<GoogleAccount?>(null);
        // Puts the page of a code on top of the first page, so that giving up has something to
        // lead back from.
        _program.Get<PageManager>().MoveNext(new VerificationCodeArgs());
        _program.WaitForPage(PageId.VerificationPage);

        _ = _program.Get<LoginMethodUpdater>()
            .BeginAsync(new VerificationMethod(CredentialType.GoogleId), VerificationMethodOperationType.Add);

        _program.WaitForPage(PageId.OnBoardingPage);
    }

    [Fact]
    public async Task Levels_open_with_the_last_video_that_was_missing()
    {
        // The answer below reads this count at each request: 3 required and 1 made leave 2, and
        // creation is allowed from 3 on.
        var (videos, unlocked) = (1, 0);
        _program.Backend
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(new MyProfile
            {
                FeatureSettings = new FeatureSettings { RequiredVideoCount = 3, CurrentVideoCount = videos, AllowCreatingNewLevel = videos >= 3 },
            })))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.FetchImageAsync), _ => Task.FromResult<Result>(new SuccessResult()));
        var features = MakeFeatures();
        features.CreationNewLevelUnlocked += () => unlocked++;

        await features.Initialize();
        Assert.Equal((false, 2), (features.IsCreationNewLevelAllowed, features.ChallengesRemainedForEnablingNewLevelCreation));

        // With 2 videos one is still missing, so the handler has to stay subscribed; with 3 the
        // levels open. Nothing is stepped in between, so the new profile has to be fetched and
        // used within the call, which finished tasks allow.
        for (videos = 2; videos <= 3; videos++) _onPublished!(new Video());

        // Told once, and the manager then stops listening, as no further video can change
        // anything.
        Assert.Equal((true, 1), (features.IsCreationNewLevelAllowed, unlocked));
        Assert.Null(_onPublished);
    }

    [Fact]
    public async Task Who_could_always_make_levels_is_not_told_that_he_can_now()
    {
        // The first request fails, so the manager cannot know yet whether levels were open before.
        var (answer, unlocked) = (new ProfileResult<MyProfile>("no answer"), 0);
        _program.Backend.On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(answer))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")))
            .On(nameof(IRavura.FetchImageAsync), _ => Task.FromResult<Result>(new SuccessResult()));
        var features = MakeFeatures();
        features.CreationNewLevelUnlocked += () => unlocked++;

        await features.Initialize();
        answer = new ProfileResult<MyProfile>(new MyProfile());
        // The manager must have subscribed in spite of the failed start. The profile now names no
        // condition, so levels are open, but as this is no change for the user the event stays
        // silent.
        _onPublished!(new Video());

        Assert.Equal((true, 0), (features.IsCreationNewLevelAllowed, unlocked));
    }

    [Fact]
    public async Task Levels_are_open_where_the_server_names_no_condition()
    {
        _program.Backend
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>(new MyProfile())))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("")));
        // Takes the manager of the program itself, as no video has to be published here. It starts
        // closed and opens once a profile without FeatureSettings has arrived.
        var features = _program.Get<IAppFeaturesManager>();
        Assert.False(features.IsCreationNewLevelAllowed);

        await features.Initialize();

        Assert.True(features.IsCreationNewLevelAllowed);
    }

    private AppFeaturesManager MakeFeatures()
    {
        var publishing = StandIn<IPublishVideoHelper>.Create()
            .OnAdd(nameof(IPublishVideoHelper.VideoPublished), args => _onPublished = (Action<Video>)args[0]!)
            .OnRemove(nameof(IPublishVideoHelper.VideoPublished), _ => _onPublished = null);
        return new AppFeaturesManager(_program.Get<LocalUserDataHolder>(), publishing.Object, _program.Backend.Object);
    }
}
