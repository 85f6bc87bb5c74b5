namespace Engine;

/// <summary>Runs the phases of a frame. The parts of the engine hook their work into the phase where it belongs.</summary>
public sealed class FrameLoop
{
    private static readonly FramePhase[] PHASES = Enum.GetValues<FramePhase>();

    private readonly Action[][] _steps = [.. PHASES.Select(_ => Array.Empty<Action>())];

    /// <summary>The phase that runs now; null between frames.</summary>
    public FramePhase? Current { get; private set; }

    public void Add(FramePhase phase, Action step) => _steps[(int)phase] = [.. _steps[(int)phase], step];

    public void Remove(FramePhase phase, Action step) => _steps[(int)phase] = [.. _steps[(int)phase].Where(known => known != step)];

    internal void Run()
    {
        foreach (var phase in PHASES)
        {
            Current = phase;
            foreach (var step in _steps[(int)phase]) Guarded.Run(step);
        }

        Current = null;
    }
}
