using System.Diagnostics;

namespace Engine.Tests;

/// <summary>A world without window whose frames a test runs by hand; content and data are folders of its own.</summary>
public class TestWorld : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("engine-test-").FullName;

    /// <param name="content">Another folder to read from than the one that <see cref="Write"/> fills.</param>
    public TestWorld(double secondsPerFrame = 1.0 / 30.0, string? content = null)
    {
        Directory.CreateDirectory(Path.Combine(_folder, "content/app"));
        World = new World(new WorldSettings(
            content ?? Path.Combine(_folder, "content"), Path.Combine(_folder, "data"), new FixedTimeSource(secondsPerFrame)));
        World.Logged += entry => Logged.Add(entry);
    }

    public World World { get; }

    public List<LogEntry> Logged { get; } = [];

    public IEnumerable<string> Errors =>
        Logged.Where(entry => entry.Kind is LogKind.Error or LogKind.Exception).Select(entry => entry.Text);

    public void Write(string path, string text)
    {
        var file = Path.Combine(_folder, "content", path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    /// <summary>The test runner waits for ever for tasks that a test began before its first step and has not seen to their end.</summary>
    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++) World.Step();
    }

    /// <summary>
    /// Steps until something is true that also waits for other threads; fails after three minutes, since the machine may be busy.
    /// </summary>
    public void StepUntil(Func<bool> isDone)
    {
        var waited = Stopwatch.StartNew();
        while (!isDone())
        {
            Assert.True(waited.Elapsed.TotalMinutes < 3, "it did not happen within three minutes");
            Step();
            Thread.Sleep(1);
        }
    }

    public void Dispose()
    {
        World.Dispose();
        try
        {
            Directory.Delete(_folder, recursive: true);
        }
        catch (IOException)
        {
            // A download that was under way has just written there. The system clears its temporary files by itself.
        }
    }
}
