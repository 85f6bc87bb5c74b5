using Ravura.Models;
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static class WardrobeExtensions
{
    /// <summary>None when the outfit has nothing for that gender: a group can be dressed alike.</summary>
    public static WardrobeFullInfo[] GetWardrobesForGender(this OutfitFullInfo outfitFullInfo, long genderId) =>
        outfitFullInfo.GenderWardrobes?.GetValueOrDefault(genderId) is { } ids
            ? outfitFullInfo.Wardrobes?.Where(wardrobe => ids.Contains(wardrobe.Id)).ToArray() ?? []
            : [];

    /// <summary>The names of the bundle and of those that it needs.</summary>
    public static List<string> GetBundleWithDependencies(this UmaBundleFullInfo umaBundle) =>
        [umaBundle.Name, .. umaBundle.DependentUmaBundles?.Select(bundle => bundle.Name) ?? []];

    /// <summary>The asset that fills a slot of the avatar.</summary>
    public static UmaAssetInfo? GetUmaAsset(this WardrobeFullInfo wardrobe) =>
        wardrobe.UmaBundle.UmaAssets.FirstOrDefault(asset => asset.SlotId is not (null or 0));

    public static string? GetSlotName(this WardrobeFullInfo wardrobe) => wardrobe.GetUmaAsset()?.SlotName;

    /// <summary>The short form of a wardrobe item; it shares the list of files.</summary>
    public static WardrobeShortInfo ToShortInfo(this WardrobeFullInfo fullInfo) => new()
    {
        Id = fullInfo.Id,
        Name = fullInfo.Name,
        WardrobeCategoryId = fullInfo.CategoryId,
        AssetOffer = fullInfo.AssetOffer,
        AssetTier = fullInfo.AssetTier,
        SeasonLevel = fullInfo.SeasonLevel,
        Files = fullInfo.Files,
    };

    public static bool IsHair(this WardrobeFullInfo fullInfo) => fullInfo.CategoryId == ServerConstants.Wardrobes.HAIR_CATEGORY_ID;
}
