/*
 * Provides the world that the tests run in, built on the engine's TestWorld. The public
 * constructor uses the app's content folder; WithDocuments starts without content and writes the
 * given documents into the world instead.
 */
using Engine;
using Engine.Documents;
using Engine.Tests;

namespace Kavomi.Tests;

/// <summary>A world without window that reads the app's own content, or documents of a test.</summary>
public sealed class AppWorld : TestWorld
{
    /// <summary>
    /// Runs once per process, before the first world is created, so that documents can name classes
    /// of these four assemblies.
    /// </summary>
    static AppWorld()
    {
        DocumentClasses.Register(typeof(UIManaging.Localization.DateTimeLocalization).Assembly);
        DocumentClasses.Register(typeof(AppHost).Assembly);
        DocumentClasses.Register(typeof(Ravura.IRavura).Assembly);
        DocumentClasses.Register(typeof(AppWorld).Assembly);
    }

    public AppWorld() : this(WorldSettings.FindContent())
    {
    }

    private AppWorld(string? content) : base(content: content)
    {
    }

    public string DataFolder => World.Settings.DataFolder;

    public static AppWorld WithDocuments(params (string Path, string Text)[] documents)
    {
        // Null content keeps the app's own documents out, so a test sees those it has passed in.
        // Paths come without ".xml", which is added here.
        var world = new AppWorld(content: null);
        foreach (var (path, text) in documents) world.Write(path + ".xml", text);
        return world;
    }
}
