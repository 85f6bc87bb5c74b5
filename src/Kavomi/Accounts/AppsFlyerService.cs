namespace Modules.AppsFlyerManaging;

/// <summary>Whether the user may be counted as having come from an advertisement.</summary>
public interface IAppsFlyerService
{
    bool UserOptedOut { get; }

    /// <summary>Null takes back a choice that was made before the login.</summary>
    void ToggleTracking(bool? optedOut);
}

/// <summary>No service is connected that could count anybody; the user's choice is kept for the time when one is.</summary>
public sealed class AppsFlyerService : IAppsFlyerService
{
    private bool? _choice;

    public bool UserOptedOut => _choice ?? false;

    public void ToggleTracking(bool? optedOut) => _choice = optedOut;
}
