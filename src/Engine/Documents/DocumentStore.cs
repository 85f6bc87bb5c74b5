using System.Collections.Concurrent;
using Engine.Files;

namespace Engine.Documents;

/// <summary>Finds documents in the content folder, and keeps templates and data assets for their next use.</summary>
public sealed class DocumentStore : IDocumentSource
{
    private readonly ConcurrentDictionary<string, SceneDocument> _documents = new();
    private readonly Dictionary<string, SceneObject> _templates = [];
    private readonly Dictionary<string, DataAsset> _assets = [];
    private readonly List<string> _templatesInWork = [];
    private readonly Lazy<Dictionary<string, string>> _templateFiles = new(FindTemplateFiles);

    /// <summary>Reads a document by its path in the content folder, without its ending.</summary>
    public SceneDocument Open(string path) => _documents.GetOrAdd(path, key =>
    {
        var file = key + ".xml";
        var fullPath = ContentFolder.PathOf(file);
        if (!File.Exists(fullPath)) throw new DocumentException(file, 0, "document", "there is no such file");
        using var stream = File.OpenRead(fullPath);
        return SceneDocument.Read(this, file, stream);
    });

    public bool HasTemplate(string name) => _templateFiles.Value.ContainsKey(name);

    /// <summary>The template of this name, asleep: copy it, never show it.</summary>
    public SceneObject GetTemplate(string name)
    {
        if (_templates.TryGetValue(name, out var known) && known != null) return known;
        if (!_templateFiles.Value.TryGetValue(name, out var path)) throw new FormatException($"there is no template '{name}'");
        if (_templatesInWork.Contains(name))
            throw new FormatException($"the templates {string.Join(" → ", _templatesInWork)} → {name} hold each other");

        _templatesInWork.Add(name);
        try
        {
            return _templates[name] = new DocumentBuilder(this, Open(path), World.Current.Scenes.Nursery).BuildTemplate();
        }
        finally
        {
            _templatesInWork.Remove(name);
        }
    }

    /// <summary>The data asset at a path below the resources; the same object for all who ask.</summary>
    public DataAsset GetAsset(string path)
    {
        if (_assets.TryGetValue(path, out var known) && known != null) return known;
        return _assets[path] = new DocumentBuilder(this, Open("app/resources/" + path), World.Current.Scenes.Nursery).BuildAsset();
    }

    EngineObject IDocumentSource.LoadAsset(Type type, string path) => Resources.Load(type, path);

    bool IDocumentSource.Permits(Type type) => true;

    /// <summary>All documents below the content folder, for checks over the whole of it.</summary>
    public static IEnumerable<string> AllPaths(string folder) =>
        Directory.Exists(ContentFolder.PathOf(folder))
            ? Directory.EnumerateFiles(ContentFolder.PathOf(folder), "*.xml", SearchOption.AllDirectories)
                .Select(file => Path.ChangeExtension(Path.GetRelativePath(ContentFolder.Root, file), null).Replace('\\', '/'))
                .Order(StringComparer.Ordinal)
            : [];

    private static Dictionary<string, string> FindTemplateFiles()
    {
        var files = new Dictionary<string, string>();
        foreach (var path in AllPaths("app/templates"))
        {
            if (!files.TryAdd(Path.GetFileName(path), path))
                Log.Error($"Two templates are named {Path.GetFileName(path)}: {files[Path.GetFileName(path)]} and {path}.");
        }

        return files;
    }
}
