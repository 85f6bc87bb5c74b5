namespace Engine.Injection;

/// <summary>A service that starts with its scene, at the first frame.</summary>
public interface IStartable
{
    void Initialize();
}

/// <summary>A service that does something in every frame, after the components' updates.</summary>
public interface ITickable
{
    void Tick();
}

/// <summary>A service that does something in every frame, after the components' late updates.</summary>
public interface ILateTickable
{
    void LateTick();
}

/// <summary>Calls the hooks of a container's services in ascending order of their numbers.</summary>
internal sealed class ServiceRunner : IDisposable
{
    private readonly World _world = World.Current;
    private readonly IStartable[] _startables;
    private readonly ITickable[] _tickables;
    private readonly ILateTickable[] _lateTickables;

    public ServiceRunner(Container container)
    {
        _startables = Sorted<IStartable>(container);
        _tickables = Sorted<ITickable>(container);
        _lateTickables = Sorted<ILateTickable>(container);

        if (_startables.Length > 0) _world.Frame.Add(FramePhase.Started, Initialize);
        if (_tickables.Length > 0) _world.Frame.Add(FramePhase.Tick, Tick);
        if (_lateTickables.Length > 0) _world.Frame.Add(FramePhase.LateTick, LateTick);
    }

    public void Dispose()
    {
        _world.Frame.Remove(FramePhase.Started, Initialize);
        _world.Frame.Remove(FramePhase.Tick, Tick);
        _world.Frame.Remove(FramePhase.LateTick, LateTick);
    }

    private static T[] Sorted<T>(Container container) =>
        [.. container.OwnServices(typeof(T)).Distinct().OrderBy(container.OrderOf).Cast<T>()];

    private void Initialize()
    {
        _world.Frame.Remove(FramePhase.Started, Initialize);
        foreach (var service in _startables) Guarded.Run(service, static each => each.Initialize());
    }

    private void Tick()
    {
        foreach (var service in _tickables) Guarded.Run(service, static each => each.Tick());
    }

    private void LateTick()
    {
        foreach (var service in _lateTickables) Guarded.Run(service, static each => each.LateTick());
    }
}
