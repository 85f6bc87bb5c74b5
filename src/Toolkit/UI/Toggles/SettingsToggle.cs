namespace UIManaging.Common;

/// <summary>The base of switches that do something of their own when they are turned.</summary>
public abstract class SettingsToggle : Component
{
    private const float TRANSITION_SECONDS = 0.16f;

    private Action<bool>? _onToggle;

    [Expected] public Toggle Toggle { get; private set; } = null!;

    public bool IsOn { get => Toggle.IsOn; set => Toggle.IsOn = value; }

    public void SetWithoutNotify(bool isOn) => Toggle.SetIsOnWithoutNotify(isOn);

    public void AddListener(Action<bool> onToggle) => _onToggle += onToggle;

    public void RemoveListener(Action<bool> onToggle) => _onToggle -= onToggle;

    protected override void OnEnabled() => Toggle.OnValueChanged += OnValueChanged;

    protected override void OnDisabled() => Toggle.OnValueChanged -= OnValueChanged;

    protected virtual void OnValueChanged(bool value) => _onToggle?.Invoke(value);

    protected virtual void OnTransitionStarted() { }

    protected virtual void OnTransitionCompleted() { }

    /// <summary>
    /// The end is reported even when the switch is hidden meanwhile, so that whatever was locked for the motion is freed.
    /// </summary>
    protected void PlayToggleState(bool isOn)
    {
        SetWithoutNotify(isOn);
        RoutineSource.Instance.ExecuteWithRealtimeDelay(TRANSITION_SECONDS, () =>
        {
            if (!IsDestroyed) OnTransitionCompleted();
        });
    }
}
