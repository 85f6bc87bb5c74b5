/*
 * Walks through the ways to find and follow people, over four visits that build on each other. The
 * first, as sunny, reports a video, swipes cards, searches, looks in contacts and copies an
 * invitation link into _link. The second opens that link as a newcomer who signs up and claims
 * coins. The third opens it as sunny again, who is turned down as a newcomer but collects the
 * inviter's reward. The last uses a damaged link and an empty contacts file. The order matters:
 * without the link and the accepted invitation, the later visits have nothing to work with.
 */
using System.Numerics;
using Engine.Device;
using Navigation.Args;
using Navigation.Bar;
using UIManaging.Common.Portraits;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.FollowersManagement.Recommendations;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.ContactsPage;
using UIManaging.Pages.DiscoverPeoplePage;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.ReportPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>
/// Finds friends in every way that there is, and reports a video. A friend comes through the user's invitation, and both get their
/// coins; links that lead nowhere are met with a plain word.
/// </summary>
internal sealed class FriendsWalk : Walk
{
    /// <summary>
    /// Coins that the newcomer's balance must grow by, exactly.
    /// </summary>
    private const int REWARD = 100;

    /// <summary>
    /// Filled by ShareLink at the end of the first visit and read by the visits after it; empty
    /// until then.
    /// </summary>
    private string _link = "";

    protected override void Run()
    {
        SetServerSetting("SampleUsers:Active", "false");
        VisitAs("sunny", user =>
        {
            ReportVideo(user);
            SwipeCards(user);
            OpenDiscoverPeople(user);
            FindContacts(user);
            ShareLink(user);
        });

        // The next visit signs up as a new person, so the user data left by the first one has to
        // go before it starts.
        foreach (var file in Directory.GetFiles(DataFolder, "user_data*")) File.Delete(file);
        Visit(AcceptInvitation, _link);
        FollowLink(_link, "Invitations are for new people. You're here already!", ClaimReward);
        // Emptied for FindNobody, which expects a page without contacts. It must come after
        // FindContacts, which needs Dana in the list.
        File.WriteAllText(Path.Combine(DataFolder, "contacts.vcf"), "");
        // Without its last two characters the link still has its form but names no invitation: a
        // code ending in "abcd" would end in "ab".
        FollowLink(_link[..^2], "This invitation doesn't work. Ask your friend for a new link.", FindNobody);
    }

    /// <summary>What the program says to the link may come before the feed, and goes after three seconds.</summary>
    private void FollowLink(string link, string answer, Action<User> visit)
    {
        // Puts sunny's login in place, since the visit before may have ended as somebody else.
        StoreLogin("sunny");
        Visit(user =>
        {
            // Awaited before the page, as the message is short-lived and could be over by the time
            // the feed has come.
            user.WaitFor(answer);
            user.WaitForPage(PageId.Feed);
            user.WaitForData();
            visit(user);
        }, link);
    }

    private static void ReportVideo(User user)
    {
        user.WaitFor<FeedManagerView>(feed => feed.TargetVideoView is { IsPlaying: true });
        user.Tap(Target.Named("More").Inside(Target.Of<FeedVideoActions>()));
        user.TakePicture("video-options");
        user.Tap("Report video");
        user.WaitForPage(PageId.ReportPage);
        user.Tap<ReportReasonDropdown>();
        user.TakePicture("report-reasons");
        user.Tap("Spam or scam");
        user.Tap<InputField>();
        user.Type("Sells hats that don't exist.");
        // The sentence has 28 characters, and 272 is what remains of 300: the count of characters
        // left has followed the typing.
        user.WaitFor("272");
        user.TakePicture("report");
        user.Tap("Send report");
        user.WaitFor("Your report has arrived.");
        user.TakePicture("reported");
        user.Tap("OK");
        user.WaitForPage(PageId.Feed);
    }

    /// <summary>The popup itself comes after rating videos.</summary>
    private static void SwipeCards(User user)
    {
        var ravura = user.Get<IRavura>();
        // The order of these three is the order of the cards, and the check on who is followed
        // relies on it.
        var people = new long[] { 48, 49, 50 }.Select(id => user.Await(ravura.GetProfile(id)).Profile).ToArray();
        var (popups, isClosed) = (user.Get<PopupManager>(), false);
        // The callback runs when the cards are done. It notes that in isClosed and opens the page
        // of followers, which the walk waits for below.
        popups.SetupPopup(new SwipeToFollowPopupConfiguration(people, _ =>
        {
            isClosed = true;
            user.Pages!.MoveNext(new UserFollowersPageArgs());
        }));
        popups.ShowPopup(PopupType.SwipeToFollowPopup);
        user.WaitFor("1 of 3");
        user.TakePicture("cards");
        var card = Target.Of<SwipeToFollowUserCard>();
        // A drag to the right follows and one to the left passes by. The third card is followed
        // with the button, so 48 and 50 end up followed and 49 does not.
        user.Drag(card, new Vector2(500, 0));
        user.WaitFor("2 of 3");
        user.Drag(card, new Vector2(-500, 0));
        user.WaitFor("3 of 3");

        // The next card takes no tap while it is still on its way.
        user.Locate(card);
        user.Tap(Target.Named("Follow").Inside(Target.Of<SwipeToFollowPopup>()));
        user.WaitForPage(PageId.FollowersPage);
        user.WaitUntilGone(Target.Of<SwipeToFollowPopup>());
        Expect(isClosed, "that the cards tell when they are done");
        // Asks the server anew at each try, because a follow may reach it later than the screen
        // shows it. The answers must match in order: yes, no, yes.
        user.WaitUntil(
            () => people.Select(person => IsFollowed(person.MainGroupId)).SequenceEqual([true, false, true]),
            "the server to know of the first and the last");
        user.GoBack();
        user.WaitForPage(PageId.Feed);

        bool IsFollowed(long person) => user.Await(ravura.GetProfile(person)).Profile.YouFollowUser;
    }

