/*
 * Sells things to the caller and turns the result, or a refusal for lack of money, into an answer
 * for the client. Asset and level purchases run through Try, which catches the ledger's Refusal
 * and otherwise describes the purchase; the premium pass and the coin exchange answer with an
 * Outcome instead. The ledger books a reason once per person, so the text of each reason decides
 * what can be bought again. Money is booked before anything is handed over, so a refused booking
 * leaves the caller's things and progress as they were.
 */
using LocalServer.Web;
using LocalServer.World;
using Ravura;
using Ravura.ClientServer.InAppPurchases;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.Common;

namespace LocalServer.Economy;

/// <summary>What is bought with a tap: single things, bundles at a lower price, levels of the season, the premium pass and coins.</summary>
public class Deals(WorldTables tables, WorldFiles files, Shop shop, Purchases purchases, Ledger ledger, ProgressBook progress,
    Seasons seasons, Caller caller, TimeProvider clock)
{
    private const string BUNDLES = "economy/deals";
    private const string EXCHANGES = "economy/coin-offers";

    /// <summary>
    /// The error fields stay null on success.
    /// </summary>
    public record Outcome(bool Ok, string? ErrorCode = null, string? ErrorMessage = null)
    {
        public string? ErrorDescription => ErrorMessage;
    }

    /// <summary>A bundle is off when one of its things has left the shop.</summary>
    private IEnumerable<Bundle> Bundles =>
        tables.All<Bundle>(BUNDLES).Where(bundle => bundle.OfferIds.TrueForAll(id => shop.FindOffer(id) is not null));

    public List<Deal> GetBundles() => [.. Bundles.Select(Describe)];

    /// <summary>
    /// Bundles and single offers share one range of ids here, and a bundle wins if both have the
    /// same one. A bundle that is off falls through to the shop's offers.
    /// </summary>
    public AssetPurchaseResult Buy(long offerId)
    {
        if (Bundles.FirstOrDefault(bundle => bundle.Id == offerId) is { } bundle) return Buy(bundle);
        if (shop.FindOffer(offerId) is not { } offer) return NotForSale();

        return Try(() => shop.Buy(offer), offerId, [offer]);
    }

    /// <summary>Lifts the caller to a level of the season; each level in between has the same price.</summary>
    /// <param name="shownPrice">What the caller has agreed to. It may have risen since, when a season has begun.</param>
    public AssetPurchaseResult BuySeasonLevel(int target, int? shownPrice)
    {
        var mine = progress.Of(caller.Id);
        var season = seasons.Current;
        var current = progress.LevelsAround(mine.Xp).CurrentLevel.Level;
        // The target has to be a level of the current season and above the caller's own, which
        // also keeps the price below from being zero or negative through the difference.
        if (season.Levels.Find(level => level.Level == target) is not { } level || target <= current) return NotForSale();

        // From level 3 to 6 at 20 gems a level this is 20 * 3 = 60.
        var price = season.LevelHardCurrencyPrice * (target - current);
        // A missing shownPrice makes the comparison false, so the purchase goes on at the current
        // price. A price that has fallen is accepted too.
        if (price > shownPrice) return NotForSale();

        return Try(() =>
        {
            ledger.Book(caller.Id, $"season {seasons.Number} level {target}", new Money(Gems: -price));
            // Sets the XP to the threshold of the level instead of adding to it, so XP gathered
            // beyond the old level is absorbed. This runs after the booking, which throws if the
            // gems don't suffice.
            progress.Change(caller.Id, changed => changed.Xp = level.XpRequired);
        }, offerId: 0, []);
    }

    public Outcome BuyPremiumPass()
    {
        if (progress.Of(caller.Id).IsPremium) return new Outcome(false, "AlreadyPremium", "You have the premium pass already.");
        try
        {
            // The minus binds before ??, so a season without a price books 0 gems. The season's
            // number in the reason allows one pass to be booked per season.
            ledger.Book(caller.Id, $"premium pass {seasons.Number}", new Money(Gems: -seasons.Current.PremiumPrice ?? 0));
        }
        catch (Refusal refusal)
        {
            return new Outcome(false, refusal.ErrorCode, refusal.Message);
        }
        progress.Change(caller.Id, mine => mine.IsPremium = true);
        return new Outcome(true);
    }

    public object GetCoinOffers() => new { CurrencyExchange = tables.All<CoinOffer>(EXCHANGES) };

    public Outcome ExchangeGems(long offerId)
    {
        if (tables.Find<CoinOffer>(EXCHANGES, offerId) is not { } offer)
            return new Outcome(false, "OfferNotFound", "This offer isn't there any more.");
        try
        {
            // A new Guid makes every reason different, so the same offer can be exchanged again
            // and again. Coins come in as a positive amount and gems go out as a negative one, in
            // one booking.
            ledger.Book(caller.Id, $"exchange {Guid.NewGuid()}", new Money(offer.SoftCurrencyGiven, -offer.HardCurrencyRequired));
            return new Outcome(true);
        }
        catch (Refusal refusal)
        {
            return new Outcome(false, refusal.ErrorCode, refusal.Message);
        }
    }

    private static AssetPurchaseResult NotForSale() =>
        new() { ErrorCode = AssetPurchaseErrorCode.AssetNotAvailableForPurchase, ErrorMessage = "This isn't for sale." };

    /// <summary>
    /// The price is worked out before anything is granted, since it depends on what the caller
    /// owns. The reason holds just the bundle's id, so a second purchase finds it booked, grants
    /// nothing and still answers Ok.
    /// </summary>
    private AssetPurchaseResult Buy(Bundle bundle)
    {
        var price = PriceOf(bundle);
        return Try(() =>
        {
            if (ledger.Book(caller.Id, $"deal {bundle.Id}", -price))
                foreach (var offer in OffersOf(bundle)) purchases.Grant(caller.Id, offer.Type, offer.AssetId);
        }, bundle.Id, OffersOf(bundle));
    }

    /// <summary>
    /// Runs the purchase and reports it. A Refusal of whatever code becomes NotEnoughCurrency with
    /// its own message; other exceptions pass through. Every row carries the offerId given, so the
    /// things of a bundle are listed under the bundle's id, and a season level has no rows at all.
    /// </summary>
    private AssetPurchaseResult Try(Action buy, long offerId, IReadOnlyCollection<Shop.Offer> bought)
    {
        try
        {
            buy();
        }
        catch (Refusal refusal)
        {
            return new AssetPurchaseResult { ErrorCode = AssetPurchaseErrorCode.NotEnoughCurrency, ErrorMessage = refusal.Message };
        }
        return new AssetPurchaseResult
        {
            Ok = true,
            Purchase = new AssetPurchase
            {
                GroupId = caller.Id,
                CreatedTime = clock.GetUtcNow().UtcDateTime,
                TransactionType = AssetStoreTransactionType.DirectPurchase,
                Rows =
                [
                    .. bought.Select(offer => new AssetPurchaseRow
                    {
                        AssetOfferId = offerId,
                        AssetId = offer.AssetId,
                        AssetType = offer.Type,
                        SoftCurrencyAmount = offer.Terms.Price.Coins,
                        HardCurrencyAmount = offer.Terms.Price.Gems,
                    }),
                ],
            },
        };
    }

    /// <summary>
    /// The null-forgiving mark relies on the bundle coming from Bundles, which leaves out those
    /// with an offer that can't be found.
    /// </summary>
    private Shop.Offer[] OffersOf(Bundle bundle) => [.. bundle.OfferIds.Select(id => shop.FindOffer(id)!)];

    /// <summary>What the caller doesn't own yet, less the discount.</summary>
    private Money PriceOf(Bundle bundle)
    {
        var missing = OffersOf(bundle).Where(offer => !purchases.Owns(caller.Id, offer.Type, offer.AssetId));
        var full = missing.Sum(offer => offer.Terms.Price);
        // Coins and gems are reduced as sums, and the division drops the fraction: three things of
        // 5 coins at 30 percent off cost 15 * 70 / 100 = 10, where reducing them one by one would
        // give 9.
        return new Money(Reduce(full.Coins), Reduce(full.Gems));

        int Reduce(int price) => price * (100 - bundle.DiscountPercent) / 100;
    }

    private Deal Describe(Bundle bundle)
    {
        var offers = OffersOf(bundle);
        // The full price covers the whole bundle, whatever the caller owns, and the own price just
        // what is missing. Both are rounded the same way, so they agree for a caller who owns none
        // of it.
        var (full, own) = (offers.Sum(offer => offer.Terms.Price), PriceOf(bundle));
        return new Deal
        {
            AssetOfferId = bundle.Id,
            Title = bundle.Title,
            Description = bundle.Description,
            DiscountPercent = bundle.DiscountPercent,
            MarketingScreenshots = [new DealMarketingScreenshot { Files = files.Of(AssetKind.Named("MarketingScreenshot"), bundle.Id) }],
            SoftCurrencyPriceNoDiscount = full.Coins,
            HardCurrencyPriceNoDiscount = full.Gems,
            SoftCurrencyPriceWithDiscount = full.Coins * (100 - bundle.DiscountPercent) / 100,
            HardCurrencyPriceWithDiscount = full.Gems * (100 - bundle.DiscountPercent) / 100,
            YourSoftCurrencyPrice = own.Coins,
            YourHardCurrencyPrice = own.Gems,
            IsOwned = offers.All(offer => purchases.Owns(caller.Id, offer.Type, offer.AssetId)),
            Assets =
            [
                .. offers.Select(offer => new DealAsset
                {
                    AssetId = offer.AssetId,
                    AssetType = offer.Type,
                    Title = offer.Terms.AssetOfferTitle,
                    Files = files.Of(AssetKind.Named(offer.Type.ToString()), offer.AssetId),
                    IsOwned = purchases.Owns(caller.Id, offer.Type, offer.AssetId),
                    SoftCurrencyPriceNoDiscount = offer.Terms.AssetOfferSoftCurrencyPrice,
                    HardCurrencyPriceNoDiscount = offer.Terms.AssetOfferHardCurrencyPrice,
                }),
            ],
        };
    }

    private sealed class Bundle : IEntity
    {
        public long Id { get; set; }
        public string Title { get; set; } = "";
        public string Description { get; set; } = "";
        public int DiscountPercent { get; set; }
        /// <summary>
        /// Ids of offers in the shop, not of the assets they sell.
        /// </summary>
        public List<long> OfferIds { get; set; } = [];
    }

    /// <summary>Coins for gems; the title names the tile that shows it.</summary>
    public class CoinOffer : IEntity
    {
        public long Id { get; set; }
        public string Title { get; set; } = "";
        public int HardCurrencyRequired { get; set; }
        public int SoftCurrencyGiven { get; set; }
    }
}
