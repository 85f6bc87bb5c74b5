using Modules.LevelManaging.Assets;

namespace Modules.AssetsManaging.Unloaders;

public abstract class AssetUnloader
{
    public abstract void Unload(IAsset asset, Action? onSuccess);
}
