/*
 * Runs fades, slides and scalings as replaceable groups of motions. The base class keeps the
 * motions still running; the derived classes put their targets in place, get motions from their
 * models and hand them to Play with one callback for the whole group. Starting a group kills the
 * one before it on the same component. Some of the classes also stop when disabled, which drops
 * the callback.
 */
using System.Numerics;
using Engine.Tweens;

namespace UIManaging.Animated.Behaviours;

/// <summary>Plays motions together. A new play takes the place of a running one, whose end is then not reported.</summary>
public abstract class InOutBehaviour : Component
{
    /// <summary>
    /// Motions that have not ended yet; the group is done when the list is empty.
    /// </summary>
    private readonly List<Motion> _playing = [];

    /// <summary>
    /// The callback runs once, after the longest motion. With no motions at all nothing completes,
    /// and it isn't called.
    /// </summary>
    protected void Play(Action? onCompleted, params IEnumerable<Motion> motions)
    {
        Stop();
        _playing.AddRange(motions);
        // Goes through a copy, because a motion that ends takes itself out of the list. All are in
        // the list before the first one starts, so an early end can't pass for the end of the
        // group.
        foreach (var motion in _playing.ToArray())
        {
            motion.OnComplete(() =>
            {
                _playing.Remove(motion);
                if (_playing.Count == 0) onCompleted?.Invoke();
            }).Play();
        }
    }

    protected void Stop()
    {
        foreach (var motion in _playing) motion.Kill();
        _playing.Clear();
    }
}

/// <summary>Fades one or several things in and out.</summary>
public sealed class FadeInOutBehaviour : InOutBehaviour
{
    [Expected] public List<FadeInOutModel> Models { get; private set; } = [];

    /// <summary>Called once, at the end of the next fade; a clean-up takes it away.</summary>
    public Action? OnAnimationCompleted { get; set; }

    /// <summary>
    /// Replacing a running fade leaves OnAnimationCompleted in place, so it is called at the end of
    /// the new one.
    /// </summary>
    public void FadeIn() => Play(Complete, Models.Select(model => model.ToInSequence()));

    public void FadeOut() => Play(Complete, Models.Select(model => model.ToOutSequence()));

    public void CleanUp()
    {
        OnAnimationCompleted = null;
        Stop();
    }

    protected override void OnDisabled() => CleanUp();

    private void Complete()
    {
        // Taken out before CleanUp clears it, and called last, so that the callback may set a new
        // one and start another fade.
        var onCompleted = OnAnimationCompleted;
        CleanUp();
        onCompleted?.Invoke();
    }
}

/// <summary>Slides a panel in from a side of its place, and out to it.</summary>
public sealed class AnimatedSlideInOutBehaviour : InOutBehaviour
{
    [Expected] private SlideInOutModel _slideModel = null!;

    private bool _isInitialized;

    /// <summary>
    /// Measures the places on first use and keeps them. The target must stand at its place of rest
    /// by then, and a later change of its size isn't followed.
    /// </summary>
    private SlideInOutModel Slide
    {
        get
        {
            if (_isInitialized) return _slideModel;

            _isInitialized = true;
            _slideModel.CalculatePositions();
            return _slideModel;
        }
    }

    public void PlayInAnimation(Action? onAnimationCompleted = null)
    {
        // The motion runs from where the target stands, so it has to be put at the start first.
        SetOutPosition();
        Play(onAnimationCompleted, Slide.ToInSequence());
    }

    public void PlayOutAnimation(Action? onAnimationCompleted = null)
    {
        SetInPosition();
        Play(onAnimationCompleted, Slide.ToOutSequence());
    }

    public void SetInPosition() => Slide.Target.AnchoredPosition = Slide.InTargetPosition;

    public void SetOutPosition() => Slide.Target.AnchoredPosition = Slide.OutTargetPosition;
}

/// <summary>Dims the page while a sheet slides over it.</summary>
public sealed class AnimatedFullscreenOverlayBehaviour : InOutBehaviour
{
    /// <summary>
    /// Neither model is put at a start here, and the slide's places are used as they are set,
    /// without CalculatePositions. Both motions begin from the present state.
    /// </summary>
    [Expected] private FadeInOutModel _fadeInOutModel = null!;
    [Expected] private SlideInOutModel _slideInOutModel = null!;

    public void PlayInAnimation(Action? onAnimationCompleted = null) =>
        Play(onAnimationCompleted, _fadeInOutModel.ToInSequence(), _slideInOutModel.ToInSequence());

    public void PlayOutAnimation(Action? onAnimationCompleted = null) =>
        Play(onAnimationCompleted, _fadeInOutModel.ToOutSequence(), _slideInOutModel.ToOutSequence());

    protected override void OnDisabled() => Stop();
}

/// <summary>Dims the page while a popup takes its size.</summary>
public sealed class AnimatedPopupBehaviour : InOutBehaviour
{
    [Optional] private bool _playOnEnable;
    [Expected] private FadeInOutModel _fadeModel = null!;
    [Expected] private ScaleModel _scaleModel = null!;

    public void Play(Action? onAnimationCompleted = null)
    {
        // Resets the scale on each play; otherwise a second one would start at the end scale and
        // show no change.
        _scaleModel.SetStartScale();
        Play(onAnimationCompleted, _fadeModel.ToInSequence(), _scaleModel.ToSequence());
    }

    protected override void OnEnabled()
    {
        if (_playOnEnable) Play();
    }

    protected override void OnDisabled() => Stop();
}

/// <summary>Moves a rectangle between two places that its owner can set.</summary>
public sealed class SlideInOutBehaviour : InOutBehaviour
{
    [Expected] private RectTransform _animatedRectTransform = null!;
    [Optional] private SlideInOutModel.MovementDirection _slideInFrom = SlideInOutModel.MovementDirection.FromTop;
    [Optional] private Ease _easeIn = Ease.OutSine;
    [Optional] private Ease _easeOut = Ease.InSine;
    [Optional] private float _time = 0.5f;

    private (Vector2 In, Vector2 Out)? _positions;

    /// <summary>
    /// Unless InitSequence has set them, the places are worked out once from the size: 200 high and
    /// from the top gives in (0, 0) and out (0, 200).
    /// </summary>
    private (Vector2 In, Vector2 Out) Positions =>
        _positions ??= (Vector2.Zero, SlideInOutModel.WayOut(_slideInFrom, _animatedRectTransform.Size));

    /// <summary>
    /// Takes effect with the next slide or placement; a running motion keeps the ends it was given.
    /// </summary>
    public void InitSequence(Vector2 inPosition, Vector2 outPosition) => _positions = (inPosition, outPosition);

    public void SlideIn(Action? onComplete = null) => Slide(Positions.Out, Positions.In, _easeIn, onComplete);

    public void SlideOut(Action? onComplete = null) => Slide(Positions.In, Positions.Out, _easeOut, onComplete);

    public void Show() => _animatedRectTransform.AnchoredPosition = Positions.In;

    public void Hide() => _animatedRectTransform.AnchoredPosition = Positions.Out;

    private void Slide(Vector2 from, Vector2 to, Ease ease, Action? onComplete)
    {
        // Jumps to the start even when an earlier slide was stopped halfway. A caller that wants
        // no jump passes the present place through InitSequence.
        _animatedRectTransform.AnchoredPosition = from;
        Play(onComplete, _animatedRectTransform.AnchoredMoveTo(to, _time).With(ease));
    }
}
