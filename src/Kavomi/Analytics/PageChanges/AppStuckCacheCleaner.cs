using Common.ApplicationCore;
using Modules.AssetsManaging.UncompressedBundles;

namespace Modules.Amplitude;

/// <summary>A user who gives up on an editor that does not load may have broken files: the next try gets them anew.</summary>
public sealed class AppStuckCacheCleaner(
    IPageLoadTimeTracker[] trackers, IRavuraCache cache, IAppEventsSource appEvents, Container services)
    : IStartable, IDisposable
{
    private const long LOADING_STUCK_THRESHOLD_MS = 15_000;

    public void Initialize() => appEvents.ApplicationFocused += OnFocused;

    public void Dispose() => appEvents.ApplicationFocused -= OnFocused;

    private static bool IsStuck(IPageLoadTimeTracker tracker) =>
        tracker is { Type: not LoadTimeTrackerType.Default, IsPageLoading: true, ElapsedMs: > LOADING_STUCK_THRESHOLD_MS };

    private async void OnFocused(bool hasFocus)
    {
        if (hasFocus || !trackers.Any(IsStuck)) return;

        // Asked for only now: making it reads its index from the disk, which the start need not wait for.
        services.Resolve<UncompressedBundlesManager>().CleanCache();
        await cache.ClearAssetBundleAsync();
    }
}
