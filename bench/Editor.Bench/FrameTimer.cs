using System.Diagnostics;

namespace Kavomi.Walk;

/// <summary>Tells how many milliseconds each frame of the program takes.</summary>
internal sealed class FrameTimer
{
    private readonly List<double> _frames = [];
    private readonly User _user;
    private long _began = Stopwatch.GetTimestamp();

    public FrameTimer(User user)
    {
        _user = user;
        user.World.Frame.Add(FramePhase.Input, () => _began = Stopwatch.GetTimestamp());
        user.World.Frame.Add(FramePhase.Destruction, () => _frames.Add(Stopwatch.GetElapsedTime(_began).TotalMilliseconds));
    }

    /// <summary>Since the last <see cref="Restart"/>.</summary>
    public double Longest => _frames.Max();

    public void Restart() => _frames.Clear();

    /// <param name="before">What the user does before each frame, by its number.</param>
    public double[] Measure(int frames, Action<int>? before = null)
    {
        // The first frame may still work at what was done until now.
        _user.Step();
        Restart();
        for (var i = 0; i < frames; i++)
        {
            before?.Invoke(i);
            _user.Step();
        }

        return [.. _frames];
    }
}
