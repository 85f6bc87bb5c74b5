using Modules.Amplitude;
using UIManaging.Pages.Common.UsersManagement;

namespace Modules.Sound;

/// <summary>Tells whether the user gets licensed tracks, as soon as his data have come.</summary>
public sealed class MusicLicenseValidator(LocalUserDataHolder localUser, AmplitudeManager amplitudeManager)
{
    public bool IsInitialized { get; private set; }

    public bool IsPremiumSoundsEnabled => IsInitialized && IsPremiumSoundsFlagEnabled() && localUser.MusicEnabled;

    public bool IsPremiumSoundsFlagEnabled() =>
        amplitudeManager.GetVariantValue(AmplitudeExperimentConstants.ExperimentKeys.PREMIUM_SOUNDS) == "on";

    public async Task InitializeAsync()
    {
        await localUser.RefreshUserInfoAsync();
        IsInitialized = true;
    }
}
