namespace Modules.KavomiUMA;

/// <summary>A ready set of measures, from a bundle.</summary>
[Downloadable]
public sealed class KavomiDNAPreset : DataAsset
{
    private const string FIRST_RACE = "Male Base";

    [Optional]
    public bool IsRaceDependent { get; set; }

    /// <summary>Those of the first race, then as many for all others.</summary>
    [Expected]
    public Preset[] Presets { get; set; } = [];

    public Preset[] GetPresets(string race)
    {
        var half = Presets.Length / 2;
        return !IsRaceDependent || race == FIRST_RACE ? Presets[..half] : Presets[half..(half * 2)];
    }
}

/// <summary>One measure; 0.5 is as the body was made.</summary>
public sealed class Preset
{
    [Expected]
    public string Name { get; set; } = "";

    [Expected]
    public float Value { get; set; }
}
