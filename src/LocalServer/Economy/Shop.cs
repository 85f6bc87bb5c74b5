using LocalServer.Web;
using LocalServer.World;
using Ravura;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.Common;

namespace LocalServer.Economy;

/// <summary>Sells what the sample world puts a price on.</summary>
public class Shop(WorldTables tables, Purchases purchases, Ledger ledger, ProgressBook progress, Caller caller)
{
    public record Offer(AssetStoreAssetType Type, long AssetId, AssetOfferInfo Terms);

    /// <summary>What can be bought, and what a level of the season opens.</summary>
    private sealed class Ware : IEntity
    {
        public long Id { get; set; }
        public long? SeasonLevel { get; set; }
        public AssetOfferInfo? AssetOffer { get; set; }

        /// <summary>An offer without a price only names what a level opens.</summary>
        public bool IsForSale => AssetOffer.HasPrice;
    }

    public IEnumerable<Offer> Offers =>
        from table in WorldTable.OF_ASSETS
        from ware in tables.All<Ware>(table.Value)
        where ware.IsForSale
        select new Offer(table.Key, ware.Id, ware.AssetOffer!);

    public Offer? FindOffer(long id) => Offers.FirstOrDefault(offer => offer.Terms.Id == id);

    /// <summary>Buys once: what somebody owns costs them nothing more.</summary>
    public void Buy(Offer offer)
    {
        if (purchases.Owns(caller.Id, offer.Type, offer.AssetId)) return;

        ledger.Book(caller.Id, $"bought {offer.Type} {offer.AssetId}", -offer.Terms.Price);
        purchases.Grant(caller.Id, offer.Type, offer.AssetId);
    }

    /// <summary>Buys those of the clothes that the caller doesn't own yet; all or none.</summary>
    public void BuyClothes(IEnumerable<long> ids)
    {
        foreach (var id in ids.Distinct())
        {
            var ware = tables.Get<Ware>(WorldTable.WARDROBE, id);
            if (ware.IsForSale) Buy(new Offer(AssetStoreAssetType.Wardrobe, id, ware.AssetOffer!));
            else if (ware.SeasonLevel is not null) TakeFromLevel(ware);
        }
    }

    /// <summary>Makes clothes theirs that somebody of the sample world wears; those that cost nothing are everybody's.</summary>
    public void GiveClothes(long person, IEnumerable<long> ids)
    {
        foreach (var id in ids.Where(id => tables.Find<Ware>(WorldTable.WARDROBE, id) is { IsForSale: true } or { SeasonLevel: not null }))
            purchases.Grant(person, AssetStoreAssetType.Wardrobe, id);
    }

    /// <summary>Each season begins at the first level again. What somebody has worn stays theirs.</summary>
    private void TakeFromLevel(Ware ware)
    {
        if (purchases.Owns(caller.Id, AssetStoreAssetType.Wardrobe, ware.Id)) return;
        if (ware.SeasonLevel > progress.LevelsAround(progress.Of(caller.Id).Xp).CurrentLevel.Level)
            throw Refusal.NotAllowed($"You get this at level {ware.SeasonLevel}.");

        purchases.Grant(caller.Id, AssetStoreAssetType.Wardrobe, ware.Id);
    }
}
