using Common;
using Engine.Input;
using Engine.Tweens;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Shows a new user once how to get to the next video. Any touch takes it away.</summary>
public sealed class SimplifiedSwipeTip : Component
{
    private const float FADE_TIME = 0.5f;
    private const float FADE_DELAY = 0.5f;
    private const float SWIPE_SECONDS = 0.9f;
    private const float SWIPE_WAY = 220f;

    private static readonly PreferenceFlag SHOWN = new("feed_swipe_tip_shown");

    [Expected] private FeedManagerView _feedManagerView = null!;
    [Expected] private CanvasGroup _canvasGroup = null!;
    [Expected] private RectTransform _hand = null!;

    private bool _isShown;

    protected override void OnCreated()
    {
        _canvasGroup.Alpha = 0f;
        if (!SHOWN.IsSet()) _feedManagerView.OnFirstVideoLoadedEvent += Show;
        else SceneObject.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (_isShown && InputQueue.Current.Touches.Count > 0) Close();
    }

    private void Show()
    {
        _feedManagerView.OnFirstVideoLoadedEvent -= Show;
        _feedManagerView.OnScroll += Close;
        _isShown = true;
        _canvasGroup.FadeTo(1f, FADE_TIME).After(FADE_DELAY).For(this).Play();
        new Sequence().Append(_hand.AnchoredMoveToY(_hand.AnchoredPosition.Y + SWIPE_WAY, SWIPE_SECONDS).With(Ease.InOutCubic)).AppendInterval(FADE_DELAY).Repeat().For(this).Play();
    }

    private void Close()
    {
        _feedManagerView.OnScroll -= Close;
        _isShown = false;
        SHOWN.Set(1);
        MotionRunner.KillAllOf(this);
        _canvasGroup.FadeTo(0f, FADE_TIME).For(this).OnComplete(() => SceneObject.SetActive(false)).Play();
    }
}
