/*
 * Collects views into batches and hands them to VideoViewSender. A view added to the tracker
 * starts the countdown, and Send then takes what is newer than the last sending. Views that fail,
 * or are left over on destruction, go into the file.
 */
using System.Collections;
using Ravura.VideoServer;

namespace Modules.VideoStreaming.Feed;

/// <summary>Sends views in batches, half a minute after the first one of each.</summary>
public sealed class VideoViewAutoSender : Component
{
    private const int SEND_INTERVAL_TIME = 30;

    [Inject] private VideoViewTracker _tracker = null!;
    [Inject] private VideoViewSender _sender = null!;
    [Inject] private VideoViewFileHandler _fileHandler = null!;

    private DateTime _lastSendTime = Time.UtcNow;
    private Routine? _countdown;

    private VideoView[] UnsentViews => _tracker.GetVideosViewedAfter(_lastSendTime);

    public void Send(Action? onSent = null)
    {
        // Taken before the time moves on, as UnsentViews is worked out anew at each reading and
        // would then come out empty.
        var views = UnsentViews;
        _lastSendTime = Time.UtcNow;
        _sender.Send(views, onFail: () => _fileHandler.Save(views), onSent);
    }

    protected override void OnCreated() => _tracker.AddedVideoView += StartCountdown;

    protected override void OnDestroyed()
    {
        _tracker.AddedVideoView -= StartCountdown;
        _countdown?.Stop();
        if (UnsentViews is { Length: > 0 } views) _fileHandler.Save(views);
    }

    private void StartCountdown()
    {
        // Views at 0 and 20 seconds share the batch sent at 30.
        if (_countdown is null or { IsEnded: true }) _countdown = World.Current.Routines.Start(SendLater());
    }

    private IEnumerator SendLater()
    {
        yield return Wait.Seconds(SEND_INTERVAL_TIME);
        Send();
    }
}
