using System.Collections;

namespace Navigation.Core;

/// <summary>Keeps one scene of pages loaded beside the main scene.</summary>
public sealed class PageSceneLoader
{
    private readonly HashSet<string> _groupScenes = [];
    private string _wantedScene = "";
    private SceneLoad? _prepared;

    public bool IsLoading { get; private set; }

    /// <summary>Builds a scene that will be wanted next, while the user waits anyway. It stays asleep until then.</summary>
    public void Prepare(string path)
    {
        if (_prepared is not null || IsLoaded(path)) return;

        _prepared = World.Current.Scenes.LoadInBackground(path);
        _prepared.AllowActivation = false;
    }

    /// <summary>Calls back when the scene is there; the former one goes once it is no longer needed.</summary>
    public void LoadSceneIfNeeded(string nextScenePath, Action onLoaded, bool loadAsync, Func<bool> needsFormerScene)
    {
        _wantedScene = nextScenePath;
        if (IsLoaded(nextScenePath))
        {
            onLoaded();
            return;
        }

        IsLoading = true;
        World.Current.Routines.Start(Load(nextScenePath, onLoaded, loadAsync, needsFormerScene));
    }

    private static bool IsLoaded(string path) =>
        World.Current.Scenes.All.Any(scene => scene.Path.Equals(path, StringComparison.OrdinalIgnoreCase));

    private IEnumerator Load(string path, Action onLoaded, bool inBackground, Func<bool> needsFormerScene)
    {
        var load = TakePrepared(path);
        if (load is not null || inBackground)
        {
            load ??= World.Current.Scenes.LoadInBackground(path);
            yield return load;

            IsLoading = false;
            if (load.Completion.IsFaulted) yield break;
        }
        else
        {
            if (!TryLoadNow(path)) yield break;
            yield return null;
        }

        _groupScenes.Add(path);
        Guarded.Run(onLoaded);
        yield return null;
        while (needsFormerScene()) yield return null;

        UnloadOthers();
    }

    /// <summary>One that was prepared in vain goes: the user is on another way.</summary>
    private SceneLoad? TakePrepared(string path)
    {
        if (_prepared is not { } prepared) return null;

        _prepared = null;
        if (prepared.Scene.Path == path && !prepared.Completion.IsFaulted)
        {
            prepared.AllowActivation = true;
            return prepared;
        }

        World.Current.Scenes.Unload(prepared.Scene);
        return null;
    }

    private bool TryLoadNow(string path)
    {
        try
        {
            World.Current.Scenes.Load(path);
            return true;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return false;
        }
        finally
        {
            IsLoading = false;
        }
    }

    /// <summary>
    /// A page may have moved on to another group while it was being shown; that one stays, and cleans up when it is there.
    /// </summary>
    private void UnloadOthers()
    {
        if (IsLoading) return;

        foreach (var scene in World.Current.Scenes.All.Where(scene => _groupScenes.Contains(scene.Path) && scene.Path != _wantedScene).ToArray())
        {
            _groupScenes.Remove(scene.Path);
            World.Current.Scenes.Unload(scene);
        }
    }
}
