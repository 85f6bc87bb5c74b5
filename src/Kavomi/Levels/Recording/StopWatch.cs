using Common.TimeManaging;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>The clock of a take.</summary>
public interface IStopWatch : ITimeSource
{
    /// <summary>The elapsed time before the latest frame was added.</summary>
    long PreviousFrameMs { get; }

    void Start();
    void Reset();
    void Stop();
}

/// <summary>Counts from the frame after its start. It ticks before everything else, so all readers of a frame see one time.</summary>
public sealed class StopWatch : IStopWatch, ITickable
{
    private long _startRunningFrameNumber;
    private bool _isRunning;

    public float ElapsedSeconds { get; private set; }

    public long ElapsedMs => (long)(ElapsedSeconds * 1000);

    public long PreviousFrameMs { get; private set; }

    public void Start()
    {
        _startRunningFrameNumber = Time.FrameCount;
        _isRunning = true;
    }

    public void Reset() => ElapsedSeconds = 0;

    public void Stop() => _isRunning = false;

    public void Tick()
    {
        if (!_isRunning || Time.FrameCount == _startRunningFrameNumber) return;

        PreviousFrameMs = ElapsedMs;
        ElapsedSeconds += Time.DeltaTime;
    }
}
