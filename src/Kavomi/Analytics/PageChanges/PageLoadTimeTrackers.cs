/*
 * Times a page load from BeginTracking until the page reports that it is ready. The base class
 * keeps the arguments and the start time, while subclasses choose the event that ends the load by
 * subscribing OnLoaded to it. OnLoaded stops the tracking and raises TrackingEnded, whereas
 * CancelTracking stops it silently.
 */
using Navigation.Args;
using Navigation.Core;

namespace Modules.Amplitude;

public enum LoadTimeTrackerType
{
    Default = 0,
    LevelEditor = 1,
    UmaEditor = 2,
}

/// <summary>Measures how long a page takes from the begin of the switch until it can be used.</summary>
public interface IPageLoadTimeTracker
{
    /// <summary>Told the milliseconds.</summary>
    event Action<PageArgs, long> TrackingEnded;

    LoadTimeTrackerType Type { get; }

    long ElapsedMs { get; }

    bool IsPageLoading { get; }

    void BeginTracking(PageData pageData);

    /// <summary>The user has gone elsewhere; nothing is reported.</summary>
    void CancelTracking();
}

public abstract class PageLoadTimeTrackerBase<T>(TimeProvider clock) : IPageLoadTimeTracker where T : PageArgs
{
    /// <summary>
    /// Set exactly while a load is tracked, and so also while Subscribe is in force.
    /// </summary>
    private T? _loading;
    private long _began;

    public event Action<PageArgs, long>? TrackingEnded;

    public abstract LoadTimeTrackerType Type { get; }

    /// <summary>
    /// Goes on growing after the load has ended, so it tells a loading time only together with
    /// IsPageLoading.
    /// </summary>
    public long ElapsedMs => (long)clock.GetElapsedTime(_began).TotalMilliseconds;

    public bool IsPageLoading => _loading is not null;

    public void BeginTracking(PageData pageData)
    {
        // Arguments of another type start nothing and leave a load that is already tracked
        // untouched.
        if (pageData.PageArgs is not T args) return;

        // Must come before the fields change, as it unsubscribes from the old arguments.
        CancelTracking();
        (_loading, _began) = (args, clock.GetTimestamp());
        Subscribe(args);
    }

    public void CancelTracking()
    {
        if (_loading is not null) Unsubscribe(_loading);
        _loading = null;
    }

    protected abstract void Subscribe(T args);

    protected abstract void Unsubscribe(T args);

    protected void OnLoaded()
    {
        if (_loading is not { } args) return;

        // Stopping first lets a listener begin a new load without having it cancelled here. The
        // start time survives, so ElapsedMs is still right below.
        CancelTracking();
        TrackingEnded?.Invoke(args, ElapsedMs);
    }
}

public sealed class PageLoadTimeTracker(PageManager pageManager, TimeProvider clock) : PageLoadTimeTrackerBase<PageArgs>(clock)
{
    public override LoadTimeTrackerType Type => LoadTimeTrackerType.Default;

    protected override void Subscribe(PageArgs args) => pageManager.PageDisplayed += OnPageDisplayed;

    protected override void Unsubscribe(PageArgs args) => pageManager.PageDisplayed -= OnPageDisplayed;

    /// <summary>
    /// The page isn't compared with the tracked one: whichever is displayed next ends the load.
    /// </summary>
    private void OnPageDisplayed(PageData page) => OnLoaded();
}

public sealed class LevelEditorPageLoadTimeTracker(TimeProvider clock) : PageLoadTimeTrackerBase<LevelEditorArgs>(clock)
{
    public override LoadTimeTrackerType Type => LoadTimeTrackerType.LevelEditor;

    protected override void Subscribe(LevelEditorArgs args) => args.OnLevelEditorLoaded += OnLoaded;

    protected override void Unsubscribe(LevelEditorArgs args) => args.OnLevelEditorLoaded -= OnLoaded;
}

public sealed class UmaEditorPageLoadTimeTracker(TimeProvider clock) : PageLoadTimeTrackerBase<UmaEditorArgs>(clock)
{
    public override LoadTimeTrackerType Type => LoadTimeTrackerType.UmaEditor;

    protected override void Subscribe(UmaEditorArgs args) => args.LoadCompleteAction += OnLoaded;

    protected override void Unsubscribe(UmaEditorArgs args) => args.LoadCompleteAction -= OnLoaded;
}
