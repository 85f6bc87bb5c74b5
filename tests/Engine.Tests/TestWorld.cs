namespace Engine.Tests;

/// <summary>A world without window whose frames a test runs by hand; content and data are folders of its own.</summary>
public sealed class TestWorld : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("engine-test-").FullName;

    public TestWorld(double secondsPerFrame = 1.0 / 30.0)
    {
        Directory.CreateDirectory(Path.Combine(_folder, "content/app"));
        World = new World(
            new WorldSettings(Path.Combine(_folder, "content"), Path.Combine(_folder, "data"), new FixedTimeSource(secondsPerFrame)));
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

    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++) World.Step();
    }

    public void Dispose()
    {
        World.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}
