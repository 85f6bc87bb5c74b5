using Modules.LevelManaging.Assets;

namespace Modules.AssetsManaging.Unloaders;

public abstract class AssetUnloader
{
    public abstract void Unload(IAsset asset, Action? onSuccess);
}

/// <summary>For the kinds that release what they hold by themselves.</summary>
public sealed class CleanUpUnloader : AssetUnloader
{
    public override void Unload(IAsset asset, Action? onSuccess)
    {
        asset.CleanUp();
        onSuccess?.Invoke();
    }
}
