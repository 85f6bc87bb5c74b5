using Engine.Device;
using Engine.Files;
using Modules.Crew;
using Navigation.Args;
using Ravura.Authorization;
using Ravura.Authorization.Models;
using Ravura.ClientServer.Moderation;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Crews;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.Rewards;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Crews;
using UIManaging.Pages.Crews.Sidebar;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Kavomi.Tests.Social;

public sealed class CrewServiceTests : IDisposable
{
    /// <summary>
    /// The user's own group id. It has to match the MainGroupId of the profile, since members are
    /// matched to the user by group.
    /// </summary>
    private const long ME = 2;
    private const long SOMEBODY = 3;

    private readonly OpenedProgram _program = new();
    /// <summary>
    /// Answers hand out this very object, so a change to it is seen by whoever already holds it.
    /// Tests in which the service must notice a difference between two answers return a new Profile
    /// instead.
    /// </summary>
    private readonly Profile _profile = new() { MainGroupId = ME, CrewProfile = new CrewProfile { Id = 1 } };
    /// <summary>
    /// By default the user leads alone, with one of twenty places taken. MembersCount is kept apart
    /// from the Members list, and some tests let the two differ on purpose.
    /// </summary>
    private readonly CrewModel _crew = new() { Id = 1, Name = "Midnight Waffles", MembersCount = 1, TotalMembersCount = 20, Members = [Member(ME, Role.Leader)] };

