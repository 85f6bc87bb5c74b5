/*
 * Turns the class of a record, or the name of a kind, into the kind that its files go by, with the
 * sizes and the format of its thumbnails. Of starts from the class name, takes its kind from
 * ODD_NAMES or cuts off its ending, and hands the result to Named, which looks it up in KINDS. A
 * name that isn't listed there still gets a kind, but one without thumbnails. The static fields
 * build on each other from top to bottom, so their order counts.
 */
using Ravura.Models.Common;

namespace LocalServer.World;

/// <summary>
/// A kind of record as the addresses of its files name it, with the thumbnails that each record of the kind has. Several
/// record classes show one kind, such as "CharacterInfo" and "CharacterFullInfo".
/// </summary>
public record AssetKind(string Name, params Resolution[] Thumbnails)
{
    /// <summary>What moves is shown moving.</summary>
    public FileExtension ThumbnailExtension { get; private init; } = FileExtension.Png;

    /// <summary>
    /// Must stand above KINDS: static fields are set in the order of the text, and the entries
    /// there would get null instead of these sizes.
    /// </summary>
    private static readonly Resolution[] THREE_SIZES = [Resolution._128x128, Resolution._256x256, Resolution._512x512];

    private static readonly Dictionary<string, AssetKind> KINDS = new AssetKind[]
    {
        new("Character", THREE_SIZES), new("Outfit", THREE_SIZES), new("Wardrobe", THREE_SIZES), new("WardrobeCategory", THREE_SIZES),
        new("CharacterSpawnPositionFormation", THREE_SIZES), new("VoiceFilter", THREE_SIZES), new("CameraFilter", THREE_SIZES),
        new("CameraFilterVariant", THREE_SIZES), new("LootBox", THREE_SIZES), new("Song", THREE_SIZES),
        new("Vfx", THREE_SIZES) { ThumbnailExtension = FileExtension.Gif },
        new("BodyAnimation", THREE_SIZES) { ThumbnailExtension = FileExtension.Gif },
        new("CameraAnimationTemplate", THREE_SIZES) { ThumbnailExtension = FileExtension.Gif },
        new("SetLocation", [.. THREE_SIZES, Resolution._1600x900]), new("CharacterSpawnPosition", [.. THREE_SIZES, Resolution._1600x900]),
        new("Event", Resolution._128x128, Resolution._512x512),
        new("SetLocationBackground", Resolution._128x128) { ThumbnailExtension = FileExtension.Jpg },
        new("SetLocationBackgroundSettings", Resolution._128x128) { ThumbnailExtension = FileExtension.Jpg },
        new("Universe", Resolution._64x64, Resolution._128x128, Resolution._512x512),
        new("MovementType", Resolution._128x128), new("Emotion", Resolution._128x128),
        new("ThemeCollection", Resolution._512x512), new("SeasonReward", Resolution._512x512),
        new("MarketingScreenshot", Resolution._512x512), new("PromotedSong", Resolution._512x512),
        new("TransformationStyle", Resolution._256x256),
        new("InAppProductOffer", [.. THREE_SIZES, Resolution._1024x1024]),
        new("Crew", Resolution._256x256, Resolution._512x512), new("ExternalTrack", Resolution._128x128), new("Task", THREE_SIZES),
    }.ToDictionary(kind => kind.Name);

    /// <summary>
    /// Looked up with the whole class name, before an ending is cut: "CrewTopInfo" gives "Crew",
    /// where cutting alone would leave "CrewTop".
    /// </summary>
    private static readonly Dictionary<string, string> ODD_NAMES = new()
    {
        ["BakedView"] = "CharacterBakedView",
        ["CrewModel"] = "Crew",
        ["CrewTopInfo"] = "Crew",
        ["TrendingUserSound"] = "UserSound",
        ["PastSeasonAssetReward"] = "SeasonReward",
        ["CreatorBadgeReward"] = "SeasonReward",
        ["OnboardingReward"] = "SeasonReward",
        ["CrewReward"] = "SeasonReward",
        ["TemplateChallenge"] = "Template",
        ["TaskFullInfo"] = "Task",
    };

    /// <summary>
    /// Must stand below KINDS, which Named reads. KINDS has no "Video", so this kind comes without
    /// thumbnails.
    /// </summary>
    public static readonly AssetKind VIDEO = Named("Video");

    public static AssetKind Named(string name) => KINDS.GetValueOrDefault(name) ?? new AssetKind(name);

    public static AssetKind Of(Type record) => Named(ODD_NAMES.GetValueOrDefault(record.Name) ?? WithoutEnding(record.Name));

    /// <summary>
    /// The longer endings are tried first, as "CharacterFullInfo" ends with "Info" too and would
    /// become "CharacterFull". A name with none of these endings stays as it is.
    /// </summary>
    private static string WithoutEnding(string name) =>
        new[] { "FullInfo", "ShortInfo", "Info" }.FirstOrDefault(name.EndsWith) is { } ending ? name[..^ending.Length] : name;
}