    private static void OpenDiscoverPeople(User user)
    {
        user.Tap("Me");
        user.WaitForPage(PageId.UserProfile);
        user.Tap("Friends");
        user.WaitForPage(PageId.FollowersPage);
        user.TakePicture("friends");
        user.Tap(Target.Of<UserPortraitView>().Inside(Target.Of<FollowRecommendationItemView>()).At(0));
        user.WaitForPage(PageId.UserProfile);
        user.GoBack();
        user.WaitForPage(PageId.FollowersPage);
        user.Tap<DiscoverPeoplePageButton>();
        user.WaitForPage(PageId.DiscoverPeoplePage);
        user.TakePicture("find-friends");
        user.Tap<SearchPanelView>();
        user.Type("kiko");
        user.WaitFor(((Target)"kikoandsol").Inside(Target.Of<SearchListView>()));
        user.TakePicture("search");
        // Four letters, as many as "kiko" has. With the search empty, the page shows its own
        // entries again, which the next steps tap.
        user.Erase(4);
        user.WaitFor("Share your link");
    }

    private static void FindContacts(User user)
    {
        // Access is refused first and granted afterwards, so that both the explanation and the
        // list are seen in one visit.
        user.Tap("Look in your contacts");
        user.Tap("Not now");
        user.WaitFor("Kavomi can't see your contacts");
        user.TakePicture("contacts-refused");
        user.Tap("Allow contacts");
        user.Tap("Allow");
        user.WaitFor("dune.dana");
        user.TakePicture("contacts");
        // Looks for the button inside Dana's own row, as other rows may offer the same words. A
        // row that has no data yet doesn't match.
        user.Tap(((Target)"Follow back").Inside(Target.Of<ContactWithAccountItemView>(view => view.ContextData?.Name == "Dana")));
        user.WaitUntil(() => user.Await(user.Get<IRavura>().GetProfile(47)).Profile.YouFollowUser, "to follow Dana");
        user.Tap("Invite");
        user.WaitFor("+44 1632 960999");
        user.TakePicture("text-message");
        user.Tap("Cancel");
        user.WaitUntilGone("Text message");
        user.GoBack();
        user.WaitForPage(PageId.DiscoverPeoplePage);
    }

    private void ShareLink(User user)
    {
        user.Tap("Share your link");
        user.TakePicture("share");
        user.Tap("Copy");
        user.WaitUntilGone("Copy");
        // The link is the last line of the copied text. A text of one line gives that line itself,
        // and the check below then tells whether it is a link.
        _link = Clipboard.Current.Text.Split('\n')[^1];
        Expect(_link.StartsWith("https://"), $"a link, not {_link}");
    }

    private static void AcceptInvitation(User user)
    {
        SignUpWalk.SignUpQuickly(user);
        user.Tap<NavBarStyleButton>();
        user.WaitForPage(PageId.HomePage);
        user.WaitFor("You came through sunny. This is for you:");
        user.TakePicture("welcome");
        // Read before the claim, as the reward is checked as a difference: from 50 coins the
        // balance must come to 150.
        var before = user.Coins;
        user.Tap("Claim and follow");
        user.WaitUntil(() => user.Get<LocalUserDataHolder>().UserBalance.SoftCurrencyAmount == before + REWARD, $"{REWARD} coins");
        // Profile 2 is the inviter. The screen may be ahead of the server, so the server is asked
        // until it agrees.
        user.WaitUntil(() => user.Await(user.Get<IRavura>().GetProfile(2)).Profile.YouFollowUser, "the server to know of the inviter");
        user.TakePicture("welcome-reward");
    }

    /// <summary>The user has opened their own link, too.</summary>
    private static void ClaimReward(User user)
    {
        user.Tap("Me");
        user.Tap("Friends");
        user.WaitForPage(PageId.FollowersPage);
        user.Tap<DiscoverPeoplePageButton>();
        user.WaitFor("Your friends are here");
        user.TakePicture("friend-has-come");
        // Two claims follow one another: this one, in the row of the friend who came, opens the
        // reward, and the button tapped next accepts it and leads to the home page.
        user.Tap(Target.Named("Claim").Inside(Target.Of<InvitationAcceptedRewardItemView>()));
        user.TakePicture("reward");
        user.Tap("Claim and follow");
        user.WaitForPage(PageId.HomePage);
        user.TakePicture("reward-claimed");
    }

    private static void FindNobody(User user)
    {
        // These pages are opened directly through the page manager and not by taps, so the walk
        // doesn't depend on a way to them through the screens.
        user.Pages!.MoveNext(new ContactsPageArgs());
        user.WaitFor("No contacts yet");
        user.TakePicture("no-contacts");
        user.Pages.MoveNext(new StarCreatorDiscoverPeoplePageArgs());
        user.WaitForPage(PageId.StarCreatorDiscoverPeople);
        user.TakePicture("star-creator");
        user.Tap("Came through your link");
        user.WaitForPage(PageId.StarCreatorAcceptedInvitations);
        user.WaitFor<SearchUserFollowItemView>();
        user.TakePicture("accepted-invitations");
    }
}
