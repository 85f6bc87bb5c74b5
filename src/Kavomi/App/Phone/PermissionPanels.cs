/*
 * Asks for a permission, and shows all of them as switches. The question only returns the user's
 * answer and leaves storing it to the caller, while a switch writes straight to DevicePermissions.
 * The settings panel refreshes its switches each time it opens.
 */
using Engine.Device;
using UIManaging.Localization;

namespace Kavomi.Phone;

/// <summary>Asks whether the program may use something of the user's.</summary>
public sealed class PermissionQuestion : PhonePanel<bool>
{
    [Expected] private Label _title = null!;
    [Expected] private Label _reason = null!;

    protected override bool NoChoice => false;

    public Task<bool> AskAsync(Permission permission)
    {
        // Built from the name of the enum value, so each permission asked for here needs a term
        // ending in _TITLE and one in _REASON.
        var term = $"PHONE_ASK_{permission}".ToUpperInvariant();
        (_title.Text, _reason.Text) = (Terms.Current.Get(term + "_TITLE"), Terms.Current.Get(term + "_REASON"));
        return OpenAsync();
    }

    public void Allow() => Answer(true);
}

/// <summary>Lets the user change what the program may use.</summary>
public sealed class PermissionSettings : PhonePanel<bool>
{
    /// <summary>
    /// There is nothing to refuse here, so closing the panel counts as done.
    /// </summary>
    protected override bool NoChoice => true;

    public Task<bool> AskAsync()
    {
        foreach (var row in GetComponentsInChildren<PermissionSwitch>(true)) row.Refresh();
        return OpenAsync();
    }
}

/// <summary>The switch of one permission.</summary>
public sealed class PermissionSwitch : Component
{
    [Expected] private Toggle _toggle = null!;
    [Expected] private SceneObject _missingNotice = null!;
    [Optional] private Permission _permission;

    /// <summary>What the machine does not have cannot be allowed.</summary>
    public void Refresh()
    {
        // A permission without an answer yet is null and shows as off. Setting the toggle with
        // notice would run OnChanged and store that as a refusal.
        _toggle.SetIsOnWithoutNotify(DevicePermissions.Current[_permission] == true);
        _toggle.Interactable = DevicePermissions.HasDevice(_permission);
        _missingNotice.SetActive(!_toggle.Interactable);
    }

    protected override void OnEnabled() => _toggle.OnValueChanged += OnChanged;

    protected override void OnDisabled() => _toggle.OnValueChanged -= OnChanged;

    private void OnChanged(bool isOn)
    {
        DevicePermissions.Current[_permission] = isOn;
        // Shows what is stored now, which need not be what was clicked.
        Refresh();
    }
}
