/*
 * Picks the list of owned ids that matches an asset kind and returns it as an array of its own.
 */
using Ravura.Models.ClientServer.StartPack;

namespace Extensions;

public static class PurchasedAssetsDataExtension
{
    /// <summary>The ids of the assets of a kind that the user owns.</summary>
    public static long[] GetPurchasedAssetsByType(this PurchasedAssetsData data, DbModelType type)
    {
        var ids = type switch
        {
            DbModelType.BodyAnimation => data.BodyAnimations,
            DbModelType.SetLocation => data.SetLocations,
            DbModelType.Vfx => data.Vfxs,
            DbModelType.VoiceFilter => data.VoiceFilters,
            DbModelType.CameraFilter => data.CameraFilters,
            _ => null,
        };
        // Kinds without a case above and lists that are absent both arrive as null and become an
        // empty array.
        return ids?.ToArray() ?? [];
    }
}
