/*
 * Builds the editor's level from the server's answer, in which events name their assets by id and
 * the assets lie in separate lists beside them. Map goes through the events, MapEvent through the
 * controllers of each, and the controller methods replace ids by the objects that Find gets from
 * those lists. An asset missing from its list stops the whole mapping with an exception, except
 * for a character, which stays null, and an outfit when no outfits came. Captions, photos, clips
 * and recorded animations come inside the event itself and are handed on without a lookup.
 */
using Extensions;
using Models;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.Common;

namespace Common.ModelsMapping;

/// <summary>Makes the editor's level from the server's, and links every controller to the asset that it uses.</summary>
public class LevelFullDataToLevelMapper
{
    /// <summary>
    /// Events keep the order in which the server sent them. One event that cannot be mapped makes
    /// the whole call throw.
    /// </summary>
    public Level Map(LevelFullData data) => new()
    {
        Id = data.Level.Id,
        Description = data.Level.Description,
        SchoolTaskId = data.Level.SchoolTaskId,
        RemixedFromLevelId = data.Level.RemixedFromLevelId,
        LevelTypeId = data.Level.LevelTypeId,
        ModifiedTime = data.Level.ModifiedTime,
        Event = data.Level.Event.ConvertAll(ev => MapEvent(ev, data)),
    };

    /// <summary>Whoever made the sound has left: there is no music any more, but the server still knows where it was.</summary>
    public static bool HasLostSound(EventFullInfo source) =>
        source.MusicController is { SongId: null, UserSound: null, ExternalTrackId: null };

    /// <summary>
    /// Camera and place are required and mapped unconditionally. Effect, music and camera filter
    /// are set only when the source has them, so an event without them is left without such a
    /// controller.
    /// </summary>
    private static Event MapEvent(EventFullInfo source, LevelFullData data)
    {
        var ev = new Event
        {
            Id = source.Id,
            LevelSequence = source.LevelSequence,
            Length = source.Length,
            TargetCharacterSequenceNumber = source.TargetCharacterSequenceNumber,
            CharacterSpawnPositionId = source.CharacterSpawnPositionId,
            CharacterSpawnPositionFormationId = source.CharacterSpawnPositionFormationId,
            TemplateId = source.TemplateId,
            IsOwn = source.IsOwn,
            HasActualThumbnail = source.HasActualThumbnail,
            Files = source.Files,
            CharacterController = source.CharacterController.ConvertAll(controller => MapCharacter(controller, data)),
        };
        ev.SetCaptions(source.Caption);
        ev.SetCameraController(MapCamera(source.CameraController));
        ev.SetSetLocationController(MapSetLocation(source.SetLocationController, data));
        if (source.VfxController is { } vfx) ev.SetVfxController(MapVfx(vfx, data));
        // A music controller that names no sound would map to one with nothing to play, so the
        // event gets none. To tell lost sound from no sound, callers have to ask HasLostSound
        // about the source.
        if (source.MusicController is { } music && !HasLostSound(source)) ev.SetMusicController(MapMusic(music, data));
        if (source.CameraFilterController is { } filter) ev.SetCameraFilterController(MapCameraFilter(filter, data));
        return ev;
    }

    /// <summary>
    /// The source must have a spawn position for the character, since a null one throws here.
    /// </summary>
    private static CharacterController MapCharacter(CharacterControllerFullInfo source, LevelFullData data)
    {
        var controller = new CharacterController
        {
            Id = source.Id,
            ControllerSequenceNumber = source.ControllerSequenceNumber,
            CharacterId = source.CharacterId,
            CharacterSpawnPositionId = source.CharacterSpawnPositionId!.Value,
            // A character can be gone from the server while videos with it live on.
            Character = data.Characters?.Find(character => character.Id == source.CharacterId),
            OutfitId = source.OutfitId,
        };
        // The outfit's id is kept in any case. If OutfitId is 12 and no list came, the outfit
        // stays unset; if a list came without 12, Find throws.
        if (source.OutfitId is { } outfitId && data.Outfits is { } outfits) controller.Outfit = Find(outfits, outfitId);
        controller.SetBodyAnimationController(MapBodyAnimation(source.BodyAnimation, data));
        controller.SetFaceVoiceController(MapFaceVoice(source.FaceVoice, data));
        return controller;
    }

