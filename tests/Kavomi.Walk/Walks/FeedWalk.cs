using Navigation.Args;
using UIManaging.Pages.Feed.Core;

namespace Kavomi.Walk;

/// <summary>Watches videos, in two tabs of the feed, and finds the last one again after a look elsewhere.</summary>
internal sealed class FeedWalk : Walk
{
    protected override void Run() => VisitAs("sunny", WatchVideos);

    private static void WatchVideos(User user)
    {
        user.WaitFor("Swipe up for the next video");
        var first = WaitForVideo(user);
        user.TakePicture("first-video");
        user.SwipeUp();
        var second = WaitForVideo(user);
        Expect(second != first, "another video after a swipe");
        user.TakePicture("second-video");

        user.Tap("Me");
        user.WaitForPage(PageId.UserProfile);
        user.Tap("Feed");
        user.WaitForPage(PageId.Feed);
        user.WaitFor<FeedVideoView>(view => view.HasStill);
        user.TakePictureNow("back-with-a-still");
        Expect(WaitForVideo(user) == second, "the video that was left");

        user.Tap("Friends");
        WaitForVideo(user);
        user.TakePicture("videos-of-friends");
    }

    private static long WaitForVideo(User user)
    {
        var feed = user.WaitFor<FeedManagerView>(feed => feed.TargetVideoView is { IsPlaying: true });
        return feed.TargetVideoView!.Video.Id;
    }
}
