using Ravura.Models;
using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static class WardrobeExtensions
{
    /// <summary>What the character wears in the outfit.</summary>
    public static WardrobeFullInfo[] GetWardrobesFor(this OutfitFullInfo outfit, CharacterFullInfo character) =>
        outfit.GetWardrobesForGender(character.GenderId, character.Wardrobes);

    /// <param name="outfitFullInfo">May have been put together for others: a group can be dressed alike.</param>
    /// <param name="genderId">Whose body it is.</param>
    /// <param name="worn">What it wears now. That stays on where the outfit has nothing that fits, so that nobody is undressed.</param>
    public static WardrobeFullInfo[] GetWardrobesForGender(
        this OutfitFullInfo outfitFullInfo, long genderId, IReadOnlyCollection<WardrobeFullInfo>? worn = null)
    {
        var items = outfitFullInfo.Wardrobes ?? [];
        if (outfitFullInfo.GenderWardrobes?.GetValueOrDefault(genderId) is { } ids) return [.. items.Where(item => ids.Contains(item.Id))];

        worn ??= [];
        var fitting = items.ToLookup(item => item.Fits(genderId) || worn.Any(own => own.Id == item.Id));
        var kept = worn.Where(own => fitting[false].Any(own.TakesPlaceOf)).ToArray();
        return [.. fitting[true].Where(item => !kept.Any(item.TakesPlaceOf)), .. kept];
    }

    /// <summary>Anything fits the gender 0.</summary>
    public static bool Fits(this WardrobeFullInfo item, long gender) =>
        gender == 0 || item.GenderId == gender || item.CompatibleGenderIds?.Contains(gender) == true;

    /// <summary>Whether only one of them can be worn.</summary>
    private static bool TakesPlaceOf(this WardrobeFullInfo item, WardrobeFullInfo other) =>
        item.GetSlotName() == other.GetSlotName()
        || item.OverridesUpperUnderwear && other.OverridesUpperUnderwear
        || item.OverridesLowerUnderwear && other.OverridesLowerUnderwear;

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
