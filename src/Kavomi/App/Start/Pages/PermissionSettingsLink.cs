using Common.Permissions;

namespace AppStart.Pages;

/// <summary>Leads to where the user decides what the program may use.</summary>
public sealed class PermissionSettingsLink : Component
{
    [Expected] private Button _settingsButton = null!;

    [Inject] private IPermissionsHelper _permissionsHelper = null!;

    protected override void OnCreated() => _settingsButton.OnClick += _permissionsHelper.OpenNativeAppPermissionMenu;
}
