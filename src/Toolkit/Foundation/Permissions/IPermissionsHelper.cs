namespace Common.Permissions;

public enum PermissionTarget
{
    Microphone = 0,
    Camera = 1,
    Contacts = 2,
    Notifications = 3,
}

public enum PermissionStatus
{
    NotDetermined = 0,
    Restricted = 1,
    Denied = 2,
    Authorized = 3,
}

public static class PermissionStatusExtension
{
    public static bool IsGranted(this PermissionStatus status) => status == PermissionStatus.Authorized;

    public static bool IsDenied(this PermissionStatus status) => status == PermissionStatus.Denied;

    public static bool IsDetermined(this PermissionStatus status) => status != PermissionStatus.NotDetermined;
}

/// <summary>Tells and asks what the user lets the app use.</summary>
public interface IPermissionsHelper
{
    bool HasPermission(PermissionTarget target);

    PermissionStatus GetPermissionState(PermissionTarget target);

    /// <summary>One of the callbacks runs later; the second one gets the reason.</summary>
    void RequestPermission(PermissionTarget target, Action? onSuccess, Action<string>? onFail);

    /// <summary>Shows where the user can change his answers.</summary>
    void OpenNativeAppPermissionMenu();
}
