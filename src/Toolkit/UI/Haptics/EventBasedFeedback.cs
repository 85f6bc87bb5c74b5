/*
 * Plays a haptic effect when a button is tapped or a toggle changes. The base class ties Subscribe
 * and Unsubscribe to being enabled, the middle class sends the chosen effect to the injected
 * manager, and the sealed classes pick the event that leads to PlayFeedback.
 */
namespace Modules.Haptics;

/// <summary>Answers an event of a control, for as long as it is shown.</summary>
public abstract class EventBasedFeedback<T> : Component where T : Component
{
    [Expected] protected T Source { get; private set; } = null!;

    protected override void OnEnabled() => Subscribe();

    protected override void OnDisabled() => Unsubscribe();

    protected abstract void Subscribe();

    protected abstract void Unsubscribe();

    protected abstract void PlayFeedback();
}

public abstract class EventBasedHapticFeedback<TSelectable> : EventBasedFeedback<TSelectable> where TSelectable : Component
{
    /// <summary>
    /// Left unset, this is Low, whose value is 0.
    /// </summary>
    [Optional] private HapticFX _effect;

    [Inject] private IHapticFeedbackManager _hapticFeedbackManager = null!;

    protected override void PlayFeedback() => _hapticFeedbackManager.PlayEffect(_effect);
}

public sealed class ButtonHapticFeedback : EventBasedHapticFeedback<Button>
{
    protected override void Subscribe() => Source.OnClick += PlayFeedback;

    protected override void Unsubscribe() => Source.OnClick -= PlayFeedback;
}

public sealed class ToggleHapticFeedback : EventBasedHapticFeedback<Toggle>
{
    protected override void Subscribe() => Source.OnValueChanged += OnValueChanged;

    protected override void Unsubscribe() => Source.OnValueChanged -= OnValueChanged;

    /// <summary>
    /// Drops the new value, so switching on and switching off give the same effect.
    /// </summary>
    private void OnValueChanged(bool isOn) => PlayFeedback();
}