    /// <summary>
    /// The lambdas run at each request, so they return the state of the fields at that time.
    /// Registering a method again replaces its answer, which is how tests switch the server's
    /// behaviour midway.
    /// </summary>
    public CrewServiceTests() => _program.Backend
        .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(_profile)))
        .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>("")))
        .On(nameof(IRavura.GetCrew), _ => Task.FromResult(Result<CrewModel>.Success(_crew)))
        .On(nameof(IRavura.LeaveCrew), _ =>
        {
            // Leaving changes the server's profile too, so a profile read afterwards agrees that
            // there is no crew.
            _profile.CrewProfile = null;
            return Task.FromResult<Result>(new SuccessResult());
        });

    public void Dispose() => _program.Dispose();

    [Theory]
    [InlineData(Role.Leader, true, true)]
    [InlineData(Role.Coordinator, true, false)]
    [InlineData(Role.Elder, false, false)]
    public void Two_ranks_run_a_crew_and_one_leads_it(Role role, bool isAdmin, bool isLeader)
    {
        // The role has to be set before Refresh, because the service takes the user's rank from
        // the crew it reads there.
        _crew.Members = [Member(ME, role)];

        var service = Refresh();

        Assert.Equal((isAdmin, isLeader), (service.LocalUserIsAdmin, service.LocalUserIsLeader));
    }

    [Fact]
    public void Only_a_yes_lets_the_user_leave()
    {
        var service = RefreshAsMember();

        service.TryLeaveCrew(null);
        _program.WaitForText("Leave the crew?");
        // Closing the popup stands for any way of not answering. The test waits until the question
        // is gone before it looks at the calls, so that a request sent on closing would be
        // noticed.
        _program.Get<PopupManager>().CloseAllPopups();
        _program.WaitUntil(() => !_program.Shows("Leave the crew?"));
        Assert.DoesNotContain(nameof(IRavura.LeaveCrew), _program.Backend.Calls);

        service.TryLeaveCrew(null);
        _program.WaitForText("Leave the crew?");
        _program.Rest(1);
        _program.Tap("Leave");
        _program.WaitUntil(() => service.Model is null);
    }

    [Fact]
    public void Whoever_has_handed_his_crew_over_on_another_device_can_leave()
    {
        _crew.Members = [Member(ME, Role.Leader), Member(SOMEBODY, Role.Elder)];
        var service = Refresh();
        service.TryLeaveCrew(null);
        _program.WaitForText("Hand the crew over before you leave");

        // Only the server's crew changes here; the service isn't refreshed. It still holds a model
        // in which the user leads, so the second attempt gets to the plain question only by
        // reading the crew again first.
        var now = new CrewModel { Id = 1, MembersCount = 2, TotalMembersCount = 20, Members = [Member(ME, Role.Elder), Member(SOMEBODY, Role.Leader)] };
        _program.Backend.On(nameof(IRavura.GetCrew), _ => Task.FromResult(Result<CrewModel>.Success(now)));
        service.TryLeaveCrew(null);

        _program.WaitForText("Leave the crew?");
    }

    /// <summary>
    /// With MembersCount 1 and the user as leader there is nobody to hand the crew over to, so
    /// leaving turns into a question about deletion. The closing message is the same as for
    /// leaving.
    /// </summary>
    [Fact]
    public void Whoever_leaves_as_the_last_one_is_asked_whether_to_delete_the_crew()
    {
        var service = Refresh();

        service.TryLeaveCrew(null);
        _program.WaitForText("Delete the crew?");
        _program.Rest(1);
        _program.Tap("Delete");

        _program.WaitForText("You left the crew");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_leader_can_leave_those_who_have_blocked_him(bool bySayingDelete)
    {
        // The count says two, but the list holds just the leader: the other member isn't visible
        // to him. He can't hand over to somebody he can't see, and the crew isn't empty, so both
        // ways in must end at the plain question about leaving.
        _crew.MembersCount = 2;
        var service = Refresh();

        if (bySayingDelete) service.DeleteCrew(null);
        else service.TryLeaveCrew(null);
        _program.WaitForText("Leave the crew?");
        _program.Rest(1);
        _program.Tap("Leave");

        _program.WaitUntil(() => service.Model is null);
    }

    [Fact]
    public void A_half_written_message_of_the_day_outlives_a_look_at_another_tab()
    {
        Refresh();
        _program.Get<PopupManager>().ShowPopup(new CrewSidebarPopupConfiguration(_crew, null, showRequests: false));
        _program.Rest(1);
        _program.Tap("Message");
        var input = World.Current.Scenes.FindComponent<SidebarMotdPanel>()!.GetComponentInChildren<InputField>()!;
        // The draft is never posted, so it has to survive in the input itself while the tab is
        // switched away and back.
        input.Text = "Kites at";

        _program.Tap("Members");
        _program.Tap("Message");

        Assert.Equal("Kites at", input.Text);
    }

    [Fact]
    public void Who_has_left_need_not_wait_for_the_profile()
    {
        var service = RefreshAsMember();
        service.TryLeaveCrew(null);
        _program.WaitForText("Leave the crew?");
        _program.Rest(1);
        // This is registered after Refresh, which needs an answered profile. From here on a
        // profile request hangs for good, so the message and the cleared CrewProfile below must
        // come from the answer to LeaveCrew alone.
        _program.Backend.On(nameof(IRavura.GetMyProfile), _ => new TaskCompletionSource<ProfileResult<Profile>>().Task);

        _program.Tap("Leave");

        _program.WaitForText("You left the crew");
        Assert.Null(_program.Get<LocalUserDataHolder>().UserProfile!.CrewProfile);
    }

    [Fact]
    public void Who_says_twice_that_he_leaves_does_so_once()
    {
        var (service, answer) = (RefreshAsMember(), new TaskCompletionSource<Result>());
        _program.Backend.On(nameof(IRavura.LeaveCrew), _ => answer.Task);
        // The request of the first round is still open when the second question is confirmed. The
        // question may be asked again, but the second yes must not send another request.
        for (var time = 1; time <= 2; time++)
        {
            service.TryLeaveCrew(null);
            _program.WaitForText("Leave the crew?");
            _program.Rest(1);
            _program.Tap("Leave");
            _program.WaitUntil(() => !_program.Shows("Leave the crew?"));
        }

        // Checked before the answer is given, because a second request would have been sent by
        // now.
        Assert.Single(_program.Backend.Calls, call => call == nameof(IRavura.LeaveCrew));
        answer.SetResult(new SuccessResult());
        _program.WaitForText("You left the crew");
    }

    /// <summary>
    /// In the first case both confirmations come while the request is open. In the second the
    /// handover succeeds while the second question is already on the screen, so the confirmation
    /// has to be weighed against the new state, in which the other member leads.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_says_twice_that_he_hands_the_crew_over_does_so_once(bool isDoneBetween)
    {
        _crew.Members.Add(Member(SOMEBODY, Role.Elder));
        var (service, answer) = (Refresh(), new TaskCompletionSource<Result>());
        _program.Backend.On(nameof(IRavura.UpdateCrewMemberRole), _ => answer.Task);
        for (var time = 1; time <= 2; time++)
        {
            service.TransferOwnership(SOMEBODY, null);
            _program.WaitForText("Give up your role?");
            _program.Rest(1);
            if (isDoneBetween && time == 2) Succeed();
            _program.Tap("Confirm");
            _program.WaitUntil(() => !_program.Shows("Give up your role?"));
        }

        if (!isDoneBetween) Succeed();
        Assert.Single(_program.Backend.Calls, call => call == nameof(IRavura.UpdateCrewMemberRole));

        void Succeed()
        {
            // The server's crew changes before the answer arrives, so a crew read in response
            // already shows the new leader.
            _crew.Members = [Member(ME, Role.Coordinator), Member(SOMEBODY, Role.Leader)];
            answer.SetResult(new SuccessResult());
            _program.WaitForText($"{SOMEBODY} now leads the crew");
        }
    }

    [Fact]
    public void Who_hands_the_crew_over_hears_so_although_a_view_cannot_show_it()
    {
        _crew.Members.Add(Member(SOMEBODY, Role.Elder));
        var service = Refresh();
        // Subscribed after Refresh, so the exception falls on the update that follows the
        // handover. It must not stop the message to the user.
        service.CrewModelUpdated += _ => throw new InvalidOperationException("The view is broken.");
        _program.Backend.On(nameof(IRavura.UpdateCrewMemberRole), _ =>
        {
            _crew.Members = [Member(ME, Role.Coordinator), Member(SOMEBODY, Role.Leader)];
            return Task.FromResult<Result>(new SuccessResult());
        });

        service.TransferOwnership(SOMEBODY, null);
        _program.WaitForText("Give up your role?");
        _program.Rest(1);
        _program.Tap("Confirm");

        _program.WaitForText($"{SOMEBODY} now leads the crew");
    }

    /// <summary>
    /// While the user's own request to leave is open, the server may already show him as gone. That
    /// is the same picture as after a removal, yet MembershipLost must stay silent, or he would be
    /// told that he was thrown out.
    /// </summary>
    [Fact]
    public void Who_is_leaving_has_not_been_removed()
    {
        var (service, losses, answer) = (RefreshAsMember(), 0, new TaskCompletionSource<Result>());
        service.MembershipLost += () => losses++;
        _program.Backend.On(nameof(IRavura.LeaveCrew), _ => answer.Task);
        service.TryLeaveCrew(null);
        _program.WaitForText("Leave the crew?");
        _program.Rest(1);
        _program.Tap("Leave");
        _program.WaitUntil(() => _program.Backend.Calls.Contains(nameof(IRavura.LeaveCrew)));

        // From here a refresh finds neither the member in the crew nor the crew in the profile,
        // although LeaveCrew hasn't answered yet.
        _crew.Members = [];
        _program.Backend.On(
            nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(new Profile { MainGroupId = ME })));
        service.RefreshCrewData();
        Assert.Equal(0, losses);

        answer.SetResult(new SuccessResult());
        _program.WaitForText("You left the crew");
    }

    /// <summary>
    /// An error without an answer leaves open whether the server acted. The service has to read the
    /// profile: without a crew in it leaving counts as done and the model goes, otherwise the
    /// failure is reported and the model stays.
    /// </summary>
    [Theory]
    [InlineData(true, "You left the crew")]
    [InlineData(false, "That didn't work. Please try again.")]
    public void After_a_lost_answer_the_profile_tells_whether_one_has_left(bool hasLeft, string message)
    {
        var service = RefreshAsMember();
        _program.Backend.On(nameof(IRavura.LeaveCrew), _ =>
        {
            if (hasLeft) _profile.CrewProfile = null;
            return Task.FromResult<Result>(new ErrorResult("no answer"));
        });

        service.TryLeaveCrew(null);
        _program.WaitForText("Leave the crew?");
        _program.Rest(1);
        _program.Tap("Leave");

        _program.WaitForText(message);
        Assert.Equal(hasLeft, service.Model is null);
    }

    [Fact]
    public async Task Nobody_is_invited_to_a_full_crew()
    {
        // Twenty of twenty places are taken, so the invitation is turned down from the known
        // counts, without asking the server.
        _crew.MembersCount = _crew.TotalMembersCount;

        Assert.False(await Refresh().InviteUserToCrew(SOMEBODY));

        Assert.DoesNotContain(nameof(IRavura.InviteUsersToCrew), _program.Backend.Calls);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_was_removed_is_told_once_the_profile_says_so(bool isCrewThere)
    {
        var service = Refresh();
        var losses = 0;
        service.MembershipLost += () => losses++;
        // The crew no longer lists the user, or can't be found at all, but the profile still names
        // crew 1. That alone isn't taken as a removal: no event is raised and the model stays.
        _crew.Members = [Member(SOMEBODY, Role.Leader)];
        if (!isCrewThere)
            _program.Backend.On(nameof(IRavura.GetCrew), _ => Task.FromResult(Result<CrewModel>.Error("This crew isn't there.", 404)));

        service.RefreshCrewData();
        Assert.Equal((0, false), (losses, service.Model is null));

        // Another object, as an answer of the server is.
        _program.Backend.On(
            nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(new Profile { MainGroupId = ME })));
        service.RefreshCrewData();
        // Now the profile names no crew either, so the event comes exactly once and the model is
        // cleared.
        Assert.Equal((1, true), (losses, service.Model is null));
    }

    /// <summary>
    /// A save sends the whole crew, not just the changed field. With the name from the service's
    /// own model, "Midnight Waffles", it would undo the other admin's "Noon Waffles", so the crew
    /// must be read again before saving.
    /// </summary>
    [Fact]
    public void A_change_leaves_alone_what_another_admin_has_changed_meanwhile()
    {
        SaveCrewModel? saved = null;
        _program.Backend.On(nameof(IRavura.UpdateCrewData), args =>
        {
            saved = (SaveCrewModel)args[1]!;
            return Task.FromResult(Result<CrewModel>.Success(_crew));
        });
        var service = Refresh();
        var renamed = new CrewModel { Id = 1, Name = "Noon Waffles", MembersCount = 1, Members = _crew.Members };
        _program.Backend.On(nameof(IRavura.GetCrew), _ => Task.FromResult(Result<CrewModel>.Success(renamed)));

        _ = service.UpdateCrewDescription("We dance at noon");
        _program.WaitUntil(() => saved is not null);

        Assert.Equal(("Noon Waffles", "We dance at noon"), (saved!.Name, saved.Description));
    }

    [Fact]
    public void An_answer_that_was_overtaken_by_a_later_one_changes_nothing()
    {
        var service = Refresh();
        var late = new TaskCompletionSource<Result<CrewModel>>();
        _program.Backend.On(nameof(IRavura.GetCrew), _ => late.Task);
        // This request is left hanging on purpose while the next one is answered at once. The
        // older answer then arrives last and must be thrown away, or the old name would come back.
        service.RefreshCrewData();
        var renamed = new CrewModel { Id = 1, Name = "Noon Waffles", Members = _crew.Members };
        _program.Backend.On(nameof(IRavura.GetCrew), _ => Task.FromResult(Result<CrewModel>.Success(renamed)));
        service.RefreshCrewData();
        _program.WaitUntil(() => service.Model == renamed);

        late.SetResult(Result<CrewModel>.Success(_crew));
        // Gives the late answer time to be handled; without the pause the check could pass before
        // anything had happened.
        _program.Rest(0.1f);

        Assert.Equal("Noon Waffles", service.Model!.Name);
    }

    [Fact]
    public void Members_tell_when_they_were_last_there()
    {
        var (away, present) = (Member(SOMEBODY, Role.Member), Member(ME, Role.Leader));
        (away.LastLoginTime, present.IsOnline) = (DateTime.UtcNow.AddDays(-3), true);
        _crew.Members = [present, away];
        Refresh();

        _program.Get<PopupManager>().ShowPopup(new CrewSidebarPopupConfiguration(_crew, null, showRequests: false));

        _program.WaitForText("Online now");
        _program.WaitForText($"Last seen {away.LastLoginTime:yyyy-MM-dd}");
    }

    /// <summary>
    /// The options wait for a fresh crew before they open. Two calls during that wait must give one
    /// sidebar, and none if the user has moved to another page before the answer comes.
    /// </summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void The_options_open_once_and_only_over_their_page(bool isPageLeft, int expected)
    {
        _program.Backend
            .On(nameof(IRavura.GetChatById), _ => Task.FromResult(Result<ChatInfo>.Error("")))
            .On(nameof(IRavura.GetChatMessages), _ => Task.FromResult(new ArrayResult<ChatMessage>([])));
        _program.Open(new CrewPageArgs());
        var answer = new TaskCompletionSource<Result<CrewModel>>();
        // Replaced after the page is open, so the page itself has loaded and just the request made
        // for the options is held back.
        _program.Backend.On(nameof(IRavura.GetCrew), _ => answer.Task);
        var sidebars = 0;
        _program.Get<PopupManager>().PopupShown += type => sidebars += type == PopupType.CrewSidebar ? 1 : 0;

        var page = World.Current.Scenes.FindComponent<CrewPage>()!;
        page.OpenOptions();
        page.OpenOptions();
        if (isPageLeft) _program.Open(new CrewCreatePageArgs());
        answer.SetResult(Result<CrewModel>.Success(_crew));
        _program.Rest(1);

        Assert.Equal(expected, sidebars);
    }

    [Fact]
    public void A_silent_server_keeps_nobody_from_the_options()
    {
        _program.Backend
            .On(nameof(IRavura.GetChatById), _ => Task.FromResult(Result<ChatInfo>.Error("")))
            .On(nameof(IRavura.GetChatMessages), _ => Task.FromResult(new ArrayResult<ChatMessage>([])));
        _program.Open(new CrewPageArgs());
        // Unlike in the test before, this answer never comes. The sidebar must then open with the
        // crew already known instead of waiting without end.
        _program.Backend.On(nameof(IRavura.GetCrew), _ => new TaskCompletionSource<Result<CrewModel>>().Task);

        World.Current.Scenes.FindComponent<CrewPage>()!.OpenOptions();

        _program.WaitForText("Settings");
    }

    [Theory]
    [InlineData(true, "Reward claimed")]
    [InlineData(false, "That didn't work. Please try again.")]
    public void After_a_lost_answer_the_crew_tells_whether_a_reward_was_claimed(bool isClaimed, string message)
    {
        // A score of 60 passes the 50 that reward 7 requires, and nothing is claimed yet, so the
        // reward can be claimed.
        _crew.Competition = new CrewCompetition
        {
            TrophyScore = 60,
            Rewards = [new CrewReward { Id = 7, RequiredTrophyScore = 50, SoftCurrency = 50 }],
            ClaimedRewardIds = [],
        };
        _program.Backend
            .On(nameof(IRavura.GetChatById), _ => Task.FromResult(Result<ChatInfo>.Error("")))
            .On(nameof(IRavura.GetChatMessages), _ => Task.FromResult(new ArrayResult<ChatMessage>([])))
            .On(nameof(IRavura.GetImageFromCache), _ => Result<Texture>.Error(""))
            .On(nameof(IRavura.GetCrewMembersTopList), _ => Task.FromResult(new ArrayResult<CrewMember>([])))
            .On(nameof(IRavura.ClaimTrophyHuntReward), _ =>
            {
                // The claim fails either way, but in one case the server has booked it. Whether it
                // worked can be told only from ClaimedRewardIds in a crew read afterwards.
                if (isClaimed) _crew.Competition.ClaimedRewardIds = [7];
                return Task.FromResult(ClaimRewardResult.Error("no answer"));
            });
        _program.Open(new CrewPageArgs());
        _program.Tap("Trophy hunt");
        // The request for the top list shows that the trophy hunt has begun to load, so the claim
        // isn't raised before its tab is there.
        _program.WaitUntil(() => _program.Backend.Calls.Contains(nameof(IRavura.GetCrewMembersTopList)));

        _program.Get<RewardEventModel>().OnCurrencyRewardClaimed(7);

        _program.WaitForText(message);
    }

    [Theory]
    [InlineData(true, "Member removed")]
    [InlineData(false, "That didn't work. Please try again.")]
    public void After_a_lost_answer_the_crew_tells_whether_somebody_was_removed(bool isRemoved, string message)
    {
        _crew.Members.Add(Member(SOMEBODY, Role.Elder));
        var service = Refresh();
        _program.Backend.On(nameof(IRavura.RemoveCrewMember), _ =>
        {
            // Index 1 is the member added above, behind the leader. The request reports an error
            // in both cases, so the list of members decides which message is right.
            if (isRemoved) _crew.Members.RemoveAt(1);
            return Task.FromResult<Result>(new ErrorResult("no answer"));
        });

        service.TryKickMember(SOMEBODY, "somebody", null);
        _program.WaitForText("Remove");
        _program.Rest(1);
        _program.Tap("Remove");

        _program.WaitForText(message);
    }

    /// <summary>
    /// The request for a role outlives the popup that sent it. A refusal must be reported in either
    /// case, but it may close only its own popup: if the one for member 4 has been opened
    /// meanwhile, that one stays.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_role_that_is_refused_late_closes_only_the_popup_in_which_it_was_chosen(bool hasGoneOn)
    {
        var (chosen, other) = (Member(SOMEBODY, Role.Member), Member(4, Role.Member));
        _crew.Members.AddRange([chosen, other]);
        var answer = new TaskCompletionSource<Result>();
        _program.Backend
            .On(nameof(IRavura.GetProfile), _ => Task.FromResult(new ProfileResult<Profile>("")))
            .On(nameof(IRavura.UpdateCrewMemberRole), _ => answer.Task);
        Refresh();
        var popups = _program.Get<PopupManager>();
        popups.ShowPopup(new ManageCrewMemberPopupConfiguration(chosen));
        _program.Rest(1);
        _program.Tap("Elder");
        if (hasGoneOn)
        {
            popups.CloseAllPopups();
            _program.Rest(1);
            popups.ShowPopup(new ManageCrewMemberPopupConfiguration(other));
        }

        answer.SetResult(new ErrorResult("refused", 400));
        _program.WaitForText("That didn't work. Please try again.");
        // A popup closed by mistake would need a moment to go, so the state is read after a pause.
        _program.Rest(1);

        Assert.Equal(hasGoneOn, popups.IsPopupOpen(PopupType.ManageCrewMember));
    }

    [Fact]
    public void Nobody_is_given_a_role_who_has_left_meanwhile()
    {
        var member = Member(SOMEBODY, Role.Member);
        _crew.Members.Add(member);
        _program.Backend.On(nameof(IRavura.GetProfile), _ => Task.FromResult(new ProfileResult<Profile>("")));
        var (service, popups) = (Refresh(), _program.Get<PopupManager>());
        popups.ShowPopup(new ManageCrewMemberPopupConfiguration(member));
        _program.Rest(1);

        // The popup was opened for a member who is now missing from the crew. The refresh has to
        // close it, since a role chosen there would go to nobody.
        _crew.Members.Remove(member);
        service.RefreshCrewData();

        _program.WaitUntil(() => !popups.IsPopupOpen(PopupType.ManageCrewMember));
    }

    /// <summary>
    /// SendJoinRequest fails in all three cases, and the truth has to be read afterwards. A crew in
    /// the profile means joined and leads to the crew page; IsJoinRequested means that the request
    /// has arrived; neither means that it failed.
    /// </summary>
    [Theory]
    [InlineData("joined", PageId.CrewPage, "Message")]
    [InlineData("asked", PageId.CrewInfo, "Request sent")]
    [InlineData("", PageId.CrewInfo, "That didn't work. Please try again.")]
    public void After_a_lost_answer_one_sees_whether_one_has_joined(string outcome, PageId page, string text)
    {
        _profile.CrewProfile = null;
        _crew.IsPublic = outcome != "asked";
        _program.Backend
            .On(nameof(IRavura.GetChatById), _ => Task.FromResult(Result<ChatInfo>.Error("")))
            .On(nameof(IRavura.GetChatMessages), _ => Task.FromResult(new ArrayResult<ChatMessage>([])))
            .On(nameof(IRavura.SendJoinRequest), _ =>
            {
                if (outcome == "joined") _profile.CrewProfile = new CrewProfile { Id = 1 };
                _crew.IsJoinRequested = outcome == "asked";
                return Task.FromResult<Result>(new ErrorResult("no answer"));
            });
        _program.Open(new CrewInfoPageArgs(_crew.ToCrewShortInfo()));

        _program.WaitForText(_crew.IsPublic ? "Join crew" : "Ask to join");
        _program.Tap(_crew.IsPublic ? "Join crew" : "Ask to join");

        _program.WaitForPage(page);
        _program.WaitForText(text);
        // The failure text must show in the third case and stay away in the other two, where the
        // lost answer did no harm.
        Assert.Equal(outcome == "", _program.Shows("That didn't work. Please try again."));
    }

    [Fact]
    public void Who_accepts_an_invitation_to_a_crew_that_ends_right_then_reads_so()
    {
        _profile.CrewProfile = null;
        (_crew.IsPublic, _crew.IsInvited) = (false, true);
        _program.Backend.On(nameof(IRavura.AcceptCrewInvitation), _ =>
        {
            // The crew disappears only at the moment of acceptance, so the page can still load it
            // and offer the button. The acceptance itself succeeds, and the reading after it finds
            // nothing.
            _program.Backend.On(nameof(IRavura.GetCrew), _ => Task.FromResult(Result<CrewModel>.Error("", 404)));
            return Task.FromResult<Result>(new SuccessResult());
        });
        _program.Open(new CrewInfoPageArgs(_crew.ToCrewShortInfo()));

        _program.WaitForText("Accept invitation");
        _program.Tap("Accept invitation");

        _program.WaitForText("This crew no longer exists");
    }

    [Fact]
    public async Task The_crew_before_does_not_stand_in_for_one_that_cannot_be_read()
    {
        var service = Refresh();
        // The profile now names crew 2, while the service still holds crew 1. Since crew 2 can't
        // be read, the model must become null: keeping the old one is right only while the profile
        // still names the same crew.
        _profile.CrewProfile = new CrewProfile { Id = 2 };
        _program.Backend.On(nameof(IRavura.GetCrew), _ => Task.FromResult(Result<CrewModel>.Error("refused", 400)));

        await service.RefreshCrewDataAsync();

        Assert.Null(service.Model);
    }

    [Fact]
    public void A_change_shows_although_the_first_answer_after_it_got_lost()
    {
        var (service, isLost) = (Refresh(), true);
        var changed = new CrewModel { Id = 1, Name = "Paper Kites", Members = _crew.Members };
        // The first answer is lost and the next one succeeds. The test refreshes just once, so the
        // service has to repeat the request by itself; IsLoggedIn answers true for that.
        _program.Backend.OnGet(nameof(IRavura.IsLoggedIn), () => true).On(nameof(IRavura.GetCrew), _ =>
        {
            var answer = isLost ? Result<CrewModel>.Error("no answer") : Result<CrewModel>.Success(changed);
            isLost = false;
            return Task.FromResult(answer);
        });

        service.RefreshCrewData();

        _program.WaitUntil(() => service.Model == changed);
    }

    [Fact]
    public void A_crew_muted_at_the_last_visit_can_be_muted_again_although_its_state_cannot_be_read()
    {
        // A mute without end, which the settings show as "Muted" on the first visit.
        var muted = new ChatInfo { MutedUntilTime = DateTime.MaxValue };
        _program.Backend.On(nameof(IRavura.GetChatById), _ => Task.FromResult(Result<ChatInfo>.Success(muted)));
        OpenSettings(Refresh());
        _program.WaitForText("Muted");
        _program.Get<PopupManager>().CloseAllPopups();
        _program.Rest(1);

        // On the second visit the state is unknown. A state remembered from the first visit would
        // make the tap mean unmuting; the choice of durations has to open instead.
        _program.Backend.On(nameof(IRavura.GetChatById), _ => Task.FromResult(Result<ChatInfo>.Error("no answer")));
        OpenSettings(_program.Get<CrewService>());
        _program.Tap("Notifications");

        _program.WaitForText("For 1 hour");
    }

    /// <summary>
    /// A failed request and an empty list must look different. The first offers another try, and
    /// only a successful answer with nothing in it may say that there are no requests.
    /// </summary>
    [Fact]
    public void Requests_that_could_not_be_read_are_not_called_none()
    {
        _crew.Members = [Member(ME, Role.Leader)];
        _program.Backend
            .On(nameof(IRavura.GetBlockedProfiles), _ => Task.FromResult(new ProfilesResult<Profile>("")))
            .On(nameof(IRavura.GetJoinRequests), _ => Task.FromResult(ArrayResult<CrewMemberRequest>.Error("no answer")));
        Refresh().OpenJoinRequests();

        _program.WaitForText("Try again");
        Assert.False(_program.Shows("No requests"));

        _program.Backend.On(nameof(IRavura.GetJoinRequests), _ => Task.FromResult(new ArrayResult<CrewMemberRequest>([])));
        _program.Tap("Try again");
        _program.WaitForText("No requests");
    }

    /// <summary>
    /// The server goes on listing a request until its answer is processed, so a refresh in between
    /// would bring it back. The service has to hide kiki during that time, leave robin alone, and
    /// show kiki again once the acceptance is refused.
    /// </summary>
    [Fact]
    public void A_request_stays_away_while_it_is_being_answered_and_comes_back_when_that_fails()
    {
        _crew.Members = [Member(ME, Role.Leader)];
        var (requests, answer) = (new[] { Request(7, "kiki"), Request(8, "robin") }, new TaskCompletionSource<Result>());
        _program.Backend
            .On(nameof(IRavura.GetBlockedProfiles), _ => Task.FromResult(new ProfilesResult<Profile>("")))
            .On(nameof(IRavura.GetJoinRequests), _ => Task.FromResult(new ArrayResult<CrewMemberRequest>(requests)))
            .On(nameof(IRavura.AcceptJoinCrewRequest), _ => answer.Task);
        var service = Refresh();
        service.OpenJoinRequests();
        _program.WaitForText("kiki");

        World.Current.Scenes.FindComponent<SidebarRequestListItem>()!.Accept();
        service.RefreshCrewData(); // as after the answer to another one
        _program.Rest(0.5f);
        Assert.Equal((false, true), (_program.Shows("kiki"), _program.Shows("robin")));

        answer.SetResult(new ErrorResult("refused", 400));
        _program.WaitForText("kiki");
    }

    [Fact]
    public async Task No_language_is_called_missing_while_the_line_is_down()
    {
        // Holds exactly two answers, a failure and a success, and a third Dequeue would throw. So
        // the two callers must share one request and its repetition, and both get the name.
        var answers = new Queue<ArrayResult<LanguageInfo>>([new("no answer"), new([new LanguageInfo { Id = 1, Name = "English" }])]);
        _program.Backend.OnGet(nameof(IRavura.IsLoggedIn), () => true)
            .On(nameof(IRavura.GetAvailableLanguages), _ => Task.FromResult(answers.Dequeue()));
        var service = _program.Get<CrewService>();

        var names = Task.WhenAll(service.GetLanguageName(1), service.GetLanguageName(1));
        _program.WaitUntil(() => names.IsCompleted);

        Assert.All(await names, name => Assert.Equal("English", name));
    }

    [Fact]
    public async Task The_next_user_reads_the_language_while_the_former_one_still_waits_for_it()
    {
        var languages = new ArrayResult<LanguageInfo>([new LanguageInfo { Id = 1, Name = "English" }]);
        var answers = new Queue<Task<ArrayResult<LanguageInfo>>>(
            [new TaskCompletionSource<ArrayResult<LanguageInfo>>().Task, Task.FromResult(languages)]);
        // The first request takes the task that never ends, the second the one with the languages.
        _program.Backend.On(nameof(IRavura.GetAvailableLanguages), _ => answers.Dequeue());
        var service = _program.Get<CrewService>();

        _ = service.GetLanguageName(1);
        // Must drop the request still under way. If the second call joined it, it would wait for
        // good, and the check that it is completed at once would fail.
        service.ClearUserData();
        var name = service.GetLanguageName(1);

        Assert.True(name.IsCompleted);
        Assert.Equal("English", await name);
    }

    [Fact]
    public void Who_founds_a_crew_can_go_back_while_the_name_is_checked()
    {
        // The check of the name never ends, so this shows that going back doesn't wait for it.
        _program.Backend.On(nameof(IRavura.ValidateCrewName), _ => new TaskCompletionSource<Result<ValidationResponse>>().Task);
        _program.Open(new CrewCreatePageArgs());
        var page = World.Current.Scenes.FindComponent<CreateCrewPage>()!;

        page.OnNextButton();
        page.OnBackButton();

        _program.WaitForPage(PageId.OnBoardingPage);
    }

    /// <summary>
    /// The user has left the page while the crew is still being founded. The welcome must reach him
    /// wherever he is; back on the creating page he is taken to his crew, and on the search page
    /// the offer to create one goes away.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_has_to_wait_until_his_crew_is_founded(bool comesBackIn)
    {
        var answer = LeaveWhileFounding();
        if (comesBackIn) _program.Open(new CrewCreatePageArgs());

        _profile.CrewProfile = new CrewProfile { Id = 1 };
        answer.SetResult(Result<CrewModel>.Success(_crew));

        // The answer carries the crew "Midnight Waffles", so this name is the one that was typed
        // on the page.
        _program.WaitForText("Welcome to Kites!");
        if (comesBackIn) _program.WaitForPage(PageId.CrewPage);
        else _program.WaitUntil(() => !_program.Shows("Create crew"));
    }

    [Fact]
    public void Who_founds_a_crew_has_it_before_his_profile_is_read_again()
    {
        var service = Refresh(); // of a crew that he has left on another device
        var founded = new CrewModel { Id = 2, Name = "Kites", Members = [Member(ME, Role.Leader)] };
        _program.Backend
            .On(nameof(IRavura.CreateCrew), _ => Task.FromResult(Result<CrewModel>.Success(founded)))
            .On(nameof(IRavura.GetCrew), args => Task.FromResult(Result<CrewModel>.Success((long)args[0]! == founded.Id ? founded : _crew)));

        // _profile still names crew 1 at this point. A refresh that trusted it would read
        // "Midnight Waffles"; the founded crew 2 has to win over the older profile.
        _ = service.Found(new SaveCrewModel { Name = "Kites" }, [], isAwaited: () => true);
        service.RefreshCrewData();

        _program.WaitUntil(() => service.Model?.Name == "Kites");
    }

    [Fact]
    public void A_profile_that_was_asked_for_before_a_crew_was_founded_does_not_hide_it()
    {
        _profile.CrewProfile = null;
        var (service, me) = (_program.Get<CrewService>(), _program.Get<LocalUserDataHolder>());
        service.RefreshCrewData();
        _program.WaitUntil(() => me.UserProfile is not null);
        // The order matters: the reading started first takes the pending answer, and a later one
        // gets the profile that already has the crew.
        var answers = new Queue<Task<ProfileResult<Profile>>>();
        var late = new TaskCompletionSource<ProfileResult<Profile>>();
        answers.Enqueue(late.Task);
        answers.Enqueue(Task.FromResult(new ProfileResult<Profile>(new Profile { MainGroupId = ME, CrewProfile = new CrewProfile { Id = 1 } })));
        _program.Backend
            .On(nameof(IRavura.GetMyProfile), _ => answers.Dequeue())
            .On(nameof(IRavura.CreateCrew), _ => Task.FromResult(Result<CrewModel>.Success(_crew)));

        var reading = me.DownloadProfile(refreshUserInfo: false);
        _ = service.Found(new SaveCrewModel { Name = "Kites" }, [], isAwaited: () => true);
        // This profile was asked for before the founding and arrives after it, without a crew.
        // Taking it as it stands would make the new crew vanish again.
        late.SetResult(new ProfileResult<Profile>(new Profile { MainGroupId = ME }));
        _program.WaitUntil(() => reading.IsCompleted);

        Assert.Equal(_crew.Id, me.UserProfile?.CrewProfile?.Id);
    }

    /// <summary>
    /// Founding fails without an answer, so the service has to look into the profile to learn
    /// whether the crew exists. The user logs out during that reading, and the outcome no longer
    /// concerns whoever sits at the device.
    /// </summary>
    [Fact]
    public void Who_logs_out_while_his_crew_is_founded_is_told_nothing_of_it()
    {
        var (answer, profile) = (LeaveWhileFounding(), new TaskCompletionSource<ProfileResult<Profile>>());
        using var login = new CancellationTokenSource();
        _program.Backend.On(nameof(IRavura.GetMyProfile), _ => profile.Task);
        var lost = Result<CrewModel>.Error("no answer");
        // Ties the answer to the login that made the request, so that cancelling the token marks
        // it as belonging to a user who has gone.
        lost.Login = login.Token;
        answer.SetResult(lost);

        login.Cancel();
        profile.SetResult(ProfileResult<Profile>.CanceledInstance());
        _program.Rest(0.5f);

        Assert.False(_program.Shows("Your crew couldn't be created. Try again."));
    }

    [Fact]
    public void A_name_that_is_typed_while_another_is_checked_is_checked_too()
    {
        List<string> isChecked = [];
        var first = new TaskCompletionSource<Result<ValidationResponse>>();
        var free = Result<ValidationResponse>.Success(new ValidationResponse { IsValid = true });
        _program.Backend
            .On(nameof(IRavura.ModerateTextContent), _ => Task.FromResult(ModeratedContentResult.Success(true, null)))
            .On(nameof(IRavura.ValidateCrewName), args =>
            {
                isChecked.Add((string)args[0]!);
                // Just the first check is held back; the later ones are answered at once.
                return isChecked.Count == 1 ? first.Task : Task.FromResult(free);
            });
        _program.Open(new CrewCreatePageArgs());
        _program.Select<CreateCrewPage>();
        _program.Type("Kites");
        _program.Tap("Continue");

        _program.Select<CreateCrewPage>();
        _program.Type("!");
        // "Kites" is found to be free, but the input now says "Kites!". The page must stay at the
        // name step instead of going on with a name that was never checked.
        first.SetResult(free);
        _program.Rest(0.2f);
        Assert.True(_program.Shows("Choose a name"));

        _program.Tap("Continue");
        _program.WaitForText("Description");
        Assert.Equal(["Kites", "Kites!"], isChecked);
    }

    [Fact]
    public void Who_joins_a_crew_and_goes_on_is_welcomed_wherever_he_is()
    {
        _profile.CrewProfile = null;
        _crew.IsPublic = true;
        var answer = new TaskCompletionSource<Result>();
        _program.Backend.On(nameof(IRavura.SendJoinRequest), _ => answer.Task);
        _program.Open(new CrewInfoPageArgs(_crew.ToCrewShortInfo()));
        _program.Tap("Join crew");
        // The user leaves the page of the crew before the answer. He still has to be welcomed, but
        // without being torn away from the page he is on now.
        _program.Open(new CrewCreatePageArgs());

        _profile.CrewProfile = new CrewProfile { Id = 1 };
        answer.SetResult(new SuccessResult());

        _program.WaitForText("Welcome to Midnight Waffles!");
        Assert.True(_program.Pages.IsCurrentPage(PageId.CrewCreate));
    }

    /// <summary>
    /// The list was read while the crew had one member. After the answer it has to show 2/20 and
    /// drop the offer to create a crew, although the user went back before he was in.
    /// </summary>
    [Fact]
    public void Who_joins_a_crew_and_goes_back_at_once_is_counted_in_the_list()
    {
        _profile.CrewProfile = null;
        _crew.IsPublic = true;
        var answer = new TaskCompletionSource<Result>();
        _program.Backend.On(nameof(IRavura.SendJoinRequest), _ => answer.Task)
            .On(nameof(IRavura.GetCrewsList), _ => Task.FromResult(ArrayResult<CrewShortInfo>.Success([_crew.ToCrewShortInfo()])));
        _program.Open(new CrewSearchPageArgs());
        _program.WaitForText("1/20");
        _program.Tap("Midnight Waffles");
        _program.WaitForText("Join crew");
        _program.Tap("Join crew");
        _program.Pages.MoveBack();
        _program.WaitForPage(PageId.CrewSearch);
        // Makes sure that the button is there before the answer, since its absence at the end
        // would prove nothing otherwise.
        _program.WaitForText("Create crew");

        (_profile.CrewProfile, _crew.MembersCount) = (new CrewProfile { Id = 1 }, 2);
        answer.SetResult(new SuccessResult());

        _program.WaitForText("2/20");
        Assert.False(_program.Shows("Create crew"));
    }

    /// <summary>
    /// Both changes are requested before the first is saved. The second must wait for the first and
    /// then read the crew again; if it were built at once, it would send the old name with the new
    /// description.
    /// </summary>
    [Fact]
    public void A_change_that_is_made_while_another_is_saved_keeps_it()
    {
        var answer = new TaskCompletionSource<Result<CrewModel>>();
        List<SaveCrewModel> saved = [];
        _program.Backend.On(nameof(IRavura.UpdateCrewData), args =>
        {
            saved.Add((SaveCrewModel)args[1]!);
            return answer.Task;
        });
        var service = Refresh();
        _program.Rest(0.1f); // from here on the world's main thread takes the answers

        _ = service.UpdateCrewNameAsync("Noon Waffles");
        _ = service.UpdateCrewDescription("We dance at noon");
        _program.WaitUntil(() => saved.Count > 0);
        // The server's crew takes the new name before the answer, so the second save finds it
        // there. Its own request gets the same answer, which is completed by then.
        _crew.Name = "Noon Waffles";
        answer.SetResult(Result<CrewModel>.Success(_crew));

        _program.WaitUntil(() => saved.Count == 2);
        Assert.Equal(("Noon Waffles", "We dance at noon"), (saved[1].Name, saved[1].Description));
    }

    /// <summary>
    /// The text goes from midnight to noon and back while noon is being saved. Compared with the
    /// text the editor opened with, nothing has changed, so the second save has to be weighed
    /// against what was last sent.
    /// </summary>
    [Fact]
    public void A_text_that_is_changed_back_while_it_is_saved_is_saved_again()
    {
        var answer = new TaskCompletionSource<Result<CrewModel>>();
        List<string> saved = [];
        _program.Backend
            .On(nameof(IRavura.ModerateTextContent), _ => Task.FromResult(ModeratedContentResult.Success(true, null)))
            .On(nameof(IRavura.UpdateCrewData), args =>
            {
                saved.Add(((SaveCrewModel)args[1]!).Description);
                return answer.Task;
            });
        _crew.Description = "We dance at midnight";
        var popup = OpenEditor();
        popup.EditDescription();
        var input = popup.GetComponentInChildren<InputField>()!;

        input.Text = "We dance at noon";
        popup.Save();
        _program.WaitUntil(() => saved.Count == 1);
        input.Text = "We dance at midnight";
        answer.SetResult(Result<CrewModel>.Success(_crew));
        _program.Rest(0.5f);
        popup.Save();

        _program.WaitUntil(() => saved.Count == 2);
        Assert.Equal("We dance at midnight", saved[1]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_choice_that_is_changed_while_it_is_saved_can_be_saved_too(bool isLanguage)
    {
        var answer = new TaskCompletionSource<Result<CrewModel>>();
        // Records both fields at each save, so the test also sees that the one that wasn't edited
        // keeps its value.
        List<(bool IsPublic, long? LanguageId)> saved = [];
        _program.Backend
            .On(nameof(IRavura.GetAvailableLanguages), _ => Task.FromResult(new ArrayResult<LanguageInfo>(
                [new LanguageInfo { Id = 1, Name = "English" }, new LanguageInfo { Id = 2, Name = "Deutsch" }])))
            .On(nameof(IRavura.UpdateCrewData), args =>
            {
                var crew = (SaveCrewModel)args[1]!;
                saved.Add((crew.IsPublic, crew.LanguageId));
                return answer.Task;
            });
        _crew.LanguageId = 1;
        var popup = OpenEditor();
        if (isLanguage) popup.EditLanguage();
        else popup.EditPrivacy();
        _program.Rest(0.5f);

        _program.Tap(isLanguage ? "Deutsch" : "Open for anyone");
        popup.Save();
        _program.WaitUntil(() => saved.Count == 1);
        // Goes back to the value from before the first save while that save is still open. For the
        // language the saves carry 2 and then 1, for privacy true and then false.
        _program.Tap(isLanguage ? "English" : "Requires application");
        answer.SetResult(Result<CrewModel>.Success(_crew));
        _program.Rest(0.5f);
        popup.Save();

        _program.WaitUntil(() => saved.Count == 2);
        Assert.Equal(isLanguage ? [(false, 2), (false, 1)] : [(true, 1), (false, 1)], saved);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_closes_the_editor_while_a_photo_is_uploaded_decides_what_becomes_of_it(bool isDiscarded)
    {
        var answer = new TaskCompletionSource<ConvertingResult>();
        // The conversion of the jpg is held back; other formats, such as the small png, are done
        // at once. Thus the upload is still running when the user closes the editor.
        _program.Backend.On(nameof(IRavura.ConvertAsync), args =>
            (string)args[2]! == "jpg" ? answer.Task : Task.FromResult(ConvertingResult.GetSuccessResult("small.png", "0")));
        var popup = OpenEditor();
        MediaGallery.Current.ShowPicker = (_, _) => Task.FromResult<string?>(ContentFolder.PathOf("storage/CrewBannerBackground.jpg"));
        popup.GetComponentInChildren<FileUploadWidget>()!.ShowGallery();
        _program.WaitUntil(() => _program.Backend.Calls.Contains(nameof(IRavura.ConvertAsync)));

        popup.Back();
        _program.WaitForText("Discard your changes?");
        _program.Rest(1);
        // Discarding ends the upload for the user: its late answer must not ask anything, not even
        // in an editor opened anew. If the question is left unanswered, the finished photo brings
        // its own question, and the one about discarding goes away.
        if (isDiscarded)
        {
            _program.Tap("Discard");
            _program.WaitUntil(() => !_program.Shows("Edit crew"));
            OpenEditor();
        }

        answer.SetResult(ConvertingResult.GetSuccessResult("photo.jpg", "1"));
        if (!isDiscarded) _program.WaitForText("Change the photo?");
        _program.Rest(1);

        Assert.Equal((!isDiscarded, false), (_program.Shows("Change the photo?"), _program.Shows("Discard your changes?")));
    }

    /// <summary>
    /// Saving the name also sends the message of the day as it was then, "Kites at four". If the
    /// new message went out during that save, the save would write the old one over it, so posting
    /// has to wait until the save is through.
    /// </summary>
    [Fact]
    public void A_message_of_the_day_is_not_undone_by_what_is_saved_meanwhile()
    {
        var arrival = new TaskCompletionSource();
        _crew.MessageOfDay = "Kites at four";
        _program.Backend
            .On(nameof(IRavura.UpdateCrewData), args => Save((SaveCrewModel)args[1]!))
            .On(nameof(IRavura.SetMessageOfTheDay), args =>
            {
                _crew.MessageOfDay = (string)args[1]!;
                return Task.FromResult<Result>(new SuccessResult());
            });
        var service = Refresh();

        _ = service.UpdateCrewNameAsync("Noon Waffles");
        _program.WaitUntil(() => _program.Backend.Calls.Contains(nameof(IRavura.UpdateCrewData)));
        var posting = service.UpdateMotD("Kites at five");
        arrival.SetResult();
        _program.WaitUntil(() => posting.IsCompleted);
        _program.Rest(0.2f);

        Assert.Equal("Kites at five", _crew.MessageOfDay);

        async Task<Result<CrewModel>> Save(SaveCrewModel crew)
        {
            await arrival.Task;
            // Writes what the request carried, as late as the request arrives. This is what would
            // bring an outdated message back.
            _crew.MessageOfDay = crew.MessageOfDay;
            return Result<CrewModel>.Success(_crew);
        }
    }

    [Fact]
    public void Who_was_removed_learns_it_in_the_inbox_and_can_look_for_another_crew()
    {
        // The service must hold the crew first; without it there would be no membership to lose
        // when the inbox opens.
        Refresh();
        _program.Backend
            .On(nameof(IRavura.GetImageFromCache), _ => Result<Texture>.Error(""))
            .On(nameof(IRavura.GetMyChats), _ => Task.FromResult(new ArrayResult<ChatShortInfo>([])))
            .On(nameof(IRavura.GetMyCrewChat), _ => Task.FromResult(Result<ChatShortInfo>.Error("NotFound", 404)))
            .On(nameof(IRavura.GetCrew), _ => Task.FromResult(Result<CrewModel>.Error("NotFound", 404)))
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(new Profile { MainGroupId = ME })));

        _program.Open(new InboxPageArgs());

        _program.WaitForText("You are no longer in this crew");
        _program.WaitForText("Find your crew");
    }

    private static CrewMemberRequest Request(long id, string name) =>
        new() { Id = id, Group = new GroupShortInfo { Id = id, Nickname = name } };

    /// <summary>
    /// The nickname is the id as text, so member 3 appears in messages as "3 now leads the crew".
    /// </summary>
    private static CrewMember Member(long id, Role role) =>
        new() { Group = new GroupShortInfo { Id = id, Nickname = $"{id}" }, RoleId = (long)role };

    /// <summary>
    /// The editor works on the crew held by the service, hence the Refresh first. May be called
    /// again after the popup was closed, and returns the popup now in the scene.
    /// </summary>
    private EditCrewPopup OpenEditor()
    {
        Refresh();
        _program.Get<PopupManager>().ShowPopup(new EditCrewPopupConfiguration());
        _program.Rest(1);
        return World.Current.Scenes.FindComponent<EditCrewPopup>()!;
    }

    /// <summary>
    /// The service must already hold a crew. Returns with the settings tab open and a little time
    /// given for the state of the chat to be read.
    /// </summary>
    private void OpenSettings(CrewService service)
    {
        service.OpenCrewSidebar();
        _program.Rest(1);
        _program.Tap("Settings");
        _program.Rest(0.5f);
    }

    /// <summary>The server has still to answer.</summary>
    private TaskCompletionSource<Result<CrewModel>> LeaveWhileFounding()
    {
        _profile.CrewProfile = null;
        var answer = new TaskCompletionSource<Result<CrewModel>>();
        var free = Result<ValidationResponse>.Success(new ValidationResponse { IsValid = true });
        _program.Backend
            .OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.GetCrewsList), _ => Task.FromResult(ArrayResult<CrewShortInfo>.Success([])))
            .On(nameof(IRavura.ModerateTextContent), _ => Task.FromResult(ModeratedContentResult.Success(true, null)))
            .On(nameof(IRavura.ValidateCrewName), _ => Task.FromResult(free))
            .On(nameof(IRavura.GetAvailableLanguages), _ => Task.FromResult(new ArrayResult<LanguageInfo>([])))
            .On(nameof(IRavura.GetFriends), _ => Task.FromResult(new ProfilesResult<Profile>([])))
            .On(nameof(IRavura.GetChatById), _ => Task.FromResult(Result<ChatInfo>.Error("")))
            .On(nameof(IRavura.GetChatMessages), _ => Task.FromResult(new ArrayResult<ChatMessage>([])))
            .On(nameof(IRavura.CreateCrew), _ => answer.Task);
        // Opened first so that going back from the creating page ends at the search, where "Create
        // crew" is offered.
        _program.Open(new CrewSearchPageArgs());
        _program.Open(new CrewCreatePageArgs());
        _program.Select<CreateCrewPage>();
        _program.Type("Kites");
        var page = World.Current.Scenes.FindComponent<CreateCrewPage>()!;
        // Goes through the steps of the page with the typed name; the pause lets the answers to
        // each step be handled before the next. Friends and languages are empty, so nothing has to
        // be chosen on the way.
        for (var step = 1; step <= 6; step++)
        {
            page.OnNextButton();
            _program.Rest(0.1f);
        }

        // Without this check a changed number of steps would show up later as a welcome that never
        // comes.
        Assert.Contains(nameof(IRavura.CreateCrew), _program.Backend.Calls);
        page.OnBackButton();
        _program.WaitForPage(PageId.CrewSearch);
        _program.WaitForText("Create crew");
        return answer;
    }

    /// <summary>
    /// Somebody else leads here, so leaving needs neither a handover nor a deletion and goes
    /// straight to "Leave the crew?".
    /// </summary>
    private CrewService RefreshAsMember()
    {
        _crew.Members = [Member(ME, Role.Elder), Member(SOMEBODY, Role.Leader)];
        return Refresh();
    }

    /// <summary>
    /// Waits until the crew has arrived, so the profile must name a crew and GetCrew must answer.
    /// Tests that need a pending or failing answer register it after this call.
    /// </summary>
    private CrewService Refresh()
    {
        var service = _program.Get<CrewService>();
        _program.Rest(0.1f); // before the first frame xUnit would wait for what the service begins, also for what a test never answers
        service.RefreshCrewData();
        _program.WaitUntil(() => service.Model is not null);
        return service;
    }
}
