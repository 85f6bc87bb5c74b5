#nullable disable
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Level.Full;

/// <summary>A whole level as the server sends it, with every asset that its controllers name by id.</summary>
public class LevelFullData
{
    public LevelFullInfo Level { get; set; }
    public List<SetLocationFullInfo> SetLocations { get; set; }
    public List<CharacterFullInfo> Characters { get; set; }
    public List<BodyAnimationFullInfo> BodyAnimations { get; set; }
    public List<CameraFilterInfo> CameraFilters { get; set; }
    public List<VoiceFilterFullInfo> VoiceFilters { get; set; }
    public List<OutfitFullInfo> Outfits { get; set; }
    public List<SongFullInfo> Songs { get; set; }
    public List<ExternalSongInfo> ExternalSongs { get; set; }
    public List<VfxFullInfo> Vfx { get; set; }
    [ProtoNewField(1)] public List<SetLocationBackground> SetLocationBackgrounds { get; set; }
}

/// <summary>One level with its events.</summary>
public class LevelFullInfo
{
    public long Id { get; set; } // 0 for a level that was never saved
    public long? RemixedFromLevelId { get; set; }
    public long? SchoolTaskId { get; set; }
    public string Description { get; set; }
    public bool ContainsCopyrightedContent { get; set; }
    [ProtoNewField(1)] public long LevelTypeId { get; set; }
    [ProtoNewField(2)] public DateTime ModifiedTime { get; set; } // when an editor last saved it; the minimum when nobody knows
    public List<EventFullInfo> Event { get; set; }
}

/// <summary>One event of a level; what it lacks (music, effect, filter, captions) is absent.</summary>
public class EventFullInfo : IEventInfo
{
    public int TargetCharacterSequenceNumber { get; set; } // below 0 for all characters
    public long CharacterSpawnPositionId { get; set; }
    public long CharacterSpawnPositionFormationId { get; set; }
    public int Length { get; set; } // milliseconds
    public long? TemplateId { get; set; }
    public int LevelSequence { get; set; } // from 1
    public long Id { get; set; }
    public bool HasActualThumbnail { get; set; }
    public List<FileInfo> Files { get; set; }
    public List<CharacterControllerFullInfo> CharacterController { get; set; }
    public CameraControllerFullInfo CameraController { get; set; }
    public SetLocationControllerFullInfo SetLocationController { get; set; }
    public VfxControllerFullInfo VfxController { get; set; }
    public CameraFilterControllerFullInfo CameraFilterController { get; set; }
    public MusicControllerFullInfo MusicController { get; set; }
    public List<CaptionFullInfo> Caption { get; set; }
    [ProtoNewField(1)] public bool IsOwn { get; set; } // as in the editor's event
}