    /// <summary>
    /// The character's body animation must be in the list. Its full form is cut down to the short
    /// one that the editor's controller takes.
    /// </summary>
    private static CharacterControllerBodyAnimation MapBodyAnimation(
        CharacterControllerBodyAnimationFullInfo source, LevelFullData data)
    {
        var controller = new CharacterControllerBodyAnimation
        {
            Id = source.Id,
            ActivationCue = source.ActivationCue,
            EndCue = source.EndCue,
        };
        controller.SetBodyAnimation(ToShortForm(Find(data.BodyAnimations, source.BodyAnimationId)));
        return controller;
    }

    /// <summary>
    /// Filter, face and voice are each optional. Only the filter is looked up by id; the face
    /// animation and the voice track come whole with the source and are shared with it.
    /// </summary>
    private static CharacterControllerFaceVoice MapFaceVoice(CharacterControllerFaceVoiceFullInfo source, LevelFullData data)
    {
        var controller = new CharacterControllerFaceVoice { Id = source.Id, VoiceSoundVolume = source.VoiceSoundVolume };
        if (source.VoiceFilterId is { } filterId) controller.SetVoiceFilter(Find(data.VoiceFilters, filterId));
        if (source.FaceAnimation is { } face) controller.SetFaceAnimation(face);
        if (source.VoiceTrack is { } voice) controller.SetVoiceTrack(voice);
        return controller;
    }

    /// <summary>
    /// Needs no lists, because the camera animation comes inside the controller, and the template
    /// is kept as an id only.
    /// </summary>
    private static CameraController MapCamera(CameraControllerFullInfo source)
    {
        var controller = new CameraController
        {
            Id = source.Id,
            CameraAnimationTemplateId = source.CameraAnimationTemplateId,
            StartFocusDistance = source.StartFocusDistance,
            EndFocusDistance = source.EndFocusDistance,
            CameraNoiseSettingsIndex = source.CameraNoiseSettingsIndex,
            TemplateSpeed = source.TemplateSpeed,
            FollowAll = source.FollowAll,
            LookAtIndex = source.LookAtIndex,
        };
        controller.SetAnimation(source.CameraAnimation);
        return controller;
    }

    /// <summary>
    /// The place must be in the list. The photo's id is read from the photo itself, so the two
    /// agree and both are null without one.
    /// </summary>
    private static SetLocationController MapSetLocation(SetLocationControllerFullInfo source, LevelFullData data)
    {
        var controller = new SetLocationController
        {
            Id = source.Id,
            ActivationCue = source.ActivationCue,
            EndCue = source.EndCue,
            TimeOfDay = source.TimeOfDay,
            TimelapseSpeed = source.TimelapseSpeed,
            SetLocationId = source.SetLocationId,
            SetLocation = Find(data.SetLocations, source.SetLocationId),
            PictureInPictureSettings = source.PictureInPictureSettings,
            PhotoId = source.Photo?.Id,
            Photo = source.Photo,
        };
        // Cues and volume of the video are taken over only together with a clip. Without one they
        // keep the defaults of the new controller, whatever the source says.
        if (source.VideoClip is { } clip)
        {
            controller.VideoClipId = clip.Id;
            controller.VideoClip = clip;
            controller.VideoActivationCue = source.VideoActivationCue;
            controller.VideoEndCue = source.VideoEndCue;
            controller.VideoSoundVolume = source.VideoSoundVolume;
        }

        // The list of backgrounds is consulted only when an id is given, so a level without
        // backgrounds may come without the list.
        if (source.SetLocationBackgroundId is { } backgroundId)
        {
            controller.SetLocationBackgroundId = backgroundId;
            controller.SetLocationBackground = Find(data.SetLocationBackgrounds, backgroundId);
        }

        return controller;
    }

    /// <summary>
    /// Called only for events that have an effect, whose asset must then be in the list.
    /// </summary>
    private static VfxController MapVfx(VfxControllerFullInfo source, LevelFullData data) => new()
    {
        Id = source.Id,
        ActivationCue = source.ActivationCue,
        EndCue = source.EndCue,
        VfxId = source.VfxId,
        Vfx = ToShortForm(Find(data.Vfx, source.VfxId)),
    };

