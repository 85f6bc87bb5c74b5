/*
 * Plans deeds among lists of people: looking through followers, searching, following a stranger or
 * a contact, sharing the link and inviting. PlanDeeds gives each deed an action, a check of the
 * screen, and a Prepare that brings the app to the page where it begins. The two follow deeds also
 * undo the follow on the server beforehand and count it there, through a second session. The
 * targets at the end tell which row or label on the screen is meant.
 */
using Navigation.Args;
using UIManaging.Common.SearchPanel;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.ContactsPage;
using UIManaging.Pages.DiscoverPeoplePage;

namespace Kavomi.Walk;

/// <summary>Looks through lists of people, searches, follows from there, and shares the link with which friends come.</summary>
internal sealed class FaultsFriendsWalk : FaultSearch
{
    private const long STRANGER = 48;
    private const long DANA = 47;

    /// <summary>
    /// Prepare flips it before the tap, so the first round taps "Following" and the second
    /// "Followers"; a tap repeated without Prepare stays on the same tab.
    /// </summary>
    private string _tab = "Followers";

    protected override Deed[] PlanDeeds(User user)
    {
        var server = OpenOtherDevice(user, "sunny");
        // Read from the server, so that the search and the row targets follow the data. The
        // profile has to exist, or planning ends here.
        var stranger = user.Await(server.GetProfile(STRANGER)).Profile.NickName!;
        var found = new Friend(user, stranger);
        return
        [
            new Deed("look at the lists", () => user.Tap(_tab), () => user.Sees(Row))
            {
                Prepare = () =>
                {
                    _tab = _tab == "Followers" ? "Following" : "Followers";
                    Open(new UserFollowersPageArgs());
                    user.WaitFor(Row);
                },
            },
            new Deed("search for somebody", () => Search(stranger), () => user.Sees(Person(stranger)))
            {
                Prepare = () => Open(new DiscoverPeoplePageArgs()),
            },
            new Deed("follow somebody found", () => user.Tap(Follow(stranger)), () => !user.Sees(Follow(stranger)))
            {
                Prepare = () =>
                {
                    // Undone before the page opens, so that the row offers "Follow" again and the
                    // count begins at 0. With the follow still in place, the wait below would find
                    // no such label.
                    user.Await(server.StopFollow(STRANGER));
                    Open(new DiscoverPeoplePageArgs());
                    Search(stranger);
                    user.WaitFor(Follow(stranger));
                },
                Count = () => IsFollowed(STRANGER) ? 1 : 0,
                Meanwhile = [found.Blocks, found.DeletesAccount],
            },
            new Deed("share the link", () => user.Tap("Share your link"), () => user.Sees("Copy"))
            {
                Prepare = () => Open(new DiscoverPeoplePageArgs()),
            },
            new Deed("look for contacts", LookForContacts, () => user.Sees("dune.dana"))
            {
                Prepare = () => Open(new DiscoverPeoplePageArgs()),
            },
            new Deed("follow a contact", () => user.Tap(FollowDana), () => !user.Sees(FollowDana))
            {
                Prepare = () =>
                {
                    user.Await(server.StopFollow(DANA));
                    Open(new DiscoverPeoplePageArgs());
                    LookForContacts();
                    user.WaitFor(FollowDana);
                },
                Count = () => IsFollowed(DANA) ? 1 : 0,
            },
            new Deed("invite a contact", () => user.Tap("Invite"), () => user.Sees("Text message"))
            {
                Prepare = () =>
                {
                    Open(new DiscoverPeoplePageArgs());
                    LookForContacts();
                    user.WaitFor("Invite");
                },
            },
        ];

        void Open(PageArgs args)
        {
            // Going by way of the feed gives the deeds the same starting point, whatever page the
            // last one ended on.
            new RandomUser(user).ReturnToFeed();
            user.Pages!.MoveNext(args);
            user.WaitForPage(args.TargetPage);
        }

        void Search(string name)
        {
            user.Tap<SearchPanelView>();
            // On a repeated attempt the panel may already hold the name, which is then not typed a
            // second time.
            if (!Target.All<SearchPanelView>().Any(search => search.Text == name)) user.Type(name);
        }

        void LookForContacts()
        {
            // An attempt repeated on the contacts page skips the way there.
            if (!user.Pages!.IsCurrentPage(PageId.ContactsPage)) user.Tap("Look in your contacts");
            user.WaitForPage(PageId.ContactsPage);
            // Gives the questions half a second to appear before the loop looks for them. Up to
            // two with the same answer are accepted, and where none shows the loop does nothing.
            user.Watch(0.5);
            foreach (var answer in new[] { "Allow", "Allow" })
            {
                if (user.Sees(answer)) user.Tap(answer);
            }
        }

        // A missing profile counts as not followed, because null is not equal to true.
        bool IsFollowed(long id) => user.Await(server.GetProfile(id)).Profile?.YouFollowUser == true;
    }

    private static Target Row => Target.Of<SearchUserBaseItemView>();

    /// <summary>
    /// Matches by the label's text, so it stops matching once the row of Dana offers neither
    /// wording, which is how the deed sees its success.
    /// </summary>
    private static Target FollowDana =>
        Target.Of<Label>(label => label.ShownText is "Follow" or "Follow back")
            .Inside(Target.Of<ContactWithAccountItemView>(view => view.ContextData?.Name == "Dana"));

    /// <summary>
    /// The typed name also stands in the search panel, so a match has to lie within the list of
    /// results.
    /// </summary>
    private static Target Person(string name) => ((Target)name).Inside(Target.Of<SearchListView>());

    private static Target Follow(string name) => Target.Of<Label>(label => label.ShownText is "Follow" or "Follow back")
        .Inside(Target.Of<SearchUserFollowItemView>(row => row.ContextData?.NickName == name));
}
