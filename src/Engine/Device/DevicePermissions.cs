using Engine.Files;

namespace Engine.Device;

public enum Permission
{
    Microphone,
    Camera,
    Contacts,
    Notifications,
    PhoneState,
}

/// <summary>
/// What the user lets the program use. Microphone and camera are granted where there is one; for contacts and notifications
/// the user is asked. Answers outlive the program, and the user can change them.
/// </summary>
public sealed class DevicePermissions
{
    public static DevicePermissions Current => World.Current.Get<DevicePermissions>();

    /// <summary>Shows the user the question. Without it every question is answered with no, and asked again next time.</summary>
    public Func<Permission, Task<bool>>? Ask { get; set; }

    /// <summary>Shows the page on which the user changes the answers.</summary>
    public Action? ShowSettings { get; set; }

    /// <summary>Whether the machine has what the permission is for.</summary>
    public static bool HasDevice(Permission permission) => permission switch
    {
        Permission.Microphone => MediaDevices.Current.Query(static device => device is Microphone).Any(),
        Permission.Camera => MediaDevices.Current.Query(static device => device is not Microphone).Any(),
        _ => true,
    };

    /// <summary>Null while the user has not been asked.</summary>
    public bool? this[Permission permission]
    {
        get
        {
            var preferences = Preferences.Current;
            if (preferences.Has(KeyOf(permission)) && preferences.GetInt(KeyOf(permission)) == 0) return false;

            return permission switch
            {
                Permission.Microphone or Permission.Camera => HasDevice(permission),
                Permission.PhoneState => false,
                _ => preferences.Has(KeyOf(permission)) ? true : null,
            };
        }
        set
        {
            if (value is { } answer) Preferences.Current.Set(KeyOf(permission), answer ? 1 : 0);
            else Preferences.Current.Delete(KeyOf(permission));
        }
    }

    /// <summary>Asks the user unless the answer is known.</summary>
    public async Task<bool> Request(Permission permission)
    {
        if (this[permission] is { } known) return known;
        if (Ask is null) return false;

        var answer = await Ask(permission);
        this[permission] = answer;
        return answer;
    }

    private static string KeyOf(Permission permission) => $"permission_{permission}";
}
