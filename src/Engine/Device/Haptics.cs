namespace Engine.Device;

public enum ImpactStrength
{
    Light,
    Medium,
    Heavy,
}

/// <summary>The vibration motor. A desktop has none, so impacts are felt nowhere.</summary>
public sealed class Haptics
{
    public static Haptics Current => World.Current.Get<Haptics>();

    /// <summary>Set where a device can vibrate.</summary>
    public Action<ImpactStrength>? Motor { get; set; }

    public void PlayImpact(ImpactStrength strength) => Motor?.Invoke(strength);
}
