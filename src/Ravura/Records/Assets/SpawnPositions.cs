#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Assets;

/// <summary>A place in a set location where characters can stand.</summary>
public class CharacterSpawnPositionInfo : IThumbnailOwner, INamed, IEngineGuid
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long SpawnPositionSpaceSizeId { get; set; }
    [ProtoNewField(0)] public Guid EngineGuid { get; set; }
    public bool IsDefault { get; set; }
    public List<float> Position { get; set; }
    public List<float> Rotation { get; set; }
    public long? MovementTypeId { get; set; }
    public bool AvailableForSelection { get; set; }
    public int? SpawnPositionGroupId { get; set; } // positions that a formation of several characters uses together
    public int? SpawnOrderIndex { get; set; }
    public long? DefaultBodyAnimationId { get; set; }
    public bool SupportFormation { get; set; } // the formation of the characters here can be changed

    /// <summary>The characters of an event are spread over the positions of the group.</summary>
    [ProtoNewField(1)] public bool AllowUsingSubSpawnPositions { get; set; }
    [ProtoNewField(2)] public List<long> SecondaryMovementTypeIds { get; set; }

    /// <summary>Animations of these categories go on when a character is moved here.</summary>
    [ProtoNewField(3)] public List<long> KeepAnimationCategoryIds { get; set; }
    [ProtoNewField(4)] public List<long> CompatibleRaceIds { get; set; }
    [ProtoNewField(5)] public List<SpawnPositionAdjustment> Adjustments { get; set; }
    public List<FileInfo> Files { get; set; }
    public List<LightSettingsInfo> LightSettings { get; set; } // in the order of the lights of this position in the scene
}

/// <summary>How characters of some genders are placed at a spawn position; the first that fits counts.</summary>
public class SpawnPositionAdjustment
{
    public List<long> GenderIds { get; set; }
    public float Scale { get; set; }
    public float AdjustY { get; set; }
    [ProtoNewField(1)] public float AdjustX { get; set; }
    [ProtoNewField(2)] public float AdjustZ { get; set; }
}

/// <summary>One light of a spawn position.</summary>
public class LightSettingsInfo : IEntity, IEngineGuid
{
    public long Id { get; set; }
    public string Color { get; set; } // hexadecimal digits without "#"
    public int Intensity { get; set; } // percent
    [ProtoNewField(0)] public Guid EngineGuid { get; set; }
}

/// <summary>One light of a spawn position, on its own.</summary>
public class LightSettingsFullInfo : IEntity, IEngineGuid
{
    public long Id { get; set; }
    public string Color { get; set; } // hexadecimal digits without "#"
    public int Intensity { get; set; } // percent
    [ProtoNewField(0)] public Guid EngineGuid { get; set; }
}
