using System.Collections;
using UIManaging.Pages.Common.UserLoginManagement;

namespace UIManaging.Pages.Common.UsersManagement;

/// <summary>Tells the server now and then that the signed-in user is here, as long as the window is not minimised.</summary>
public sealed class OnlinePingService : Component
{
    [Optional] private int _pingIntervalSeconds = 300;

    [Inject] private ISocialRavura _ravura = null!;
    [Inject] private UserAccountManager _userAccountManager = null!;

    private Routine? _pinging;

    protected override void OnCreated()
    {
        _userAccountManager.OnUserLoggedIn += StartPinging;
        _userAccountManager.OnUserLoggedOut += StopPinging;
        if (_userAccountManager.IsLoggedIn) StartPinging();
    }

    protected override void OnApplicationPause(bool isPaused)
    {
        if (isPaused) StopPinging();
        else if (_userAccountManager.IsLoggedIn) StartPinging();
    }

    protected override void OnDestroyed()
    {
        _userAccountManager.OnUserLoggedIn -= StartPinging;
        _userAccountManager.OnUserLoggedOut -= StopPinging;
        StopPinging();
    }

    /// <summary>
    /// The first ping goes out at once. A start-up login is announced again once the user is set up, which changes nothing.
    /// </summary>
    private void StartPinging() => _pinging ??= World.Current.Routines.Start(Ping());

    private void StopPinging()
    {
        _pinging?.Stop();
        _pinging = null;
    }

    private IEnumerator Ping()
    {
        while (true)
        {
            _ = _ravura.UpdateOnlineStatus();
            yield return Wait.RealSeconds(_pingIntervalSeconds);
        }
    }
}
