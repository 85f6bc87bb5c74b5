using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing;

/// <summary>
/// Puts the effect of an event where the event has it: on the character in focus, or on the first one when that is the group.
/// </summary>
internal sealed class VfxPlacing(IAssetManager assetManager, VfxBinder vfxBinder)
{
    public void Place(Event ev)
    {
        if (assetManager.GetActiveAssets<IVfxAsset>() is not [var vfx, ..]) return;
        if (assetManager.GetActiveAssetOfType<ISetLocationAsset>(ev.GetSetLocationId()) is not { } setLocation) return;

        assetManager.DetachFromOtherSetLocations(setLocation, [vfx]);
        setLocation.Attach(ev.CurrentCharacterSpawnPosition(), vfx);
        var focused = ev.GetTargetCharacterController() ?? ev.GetFirstCharacterController()!;
        if (assetManager.GetActiveAssetOfType<ICharacterAsset>(focused.CharacterId) is { HasView: true } character)
            vfxBinder.Setup(vfx, character);
    }
}
