/*
 * Maps the class of an entity to the name and the possible files of its kind.
 * LocalFilesPathProvider looks for the first entry with the wanted file type and resolution and
 * builds the cache path from it; AssetUrlProvider takes only the name, for the download address,
 * and CachedFilesData notes the name in the index. Renaming a kind thus changes both its address
 * and its folder, so files cached under the old name are no longer found.
 */
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.CreatorScore;
using Ravura.Models.ClientServer.Crews;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.Common;
using Ravura.Models.VideoServer;
using Ravura.Services.Advertising;
using Entities = Ravura.Models.AsseManager;
using static Ravura.Models.Common.Resolution;

namespace Ravura.Files;

/// <summary>One file that an asset can have. Its extension is that of the file at hand.</summary>
internal sealed record FileSettings(string Name, FileType FileType, Resolution? Resolution = null)
{
    /// <summary>Each platform has a file of its own, in a folder of its own.</summary>
    public bool IsPlatformDependent { get; init; }

    /// <summary>Tells apart files that differ by their first tag only.</summary>
    public bool AddTagsToFileName { get; init; }
}

/// <summary>What a kind of asset is called in addresses and folders, and which files it has.</summary>
internal sealed record AssetSetting(string UnifiedAssetTypeName, FileSettings[] FileSettings);

/// <summary>The files of every kind of asset, by the exact class of its records.</summary>
internal static class Config
{
    /// <summary>
    /// The cache path gets a folder for the platform, and a request that names none counts as iOS:
    /// entity 7 of kind Vfx gives Vfx/7/iOS/AssetBundle plus the extension, below the folder of the
    /// environment. For Multiplatform that folder is left out.
    /// </summary>
    private static readonly FileSettings BUNDLE = new("AssetBundle", FileType.MainFile) { IsPlatformDependent = true };
    private static readonly FileSettings AUDIO = MainFile("Audio");
    private static readonly FileSettings VIDEO = MainFile("Video");
    /// <summary>
    /// Several kinds share this one array, so changing an element at run time would change them
    /// all; a spread such as [.. PICTURES, BUNDLE] makes a new array instead.
    /// </summary>
    private static readonly FileSettings[] PICTURES = Thumbnails(_128x128, _256x256, _512x512);
    private static readonly FileSettings[] PICTURES_AND_WIDE = Thumbnails(_128x128, _256x256, _512x512, _1600x900);

