#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Assets;

/// <summary>A visual effect, placed in the scene or on a character.</summary>
public class VfxInfo : IThumbnailOwner, INamed, IMainFileContainable, INewTrackable, IPurchasable, IMinLevelRequirable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public bool Looping { get; set; }
    public long VfxCategoryId { get; set; }
    public bool IsNew { get; set; }
    public long? SeasonLevel { get; set; }
    public AssetTierInfo AssetTier { get; set; }
    public AssetOfferInfo AssetOffer { get; set; }
    [ProtoNewField(1)] public List<VfxAdjustment> Adjustments { get; set; }
    [ProtoNewField(2)] public string AnchorPoint { get; set; } // the bone it follows; empty when it is not on a character
    [ProtoNewField(3)] public bool FollowRotation { get; set; }
    [ProtoNewField(4)] public BodyAnimationAndVfxDto BodyAnimationAndVfx { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>A visual effect as a level carries it.</summary>
public class VfxFullInfo : IMainFileContainable, IThumbnailOwner, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public List<FileInfo> Files { get; set; }
    public List<long> Tags { get; set; }
    public long VfxCategoryId { get; set; }
    public long VfxTypeId { get; set; }
    public long VfxDirectionId { get; set; }
    public long VfxWorldSizeId { get; set; }
    public bool Looping { get; set; }
    public long SizeKb { get; set; }
    public int? PolyCount { get; set; }
    public int? Duration { get; set; }
    public int SortOrder { get; set; }
    public AssetOfferInfo AssetOffer { get; set; }
    [ProtoNewField(1)] public string AnchorPoint { get; set; } // the bone it follows; empty when it is not on a character
    [ProtoNewField(2)] public bool FollowRotation { get; set; }
    [ProtoNewField(3)] public List<VfxAdjustment> Adjustments { get; set; }
    [ProtoNewField(4)] public BodyAnimationAndVfxDto BodyAnimationAndVfx { get; set; }
}

/// <summary>How an effect on a character is placed for some genders; the first that fits counts.</summary>
public class VfxAdjustment
{
    public List<long> GenderIds { get; set; }
    public Vector3Dto AdjustPosition { get; set; }
    public Vector3Dto AdjustRotation { get; set; } // Euler angles
    [ProtoNewField(1)] public float? Scale { get; set; } // on all axes; absent to keep the scale
    [ProtoNewField(2)] public Space? Space { get; set; }
}

public enum Space
{
    Local = 0,
    World = 1,
}
