/*
 * Turns catalogue records into selector entries, with one ItemFor overload for each kind of asset.
 * Each looks up the category name in the start pack's metadata, builds the entry, and lets
 * MarkPurchased set the ownership flag before the entry is returned. Where metadata or the user's
 * assets are null, the name becomes empty and the entry counts as not purchased.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>Makes the entries of catalogue assets, with their category's name and whether the user owns them.</summary>
internal static class CatalogueItems
{
    public const Resolution RESOLUTION = Resolution._128x128;

    public static AssetSelectionItemModel ItemFor(this IDataFetcher data, BodyAnimationInfo animation, long? tabId = null)
    {
        // For an animation of category 12 asked for by tab 5, the name of 12 wins, then that of 5,
        // then an empty string. Without a tabId the middle step matches nothing.
        var category = NameOf(data.MetadataStartPack?.BodyAnimationCategories, animation.BodyAnimationCategoryId, tabId);
        return data.MarkPurchased(new AssetSelectionBodyAnimationModel(RESOLUTION, animation, category));
    }

    public static AssetSelectionItemModel ItemFor(this IDataFetcher data, CameraFilterInfo filter, long? tabId = null)
    {
        var category = NameOf(data.MetadataStartPack?.CameraFilterCategories, filter.CameraFilterCategoryId, tabId);
        return data.MarkPurchased(new AssetSelectionCameraFilterModel(RESOLUTION, filter, category));
    }

    public static AssetSelectionItemModel ItemFor(this IDataFetcher data, SetLocationFullInfo location, long? tabId = null)
    {
        var category = NameOf(data.MetadataStartPack?.SetLocationCategories, location.CategoryId, tabId);
        return data.MarkPurchased(new AssetSelectionSetLocationModel(RESOLUTION, location, category));
    }

    public static AssetSelectionItemModel ItemFor(this IDataFetcher data, VfxInfo vfx, long? tabId = null)
    {
        var category = NameOf(data.MetadataStartPack?.VfxCategories, vfx.VfxCategoryId, tabId);
        return data.MarkPurchased(new AssetSelectionVfxModel(RESOLUTION, vfx, category));
    }

    /// <summary>An unknown category goes by the name of the tab that asked for the asset.</summary>
    public static string NameOf(IReadOnlyList<ICategory>? categories, long categoryId, long? tabId = null) =>
        categories?.FirstOrDefault(category => category.Id == categoryId)?.Name
        ?? categories?.FirstOrDefault(category => category.Id == tabId)?.Name
        ?? "";

    private static AssetSelectionItemModel MarkPurchased(this IDataFetcher data, AssetSelectionItemModel item)
    {
        // The record's own type picks the list to search, so equal ids of different asset types
        // are not mixed up.
        var owned = data.DefaultUserAssets?.PurchasedAssetsData?.GetPurchasedAssetsByType(item.RepresentedObject.GetModelType());
        // Settled at this moment; a later purchase does not reach the entry from here.
        item.IsPurchased = owned?.Contains(item.ItemId) ?? false;
        return item;
    }
}
