using Modules.AssetsStoraging.Core;
using UIManaging.Pages.Common.UserLoginManagement;

namespace Modules.Sound;

/// <summary>Once for each login: decides about licensed music, then fetches the catalogue of songs.</summary>
public sealed class MusicServicesInitializationManager(
    UserAccountManager userAccountManager, MusicLicenseValidator musicLicenseValidator, IDataFetcher dataFetcher) : IStartable, IDisposable
{
    private bool _hasStarted;

    public bool IsInitialized { get; private set; }

    public void Initialize()
    {
        userAccountManager.OnUserLoggedIn += OnLoggedIn;
        userAccountManager.OnUserLoggedOut += OnLoggedOut;
    }

    public void Dispose()
    {
        userAccountManager.OnUserLoggedOut -= OnLoggedOut;
        userAccountManager.OnUserLoggedIn -= OnLoggedIn;
    }

    private async void OnLoggedIn()
    {
        if (_hasStarted) return;

        _hasStarted = true;
        await musicLicenseValidator.InitializeAsync();
        await dataFetcher.FetchSongsAsync();
        IsInitialized = _hasStarted;
    }

    private void OnLoggedOut() => _hasStarted = IsInitialized = false;
}
