/*
 * Plays the life of one crew from both sides, in five visits that alternate between two users.
 * State passes from visit to visit through the crew itself: a request left open in one visit is
 * accepted in a later one, and the new leader invites the founder back after she has left. The
 * visits therefore work only in the order in which Run makes them. The helpers drive the interface
 * by taps and waits, and look into CrewService where the screen alone would not prove the result.
 */
using Engine.UI;
using Modules.Crew;
using Navigation.Bar;
using Navigation.Args;
using UIManaging.Common.Rewards;
using UIManaging.Pages.Crews;
using UIManaging.Pages.Crews.TrophyHunt;
using UIManaging.Pages.Home;
using UIManaging.Pages.Notifications;

namespace Kavomi.Walk.Walks;

/// <summary>The sample user claims rewards and leaves her crew; she founds one, which a second user joins and takes over.</summary>
internal sealed class CrewWalk : Walk
{
    /// <summary>
    /// Typed when the crew is founded, then looked for in the search, in the invitation and on the
    /// crew page. AskToJoin searches for "Paper", so the name has to keep that word.
    /// </summary>
    private const string NAME = "Paper Comets";

    protected override void Run()
    {
        SetServerSetting("SampleUsers:Active", "false"); // they would ask to join the new crew too
        VisitAs("sunny", user =>
        {
            OpenFromProfile(user, PageId.CrewPage);
            WriteInChat(user);
            ClaimRewards(user);
            Leave(user);
            Found(user);
        });
        // The request stays open when this visit ends; AcceptAndHandOver needs it in the next one.
        VisitAs("robin", AskToJoin);
        VisitAs("sunny", user =>
        {
            OpenFromProfile(user, PageId.CrewPage);
            AcceptAndHandOver(user);
            Leave(user);
        });
        VisitAs("robin", user =>
        {
            OpenFromProfile(user, PageId.CrewPage);
            Invite(user, "sunny");
        });
        VisitAs("sunny", AcceptInvitation);
    }

    private static void OpenFromProfile(User user, PageId page)
    {
        // The profile button is tapped from other pages only, so the method can be called wherever
        // the user happens to be, as long as the navigation bar is there.
        if (!user.Pages!.IsCurrentPage(PageId.UserProfile)) user.Tap<NavBarProfileButton>();
        user.WaitForPage(PageId.UserProfile);
        user.WaitForData();
        user.Tap<ProfileCrewButton>();
        user.WaitForPage(page);
    }

    private static void OpenSearch(User user)
    {
        if (!user.Pages!.IsCurrentPage(PageId.HomePage)) user.Tap<NavBarStyleButton>();
        user.WaitForPage(PageId.HomePage);
        user.Tap("Claim"); // what a past season has left, at the first visit
        user.Tap<ResponsiveCrewButton>();
        user.WaitForPage(PageId.CrewSearch);
    }

    private static void WriteInChat(User user)
    {
        user.Tap(Target.Named("MessageInput"));
        new ChatUser(user).Send("Waffles at noon?");
        user.TakePicture("chat");
        user.Tap(Target.Named("CloseNotice"));
        user.WaitUntilGone(Target.Named("CloseNotice"));
    }

    private static void ClaimRewards(User user)
    {
        user.Tap("Trophy hunt");
        // Waits until a reward can be claimed, so that the picture does not show the page half
        // loaded.
        user.WaitFor<CurrencyRewardView>(tile => tile.State == RewardState.Available);
        user.TakePicture("trophy-hunt");
        user.Tap<LootboxRewardView>(tile => tile.State == RewardState.Available);
        user.Tap("Open");
        user.WaitFor("Awesome");
        // The prize counts as shown once the winner stands less than one unit from the middle of
        // the scroller: -0.4 will do, 12 is still rolling.
        user.WaitUntil(
            () => Math.Abs(user.WaitFor<LootboxRewardsScroller>().Winner!.SceneObject.Rect!.AnchoredPosition.X) < 1, "the prize");
        user.TakePicture("loot-box");
        user.Tap("Awesome");
        user.Tap<CurrencyRewardView>(tile => tile.Reward?.SoftCurrency == 50);
        // The two are the loot box and the 50 of soft currency claimed above. The count comes from
        // the crew's model, not from the look of the tiles.
        user.WaitUntil(() => user.Get<CrewService>().Model!.Competition.ClaimedRewardIds.Count == 2, "two claimed rewards");
        user.Tap(Target.Named("Top crews"));
        user.WaitFor("The Umbrellas");
        user.TakePicture("top-crews");
        user.PressEscape();
    }

    private static void Leave(User user)
    {
        user.Tap(Target.Named("Options"));
        user.Tap("Settings");
        user.TakePicture("settings");
        user.Tap("Leave crew");
        user.Tap("Leave");
        // Both must hold: the service has dropped the crew, and the crew page is no longer the
        // current one.
        user.WaitUntil(() => user.Get<CrewService>().Model is null && !user.Pages!.IsCurrentPage(PageId.CrewPage), "the way out");
        // Found goes on from here and first asks which page is current, so the change of page has
        // to be over.
        user.WaitUntil(() => !user.Pages!.IsChangingPage, "the next page");
    }

