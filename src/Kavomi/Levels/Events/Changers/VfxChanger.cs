using Extensions;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Chat;

namespace Modules.LevelManaging.Editing;

/// <summary>The effect shown so far stays until the new one stands in its place.</summary>
internal sealed class VfxChanger(IAssetManager assetManager, VfxBinder vfxBinder) : BaseChanger
{
    public async void Run(
        VfxInfo target, CharacterSpawnPositionInfo spawnPosition, ICharacterAsset? targetCharacter, Action<IAsset?>? onCompleted,
        Action onFailed)
    {
        CancelAll();
        var token = MakeCancellable(target.Id);
        InvokeAssetStartedUpdating(DbModelType.Vfx, target.Id);
        var (asset, error) = await assetManager.LoadAsync(target, new VfxLoadArgs { CancellationToken = token });
        if (token.IsCancellationRequested) return;

        if (asset is not IVfxAsset vfx)
        {
            onFailed();
            OnFail(error, target.Id, DbModelType.Vfx);
            return;
        }

        CancellationSources.Remove(target.Id);
        Attach(vfx, spawnPosition);
        if (targetCharacter is { HasView: true }) vfxBinder.Setup(vfx, targetCharacter);
        foreach (var previous in assetManager.GetActiveAssets<IVfxAsset>().Where(other => other != vfx)) assetManager.Unload(previous);

        onCompleted?.Invoke(vfx);
        InvokeAssetUpdated(DbModelType.Vfx);
    }

    private void Attach(IVfxAsset vfx, CharacterSpawnPositionInfo spawnPosition)
    {
        if (assetManager.GetActiveAssets<ISetLocationAsset>() is not [var setLocation, ..]) return;

        // The set location may have been changed while the effect was loading.
        var model = setLocation.RepresentedModel;
        setLocation.Attach(model.GetSpawnPosition(spawnPosition.Id) ?? model.GetDefaultSpawnPosition(), [vfx]);
    }
}
