using Extensions;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Assets;

/// <summary>What a record of an event has become in the scene.</summary>
public interface IAsset
{
    /// <summary>Passes its id, right before it is unloaded.</summary>
    event Action<long>? Destroyed;

    DbModelType AssetType { get; }

    long Id { get; }

    IEntity Entity { get; }

    bool IsActive { get; }

    void SetActive(bool value);

    void CleanUp();

    void PrepareForUnloading();
}

public interface IAsset<out T> : IAsset
{
    T RepresentedModel { get; }
}

public interface ISceneObject
{
    event Action<ISceneObject, Scene>? MovedToScene;

    SceneObject SceneObject { get; }
}

/// <summary>Can be put on a place of a set location.</summary>
public interface IAttachableAsset : IAsset, ISceneObject;

public interface IUnloadableAsset
{
    event Action? UnloadStarted;

    void OnUnloadStarted();
}
