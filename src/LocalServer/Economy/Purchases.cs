/*
 * Keeps one row for each person, type and asset in the purchases table, and answers what somebody
 * owns. Grant writes only the asset it is given; the readers widen clothes to those made alike
 * when they look. A change to that widening therefore also alters what earlier rows are worth.
 */
using LocalServer.Catalogue;
using LocalServer.Storage;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.StartPack;

namespace LocalServer.Economy;

/// <summary>Which assets somebody has bought or won. Clothes are theirs for characters of every gender.</summary>
public class Purchases(WardrobeItems clothes, Session session, TimeProvider clock)
{
    public PurchasedAssetsData Get(long person)
    {
        // One query serves the six lists below; a type without rows gives an empty list, since a
        // lookup has no missing keys.
        var owned = session.Rows($"select type, asset from purchases where person = {person}",
            row => (Type: (AssetStoreAssetType)row.GetInt32(0), Id: row.GetInt64(1)))
            .ToLookup(asset => asset.Type, asset => asset.Id);
        return new PurchasedAssetsData
        {
            Wardrobes = [.. owned[AssetStoreAssetType.Wardrobe].SelectMany(clothes.AllMadeAlike).Distinct()],
            SetLocations = [.. owned[AssetStoreAssetType.SetLocation]],
            CameraFilters = [.. owned[AssetStoreAssetType.CameraFilter]],
            Vfxs = [.. owned[AssetStoreAssetType.Vfx]],
            VoiceFilters = [.. owned[AssetStoreAssetType.VoiceFilter]],
            BodyAnimations = [.. owned[AssetStoreAssetType.BodyAnimation]],
        };
    }

    /// <summary>In the order in which they were got.</summary>
    public List<long> IdsOf(long person, AssetStoreAssetType type) =>
    [
        .. session.Values<long>($"select asset from purchases where person = {person} and type = {type} order by at, asset")
            .SelectMany(asset => AllAlike(type, asset)).Distinct(),
    ];

    public bool Owns(long person, AssetStoreAssetType type, long asset) => session.Value<bool>(
        $"""
        select exists (select 1 from purchases
            where person = {person} and type = {type} and asset in (select value from json_each({AllAlike(type, asset)})))
        """);

    /// <summary>
    /// A repeated grant is ignored, so the first time stays and IdsOf keeps its order.
    /// </summary>
    public void Grant(long person, AssetStoreAssetType type, long asset) =>
        session.Run($"insert or ignore into purchases values ({person}, {type}, {asset}, {clock.GetUtcNow()})");

    /// <summary>
    /// For clothes the result must contain the asset itself, because Owns looks for nothing else.
    /// </summary>
    private IEnumerable<long> AllAlike(AssetStoreAssetType type, long asset) =>
        type == AssetStoreAssetType.Wardrobe ? clothes.AllMadeAlike(asset) : [asset];
}
