using Engine.Input;
using TipsManagment;

namespace UIManaging.Pages.Feed.Core;

/// <summary>A bubble that waits for the swipe to the next video; a finger that leaves without one dismisses it.</summary>
public sealed class SwipeTip : TextTip
{
    private FeedScrollView? _feedScroll;

    public override async Task Activate()
    {
        await base.Activate();
        if (IsGone || (_feedScroll = TargetTransform!.GetComponent<FeedScrollView>()) == null) return;

        _feedScroll.OnViewScrolledDownEvent += OnSwipeUp;
        StartTip();
    }

    /// <summary>Input is handled before this runs, so a swipe has counted by then.</summary>
    protected override void CheckClickPosition()
    {
        if (InputQueue.Current.Touches is [{ IsOver: true }, ..]) Dismiss();
    }

    protected override void PositionateTip() { }

    protected override void OnDestroyed()
    {
        if (_feedScroll != null) _feedScroll.OnViewScrolledDownEvent -= OnSwipeUp;
    }

    private void OnSwipeUp() => TaskSource?.TrySetResult(true);
}
