#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.StartPack.Metadata;

/// <summary>A world of avatars.</summary>
public class Universe : IThumbnailOwner, ISortOrderable
{
    public long Id { get; set; }
    public string Name { get; set; }
    public List<FileInfo> Files { get; set; }
    public List<UniverseRace> Races { get; set; }
    [ProtoNewField(1)] public bool IsNew { get; set; }
    [ProtoNewField(2)] public int SortOrder { get; set; }
    [ProtoNewField(3)] public bool AllowStartGift { get; set; } // the avatar editor offers the initial balance that was not yet added
    [ProtoNewField(4)] public bool AllAssetsFree { get; set; }
}

/// <summary>A race that a universe admits.</summary>
public class UniverseRace
{
    public long RaceId { get; set; }
    public UniverseAndRaceSettings Settings { get; set; }
}

/// <summary>What characters of one race may do in one universe.</summary>
public class UniverseAndRaceSettings
{
    public bool CanUseCharacters { get; set; }
    public bool CanRemixVideos { get; set; }
    [ProtoNewField(1)] public bool SupportsSelfieToAvatar { get; set; }
    [ProtoNewField(2)] public bool CanCreateCharacters { get; set; }
}

/// <summary>Races that share a watermark.</summary>
public class IntellectualProperty
{
    public long Id { get; set; }
    public string Name { get; set; }
    public List<Race> Races { get; set; }
    [ProtoNewField(1)] public Watermark Watermark { get; set; }
}

/// <summary>A kind of avatar.</summary>
public class Race
{
    public long Id { get; set; }
    public string Name { get; set; }
    public string Prefab { get; set; }
    public List<Gender> Genders { get; set; }
}

/// <summary>A gender of a race, with the avatar body that its characters are built on.</summary>
public class Gender : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    [ProtoNewField(1)] public string Identifier { get; set; }
    [ProtoNewField(2)] public string UpperUnderwearOverlay { get; set; }
    [ProtoNewField(3)] public string LowerUnderwearOverlay { get; set; }
    [ProtoNewField(4)] public string UmaRaceKey { get; set; } // the avatar body that it is built on
    [ProtoNewField(5)] public bool CanCreateCharacter { get; set; }
}

/// <summary>A kind of avatar bundle.</summary>
public class UmaBundleType : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
}

/// <summary>A kind of engine asset inside avatar bundles.</summary>
public class EngineAssetType : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
}
