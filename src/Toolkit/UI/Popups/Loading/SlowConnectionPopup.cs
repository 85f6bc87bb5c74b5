/*
 * Moves its body down into view, waits, moves it back and hides. Show starts the slide and the
 * wait together; SlideOut calls Hide when its motion has completed.
 */
using System.Numerics;
using Engine.Tweens;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Slides in from the top for a moment when the network keeps the user waiting.</summary>
public sealed class SlowConnectionPopup : InformationPopup<InformationPopupConfiguration>
{
    private const float AUTO_HIDE_TIME = 5f;
    private const double SLIDE_IN_SECONDS = 1.0;
    private const double SLIDE_OUT_SECONDS = 0.4;

    [Expected] private RectTransform _bodyRect = null!;

    private Vector2 _startPosition;
    private Vector2 _slideInPosition;

    /// <summary>
    /// PopupManager therefore passes it over for the back key and the Enter key.
    /// </summary>
    internal override bool CoversPage => false;

    public override void Show()
    {
        base.Show();
        SlideIn();
        StartRoutine(SlideOutLater());

        IEnumerator<Wait> SlideOutLater()
        {
            // Counted from the start of the one-second slide, so the body rests for about four
            // seconds.
            yield return Wait.Seconds(AUTO_HIDE_TIME);
            SlideOut();
        }
    }

    public void SlideIn() => Slide(_slideInPosition, SLIDE_IN_SECONDS);

    public void SlideOut() => Slide(_startPosition, SLIDE_OUT_SECONDS).OnComplete(Hide);

    protected override void OnCreated()
    {
        _startPosition = _bodyRect.AnchoredPosition;
        // With a start at Y 100 and a height of 80 the goal is Y 20.
        _slideInPosition = _startPosition with { Y = _startPosition.Y - _bodyRect.Height };
    }

    protected override void OnHidden() => MotionRunner.KillAllOf(_bodyRect);

    private Motion Slide(Vector2 goal, double seconds)
    {
        // A slide still running would pull the body towards the other goal.
        MotionRunner.KillAllOf(_bodyRect);
        return _bodyRect.AnchoredMoveTo(goal, seconds).With(Ease.OutQuad).Play();
    }
}
