/*
 * Drives the two kinds of home page through an opened program whose backend is scripted. The
 * constructor registers a base of answers, with failures for profile, balance and season, and a
 * test then adds or replaces what it is about before it opens a page. Open moves to the page and
 * waits until it is there; AddToPage hangs single views into the simple page, which therefore has
 * to be open first. Results are read from the texts on the screen and from the list of backend
 * calls. One test needs no page at all: it checks how collections are arranged in rows.
 */
using Engine.Device;
using Engine.Documents;
using Navigation.Args;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.SocialActions;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Common.Rewards;
using UIManaging.Pages.Discovery;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Home;

namespace Kavomi.Tests.Social;

public sealed class HomePageTests : IDisposable
{
    private readonly OpenedProgram _program = new();
    /// <summary>
    /// The backend's answer reads this field when the request comes, so a test can still replace it
    /// after the constructor, as long as it does so before the page opens.
    /// </summary>
    private ClaimPastRewardsResult _pastRewards = new();

    public HomePageTests() => _program.Backend
        .On(nameof(IRavura.ClaimPastRewards), _ => Task.FromResult(Result<ClaimPastRewardsResult>.Success(_pastRewards)))
        .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>("")))
        .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>("")))
        .On(nameof(IRavura.GetUserBalance), _ => Task.FromResult(Result<UserBalance>.Error("")))
        .On(nameof(IRavura.GetCurrentSeason), _ => Task.FromResult(Result<CurrentSeason>.Error("")))
        .On(nameof(IRavura.GetChatUnreadMessagesCount), _ => Task.FromResult(CountResult.Cancelled()))
        .On(nameof(IRavura.GetPersonalisedSocialActions), _ => Task.FromResult(new ArrayResult<SocialActionFullInfo>([])));

    public void Dispose() => _program.Dispose();

    [Fact]
    public void Sections_stand_although_others_have_failed()
    {
        Open(new HomePageArgs());

        // Season, character and profile have no answer here.
        _program.WaitForText("You're all caught up");
    }

    [Fact]
    public void Rewards_of_a_past_season_come_before_all_else()
    {
        // Has to be set before Open, because the page asks for past rewards as it comes up.
        _pastRewards = new ClaimPastRewardsResult { RewardCount = 1, SoftCurrency = 60 };

        Open(new HomePageArgs());
        _program.WaitForText("Last season's rewards");

        // Waiting for the rewards first gives this check its meaning: the popup is up, and the
        // balance, which the page would otherwise load, has not been asked for yet.
        Assert.DoesNotContain(nameof(IRavura.GetUserBalance), _program.Backend.Calls);
    }

    [Fact]
    public void A_finished_task_is_celebrated_once_and_nothing_else_is_shown()
    {
        var ends = 0;
        // The test keeps the arguments, since the page is expected to write to them, and the
        // callback counts how often the reward flow reports its end.
        var args = new HomePageArgs { OpenedWithTask = new TaskFullInfo { SoftCurrencyPayout = 25, XpPayout = 10 }, RewardEnd = () => ends++ };

        Open(args);
        _program.WaitForText("Challenge completed!");
        _program.Rest(1);
        _program.Tap("Claim");
        _program.WaitUntil(() => ends == 1);

        // The task is taken out of the arguments, so going back to the page with the same object
        // would not celebrate it again.
        Assert.Null(args.OpenedWithTask);
        Assert.DoesNotContain(nameof(IRavura.ClaimPastRewards), _program.Backend.Calls);
    }

    [Fact]
    public void Who_wears_a_headset_is_asked_once_about_calls()
    {
        // The device is exchanged before the page opens, so that the page already finds the
        // headset connected.
        World.Current.Set<DeviceInfo>(new DeviceWithHeadset());

        Open(new HomePageArgs());
        _program.WaitForText("Skip");
        _program.Rest(1);
        _program.Tap("Skip");
        _program.WaitUntil(() => !_program.Shows("Skip"));
        // The second visit goes to the other kind of home page, so the answer must be remembered
        // outside the page that asked.
        Open(new HomePageSimpleArgs());
        // That a popup stays away can't be waited for, so the program gets a second in which it
        // could have come up.
        _program.Rest(1);

        Assert.False(_program.Shows("Skip"));
    }

    [Fact]
    public void The_simple_page_shows_the_same_popups()
    {
        _pastRewards = new ClaimPastRewardsResult { RewardCount = 1, SoftCurrency = 60 };

        Open(new HomePageSimpleArgs());

        _program.WaitForText("Last season's rewards");
    }

    [Fact]
    public void A_row_of_friends_begins_with_the_way_to_more()
    {
        // The profile carries whatever id was asked for, while the friends are fixed.
        _program.Backend.On(nameof(IRavura.GetProfile), args => Task.FromResult(new ProfileResult<Profile>(Person((long)args[0]!, "me"))))
            .On(nameof(IRavura.GetFriends), _ => Task.FromResult(new ProfilesResult<Profile>([Person(8, "ann"), Person(9, "bo")])));
        Open(new HomePageSimpleArgs());

        AddToPage<FriendsRowView>("FriendsRow").Initialize(7);

        // The last friend is waited for; by then the one before him and the entry that leads to
        // more must be there as well.
        _program.WaitForText("bo");
        Assert.True(_program.Shows("ann") && _program.Shows("Friends"));
    }

    [Fact]
    public void More_friends_are_found_where_they_can_be_added()
    {
        // This task never completes, so the entry has to work while the profile is still unknown.
        _program.Backend.On(nameof(IRavura.GetProfile), _ => new TaskCompletionSource<ProfileResult<Profile>>().Task)
            .OnGet(nameof(IRavura.Profile), () => SignedInUser.Create(groupId: 7));
        Open(new HomePageSimpleArgs());
        // The row gets the group of the signed-in user, so it shows his own friends and not
        // somebody else's.
        AddToPage<FriendsRowView>("FriendsRow").Initialize(_program.Get<LocalUserDataHolder>().GroupId);
        _program.Rest(0.5f);

        _program.Tap("Friends");

        _program.WaitForPage(PageId.FollowersPage);
        Assert.IsType<UserFollowersPageArgs>(_program.Pages.CurrentPage!.GetBackToPageArgs());
    }

    [Theory]
    [InlineData("", nameof(IRavura.GetTrendingTasksAsync))]
    [InlineData("picnic", nameof(IRavura.GetTasksAsync))]
    public void Challenges_are_those_of_a_name_or_those_that_many_join(string filter, string request)
    {
        // Only the request that this case expects is given an answer here: the trending one for an
        // empty filter, the search for "picnic".
        _program.Backend.On(request, _ => Task.FromResult(new ArrayResult<TaskInfo>([])));
        Open(new HomePageSimpleArgs());

        AddToPage<ChallengesListView>("ChallengesList").Show(filter);

        _program.WaitUntil(() => _program.Backend.Calls.Contains(request));
    }

    /// <summary>L is a collection with a large picture, the others have small ones.</summary>
    [Theory]
    [InlineData("a L b", "a+b L")]
    [InlineData("a b c", "a+b c")]
    [InlineData("a L", "L a")]
    [InlineData("", "")]
    public void Small_collections_share_a_row(string collections, string rows)
    {
        // For "a L b" the small a waits until b fills its row, and L follows: "a+b L". For "a L"
        // nothing comes to fill the row, so a goes last: "L a". The empty string gives no names,
        // and so no rows.
        var infos = collections.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(name => new ThemeCollectionInfo { Name = name, HasLargeMarketingThumbnail = name == "L" });

        // A row is written as its large item or as its small ones joined by a plus. OfType drops
        // an empty second place, so a lone c becomes "c" and not "c+".
        var arranged = CollectionsListVerticalView.Arrange(infos).Select(row =>
            row.BigItem?.Name ?? string.Join('+', new[] { row.FirstSmallItem, row.SecondSmallItem }.OfType<ThemeCollectionInfo>().Select(info => info.Name)));

        Assert.Equal(rows, string.Join(' ', arranged));
    }

    private static Profile Person(long id, string name) => new() { MainGroupId = id, NickName = name };

    private static T AddToPage<T>(string template) where T : class
    {
        // Finds the simple page only, so a test has to open HomePageSimpleArgs before it adds a
        // view.
        var page = World.Current.Scenes.FindComponent<HomePageSimple>()!;
        return World.Current.Get<DocumentStore>().GetTemplate(template).Copy(page.Transform).GetComponent<T>()!;
    }

    private void Open(PageArgs args)
    {
        _program.Pages.MoveNext(args);
        _program.WaitForPage(args.TargetPage);
    }

    private sealed class DeviceWithHeadset : DeviceInfo
    {
        public override bool IsHeadsetConnected => true;
    }
}
