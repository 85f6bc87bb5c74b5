/*
 * Gathers the videos that start playing into one batch and emits the batch as a single analytics
 * event. OnVideoStartedPlaying fills _views and sets a deadline; Tick, a tab change or leaving the
 * feed page empties it through SendViews. When the application quits, SaveViews writes the batch
 * to a file instead, and a later Initialize loads and emits what it finds there.
 */
using Common.ApplicationCore;
using Modules.Amplitude;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Has the views of this scene's feed reported to the analytics.</summary>
public sealed class VideoViewsAmplitudeEventInstaller : Installer
{
    [Expected] private FeedPage _feedPage = null!;
    [Expected] private FeedManagerView _feedManagerView = null!;

    public override void InstallBindings()
    {
        Container.Bind<VideoViewsAmplitudeEventFileHandler>();
        Container.Bind<VideoViewsAmplitudeEventSignalEmitter>().WithArguments([_feedPage, _feedManagerView]);
    }
}

/// <summary>
/// Collects the videos that begin to play, and reports them together: every half a minute, and with each tab and page that is left.
/// </summary>
public sealed class VideoViewsAmplitudeEventSignalEmitter(
    SignalBus signalBus, FeedPage feedPage, FeedManagerView feedManagerView, PageManager pageManager, IAppEventsSource appEventsSource,
    VideoViewsAmplitudeEventFileHandler fileHandler)
    : BaseAmplitudeEventSignalEmitter(signalBus), ITickable
{
    private const float SEND_RATE = 30f;

    private readonly List<VideoViewData> _views = [];
    /// <summary>
    /// Infinity means that no view is waiting, so the comparison in Tick fails until a video
    /// starts.
    /// </summary>
    private double _nextSendTime = double.PositiveInfinity;

    private bool IsFeedShown => pageManager.IsCurrentPage(PageId.Feed);

    public override void Initialize()
    {
        feedManagerView.OnVideoStartedPlaying += OnVideoStartedPlaying;
        feedPage.TabSelectionStarted += OnTabSelectionStarted;
        pageManager.PageSwitchingBegan += OnPageSwitchingBegan;
        appEventsSource.ApplicationQuit += SaveViews;
        if (fileHandler.TryLoad(out var unsent)) Emit(unsent);
    }

    public override void Dispose()
    {
        appEventsSource.ApplicationQuit -= SaveViews;
        pageManager.PageSwitchingBegan -= OnPageSwitchingBegan;
        feedPage.TabSelectionStarted -= OnTabSelectionStarted;
        feedManagerView.OnVideoStartedPlaying -= OnVideoStartedPlaying;
    }

    public void Tick()
    {
        // A deadline that passes while another page is shown stays set, and the views go out once
        // the feed is current again.
        if (Time.Now >= _nextSendTime && IsFeedShown) SendViews();
    }

    private void OnVideoStartedPlaying(FeedVideoModel model)
    {
        _views.Add(new VideoViewData(model.Video.Id, Time.UtcNow));
        // The minimum keeps the deadline of the first view in the batch: videos started at 100 and
        // 120 seconds are both due at 130, so steady watching cannot put off the sending.
        _nextSendTime = Math.Min(_nextSendTime, Time.Now + SEND_RATE);
    }

    private void OnTabSelectionStarted(VideoListType next) => SendViews();

    private void OnPageSwitchingBegan(PageId? left, PageData next)
    {
        if (left == feedPage.Id) SendViews();
    }

    private void SendViews()
    {
        _nextSendTime = double.PositiveInfinity;
        if (_views.Count == 0) return;

        // The event is made from _views itself, so clearing the list first would report nothing.
        Emit(MakeEvent());
        _views.Clear();
    }

    private void SaveViews()
    {
        if (IsFeedShown && _views.Count > 0) fileHandler.Save(MakeEvent());
    }

    /// <summary>
    /// Name and list type are read at this moment and hold for the whole batch, which is why a tab
    /// change sends what was watched before.
    /// </summary>
    private VideoViewsAmplitudeEvent MakeEvent() => new(_views, feedPage.FeedArgs.Name, feedPage.FeedArgs.VideoListType);
}
