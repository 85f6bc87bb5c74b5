using Modules.Amplitude;
using UIManaging.Pages.Common.UsersManagement;

namespace Modules.Sound;

/// <summary>Decides at each login whether the user gets licensed tracks.</summary>
public sealed class MusicLicenseValidator(LocalUserDataHolder localUser, AmplitudeManager amplitudeManager)
{
    public bool IsInitialized { get; private set; }

    public bool IsPremiumSoundsEnabled { get; private set; }

    public bool IsPremiumSoundsFlagEnabled() =>
        amplitudeManager.GetVariantValue(AmplitudeExperimentConstants.ExperimentKeys.PREMIUM_SOUNDS) == "on";

    public async Task InitializeAsync()
    {
        await localUser.RefreshUserInfoAsync();
        IsInitialized = true;
        IsPremiumSoundsEnabled = IsPremiumSoundsFlagEnabled() && localUser.MusicEnabled;
    }
}
