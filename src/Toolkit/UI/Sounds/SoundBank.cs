/*
 * Maps the sounds of the interface to their clips through a list of entries. Find gives the clip
 * of the first entry with the asked type, or null when there is none, so later duplicates have no
 * effect.
 */
namespace Modules.Sound;

public enum SoundType
{
    Button1 = 10,
    Button2 = 11,
    ClaimButton = 12,
    WhooshCurrency = 20,
    GemXp = 30,
    Coins = 40,
    XpBarSweep = 50,
    Applause = 60,
    AlarmClock = 70,
    LevelUpPopup = 1000,
    ClaimPopup = 1010,
}

/// <summary>The clips of the interface's sounds.</summary>
public sealed class SoundBank : DataAsset
{
    [Expected] private List<SoundBankEntry> _entries = [];

    public AudioClip? Find(SoundType type) => _entries.Find(entry => entry.SoundType == type)?.Clip;
}

public sealed class SoundBankEntry
{
    [Expected] public SoundType SoundType { get; private set; }

    [Expected] public AudioClip Clip { get; private set; } = null!;
}
