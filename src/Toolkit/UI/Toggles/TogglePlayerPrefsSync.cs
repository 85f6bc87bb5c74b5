using Common;

namespace UIManaging.Common;

/// <summary>Lets a toggle keep its state from one start of the program to the next.</summary>
public sealed class TogglePlayerPrefsSync : Component
{
    [Expected] private Toggle _toggle = null!;
    [Optional] private bool _initialState;
    [Optional] private string _playerPrefsKey = "KeyId";

    private PreferenceBooleanFlag Flag => new(_playerPrefsKey);

    protected override void OnCreated() => _toggle.IsOn = Flag.TryGetValue(out var isOn) ? isOn : _initialState;

    protected override void OnEnabled() => _toggle.OnValueChanged += Store;

    protected override void OnDisabled() => _toggle.OnValueChanged -= Store;

    private void Store(bool isOn) => Flag.Set(isOn);
}
