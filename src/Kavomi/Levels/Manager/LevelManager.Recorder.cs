/*
 * Leaves recording to recorder, whose mode is read and set here; stopping gives a task to await,
 * while starting and cancelling return at once with no result.
 */
namespace Modules.LevelManaging.Editing.LevelManagement;

// Takes that are being recorded.
internal sealed partial class LevelManager
{
    public event Action? EventForRecordingSetup;
    public event Action? RecordingStarted;
    public event Action? RecordingEnded;
    public event Action? RecordingCancelled;

    public RecordingMode CurrentRecordingMode => recorder.Mode;

    public void ChangeRecordingMode(RecordingMode mode) => recorder.Mode = mode;

    public void StartRecordingEvent() => recorder.Start();

    public Task StopRecordingEventAsync() => recorder.StopAsync();

    public void CancelRecordingEvent() => recorder.Cancel();
}
