#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Assets;

/// <summary>A scene in which events are recorded.</summary>
public class SetLocationFullInfo : IThumbnailOwner, INamed, INewTrackable, IPurchasable, IMinLevelRequirable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public bool AllowPhoto { get; set; }
    [ProtoNewField(1)] public bool PhotoAutoPick { get; set; } // the photo gallery opens by itself when this location is chosen
    public bool AllowVideo { get; set; }
    public long CategoryId { get; set; }
    public int? SortOrderByCategory { get; set; }
    public bool IsNew { get; set; }
    public long? SeasonLevel { get; set; }
    public List<FileInfo> Files { get; set; }
    public SetLocationBundleInfo SetLocationBundle { get; set; }
    public AssetOfferInfo AssetOffer { get; set; }
    public List<CharacterSpawnPositionInfo> CharacterSpawnPosition { get; set; }
    public AssetTierInfo AssetTier { get; set; }
}

/// <summary>The scene bundle of a set location, a file for each platform.</summary>
public class SetLocationBundleInfo : IMainFileContainable, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>A set location chosen at random, with a place for each character.</summary>
public class RandomSetLocationSetup
{
    public int? RequestedCharacterCount { get; set; }
    public int SupportedCharacterCount { get; set; }
    public SetLocationFullInfo SetLocation { get; set; }
    public List<CharacterPosition> CharacterPositions { get; set; }
}

/// <summary>Where a character of a random setup stands, and how it moves.</summary>
public class CharacterPosition
{
    public CharacterSpawnPositionInfo CharacterSpawnPosition { get; set; }
    public BodyAnimationInfo BodyAnimation { get; set; }
}
