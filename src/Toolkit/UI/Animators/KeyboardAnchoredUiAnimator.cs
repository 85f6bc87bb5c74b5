/*
 * Raises and lowers an input bar together with the on-screen keyboard. SlideUpInputField and
 * SlideDownInputField give a SlideInOutBehaviour its two places and step CurrentState through the
 * slide; its callbacks set the state at rest. While enabled, the component also follows changes of
 * the keyboard's height without a motion.
 */
using System.Numerics;
using Engine.Device;
using UIManaging.Animated.Behaviours;

namespace UIManaging.Animated;

/// <summary>Keeps an input bar just above the keyboard on the screen. With a real keyboard the bar stays where it is.</summary>
public sealed class KeyboardAnchoredUiAnimator : Component
{
    [Expected] private RectTransform _target = null!;
    [Expected] private SlideInOutBehaviour _slideBehaviour = null!;

    public enum State
    {
        Down = 0,
        SlidingUp = 1,
        Up = 2,
        SlidingDown = 3,
    }

    [Optional] public int KeyboardHeightOffset { get; set; } = -70;

    public State CurrentState { get; private set; }

    /// <summary>
    /// A keyboard 300 high with the offset of -70 gives 230. With no height the sum is negative and
    /// becomes 0, so the bar stays down.
    /// </summary>
    private int RaisedHeight => Math.Max(ScreenKeyboard.Current.Height + KeyboardHeightOffset, 0);

    public void SlideUpInputField()
    {
        if (CurrentState is State.SlidingUp or State.Up) return;

        CurrentState = State.SlidingUp;
        _slideBehaviour.InitSequence(_target.AnchoredPosition with { Y = RaisedHeight }, _target.AnchoredPosition with { Y = 0 });
        _slideBehaviour.SlideIn(() =>
        {
            CurrentState = State.Up;
            // The keyboard may have changed its height during the slide, so the height is read
            // again.
            MoveInputFieldInstantly(RaisedHeight);
        });
    }

    /// <summary>A bar that is down already, or on its way there, does not call back.</summary>
    public void SlideDownInputField(Action? onComplete = null)
    {
        if (CurrentState is State.Down or State.SlidingDown) return;

        CurrentState = State.SlidingDown;
        // Starts from where the bar stands now, so turning round in the middle of a slide up makes
        // no jump.
        _slideBehaviour.InitSequence(_target.AnchoredPosition, _target.AnchoredPosition with { Y = 0 });
        _slideBehaviour.SlideOut(() =>
        {
            CurrentState = State.Down;
            onComplete?.Invoke();
        });
    }

    public void MoveInputFieldInstantly(float height) => _target.AnchoredPosition = new Vector2(_target.AnchoredPosition.X, height);

    protected override void OnEnabled() => ScreenKeyboard.Current.HeightChanged += OnHeightChanged;

    protected override void OnDisabled() => ScreenKeyboard.Current.HeightChanged -= OnHeightChanged;

    private void OnHeightChanged(int height)
    {
        // Height 0 is passed over: bringing the bar down is left to SlideDownInputField.
        if (height > 0) MoveInputFieldInstantly(RaisedHeight);
    }
}
