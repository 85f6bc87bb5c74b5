#nullable disable
using Newtonsoft.Json;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Assets;

/// <summary>An outfit as an entry of a list.</summary>
public class OutfitShortInfo : IThumbnailOwner, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public SaveOutfitMethod SaveMethod { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>An outfit with its wardrobe items and colours.</summary>
public class OutfitFullInfo : IThumbnailOwner, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public SaveOutfitMethod SaveMethod { get; set; }
    public Dictionary<long, List<long>> GenderWardrobes { get; set; } // the ids of the wardrobe items for each gender
    public List<FileInfo> Files { get; set; }
    public List<WardrobeFullInfo> Wardrobes { get; set; } = [];
    public List<UmaSharedColorInfo> UmaSharedColors { get; set; }
}

public class OutfitSaveModel : IThumbnailOwner, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public SaveOutfitMethod SaveMethod { get; set; }
    public List<FileInfo> Files { get; set; }
    public List<long> WardrobeIds { get; set; } = [];
    public List<UmaSharedColorInfo> UmaSharedColors { get; set; } = [];

    /// <summary>Of the character who wears it, whatever its items were made for. 0 when unknown.</summary>
    [ProtoNewField(1)]
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public long GenderId { get; set; }
}

/// <summary>The colour that a look gives to one colour slot of the avatar.</summary>
public class UmaSharedColorInfo
{
    public long UmaSharedColorId { get; set; }
    public int Color { get; set; } // 0xRRGGBBAA
}

public enum SaveOutfitMethod
{
    /// <summary>Saved by the user.</summary>
    Manual = 0,

    /// <summary>Saved by the app when an edit of a character's look ended.</summary>
    Automatic = 1,
    Task = 2,
}
