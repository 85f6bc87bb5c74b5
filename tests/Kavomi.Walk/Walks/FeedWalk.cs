using Navigation.Args;
using UIManaging.Common;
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
        user.WaitUntil(() => Target.All<FeedVideoView>().Count(view => view.IsPlaying) == 1, "one film at a time");
        user.TakePicture("second-video");

        user.Tap("Me");
        user.WaitForPage(PageId.UserProfile);
        user.Tap("Feed");
        user.WaitForPage(PageId.Feed);
        user.WaitFor<FeedVideoView>(view => view.HasStill || view.IsReady);
        user.TakePictureNow("back-with-a-still");
        Expect(WaitForVideo(user) == second, "the video that was left");

        user.Tap("Friends");
        WaitForVideo(user);
        user.TakePicture("videos-of-friends");
        user.SwipeUp();
        var left = WaitForVideo(user);
        user.Tap("Friends");
        user.WaitFor<FeedManagerView>(feed => feed.TargetVideoView is { IsPlaying: true } view && view.Video.Id != left);

        UseTemplate(user);
    }

    /// <summary>From the template of a video to the other videos made from it, and on to one's own.</summary>
    private static void UseTemplate(User user)
    {
        user.Tap("For you");
        WaitForVideo(user);
        // The next video, which is ready below the screen, may have a template too.
        var template = Target.Of<TemplateVideoAttribute>().Inside(Target.Of<FeedVideoView>(view => view.IsPlaying));
        while (!user.Sees(template))
        {
            user.SwipeUp();
            WaitForVideo(user);
        }

        user.Tap(template);
        user.WaitForPage(PageId.VideosBasedOnTemplatePage);
        user.Tap<VideoListItem>();
        user.WaitForPage(PageId.Feed);
        WaitForVideo(user);
        user.TakePicture("videos-of-a-template");
        user.Tap(((Target)"Use this template").Inside(Target.Of<FeedBottomPanel>()));
        user.WaitFor("Choose a world");
        user.Tap("Cancel");
    }

    private static long WaitForVideo(User user)
    {
        var feed = user.WaitFor<FeedManagerView>(feed => feed.TargetVideoView is { IsPlaying: true });
        return feed.TargetVideoView!.Video.Id;
    }
}
