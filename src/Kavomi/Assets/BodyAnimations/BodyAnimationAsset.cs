/*
 * Holds a movement's clip together with the bundle it came from. BodyAnimationLoader calls Init
 * once both are there; CleanUp later announces the unloading and then lets the bundle go.
 */
using Extensions;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Assets;

public interface IBodyAnimationAsset : IAsset<BodyAnimationInfo>, IUnloadableAsset
{
    AnimationClip BodyAnimation { get; }

    AssetBundle Bundle { get; }
}

/// <summary>A movement, ready for any character.</summary>
public sealed class BodyAnimationAsset : RepresentationAsset<BodyAnimationInfo>, IBodyAnimationAsset
{
    public event Action? UnloadStarted;

    public override DbModelType AssetType => DbModelType.BodyAnimation;

    /// <summary>
    /// Null until Init has run, as is Bundle.
    /// </summary>
    public AnimationClip BodyAnimation { get; private set; } = null!;

    public AssetBundle Bundle { get; private set; } = null!;

    public void Init(BodyAnimationInfo represent, AnimationClip animationClip, AssetBundle bundle)
    {
        (BodyAnimation, Bundle) = (animationClip, bundle);
        BasicInit(represent);
    }

    public void OnUnloadStarted() => UnloadStarted?.Invoke();

    /// <summary>An animator may still show the clip, which therefore outlives its bundle.</summary>
    public override void CleanUp()
    {
        // Listeners hear of it first, while the bundle is still loaded.
        OnUnloadStarted();
        Bundle.Unload(withObjects: false);
    }
}