    /// <summary>
    /// Lookups go by exact class, so a subclass of a listed class is not found: GetPath throws
    /// NotSupportedException, GetUrl throws InvalidOperationException, and TrackFileData fails on
    /// the missing key. A class listed twice makes Add throw while the table is built, which leaves
    /// the whole of Config unusable. Static fields are set in the order of the text, so the file
    /// lists must stay above this table, or they would still be null here. Template has an empty
    /// list: GetUrl can still build an address, but GetPath throws whatever file is asked for.
    /// </summary>
    public static IReadOnlyDictionary<Type, AssetSetting> Settings { get; } = new Dictionary<Type, AssetSetting>
    {
        Kind("Character", PICTURES, typeof(Entities.Character), typeof(CharacterInfo), typeof(CharacterFullInfo)),
        Kind("Event", Thumbnails(_128x128, _512x512), typeof(Entities.Event), typeof(EventFullInfo)),
        Kind("SetLocation", PICTURES_AND_WIDE, typeof(Entities.SetLocation), typeof(SetLocationFullInfo)),
        Kind("Vfx", [.. PICTURES, BUNDLE], typeof(Entities.Vfx), typeof(VfxFullInfo), typeof(VfxInfo)),
        Kind("Song", [.. PICTURES, AUDIO], typeof(Entities.Song), typeof(Models.ClientServer.Assets.SongInfo), typeof(SongFullInfo)),
        Kind("VoiceTrack", [AUDIO], typeof(Entities.VoiceTrack), typeof(VoiceTrackFullInfo)),
        Kind("UserSound", [AUDIO], typeof(Entities.UserSound), typeof(UserSoundFullInfo), typeof(TrendingUserSound)),
        Kind("FaceAnimation", [MainFile("FaceAnimation")], typeof(Entities.FaceAnimation), typeof(FaceAnimationFullInfo)),
        Kind("UmaBundle", [BUNDLE], typeof(Entities.UmaBundle), typeof(UmaBundleFullInfo)),
        Kind("CharacterBakedView", [BUNDLE], typeof(Entities.CharacterBakedView), typeof(BakedView)),
        Kind("BodyAnimation", [.. PICTURES, BUNDLE], typeof(Entities.BodyAnimation), typeof(BodyAnimationInfo), typeof(BodyAnimationFullInfo)),
        Kind("CameraAnimationTemplate", PICTURES, typeof(Entities.CameraAnimationTemplate), typeof(CameraAnimationTemplate)),
        Kind("VoiceFilter", PICTURES, typeof(Entities.VoiceFilter), typeof(VoiceFilterFullInfo)),
        Kind("CameraAnimation", [MainFile("CameraAnimation")], typeof(Entities.CameraAnimation), typeof(CameraAnimationFullInfo)),
        Kind("CameraAnimationType", PICTURES, typeof(Entities.CameraAnimationType), typeof(CameraAnimationType)),
        Kind("Wardrobe", PICTURES, typeof(Entities.Wardrobe), typeof(WardrobeFullInfo), typeof(WardrobeShortInfo)),
        Kind("WardrobeCategory", PICTURES, typeof(Entities.WardrobeCategory), typeof(WardrobeCategory)),
        Kind("SetLocationBundle", [BUNDLE], typeof(Entities.SetLocationBundle), typeof(SetLocationBundleInfo)),
        Kind("CharacterSpawnPosition", PICTURES_AND_WIDE, typeof(Entities.CharacterSpawnPosition), typeof(CharacterSpawnPositionInfo)),
        Kind("WardrobeCategoryType", PICTURES, typeof(Entities.WardrobeCategoryType), typeof(WardrobeCategoryType)),
        Kind("CharacterSpawnPositionFormation", PICTURES,
            typeof(Entities.CharacterSpawnPositionFormation), typeof(CharacterSpawnPositionFormation)),
        Kind("CameraFilter", PICTURES, typeof(Entities.CameraFilter), typeof(CameraFilterInfo)),
        Kind("CameraFilterVariant", [.. PICTURES, BUNDLE], typeof(Entities.CameraFilterVariant), typeof(CameraFilterVariantInfo)),
        Kind("Outfit", PICTURES, typeof(Entities.Outfit), typeof(OutfitShortInfo), typeof(OutfitFullInfo)),
        Kind("VideoClip", [VIDEO], typeof(Entities.VideoClip), typeof(VideoClipFullInfo)),
        Kind("Photo", [MainFile("Image")], typeof(Entities.Photo), typeof(PhotoFullInfo)),
        Kind("MarketingScreenshot", Thumbnails(_512x512), typeof(MarketingScreenshot)),
        Kind("SeasonReward", Thumbnails(_512x512), typeof(PastSeasonAssetReward), typeof(SeasonReward), typeof(CreatorBadgeReward)),
        Kind("Template", [], typeof(Entities.Template), typeof(TemplateChallenge), typeof(TemplateInfo)),
        Kind("InAppProductOffer", Thumbnails(_128x128, _256x256, _512x512, _1024x1024), typeof(InAppProductOffer)),
        Kind("LootBox", PICTURES, typeof(LootBox)),
        Kind("PromotedSong", Thumbnails(_512x512), typeof(PromotedSong)),
        Kind("Crew", [MainFile("Crew"), .. Thumbnails(_256x256, _512x512)], typeof(CrewModel), typeof(CrewShortInfo), typeof(CrewTopInfo)),
        Kind("ChatMessage", [MainFile("Image")], typeof(ChatMessage)),
        Kind("MovementType", Thumbnails(_128x128), typeof(MovementType)),
        Kind("Emotion", Thumbnails(_128x128), typeof(Emotion)),
        Kind("ThemeCollection", Thumbnails(_512x512), typeof(ThemeCollectionInfo)),
        Kind("SetLocationBackground", [.. Thumbnails(_128x128), MainFile("SetLocationBackground")], typeof(SetLocationBackground)),
        Kind("SetLocationBackgroundSettings", [.. Thumbnails(_128x128), MainFile("SetLocationBackground")],
            typeof(SetLocationBackgroundSettings)),
        Kind("Universe", Thumbnails(_64x64, _128x128, _512x512), typeof(Universe)),
        Kind("Watermark", [MainFile("Watermark") with { AddTagsToFileName = true }], typeof(Watermark)),
        Kind("TransformationStyle", Thumbnails(_256x256), typeof(TransformationStyle)),
    };

    /// <summary>
    /// The classes of one kind get the same AssetSetting instance, so a full record and a short one
    /// with equal ids lead to the same cached file.
    /// </summary>
    private static (AssetSetting Setting, Type[] Classes) Kind(string name, FileSettings[] files, params Type[] classes) =>
        (new AssetSetting(name, files), classes);

    /// <summary>
    /// Being an extension method named Add, it lets the initializer above take whole kinds as its
    /// elements; each Kind entry becomes a call to it.
    /// </summary>
    private static void Add(this Dictionary<Type, AssetSetting> settings, (AssetSetting Setting, Type[] Classes) kind)
    {
        foreach (var record in kind.Classes) settings.Add(record, kind.Setting);
    }

    /// <summary>
    /// Leaves the resolution null, and GetPath compares that too, so a request for a main file must
    /// carry no resolution. Since the search stops at the first match, a second main file in one
    /// kind would never be reached.
    /// </summary>
    private static FileSettings MainFile(string name) => new(name, FileType.MainFile);

    /// <summary>
    /// The cached name keeps the underscore of the enum member while the address drops it: _128x128
    /// gives Thumbnail_128x128 on disk and 128x128 in the address.
    /// </summary>
    private static FileSettings[] Thumbnails(params Resolution[] resolutions) =>
        [.. resolutions.Select(resolution => new FileSettings($"Thumbnail{resolution}", FileType.Thumbnail, resolution))];
}
