using BenchmarkDotNet.Attributes;
using Engine;

/// <summary>
/// A frame with many idle components, against a plain loop of virtual calls on the same objects: where they lie in
/// memory costs more than the calls. Goal: at most 1.5 times, and nothing allocated.
/// </summary>
[MemoryDiagnoser]
public class FrameBenchmarks
{
    private const int COUNT = 10_000;

    private Idle[] _idle = null!;
    private World _world = null!;

    [GlobalSetup]
    public void SetUp()
    {
        _world = new World(new WorldSettings("", Path.GetTempPath(), new FixedTimeSource(1 / 30.0)));
        _idle = [.. Enumerable.Range(0, COUNT).Select(i => i % 2 == 0 ? new SceneObject("idle").AddComponent<Idle>() : new SceneObject("idle").AddComponent<OtherIdle>())];
        _world.Step();
    }

    [Benchmark(Baseline = true)]
    public void VirtualCalls()
    {
        foreach (var idle in _idle) idle.Count();
    }

    [Benchmark]
    public void Frame() => _world.Step();

    private class Idle : Component
    {
        private int _steps;

        public virtual void Count() => _steps++;

        protected internal override void OnUpdate() => _steps++;
    }

    private sealed class OtherIdle : Idle
    {
        private int _others;

        public override void Count() => _others++;

        protected internal override void OnUpdate() => _others++;
    }
}
