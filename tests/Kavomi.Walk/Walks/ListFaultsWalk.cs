/*
 * Refuses requests for a while on one page after another, and checks that each page completes
 * itself once requests are answered again. Run stores the user first, since the helpers all work
 * through that field. The three parts cover an outage while swiping through the feed, while
 * scrolling lists whose first part is there, and while opening pages. Each goes through Fail,
 * which switches the shared line off and on again. The lists and pages then have to pass
 * WaitUntilWhole.
 */
using Engine.UI;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Pages.Chats;
using UIManaging.Pages.Discovery;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.Home;
using UIManaging.Pages.MusicSelection;
using UIManaging.Pages.ReportPage;
using UIManaging.Pages.SeasonPage;
using UIManaging.Pages.Tasks;

namespace Kavomi.Walk;

/// <summary>The server fails for ten seconds on each page with a list. Afterwards everything is there, without a tap of the user's.</summary>
internal sealed class ListFaultsWalk : Walk
{
    private const double OUTAGE_SECONDS = 10;
    /// <summary>
    /// Asked for as the size of a single answer, so that its length can serve as the full count.
    /// This holds for lists of up to 500 entries.
    /// </summary>
    private const int ALL = 500;
    private const int VIDEOS_IN_ROW = 3;

    private readonly PoorLine _line = new();
    private User _user = null!;

    private IRavura Ravura => _user.Get<IRavura>();

    protected override void Run()
    {
        SetServerSetting("SampleUsers:Active", "false");
        VisitAs("sunny", user =>
        {
            _user = user;
            user.ExpectErrors(PoorLine.REFUSAL);
            SwipeWhileServerFails();
            ScrollWhileServerFails();
            OpenWhileServerFails();
        });
    }

    private void SwipeWhileServerFails()
    {
        var feed = _user.WaitFor<FeedManagerView>(feed => feed.TargetVideoView is { IsReady: true });
        // Taken before the outage as the mark to beat. With 5 videos known, the loop swipes until
        // index 4, the last of them, and only a further part from the server can raise the count
        // above 5.
        var known = feed.ContextData!.FeedVideoModels.Count;
        Fail(() =>
        {
            while (feed.VideoModelIndex < known - 1)
            {
                // A swipe waits for the previous one to settle, so that each moves on from a video
                // at rest.
                _user.WaitUntil(() => feed.TargetVideoView!.IsSettled, "a video");
                _user.SwipeUp();
            }
        });
        _user.WaitUntil(() => feed.ContextData.FeedVideoModels.Count > known, "more videos");
    }

    /// <summary>The first part of each list has come before.</summary>
    private void ScrollWhileServerFails()
    {
        var me = Ravura.Profile!.GroupId;
        var hashtag = _user.Await(Ravura.GetHashtags(null, 0, 1)).Models![0];
        var followed = _user.Await(Ravura.GetFollowedByCurrentUser(ALL, 0)).Profiles!.Length;
        var own = _user.Await(Ravura.GetMyVideoListAsync(null, ALL, 0)).Models!.Length;
        var tagged = _user.Await(Ravura.GetHashtagVideoListAsync(hashtag.Id, null, ALL)).Models!.Length;
        Scroll<UserPortraitView>(new UserFollowersPageArgs(BaseFollowersPageArgs.FOLLOWING_TAB_INDEX), followed);
        // Rounds up to full rows of three, with one tile more for the drafts: 5 videos make 6
        // tiles and (5 + 1 + 2) / 3 = 2 rows, 6 videos make 7 tiles and 3 rows.
        Scroll<VideoListItem>(new UserProfileArgs(me, nickname: null), (own + 1 + VIDEOS_IN_ROW - 1) / VIDEOS_IN_ROW); // and the drafts
        Scroll<VideoListItem>(VideosBasedOnHashtagPageArgs.For(hashtag), (tagged + VIDEOS_IN_ROW - 1) / VIDEOS_IN_ROW);
    }

    /// <summary>
    /// T is the kind of item whose appearance shows that the first part of the list has come. The
    /// outage begins only after that.
    /// </summary>
    private void Scroll<T>(PageArgs args, int rows) where T : Component
    {
        Open(args);
        _user.WaitFor<T>();
        // A page may hold several scrollers; the one with the most cells is taken for the list
        // under test.
        var list = Target.All<RecyclingScroller>().MaxBy(list => list.NumberOfCells)!;
        Fail(() => list.JumpToDataIndex(list.NumberOfCells - 1));
        _user.WaitUntil(() =>
        {
            // Jumps to the end anew at each check, because the end moves down whenever another
            // part arrives. The wait ends at exactly the expected number of rows, so surplus rows
            // fail too.
            list.JumpToDataIndex(list.NumberOfCells - 1);
            return list.NumberOfCells == rows;
        }, $"all {rows} rows, not {list.NumberOfCells}");
        WaitUntilWhole(args);
    }

