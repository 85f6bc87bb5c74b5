using Engine.Documents;
using Engine.Injection;

namespace Engine;

/// <summary>A set of root objects that are loaded and unloaded together, with a container of its own.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> _roots = [];

    internal Scene(string name, string path = "")
    {
        (Name, Path) = (name, path);
    }

    public string Name { get; private set; }

    public string Path { get; }

    /// <summary>The fixed number of a scene that ships with the program; -1 for any other.</summary>
    public int BuildIndex { get; private set; } = -1;

    public IReadOnlyList<SceneObject> Roots => _roots;

    /// <summary>Set when the scene starts; its objects are injected from here.</summary>
    public Container? Container { get; internal set; }

    /// <summary>Objects of a scene that is not live yet exist, but none of their callbacks has run.</summary>
    public bool IsLive { get; private set; }

    public bool IsLoaded { get; internal set; }

    internal List<Transform> RootTransforms { get; } = [];

    /// <summary>The first match in the roots' order, inactive objects included.</summary>
    public T? Find<T>() where T : class
    {
        foreach (var root in _roots)
        {
            if (root.GetComponentInChildren<T>(true) is { } found) return found;
        }

        return null;
    }

    internal void Describe(SceneDocument document) => (Name, BuildIndex) = (document.Name, document.BuildIndex);

    internal void AddRoot(SceneObject root)
    {
        _roots.Add(root);
        RootTransforms.Add(root.Transform);
        (root.Transform as RectTransform)?.Resolve();
    }

    internal void RemoveRoot(SceneObject root)
    {
        _roots.Remove(root);
        RootTransforms.Remove(root.Transform);
    }

    /// <summary>Wakes all objects, roots in order.</summary>
    internal void GoLive()
    {
        IsLive = true;
        foreach (var root in _roots.ToArray())
        {
            if (root.IsActive && root != null) root.ApplyActivity(true);
        }
    }

    internal void DestroyObjects()
    {
        foreach (var root in _roots.ToArray()) root.ApplyActivity(false);
        foreach (var root in _roots.ToArray()) root.DestroyNow();
        Container?.Dispose();
        (IsLive, IsLoaded) = (false, false);
    }
}
