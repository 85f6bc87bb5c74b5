/*
 * Fades in with a hand that repeats its way along Y, and ends in one of two ways. A scroll to the
 * next video completes the tip at once; a touch or the close button goes through Close, which
 * fades it out and completes it after that. The tweens are bound to this component, so that Close
 * can stop them together.
 */
using Engine.Input;
using Engine.Tweens;
using TipsManagment;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Shows a new user how to get to the next video. Any touch takes it away.</summary>
public sealed class SimplifiedSwipeTip : OnboardingTip
{
    private const float FADE_TIME = 0.5f;
    private const float FADE_DELAY = 0.5f;
    private const float SWIPE_SECONDS = 0.9f;
    private const float SWIPE_WAY = 220f;

    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private RectTransform _hand = null!;
    [Expected] private Button _closeButton = null!;

    private FeedScrollView? _feedScroll;
    private bool _isClosing;

    protected override void Show()
    {
        // Must come before the fade, which waits half a second; the tip would stand there in full
        // until then.
        _canvasGroup.Alpha = 0;
        base.Show();

        _closeButton.OnClick += Close;
        _feedScroll = TargetTransform!.GetComponentInChildren<FeedScrollView>();
        if (_feedScroll != null) _feedScroll.OnViewScrolledDownEvent += CompleteTip;

        _canvasGroup.FadeTo(1, FADE_TIME).After(FADE_DELAY).For(this).Play();
        new Sequence()
            .Append(_hand.AnchoredMoveToY(_hand.AnchoredPosition.Y + SWIPE_WAY, SWIPE_SECONDS).With(Ease.InOutCubic))
            .AppendInterval(FADE_DELAY).Repeat().For(this).Play();
    }

    protected override void CheckClickPosition()
    {
        if (InputQueue.Current.Touches.Count > 0) Close();
    }

    protected override void OnDestroyed()
    {
        if (_feedScroll != null) _feedScroll.OnViewScrolledDownEvent -= CompleteTip;
    }

    private void Close()
    {
        // Further calls may come during the fade, and each would kill it and begin again.
        if (_isClosing) return;

        _isClosing = true;
        MotionRunner.KillAllOf(this);
        _canvasGroup.FadeTo(0, FADE_TIME).For(this).OnComplete(CompleteTip).Play();
    }
}
