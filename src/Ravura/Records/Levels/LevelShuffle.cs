#nullable disable
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Level.Shuffle;

/// <summary>The kinds of asset that a shuffle may change.</summary>
[Flags]
public enum ShuffleAssets
{
    SetLocation = 1,
    BodyAnimation = 2,
    Vfx = 4,
}

/// <summary>Asks for a fresh arrangement of events.</summary>
public class LevelShuffleInput
{
    public int CharacterCount { get; set; }
    public ShuffleAssets ShuffleAssets { get; set; }
    public List<InputEventInfo> Events { get; set; }
}

/// <summary>Asks for an arrangement that fits a text.</summary>
public class LevelShuffleInputAI : LevelShuffleInput
{
    public string Text { get; set; }
}

/// <summary>An event to be arranged anew.</summary>
public class InputEventInfo
{
    public long Id { get; set; }
    public long? SetLocationId { get; set; }
    public long? VfxId { get; set; }
    public List<CharacterInputInfo> Characters { get; set; }
}

/// <summary>A character of an event to be arranged anew.</summary>
public class CharacterInputInfo
{
    public long CharacterId { get; set; }
    public long? CharacterSpawnPositionId { get; set; }
    public long? BodyAnimationId { get; set; }
}

/// <summary>The new arrangement, with the assets that it names.</summary>
public class LevelShuffleResult
{
    public List<EventShuffleResult> Events { get; set; }
    public List<SetLocationFullInfo> SetLocations { get; set; }
    public List<BodyAnimationInfo> BodyAnimations { get; set; }
    [ProtoNewField(1)] public List<VfxInfo> Vfxs { get; set; }
}

/// <summary>The new arrangement of one event.</summary>
public class EventShuffleResult
{
    public long Id { get; set; }
    public long SetLocationId { get; set; }
    [ProtoNewField(1)] public long? VfxId { get; set; }
    public List<CharacterShuffleResult> Characters { get; set; }
}

/// <summary>Where a character stands in the new arrangement, and how it moves.</summary>
public class CharacterShuffleResult
{
    public long CharacterId { get; set; }
    public long CharacterSpawnPositionId { get; set; }
    public long? CharacterSpawnPositionMovementTypeId { get; set; }
    public long? SpawnPositionGroupId { get; set; }
    public long BodyAnimationId { get; set; }
    public long? BodyAnimationMovementTypeId { get; set; }
}

/// <summary>Asks for a remix of a published video that fits a text.</summary>
public class MlRemixRequest
{
    public long VideoId { get; set; }
    public string Text { get; set; }
}

/// <summary>How far such a remix is; the rest has a meaning only once it is ready.</summary>
public class ShuffleMLResult
{
    public bool IsReady { get; set; }
    public string Transcription { get; set; }
    public LevelShuffleResult ShuffledLevel { get; set; }
    public LevelFullData OriginalLevel { get; set; }
}
