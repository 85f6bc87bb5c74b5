/*
 * Describes the camera moves of the editor and the limits of its camera. A category contains its
 * templates directly, while a template names its animation type by id alone, so the type has to be
 * looked up through CameraAnimationTypeId.
 */
#nullable disable
using ProtoBuf;
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.StartPack.Metadata;

public class CameraAnimationType : ICategory
{
    public long Id { get; set; }
    public string Name { get; set; }
}

/// <summary>A category of camera moves.</summary>
public class CameraCategory : ICategory
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int SortOrder { get; set; }
    public List<CameraAnimationTemplate> CameraAnimationTemplates { get; set; }
}

/// <summary>A camera move that the editor offers.</summary>
public class CameraAnimationTemplate : IThumbnailOwner, ISortOrderable, INamed
{
    public long Id { get; set; }
    public string DisplayName { get; set; }
    public long CameraAnimationTypeId { get; set; }
    public long? Size { get; set; }
    public int SortOrder { get; set; }
    public List<FileInfo> Files { get; set; }
    /// <summary>
    /// Stores nothing itself but passes through to DisplayName, which satisfies INamed; ProtoIgnore
    /// keeps protobuf from writing the same text twice.
    /// </summary>
    [ProtoIgnore] public string Name { get => DisplayName; set => DisplayName = value; }
}

/// <summary>The limits of the camera at spawn positions of one size, in thousandths.</summary>
public class SpawnPositionSpaceSize : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    /// <summary>
    /// A value of 2500 means 2.5; divide by 1000f, as integer division would give 2.
    /// </summary>
    public int MaxFoV { get; set; }
    public int MaxDistance { get; set; }
    public int MinFoV { get; set; }
    public int MinDistance { get; set; }
    public int StartFoV { get; set; }
    public int StartDistance { get; set; }
}
