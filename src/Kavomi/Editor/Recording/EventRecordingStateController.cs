/*
 * Works out whether the level has room for a take of minimum length and reports it through
 * StateUpdated, on request and whenever a take is saved or deleted or the AR session switches.
 */
using Extensions;
using Modules.FaceAndVoice.Face.Facade;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Watches whether another take fits into the level.</summary>
public sealed class EventRecordingStateController(ILevelManager levelManager, IArSessionManager arSession)
{
    public event Action<bool>? StateUpdated;

    public void StartListenEvents()
    {
        // Removes earlier subscriptions first, so a second call does not make each event report
        // twice.
        StopListenEvents();
        levelManager.EventDeleted += UpdateState;
        levelManager.EventSaved += UpdateState;
        arSession.StateSwitched += OnArSessionSwitched;
    }

    public void StopListenEvents()
    {
        arSession.StateSwitched -= OnArSessionSwitched;
        levelManager.EventSaved -= UpdateState;
        levelManager.EventDeleted -= UpdateState;
    }

    /// <summary>
    /// With a maximum of 60 seconds and a minimum of 500 ms, a level of 59.5 seconds still gives
    /// true.
    /// </summary>
    public void UpdateState() =>
        StateUpdated?.Invoke(
            levelManager.LevelDurationSeconds <= levelManager.MaxLevelDurationSec - levelManager.MinEventDurationMs.ToSeconds());

    private void OnArSessionSwitched(bool isOn) => UpdateState();
}
