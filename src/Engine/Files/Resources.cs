using System.Collections.Concurrent;
using System.Reflection;
using Engine.Documents;
using Engine.Windowing;

namespace Engine.Files;

/// <summary>An asset that is read from one file.</summary>
public interface IFileAsset<out TSelf>
{
    /// <summary>The endings that such files have, such as ".png".</summary>
    static abstract string[] Endings { get; }

    static abstract TSelf Read(string fullPath);
}

/// <summary>
/// Loads what ships with the program by its path without ending: below app/resources, else below the content folder.
/// All who ask for the same path get the same object.
/// </summary>
public static class Resources
{
    /// <summary>What is on the screen is drawn in every frame.</summary>
    private const int LONG_UNUSED_MILLISECONDS = 5_000;

    private static readonly ConcurrentDictionary<Type, MethodInfo> FILE_LOADERS = new();

    /// <summary>The asset, or null when there is none.</summary>
    public static T? TryLoad<T>(string path) where T : EngineObject
    {
        var cache = World.Current.Get<ResourceCache>();
        if (cache.Assets.TryGetValue((typeof(T), path), out var known) && known != null) return (T)known;

        var loaded = typeof(DataAsset).IsAssignableFrom(typeof(T)) ? (T?)(EngineObject?)FindData(path) : (T?)ReadFile(typeof(T), path);
        if (loaded is not null) cache.Assets[(typeof(T), path)] = loaded;
        return loaded;
    }

    public static T Load<T>(string path) where T : EngineObject =>
        TryLoad<T>(path) ?? throw new FileNotFoundException($"there is no {typeof(T).Name} at '{path}'");

    /// <summary>All assets of a kind in a folder, in the order of their names.</summary>
    public static T[] LoadAll<T>(string folder) where T : EngineObject
    {
        var root = ContentFolder.PathOf(Path.Combine("app/resources", folder));
        if (!Directory.Exists(root)) return [];

        return [.. Directory.EnumerateFiles(root)
            .Select(Path.GetFileNameWithoutExtension)
            .Distinct()
            .Order(StringComparer.Ordinal)
            .Select(name => TryLoad<T>($"{folder.TrimEnd('/')}/{name}"))
            .OfType<T>()];
    }

    /// <summary>Forgets the assets that nobody holds any more, and gives freed memory back.</summary>
    public static void UnloadUnused()
    {
        var assets = World.Current.Get<ResourceCache>().Assets;
        var known = assets.Select(entry => (entry.Key, Asset: new WeakReference<EngineObject>(entry.Value))).ToArray();
        assets.Clear();

        // Otherwise the collector keeps the room of large pictures for itself, long after the films are over.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        foreach (var (key, reference) in known)
        {
            if (reference.TryGetTarget(out var asset)) assets.TryAdd(key, asset);
        }

        GameWindow.Current?.GRContext.PurgeUnusedResources(LONG_UNUSED_MILLISECONDS);
        FrameMemory.GiveBackFreed();
    }

    internal static EngineObject Load(Type type, string path)
    {
        var method = FILE_LOADERS.GetOrAdd(type, static key =>
            typeof(Resources).GetMethod(nameof(Load), BindingFlags.Public | BindingFlags.Static)!.MakeGenericMethod(key));
        return (EngineObject)method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [path], null)!;
    }

    private static DataAsset? FindData(string path) =>
        File.Exists(ContentFolder.PathOf($"app/resources/{path}.xml")) ? World.Current.Get<DocumentStore>().GetAsset(path) : null;

    private static object? ReadFile(Type type, string path)
    {
        var contract = type.GetInterfaces().FirstOrDefault(
            each => each.IsGenericType && each.GetGenericTypeDefinition() == typeof(IFileAsset<>))
            ?? throw new FormatException($"a {type.Name} cannot be loaded from a file");
        return typeof(Resources).GetMethod(nameof(ReadFileOf), BindingFlags.NonPublic | BindingFlags.Static)!
            .MakeGenericMethod(contract.GetGenericArguments()[0]).Invoke(null, BindingFlags.DoNotWrapExceptions, null, [path], null);
    }

    private static T? ReadFileOf<T>(string path) where T : EngineObject, IFileAsset<T>
    {
        foreach (var folder in new[] { "app/resources", "" })
        {
            foreach (var ending in T.Endings)
            {
                var file = ContentFolder.PathOf(Path.Combine(folder, path + ending));
                if (!File.Exists(file)) continue;

                var asset = T.Read(file);
                asset.Name = Path.GetFileName(path);
                return asset;
            }
        }

        return null;
    }

    private sealed class ResourceCache
    {
        public ConcurrentDictionary<(Type, string), EngineObject> Assets { get; } = new();
    }
}

/// <summary>A text that ships with the program.</summary>
public sealed class TextAsset(string text) : EngineObject, IFileAsset<TextAsset>
{
    public static string[] Endings => [".txt", ".json", ".csv"];

    public string Text { get; } = text;

    public static TextAsset Read(string fullPath) => new(File.ReadAllText(fullPath));
}
