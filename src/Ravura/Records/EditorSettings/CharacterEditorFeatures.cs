#nullable disable
namespace Ravura.Models.ClientServer.EditorSettings;

/// <summary>A wardrobe category that the character editor offers.</summary>
public class WardrobeCategorySettings
{
    public long Id { get; set; }
    public List<WardrobeSubCategorySettings> Subcategories { get; set; }
}

/// <summary>A part of a wardrobe category that the character editor offers.</summary>
public class WardrobeSubCategorySettings
{
    public long Id { get; set; }
    public bool AllowAdjustment { get; set; }
}

public class FilterSettings
{
    public bool AllowFiltering { get; set; }
}

public class SavingCharacterSettings
{
    public bool AllowSaveCharacter { get; set; }
}

public class SavingOutfitSettings
{
    public bool AllowSaveOutfit { get; set; }
}

public class ZoomSettings
{
    public bool AllowZooming { get; set; }
}
