/*
 * Translates a HapticFX into the device's impact strength and plays it.
 */
using Common;
using Engine.Device;

namespace Modules.Haptics;

public enum HapticFX
{
    Low = 0,
    Medium = 1,
    Heavy = 2,
}

public interface IHapticFeedbackManager
{
    void PlayEffect(HapticFX effectType);
}

/// <summary>Lets the device vibrate, unless the user has switched that off.</summary>
public sealed class HapticFeedbackManager : IHapticFeedbackManager
{
    public void PlayEffect(HapticFX effectType)
    {
        // Read at each call, so a change of the setting counts from the next effect. It also
        // returns before the switch, which throws for a value outside the enum.
        if (!AppSettings.HapticsEnabled) return;

        Engine.Device.Haptics.Current.PlayImpact(effectType switch
        {
            HapticFX.Low => ImpactStrength.Light,
            HapticFX.Medium => ImpactStrength.Medium,
            HapticFX.Heavy => ImpactStrength.Heavy,
            _ => throw new ArgumentOutOfRangeException(nameof(effectType)),
        });
    }
}
