using Engine;
using Engine.Documents;

namespace Kavomi.Tests;

/// <summary>A world without window that reads the app's own content; its user data is a folder of its own.</summary>
public sealed class AppWorld : IDisposable
{
    private readonly string _data = Directory.CreateTempSubdirectory("kavomi-test-").FullName;
    private readonly World _world;

    public AppWorld()
    {
        DocumentClasses.Register(typeof(UIManaging.Localization.DateTimeLocalization).Assembly);
        _world = new World(new WorldSettings(WorldSettings.FindContent(), _data, new FixedTimeSource(1.0 / 30.0)));
    }

    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++) _world.Step();
    }

    public void Dispose()
    {
        _world.Dispose();
        Directory.Delete(_data, recursive: true);
    }
}
