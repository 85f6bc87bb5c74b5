/*
 * Plans deeds in the video feed: swiping, changing tabs, liking, following, sending to a friend
 * and reporting. Most start by opening one fixed video of another creator and bringing its heart,
 * follow button or share sheet into a known state. The acts tap only what is still missing, so
 * sending and reporting can go on from a sheet or page that is already open. Counts for hearts,
 * following and messages come from the server, while the checks look at the screen.
 */
using Modules.VideoStreaming.Feed;
using Modules.VideoStreaming.Feed.Metrics;
using Navigation.Args;
using UIManaging.Common;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.ReportPage;
using UIManaging.Pages.SharingPage;

namespace Kavomi.Walk;

/// <summary>Watches, likes, shares and reports videos of others.</summary>
internal sealed class FaultsFeedWalk : FaultSearch
{
    private const long CREATOR = 4;
    private const long VIDEO = 1;
    private const long FRIEND = 3;
    /// <summary>
    /// CountMessages asks for no more than this, so a sent video raises the count only while the
    /// chat holds fewer.
    /// </summary>
    private const int MOST_MESSAGES = 100;

    private static readonly Target CONFIRM = Target.Named("Confirm").Inside(Target.Of<ShareToPopup>());

    /// <summary>
    /// The tab that the next change taps. Its Prepare flips it, so the first change goes to
    /// "Friends", the second to "For you" and so on.
    /// </summary>
    private string _tab = "For you";

    protected override Deed[] PlanDeeds(User user)
    {
        var videos = new VideoUser(user, OpenOtherDevice(user, "sunny"));
        var mila = new Friend(user, "mila.moves");
        Meanwhile[] losses = [mila.Deletes(VIDEO), mila.Hides(VIDEO), mila.Blocks];
        // Fetched once while planning, as CountMessages needs just its id.
        var chat = user.Await(videos.Server.GetDirectMessageChatByGroupId(FRIEND)).Model!;
        return
        [
            new Deed("swipe on", user.SwipeUp, () => videos.ShowsVideo && videos.Shown!.Video.Id != VIDEO)
            {
                Prepare = () =>
                {
                    videos.Open(CREATOR, VIDEO);
                    // With a single video in the feed there would be nothing to swipe to.
                    user.WaitFor<FeedManagerView>(feed => feed.ContextData?.FeedVideoModels.Count > 1);
                    user.WaitUntil(() => videos.Shown!.IsSettled, "the film, before which nobody gets on");
                },
            },
            new Deed("change the tab", () => user.Tap(_tab), () => videos.ShowsVideo)
            {
                Prepare = () =>
                {
                    OpenFeed(user, videos);
                    _tab = _tab == "For you" ? "Friends" : "For you";
                },
            },
            new Deed("like a video", () => TapHeart(user, videos), () => IsLiked(videos))
            {
                Prepare = () => ShowHeart(user, videos, isLiked: false), Count = CountHearts, Meanwhile = losses,
            },
            new Deed("take the heart back", () => TapHeart(user, videos), () => !IsLiked(videos))
            {
                Prepare = () => ShowHeart(user, videos, isLiked: true),
                Count = CountHearts,
                Growth = -1,
            },
            new Deed("follow a creator", () => user.Tap(videos.Part(Target.Of<FeedVideoFollowToggle>())),
                () => !user.Sees(videos.Part(Target.Of<FeedVideoFollowToggle>())))
            {
                Prepare = () =>
                {
                    videos.Open(CREATOR, VIDEO);
                    // Unfollows through the app's own manager and not by a bare server call, so
                    // that the app learns of it as well.
                    if (IsFollowed(user, videos)) user.Get<FollowersManager>().UnfollowUser(CREATOR);
                    // The toggle goes away once one follows, which is what the deed's check looks
                    // for, so it has to be back before the deed starts.
                    user.WaitFor(videos.Part(Target.Of<FeedVideoFollowToggle>()));
                },
                Count = () => IsFollowed(user, videos) ? 1 : 0,
                Meanwhile = [mila.Blocks, mila.DeletesAccount],
            },
            new Deed("send a video", () => Send(user, videos), () => user.Sees("Video sent")) // the sheet closes in any case
            {
                Prepare = () =>
                {
                    videos.Open(CREATOR, VIDEO);
                    // A message left from an earlier sending would pass the deed's check before
                    // anything was sent.
                    user.WaitUntilGone("Video sent");
                },
                Count = CountMessages,
                Meanwhile = losses,
            },
            new Deed("send a video to whom one has chosen", () => Send(user, videos), () => user.Sees("Video sent"))
            {
                Prepare = () =>
                {
                    videos.Open(CREATOR, VIDEO);
                    // With the receiver chosen here, the block can fall between choosing and
                    // sending. Send then finds the choice made and only confirms it.
                    ChooseReceiver(user, videos);
                },
                Count = CountMessages,
                Times = 0,
                Meanwhile = [new Friend(user).Blocks],
            },
            new Deed("report a video", () => Report(user, videos), () => user.Sees("Your report has arrived."))
            {
                Prepare = () => videos.Open(CREATOR, VIDEO),
                Meanwhile = losses,
            },
        ];

        // Others may have taken the video away.
        int CountMessages() => user.Await(videos.Server.GetChatMessages(chat.Id, null, MOST_MESSAGES, 0)).Models!.Length;

        // A video that is gone counts as not liked, so Count gives 0 instead of throwing.
        int CountHearts() => user.Await(videos.Server.GetVideoAsync(VIDEO)).ResultObject?.LikedByCurrentUser == true ? 1 : 0;
    }

