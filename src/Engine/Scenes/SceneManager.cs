using System.Collections;
using Engine.Documents;
using Engine.Injection;

namespace Engine;

/// <summary>Loads and unloads the scenes of a world.</summary>
public sealed class SceneManager
{
    private readonly World _world;
    private readonly List<Scene> _loaded = [];
    private readonly List<SceneLoad> _loading = [];
    private Scene _active;

    internal SceneManager(World world)
    {
        _world = world;
        Lasting = new Scene("Lasting") { IsLoaded = true };
        Nursery = new Scene("Nursery");
        _active = Lasting;
        Lasting.GoLive();
    }

    /// <summary>Raised after a scene's objects have been created and enabled.</summary>
    public event Action<Scene>? Loaded;

    public event Action<Scene>? Unloaded;

    public IReadOnlyList<Scene> All => _loaded;

    /// <summary>Where new objects land.</summary>
    public Scene Active
    {
        get => _active;
        set => _active = value.IsLive ? value : throw new InvalidOperationException($"The scene '{value.Name}' is not loaded.");
    }

    /// <summary>Holds the objects that survive scene loads.</summary>
    public Scene Lasting { get; }

    /// <summary>Templates and half-made copies live here; no callback runs in it.</summary>
    internal Scene Nursery { get; }

    public Scene? Find(string name) => _loaded.Find(scene => scene.Name == name);

    /// <summary>The first component of this type in any scene, also in one that is about to start.</summary>
    public T? FindComponent<T>() where T : class
    {
        foreach (var scene in _loaded.Concat(_loading.Select(load => load.Scene)).Append(Lasting))
        {
            if (scene.Find<T>() is { } found) return found;
        }

        return null;
    }

    /// <summary>Loads a scene document beside what is there, and starts it before this call returns.</summary>
    public Scene Load(string path) => Start(_world.Get<DocumentStore>().Open(path), path);

    /// <summary>Builds a scene's objects and leaves them asleep: nothing is injected or called.</summary>
    public Scene Prepare(string path) => Build(_world.Get<DocumentStore>().Open(path), path);

    internal Scene Start(SceneDocument document, string path)
    {
        var scene = Build(document, path);
        Start(scene, document.ParentScene);
        return scene;
    }

    /// <summary>Reads a scene document in the background and starts it in a later frame.</summary>
    public SceneLoad LoadInBackground(string path)
    {
        var store = _world.Get<DocumentStore>();
        var reading = Task.Run(() => store.Open(path));
        var load = new SceneLoad(new Scene(System.IO.Path.GetFileNameWithoutExtension(path), path));
        _loading.Add(load);
        _world.Routines.Start(Follow(load, reading));
        return load;
    }

    /// <summary>Adds an empty, live scene; the objects of downloaded places go into such a one.</summary>
    public Scene Create(string name, string path = "")
    {
        var scene = new Scene(name, path);
        Start(scene, null);
        return scene;
    }

    public void Unload(Scene scene)
    {
        foreach (var load in _loading.Where(load => load.Scene == scene)) load.IsAbandoned = true;
        if (!_loaded.Remove(scene)) return;

        if (_active == scene) _active = _loaded.Count > 0 ? _loaded[^1] : Lasting;
        scene.DestroyObjects();
        Unloaded?.Invoke(scene);
    }

    internal void DestroyAll()
    {
        foreach (var scene in _loaded.AsEnumerable().Reverse().ToArray()) Unload(scene);
        Lasting.DestroyObjects();
        Nursery.DestroyObjects();
    }

    private static Scene Build(SceneDocument document, string path)
    {
        var scene = new Scene(document.Name, path);
        scene.Describe(document);
        document.BuildInto(scene);
        return scene;
    }

    private IEnumerator Follow(SceneLoad load, Task<SceneDocument> reading)
    {
        yield return null;
        yield return Wait.Until(() => reading.IsCompleted);

        var scene = load.Scene;
        try
        {
            if (!load.IsAbandoned)
            {
                var document = reading.GetAwaiter().GetResult();
                scene.Describe(document);
                document.BuildInto(scene);
            }
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            _loading.Remove(load);
            scene.DestroyObjects();
            load.Fail(exception);
            yield break;
        }

        load.Progress = 0.9f;
        yield return Wait.Until(() => load.AllowActivation || load.IsAbandoned);

        _loading.Remove(load);
        try
        {
            if (load.IsAbandoned) scene.DestroyObjects();
            else Start(scene, reading.Result.ParentScene);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            load.Fail(exception);
            yield break;
        }

        load.Finish();
    }

    /// <summary>
    /// Installers, bindings that are not lazy, injection, then the objects' own callbacks. A scene whose services cannot be
    /// made is gone again when this throws, so that it can be loaded anew.
    /// </summary>
    private void Start(Scene scene, string? parentScene)
    {
        var parent = parentScene is null ? null : Find(parentScene)?.Container;
        _loaded.Add(scene);
        scene.IsLoaded = true;
        scene.Container = new Container(parent ?? _world.Get<ProgramContainer>().Value);
        try
        {
            scene.Container.Install(scene);
        }
        catch
        {
            Unload(scene);
            throw;
        }

        if (_loaded.Count == 1) _active = scene;
        scene.GoLive();
        Guarded.Run(() => Loaded?.Invoke(scene));
    }
}
