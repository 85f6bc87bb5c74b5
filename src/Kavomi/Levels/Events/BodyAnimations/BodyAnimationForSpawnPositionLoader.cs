using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>Brings body animations into memory ahead of their use.</summary>
internal sealed class BodyAnimationForSpawnPositionLoader(IAssetManager assetManager, BodyAnimationModelsLoader modelsLoader)
{
    /// <returns>The records in the order of the ids, also those whose asset has failed.</returns>
    public async Task<BodyAnimationInfo[]> LoadAnimations(IEnumerable<long> ids, CancellationToken token = default)
    {
        var animations = await modelsLoader.Load([.. ids], token);
        await Task.WhenAll(animations.Where(animation => !assetManager.IsAssetLoaded(animation)).Select(animation =>
            assetManager.LoadAsync(animation, new BodyAnimationLoadArgs { CancellationToken = token, DeactivateOnLoad = true })));
        token.ThrowIfCancellationRequested();
        return animations;
    }
}
