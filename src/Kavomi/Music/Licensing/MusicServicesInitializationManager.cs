using Modules.AssetsStoraging.Core;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.Common.UsersManagement;

namespace Modules.Sound;

/// <summary>Once for each login: decides about licensed music, then fetches the catalogue of songs.</summary>
public sealed class MusicServicesInitializationManager(
    UserAccountManager userAccountManager, MusicLicenseValidator musicLicenseValidator, IDataFetcher dataFetcher,
    LocalUserDataHolder localUser) : IStartable, IDisposable
{
    private bool _hasStarted;
    private bool _isLicensed;

    public bool IsInitialized { get; private set; }

    public void Initialize()
    {
        userAccountManager.OnUserLoggedIn += OnLoggedIn;
        userAccountManager.OnUserLoggedOut += OnLoggedOut;
        localUser.UserBalanceUpdated += FetchLatePlaylists;
    }

    public void Dispose()
    {
        localUser.UserBalanceUpdated -= FetchLatePlaylists;
        userAccountManager.OnUserLoggedOut -= OnLoggedOut;
        userAccountManager.OnUserLoggedIn -= OnLoggedIn;
    }

    private async void OnLoggedIn()
    {
        if (_hasStarted) return;

        _hasStarted = true;
        await musicLicenseValidator.InitializeAsync();
        await FetchSongs();
        IsInitialized = _hasStarted;
    }

    private void OnLoggedOut() => _hasStarted = _isLicensed = IsInitialized = false;

    /// <summary>The licensed playlists come with the songs.</summary>
    private Task FetchSongs()
    {
        _isLicensed = musicLicenseValidator.IsPremiumSoundsEnabled;
        return dataFetcher.FetchSongsAsync();
    }

    /// <summary>When the line was down at the login, the licence comes later, with the rest of the user's data.</summary>
    private void FetchLatePlaylists()
    {
        if (_hasStarted && !_isLicensed && musicLicenseValidator.IsPremiumSoundsEnabled) _ = FetchSongs();
    }
}
