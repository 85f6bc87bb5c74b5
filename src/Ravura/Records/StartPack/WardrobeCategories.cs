#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.StartPack.Metadata;

/// <summary>The wardrobe categories offered for one gender.</summary>
public class WardrobeCategoriesForGender
{
    public long GenderId { get; set; }
    public List<WardrobeCategory> WardrobeCategories { get; set; }
}

/// <summary>A category of wardrobe items.</summary>
public class WardrobeCategory : IThumbnailOwner, IAssetCategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long WardrobeCategoryTypeId { get; set; }
    public int SortOrder { get; set; }
    public List<FileInfo> Files { get; set; }
    public bool HasSubCategoryAll { get; set; } // the avatar editor shows all items of the category first
    public bool HasNew { get; set; }
    public List<WardrobeSubCategory> SubCategories { get; set; }
}

/// <summary>A kind of wardrobe category.</summary>
public class WardrobeCategoryType : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
}

/// <summary>A part of a category of wardrobe items.</summary>
public class WardrobeSubCategory : IAssetCategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long? UmaSharedColorId { get; set; }
    public int SortOrder { get; set; }
    public List<long> UmaAdjustments { get; set; }
    public bool HasNew { get; set; }
    [ProtoNewField(1)] public bool HasFreeAssets { get; set; }
    [ProtoNewField(2)] public bool KeepOnUndressing { get; set; } // its items stay on when a character is undressed
}

/// <summary>A slider that shapes a body or a garment.</summary>
public class UmaAdjustment : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public string Key { get; set; }
}

/// <summary>A colour slot of the avatar, with the colours to choose from.</summary>
public class UmaSharedColor : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public List<int> Colors { get; set; } // 0xRRGGBBAA
}
