using System.Collections;
using System.Collections.Concurrent;
using System.Diagnostics;
using Engine.Files;

namespace Engine.Documents;

/// <summary>Finds documents in the content folder, and keeps templates and data assets for their next use.</summary>
public sealed class DocumentStore : IDocumentSource
{
    /// <summary>What a frame has to spare beside a picture that moves.</summary>
    private static readonly TimeSpan SPARE_TIME = TimeSpan.FromMilliseconds(6);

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

    /// <summary>
    /// Has ready what documents that are opened soon are made of: reads it on another thread, and builds the templates bit by bit in
    /// the frames that follow.
    /// </summary>
    public Routine Prepare(params string[] paths)
    {
        var reading = Task.Run(() => new DocumentParts(this).Read(paths));
        return World.Current.Routines.Start(BuildTemplates(reading));
    }

    public bool HasTemplate(string name) => _templateFiles.Value.ContainsKey(name);

    /// <summary>The document of a template, or null when there is none of this name.</summary>
    internal SceneDocument? FindTemplate(string name) => _templateFiles.Value.TryGetValue(name, out var path) ? Open(path) : null;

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

    private IEnumerator BuildTemplates(Task<IReadOnlyCollection<string>> reading)
    {
        yield return Wait.Until(() => reading.IsCompleted);
        if (!reading.IsCompletedSuccessfully) yield break;

        var begun = Stopwatch.GetTimestamp();
        foreach (var template in reading.Result)
        {
            if (Stopwatch.GetElapsedTime(begun) > SPARE_TIME)
            {
                yield return null;
                begun = Stopwatch.GetTimestamp();
            }

            if (!TryBuild(template)) yield break;
        }
    }

    /// <summary>Whoever opens the document hears what is wrong with it.</summary>
    private bool TryBuild(string template)
    {
        try
        {
            GetTemplate(template);
            return true;
        }
        catch (Exception exception) when (exception is DocumentException or FormatException)
        {
            return false;
        }
    }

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
