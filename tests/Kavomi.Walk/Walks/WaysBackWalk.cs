/*
 * Opens long pages one after another, scrolls each to the middle, visits a profile and compares
 * the position on return. Visit does this for scroll views and ReadNotifications for the
 * notification list, which also has groups that must stay open. A second visit runs LookForGems,
 * where the wardrobe is left for the season page and must come back with the tried-on suit.
 * LookAtProfile is the shared detour and returns only when the former page is open again.
 */
using Common.ShoppingCart;
using Engine.UI;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Chat;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.DiscoverPeoplePage;
using UIManaging.Pages.Discovery;
using UIManaging.Pages.Home;
using UIManaging.Pages.Notifications;

namespace Kavomi.Walk;

/// <summary>
/// Scrolls through each long page, looks at somebody's profile, and finds the page as it was. So does somebody who leaves the wardrobe
/// for what brings gems.
/// </summary>
internal sealed class WaysBackWalk : Walk
{
    /// <summary>
    /// More than ROWS, so that the inbox can grow to the length IsLong asks for.
    /// </summary>
    private const int CHATS = 30;
    private const int ROWS = 24;
    private const long SPACESUIT = 10202;

    protected override void Run()
    {
        SetServerSetting("SampleUsers:Active", "false");
        VisitAs("sunny", user =>
        {
            var ravura = user.Get<IRavura>();
            for (var chat = 0; chat < CHATS; chat++)
                user.Await(ravura.CreateChat(new SaveChatModel { Title = $"Plan {chat}", GroupIds = [2, 3, 4] }));

            Visit(user, new HomePageArgs { ShowHomePagePopups = false }, () => Target.All<HomePage>().Single().GetComponentInChildren<ScrollView>()!);
            Visit(user, new InboxPageArgs(), LongestList);
            Visit(user, new UserFollowersPageArgs(BaseFollowersPageArgs.FOLLOWING_TAB_INDEX), LongestList);
            Visit(user, new DiscoverPeoplePageArgs { SearchText = "a" }, LongestList);
            Visit(user, new DiscoveryPageArgs(), () => Target.All<DiscoveryPage>().Single().GetComponentInChildren<ScrollView>()!);
            Visit(user, new DiscoveryPageArgs { SearchState = DiscoverySearchState.Users, SearchText = "a" }, LongestList);
            ReadNotifications(user);
        });
        VisitAs("sunny", LookForGems);
    }

    /// <summary>
    /// A page may hold several lists; the one with the most to scroll is taken. At least one must
    /// exist.
    /// </summary>
    private static ScrollView LongestList() => Target.All<RecyclingScroller>().MaxBy(list => list.ScrollSize)!.View;

    /// <summary>
    /// Takes a function rather than a view, and calls it afresh each time, because the page may
    /// have built a new view by the time the user returns.
    /// </summary>
    private static void Visit(User user, PageArgs args, Func<ScrollView> find)
    {
        user.Pages!.MoveNext(args);
        user.WaitForPage(args.TargetPage);
        user.WaitUntil(() => IsLong(find()), $"more of {args.TargetPage}");
        // Half the range leaves room on both sides, so a jump to either end shows: of a range of
        // 2000 the place is 1000.
        find().Position = find().Range / 2;
        user.Watch(1);
        var place = find().Position.Y;
        user.TakePicture($"{args.TargetPage}");

        LookAtProfile(user, args.TargetPage);
        user.WaitUntil(() => Math.Abs(find().Position.Y - place) < 1, $"{args.TargetPage} at {place}");
        user.Watch(1);
        user.TakePicture($"{args.TargetPage}-again");
        // Checked again after a pause, since content that loads late could still push the list
        // away from its place.
        Expect(Math.Abs(find().Position.Y - place) < 1, $"that {args.TargetPage} stays at {place}");
    }

    /// <summary>Lists load as one scrolls.</summary>
    private static bool IsLong(ScrollView view)
    {
        // A view without a recycling list doesn't grow by scrolling here; it only has to be longer
        // than its window.
        if (view.GetComponent<RecyclingScroller>() is not { } list) return view.Range.Y > 0;

        // Each poll jumps to the end, which makes the list load more, until it has 24 cells.
        if (list.NumberOfCells < ROWS) list.ScrollPosition = list.ScrollSize;
        return list.NumberOfCells >= ROWS;
    }

    private static void ReadNotifications(User user)
    {
        user.Pages!.MoveNext(new NotificationPageArgs());
        user.Tap("Show all");
        // "Hide" shows that the group is open, so the bookmark taken below has an open group to
        // compare.
        user.WaitFor("Hide");
        var list = user.WaitFor<NotificationListView>();
        list.ScrollTo(list.Items.Count / 2, itemPoint: 0.4f);
        user.Watch(1);
        var left = list.Bookmark!;
        user.TakePicture("notifications");

        LookAtProfile(user, PageId.NotificationPage);
        // Looked up again and awaited until filled, because a bookmark of an empty list would say
        // nothing.
        list = user.WaitFor<NotificationListView>(list => !list.IsEmpty);
        user.Watch(1);
        user.TakePicture("notifications-again");
        var found = list.Bookmark!;
        // The same row must be on top, and its offset may differ by less than 0.02.
        Expect(Equals(found.TopRow, left.TopRow) && Math.Abs(found.TopPoint - left.TopPoint) < 0.02f, $"{left}, not {found}");
        Expect(found.OpenGroups.SetEquals(left.OpenGroups), "that open groups stay open");
    }

    private static void LookForGems(User user)
    {
        var wardrobe = new WardrobeUser(user);
        wardrobe.OpenFromFeed();
        wardrobe.Browse("Clothes", "Outfits");
        // The spacesuit's id is turned into that of the version made for this character, which is
        // the one the list shows.
        var suit = wardrobe.CutOf(SPACESUIT);
        wardrobe.PutOn(suit);
        AskForGems();
        user.WaitForPage(PageId.SeasonInfo);
        user.Pages!.MoveBack(); // sooner than the wardrobe is unloaded
        wardrobe.WaitUntilReady();
        Expect(!Target.All<ShoppingCart>().Any(), "the cart closed");

        // The second time the user goes on into the season before returning, so the wardrobe must
        // come back after a longer absence too.
        AskForGems();
        user.Tap("Explore the season");
        user.TakePicture("rewards");
        user.GoBack();
        wardrobe.WaitUntilReady();
        user.TakePicture("wardrobe-again");
        Expect(wardrobe.Wears(suit), "the spacesuit that was tried on");

        user.GoBack();
        user.Tap(user.Get<UmaEditorPageLocalization>().ExitPopupExitButton);
        user.WaitForPage(PageId.UserProfile);

        void AskForGems()
        {
            var me = user.Get<LocalUserDataHolder>();
            // Adding the negative balance leaves zero, for example 500 - 500, so that the suit
            // can't be paid for and the way to the season rewards is offered.
            me.AddHardCurrency(-me.UserBalance.HardCurrencyAmount);
            user.Tap(Target.Named("Save"));
            user.Tap(Target.Named("Buy").Inside(Target.Of<ShoppingCart>()));
            user.Tap("Season rewards");
        }
    }

    private static void LookAtProfile(User user, PageId page)
    {
        user.Pages!.MoveNext(new UserProfileArgs(2, "robin"));
        user.WaitForPage(PageId.UserProfile);
        user.Pages.MoveBack();
        user.WaitForPage(page);
    }
}
