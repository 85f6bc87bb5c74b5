using Extensions;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Assets;

/// <summary>An asset that is one object of the scene, which is shown while the asset is active.</summary>
public abstract class SceneObjectAsset<T> : RepresentationAsset<T>, IAttachableAsset where T : class, IEntity
{
    public event Action<ISceneObject, Scene>? MovedToScene;

    public SceneObject SceneObject { get; private set; } = null!;

    protected void BasicInit(T target, SceneObject sceneObject)
    {
        BasicInit(target);
        SceneObject = sceneObject;
        sceneObject.AddListenerToOnSceneObjectMovedToAnotherScene(scene => MovedToScene?.Invoke(this, scene));
    }

    protected override void SetModelActive(bool value)
    {
        if (SceneObject != null) SceneObject.SetActive(value);
    }
}
