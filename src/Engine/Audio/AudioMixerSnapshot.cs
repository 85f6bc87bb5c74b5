namespace Engine;

/// <summary>A named state of a mixer; parameters that it does not mention are neutral.</summary>
public class AudioMixerSnapshot(string name, IReadOnlyDictionary<string, float> values)
{
    public string Name { get; } = name;

    internal IReadOnlyDictionary<string, float> Values { get; } = values;
    internal AudioMixer Mixer { get; set; } = null!;

    public void TransitionTo(float seconds) => Mixer.TransitionTo(this, seconds);
}
