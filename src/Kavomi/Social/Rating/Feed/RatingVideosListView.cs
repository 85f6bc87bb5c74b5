/*
 * Spawns a view for each video of the round and gives them their turns one after the other.
 * RatingFeedProgress sets the pace: its ProgressChanged brings the index of the next video, and
 * MoveOn stops the one before, scrolls and then plays. Completed stops the last view, which has no
 * successor to do it.
 */
using System.Numerics;
using Engine.Tweens;
using UIManaging.Common;

namespace UIManaging.Pages.RatingFeed;

/// <summary>The videos below each other. Nobody scrolls them: the list moves on when a video has its stars.</summary>
public sealed class RatingVideosListView : BaseContextDataView<RatingFeedViewModel>
{
    private const double SCROLL_SECONDS = 0.4;

    [Expected] private ViewSpawner _items = null!;

    private RatingVideoItemView[] _views = [];

    private RectTransform Content => (RectTransform)_items.Transform;

    protected override void OnInitialized()
    {
        _views = [.. _items.Spawn<RatingVideo, RatingVideoItemView>(ContextData!.RatingVideos)];
        Content.AnchoredPosition = Vector2.Zero;
        ContextData.RatingFeedProgress.ProgressChanged += MoveOn;
        ContextData.RatingFeedProgress.Completed += StopLast;
        Play(0);
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is null) return;

        ContextData.RatingFeedProgress.Completed -= StopLast;
        ContextData.RatingFeedProgress.ProgressChanged -= MoveOn;
        foreach (var view in _views) view.CleanUp();
    }

    private void MoveOn(int index)
    {
        _views[index - 1].Stop();
        // How far the content must go up from its start: with the first view at Y -100 and this
        // one at -900, it moves to 800.
        var step = ((RectTransform)_views[0].Transform).AnchoredPosition.Y - ((RectTransform)_views[index].Transform).AnchoredPosition.Y;
        Content.AnchoredMoveToY(step, SCROLL_SECONDS).With(Ease.OutCubic).OnComplete(() => Play(index)).Play();
    }

    private void Play(int index)
    {
        // The scroll may end after the cleanup, when there is no context any more. An empty round
        // ends here too.
        if (ContextData is null || index >= _views.Length) return;

        _views[index].Play();
        if (index + 1 < _views.Length) _views[index + 1].Open();
    }

    private void StopLast() => _views[^1].Stop();
}
