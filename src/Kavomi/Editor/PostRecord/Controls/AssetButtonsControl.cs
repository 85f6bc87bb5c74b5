/*
 * Folds and unfolds a column of buttons when its toggle changes. AssetButtonsControl plays the
 * sequencer forwards or backwards, moves the slot of less used buttons, and hands the same flag
 * and duration to each AssetsButtonView below it, so that the parts move together.
 */
using Engine.Tweens;
using UIManaging.Common;
using UIManaging.Pages.LevelEditor.AssetButtons;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>The column of asset buttons, which a toggle folds to the most used ones, without their names.</summary>
public sealed class AssetButtonsControl : Component
{
    [Expected] private Toggle _toggle = null!;
    [Expected] private AnimationSequencer _animationSequencer = null!;
    [Expected] private FoldingSlot _lessUsedButtons = null!;
    [Optional] private float _switchDuration = 0.75f;

    public void Switch(bool isOn)
    {
        if (isOn) _animationSequencer.PlayForwards();
        else _animationSequencer.PlayBackwards();

        // The motion is tagged with the slot by For; a quick second toggle must end the first
        // motion, or both would drive the slot at once.
        MotionRunner.KillAllOf(_lessUsedButtons);
        _lessUsedButtons.OpenTo(isOn, _switchDuration).With(Ease.InOutCubic).For(_lessUsedButtons).Play();
        foreach (var button in GetComponentsInChildren<AssetsButtonView>(includeInactive: true)) button.Switch(isOn, _switchDuration);
    }

    protected override void OnEnabled() => _toggle.OnValueChanged += Switch;

    protected override void OnDisabled() => _toggle.OnValueChanged -= Switch;
}

/// <summary>One button of that column.</summary>
public sealed class AssetsButtonView : Component
{
    [Expected] private TransparencyControl _buttonTransparencyControl = null!;
    [Expected] private TransparencyControl _textTransparencyControl = null!;
    [Optional] private bool _hideOnShrink;

    public void Switch(bool isExpanded, float duration)
    {
        // Only a folded column with _hideOnShrink set hides the button itself; its text goes in
        // each fold.
        _buttonTransparencyControl.Switch(isExpanded || !_hideOnShrink, duration);
        _textTransparencyControl.Switch(isExpanded, duration);
    }

    protected override void OnCreated() => Switch(isExpanded: true, duration: 0);
}
