namespace Kavomi.Walk;

/// <summary>Watches videos, in two tabs of the feed.</summary>
internal sealed class FeedWalk : Walk
{
    protected override void Run() => VisitAs("sunny", WatchVideos);

    private static void WatchVideos(User user)
    {
        user.WaitFor("Swipe up for the next video");
        user.Watch(1);
        user.TakePicture("first-video");
        user.SwipeUp();
        user.Watch(1);
        user.TakePicture("second-video");
        user.Tap("Friends");
        user.Watch(1);
        user.TakePicture("videos-of-friends");
    }
}
