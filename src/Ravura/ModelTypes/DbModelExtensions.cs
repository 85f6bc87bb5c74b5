/*
 * Finds the DbModelType of a class in one fixed table, copies models through JSON text, and
 * compares entities by class and id. The GetModelType overload for a model hands its runtime class
 * to the one for a Type, so a variable of an interface type still yields the kind of the real
 * object. Both throw for a class that is not in the table, while the overload with only a type
 * argument returns the enum's default value. The id algorithms depend on the table too, as
 * LevelEntities derives key names from it.
 */
using System.Collections.Frozen;
using Models;
using Newtonsoft.Json;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;

namespace Extensions;

/// <summary>Tells of what kind a model is, copies models and compares them.</summary>
public static class DbModelExtensions
{
    /// <summary>
    /// Matches exact classes: a subclass is not found through its base, so SongInfo and
    /// SongFullInfo each need an entry. Several classes may share a kind, but a class entered twice
    /// would silently keep the later one. Each class in LevelEntities.TYPES must be here, because
    /// its key name comes from the kind, as CaptionFullInfo gives Caption and then "CaptionId";
    /// without an entry, building the reset algorithms would throw.
    /// </summary>
    private static readonly FrozenDictionary<Type, DbModelType> MODEL_TYPE = new Dictionary<Type, DbModelType>
    {
        [typeof(BodyAnimationCategory)] = DbModelType.AnimCategory,
        [typeof(BodyAnimationInfo)] = DbModelType.BodyAnimation,
        [typeof(BodyAnimationFullInfo)] = DbModelType.BodyAnimation,
        [typeof(CameraAnimationFullInfo)] = DbModelType.CameraAnimation,
        [typeof(CameraAnimationTemplate)] = DbModelType.CameraAnimationTemplate,
        [typeof(CharacterInfo)] = DbModelType.Character,
        [typeof(CharacterFullInfo)] = DbModelType.Character,
        [typeof(CharacterController)] = DbModelType.CharacterController,
        [typeof(CharacterSpawnPositionInfo)] = DbModelType.CharacterSpawnPosition,
        [typeof(Event)] = DbModelType.Event,
        [typeof(FaceAnimationFullInfo)] = DbModelType.FaceAnimation,
        [typeof(Gender)] = DbModelType.Gender,
        [typeof(Level)] = DbModelType.Level,
        [typeof(SetLocationFullInfo)] = DbModelType.SetLocation,
        [typeof(SongInfo)] = DbModelType.Song,
        [typeof(SongFullInfo)] = DbModelType.Song,
        [typeof(VfxInfo)] = DbModelType.Vfx,
        [typeof(VfxFullInfo)] = DbModelType.Vfx,
        [typeof(VfxController)] = DbModelType.VfxController,
        [typeof(VoiceFilterFullInfo)] = DbModelType.VoiceFilter,
        [typeof(VoiceTrackFullInfo)] = DbModelType.VoiceTrack,
        [typeof(UserSoundFullInfo)] = DbModelType.UserSound,
        [typeof(FavouriteMusicInfo)] = DbModelType.UserSound,
        [typeof(CharacterSpawnPositionFormation)] = DbModelType.SpawnFormation,
        [typeof(OutfitShortInfo)] = DbModelType.Outfit,
        [typeof(OutfitFullInfo)] = DbModelType.Outfit,
        [typeof(CameraFilterInfo)] = DbModelType.CameraFilter,
        [typeof(CameraFilterVariantInfo)] = DbModelType.CameraFilterVariant,
        [typeof(VideoClipFullInfo)] = DbModelType.VideoClip,
        [typeof(PhotoFullInfo)] = DbModelType.UserPhoto,
        [typeof(CaptionFullInfo)] = DbModelType.Caption,
        [typeof(UmaBundleFullInfo)] = DbModelType.UmaBundle,
        [typeof(SetLocationBundleInfo)] = DbModelType.SetLocationBundle,
        [typeof(CameraController)] = DbModelType.CameraController,
        [typeof(SetLocationController)] = DbModelType.SetLocationController,
        [typeof(MusicController)] = DbModelType.MusicController,
        [typeof(CharacterControllerFaceVoice)] = DbModelType.CharacterControllerFaceVoice,
        [typeof(CharacterControllerBodyAnimation)] = DbModelType.CharacterControllerBodyAnimation,
        [typeof(CameraFilterController)] = DbModelType.CameraFilterController,
        [typeof(ExternalTrackInfo)] = DbModelType.ExternalTrack,
        [typeof(SetLocationBackground)] = DbModelType.SetLocationBackground,
    }.ToFrozenDictionary();

    /// <summary>
    /// Lists kinds, not classes, so SongFullInfo counts by way of Song. MusicController has a kind
    /// of its own and is not audio.
    /// </summary>
    private static readonly DbModelType[] AUDIO_TYPES =
        [DbModelType.Song, DbModelType.VoiceTrack, DbModelType.UserSound, DbModelType.ExternalTrack];

    /// <summary>
    /// Throws for an unknown class, since the enum's default value would pass for a real kind and
    /// lead to wrong key names.
    /// </summary>
    public static DbModelType GetModelType(this Type type) =>
        MODEL_TYPE.TryGetValue(type, out var modelType)
            ? modelType
            : throw new ArgumentException($"There is no registered DbModelType for {type.Name}");

    /// <summary>The first kind of all for a class without one.</summary>
    public static DbModelType GetModelType<T>() => MODEL_TYPE.GetValueOrDefault(typeof(T));

    /// <summary>The kind of the model's own class; of T when there is no model.</summary>
    public static DbModelType GetModelType<T>(this T? model) => GetModelType(model?.GetType() ?? typeof(T));

    public static bool IsAudioType(this DbModelType modelType) => AUDIO_TYPES.Contains(modelType);

    public static string? GetVersion(this IMainFileContainable target)
    {
        ArgumentNullException.ThrowIfNull(target);
        // Asks the first file only. The result is null when Files is null or empty, or when that
        // file has no version.
        return target.Files?.FirstOrDefault()?.Version;
    }

    /// <summary>A deep copy with all that the JSON form of the model carries, so without file bytes held in memory.</summary>
    public static T Clone<T>(this T modelToClone) => JsonConvert.DeserializeObject<T>(JsonConvert.SerializeObject(modelToClone))!;

    /// <summary>Copies on a worker thread; the model must stay as it is until then.</summary>
    public static Task<T> CloneAsync<T>(this T modelToClone) => Task.Run(() => modelToClone.Clone());

    /// <summary>Whether both are the same entity; one that was never saved is the same only as itself.</summary>
    public static bool Compare<T>(this T? model, T? other) where T : IEntity
    {
        // Ids are compared only within one class, so a Level 5 and an Event 5 differ, and so do a
        // SongInfo and a SongFullInfo with the same id. Two nulls do not count as the same entity.
        if (model is null || other is null || model.GetType() != other.GetType()) return false;

        // Id 0 means none given yet, so two such models are told apart by reference. Ids 0 and 7
        // differ, while -3 and -3 match, so local negative ids count like those from the server.
        return model.Id == 0 && other.Id == 0 ? ReferenceEquals(model, other) : model.Id == other.Id;
    }
}
