using Modules.AssetsStoraging.Core;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.OnBoardingPage;

namespace Common.ApplicationCore;

/// <summary>How the start-up login ended.</summary>
public enum EntryState
{
    NotLoggedIn = 0,
    LoggedIn = 1,
    NoInternetConnection = 2,
    OutdatedApp = 3,
}

/// <summary>What the entry scene hands to the main scene.</summary>
public sealed class AppEntryContext
{
    private bool _isClosed;

    public static AppEntryContext Current => World.Current.Get<AppEntryContext>();

    public IRavura Ravura { get; set; } = null!;

    public UserProfileFetcher UserProfileFetcher { get; set; } = null!;

    public CriticalDataFetcher CriticalDataFetcher { get; set; } = null!;

    public LocalizationSetup LocalizationSetup { get; set; } = null!;

    public EntryState State { get; set; }

    /// <summary>The server answers, but has not renewed the stored login. That may pass, so the login is kept.</summary>
    public bool IsLoginStuck { get; set; }

    /// <summary>The server takes the stored login no more. The entry page says so, once.</summary>
    public bool IsLoginRefused { get; set; }

    /// <summary>Lies behind the onboarding page until somebody has signed in.</summary>
    public VideoPlayerCanvas? VideoPlayerCanvas { get; set; }

    public Action? OnLoadingStarted { get; set; }

    public Action? OnLoadingDone { get; set; }

    /// <summary>Also makes what fetches from it at the start.</summary>
    public void UseBackend(IRavura ravura)
    {
        if (_isClosed) ravura.Close();
        Ravura = ravura;
        UserProfileFetcher = new UserProfileFetcher(ravura);
        CriticalDataFetcher = new CriticalDataFetcher(ravura);
        LocalizationSetup = new LocalizationSetup(ravura);
    }

    /// <summary>The user has begun anew: what this start still asks for, or will, is not wanted any more.</summary>
    public void Close()
    {
        _isClosed = true;
        Ravura?.Close();
    }
}
