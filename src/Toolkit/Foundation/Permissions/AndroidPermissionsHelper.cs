/*
 * Answers and requests permissions by joining two sources: the device's present grant and a stored
 * flag per target that says whether the app has asked before. RequestPermission writes the flag
 * and then asks the device; GetPermissionState reads the flag first and looks at the grant only
 * when the flag is there. Camera, microphone and contacts go through MANIFEST_PERMISSIONS, while
 * notifications, which have no entry in it, take the branch after the lookup.
 */
using Engine.Device;
using Engine.Files;

namespace Common.Permissions;

/// <summary>Permissions as Android knows them: it cannot tell "refused" from "never asked", so the app remembers having asked.</summary>
public class AndroidPermissionsHelper : IPermissionsHelper
{
    private static readonly Dictionary<PermissionTarget, Permission> MANIFEST_PERMISSIONS = new()
    {
        [PermissionTarget.Camera] = Permission.Camera,
        [PermissionTarget.Microphone] = Permission.Microphone,
        [PermissionTarget.Contacts] = Permission.Contacts,
    };

    /// <summary>
    /// Names for the refusal message; a permission passed to RequestManifestPermission needs an
    /// entry here, or the lookup throws before anything is asked.
    /// </summary>
    private static readonly Dictionary<Permission, string> MANIFEST_NAMES = new()
    {
        [Permission.Camera] = "CAMERA",
        [Permission.Microphone] = "RECORD_AUDIO",
        [Permission.Contacts] = "READ_CONTACTS",
        [Permission.PhoneState] = "READ_PHONE_STATE",
    };

    private static readonly Dictionary<PermissionTarget, string> REQUESTED_ONCE_KEYS = new()
    {
        [PermissionTarget.Microphone] = AppIdentity.IDENTIFIER + ".UserRequestedMicrophonePermissionOnce",
        [PermissionTarget.Camera] = AppIdentity.IDENTIFIER + ".UserRequestedCameraPermissionOnce",
        [PermissionTarget.Contacts] = AppIdentity.IDENTIFIER + ".UserRequestedContactsPermissionOnce",
        [PermissionTarget.Notifications] = AppIdentity.IDENTIFIER + ".UserRequestedNotificationsPermissionOnce",
    };

    public bool HasPermission(PermissionTarget target) => GetPermissionState(target).IsGranted();

    public PermissionStatus GetPermissionState(PermissionTarget target)
    {
        if (!Preferences.Current.Has(REQUESTED_ONCE_KEYS[target])) return PermissionStatus.NotDetermined;

        // An unknown grant (null) counts as Denied here; for notifications below it stays
        // NotDetermined.
        if (MANIFEST_PERMISSIONS.TryGetValue(target, out var permission))
            return DevicePermissions.Current[permission] == true ? PermissionStatus.Authorized : PermissionStatus.Denied;

        return DevicePermissions.Current[Permission.Notifications] switch
        {
            true => PermissionStatus.Authorized,
            false => PermissionStatus.Denied,
            null => PermissionStatus.NotDetermined,
        };
    }

    public void RequestPermission(PermissionTarget target, Action? onSuccess, Action<string>? onFail)
    {
        // Stored before the request is made, so the target counts as asked even if no answer ever
        // comes.
        if (!Preferences.Current.Has(REQUESTED_ONCE_KEYS[target])) Preferences.Current.Set(REQUESTED_ONCE_KEYS[target], 1);

        if (MANIFEST_PERMISSIONS.TryGetValue(target, out var permission)) RequestManifestPermission(permission, onSuccess, onFail);
        else Request(
            Permission.Notifications, onSuccess, onFail, $"[{nameof(AndroidPermissionsHelper)}] Access to permissions was not granted.");
    }

    public void RequestManifestPermission(Permission permission, Action? onSuccess, Action<string>? onFail) =>
        Request(permission, onSuccess, onFail, $"[{nameof(AndroidPermissionsHelper)}] Permission {MANIFEST_NAMES[permission]} was not granted.");

    /// <summary>
    /// PhoneState has no PermissionTarget and so no stored flag; only the device's present grant
    /// counts.
    /// </summary>
    public bool HasPhoneCallPermission() => DevicePermissions.Current[Permission.PhoneState] == true;

    public void OpenNativeAppPermissionMenu() => DevicePermissions.Current.ShowSettings?.Invoke();

    /// <summary>
    /// Awaits the answer, then runs the callback that fits it; a null callback is skipped, and
    /// refusal is the text onFail gets.
    /// </summary>
    private static async void Request(Permission permission, Action? onSuccess, Action<string>? onFail, string refusal)
    {
        if (await DevicePermissions.Current.Request(permission)) onSuccess?.Invoke();
        else onFail?.Invoke(refusal);
    }
}
