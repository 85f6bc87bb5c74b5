#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Assets;

/// <summary>What a character does in an event.</summary>
public class BodyAnimationInfo :
    INamed, IThumbnailOwner, IMainFileContainable, INewTrackable, IPurchasable, IMinLevelRequirable
{
    public long Id { get; set; }
    public bool IsNew { get; set; }
    public string Name { get; set; }
    public bool Continous { get; set; }
    public bool HasFaceAnimation { get; set; }
    public long BodyAnimationCategoryId { get; set; }
    public List<FileInfo> Files { get; set; }
    public bool Locomotion { get; set; } // moves the character through the scene
    public bool Looping { get; set; }
    public long? SeasonLevel { get; set; }
    public long? MovementTypeId { get; set; }
    public long? BodyAnimationGroupId { get; set; } // present when it is one part of an animation for several characters
    public int? OrderIndexInGroup { get; set; }
    public AssetOfferInfo AssetOffer { get; set; }
    public AssetTierInfo AssetTier { get; set; }
    [ProtoNewField(1)] public BodyAnimationAndVfxDto BodyAnimationAndVfx { get; set; }
}

/// <summary>A body animation as a level carries it.</summary>
public class BodyAnimationFullInfo : INamed, ISortOrderable, IThumbnailOwner, IMainFileContainable, IPurchasable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public List<FileInfo> Files { get; set; }
    public bool Locomotion { get; set; }
    public bool Looping { get; set; }
    public bool Continous { get; set; }
    public long BodyAnimationCategoryId { get; set; }
    public long? BodyAnimationSpaceSizeId { get; set; }
    public List<long> Tags { get; set; }
    public int SortOrder { get; set; }
    public bool HasFaceAnimation { get; set; }
    public long? MovementTypeId { get; set; }
    public long? BodyAnimationGroupId { get; set; }
    public int? OrderIndexInGroup { get; set; }
    public AssetOfferInfo AssetOffer { get; set; }
    [ProtoNewField(1)] public BodyAnimationAndVfxDto BodyAnimationAndVfx { get; set; }
}

/// <summary>Ties a visual effect to a body animation; times are milliseconds into the animation.</summary>
public class BodyAnimationAndVfxDto
{
    public int? StartTime { get; set; }
    public int? EndTime { get; set; }
    public BodyAnimationInfo BodyAnimation { get; set; }
    public VfxInfo Vfx { get; set; }
}
