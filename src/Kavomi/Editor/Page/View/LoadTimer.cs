using System.Diagnostics;
using Extensions;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Measures for analytics how long a chosen asset took to appear. Each choice has its own, since they can overlap.</summary>
public sealed class LoadTimer
{
    private readonly Stopwatch _stopwatch = Stopwatch.StartNew();

    public float Seconds => _stopwatch.ElapsedMilliseconds.ToSecondsClamped();
}
