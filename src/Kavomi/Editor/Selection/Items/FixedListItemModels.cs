/*
 * Wraps the records of cameras, voice filters, outfits, spawn positions and filter variants as
 * selector entries. The record goes to the base class as both thumbnail owner and represented
 * object. Constructors that take an index store it in ItemIndices under the key of a list, and
 * IndexIn needs the same key to find it. Cameras, voice filters and outfits are keyed by category,
 * the other two by their parent asset.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>
/// Created through this constructor, the entry has no index yet, so IndexIn answers -1 whatever the
/// key.
/// </summary>
public sealed class AssetSelectionCameraModel(Resolution resolution, CameraAnimationTemplate template, string categoryName, long categoryId)
    : AssetSelectionItemModel(template.Id, categoryId, categoryName, template.DisplayName.Localized(), template, resolution, template)
{
    public AssetSelectionCameraModel(
        int index, Resolution resolution, CameraAnimationTemplate template, string categoryName, long categoryId)
        : this(resolution, template, categoryName, categoryId) => ItemIndices[PaginationLoaderHelpers.CategoryKey(categoryId)] = index;
}

public sealed class AssetSelectionVoiceFilterModel : AssetSelectionItemModel
{
    public AssetSelectionVoiceFilterModel(int index, Resolution resolution, VoiceFilterFullInfo filter, string categoryName)
        : base(filter.Id, filter.VoiceFilterCategoryId, categoryName, filter.Name.Localized(), filter, resolution, filter) =>
        ItemIndices[PaginationLoaderHelpers.CategoryKey(CategoryId)] = index;
}

public sealed class AssetSelectionOutfitModel : AssetSelectionItemModel
{
    public const int FAVOURITE_CATEGORY = 0;
    public const int RECENT_CATEGORY = 1;
    private const int OTHER_CATEGORY = 2;

    /// <summary>
    /// The base constructor has already set CategoryId when the index is stored. A manually saved
    /// outfit at index 3 gets category 0, and 3 is stored under CategoryKey(0).
    /// </summary>
    public AssetSelectionOutfitModel(int index, Resolution resolution, OutfitShortInfo outfit)
        : base(outfit.Id, CategoryOf(outfit), "", outfit.Name, outfit, resolution, outfit) =>
        ItemIndices[PaginationLoaderHelpers.CategoryKey(CategoryId)] = index;

    /// <summary>
    /// A selection that is not silent therefore only raises its events, and ApplyModel has to be
    /// called separately; a silent one still applies at once.
    /// </summary>
    protected override bool IsAppliedAtOnce(bool isSelected) => false;

    private static int CategoryOf(OutfitShortInfo outfit) => outfit.SaveMethod switch
    {
        SaveOutfitMethod.Manual => FAVOURITE_CATEGORY,
        SaveOutfitMethod.Automatic => RECENT_CATEGORY,
        _ => OTHER_CATEGORY,
    };
}

public sealed class AssetSelectionSpawnPositionModel : AssetSelectionItemModel
{
    public AssetSelectionSpawnPositionModel(
        int index, Resolution resolution, CharacterSpawnPositionInfo position, long categoryId, long setLocationId, string categoryName)
        : base(position.Id, categoryId, categoryName, position.Name.Localized(), position, resolution, position)
    {
        ParentAssetId = setLocationId;
        // Keyed by the location, so the positions of two locations keep separate indices even
        // within the same category.
        ItemIndices[PaginationLoaderHelpers.SetLocationKey(setLocationId)] = index;
    }
}

public sealed class AssetSelectionCameraFilterVariantModel : AssetTimeTrackedModel<CameraFilterVariantInfo>
{
    public AssetSelectionCameraFilterVariantModel(
        int index, Resolution resolution, CameraFilterVariantInfo variant, long categoryId, CameraFilterInfo filter, string categoryName)
        : base(variant.Id, categoryId, categoryName, variant.Name.Localized(), variant, resolution, variant)
    {
        CameraFilter = filter;
        // The base class holds only the filter's id; CameraFilter keeps the whole record.
        ParentAssetId = filter.Id;
        ItemIndices[PaginationLoaderHelpers.CameraFilterKey(filter.Id)] = index;
    }

    public CameraFilterInfo CameraFilter { get; }
}
