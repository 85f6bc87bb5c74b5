using Extensions;
using Models;
using Modules.AssetsManaging.UncompressedBundles;
using Modules.KavomiUMA;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Unpacks the bundles of places and avatars ahead of time, one after the other, so that playing does not wait for it.</summary>
public interface ILevelAssetsUnCompressingService
{
    Task UnCompressHeavyBundles(Level targetLevel);
    Task UnCompressHeavyBundles(Event targetEvent);
}

public sealed class LevelAssetsUnCompressingService(UncompressedBundlesManager bundlesManager, AvatarHelper avatarHelper)
    : ILevelAssetsUnCompressingService
{
    public async Task UnCompressHeavyBundles(Level targetLevel)
    {
        foreach (var ev in targetLevel.Event.ToArray()) await UnCompressHeavyBundles(ev);
    }

    public async Task UnCompressHeavyBundles(Event targetEvent)
    {
        await bundlesManager.DecompressBundle(targetEvent.GetSetLocationBundle());
        foreach (var look in targetEvent.CharacterController.GetCharacterAndOutfitDataUnique().ToArray())
            await avatarHelper.UnCompressBundlesForFasterAccess(look);
    }
}
