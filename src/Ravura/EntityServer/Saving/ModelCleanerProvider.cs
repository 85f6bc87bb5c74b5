/*
 * Decides, by entity type, which cleaner prepares an entity before it is sent. The cleaners are
 * built once, when the class is first used, and shared by all callers. A type with an entry gets a
 * GenericCleaner holding the part types that may be created along with it; other types fall back
 * to a cleaner that only clones.
 */
using Ravura.Models.AsseManager;
using Ravura.Models.Common;

namespace Ravura.AssetManagerServer;

/// <summary>Knows which parts of an entity the server makes together with it.</summary>
internal static class ModelCleanerProvider
{
    /// <summary>
    /// Must stay above CLEANERS: static fields are initialised in textual order, and the table
    /// reads this array while it is built.
    /// </summary>
    private static readonly Type[] EVENT_PARTS =
    [
        typeof(CameraAnimation), typeof(CameraController), typeof(CharacterController), typeof(CharacterControllerBodyAnimation),
        typeof(CharacterControllerFaceVoice), typeof(CharacterControllerUmaRecipe), typeof(FaceAnimation), typeof(MusicController),
        typeof(SetLocationController), typeof(VfxController), typeof(VoiceTrack), typeof(VideoClip), typeof(Photo),
        typeof(CameraFilterController), typeof(Caption),
    ];

    private static readonly SendModelCleaner DEFAULT = new DefaultCleaner();

    private static readonly Dictionary<Type, SendModelCleaner> CLEANERS = new()
    {
        [typeof(Level)] = new GenericCleaner<Level>([typeof(Event), .. EVENT_PARTS]),
        [typeof(Event)] = new GenericCleaner<Event>(EVENT_PARTS),
        [typeof(Character)] = new GenericCleaner<Character>(typeof(CharacterAndUmaRecipe), typeof(UmaRecipe), typeof(UmaRecipeAndWardrobe)),
        [typeof(SetLocationBundle)] = new GenericCleaner<SetLocationBundle>(),
        [typeof(SetLocation)] = new GenericCleaner<SetLocation>(
            typeof(VfxPositionGroup), typeof(VfxPositionGroupAndVfxSpawnPosition), typeof(SetLocationAndCharacterSpawnPosition)),
        [typeof(Wardrobe)] = new GenericCleaner<Wardrobe>(
            typeof(UmaBundle), typeof(UmaAsset), typeof(UmaAssetFile), typeof(UmaBundleAllDependency), typeof(UmaBundleDirectDependency),
            typeof(UmaAssetFileAndEngineAssetType), typeof(WardrobeAndWardrobeSubCategory), typeof(WardrobeGenderGroup), typeof(Wardrobe)),
    };

    /// <summary>
    /// The lookup takes the compile-time T and tries no base types, so a Level passed as an IEntity
    /// gets DEFAULT.
    /// </summary>
    public static SendModelCleaner GetCleaner<T>() where T : IEntity => CLEANERS.GetValueOrDefault(typeof(T), DEFAULT);
}
