#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.StartPack.Metadata;

/// <summary>A group of formations.</summary>
public class CharacterSpawnPositionFormationType : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public List<CharacterSpawnPositionFormation> CharacterSpawnPositionFormations { get; set; }
}

/// <summary>An arrangement of several characters around a spawn position.</summary>
public class CharacterSpawnPositionFormation : IThumbnailOwner
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int CharacterCount { get; set; }
    public int SortOrder { get; set; }
    public bool SupportsMultiCharacterAnimation { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>How characters move at a spawn position, and in the body animations made for it.</summary>
public class MovementType : IThumbnailOwner
{
    public long Id { get; set; }
    public string Name { get; set; }
    public bool SupportFormation { get; set; }
    public bool DependsOnCharacterHeelsHeight { get; set; } // false when characters ignore the height of their heels
    [ProtoNewField(1)] public List<FileInfo> Files { get; set; }
}
