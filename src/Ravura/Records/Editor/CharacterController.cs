#nullable disable
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Models;

/// <summary>One character in one event.</summary>
public class CharacterController : IEntity, IOrderable
{
    public long Id { get; set; }
    public long EventId { get; set; }
    public int ControllerSequenceNumber { get; set; } // from 0
    public long CharacterId { get; set; }
    public int ActivationCue { get; set; } // milliseconds
    public int EndCue { get; set; }
    public long? OutfitId { get; set; } // absent for the character's own clothes
    public long CharacterSpawnPositionId { get; set; }
    public virtual CharacterFullInfo Character { get; set; }
    public virtual OutfitFullInfo Outfit { get; set; }
    public virtual ICollection<CharacterControllerBodyAnimation> CharacterControllerBodyAnimation { get; set; } = [];
    public virtual ICollection<CharacterControllerFaceVoice> CharacterControllerFaceVoice { get; set; } = [];
    public int OrderNumber => ControllerSequenceNumber;

    /// <summary>Wears an outfit that only this device has.</summary>
    public bool UnsavedOutfitEnabled => Outfit is { Id: <= 0, Wardrobes.Count: > 0 };
}

/// <summary>How a character moves in an event.</summary>
public class CharacterControllerBodyAnimation : IEntity
{
    public long Id { get; set; }
    public long CharacterControllerId { get; set; }
    public long BodyAnimationId { get; set; }
    public int AnimationSpeed { get; set; }
    public int ActivationCue { get; set; } // milliseconds into the animation
    public int EndCue { get; set; }
    public bool Locomotion { get; set; }
    public bool Looping { get; set; }
    public virtual BodyAnimationInfo BodyAnimation { get; set; }
}

/// <summary>The recorded face and voice of a character in an event.</summary>
public class CharacterControllerFaceVoice : IEntity
{
    public long Id { get; set; }
    public long CharacterControllerId { get; set; }
    public long? VoiceTrackId { get; set; }
    public long? FaceAnimationId { get; set; }
    public long? VoiceFilterId { get; set; }
    public int VoiceSoundVolume { get; set; } // percent
    public int? VoiceFilterValue { get; set; }
    public virtual FaceAnimationFullInfo FaceAnimation { get; set; }
    public virtual VoiceFilterFullInfo VoiceFilter { get; set; }
    public virtual VoiceTrackFullInfo VoiceTrack { get; set; }
}
