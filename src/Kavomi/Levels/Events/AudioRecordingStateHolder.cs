namespace Modules.LevelManaging.Editing;

public enum AudioRecordingState
{
    None = 0,
    Voice = 1,
    MusicActivated = 2,
    MusicSelected = 3,
    MusicPreviewed = 4,
}

/// <summary>Tells the recorder which sound the user has chosen for the next take.</summary>
public interface IAudioRecordingStateHolder
{
    AudioRecordingState State { get; }

    void UpdateState(AudioRecordingState state);
}

internal sealed class AudioRecordingStateHolder : IAudioRecordingStateHolder
{
    public AudioRecordingState State { get; private set; }

    public void UpdateState(AudioRecordingState state) => State = state;
}
