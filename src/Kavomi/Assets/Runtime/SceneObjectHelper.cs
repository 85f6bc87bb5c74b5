/*
 * Moves an asset's object between scenes and parks it, while it has no place, under one holder in
 * the persistent scene, which is found by its build index.
 */
using Extensions;

namespace Modules.LevelManaging.Assets;

public interface ISceneObjectHelper
{
    void MoveAssetToPersistantScene(ISceneObject asset);

    void MoveAssetToScene(ISceneObject asset, Scene destinationScene);
}

/// <summary>Moves what an asset shows from scene to scene.</summary>
public sealed class SceneObjectHelper(int persistantSceneIndex) : ISceneObjectHelper
{
    private Transform? _holder;

    /// <summary>
    /// Looked up on each use; First throws if that scene is not among the world's scenes.
    /// </summary>
    private Scene PersistantScene => World.Current.Scenes.All.First(scene => scene.BuildIndex == persistantSceneIndex);

    private Transform Holder
    {
        get
        {
            if (_holder != null) return _holder!;

            var holder = new SceneObject("Assets Holder");
            holder.MoveTo(PersistantScene);
            return _holder = holder.Transform;
        }
    }

    public void MoveAssetToPersistantScene(ISceneObject asset)
    {
        MoveAssetToScene(asset, PersistantScene);
        asset.SceneObject.SetParent(Holder);
    }

    public void MoveAssetToScene(ISceneObject asset, Scene destinationScene)
    {
        // Clearing the parent makes the object a root before it changes scene. Callers that want a
        // parent must set it afterwards.
        asset.SceneObject.SetParent(null);
        asset.SceneObject.MoveTo(destinationScene);
    }
}
