/*
 * Sets or removes the camera filter of the target event. Setting loads one variant, then records
 * it, shows it and unloads the other active variants. Removing loads nothing and runs with id 0.
 */
using Extensions;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

internal sealed class CameraFilterVariantChanger(EventChanges changes, IAssetManager assetManager)
{
    public Task<bool> Run(CameraFilterInfo filter, long variantId)
    {
        var ev = changes.Target!;
        var variant = filter.CameraFilterVariants.First(variant => variant.Id == variantId);
        // The change runs under the id of the filter, not of the variant, so two variants of one
        // filter share an id.
        return changes.Run(
            DbModelType.CameraFilterVariant, filter.Id, change => change.Load(variant, new CameraFilterVariantLoadArgs()), asset =>
            {
                ev.SetCameraFilter(filter, variantId);
                asset.SetActive(true);
                assetManager.UnloadActiveExcept<ICameraFilterVariantAsset>(asset);
            });
    }

    public Task<bool> Remove()
    {
        var ev = changes.Target!;
        return changes.Run(DbModelType.CameraFilterVariant, 0, () =>
        {
            ev.RemoveCameraFilter();
            assetManager.UnloadActiveExcept<ICameraFilterVariantAsset>(null);
        });
    }
}
