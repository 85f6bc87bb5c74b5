namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Records the target event as a take.</summary>
public interface ILevelRecorder
{
    /// <summary>The event has loaded for recording; the recorders start next.</summary>
    event Action EventForRecordingSetup;
    event Action RecordingStarted;
    event Action RecordingEnded;
    event Action RecordingCancelled;
    event Action FaceRecordingStateChanged;

    RecordingMode CurrentRecordingMode { get; }
    bool IsFaceRecordingEnabled { get; }

    void StartRecordingEvent();

    /// <summary>Writes the take into the target event; <see cref="ILevelEditor.SaveRecordedEvent"/> then adds it to the level.</summary>
    Task StopRecordingEventAsync();

    void CancelRecordingEvent();
    void SetFaceRecording(bool isEnabled);
    void ChangeRecordingMode(RecordingMode mode);
}

public enum RecordingMode
{
    None = 0,

    /// <summary>With music: the face follows the song.</summary>
    LipSync = 1,

    /// <summary>Without music: the voice may be recorded.</summary>
    Story = 2,
}
