/*
 * Keeps one view loading at a time and the others waiting in the order they were added. Whether a
 * video becomes ready, turns out unavailable or is withdrawn, the same handler frees the place and
 * starts the next.
 */
namespace UIManaging.Pages.Feed.Core;

/// <summary>Opens videos one after another, so that those which the user sees first don't share the line with the rest.</summary>
public sealed class FeedLoadingQueue
{
    private readonly List<FeedVideoView> _waiting = [];
    private FeedVideoView? _current;

    public void Add(FeedVideoView view)
    {
        RemoveFromQueue(view);
        _waiting.Add(view);
        LoadNext();
    }

    public void RemoveFromQueue(FeedVideoView view)
    {
        _waiting.Remove(view);
        if (_current == view) OnLoaded(view);
    }

    public void Clear()
    {
        // Emptied first, since releasing the current view starts whatever still waits.
        _waiting.Clear();
        if (_current is not null) OnLoaded(_current);
    }

    private void LoadNext()
    {
        while (_current is null && _waiting.Count > 0)
        {
            var next = _waiting[0];
            _waiting.RemoveAt(0);
            if (next.IsReady) continue;

            _current = next;
            // Subscribed before the download starts, so that an answer given at once still frees
            // the place.
            next.OnVideoReadyToPlayEvent += OnLoaded;
            next.OnVideoNotAvailableEvent += OnLoaded;
            if (!next.IsVideoLoading) next.DownloadVideo();
        }
    }

    private void OnLoaded(FeedVideoView view)
    {
        view.OnVideoReadyToPlayEvent -= OnLoaded;
        view.OnVideoNotAvailableEvent -= OnLoaded;
        _current = null;
        LoadNext();
    }
}
