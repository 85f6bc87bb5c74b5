/*
 * Keeps the licence type chosen in the drop-down, at first AllSounds, and passes changes on.
 * Initialize and Dispose attach and detach the panel's handler. The event reports changes only, so
 * a new listener must read ActiveLicenseType for itself.
 */
using Modules.Sound;

namespace UIManaging.Pages.MusicSelection;

public enum MusicLicenseType
{
    AllSounds = 0,
    CommercialSounds = 1,
}

/// <summary>Tells the lists of the music page which sounds they are to show.</summary>
public sealed class MusicLicenseManager(MusicLicenseTypePanel musicLicenseTypePanel, MusicLicenseValidator musicLicenseValidator)
    : IStartable, IDisposable
{
    public event Action<MusicLicenseType>? MusicLicenseChanged;

    public MusicLicenseType ActiveLicenseType { get; private set; }

    public bool IsCommercialOnly => ActiveLicenseType == MusicLicenseType.CommercialSounds;

    public bool PremiumSoundsEnabled => musicLicenseValidator.IsPremiumSoundsEnabled;

    public void Initialize() => musicLicenseTypePanel.MusicLicenseChanged += OnChosen;

    public void Dispose() => musicLicenseTypePanel.MusicLicenseChanged -= OnChosen;

    private void OnChosen(MusicLicenseType type)
    {
        if (type == ActiveLicenseType) return;

        // Set before the event, so that handlers reading IsCommercialOnly see the new choice.
        ActiveLicenseType = type;
        MusicLicenseChanged?.Invoke(type);
    }
}
