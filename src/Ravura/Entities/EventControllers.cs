/*
 * Holds the parts that make up an event: characters with their animations, voices, recipes and
 * dancers, and the camera, filters, location, music, effects and props. Most direct parts carry
 * EventId, a ControllerSequenceNumber and a pair of cues; the details of a character hang from
 * CharacterController instead and reach the event through it. Fractions are stored as whole
 * numbers: a TemplateSpeed of 1000 is normal speed and 500 is half, while a CameraFilterValue of
 * 50 is half strength. An unset TemplateSpeed is 0, not normal speed, so it has to be filled. The
 * classes check nothing, neither the order of cues nor that keys match references.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>A character in an event.</summary>
public class CharacterController : IEntity, IOrderable
{
    public long Id { get; set; }
    public long EventId { get; set; }
    /// <summary>
    /// Gives the character its place within the event. Nothing here enforces that numbers are
    /// unique or without gaps, so sort by it and do not use it as an index.
    /// </summary>
    public int ControllerSequenceNumber { get; set; }
    public long CharacterId { get; set; }
    /// <summary>
    /// No setter compares this with EndCue, so a start after the end is stored as given.
    /// </summary>
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    public int Rotation { get; set; }
    /// <summary>
    /// Null when no outfit is given for this event. There is no fallback here to the character's
    /// DefaultOutfit; the reading code decides what null means.
    /// </summary>
    public long? OutfitId { get; set; }

    public Character Character { get; set; }
    public Event Event { get; set; }
    public Outfit Outfit { get; set; }

    public ICollection<CharacterControllerBackgroundDancer> CharacterControllerBackgroundDancer { get; set; }
        = new HashSet<CharacterControllerBackgroundDancer>();
    public ICollection<CharacterControllerBodyAnimation> CharacterControllerBodyAnimation { get; set; }
        = new HashSet<CharacterControllerBodyAnimation>();
    public ICollection<CharacterControllerFaceVoice> CharacterControllerFaceVoice { get; set; }
        = new HashSet<CharacterControllerFaceVoice>();
    public ICollection<CharacterControllerUmaRecipe> CharacterControllerUmaRecipe { get; set; }
        = new HashSet<CharacterControllerUmaRecipe>();
    /// <summary>
    /// Computed on each read and without a setter, so it cannot drift from
    /// ControllerSequenceNumber. To reorder characters, set that number.
    /// </summary>
    public int OrderNumber => ControllerSequenceNumber;
}

/// <summary>A body animation that a character plays.</summary>
public class CharacterControllerBodyAnimation : IEntity
{
    public long Id { get; set; }
    public long CharacterControllerId { get; set; }
    public int ControllerSequenceNumber { get; set; }
    /// <summary>
    /// Required, whereas LowerBodyAnimationId is optional: null there means that no separate
    /// animation is given for the lower body.
    /// </summary>
    public long PrimaryBodyAnimationId { get; set; }
    public long? LowerBodyAnimationId { get; set; }
    public int AnimationSpeed { get; set; }
    /// <summary>
    /// The animation has cues of its own beside those of its CharacterController, and neither pair
    /// is derived from the other.
    /// </summary>
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    public bool Locomotion { get; set; }
    public bool Looping { get; set; }

    public CharacterController CharacterController { get; set; }
    public BodyAnimation LowerBodyAnimation { get; set; }
    public BodyAnimation PrimaryBodyAnimation { get; set; }
}

/// <summary>Face and voice of a character.</summary>
public class CharacterControllerFaceVoice : IEntity
{
    public long Id { get; set; }
    public long CharacterControllerId { get; set; }
    public int ControllerSequenceNumber { get; set; }
    /// <summary>
    /// Voice, face animation, filter, expression and effect are each optional and independent, so a
    /// reader has to test each one for null before using it.
    /// </summary>
    public long? VoiceTrackId { get; set; }
    public long? FaceAnimationId { get; set; }
    public long? VoiceFilterId { get; set; }
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    public long? ExtremeExpressionId { get; set; }
    /// <summary>
    /// Points to a Vfx directly, not to a VfxController, so an effect on a face does not show up
    /// among the event's effect controllers.
    /// </summary>
    public long? FaceVfxId { get; set; }
    public int VoiceSoundVolume { get; set; }
    /// <summary>
    /// Null when no value is given, which is not the same as 0. VoiceSoundVolume has no such state
    /// and reads 0 when unset.
    /// </summary>
    public int? VoiceFilterValue { get; set; }

    public CharacterController CharacterController { get; set; }
    public ExtremeExpression ExtremeExpression { get; set; }
    public FaceAnimation FaceAnimation { get; set; }
    public Vfx FaceVfx { get; set; }
    public VoiceFilter VoiceFilter { get; set; }
    public VoiceTrack VoiceTrack { get; set; }
}

/// <summary>The avatar recipe of a character within an event.</summary>
public class CharacterControllerUmaRecipe
{
    public long Id { get; set; }
    public long CharacterControllerId { get; set; }
    public int ControllerSequenceNumber { get; set; }
    /// <summary>
    /// Optional here but required for a background dancer, so code shared by the two has to cope
    /// with null.
    /// </summary>
    public long? UmaRecipeId { get; set; }
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    public CharacterController CharacterController { get; set; }
    public UmaRecipe UmaRecipe { get; set; }
}

/// <summary>A dancer behind a character.</summary>
public class CharacterControllerBackgroundDancer
{
    /// <summary>
    /// The dancer has neither an Id nor cues of its own; it is reached through the character
    /// controller it belongs to.
    /// </summary>
    public long CharacterControllerId { get; set; }
    public long UmaRecipeId { get; set; }
    public long PrimaryBodyAnimationId { get; set; }
    public long? LowerBodyAnimationId { get; set; }
    /// <summary>
    /// Holds the key, although its name lacks the Id ending. The object is in
    /// FaceAnimationNavigation.
    /// </summary>
    public long? FaceAnimation { get; set; }
    /// <summary>
    /// A long here, but an int in the controllers, so copying it to one of them needs a cast.
    /// </summary>
    public long ControllerSequenceNumber { get; set; }
    /// <summary>
    /// The dancer's own character, stored apart from the CharacterId of the controller, which names
    /// the character in front.
    /// </summary>
    public long CharacterId { get; set; }

    public Character Character { get; set; }
    public CharacterController CharacterController { get; set; }
    public FaceAnimation FaceAnimationNavigation { get; set; }
    public BodyAnimation LowerBodyAnimation { get; set; }
    public BodyAnimation PrimaryBodyAnimation { get; set; }
    public UmaRecipe UmaRecipe { get; set; }
}

/// <summary>The camera of an event.</summary>
public class CameraController : IEntity
{
    public long Id { get; set; }
    public long EventId { get; set; }
    public int ControllerSequenceNumber { get; set; }
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    /// <summary>
    /// Always holds a value, while CameraAnimationId may be null: a camera has a template key in
    /// any case and a concrete animation only if one was set.
    /// </summary>
    public long CameraAnimationTemplateId { get; set; }
    public int SpawnIndex { get; set; }
    public int StartDepthOfFieldOffset { get; set; }
    public int EndDepthOfFieldOffset { get; set; }
    /// <summary>In thousandths, like the other focus values.</summary>
    public int StartFocusDistance { get; set; }
    /// <summary>
    /// In thousandths as well: 2500 stands for 2.5.
    /// </summary>
    public int EndFocusDistance { get; set; }
    /// <summary>
    /// Null keeps "no position given" apart from index 0, so test for null and not for 0.
    /// LookAtIndex follows the same pattern.
    /// </summary>
    public int? FollowSpawnPositionIndex { get; set; }
    /// <summary>
    /// Stored independently of FollowSpawnPositionIndex; setting it does not clear the index.
    /// </summary>
    public bool FollowAll { get; set; }
    public int? LookAtIndex { get; set; }
    public int CameraNoiseSettingsIndex { get; set; }
    public bool AutoFocus { get; set; }
    public bool AutoRoll { get; set; }
    public bool FollowZoom { get; set; }
    public long? CameraAnimationId { get; set; }
    /// <summary>In thousandths of the normal speed.</summary>
    public int TemplateSpeed { get; set; }

    public CameraAnimation CameraAnimation { get; set; }
    public CameraAnimationTemplate CameraAnimationTemplate { get; set; }
    public Event Event { get; set; }
}

/// <summary>A camera filter over an event.</summary>
public class CameraFilterController : IEntity
{
    public long Id { get; set; }
    public long EventId { get; set; }
    public int ControllerSequenceNumber { get; set; }
    /// <summary>
    /// Points to a variant and not to the filter itself, so the filter has to be reached through
    /// CameraFilterVariant.
    /// </summary>
    public long CameraFilterVariantId { get; set; }
    /// <summary>The strength in hundredths; full when absent.</summary>
    public int? CameraFilterValue { get; set; }
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    /// <summary>
    /// A number separate from ControllerSequenceNumber; changing one does not renumber the other.
    /// </summary>
    public int StackNumber { get; set; }

    public CameraFilterVariant CameraFilterVariant { get; set; }
    public Event Event { get; set; }
}

/// <summary>The set location of an event and how it looks.</summary>
public class SetLocationController : IEntity
{
    public long Id { get; set; }
    public long EventId { get; set; }
    public int ControllerSequenceNumber { get; set; }
    public long SetLocationId { get; set; }
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    /// <summary>
    /// A plain number with no reference beside it, unlike WeatherId. Null means that no time was
    /// given.
    /// </summary>
    public long? TimeOfDay { get; set; }
    public long WeatherId { get; set; }
    /// <summary>
    /// Crowd and crowd movement are chosen separately, so either may be null while the other is
    /// set.
    /// </summary>
    public long? CrowdId { get; set; }
    public long? CrowdMovementId { get; set; }
    public int? MaxCrowds { get; set; }
    public long? TimelapseSpeed { get; set; }
    public int? NpeAnimationSpeed { get; set; }
    /// <summary>
    /// Video clip and photo are both optional, and the type does not rule out that both are set;
    /// the reader has to settle which to use.
    /// </summary>
    public long? VideoClipId { get; set; }
    public long? PhotoId { get; set; }
    /// <summary>
    /// The cues of the video are separate from ActivationCue and EndCue, which belong to the
    /// location, and are null when not given.
    /// </summary>
    public int? VideoActivationCue { get; set; }
    public int? VideoEndCue { get; set; }
    public int VideoSoundVolume { get; set; }

    public Crowd Crowd { get; set; }
    public CrowdMovement CrowdMovement { get; set; }
    public Event Event { get; set; }
    public SetLocation SetLocation { get; set; }
    public Weather Weather { get; set; }
    public VideoClip VideoClip { get; set; }
    public Photo Photo { get; set; }
}

/// <summary>The music of an event: a song, a score or a sound of the user.</summary>
public class MusicController : IEntity
{
    public long Id { get; set; }
    public long EventId { get; set; }
    public int ControllerSequenceNumber { get; set; }
    /// <summary>
    /// The source of the music is the one of SongId, ScoreId and UserSoundId that is not null. Each
    /// has its own reference below, and the class itself does not enforce that exactly one is set.
    /// </summary>
    public long? SongId { get; set; }
    public long? ScoreId { get; set; }
    public long? UserSoundId { get; set; }
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    /// <summary>In hundredths.</summary>
    public int LevelSoundVolume { get; set; }

    public Event Event { get; set; }
    public Score Score { get; set; }
    public Song Song { get; set; }
    public UserSound UserSound { get; set; }
}

/// <summary>A visual effect in an event.</summary>
public class VfxController : IEntity
{
    public long Id { get; set; }
    public long EventId { get; set; }
    public int ControllerSequenceNumber { get; set; }
    public long VfxId { get; set; }
    /// <summary>
    /// Reads 0 when unset. No unit is laid down here, so take it from the code that writes the
    /// value.
    /// </summary>
    public int AnimationSpeed { get; set; }
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    public bool Looping { get; set; }

    public Event Event { get; set; }
    public Vfx Vfx { get; set; }
}

/// <summary>A prop in an event.</summary>
public class PropController
{
    /// <summary>
    /// The class does not implement IEntity, so generic code limited to IEntity does not accept it
    /// although it has an Id.
    /// </summary>
    public long Id { get; set; }
    public long EventId { get; set; }
    public int ControllerSequenceNumber { get; set; }
    /// <summary>
    /// Optional, whereas an effect controller must have its VfxId; code that handles both cannot
    /// assume that a prop is there.
    /// </summary>
    public long? PropId { get; set; }
    public long? BodyAnimationId { get; set; }
    public int ActivationCue { get; set; }
    public int EndCue { get; set; }
    public bool Locomotion { get; set; }

    public BodyAnimation BodyAnimation { get; set; }
    public Event Event { get; set; }
    public Prop Prop { get; set; }
}

/// <summary>A kind of event controller.</summary>
public class ControllerType
{
    public long Id { get; set; }
    public string Name { get; set; }
    public ICollection<ControllerTypeAndLevelTemplate> ControllerTypeAndLevelTemplate { get; set; }
        = new HashSet<ControllerTypeAndLevelTemplate>();
}

public class ControllerTypeAndLevelTemplate
{
    public long LevelTemplateId { get; set; }
    public long ControllerTypeId { get; set; }
    /// <summary>
    /// Belongs to the pair and not to either end, so this link cannot be reduced to two keys
    /// without losing the sequence.
    /// </summary>
    public int ControllerSequence { get; set; }
    public ControllerType ControllerType { get; set; }
    public LevelTemplate LevelTemplate { get; set; }
}