    private static void Found(User user)
    {
        OpenSearch(user);
        user.WaitFor("The Umbrellas");
        user.TakePicture("search");
        user.Tap("Create crew");
        user.WaitForPage(PageId.CrewCreate);
        user.Tap<InputField>();
        user.Type(NAME);
        user.Tap("Continue");
        // The steps share the label "Continue". Without this wait the next tap could still meet
        // the button of the step before.
        user.WaitFor("2 of 6");
        user.Tap("Continue");
        user.Tap("English");
        user.Tap("Continue");
        user.Tap("Requires application");
        user.Tap("Continue");
        // The answer is laid ready before the tap that opens the picker.
        user.AnswerNextPicker(Path.Combine(WorldSettings.FindContent(), "storage/loading_background_0.jpg"));
        user.Tap(Target.Named("Photo"));
        // The button can be tapped and is no longer busy, which tells that the photo has been
        // taken in.
        user.WaitFor<ProgressButton>(button => button is { Interactable: true, IsBusy: false });
        user.TakePicture("photo");
        user.Tap("Continue");
        user.Tap("Create crew");
        user.WaitForPage(PageId.CrewPage);
        user.Tap("About");
        user.WaitFor("1/20");
        user.TakePicture("about");
    }

    private static void AskToJoin(User user)
    {
        OpenSearch(user);
        user.Tap<InputField>();
        user.Type("Paper");
        // This other crew does not match "Paper", so its disappearance shows that the list has
        // been filtered before a row is tapped.
        user.WaitUntilGone("The Umbrellas");
        user.Tap(NAME);
        user.Tap("Ask to join");
        user.WaitFor("Request sent");
    }

    private static void AcceptAndHandOver(User user)
    {
        // Needs the crew page of a crew that this user leads, with robin's request open.
        // Afterwards robin leads, and the caller can let this user leave.
        var crews = user.Get<CrewService>();
        user.Tap(Target.Named("Options"));
        user.Tap("Requests");
        user.Tap(Target.Named("Accept"));
        user.WaitFor("No requests");
        // An empty list of requests does not yet prove a new member, so the crew's model has to
        // name robin before his row is looked for.
        user.WaitUntil(() => crews.Model!.Members.Any(member => member.Group.Nickname == "robin"), "the new member");
        user.Tap("Members");
        // Matches robin's row once it offers options, not merely once it is there.
        user.Tap<CrewMemberRow>(row => row.ContextData is { HasOptions: true, Group.Nickname: "robin" });
        user.Tap("Elder");
        user.WaitFor("Elder – 1");
        user.TakePicture("manage-member");
        user.Tap("Transfer ownership");
        user.Tap("Confirm");
        user.WaitFor("robin now leads the crew");
        // The message has to be gone, and the rights of the former leader with it, before the
        // members are pictured.
        user.WaitUntilGone("robin now leads the crew");
        user.WaitUntil(() => !crews.LocalUserIsLeader, "the new leader");
        user.WaitUntilGone("Transfer ownership");
        user.TakePicture("members");
        user.PressEscape();
    }

    private static void Invite(User user, string friend)
    {
        // A description of the row, looked up anew at each use. That is why it can stand for the
        // row before the search and for the one found by it.
        var row = Target.Of<CrewInviteListItem>(item => item.ContextData?.NickName == friend);
        user.Tap(Target.Named("Options"));
        user.Tap("Invite");
        user.Tap("One by one");
        user.WaitFor(row);
        user.TakePicture("invite-friends");
        user.Tap(Target.Of<InputField>().Inside(Target.Of<CrewInviteFriendsSearchView>()));
        user.Type(friend);
        // The friend is already listed before the search. Waiting until that row goes keeps the
        // next tap from landing on it just as the list is replaced.
        user.WaitUntilGone(row);
        // The text is made a target first, so that it can be narrowed to the friend's row; others
        // may carry the same label.
        user.Tap(((Target)"Invite").Inside(row));
        user.WaitFor(((Target)"Invited").Inside(row));
        user.TakePicture("invited");
    }

    private static void AcceptInvitation(User user)
    {
        user.Tap<NavBarStyleButton>();
        user.WaitForPage(PageId.HomePage);
        user.Tap<NotificationPageButton>();
        user.Tap(Target.Containing($"invites you to {NAME}"));
        user.WaitForPage(PageId.CrewInfo);
        user.TakePicture("invitation");
        user.Tap("Accept invitation");
        user.WaitForPage(PageId.CrewPage);
        user.WaitFor(NAME);
        // Robin was alone after the founder left, so her return makes two.
        Expect(user.Get<CrewService>().Model!.Members.Count == 2, "two members");
    }
}
