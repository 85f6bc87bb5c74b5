#nullable disable
using Ravura.Models.ClientServer.Assets;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Level.Full;

/// <summary>One character in one event.</summary>
public class CharacterControllerFullInfo
{
    public long Id { get; set; }
    public long CharacterId { get; set; }
    public int ControllerSequenceNumber { get; set; } // from 0
    public long? OutfitId { get; set; } // absent for the character's own clothes
    public long? CharacterSpawnPositionId { get; set; }
    public CharacterControllerBodyAnimationFullInfo BodyAnimation { get; set; }
    public CharacterControllerFaceVoiceFullInfo FaceVoice { get; set; }
}

/// <summary>How a character moves in an event; cues are milliseconds into the animation.</summary>
public class CharacterControllerBodyAnimationFullInfo
{
    public long Id { get; set; }
    public long BodyAnimationId { get; set; }
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
}

/// <summary>The recorded face and voice of a character in an event.</summary>
public class CharacterControllerFaceVoiceFullInfo
{
    public long Id { get; set; }
    public long? VoiceFilterId { get; set; }
    public int VoiceSoundVolume { get; set; } // percent
    public VoiceTrackFullInfo VoiceTrack { get; set; }
    public FaceAnimationFullInfo FaceAnimation { get; set; }
}

/// <summary>The scene of an event, with the picture or video shown in it.</summary>
public class SetLocationControllerFullInfo
{
    public long Id { get; set; }
    public long SetLocationId { get; set; }
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    public long? TimeOfDay { get; set; }
    public int? VideoActivationCue { get; set; } // milliseconds into the video
    public int? VideoEndCue { get; set; }
    public int VideoSoundVolume { get; set; } // percent
    public long? TimelapseSpeed { get; set; }
    public PhotoFullInfo Photo { get; set; }
    public VideoClipFullInfo VideoClip { get; set; }
    [ProtoNewField(1)] public PictureInPictureSettings PictureInPictureSettings { get; set; }
    [ProtoNewField(2)] public long? SetLocationBackgroundId { get; set; }
}

/// <summary>Where the picture or video stands in the view.</summary>
public class PictureInPictureSettings
{
    public Vector2Dto Position { get; set; } // 0 to 1 on each axis
    public float Scale { get; set; }
    [ProtoNewField(1)] public float Rotation { get; set; } // degrees
}

/// <summary>The camera of an event.</summary>
public class CameraControllerFullInfo
{
    public long Id { get; set; }
    public long CameraAnimationTemplateId { get; set; }
    public int StartFocusDistance { get; set; } // thousandths
    public int EndFocusDistance { get; set; }
    public int CameraNoiseSettingsIndex { get; set; }
    public int TemplateSpeed { get; set; } // thousandths of the normal speed
    public bool FollowAll { get; set; }
    public int? LookAtIndex { get; set; }
    public bool AnimationRegenerationRequired { get; set; }
    public CameraAnimationFullInfo CameraAnimation { get; set; }
    [ProtoNewField(1)] public CameraAnimationFrameInfo RegenerationStartFrame { get; set; }
}

/// <summary>The filter over the camera picture of an event.</summary>
public class CameraFilterControllerFullInfo
{
    public long Id { get; set; }
    public long CameraFilterVariantId { get; set; }
    public int? CameraFilterValue { get; set; } // percent
    public long CameraFilterId { get; set; }
}

/// <summary>The music of an event; cues are milliseconds into the track.</summary>
public class MusicControllerFullInfo
{
    public long Id { get; set; }
    public long? SongId { get; set; }
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    public int LevelSoundVolume { get; set; } // percent
    public long? ExternalTrackId { get; set; }
    public UserSoundFullInfo UserSound { get; set; }
}

/// <summary>The visual effect of an event.</summary>
public class VfxControllerFullInfo
{
    public long Id { get; set; }
    public long VfxId { get; set; }
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
}
