namespace UIManaging.Pages.MusicSelection;

/// <summary>The drop-down in which the user chooses between all sounds and those for commercial use.</summary>
public sealed class MusicLicenseTypePanel : Component
{
    [Expected] private Button _clickOutsideButton = null!;
    [Expected] private MusicLicenseToggle[] _toggles = [];

    public event Action<MusicLicenseType>? MusicLicenseChanged;

    public event Action? ClickedOutside;

    protected override void OnCreated()
    {
        _clickOutsideButton.OnClick += () => ClickedOutside?.Invoke();
        foreach (var toggle in _toggles) toggle.ToggleActivated += type => MusicLicenseChanged?.Invoke(type);
    }
}

/// <summary>One entry of the drop-down.</summary>
public sealed class MusicLicenseToggle : Component
{
    [Expected] private Toggle _toggle = null!;
    [Optional] private MusicLicenseType _musicLicenseType;

    public event Action<MusicLicenseType>? ToggleActivated;

    protected override void OnCreated() => _toggle.OnValueChanged += isOn =>
    {
        if (isOn) ToggleActivated?.Invoke(_musicLicenseType);
    };
}
