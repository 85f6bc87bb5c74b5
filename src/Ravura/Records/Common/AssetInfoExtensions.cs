/*
 * Turns a general AssetInfo into the class that belongs to its AssetType. The switch picks the
 * class, and Id and Files are then set through IFilesAttachedEntity, which every class named there
 * has to implement. A type without an arm throws, so a new kind of asset needs its own arm here.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.AssetStore;

namespace Ravura.Models.Common;

public static class AssetInfoExtensions
{
    /// <summary>An otherwise empty record of the asset's own kind, for operations that go by the class of an asset.</summary>
    public static IFilesAttachedEntity ToAssetModel(this AssetInfo assetInfo)
    {
        IFilesAttachedEntity model = assetInfo.AssetType switch
        {
            AssetStoreAssetType.Wardrobe => new WardrobeShortInfo(),
            AssetStoreAssetType.SetLocation => new SetLocationFullInfo(),
            AssetStoreAssetType.CameraFilter => new CameraFilterInfo(),
            AssetStoreAssetType.Vfx => new VfxInfo(),
            AssetStoreAssetType.VoiceFilter => new VoiceFilterFullInfo(),
            AssetStoreAssetType.BodyAnimation => new BodyAnimationInfo(),
            _ => throw new ArgumentOutOfRangeException(nameof(assetInfo), assetInfo.AssetType, null),
        };
        // Nothing else is carried over: a wardrobe with id 7 becomes a WardrobeShortInfo with Id
        // 7, a null Name and a WardrobeCategoryId of 0.
        model.Id = assetInfo.Id;
        model.Files = assetInfo.Files;
        return model;
    }
}
