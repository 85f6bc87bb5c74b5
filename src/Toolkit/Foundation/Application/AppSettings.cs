/*
 * Reads and writes the user's choices straight through Preferences.Current and keeps no copy, so a
 * change counts at the next read. The two scale switches are stored as the presence or absence of
 * their key, the memory switch as a number, and haptics through a PreferenceBooleanFlag. Capture
 * quality is not a choice: it follows from the device's memory.
 */
using Engine.Device;
using Engine.Files;

namespace Common;

/// <summary>What the user has chosen for this device. It stays here, whoever signs in.</summary>
public static class AppSettings
{
    private const string OPTIMIZE_RENDERING_SCALE_KEY = "OptimizeRenderScale";
    private const string OPTIMIZE_CAPTURING_SCALE_KEY = "OptimizeCaptureScale";
    private const string OPTIMIZE_MEMORY_KEY = "OptimizeMemory";
    private const string HAPTICS_ENABLED_KEY = "HapticsEnabled";
    private const int OPTIMIZE_VALUE_ON = 1;
    private const int OPTIMIZE_VALUE_OFF = 0;
    private const int LOW_DEVICE_MEMORY_LIMIT_MB = 2048;

    public static bool UseOptimizedCaptureQuality => IsLowMemoryDevice();

    /// <summary>Draws fewer points while something is edited.</summary>
    public static bool UseOptimizedRenderingScale
    {
        get => IsOnWhileAbsent(OPTIMIZE_RENDERING_SCALE_KEY);
        set => SetOnByAbsence(OPTIMIZE_RENDERING_SCALE_KEY, value);
    }

    /// <summary>Films in 720 instead of 1080 lines.</summary>
    public static bool UseOptimizedCapturingScale
    {
        get => IsOnWhileAbsent(OPTIMIZE_CAPTURING_SCALE_KEY);
        set => SetOnByAbsence(OPTIMIZE_CAPTURING_SCALE_KEY, value);
    }

    public static bool UseOptimizedMemory
    {
        // The first read stores 1, so an untouched setting is on and its key exists from then on.
        // Any stored number but 0 counts as on.
        get
        {
            if (!Preferences.Current.Has(OPTIMIZE_MEMORY_KEY)) Preferences.Current.Set(OPTIMIZE_MEMORY_KEY, OPTIMIZE_VALUE_ON);
            return Preferences.Current.GetInt(OPTIMIZE_MEMORY_KEY) != OPTIMIZE_VALUE_OFF;
        }

        set => Preferences.Current.Set(OPTIMIZE_MEMORY_KEY, value ? OPTIMIZE_VALUE_ON : OPTIMIZE_VALUE_OFF);
    }

    public static bool HapticsEnabled
    {
        get => Haptics.TryGetValue(out var isOn) && isOn;
        set => Haptics.Set(value);
    }

    private static PreferenceBooleanFlag Haptics => new(HAPTICS_ENABLED_KEY, defaultState: true);

    /// <summary>
    /// The limit itself counts as low: 2048 gives true, 2049 gives false.
    /// </summary>
    public static bool IsLowMemoryDevice() => DeviceInfo.Current.MemoryInMegabytes <= LOW_DEVICE_MEMORY_LIMIT_MB;

    /// <summary>
    /// Only the key's presence counts, not its value, so an untouched setting reads as on.
    /// </summary>
    private static bool IsOnWhileAbsent(string key) => !Preferences.Current.Has(key);

    /// <summary>
    /// Storing 1 for "on" would turn the setting off, because any stored value makes the key
    /// present.
    /// </summary>
    private static void SetOnByAbsence(string key, bool isOn)
    {
        if (isOn) Preferences.Current.Delete(key);
        else Preferences.Current.Set(key, OPTIMIZE_VALUE_OFF);
    }
}
