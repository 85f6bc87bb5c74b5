/*
 * Picks one of two walks by the arguments, runs it, and turns its success into exit code 0 or 1.
 * UsageWalk first compares memory after few swipes with memory after many swipes and a tour of
 * pages, then measures the processor on the settings page, with focus and without. The order
 * matters: VisitPages ends on the feed, and the processor is measured only after the settings page
 * has opened.
 */
using System.Diagnostics;
using Kavomi.Walk;
using Navigation.Args;
using UIManaging.Pages.UserProfile;
using UIManaging.PopupSystem;

// What the running program takes: processor while nothing moves, and memory after long watching.
// dotnet run --project bench/Usage.Bench [MINUTES]
// With a number: watching, making and chatting in turn for so long.
Walk walk = args is [var minutes] ? new LongUseWalk(TimeSpan.FromMinutes(double.Parse(minutes))) : new UsageWalk();
return walk.TryRun() ? 0 : 1;

internal sealed class UsageWalk : Walk
{
    /// <summary>
    /// The texts given to Memory.Measure and Report repeat these two counts in words, so change
    /// them together.
    /// </summary>
    private const int FEW_SWIPES = 20;
    private const int MANY_SWIPES = 200;
    private const double SECONDS_FOR_A_VIDEO = 0.7;
    private const double MEASURED_SECONDS = 20;

    protected override void Run() => VisitAs("sunny", user =>
    {
        Swipe(user, FEW_SWIPES);
        var few = Memory.Measure("after 20 swipes");
        // The first 20 count as well: 180 more make 200.
        Swipe(user, MANY_SWIPES - FEW_SWIPES);
        Memory.Measure("after 200 swipes");
        VisitPages(user);
        var many = Memory.Measure("after 200 swipes and the pages");
        Report("memory after long use against that after 20 swipes", many / few, 1.15);

        user.Pages!.MoveNext(new AppSettingsPageArgs());
        user.WaitForPage(PageId.AppSettings);
        Report("% of a core for a still page", MeasureProcessor(user), 2);
        user.World.SetFocus(false); // nobody can minimise a window without a display
        Report("% of a core while minimised", MeasureProcessor(user), 1);
        // Focus is given back, so the walk doesn't end in the minimised state.
        user.World.SetFocus(true);
    });

    private static void Swipe(User user, int count)
    {
        for (var swipe = 0; swipe < count; swipe++)
        {
            user.SwipeUp();
            user.Watch(SECONDS_FOR_A_VIDEO);
            if (user.Get<PopupManager>().IsAnyPopupOpen()) ClaimReward(user);
        }
    }

    /// <summary>One of the user's own videos has been rated, and the news of it covers the feed.</summary>
    private static void ClaimReward(User user)
    {
        // Waits until the popup is gone, because it would cover the feed at the next swipe.
        user.Tap("Claim");
        user.WaitUntil(() => !user.Get<PopupManager>().IsAnyPopupOpen(), "the end of the reward");
    }

    private static void VisitPages(User user)
    {
        foreach (var page in (string[])["Inbox", "Me"])
        {
            user.Tap(page);
            user.Watch(3);
        }

        user.Tap<OpenSettingsButton>();
        user.WaitForPage(PageId.AppSettings);
        user.GoBack();
        user.WaitForPage(PageId.UserProfile);
        user.Tap("Feed");
        user.WaitForPage(PageId.Feed);
        user.Watch(3);
    }

    private static double MeasureProcessor(User user)
    {
        // Three seconds go by unmeasured, so the work of opening the page or changing focus
        // doesn't count.
        RunAsInWindow(user, seconds: 3);
        using var program = Process.GetCurrentProcess();
        var (before, firstFrame, watch) = (program.TotalProcessorTime, Time.FrameCount, Stopwatch.StartNew());
        RunAsInWindow(user, MEASURED_SECONDS);
        // Process keeps the values it has read; without Refresh the difference would be 0.
        program.Refresh();
        Console.WriteLine($"{(Time.FrameCount - firstFrame) / watch.Elapsed.TotalSeconds:F1} frames a second");
        // Processor time of all threads over elapsed time: 0.4 seconds within 20 are 2 %. Several
        // busy threads can exceed 100.
        return (program.TotalProcessorTime - before) / watch.Elapsed * 100;
    }

    private static void RunAsInWindow(User user, double seconds)
    {
        var watch = Stopwatch.StartNew();
        while (watch.Elapsed.TotalSeconds < seconds) user.App.RunFrame();
    }
}
