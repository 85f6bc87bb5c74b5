/*
 * Turns the editor's Level, with its events and their controllers, into a matching tree of
 * FullInfo objects by copying property after property. Map goes through the events, MapEvent goes
 * down into the controllers of each, and one small method for each kind of controller fills the
 * leaf. No state is kept between calls, and nothing is assigned back to the source. A property
 * that is not listed here does not reach the record, so a new one on the models must be added by
 * hand.
 */
using Extensions;
using Models;
using Ravura.Models.ClientServer.Level.Full;

namespace Common.ModelsMapping;

/// <summary>Makes the record that is saved on the server from the editor's level.</summary>
public class LevelToLevelFullInfoMapper
{
    /// <summary>
    /// The events keep the order in which the level holds them. A level without events gives an
    /// empty list, not null.
    /// </summary>
    public LevelFullInfo Map(Level level) => new()
    {
        Id = level.Id,
        RemixedFromLevelId = level.RemixedFromLevelId,
        Description = level.Description,
        SchoolTaskId = level.SchoolTaskId,
        LevelTypeId = level.LevelTypeId,
        ModifiedTime = level.ModifiedTime,
        Event = [.. level.Event.Select(MapEvent)],
    };

    /// <summary>
    /// The camera controller, the set location controller and the formation id are required. The
    /// exclamation mark checks nothing at run time: a missing formation id throws at Value, and a
    /// missing controller throws when its own method reads Id. Music, vfx and camera filter are
    /// optional and become null. Caption is null, not an empty list, when HasCaption is false, so
    /// readers of the record must expect that.
    /// </summary>
    private static EventFullInfo MapEvent(Event ev) => new()
    {
        Id = ev.Id,
        Length = ev.Length,
        Files = ev.Files,
        HasActualThumbnail = ev.HasActualThumbnail,
        LevelSequence = ev.LevelSequence,
        TargetCharacterSequenceNumber = ev.TargetCharacterSequenceNumber,
        CharacterSpawnPositionId = ev.CharacterSpawnPositionId,
        CharacterSpawnPositionFormationId = ev.CharacterSpawnPositionFormationId!.Value,
        TemplateId = ev.TemplateId,
        IsOwn = ev.IsOwn,
        CameraController = MapCamera(ev.GetCameraController()!),
        CharacterController = [.. ev.CharacterController.Select(MapCharacter)],
        SetLocationController = MapSetLocation(ev.GetSetLocationController()!),
        MusicController = ev.GetMusicController() is { } music ? MapMusic(music) : null,
        VfxController = ev.GetVfxController() is { } vfx ? MapVfx(vfx) : null,
        CameraFilterController = ev.GetCameraFilterController() is { } filter ? MapCameraFilter(filter) : null,
        Caption = ev.HasCaption() ? [.. ev.Caption] : null,
    };

    /// <summary>
    /// Needs both the body animation and the face and voice controller. If one is missing, the
    /// mapping of the whole level throws, as no method on the way up catches it.
    /// </summary>
    private static CharacterControllerFullInfo MapCharacter(CharacterController controller) => new()
    {
        Id = controller.Id,
        CharacterId = controller.CharacterId,
        OutfitId = controller.OutfitId,
        ControllerSequenceNumber = controller.ControllerSequenceNumber,
        CharacterSpawnPositionId = controller.CharacterSpawnPositionId,
        BodyAnimation = MapBodyAnimation(controller.GetBodyAnimationController()!),
        FaceVoice = MapFaceVoice(controller.GetCharacterControllerFaceVoiceController()!),
    };

    /// <summary>
    /// The cues are copied without conversion, so they keep the unit they have in the editor.
    /// </summary>
    private static CharacterControllerBodyAnimationFullInfo MapBodyAnimation(CharacterControllerBodyAnimation controller) => new()
    {
        Id = controller.Id,
        BodyAnimationId = controller.BodyAnimationId,
        ActivationCue = controller.ActivationCue,
        EndCue = controller.EndCue,
    };

    /// <summary>
    /// VoiceTrack and FaceAnimation are taken over whole, with no FullInfo type of their own.
    /// </summary>
    private static CharacterControllerFaceVoiceFullInfo MapFaceVoice(CharacterControllerFaceVoice controller) => new()
    {
        Id = controller.Id,
        VoiceSoundVolume = controller.VoiceSoundVolume,
        VoiceFilterId = controller.VoiceFilterId,
        VoiceTrack = controller.VoiceTrack,
        FaceAnimation = controller.FaceAnimation,
    };

    /// <summary>
    /// CameraAnimation is handed on as it is, so an event that was not recorded yet, and has none,
    /// still maps without an error.
    /// </summary>
    private static CameraControllerFullInfo MapCamera(CameraController controller) => new()
    {
        Id = controller.Id,
        CameraAnimationTemplateId = controller.CameraAnimationTemplateId,
        StartFocusDistance = controller.StartFocusDistance,
        EndFocusDistance = controller.EndFocusDistance,
        CameraNoiseSettingsIndex = controller.CameraNoiseSettingsIndex,
        TemplateSpeed = controller.TemplateSpeed,
        FollowAll = controller.FollowAll,
        LookAtIndex = controller.LookAtIndex,
        CameraAnimation = controller.CameraAnimation,
    };

    /// <summary>
    /// The background is reduced to its id, which is null when there is no background. Photo,
    /// VideoClip and PictureInPictureSettings go along whole.
    /// </summary>
    private static SetLocationControllerFullInfo MapSetLocation(SetLocationController controller) => new()
    {
        Id = controller.Id,
        SetLocationId = controller.SetLocationId,
        ActivationCue = controller.ActivationCue,
        EndCue = controller.EndCue,
        TimeOfDay = controller.TimeOfDay,
        TimelapseSpeed = controller.TimelapseSpeed,
        VideoActivationCue = controller.VideoActivationCue,
        VideoEndCue = controller.VideoEndCue,
        VideoSoundVolume = controller.VideoSoundVolume,
        PictureInPictureSettings = controller.PictureInPictureSettings,
        Photo = controller.Photo,
        VideoClip = controller.VideoClip,
        SetLocationBackgroundId = controller.SetLocationBackground?.Id,
    };

    /// <summary>
    /// SongId, UserSound and ExternalTrackId are copied side by side without choosing between them,
    /// so the record names the same sources as the controller.
    /// </summary>
    private static MusicControllerFullInfo MapMusic(MusicController controller) => new()
    {
        Id = controller.Id,
        ActivationCue = controller.ActivationCue,
        EndCue = controller.EndCue,
        LevelSoundVolume = controller.LevelSoundVolume,
        SongId = controller.SongId,
        UserSound = controller.UserSound,
        ExternalTrackId = controller.ExternalTrackId,
    };

    /// <summary>
    /// MapEvent comes here just when the event has a vfx controller, so the argument is not null.
    /// </summary>
    private static VfxControllerFullInfo MapVfx(VfxController controller) => new()
    {
        Id = controller.Id,
        VfxId = controller.VfxId,
        ActivationCue = controller.ActivationCue,
        EndCue = controller.EndCue,
    };

    /// <summary>The server finds the filter from its variant.</summary>
    private static CameraFilterControllerFullInfo MapCameraFilter(CameraFilterController controller) => new()
    {
        Id = controller.Id,
        CameraFilterVariantId = controller.CameraFilterVariantId,
        CameraFilterValue = controller.CameraFilterValue,
    };
}
