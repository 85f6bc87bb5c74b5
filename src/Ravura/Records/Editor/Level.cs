#nullable disable
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;

namespace Models;

/// <summary>A short video as the editor works on it: its takes, called events.</summary>
public class Level : IEntity, IGroupAccessible, ITimeChangesTrackable
{
    public long Id { get; set; }
    public string DraftKey { get; set; } // whatever is saved with it becomes the same draft
    public long GroupId { get; set; }
    public long OriginalGroupId { get; set; }
    public DateTime CreatedTime { get; set; }
    public DateTime ModifiedTime { get; set; }
    public long LevelTemplateId { get; set; }
    public long VerticalCategoryId { get; set; }
    public long LanguageId { get; set; }
    public long? RemixedFromLevelId { get; set; } // the level that this one remixes
    public string Description { get; set; }
    public long? SchoolTaskId { get; set; } // the task that this level answers
    public long LevelTypeId { get; set; }
    public virtual ICollection<Event> Event { get; set; } = [];
}

/// <summary>One take: where it plays, who acts in it, and what is heard and seen.</summary>
public class Event : IOrderable, IEventInfo
{
    public long Id { get; set; }
    public long LevelId { get; set; }
    public int LevelSequence { get; set; } // from 1; 0 while the event is prepared and not yet part of its level
    public int TargetCharacterSequenceNumber { get; set; } // below 0 for all characters
    public int Length { get; set; } // milliseconds
    public long CharacterSpawnPositionId { get; set; }
    public long? CharacterSpawnPositionFormationId { get; set; }
    public long? TemplateId { get; set; }
    public bool IsOwn { get; set; } // recorded for this level, not taken over from a remixed one; false when nobody knows
    public bool HasActualThumbnail { get; set; }
    public virtual CharacterSpawnPositionFormation CharacterSpawnPositionFormation { get; set; }
    public virtual ICollection<CameraController> CameraController { get; set; } = [];
    public virtual ICollection<CameraFilterController> CameraFilterController { get; set; } = [];
    public virtual ICollection<CaptionFullInfo> Caption { get; set; } = [];
    public virtual ICollection<CharacterController> CharacterController { get; set; } = [];
    public virtual ICollection<MusicController> MusicController { get; set; } = [];
    public virtual ICollection<SetLocationController> SetLocationController { get; set; } = [];
    public virtual ICollection<VfxController> VfxController { get; set; } = [];
    public List<FileInfo> Files { get; set; }
    public int OrderNumber => LevelSequence;
}
