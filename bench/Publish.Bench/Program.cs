/*
 * Publishes from the same page twice: the first attempt is cancelled to count the frames until
 * that takes effect, the second is timed until the video plays in the feed. One stopwatch serves
 * the whole second attempt. The upload event and the action given to WaitForVideo note its
 * readings, and Run gets the length of each phase by subtracting them.
 */
using System.Diagnostics;
using Kavomi.Walk;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.PublishPage;

return new PublishFiguresWalk().TryRun() ? 0 : 1;

/// <summary>How soon Cancel is answered, and how much longer than its rendering a video takes into the feed.</summary>
internal sealed class PublishFiguresWalk : Walk
{
    private const int TAKES = 5;

    /// <summary>The address of a new video is asked for only once in this time.</summary>
    private const double POLLING_SECONDS = 1;

    protected override void Run() => VisitAs("sunny", user =>
    {
        var publish = new PublishUser(user);
        publish.RecordAndOpenPage(TAKES);
        publish.FinishDescription();
        var cancelFrames = MeasureCancel(user);

        var rendering = user.Get<IPublishVideoController>().CurrentVideoRenderingState;
        var (watch, rendered, uploaded) = (new Stopwatch(), 0.0, 0.0);
        // Subscribed before the button is tapped, so that the end of the upload cannot be missed.
        user.Get<IPublishVideoHelper>().VideoUploaded += () => uploaded = watch.Elapsed.TotalSeconds;
        var video = publish.WaitForVideo(() =>
        {
            // Finding the button first keeps the wait for it out of the measured time.
            user.Locate(PublishUser.PublishButton);
            watch.Start();
            user.Tap(PublishUser.PublishButton);
            user.WaitUntil(() => rendering.IsFinished, "the rendering", PublishUser.RENDERING_PATIENCE);
            rendered = watch.Elapsed.TotalSeconds;
        });
        var published = watch.Elapsed.TotalSeconds;

        // The success popup waits until the user has rated others or declined.
        publish.SkipRating();
        var thumbnail = user.Locate(Target.Named("Video"));
        // Starting again from zero leaves the rating and the search for the thumbnail out of the
        // total.
        watch.Restart();
        user.Finger.Tap(thumbnail);
        user.WaitFor<FeedVideoView>(view => view.ContextData?.Video.Id == video.Id && view.IsPlaying);
        var opening = watch.Elapsed.TotalSeconds;

        // With readings of 10 s rendered, 12 s uploaded and 15 s published, and 1 s to open, the
        // upload took 2 s, the processing 3 s and the total is 16 s. That is 1.6 times the
        // rendering, or 1.5 without the polling wait.
        var (upload, processing, total) = (uploaded - rendered, published - uploaded, published + opening);
        Report("frames until Cancel is answered", cancelFrames, 3);
        Console.WriteLine($"rendering {rendered:F1} s, upload {upload:F1} s, processing {processing:F1} s, feed {opening:F1} s");
        Console.WriteLine($"publish to playing: {total / rendered:F2} times the rendering");
        Report("the same without one polling wait", (total - POLLING_SECONDS) / rendered, 1.3);
    });

    private static long MeasureCancel(User user)
    {
        var rendering = user.Get<IPublishVideoController>().CurrentVideoRenderingState;
        user.Tap(PublishUser.PublishButton);
        var cancel = user.Locate("Cancel");
        // Cancel is pressed only once the rendering runs, so it is a running one that has to stop.
        user.WaitUntil(() => rendering.IsRendering, "the rendering");

        user.Finger.Press(cancel);
        // Read between press and release, so that frames spent on pressing do not count.
        var pressed = Time.FrameCount;
        user.Finger.Release(cancel);
        user.WaitUntil(() => rendering.IsCanceled, "the cancellation");
        return Time.FrameCount - pressed;
    }
}
