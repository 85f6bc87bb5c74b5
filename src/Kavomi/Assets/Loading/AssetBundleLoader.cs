using System.Collections;

namespace AssetBundleLoaders;

/// <summary>Takes things out of open bundles, over several frames. Each operation is a routine.</summary>
public interface IAssetBundleLoader
{
    IEnumerator LoadSceneObjectFromBundle(AssetBundle bundle, Action<EngineObject>? onSuccess, Action<string>? onFail);

    /// <summary>The first asset, as a clip.</summary>
    IEnumerator LoadAnimationFromBundle(AssetBundle bundle, Action<EngineObject>? onSuccess, Action<string>? onFail);

    /// <summary>Adds the bundle's scene to those that are loaded; one that is there already is left as it is.</summary>
    IEnumerator LoadSceneAsyncFromBundle(AssetBundle bundle, bool setActive, Action? onSuccess, Action<string>? onFail, Action? onCancelled, CancellationToken cancellationToken);
}

public sealed class AssetBundleLoader : IAssetBundleLoader
{
    private const string FAILURE = "Loading asset from bundle failed.";

    public IEnumerator LoadSceneObjectFromBundle(AssetBundle bundle, Action<EngineObject>? onSuccess, Action<string>? onFail) =>
        LoadFirst<SceneObject>(bundle, onSuccess, onFail);

    public IEnumerator LoadAnimationFromBundle(AssetBundle bundle, Action<EngineObject>? onSuccess, Action<string>? onFail) =>
        LoadFirst<AnimationClip>(bundle, onSuccess, onFail);

    public IEnumerator LoadSceneAsyncFromBundle(AssetBundle bundle, bool setActive, Action? onSuccess, Action<string>? onFail, Action? onCancelled, CancellationToken cancellationToken)
    {
        if (bundle.ScenePaths.FirstOrDefault() is not { } path)
        {
            onFail?.Invoke(FAILURE);
            yield break;
        }

        var scenes = World.Current.Scenes;
        if (scenes.All.Any(scene => scene.Path == path))
        {
            onSuccess?.Invoke();
            yield break;
        }

        var loading = bundle.LoadSceneAsync(path);
        yield return Wait.While(() => !loading.IsCompleted);

        if (!loading.IsCompletedSuccessfully || loading.Result is not { } loaded) onFail?.Invoke(loading.Exception?.GetBaseException().Message ?? FAILURE);
        else if (cancellationToken.IsCancellationRequested)
        {
            scenes.Unload(loaded);
            onCancelled?.Invoke();
            bundle.Unload(withObjects: true);
        }
        else
        {
            if (setActive) scenes.Active = loaded;
            onSuccess?.Invoke();
        }
    }

    private static IEnumerator LoadFirst<T>(AssetBundle bundle, Action<EngineObject>? onSuccess, Action<string>? onFail) where T : EngineObject
    {
        var loading = bundle.LoadAllAsync<T>();
        yield return Wait.While(() => !loading.IsCompleted);

        if (loading is { IsCompletedSuccessfully: true, Result: [var first, ..] }) onSuccess?.Invoke(first);
        else onFail?.Invoke(FAILURE);
    }
}
