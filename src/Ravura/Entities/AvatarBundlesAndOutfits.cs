/*
 * Models avatar bundles and what is built from them: recipes, shared colours, body adjustments and
 * outfits. A bundle leads to its assets and wardrobe items, and to other bundles through two kinds
 * of dependency rows. An outfit reaches its items through OutfitAndWardrobe and its colours
 * through OutfitAndUmaSharedColor, which also stores the colour chosen. The classes hold state
 * without logic, so ids, references and file data are whatever the caller or the loading code has
 * put there.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>A bundle of avatar assets and the bundles that it needs.</summary>
public class UmaBundle : IMainFileContainable, IStageable, ISizeStorable
{
    /// <summary>
    /// Null until assigned, unlike the collections below that start as empty sets. FilesInfo is a
    /// separate string, and setting either one leaves the other as it was.
    /// </summary>
    public List<FileInfo> Files { get; set; }
    public long Id { get; set; }
    public string AssetBundleName { get; set; }
    public string AssetBundleHash { get; set; }
    public string EncryptedName { get; set; }
    public long ReadinessId { get; set; }
    public long UmaBundleTypeId { get; set; }
    public long GroupId { get; set; }
    public string FilesInfo { get; set; }
    public long SizeKb { get; set; }
    /// <summary>
    /// An array, so a bundle can serve several genders without link objects. It is null until
    /// assigned, which differs from an empty array for code that loops over it.
    /// </summary>
    public long[] GenderIds { get; set; }

    public Group Group { get; set; }
    public UmaBundleType UmaBundleType { get; set; }
    public Readiness Readiness { get; set; }

    public ICollection<UmaAsset> UmaAsset { get; set; } = new HashSet<UmaAsset>();
    /// <summary>
    /// Read the end of the name as the role that this bundle plays in the row. Here it is the
    /// bundle depended on, so the rows lead to the bundles that need it; in
    /// UmaBundleAllDependencyUmaBundle it is the one with the need.
    /// </summary>
    public ICollection<UmaBundleAllDependency> UmaBundleAllDependencyDependsOnBundle { get; set; } = new HashSet<UmaBundleAllDependency>();
    public ICollection<UmaBundleAllDependency> UmaBundleAllDependencyUmaBundle { get; set; } = new HashSet<UmaBundleAllDependency>();
    /// <summary>
    /// Follows the same naming as the pair above but for direct needs. If bundle 1 needs 2 and 2
    /// needs 3, bundle 3 finds only bundle 2 here, while the pair above also gives it bundle 1.
    /// </summary>
    public ICollection<UmaBundleDirectDependency> UmaBundleDirectDependencyDependsOnBundle { get; set; }
        = new HashSet<UmaBundleDirectDependency>();
    public ICollection<UmaBundleDirectDependency> UmaBundleDirectDependencyUmaBundle { get; set; }
        = new HashSet<UmaBundleDirectDependency>();
    public ICollection<Wardrobe> Wardrobe { get; set; } = new HashSet<Wardrobe>();
}

/// <summary>The kind of an avatar bundle.</summary>
public class UmaBundleType : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<UmaBundle> UmaBundle { get; set; } = new HashSet<UmaBundle>();
}

/// <summary>The recipe from which an avatar is built.</summary>
public class UmaRecipe : IEntity
{
    public long Id { get; set; }
    public Guid GlobalId { get; set; }
    /// <summary>The text of the recipe.</summary>
    public byte[] J { get; set; }
    /// <summary>
    /// A recipe is reached from characters, background dancers, character controllers and wardrobe
    /// items, each through a collection of its own, so a check for whether a recipe is in use has
    /// to look at all four.
    /// </summary>
    public ICollection<CharacterAndUmaRecipe> CharacterAndUmaRecipe { get; set; } = new HashSet<CharacterAndUmaRecipe>();
    public ICollection<CharacterControllerBackgroundDancer> CharacterControllerBackgroundDancer { get; set; }
        = new HashSet<CharacterControllerBackgroundDancer>();
    public ICollection<CharacterControllerUmaRecipe> CharacterControllerUmaRecipe { get; set; }
        = new HashSet<CharacterControllerUmaRecipe>();
    public ICollection<UmaRecipeAndWardrobe> UmaRecipeAndWardrobe { get; set; } = new HashSet<UmaRecipeAndWardrobe>();
}

/// <summary>A colour channel of the avatar with its palette.</summary>
public class UmaSharedColor : IEntity
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>The palette, packed as red, green, blue and alpha from the highest byte down.</summary>
    public int[] Colors { get; set; }
    public ICollection<WardrobeSubCategory> WardrobeSubCategory { get; set; } = new HashSet<WardrobeSubCategory>();
    public ICollection<OutfitAndUmaSharedColor> OutfitAndUmaSharedColor { get; set; } = new HashSet<OutfitAndUmaSharedColor>();
}

/// <summary>A change of the body that the avatar editor offers as a slider.</summary>
public class UmaAdjustment : IEntity, INamed, ISortOrderable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public string Key { get; set; }
    public int SortOrder { get; set; }
    /// <summary>
    /// The link lets one slider serve several wardrobe sub-categories; its SortOrder is stored on
    /// the adjustment and is therefore the same in each of them.
    /// </summary>
    public ICollection<WardrobeSubCategoryAndUmaAdjustment> WardrobeSubCategoryAndUmaAdjustment { get; set; }
        = new HashSet<WardrobeSubCategoryAndUmaAdjustment>();
}

/// <summary>The kind of asset that an avatar file holds.</summary>
public class EngineAssetType : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<UmaAssetFileAndEngineAssetType> UmaAssetFileAndEngineAssetType { get; set; }
        = new HashSet<UmaAssetFileAndEngineAssetType>();
}

/// <summary>A slot of the avatar that an asset fills.</summary>
public class AssetWardrobeSlot : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<UmaAsset> UmaAsset { get; set; } = new HashSet<UmaAsset>();
}

/// <summary>A saved set of worn items with their colours.</summary>
public class Outfit : IThumbnailOwner, ISortOrderable, ITaggable
{
    public long Id { get; set; }
    /// <summary>
    /// Null when the outfit has no store entry; AssetStoreInfo then has nothing to refer to.
    /// </summary>
    public long? AssetStoreInfoId { get; set; }
    public long ReadinessId { get; set; }
    public DateTime CreatedTime { get; set; }
    public string Name { get; set; }
    public long GroupId { get; set; }
    /// <summary>
    /// Ids held in a plain list, so there are no tag objects to follow from here. The list is null
    /// until assigned.
    /// </summary>
    public List<long> Tags { get; set; }
    public string FilesInfo { get; set; }
    public int SortOrder { get; set; }

    public AssetStoreInfo AssetStoreInfo { get; set; }
    public Group Group { get; set; }
    public Readiness Readiness { get; set; }

    public ICollection<Character> Character { get; set; } = new HashSet<Character>();
    public ICollection<CharacterController> CharacterController { get; set; } = new HashSet<CharacterController>();
    public ICollection<OutfitAndWardrobe> OutfitAndWardrobe { get; set; } = new HashSet<OutfitAndWardrobe>();
    public ICollection<OutfitAndUmaSharedColor> OutfitAndUmaSharedColor { get; set; } = new HashSet<OutfitAndUmaSharedColor>();
    public List<FileInfo> Files { get; set; }
}

/// <summary>
/// Holds the colour that an outfit gives to one shared channel. Color is the packed value itself
/// and not an index into the palette, so a later change of the palette leaves saved outfits alone.
/// For example, red 51, green 102, blue 153 and alpha 255 pack to 0x336699FF, or 862362111. A red
/// of 128 or more sets the sign bit and makes the int negative, so mask with 0xFF after shifting
/// right by 24.
/// </summary>
public class OutfitAndUmaSharedColor
{
    public long OutfitId { get; set; }
    public long UmaSharedColorId { get; set; }
    /// <summary>Packed like the palette of the shared colour.</summary>
    public int Color { get; set; }
    public Outfit Outfit { get; set; }
    public UmaSharedColor UmaSharedColor { get; set; }
}

/// <summary>
/// Declares no interfaces, so code written against IEntity, INamed or ISortOrderable cannot take
/// it, although it has an id, a name and a sort order.
/// </summary>
public class CharacterStyle
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }
    public ICollection<Character> Character { get; set; } = new HashSet<Character>();
}

/// <summary>
/// Has no data beyond the pair, so neither an order nor a colour can be stored for a single worn
/// item; colours belong to the outfit as a whole.
/// </summary>
public class OutfitAndWardrobe
{
    public long OutfitId { get; set; }
    public long WardrobeId { get; set; }
    public Outfit Outfit { get; set; }
    public Wardrobe Wardrobe { get; set; }
}
