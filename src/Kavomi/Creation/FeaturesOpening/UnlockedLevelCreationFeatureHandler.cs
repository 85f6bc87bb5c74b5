/*
 * Keeps two flags, that level creation has been unlocked and that the user has been told, and
 * shows the popup that tells him. The event of IAppFeaturesManager sets the first; the popup does
 * not follow by itself but waits for a call of NotifyUser.
 */
using Modules.UniverseManaging;
using Modules.UserScenarios.Common;
using UIManaging.PopupSystem;

namespace Modules.FeaturesOpening;

/// <summary>Remembers that the user has just earned the right to begin levels, until he has been told.</summary>
public interface IUnlockingLevelCreationFeatureTracker
{
    bool IsFeatureUnlockedInThisSession { get; }

    bool WasUserNotified { get; }

    void NotifyUser();
}

public sealed class UnlockedLevelCreationFeatureHandler : IUnlockingLevelCreationFeatureTracker, IUserDataOwner
{
    private readonly PopupManagerHelper _popupManagerHelper;
    private readonly IUniverseManager _universeManager;
    private readonly IScenarioManager _scenarioManager;

    public UnlockedLevelCreationFeatureHandler(
        PopupManagerHelper popupManagerHelper, IUniverseManager universeManager, IScenarioManager scenarioManager,
        IAppFeaturesManager appFeaturesManager)
    {
        (_popupManagerHelper, _universeManager, _scenarioManager) = (popupManagerHelper, universeManager, scenarioManager);
        appFeaturesManager.CreationNewLevelUnlocked += () => IsFeatureUnlockedInThisSession = true;
    }

    public bool IsFeatureUnlockedInThisSession { get; private set; }

    public bool WasUserNotified { get; private set; }

    /// <summary>
    /// Checks neither flag, so it is for the caller to read them first.
    /// </summary>
    public void NotifyUser()
    {
        // Set as the popup is requested, not when it is closed, so a check made while it is open
        // already finds the user told.
        WasUserNotified = true;
        _popupManagerHelper.ShowUnLockedLevelCreationFeaturePopup(
            () => _universeManager.SelectUniverse(universe => _scenarioManager.ExecuteNewLevelCreation(universe)));
    }

    /// <summary>
    /// Both go together: a flag left over would speak of the previous user.
    /// </summary>
    public void ClearUserData() => (IsFeatureUnlockedInThisSession, WasUserNotified) = (false, false);
}
