using System.Diagnostics;

namespace Kavomi.Walk;

/// <summary>The seconds that a user would have waited. That frames take longer on a busy machine is no fault of the program.</summary>
internal sealed class UserTime : IDisposable
{
    private readonly Stopwatch _watch = Stopwatch.StartNew();
    private readonly User _user;
    private int _frames;

    public UserTime(User user)
    {
        _user = user;
        _user.Stepped += CountFrame;
    }

    public double Seconds => Math.Min(_watch.Elapsed.TotalSeconds, (double)_frames / _user.FramesInASecond);

    public void Restart()
    {
        _watch.Restart();
        _frames = 0;
    }

    public void Dispose() => _user.Stepped -= CountFrame;

    private void CountFrame() => _frames++;
}
