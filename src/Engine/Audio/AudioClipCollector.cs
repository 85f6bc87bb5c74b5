namespace Engine;

/// <summary>Makes a clip of what a microphone hears, at the device's own rate.</summary>
public sealed class AudioClipCollector : IDisposable
{
    private readonly Lock _lock = new();
    private readonly List<float> _values = [];
    private int _channels;
    private int _frequency;

    /// <summary>True once anything has arrived, however soft.</summary>
    public bool HasRecording
    {
        get { lock (_lock) return _channels > 0; }
    }

    /// <summary>What a microphone is started with.</summary>
    public void Add(SampleBuffer samples)
    {
        lock (_lock)
        {
            (_channels, _frequency) = (samples.Channels, samples.Frequency);
            _values.AddRange(samples.Values);
        }
    }

    /// <summary>All that was heard; null when nothing came.</summary>
    public AudioClip? ToClip(string name)
    {
        lock (_lock)
        {
            if (_channels == 0) return null;

            var clip = new AudioClip(name, _values.Count / _channels, _channels, _frequency);
            clip.SetData(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_values)[..(clip.Samples * _channels)]);
            return clip;
        }
    }

    public void Dispose()
    {
        lock (_lock) _values.Clear();
    }
}
