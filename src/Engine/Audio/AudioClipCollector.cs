using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Makes a clip of what a microphone hears, at the device's own rate. It begins when the collector is made: for as long as the microphone
/// takes to begin, it is silent.
/// </summary>
public sealed class AudioClipCollector : IDisposable
{
    /// <summary>What microphones hand over lags behind, that of wireless ones by a quarter of a second.</summary>
    private const double LONGEST_LAG = 0.5;

    private readonly Lock _lock = new();
    private readonly List<float> _values = [];
    private readonly TimeProvider _clock = World.Current.Clock.Calendar;
    private readonly long _begunAt;
    private SampleBuffer? _first;
    private int _silentValues;

    public AudioClipCollector() => _begunAt = _clock.GetTimestamp();

    /// <summary>True once anything has arrived, however soft.</summary>
    public bool HasRecording
    {
        get { lock (_lock) return _first is not null; }
    }

    /// <summary>Nothing has arrived, or only perfect silence, as from a muted microphone.</summary>
    public bool IsSilent
    {
        get { lock (_lock) return SampleMath.GetPeak(CollectionsMarshal.AsSpan(_values)) == 0; }
    }

    /// <summary>False when a part of the time until now is missing, or when all is silent.</summary>
    public bool IsWhole
    {
        get
        {
            lock (_lock)
            {
                if (_first is null || IsSilent) return false;

                var heard = (double)(_values.Count - _silentValues) / _first.Channels / _first.Frequency;
                return Passed - heard < LONGEST_LAG;
            }
        }
    }

    private double Passed => _clock.GetElapsedTime(_begunAt).TotalSeconds;

    /// <summary>What a microphone is started with.</summary>
    public void Add(SampleBuffer samples)
    {
        lock (_lock)
        {
            if (_first is null) AddSilenceBefore(samples);
            _first ??= samples;
            if (samples.IsGap) _silentValues += samples.Values.Length;
            _values.AddRange(samples.Values);
        }
    }

    /// <summary>All that was heard; null when nothing came.</summary>
    public AudioClip? ToClip(string name)
    {
        lock (_lock)
        {
            if (_first is not { } format) return null;

            var clip = new AudioClip(name, _values.Count / format.Channels, format.Channels, format.Frequency);
            clip.SetData(CollectionsMarshal.AsSpan(_values)[..(clip.Samples * format.Channels)]);
            return clip;
        }
    }

    public void Dispose()
    {
        lock (_lock) _values.Clear();
    }

    private void AddSilenceBefore(SampleBuffer first)
    {
        var late = Math.Max(0, Passed - first.Seconds);
        _silentValues = (int)(late * first.Frequency) * first.Channels;
        _values.AddRange(new float[_silentValues]);
    }
}
