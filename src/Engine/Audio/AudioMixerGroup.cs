namespace Engine;

/// <summary>A bus of a mixer: what plays into it is coloured and made louder or softer as one.</summary>
public class AudioMixerGroup
{
    private const float SILENT_BELOW_DB = -79.9f;
    private const int TAIL_FRAMES = 3 * AudioEngine.FREQUENCY;

    private readonly MixerParameter _volume;
    private readonly MixerParameter _pitch;
    private readonly MixerParameter _robot;
    private readonly MixerParameter _hall;
    private readonly PitchShifter _pitchShifter = new();
    private readonly RingModulator _ringModulator = new();
    private readonly Reverb _reverb = new();
    private int _idleFrames = TAIL_FRAMES;

    internal AudioMixerGroup(AudioMixer mixer, string name, Dictionary<string, MixerParameter> parameters)
    {
        Mixer = mixer;
        Name = name;
        parameters[name + "Volume"] = _volume = new(0);
        parameters[name + "Pitch"] = _pitch = new(1);
        parameters[name + "Robot"] = _robot = new(0);
        parameters[name + "Hall"] = _hall = new(0);
    }

    public AudioMixer Mixer { get; }
    public string Name { get; }

    internal float[] Bus { get; } = new float[AudioEngine.BLOCK_FRAMES * AudioEngine.CHANNELS];

    /// <summary>Nothing plays into the group, and the last echo is gone.</summary>
    internal bool IsSilent => _idleFrames >= TAIL_FRAMES;

    internal void NoteVoice() => _idleFrames = 0;

    /// <summary>Colours what the voices left on the bus and adds it to the output.</summary>
    internal void MixInto(Span<float> output)
    {
        var samples = Bus.AsSpan(0, output.Length);
        var frames = output.Length / AudioEngine.CHANNELS;
        _idleFrames += frames;

        _pitchShifter.Process(samples, _pitch.Advance(frames));
        _ringModulator.Process(samples, _robot.Advance(frames));
        _reverb.Process(samples, _hall.Advance(frames));

        var volume = _volume.Value;
        SampleMath.Ramp(samples, ToGain(volume), ToGain(_volume.Advance(frames)));
        SampleMath.Add(output, samples);
        samples.Clear();
    }

    private static float ToGain(float decibels) => decibels < SILENT_BELOW_DB ? 0 : MathF.Pow(10, decibels / 20);
}
