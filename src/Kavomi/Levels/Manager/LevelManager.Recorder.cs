namespace Modules.LevelManaging.Editing.LevelManagement;

// Takes that are being recorded.
internal sealed partial class LevelManager
{
    public event Action? EventForRecordingSetup
    {
        add => recorder.EventForRecordingSetup += value;
        remove => recorder.EventForRecordingSetup -= value;
    }

    public event Action? RecordingStarted { add => recorder.RecordingStarted += value; remove => recorder.RecordingStarted -= value; }

    public event Action? RecordingEnded { add => recorder.RecordingEnded += value; remove => recorder.RecordingEnded -= value; }

    public event Action? RecordingCancelled
    {
        add => recorder.RecordingCancelled += value;
        remove => recorder.RecordingCancelled -= value;
    }

    public RecordingMode CurrentRecordingMode => recorder.Mode;

    public void ChangeRecordingMode(RecordingMode mode) => recorder.Mode = mode;

    public void StartRecordingEvent() => recorder.Start();

    public Task StopRecordingEventAsync() => recorder.StopAsync();

    public void CancelRecordingEvent() => recorder.Cancel();
}
