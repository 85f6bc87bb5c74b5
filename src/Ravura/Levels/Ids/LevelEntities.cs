using Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;

namespace Extensions;

/// <summary>The classes whose records belong to one level, unlike the assets of the catalogue that it uses.</summary>
internal static class LevelEntities
{
    public static readonly Type[] TYPES =
    [
        typeof(Event),
        typeof(Level),
        typeof(FaceAnimationFullInfo),
        typeof(VoiceTrackFullInfo),
        typeof(CameraAnimationFullInfo),
        typeof(CharacterControllerFaceVoice),
        typeof(CharacterController),
        typeof(CameraController),
        typeof(VfxController),
        typeof(SetLocationController),
        typeof(MusicController),
        typeof(CharacterControllerBodyAnimation),
        typeof(CameraFilterController),
        typeof(VideoClipFullInfo),
        typeof(PhotoFullInfo),
        typeof(CaptionFullInfo),
    ];

    /// <summary>The name of the property by which others point at records of a class.</summary>
    public static string GetForeignKeyName(Type type) =>
        type.GetModelType() is var modelType && modelType == DbModelType.UserPhoto ? "PhotoId" : $"{modelType}Id";
}
