using Ravura.Models.ClientServer.AssetStore;

namespace LocalServer.World;

/// <summary>The tables that several areas read, by name.</summary>
public static class WorldTable
{
    public const string PLACES = "places/set-locations";
    public const string BACKGROUNDS = "places/backgrounds";
    public const string BACKGROUND_RECIPES = "places/background-recipes";
    public const string PAINTER_WORDS = "places/painter-words";
    public const string WISH_WORDS = "places/wish-words";
    public const string MOVES = "moves/body-animations";
    public const string EFFECTS = "effects/effects";
    public const string FILTERS = "filters/camera-filters";
    public const string WARDROBE = "wardrobe/items";
    public const string SONGS = "sound/songs";
    public const string EMOTIONS = "sound/emotions";

    /// <summary>Where the things lie that can be bought and won, but for voice filters, which are in the start pack.</summary>
    public static readonly IReadOnlyDictionary<AssetStoreAssetType, string> OF_ASSETS = new Dictionary<AssetStoreAssetType, string>
    {
        [AssetStoreAssetType.Wardrobe] = WARDROBE,
        [AssetStoreAssetType.SetLocation] = PLACES,
        [AssetStoreAssetType.CameraFilter] = FILTERS,
        [AssetStoreAssetType.Vfx] = EFFECTS,
        [AssetStoreAssetType.BodyAnimation] = MOVES,
    };
}
