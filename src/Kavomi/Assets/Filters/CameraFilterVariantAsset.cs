/*
 * Holds an instantiated camera filter with its bundle and lets its strength be set. Init finds the
 * post volume on the object, SetIntensity writes to it, and CleanUp destroys the object before it
 * unloads the bundle.
 */
using Engine.Rendering;
using Extensions;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Assets;

public interface ICameraFilterVariantAsset : IAsset<CameraFilterVariantInfo>, IAttachableAsset
{
    AssetBundle Bundle { get; }

    /// <summary>From 0, which changes nothing, to 1.</summary>
    void SetIntensity(float value);
}

/// <summary>Colours the picture of every camera while it is active.</summary>
public sealed class CameraFilterVariantAsset : SceneObjectAsset<CameraFilterVariantInfo>, ICameraFilterVariantAsset
{
    private PostVolume? _volume;

    public override DbModelType AssetType => DbModelType.CameraFilterVariant;

    public AssetBundle Bundle { get; private set; } = null!;

    public void Init(CameraFilterVariantInfo filterVariantData, SceneObject sceneObject, AssetBundle bundle)
    {
        BasicInit(filterVariantData, sceneObject);
        (Bundle, _volume) = (bundle, sceneObject.GetComponent<PostVolume>());
    }

    /// <summary>
    /// Values outside the range are clamped, so 1.5 counts as 1. On an object without a post volume
    /// the call does nothing.
    /// </summary>
    public void SetIntensity(float value) => _volume?.Contribution = Math.Clamp(value, 0, 1);

    public override void CleanUp()
    {
        SceneObject.Destroy();
        Bundle.Unload(withObjects: true);
    }
}
