using System.Collections;
using Modules.LevelManaging.Editing;
using static Modules.LevelManaging.Editing.AudioRecordingState;

namespace UIManaging.Pages.LevelEditor;

public enum AudioRecordingTrigger
{
    ActiveVoice = 0,
    ActivateMusic = 1,
    SelectMusic = 2,
    StartMusicPreview = 3,
    StopMusicPreview = 4,
}

/// <summary>
/// Whether takes are recorded with the microphone or with music. The state changes at once; listeners hear of the start and the end of
/// each change in later frames, in the order of the changes, with time for the panel's animation in between.
/// </summary>
public sealed class AudioRecordingStateController(
    AudioRecordingStateTransitionsProvider transitionsProvider,
    IAudioRecordingStateHolder audioRecordingStateHolder) : IDisposable
{
    private readonly Queue<(AudioRecordingState Source, AudioRecordingState Destination)> _changes = [];

    private Routine? _announcing;

    public event Action<AudioRecordingState, AudioRecordingState>? TransitionStarted;

    public event Action<AudioRecordingState, AudioRecordingState>? RecordingStateChanged;

    /// <summary>Kept where the recorder reads it: a take that begins while the panel still moves has the sound that was chosen.</summary>
    public AudioRecordingState State
    {
        get => audioRecordingStateHolder.State;
        private set => audioRecordingStateHolder.UpdateState(value);
    }

    public AudioRecordingState PreviousState { get; private set; }

    public AudioRecordingState DestinationState => State;

    public bool IsTransitioning => _changes.Count > 0;

    public void FireAsync(AudioRecordingTrigger trigger)
    {
        if (GetDestination(trigger) is not { } destination)
        {
            Log.Warning($"[{nameof(AudioRecordingStateController)}] Can't fire {trigger} trigger # current state: {State}");
            return;
        }

        (PreviousState, State) = (State, destination);
        _changes.Enqueue((PreviousState, State));
        if (_announcing is not { IsEnded: false }) _announcing = RoutineSource.Instance.StartRoutine(AnnounceChanges());
    }

    /// <summary>Forgets the choice and drops what was not announced yet, so that the next visit begins anew.</summary>
    public void Reset()
    {
        _announcing?.Stop();
        _changes.Clear();
        PreviousState = State = None;
    }

    public void Dispose() => Reset();

    private AudioRecordingState? GetDestination(AudioRecordingTrigger trigger) => (trigger, State) switch
    {
        (AudioRecordingTrigger.ActiveVoice, None or MusicActivated or MusicSelected) => Voice,
        (AudioRecordingTrigger.ActivateMusic, Voice or MusicSelected) => MusicActivated,
        (AudioRecordingTrigger.SelectMusic, None or Voice or MusicActivated) => MusicSelected,
        (AudioRecordingTrigger.StartMusicPreview, MusicSelected) => MusicPreviewed,
        (AudioRecordingTrigger.StopMusicPreview, MusicPreviewed) => MusicSelected,
        _ => null,
    };

    private IEnumerator AnnounceChanges()
    {
        while (_changes.TryPeek(out var change))
        {
            var (source, destination) = change;
            yield return Wait.Frames(1);

            Guarded.Run(() => TransitionStarted?.Invoke(source, destination));
            yield return GetDuration(source, destination) is > 0 and var seconds ? Wait.RealSeconds(seconds) : Wait.Frames(1);

            _changes.Dequeue();
            Guarded.Run(() => RecordingStateChanged?.Invoke(source, destination));
        }
    }

    private float GetDuration(AudioRecordingState source, AudioRecordingState destination)
    {
        if (destination == MusicPreviewed) return 0;
        if (transitionsProvider.TryGetTransition(source, destination, out var row)) return row.Instant ? 0 : row.Duration;

        Log.Warning($"[{nameof(AudioRecordingStateController)}] Can't find transition from {source} to {destination}");
        return 0;
    }
}
