namespace Common.TimeManaging;

/// <summary>Tells how far into an event its playback is.</summary>
public interface ITimeSource
{
    long ElapsedMs { get; }

    float ElapsedSeconds { get; }
}

/// <summary>A clock that its owner sets by hand.</summary>
public interface ITimeSourceControl : ITimeSource
{
    void SetElapsed(float seconds);

    void Reset();
}

/// <summary>A clock that runs with the frames of the program.</summary>
public interface IEngineTimeBasedTimeSource : ITimeSource
{
    bool IsRunning { get; }

    void Start(float startFromSec);

    void Stop();
}

/// <summary>A clock that follows what is heard of a sound.</summary>
public interface IAudioBasedTimeSource : ITimeSource
{
    void SetupAudioSource(AudioSource source);

    /// <summary>The shift is taken off the position in the sound.</summary>
    void SetAudioTimeLineShift(float seconds);
}

public class TimeSourceControl : ITimeSourceControl
{
    public long ElapsedMs => (long)(ElapsedSeconds * 1000);

    public float ElapsedSeconds { get; private set; }

    public void SetElapsed(float seconds) => ElapsedSeconds = seconds;

    public void Reset() => ElapsedSeconds = 0;
}

public class EngineTimeBasedTimeSource : IEngineTimeBasedTimeSource, ITickable
{
    public long ElapsedMs => (long)(ElapsedSeconds * 1000);

    public float ElapsedSeconds { get; private set; }

    public bool IsRunning { get; private set; }

    public void Start(float startFromSec)
    {
        ElapsedSeconds = startFromSec;
        IsRunning = true;
    }

    public void Stop() => IsRunning = false;

    public void Tick()
    {
        if (IsRunning) ElapsedSeconds += Time.DeltaTime;
    }
}

public class AudioTimeSource : IAudioBasedTimeSource
{
    private const int FREQUENCY_WITHOUT_CLIP = 44000;

    private AudioSource _source = null!;
    private float _shift;

    public long ElapsedMs => (long)(ElapsedSeconds * 1000);

    public float ElapsedSeconds => (float)_source.PositionInSamples / (_source.Clip?.Frequency ?? FREQUENCY_WITHOUT_CLIP) - _shift;

    public void SetupAudioSource(AudioSource source) => _source = source;

    public void SetAudioTimeLineShift(float seconds) => _shift = seconds;
}
