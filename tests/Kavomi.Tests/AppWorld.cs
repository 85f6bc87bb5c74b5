using Engine;
using Engine.Documents;

namespace Kavomi.Tests;

/// <summary>A world without window. It reads the app's own content, or documents of a test; its user data is a folder of its own.</summary>
public sealed class AppWorld : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("kavomi-test-").FullName;
    private readonly World _world;

    public AppWorld() : this(WorldSettings.FindContent()) { }

    private AppWorld(string? contentRoot)
    {
        DocumentClasses.Register(typeof(UIManaging.Localization.DateTimeLocalization).Assembly);
        DocumentClasses.Register(typeof(Ravura.IRavura).Assembly);
        DocumentClasses.Register(typeof(AppWorld).Assembly);
        _world = new World(new WorldSettings(contentRoot ?? Path.Combine(_folder, "content"), Path.Combine(_folder, "data"), new FixedTimeSource(1.0 / 30.0)));
        _world.Logged += entry => Logged.Add(entry);
    }

    public List<LogEntry> Logged { get; } = [];

    public string DataFolder => _world.Settings.DataFolder;

    public static AppWorld WithDocuments(params (string Path, string Text)[] documents)
    {
        var world = new AppWorld(contentRoot: null);
        foreach (var (path, text) in documents)
        {
            var file = Path.Combine(world._folder, "content", path + ".xml");
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, text);
        }

        return world;
    }

    /// <summary>The test runner waits for ever for tasks that a test began before its first step and has not seen to their end.</summary>
    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++) _world.Step();
    }

    /// <summary>
    /// Steps until something is true that also waits for other threads; fails after three minutes, since the machine may be busy.
    /// </summary>
    public void StepUntil(Func<bool> isDone)
    {
        var waited = System.Diagnostics.Stopwatch.StartNew();
        while (!isDone())
        {
            Assert.True(waited.Elapsed.TotalMinutes < 3, "it did not happen within three minutes");
            Step();
            Thread.Sleep(1);
        }
    }

    public void Dispose()
    {
        _world.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}