    /// <summary>
    /// MapEvent has already ruled out a controller without sound, so at least one of the three
    /// sources below is present. With SongId 7 alone, song 7 is looked up and the other two steps
    /// are skipped. The user's sound comes whole, while songs and external tracks are found by id.
    /// </summary>
    private static MusicController MapMusic(MusicControllerFullInfo source, LevelFullData data)
    {
        var controller = new MusicController
        {
            Id = source.Id,
            ActivationCue = source.ActivationCue,
            EndCue = source.EndCue,
            LevelSoundVolume = source.LevelSoundVolume,
        };
        if (source.SongId is { } songId) controller.SetSong(ToShortForm(Find(data.Songs, songId)));
        if (source.UserSound is { } userSound) controller.SetUserSound(userSound);
        if (source.ExternalTrackId is { } trackId) controller.SetExternalTrack(ToTrack(FindTrack(data.ExternalSongs, trackId)));
        return controller;
    }

    /// <summary>
    /// The lookup goes by the filter's id, not the variant's: the variant is handed over as an id
    /// beside the filter that was found.
    /// </summary>
    private static CameraFilterController MapCameraFilter(CameraFilterControllerFullInfo source, LevelFullData data)
    {
        var controller = new CameraFilterController { Id = source.Id, CameraFilterValue = source.CameraFilterValue };
        controller.SetCameraFilterVariant(Find(data.CameraFilters, source.CameraFilterId), source.CameraFilterVariantId);
        return controller;
    }

    /// <summary>
    /// Makes a new object, but its files and other nested objects are those of the source, so a
    /// change inside them shows in both. A property left out here is missing in the editor.
    /// </summary>
    private static BodyAnimationInfo ToShortForm(BodyAnimationFullInfo source) => new()
    {
        Id = source.Id,
        Name = source.Name,
        Files = source.Files,
        BodyAnimationCategoryId = source.BodyAnimationCategoryId,
        AssetOffer = source.AssetOffer,
        Locomotion = source.Locomotion,
        Looping = source.Looping,
        HasFaceAnimation = source.HasFaceAnimation,
        MovementTypeId = source.MovementTypeId,
        BodyAnimationAndVfx = source.BodyAnimationAndVfx,
    };

    /// <summary>
    /// Nested objects are shared with the source here too.
    /// </summary>
    private static VfxInfo ToShortForm(VfxFullInfo source) => new()
    {
        Id = source.Id,
        Name = source.Name,
        Looping = source.Looping,
        VfxCategoryId = source.VfxCategoryId,
        Files = source.Files,
        AssetOffer = source.AssetOffer,
        AnchorPoint = source.AnchorPoint,
        FollowRotation = source.FollowRotation,
        Adjustments = source.Adjustments,
        BodyAnimationAndVfx = source.BodyAnimationAndVfx,
    };

    /// <summary>
    /// The source has the artist as two plain fields, from which an artist object is built.
    /// </summary>
    private static SongInfo ToShortForm(SongFullInfo source) => new()
    {
        Id = source.Id,
        Name = source.Name,
        Files = source.Files,
        GenreId = source.GenreId,
        Duration = source.Duration,
        Artist = new ArtistInfo { Id = source.ArtistId, Name = source.ArtistName },
    };

    /// <summary>
    /// The id is the external track's own, the same one that FindTrack searches by. The duration is
    /// not copied but worked out from the source's by GetClipLength.
    /// </summary>
    private static ExternalTrackInfo ToTrack(ExternalSongInfo source) => new()
    {
        Id = source.ExternalTrackId,
        Title = source.SongName,
        ArtistName = source.ArtistName,
        Duration = ExternalTrackInfo.GetClipLength(source.Duration),
    };

    private static T Find<T>(List<T>? assets, long id) where T : IEntity => Find(assets, id, asset => asset.Id);

    /// <summary>
    /// External songs are matched by their track id, so they need a getter of their own instead of
    /// the overload for entities.
    /// </summary>
    private static ExternalSongInfo FindTrack(List<ExternalSongInfo>? tracks, long id) => Find(tracks, id, track => track.ExternalTrackId);

    /// <summary>
    /// The common end of all strict lookups. A missing list and a missing entry throw different
    /// exceptions, and both messages name the type and the id.
    /// </summary>
    private static T Find<T>(List<T>? assets, long id, Func<T, long> getId)
    {
        if (assets is null) throw new ArgumentException($"The level names the {typeof(T).Name} {id}, but came without any.");

        // The index tells a missing entry from a found one for any T, even where a default value
        // could pass for a result. Among the ids 3, 5 and 8, looking for 5 gives index 1, while 9
        // gives -1 and throws.
        var index = assets.FindIndex(asset => getId(asset) == id);
        return index < 0 ? throw new InvalidOperationException($"The level came without its {typeof(T).Name} {id}.") : assets[index];
    }
}
