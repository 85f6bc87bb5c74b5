namespace Engine.CameraRig;

/// <summary>Has every brain move its camera once a frame, after all late ticks.</summary>
public sealed class CameraRigs
{
    private readonly List<RigCamera> _cameras = [];
    private readonly List<RigBrain> _brains = [];
    private long _steppedFrame = -1;

    public CameraRigs()
    {
        World.Current.Frame.Add(FramePhase.CameraRig, MoveCameras);
        World.Current.Frame.Add(FramePhase.CameraUpdated, NotifyIfAnyBrainRuns);
    }

    /// <summary>The brains have run, in their turn or on demand.</summary>
    public event Action? CameraUpdated;

    public static CameraRigs Current => World.Current.Get<CameraRigs>();

    /// <summary>While set, every update takes this many seconds: for working out a whole move within one frame.</summary>
    public float? TimeStepOverride { get; set; }

    internal RigCamera? Live => _cameras.Count > 0 ? _cameras[^1] : null;

    internal void Add(RigCamera camera) => _cameras.Add(camera);

    internal void Remove(RigCamera camera) => _cameras.Remove(camera);

    internal void Add(RigBrain brain) => _brains.Add(brain);

    internal void Remove(RigBrain brain) => _brains.Remove(brain);

    internal void Notify() => CameraUpdated?.Invoke();

    /// <summary>The time of a frame passes once, however often the rig is updated in it.</summary>
    internal float TakeTimeStep()
    {
        if (TimeStepOverride is { } step) return step;
        if (_steppedFrame == Time.FrameCount) return 0;

        _steppedFrame = Time.FrameCount;
        return Time.DeltaTime;
    }

    private void MoveCameras()
    {
        foreach (var brain in _brains) brain.MoveCamera();
    }

    private void NotifyIfAnyBrainRuns()
    {
        if (_brains.Count > 0) Notify();
    }
}
