/*
 * Polls for the id of the newest feed video from the moment it is enabled, and compares it with
 * the id last seen while the tab was open.
 */
using System.Collections;

namespace UIManaging.Common.Abstract.Tabs;

/// <summary>A dot that tells of new videos, once the user has seen the tab and left it.</summary>
public sealed class TabUpdateMarker : Component
{
    private const double UPDATE_INTERVAL = 30.0;

    [Expected] private SceneObject _markerBody = null!;

    [Inject] private IVideoRavura _ravura = null!;

    private long? _lastSeenFeedVideoId;
    private bool _isOpened;

    public void SetIsOpened(bool isOpened)
    {
        // Set before Refresh, which reads it after its wait to choose between noting the id and
        // comparing it.
        _isOpened = isOpened;
        if (isOpened) _markerBody.SetActive(false);
        if (IsActiveAndEnabled) Refresh();
    }

    protected override void OnEnabled() => StartRoutine(Poll());

    private IEnumerator Poll()
    {
        while (true)
        {
            Refresh();
            yield return Wait.RealSeconds(UPDATE_INTERVAL);
        }
    }

    private async void Refresh()
    {
        var newest = await _ravura.GetNewestFeedVideoIdAsync();
        if (IsDestroyed || !newest.IsSuccess) return;

        if (_isOpened) _lastSeenFeedVideoId = newest.VideoId;
        // No dot before an id has been seen; after leaving the tab at id 7, an answer of 7 keeps
        // it off and 8 turns it on.
        _markerBody.SetActive(_lastSeenFeedVideoId is { } seen && seen != newest.VideoId);
    }
}
