/*
 * Follows invitations from both sides in an opened program with a scripted backend: the code and
 * link a user gives away with the coins for friends who come, and the invitation a new user has
 * received with its welcome reward. Two neighbouring matters are covered too, the opt-out from
 * tracking and the search for people. The constructor answers the requests about codes and
 * tracking, and tests add the rest. Many answers read a local variable or are held back in a
 * TaskCompletionSource, so a test decides when the line returns or a reply arrives.
 * InviteToHomePage prepares the received invitation and must be given the reward's answer
 * beforehand.
 */
using Engine.Device;
using Engine.Documents;
using Engine.Files;
using Modules.AppsFlyerManaging;
using Modules.DeepLinking;
using Modules.Notifications;
using Navigation.Args;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.Invitation;
using Ravura.Models.ClientServer.SocialActions;
using Ravura.Models.ClientServer.StartPack;
using Ravura.NotificationServer;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.Rewards;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.ContactsPage;
using UIManaging.Pages.DiscoverPeoplePage;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Kavomi.Tests.Social;

public sealed class InvitationTests : IDisposable
{
    private readonly OpenedProgram _program = new();
    /// <summary>
    /// Read anew at every request for the code, so a test may replace it after the constructor.
    /// </summary>
    private InvitationCode _code = new() { Code = "ABCD2345" };

    public InvitationTests() => _program.Backend
        .On(nameof(IRavura.GetInvitationCode), _ => Task.FromResult(Result<InvitationCode>.Success(_code)))
        .On(nameof(IRavura.SaveInvitationCode), _ => Task.FromResult<Result>(new SuccessResult()))
        .On(nameof(IRavura.AddTrackingId), _ => Task.FromResult<Result>(new SuccessResult()))
        .On(nameof(IRavura.RemoveAllTrackingIds), _ => Task.FromResult<Result>(new SuccessResult()));

    public void Dispose() => _program.Dispose();

    /// <summary>
    /// A code that exists goes into the link as it is and nothing is saved. With an empty code a
    /// new one of eight capitals or digits is made, and it must be saved, or the link would carry a
    /// code the server doesn't know.
    /// </summary>
    [Theory]
    [InlineData("ABCD2345", false)]
    [InlineData("", true)]
    public async Task Who_has_no_code_gets_a_new_one_with_the_link(string code, bool isSaved)
    {
        _code = new InvitationCode { Code = code };

        var link = _program.Get<IInvitationLinkHandler>().GenerateLink(isStarCreator: false);
        // The program is run until the link is finished, so the await below merely takes the
        // result.
        _program.WaitUntil(() => link.IsCompleted);

        Assert.Matches("^https://join.kavomi.example/[A-Z0-9]{8}$", await link);
        Assert.Equal(isSaved, _program.Backend.Calls.Contains(nameof(IRavura.SaveInvitationCode)));
    }

    [Fact]
    public void Whoever_opts_in_again_is_registered_again()
    {
        var service = _program.Get<AppsFlyerService>();
        service.OnLoggedIn();

        // The argument means "opt out": true leaves UserOptedOut set and registers nothing, false
        // clears it and sends the tracking id.
        service.ToggleTracking(true);
        Assert.True(service.UserOptedOut);
        Assert.DoesNotContain(nameof(IRavura.AddTrackingId), _program.Backend.Calls);

        service.ToggleTracking(false);
        Assert.False(service.UserOptedOut);
        Assert.Contains(nameof(IRavura.AddTrackingId), _program.Backend.Calls);
    }

    [Fact]
    public void Whoever_has_opted_out_stays_so_when_he_comes_back()
    {
        var service = _program.Get<AppsFlyerService>();
        service.OnLoggedIn();

        service.OnLoggedOut();
        service.OnLoggedIn();

        // Logging out and in again must not count as consent, so there is still no tracking id at
        // the backend.
        Assert.True(service.UserOptedOut);
        Assert.DoesNotContain(nameof(IRavura.AddTrackingId), _program.Backend.Calls);
    }

