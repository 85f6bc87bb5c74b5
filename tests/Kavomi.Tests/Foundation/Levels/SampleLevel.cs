/*
 * Builds the level that the mapper and level service tests share. The level holds ids, and the
 * lists beside it hold the assets with those ids, so the two must be changed together. Small
 * helpers make the events, characters and cameras and derive the ids of nested parts from the id
 * they are given. Tests expect many of these values literally.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;

namespace Kavomi.Tests.Foundation.Levels;

/// <summary>A level as the server sends it: one event that uses everything, and one that uses only what each must have.</summary>
internal static class SampleLevel
{
    /// <summary>
    /// Each call makes new objects throughout, so a test may clear a list or change a field freely.
    /// The asset ids are the ones the events use: set location 30, character 40 and outfit 41, for
    /// example. Taking out the set location or the song makes the mapping fail, while a missing
    /// character is left null.
    /// </summary>
    public static LevelFullData Create() => new()
    {
        Level = new LevelFullInfo
        {
            Id = 7,
            Description = "At the pool",
            RemixedFromLevelId = 5,
            SchoolTaskId = 6,
            LevelTypeId = 1,
            Event = [RichEvent(), PlainEvent()],
        },
        SetLocations = [new SetLocationFullInfo { Id = 30, Name = "Pool" }],
        SetLocationBackgrounds = [new SetLocationBackground { Id = 31 }],
        Characters = [new CharacterFullInfo { Id = 40, Name = "Ann" }],
        Outfits = [new OutfitFullInfo { Id = 41 }],
        BodyAnimations = [new BodyAnimationFullInfo { Id = 42, Name = "Wave", Looping = true }],
        VoiceFilters = [new VoiceFilterFullInfo { Id = 43 }],
        CameraFilters = [new CameraFilterInfo { Id = 50, CameraFilterVariants = [new CameraFilterVariantInfo { Id = 51 }] }],
        Vfx = [new VfxFullInfo { Id = 52, Name = "Splash" }],
        Songs = [new SongFullInfo { Id = 60, Name = "Waves", ArtistId = 61, ArtistName = "Tide" }],
        ExternalSongs = [new ExternalSongInfo { ExternalTrackId = 62, SongName = "Shore", ArtistName = "Reef", Duration = 150 }],
    };

    /// <summary>
    /// Comes first in the list although its sequence is 2, which lets a test tell the order of
    /// sending from a sorted one. It has both a song and an external track, and a set location with
    /// photo, video and background. Its captions have the sizes 12 and 1500, one on each side of
    /// the limit below which a size is multiplied by 1000.
    /// </summary>
    private static EventFullInfo RichEvent() => new()
    {
        Id = 100,
        LevelSequence = 2,
        Length = 4000,
        TargetCharacterSequenceNumber = 1,
        CharacterSpawnPositionId = 101,
        CharacterSpawnPositionFormationId = 102,
        TemplateId = 103,
        IsOwn = true,
        HasActualThumbnail = true,
        Files = [new FileInfo(FileType.Thumbnail, "v1")],
        CharacterController = [Character(110, outfitId: 41, voiceFilterId: 43)],
        CameraController = Camera(120),
        SetLocationController = new SetLocationControllerFullInfo
        {
            Id = 130,
            SetLocationId = 30,
            ActivationCue = 1,
            EndCue = 2,
            TimeOfDay = 3,
            TimelapseSpeed = 4,
            VideoActivationCue = 500,
            VideoEndCue = 600,
            VideoSoundVolume = 70,
            Photo = new PhotoFullInfo { Id = 131 },
            VideoClip = new VideoClipFullInfo { Id = 132 },
            PictureInPictureSettings = new PictureInPictureSettings { Scale = 0.5f },
            SetLocationBackgroundId = 31,
        },
        VfxController = new VfxControllerFullInfo { Id = 140, VfxId = 52, ActivationCue = 1, EndCue = 2 },
        CameraFilterController = new CameraFilterControllerFullInfo
        {
            Id = 150,
            CameraFilterId = 50,
            CameraFilterVariantId = 51,
            CameraFilterValue = 80,
        },
        MusicController = new MusicControllerFullInfo
        {
            Id = 160,
            SongId = 60,
            ExternalTrackId = 62,
            UserSound = new UserSoundFullInfo { Id = 63 },
            ActivationCue = 1,
            EndCue = 2,
            LevelSoundVolume = 90,
        },
        Caption = [new CaptionFullInfo { Id = 170, Text = "Hi", FontSize = 12 }, new CaptionFullInfo { Id = 171, FontSize = 1500 }],
    };

    /// <summary>
    /// Has no outfit, voice filter, effects, camera filter, music or captions, so the mapping is
    /// also tried with these left out. It shares set location 30 and character 40 with the other
    /// event, so one asset serves two events.
    /// </summary>
    private static EventFullInfo PlainEvent() => new()
    {
        Id = 200,
        LevelSequence = 1,
        CharacterSpawnPositionFormationId = 102,
        CharacterController = [Character(210, outfitId: null, voiceFilterId: null)],
        CameraController = Camera(220),
        SetLocationController = new SetLocationControllerFullInfo { Id = 230, SetLocationId = 30 },
    };

    /// <summary>
    /// The nested parts are numbered on from the controller: 110 gives body animation 111, face and
    /// voice 112, face animation 113 and voice track 114. Callers must therefore leave at least
    /// four free ids after the one they pass. Outfit and voice filter may be null.
    /// </summary>
    private static CharacterControllerFullInfo Character(long id, long? outfitId, long? voiceFilterId) => new()
    {
        Id = id,
        CharacterId = 40,
        ControllerSequenceNumber = 1,
        OutfitId = outfitId,
        CharacterSpawnPositionId = 101,
        BodyAnimation = new CharacterControllerBodyAnimationFullInfo { Id = id + 1, BodyAnimationId = 42, ActivationCue = 1, EndCue = 2 },
        FaceVoice = new CharacterControllerFaceVoiceFullInfo
        {
            Id = id + 2,
            VoiceFilterId = voiceFilterId,
            VoiceSoundVolume = 60,
            FaceAnimation = new FaceAnimationFullInfo { Id = id + 3 },
            VoiceTrack = new VoiceTrackFullInfo { Id = id + 4 },
        },
    };

    /// <summary>
    /// The camera's own animation gets the id plus 2, so camera 120 has animation 122, a number
    /// that the level service test expects. The template id 121 is fixed and the same for both
    /// cameras.
    /// </summary>
    private static CameraControllerFullInfo Camera(long id) => new()
    {
        Id = id,
        CameraAnimationTemplateId = 121,
        StartFocusDistance = 1,
        EndFocusDistance = 2,
        CameraNoiseSettingsIndex = 3,
        TemplateSpeed = 4,
        FollowAll = true,
        LookAtIndex = 5,
        CameraAnimation = new CameraAnimationFullInfo { Id = id + 2 },
    };
}
