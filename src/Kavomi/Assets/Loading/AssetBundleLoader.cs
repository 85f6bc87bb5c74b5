using System.Collections;

namespace AssetBundleLoaders;

/// <summary>Takes things out of open bundles, over several frames. Each operation is a routine.</summary>
public interface IAssetBundleLoader
{
    IEnumerator LoadSceneObjectFromBundle(AssetBundle bundle, Action<EngineObject>? onSuccess, Action<string>? onFail);

    /// <summary>The first asset, as a clip.</summary>
    IEnumerator LoadAnimationFromBundle(AssetBundle bundle, Action<EngineObject>? onSuccess, Action<string>? onFail);

    /// <summary>
    /// Adds the bundle's first scene to those that are loaded. Each caller gets a scene of its own, to unload when it likes.
    /// </summary>
    IEnumerator LoadSceneAsyncFromBundle(AssetBundle bundle, Action<Scene>? onSuccess, Action<string>? onFail);
}

public sealed class AssetBundleLoader : IAssetBundleLoader
{
    private const string FAILURE = "Loading asset from bundle failed.";

    public IEnumerator LoadSceneObjectFromBundle(AssetBundle bundle, Action<EngineObject>? onSuccess, Action<string>? onFail) =>
        LoadFirst<SceneObject>(bundle, onSuccess, onFail);

    public IEnumerator LoadAnimationFromBundle(AssetBundle bundle, Action<EngineObject>? onSuccess, Action<string>? onFail) =>
        LoadFirst<AnimationClip>(bundle, onSuccess, onFail);

    public IEnumerator LoadSceneAsyncFromBundle(AssetBundle bundle, Action<Scene>? onSuccess, Action<string>? onFail)
    {
        var unpacking = bundle.UnpackAsync();
        yield return Wait.While(() => !unpacking.IsCompleted);

        if (bundle.ScenePaths.FirstOrDefault() is { } path && bundle.LoadScene(path) is { } scene) onSuccess?.Invoke(scene);
        else onFail?.Invoke(FAILURE);
    }

    private static IEnumerator LoadFirst<T>(AssetBundle bundle, Action<EngineObject>? onSuccess, Action<string>? onFail) where T : EngineObject
    {
        var loading = bundle.LoadAllAsync<T>();
        yield return Wait.While(() => !loading.IsCompleted);

        if (loading is { IsCompletedSuccessfully: true, Result: [var first, ..] }) onSuccess?.Invoke(first);
        else onFail?.Invoke(FAILURE);
    }
}
