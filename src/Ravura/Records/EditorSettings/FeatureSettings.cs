/*
 * Holds the switches and id lists that limit single features of the level editor and the
 * post-record editor. The interfaces on a class decide which editor's Settings array picks it up,
 * and a class with both interfaces can serve in both editors. Switches start as false and lists as
 * null, so a settings object that is created but not filled in allows nothing by its switches.
 */
#nullable disable
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.EditorSettings;

public class BodyAnimationSettings : ILevelEditorSetting, IPostRecordEditorSetting
{
    public bool AllowEditing { get; set; }
    public List<long> Categories { get; set; } // absent or empty for all
}

/// <summary>
/// The flag and the list are independent: setting AllTemplatesAvailable leaves TemplateIds
/// untouched, so both have to be read.
/// </summary>
public class CameraAnimationSettings : ILevelEditorSetting, IPostRecordEditorSetting
{
    public bool AllowEditing { get; set; }
    public List<long> TemplateIds { get; set; }
    public bool AllTemplatesAvailable { get; set; }
}

public class CameraFilterSettings : ILevelEditorSetting, IPostRecordEditorSetting
{
    public bool AllowEditing { get; set; }
    public List<long> Categories { get; set; } // absent or empty for all
}

/// <summary>
/// Shares its name with the caption style class in Ravura.Models.ClientServer.Level.Full, so code
/// that imports both namespaces must qualify the name.
/// </summary>
public class CaptionSettings : IPostRecordEditorSetting
{
    public bool AllowEditing { get; set; }
}

public class CharacterSettings : ILevelEditorSetting, IPostRecordEditorSetting
{
    public bool AllowEditing { get; set; }
}

public class EventCreationSettings : IPostRecordEditorSetting
{
    public bool AllowEventCreation { get; set; }
    /// <summary>
    /// Null stands for no template, so test for null and not for 0.
    /// </summary>
    public long? TemplateId { get; set; }
}

public class EventDeletionSettings : ILevelEditorSetting, IPostRecordEditorSetting
{
    public bool AllowDeleting { get; set; }
}

public class FaceTrackingSettings : ILevelEditorSetting
{
    public bool AllowSwitching { get; set; }
}

public class MusicSettings : ILevelEditorSetting, IPostRecordEditorSetting
{
    public bool AllowEditing { get; set; }
    /// <summary>
    /// The three nested settings do not implement an editor interface, so they are reached only
    /// through MusicSettings and never appear in a Settings array themselves. Each can be null on
    /// its own.
    /// </summary>
    public SongSettings SongSettings { get; set; }
    public ExternalSongSettings ExternalSongSettings { get; set; }
    public UserSoundSettings UserSoundSettings { get; set; }
}

public class SongSettings;

public class ExternalSongSettings
{
    public List<long> Ids { get; set; }
}

public class UserSoundSettings
{
    public bool AllowUserSounds { get; set; }
}

public class NonLevelVideoUploadSettings : ILevelEditorSetting
{
    public bool AllowUploading { get; set; }
}

public class OutfitSettings : ILevelEditorSetting, IPostRecordEditorSetting
{
    public bool AllowEditing { get; set; }
    [ProtoNewField(1)] public bool AllowForOwnCharacters { get; set; }
    public bool AllowForKavomiStars { get; set; }
    [ProtoNewField(0)] public bool AllowForFriendCharacters { get; set; }
    public bool AllowCreateNew { get; set; }
}

public class PreviewLastEventSettings : ILevelEditorSetting
{
    public bool AllowPreview { get; set; }
}

/// <summary>
/// Has no single editing switch: photo, video, time of day and the choice of the scene are allowed
/// one by one, so each needs its own check.
/// </summary>
public class SetLocationSettings : ILevelEditorSetting, IPostRecordEditorSetting
{
    public bool AllowPhotoUploading { get; set; }
    public bool AllowVideoUploading { get; set; }
    public bool AllowChangeDayTime { get; set; }
    public bool AllowChangeSetLocation { get; set; }
    public List<long> Categories { get; set; } // absent or empty for all
    public List<long> Tags { get; set; }
}

public class TemplateSettings : ILevelEditorSetting
{
    public bool AllowEditing { get; set; }
}

public class VfxSettings : ILevelEditorSetting, IPostRecordEditorSetting
{
    public bool AllowEditing { get; set; }
    public List<long> Categories { get; set; } // absent or empty for all
}

public class VideoMessageSettings : ILevelEditorSetting
{
    public bool AllowSwitch { get; set; }
}

public class VoiceFilterSettings : ILevelEditorSetting, IPostRecordEditorSetting
{
    public bool AllowEditing { get; set; }
    public bool AllowDisablingVoiceFilter { get; set; }
    /// <summary>
    /// Null until it is filled, so check for that before searching it.
    /// </summary>
    public List<long> Ids { get; set; }
}

public class VolumeSettings : IPostRecordEditorSetting
{
    public bool AllowEditing { get; set; }
}
