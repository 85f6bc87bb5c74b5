/*
 * Plays one sequence of moves and a closing fade on the arrow, then deactivates its object.
 * Subclasses supply just the offset of a bounce. A call of Show restarts everything from the
 * position read in OnCreated, and disabling the object kills a running animation and leaves the
 * arrow transparent.
 */
using System.Numerics;
using Engine.Tweens;
using Extensions;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>An arrow that bounces three times at something to change, and fades.</summary>
public abstract class TaskHint : Component
{
    protected const float BOUNCE_DISTANCE = 25;

    private const float BOUNCE_DURATION = 1;
    private const int BOUNCES = 3;
    private const float FADE_OUT_DURATION = 0.5f;

    [Expected] private RectTransform _rectTransform = null!;
    [Expected] private CanvasGroup _canvasGroup = null!;

    private Vector2 _startPosition;
    private Motion? _animation;

    protected abstract Vector2 Bounce { get; }

    public void Show()
    {
        SceneObject.SetActive(true);
        _canvasGroup.Alpha = 1;
        PlayAnimation();
    }

    public void Hide() => SceneObject.SetActive(false);

    /// <summary>
    /// Read once and kept, so that a Show that interrupts a bounce returns to the true place and
    /// not to wherever the arrow had got to.
    /// </summary>
    protected override void OnCreated() => _startPosition = _rectTransform.AnchoredPosition;

    protected override void OnDisabled()
    {
        _animation?.Kill();
        _canvasGroup.Alpha = 0;
    }

    private void PlayAnimation()
    {
        _animation?.Kill();
        _rectTransform.AnchoredPosition = _startPosition;
        var sequence = new Sequence();
        // Each round takes one second out and one second back, so three rounds and the half second
        // of fading end after 6.5 seconds, when Hide runs.
        for (var i = 0; i < BOUNCES; i++)
        {
            sequence.Append(_rectTransform.AnchoredMoveTo(_startPosition + Bounce, BOUNCE_DURATION));
            sequence.Append(_rectTransform.AnchoredMoveTo(_startPosition, BOUNCE_DURATION));
        }

        sequence.Append(_canvasGroup.FadeTo(0, FADE_OUT_DURATION));
        _animation = sequence.OnComplete(Hide).Play();
    }
}

public sealed class TaskAssetHint : TaskHint
{
    [Optional] public DbModelType Type { get; private set; }

    protected override Vector2 Bounce => new(BOUNCE_DISTANCE, 0);
}

public sealed class TaskEventHint : TaskHint
{
    protected override Vector2 Bounce => new(0, -BOUNCE_DISTANCE);
}
