namespace Engine;

/// <summary>
/// Leads sources through groups, each with a loudness of its own, and colours what comes out by one of its snapshots.
/// </summary>
public sealed class AudioMixer : DataAsset
{
    private const int TAIL_FRAMES = 3 * AudioEngine.FREQUENCY;
    private const string VOLUME = "Volume";

    [Expected] private string[] _groups = [];
    [Optional] private AudioMixerSnapshot[] _snapshots = [];

    private readonly Lock _lock = new();
    private readonly float[] _sum = new float[AudioEngine.BLOCK_FRAMES * AudioEngine.CHANNELS];
    private readonly SmoothValue _pitch = new(1);
    private readonly SmoothValue _robot = new(0);
    private readonly SmoothValue _hall = new(0);
    private readonly PitchShifter _pitchShifter = new();
    private readonly RingModulator _ringModulator = new();
    private readonly Reverb _reverb = new();
    private Dictionary<string, AudioMixerGroup> _groupsByName = [];
    private int _idleFrames;

    /// <summary>Nothing plays through the mixer, and the last echo is gone.</summary>
    internal bool IsSilent => _idleFrames >= TAIL_FRAMES;

    public AudioMixerSnapshot? FindSnapshot(string name) => Array.Find(_snapshots, snapshot => snapshot.Name == name);

    /// <summary>The loudness of a group in decibels, by the group's name followed by "Volume"; -80 is silence.</summary>
    public float GetVolume(string parameter) => GetGroup(parameter).Decibels;

    public void SetVolume(string parameter, float decibels) => GetGroup(parameter).Decibels = decibels;

    /// <summary>Blends from what is heard now into a snapshot, and lets go of the former voice's echo.</summary>
    public void TransitionTo(AudioMixerSnapshot snapshot, float seconds)
    {
        lock (_lock)
        {
            _pitch.MoveTo(snapshot.Pitch, seconds);
            _robot.MoveTo(snapshot.Robot, seconds);
            _hall.MoveTo(snapshot.Hall, seconds);
            _reverb.Restart();
        }
    }

    protected internal override void OnLoaded() => _groupsByName = _groups.ToDictionary(name => name, _ => new AudioMixerGroup());

    /// <summary>The bus of a group, or of the first one.</summary>
    internal AudioMixerGroup FindGroup(string name) =>
        name.Length == 0
            ? _groupsByName[_groups[0]]
            : _groupsByName.GetValueOrDefault(name) ?? throw new ArgumentException($"The mixer '{Name}' has no group '{name}'.");

    internal void NoteVoice() => _idleFrames = 0;

    /// <summary>Adds what the voices left on the groups' buses to the output.</summary>
    internal void MixInto(Span<float> output)
    {
        var samples = _sum.AsSpan(0, output.Length);
        var frames = output.Length / AudioEngine.CHANNELS;
        samples.Clear();
        foreach (var group in _groupsByName.Values) group.MixInto(samples);

        lock (_lock)
        {
            _pitchShifter.Process(samples, _pitch.Advance(frames));
            _ringModulator.Process(samples, _robot.Advance(frames));
            _reverb.Process(samples, _hall.Advance(frames));
        }
        SampleMath.Add(output, samples);
        _idleFrames += frames;
    }

    private AudioMixerGroup GetGroup(string parameter) =>
        parameter.EndsWith(VOLUME, StringComparison.Ordinal) && _groupsByName.TryGetValue(parameter[..^VOLUME.Length], out var group)
            ? group
            : throw new ArgumentException($"The mixer '{Name}' has no parameter '{parameter}'.");
}

/// <summary>A named way in which a mixer sounds.</summary>
public sealed class AudioMixerSnapshot
{
    [Expected] public string Name { get; private set; } = "";

    /// <summary>2 is an octave higher, 0.5 an octave deeper.</summary>
    [Optional] public float Pitch { get; private set; } = 1;

    /// <summary>How much it sounds like a machine, from 0 to 1.</summary>
    [Optional] public float Robot { get; private set; }

    /// <summary>How much it echoes, from 0 to 1.</summary>
    [Optional] public float Hall { get; private set; }
}
