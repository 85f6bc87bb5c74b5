#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Assets;

/// <summary>A character as an entry of a list.</summary>
public class CharacterInfo : IThumbnailOwner, INamed, INewTrackable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public List<FileInfo> Files { get; set; }
    public CharacterAccess Access { get; set; }
    public long GenderId { get; set; }
    public long GroupId { get; set; }
    public bool IsNew { get; set; }
    public bool IsKavomiStar { get; set; }
}

/// <summary>A character with all that is needed to build its avatar.</summary>
public class CharacterFullInfo : IThumbnailOwner, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long GenderId { get; set; }
    public long GroupId { get; set; }
    public long CharacterStyleId { get; set; }
    public bool IsKavomiStar { get; set; }
    public CharacterAccess Access { get; set; }
    public List<FileInfo> Files { get; set; }
    public UmaRecipeFullInfo UmaRecipe { get; set; }
    public List<WardrobeFullInfo> Wardrobes { get; set; }
    [ProtoNewField(1)] public List<BakedView> BakedViewsObsolete { get; set; } // kept for its field number
    [ProtoNewField(2)] public Guid Version { get; set; } // changes with the look; baked views name the one they show
    [ProtoNewField(3)] public List<BakedView> BakedViewsObsolete2 { get; set; } // kept for its field number
    [ProtoNewField(4)] public List<BakedView> BakedViewsObsolete3 { get; set; } // kept for its field number
    [ProtoNewField(5)] public List<BakedView> BakedViewsObsolete4 { get; set; } // kept for its field number
    [ProtoNewField(6)] public List<BakedView> BakedViews { get; set; }
}

public class CharacterSaveModel : IThumbnailOwner
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long GenderId { get; set; }
    public long CharacterStyleId { get; set; }
    public long GroupId { get; set; }
    public List<FileInfo> Files { get; set; }
    public UmaRecipeFullInfo UmaRecipe { get; set; }
    public List<long> WardrobeIds { get; set; }
    public long UniverseId { get; set; }
}

/// <summary>The recipe of an avatar.</summary>
public class UmaRecipeFullInfo : IEntity
{
    public long Id { get; set; }
    public byte[] J { get; set; } // the text of the recipe in ASCII
}

/// <summary>A character built beforehand in one look, as a bundle for each platform.</summary>
public class BakedView : IMainFileContainable
{
    public long Id { get; set; }
    public long? OutfitId { get; set; } // absent for the character's own clothes
    public float HeelsHeight { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>Who may use a character besides its owner.</summary>
public enum CharacterAccess
{
    Private = 0,
    ForFriends = 1,
}