    [Fact]
    public async Task Whoever_has_opted_in_is_shown_so_also_when_the_line_was_down_at_the_login()
    {
        // The user's info says that tracking is allowed, while the request for purchased assets
        // fails with 404. The permission has to come through although its neighbour failed.
        _program.Backend
            .On(nameof(IRavura.GetCurrentUserInfo),
                _ => Task.FromResult(new ProfileResult<MyProfile>(new MyProfile { AdvertisingTrackingEnabled = true })))
            .On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(Result<PurchasedAssetsData>.Error("", 404)));
        var service = _program.Get<AppsFlyerService>();

        // The login comes before the user's info is loaded, so UserOptedOut has to follow the info
        // that arrives afterwards and not stay at what was known at the login.
        service.OnLoggedIn();
        await _program.Get<LocalUserDataHolder>().RefreshUserInfoAsync();

        Assert.False(service.UserOptedOut);
    }

    /// <summary>
    /// Whoever is still on the page when the link arrives gets one message composer; whoever has
    /// moved on gets none.
    /// </summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_late_link_opens_no_message_over_another_page(bool hasLeft, int expected)
    {
        var (answer, messages) = (new TaskCompletionSource<Result<InvitationCode>>(), 0);
        _program.Backend.On(nameof(IRavura.GetInvitationCode), _ => answer.Task);
        // A counter takes the place of the composer, so nothing is opened and the calls can be
        // counted.
        MessageComposer.Current.Show = (_, _) => messages++;
        _program.WaitForPage(PageId.OnBoardingPage);
        var row = World.Current.Get<DocumentStore>().GetTemplate("ContactWithoutAccountCell").Copy(_program.Get<PopupManager>().Transform)
            .GetComponent<ContactWithoutAccountItemView>()!;
        row.Initialize(new ContactWithoutAccountItemModel("Ann", "", "+1 555 0100"));
        // The tap starts the request, which hangs at the answer held above. Only because of that
        // can the page change before the link exists.
        row.GetComponentInChildren<InviteContactButton>()!.GetComponent<Button>()!.OnClick.Invoke();

        if (hasLeft) _program.Open(new CrewCreatePageArgs());
        answer.SetResult(Result<InvitationCode>.Success(_code));
        // Gives the continuation time to run. Without it the count of 0 would hold even if the
        // message came a moment later.
        _program.Rest(0.2f);

        Assert.Equal(expected, messages);
    }

    [Fact]
    public void Coins_that_were_unknown_as_the_page_opened_are_shown_once_the_line_is_back()
    {
        var isLost = true;
        _code = new InvitationCode { Code = "ABCD2345", SoftCurrency = 50 };
        _program.Backend.On(nameof(IRavura.GetInvitationCode), _ => Task.FromResult(
            isLost ? Result<InvitationCode>.Error("no connection") : Result<InvitationCode>.Success(_code)));
        _program.WaitForPage(PageId.OnBoardingPage);
        // This first request fails, so the page opens without knowing the amount.
        _ = _program.Get<InvitationCodeModel>().GetInvitationCodeAsync();
        _program.Open(new DiscoverPeoplePageArgs());
        // From here on requests succeed. The test asks for nothing itself, so the text with 50
        // coins appears only if the program tries again on its own.
        isLost = false;

        _program.WaitForText("Share your link. For each friend who comes you both get 50 coins.");
    }

    [Fact]
    public void The_search_is_still_there_after_a_look_at_somebody()
    {
        // The third argument is the text searched for; anything but "ma" finds nobody, so "maya"
        // on the screen proves that this very search was made.
        _program.Backend.On(nameof(IRavura.GetProfiles), arguments => Task.FromResult(new ProfilesResult<Profile>(
            Equals(arguments[2], "ma") ? [new Profile { MainGroupId = 7, NickName = "maya" }] : [])));
        _program.WaitForPage(PageId.OnBoardingPage);
        _program.Open(new DiscoverPeoplePageArgs());
        var search = World.Current.Scenes.FindComponent<DiscoverPeoplePage>()!.GetComponentInChildren<SearchPanelView>()!;
        search.Text = "ma";
        _program.WaitForText("maya");

        _program.Open(new ContactsPageArgs());
        _program.Pages.MoveBack();

        _program.WaitForText("maya");
        // The panel was looked up before the other page opened, so the same object must still hold
        // the text after the way back.
        Assert.Equal("ma", search.Text);
    }

    [Fact]
    public void A_star_creator_sees_who_came_as_soon_as_the_line_is_back()
    {
        var isLost = true;
        // The arms are tried in order: while the line is down everyone fails alike. Afterwards 8
        // answers 404 as somebody who has left, and any other id gets a profile.
        _program.Backend.On(nameof(IRavura.GetProfile), arguments => Task.FromResult((isLost, arguments[0]) switch
        {
            (true, _) => new ProfileResult<Profile>("no connection"),
            (_, 8L) => new ProfileResult<Profile>("has left", 404),
            (_, var id) => new ProfileResult<Profile>(new Profile { MainGroupId = (long)id!, NickName = $"friend {id}" }),
        }));
        _program.Open(new StarCreatorAcceptedInvitationsPageArgs([new() { Id = 7 }, new() { Id = 8 }, new() { Id = 9 }]));
        _program.WaitForText("You're offline");
        isLost = false;

        // Friends 7 and 9 have to appear although 8, who stands between them, can't be loaded.
        _program.WaitForText("friend 7");
        _program.WaitForText("friend 9");
    }

    [Fact]
    public void An_invitation_is_still_there_after_a_restart()
    {
        var (invitations, received) = (_program.Get<IInvitationLinkHandler>(), Guid.NewGuid());
        // The user is marked as new before the invitation is handed over, as InviteToHomePage does
        // too.
        _program.Get<LocalUserDataHolder>().IsNewUser = true;
        invitations.Initialize(new InvitationLinkInfo(received));

        // A fresh Preferences plays the restart. What the handler reads through it must have been
        // stored, and not merely held by the object it replaces.
        World.Current.Set(new Preferences());

        Assert.Equal(received, invitations.InvitationLinkInfo?.InvitationGuid);
    }

    [Fact]
    public void An_invitation_that_an_earlier_version_kept_is_for_whoever_is_signed_in_until_the_logout()
    {
        _program.Backend.OnGet(nameof(IRavura.Profile), () => SignedInUser.Create(id: 7));
        // The value is written under a key that names no user, before the handler is asked for.
        // The handler must then take it as belonging to user 7, who is signed in.
        Preferences.Current.Set("ReceivedInvitation", Guid.NewGuid().ToString());
        var invitations = _program.Get<IInvitationLinkHandler>();

        Assert.NotNull(invitations.InvitationLinkInfo);

        ((IUserDataOwner)invitations).ClearUserData();
        // After the logout the entry must be gone, or the next user to sign in would inherit the
        // invitation.
        Assert.Null(invitations.InvitationLinkInfo);
    }

    [Fact]
    public void An_invitation_that_brings_nothing_is_refused_once()
    {
        // Using the code is refused with 400 by the helper, and no unclaimed reward is found
        // either, so both ways to a reward are closed.
        var invitations = InviteToHomePage(Task.FromResult(Result<InviteeReward>.Error("", 404)));

        _program.WaitForText("This invitation has been used already.");

        // The invitation is forgotten once the user has been told, so the next visit doesn't
        // refuse it again.
        Assert.Null(invitations.InvitationLinkInfo);
    }

    [Fact]
    public void A_welcome_that_comes_after_one_has_left_the_home_page_waits_there()
    {
        var reward = new TaskCompletionSource<Result<InviteeReward>>();
        var invitations = InviteToHomePage(reward.Task);
        // The page must have asked before it is hidden; otherwise the test would not reach the
        // case of a reward that is under way.
        _program.WaitUntil(() => _program.Backend.Calls.Contains(nameof(IRavura.GetUnclaimedInviteeReward)));
        _program.Pages.CurrentPage!.Hide();

        reward.SetResult(Result<InviteeReward>.Success(new InviteeReward { InviterNickName = "maya" }));
        _program.Rest(0.5f);

        Assert.False(_program.Get<PopupManager>().IsPopupOpen(PopupType.InviteRewardPopup));
        // The popup isn't shown over whatever came next, and the invitation is kept so that the
        // welcome can follow later.
        Assert.NotNull(invitations.InvitationLinkInfo);
    }

    [Fact]
    public void Coins_that_were_refused_are_not_celebrated_and_can_be_claimed_again()
    {
        var (isRefused, result) = (true, default(object));
        // Following fails throughout, yet the claim ends with true once the coins are granted: the
        // outcome hangs on the coins alone.
        _program.Backend
            .On(nameof(IRavura.GetProfile), _ => Task.FromResult(new ProfileResult<Profile>("")))
            .On(nameof(IRavura.StartFollow), _ => Task.FromResult(new ProfileResult<Profile>("")))
            .On(nameof(IRavura.ClaimRewardForInvitedUser), _ => Task.FromResult<Result>(isRefused ? new ErrorResult("", 400) : new SuccessResult()));
        _program.Get<PopupManager>().ShowPopup(
            new InviteRewardPopupConfiguration(new InviteeReward { InviterNickName = "maya", SoftCurrency = 100 }, answer => result = answer));
        _program.Rest(1);

        _program.Tap("Claim and follow");
        _program.WaitForText("Your coins couldn't be added.");
        // The callback has not been called, so the popup is still open and its button can be
        // tapped a second time.
        Assert.Null(result);

        isRefused = false;
        _program.Tap("Claim and follow");
        _program.WaitUntil(() => result is true);
    }

    [Fact]
    public void Who_does_not_want_his_coins_now_is_offered_them_again_at_the_next_start_or_login()
    {
        var (invitee, another) = (SignedInUser.Create(id: 7), SignedInUser.Create(id: 8));
        var user = invitee;
        // The profile is read through the variable, so assigning it below changes who is signed
        // in.
        _program.Backend.OnGet(nameof(IRavura.Profile), () => user)
            .On(nameof(IRavura.GetProfile), _ => Task.FromResult(new ProfileResult<Profile>("")));
        var invitations = InviteToHomePage(Task.FromResult(Result<InviteeReward>.Success(new InviteeReward { InviterNickName = "maya" })));
        _program.WaitForText("Claim and follow");
        _program.Rest(1);

        _program.Tap("Not now");

        Assert.Null(invitations.InvitationLinkInfo);
        // A second handler stands for the next start. It finds the declined offer in what was
        // stored, while the running one above no longer offers it. The null arguments are enough
        // because only this property is read.
        Assert.NotNull(new InvitationLinkHandler(null!, _program.Get<IRavura>(), null!, null!, null!).InvitationLinkInfo);

        ((IUserDataOwner)invitations).ClearUserData();
        // The offer belongs to one user: after the logout user 8 sees nothing, and user 7 finds it
        // again.
        user = another;
        Assert.Null(invitations.InvitationLinkInfo);
        user = invitee;
        Assert.NotNull(invitations.InvitationLinkInfo);
    }

    [Fact]
    public void Coins_for_a_friend_that_are_claimed_in_two_places_at_once_are_refused_in_none()
    {
        var (answer, claims) = (new TaskCompletionSource<Result>(), 0);
        // The first request hangs until the test answers it, and any further one is refused at
        // once, as a server would do with a reward that is already being paid.
        _program.Backend.On(nameof(IRavura.ClaimRewardFromInvitedUser), _ =>
            ++claims == 1 ? answer.Task : Task.FromResult<Result>(new ErrorResult("RewardNotAvailable", 400)));
        var rewards = _program.Get<InviteeRewards>();

        // Both claims start before the first is answered. The second must end as Paid like the
        // first, and not report the refusal to the user.
        Task<ClaimOutcome>[] outcomes = [rewards.Claim(7), rewards.Claim(7)];
        answer.SetResult(new SuccessResult());
        _program.WaitUntil(() => outcomes.All(outcome => outcome.IsCompleted));

        Assert.All(outcomes, outcome => Assert.Equal(ClaimOutcome.Paid, outcome.Result));
    }

    [Fact]
    public async Task Coins_that_were_taken_on_another_device_are_no_failure()
    {
        _program.Backend.On(nameof(IRavura.ClaimRewardFromInvitedUser), _ =>
            Task.FromResult<Result>(new ErrorResult("RewardNotAvailable", 400)));

        var claim = _program.Get<InviteeRewards>().Claim(7);

        // The same refusal without a claim of our own under way means that the reward is gone. The
        // user is told so, and the outcome is Gone, which callers can tell from a failure.
        _program.WaitForText("This reward was claimed already, or its time is up.");
        _program.WaitUntil(() => claim.IsCompleted);
        Assert.Equal(ClaimOutcome.Gone, await claim);
    }

    [Fact]
    public void Coins_for_a_friend_who_has_left_again_are_offered_nowhere_once_they_are_claimed()
    {
        // Friend 7 is offered in two places, here in the list that comes with the code and below
        // in a notification.
        _code = new InvitationCode { Code = "ABCD2345", InviteGroups = [new() { Id = 7, NickName = "robin" }] };
        _program.Backend
            .On(nameof(IRavura.GetProfile), _ => Task.FromResult(new ProfileResult<Profile>("has left", 404)))
            .On(nameof(IRavura.ClaimRewardFromInvitedUser), _ => Task.FromResult<Result>(new SuccessResult()));
        _program.WaitForPage(PageId.OnBoardingPage);
        _ = _program.Get<InvitationCodeModel>().GetInvitationCodeAsync();
        var notifications = _program.Get<INotificationHandler>();
        notifications.AddNotifications([new NotificationInvitationAcceptedModel(new InvitationAcceptedNotification
        {
            AcceptedBy = new GroupInfo { Id = 7 }, Reward = new RewardInfo { SoftCurrency = 100 },
        })]);
        _program.Open(new DiscoverPeoplePageArgs());

        _program.Tap("Claim");
        // The claim itself succeeds, but the profile answers 404, so the name in the message has
        // to come from the invited group and not from the profile.
        _program.WaitForText("@robin does not exist, unable to add to friends list.");

        Assert.False(_program.Shows("Claim"));
        // Claiming in one place also settles the other: the notification is marked as claimed and
        // offers no coins any more.
        Assert.True(Assert.IsType<NotificationInvitationAcceptedModel>(Assert.Single(notifications.GetNotifications())).IsClaimed);
    }

    /// <summary>Somebody who has come through an invitation opens the home page.</summary>
    private IInvitationLinkHandler InviteToHomePage(Task<Result<InviteeReward>> reward)
    {
        // Using the code always fails here, which leads the page on to the unclaimed reward,
        // answered by the caller's task. A finished task gives an immediate answer, an open one
        // lets the caller choose the moment. The other answers are those the home page needs to
        // come up.
        _program.Backend
            .On(nameof(IRavura.UseInvitationCode), _ => Task.FromResult(Result<InviteeReward>.Error("", 400)))
            .On(nameof(IRavura.GetUnclaimedInviteeReward), _ => reward)
            .On(nameof(IRavura.ClaimPastRewards), _ => Task.FromResult(Result<ClaimPastRewardsResult>.Success(new ClaimPastRewardsResult())))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>("")))
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>("")))
            .On(nameof(IRavura.GetUserBalance), _ => Task.FromResult(Result<UserBalance>.Error("")))
            .On(nameof(IRavura.GetCurrentSeason), _ => Task.FromResult(Result<CurrentSeason>.Error("")))
            .On(nameof(IRavura.GetChatUnreadMessagesCount), _ => Task.FromResult(CountResult.Cancelled()))
            .On(nameof(IRavura.GetPersonalisedSocialActions), _ => Task.FromResult(new ArrayResult<SocialActionFullInfo>([])));
        var invitations = _program.Get<IInvitationLinkHandler>();
        _program.Get<LocalUserDataHolder>().IsNewUser = true;
        // The invitation has to be in place before the page opens, because it is the page that
        // redeems it.
        invitations.Initialize(new InvitationLinkInfo(Guid.NewGuid()));

        _program.Open(new HomePageArgs());
        return invitations;
    }
}
