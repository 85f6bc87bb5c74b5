using System.Diagnostics;
using Common.ApplicationCore;
using Kavomi;
using Kavomi.Walk;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Pages.Feed.Core;

/// <summary>Starts the program with a stored login and tells when each step to the first video was taken.</summary>
internal sealed class FirstVideo : Walk
{
    public const string ARGUMENT = "--first-video";

    private const int RUNS = 6;

    private static readonly (string Name, Func<bool> IsTaken)[] STEPS =
    [
        ("server", () => AppEntryContext.Current.Ravura is not null),
        ("login", () => AppEntryContext.Current.State == EntryState.LoggedIn),
        ("main scene", () => Find<PageManager>() is not null),
        ("loading page", () => Find<PageManager>()!.IsCurrentPage(PageId.StartupLoadingPage)),
        ("catalogue", () => AppEntryContext.Current.CriticalDataFetcher!.IsFetched),
        ("feed", () => Find<PageManager>()!.IsCurrentPage(PageId.Feed)),
        ("list of videos", () => Find<FeedManagerView>()!.ContextData is not null),
        ("video playing", () => Find<FeedManagerView>()!.TargetVideoView is { IsReady: true, IsPlaying: true }),
    ];

    /// <summary>One start, in a process of its own.</summary>
    public static void Show()
    {
        using var host = new AppHost(StartOptions.Parse(["--offscreen"])!, WorldSettings.ForUser());
        host.LoadFirstScene();
        Tell("first scene");
        foreach (var (name, isTaken) in STEPS)
        {
            while (!isTaken()) host.App.RunFrame();
            Tell(name);
        }

        // Like a user, who stays until the next start has been rehearsed.
        while (TimeSinceStart() < StartRehearsal.RECORDED * 1.5) host.App.RunFrame();
    }

    protected override void Run()
    {
        StoreLogin("sunny");
        Environment.SetEnvironmentVariable("KAVOMI_DATA", DataFolder);
        Environment.SetEnvironmentVariable("DOTNET_EnableWriteXorExecute", "0"); // as ./run does
        for (var run = 1; run <= RUNS; run++)
        {
            Console.WriteLine($"start {run}");
            using var process = Process.Start("dotnet", [Path.Combine(AppContext.BaseDirectory, "Start.Bench.dll"), ARGUMENT]);
            process.WaitForExit();
        }
    }

    private static TimeSpan TimeSinceStart() => DateTime.Now - Process.GetCurrentProcess().StartTime;

    private static T? Find<T>() where T : class => World.Current.Scenes.FindComponent<T>();

    /// <summary>The program's own processor time says more than the clock on a busy machine.</summary>
    private static void Tell(string step)
    {
        using var program = Process.GetCurrentProcess();
        var elapsed = DateTime.Now - program.StartTime;
        Console.WriteLine(
            $"  {step,-15} {elapsed.TotalSeconds,6:F2} s, {program.TotalProcessorTime.TotalSeconds,6:F2} s of processor time");
    }
}