    private void OpenFeed(User user, VideoUser videos)
    {
        new RandomUser(user).ReturnToFeed();
        // The feed returned to may be one without tabs; the general feed, which has them, is
        // opened then.
        if (!user.Sees("For you")) user.Pages!.MoveNext(new GeneralFeedArgs(user.Get<VideoManager>()));
        user.WaitFor("For you");
        user.WaitUntil(() => videos.ShowsVideo, "a video");
    }

    /// <summary>
    /// Reads the toggle on screen, which may be ahead of the server; CountHearts and ShowHeart ask
    /// the server itself.
    /// </summary>
    private static bool IsLiked(VideoUser videos) => videos.Shown!.GetComponentInChildren<FeedLikeToggle>()!.IsOn;

    private static void TapHeart(User user, VideoUser videos) => user.Tap(videos.Part(Target.Of<FeedLikeToggle>()));

    /// <summary>
    /// Taps only if the heart differs from the wanted state, then waits for the server. Otherwise
    /// the Count before the deed could still miss the tap made here.
    /// </summary>
    private static void ShowHeart(User user, VideoUser videos, bool isLiked)
    {
        videos.Open(CREATOR, VIDEO);
        if (IsLiked(videos) != isLiked) TapHeart(user, videos);
        user.WaitUntil(() => videos.Read(VIDEO).LikedByCurrentUser == isLiked, "the heart on the server");
    }

    /// <summary>
    /// A profile that the server doesn't return counts as not followed, which can happen when the
    /// creator blocks the user or deletes her account.
    /// </summary>
    private static bool IsFollowed(User user, VideoUser videos) => user.Await(videos.Server.GetProfile(CREATOR)).Profile?.YouFollowUser == true;

    private static void Send(User user, VideoUser videos)
    {
        ChooseReceiver(user, videos);
        user.Tap(CONFIRM);
    }

    private static void ChooseReceiver(User user, VideoUser videos)
    {
        if (!user.Sees(Target.Of<ShareToPopup>())) user.Tap(videos.Part(Target.Named("Share")));
        user.WaitFor(CONFIRM);
        // The button can't be pressed until somebody is chosen, so robin is tapped only in that
        // case. A second tap on him could take the choice back.
        if (CONFIRM.Candidates.First().GetComponent<Button>() is { CanInteract: false })
            user.Tap(((Target)"robin").Inside(Target.Of<ShareSelectionList>()));
    }

    /// <summary>
    /// Goes through page, reason and sending, and skips the first two when the screen shows them
    /// done. A second try thus doesn't open the options again from the report page.
    /// </summary>
    private static void Report(User user, VideoUser videos)
    {
        if (!user.Pages!.IsCurrentPage(PageId.ReportPage))
        {
            videos.OpenOptions();
            user.Tap("Report video");
            user.WaitForPage(PageId.ReportPage);
        }

        if (!user.Sees("Spam or scam"))
        {
            user.Tap<ReportReasonDropdown>();
            user.Tap("Spam or scam");
        }

        user.Tap("Send report");
    }
}
