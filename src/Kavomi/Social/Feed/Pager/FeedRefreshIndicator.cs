/*
 * Follows a pull with its position and opacity, then glides back when let go. The position at
 * creation is the rest position from which each pull is measured.
 */
using System.Numerics;
using Engine.Tweens;

namespace UIManaging.Pages.Feed.Core;

/// <summary>Comes down with the finger. Its arrow turns over, and a text says so, once letting go will bring new videos.</summary>
public sealed class FeedRefreshIndicator : Component
{
    private const float RETURN_SECONDS = 0.2f;
    private const float TURN_SECONDS = 0.15f;

    [Expected] private RectTransform _arrow = null!;
    [Expected] private CanvasGroup _refreshText = null!;
    [Expected] private CanvasGroup _canvasGroup = null!;

    private Vector2 _initialPosition;
    private bool _isArmed;

    private RectTransform Rect => (RectTransform)Transform;

    public void Pull(float distance, float threshold)
    {
        // With a threshold of 350, a pull of 175 gives 175 down and half opacity; one of 400 stops
        // at 350. The threshold must be above zero, since it divides.
        var pulled = Math.Clamp(distance, 0f, threshold);
        // Ends a return that is still running, which would otherwise work against the finger.
        MotionRunner.KillAllOf(this);
        Rect.AnchoredPosition = _initialPosition with { Y = _initialPosition.Y - pulled };
        _canvasGroup.Alpha = pulled / threshold;
        TurnArrow(pulled >= threshold);
    }

    public void ResetToInitialPosition()
    {
        Rect.AnchoredMoveTo(_initialPosition, RETURN_SECONDS).For(this).Play();
        _canvasGroup.FadeTo(0f, RETURN_SECONDS).For(this).Play();
        TurnArrow(isArmed: false);
    }

    protected override void OnCreated() => (_initialPosition, _canvasGroup.Alpha) = (Rect.AnchoredPosition, 0f);

    private void TurnArrow(bool isArmed)
    {
        // Pull comes with each drag movement, so the turn starts just when the state changes.
        if (_isArmed == isArmed) return;

        _isArmed = isArmed;
        _arrow.TurnTo(new Vector3(0f, 0f, isArmed ? 180f : 0f), TURN_SECONDS).Play();
        _refreshText.FadeTo(isArmed ? 1f : 0f, TURN_SECONDS).Play();
    }
}