    /// <summary>Not even the first answers come in time.</summary>
    private void OpenWhileServerFails()
    {
        // Whatever the pages need as arguments is fetched before the first outage, while requests
        // are still answered.
        var robin = _user.Await(Ravura.GetPublicProfileFor("robin")).Profile!;
        var crew = _user.Await(Ravura.GetCrewsList("", 5, 0, null)).Models![^1];
        var task = _user.Await(Ravura.GetTasksAsync(null, 1, 0)).Models![0];
        // The page before a remix is expected to list videos, so it needs one that has been
        // remixed.
        var video = _user.Await(Ravura.GetForYouFeedVideoListAsync(null, ALL)).Models!.First(IsRemixed);
        (PageArgs Args, Target Content)[] pages =
        [
            (new HomePageArgs(), Target.Of<FriendsRowItemView>()),
            (new DiscoveryPageArgs(), Target.Of<DiscoveryVideoItem>()),
            (new UserProfileArgs(robin.MainGroupId, "robin"), "robin"),
            (new UserFollowersPageArgs(BaseFollowersPageArgs.FOLLOWERS_TAB_INDEX), "robin"),
            (new InboxPageArgs(), Target.Of<ChatItemView>().Inside(Target.Of<CrewChatRow>())),
            (new NotificationPageArgs(), Target.Containing("likes your video")),
            (new CrewPageArgs(), "Trophy hunt"),
            (new CrewInfoPageArgs(crew), crew.Name),
            (new CrewSearchPageArgs(), crew.Name),
            (new TasksPageArgs(), Target.Of<TaskViewBase>()),
            (new TaskVideosGridPageArgs(task.Id), task.Name),
            (new CreatePostPageArgs(), Target.Of<TemplateRowItem>()),
            (new PreRemixPageArgs(video), Target.Of<VideoListItem>()),
            (new SavedSoundsPageArgs(), "Lemon Soda"),
            (new ReportPageArgs(video), "Choose a reason"),
            (new SeasonPageArgs(SeasonPageArgs.Tab.Rewards), Target.Of<SeasonRewardsListView>()),
            (new GeneralFeedArgs(_user.Get<VideoManager>()), Target.Of<FeedVideoView>(video => video.IsPlaying)),
        ];
        foreach (var (args, content) in pages)
        {
            // Open waits for the page inside the outage, so the page itself must appear without
            // any answer. Its content is awaited afterwards, with nothing tapped in between.
            Fail(() => Open(args));
            _user.WaitFor(content);
            WaitUntilWhole(args);
        }
    }

    private static bool IsRemixed(Video video) => video.KPI.Remixes > 0;

    private void Open(PageArgs args)
    {
        _user.Pages!.MoveNext(args);
        _user.WaitForPage(args.TargetPage);
    }

    /// <summary>
    /// Refuses all requests during the action and for ten seconds more, so that early retries fail
    /// as well and a later one has to succeed.
    /// </summary>
    private void Fail(Action meanwhile)
    {
        _line.RefusedShare = 1;
        meanwhile();
        _user.Watch(OUTAGE_SECONDS);
        _line.RefusedShare = 0;
    }

    /// <summary>Nothing is loading any more, nothing has failed, and nobody's portrait is missing.</summary>
    private void WaitUntilWhole(PageArgs args)
    {
        _user.WaitUntil(
            () => !Target.All<ContentStates>().Any(states => states.State is ContentState.Loading or ContentState.Failed), $"all of {args.TargetPage}");
        _user.WaitUntilGone(Target.Containing("Unknown"));
        // Portraits that are unavailable or out of sight are not waited for, and a page without
        // any portraits passes at once.
        _user.WaitUntil(() => Target.All<UserPortraitView>().Where(IsExpected).All(HasPicture), $"the portraits of {args.TargetPage}");
        _user.TakePicture($"{args.TargetPage}");
    }

    private static bool IsExpected(UserPortraitView portrait) =>
        portrait.ContextData is { UserState: UserPortraitModel.State.Available } && Reach.IsShown(portrait.SceneObject);

    private static bool HasPicture(UserPortraitView portrait) => portrait.GetComponentInChildren<RawImage>()!.Texture != null;
}
