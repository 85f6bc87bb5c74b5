using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Clears the screen for a take, feeds the duration ring, and blocks the record button while assets change.</summary>
public sealed class EventRecordingUIManager : Component
{
    [Expected] private LevelDurationProgressUI _buttonProgressUI = null!;
    [Expected] private RecordButtonBlocker _recordButtonBlocker = null!;
    [Optional] private SceneObject[] _uiObjectsToDisable = [];

    [Inject] private EventRecordingService _eventRecordingService = null!;
    [Inject] private ILevelManager _levelManager = null!;

    private float _levelLengthSec;

    private bool IsSceneBusy => _levelManager.IsDeletingEvent || _levelManager.IsChangingOutfit || _levelManager.IsLoadingAssets();

    public void Initialize() => _buttonProgressUI.SetProgress(0);

    protected override void OnCreated()
    {
        _buttonProgressUI.Setup();
        _eventRecordingService.RecordingStarted += OnRecordingStarted;
        _eventRecordingService.RecordingEnded += OnRecordingStopped;
        _eventRecordingService.RecordingCancelled += OnRecordingCancelled;
        _eventRecordingService.RecordTick += OnRecordTick;
    }

    /// <summary>
    /// Asks in every frame instead of following the events of the loads: some loads end without one, and the button must come back.
    /// A running take keeps its button, which is the only way to end it.
    /// </summary>
    protected override void OnUpdate() => _recordButtonBlocker.Switch(IsSceneBusy && !_eventRecordingService.IsRecording);

    protected override void OnDestroyed()
    {
        _eventRecordingService.RecordTick -= OnRecordTick;
        _eventRecordingService.RecordingCancelled -= OnRecordingCancelled;
        _eventRecordingService.RecordingEnded -= OnRecordingStopped;
        _eventRecordingService.RecordingStarted -= OnRecordingStarted;
        _buttonProgressUI.UnsubscribeEvents();
    }

    private void OnRecordingStarted()
    {
        _levelLengthSec = _levelManager.LevelDurationSec;
        SwitchUi(false);
    }

    private void OnRecordTick(float recordingTime) =>
        _buttonProgressUI.SetProgress((_levelLengthSec + recordingTime) / _levelManager.MaxLevelDurationSec);

    private void OnRecordingStopped() => SwitchUi(true);

    private void OnRecordingCancelled()
    {
        SwitchUi(true);
        _buttonProgressUI.ShowLevelDuration();
    }

    private void SwitchUi(bool isActive)
    {
        foreach (var sceneObject in _uiObjectsToDisable) sceneObject.SetActive(isActive);
    }
}
