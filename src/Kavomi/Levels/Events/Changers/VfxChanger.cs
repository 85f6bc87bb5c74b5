/*
 * Gives the target event an effect or takes it away, both as changes of the Vfx kind. A new effect
 * is loaded first; then the event's record is replaced, the other active effects are unloaded, and
 * the new one is activated and placed.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>The effect shown so far stays until the new one stands in its place.</summary>
internal sealed class VfxChanger(EventChanges changes, IAssetManager assetManager, VfxPlacing placing)
{
    public Task<bool> Run(VfxInfo vfx)
    {
        var ev = changes.Target!;
        return changes.Run(DbModelType.Vfx, vfx.Id, change => change.Load(vfx, new VfxLoadArgs()), asset =>
        {
            // A fresh controller, so no settings of the former effect carry over.
            var controller = new VfxController();
            controller.SetVfx(vfx);
            ev.SetVfxController(controller);
            assetManager.UnloadActiveExcept<IVfxAsset>(asset);
            asset.SetActive(true);
            placing.Place(ev);
        });
    }

    public Task<bool> Remove()
    {
        var ev = changes.Target!;
        // Nothing to load here; id 0 stands for no effect.
        return changes.Run(DbModelType.Vfx, 0, () =>
        {
            ev.RemoveVfx();
            assetManager.UnloadActiveExcept<IVfxAsset>(null);
        });
    }
}
