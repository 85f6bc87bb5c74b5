/*
 * Finds clothes by id, name, gender or filter, both in the whole catalogue and among what the
 * caller has bought. Searches run over short records from WorldTables, while gender and collection
 * are checked against WardrobeItems, which holds the same ids. Matching applies the filters that
 * both searches share; Find then adds price and sorting, and Own keeps the purchases instead.
 * AssetLists cuts the page from the ordered result.
 */
using Extensions;
using LocalServer.Economy;
using LocalServer.Web;
using LocalServer.World;
using Ravura.ClientServer.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.Common;

namespace LocalServer.Catalogue;

/// <summary>The clothes, hair and make-up of the sample world.</summary>
public class Wardrobe(WorldTables tables, WardrobeItems items, AssetLists lists, StartPack pack, Purchases purchases, Caller caller)
{
    public WardrobeFullInfo Get(long id) => items.Get(id);

    /// <summary>
    /// Names must match exactly. One that is unknown, or is not made for the gender, is left out
    /// without an error, so the result can be shorter than the list sent.
    /// </summary>
    public List<WardrobeFullInfo> Get(long gender, List<string> names) =>
        [.. items.All.Where(item => item.Fits(gender) && names.Contains(item.Name))];

    /// <summary>The same item as it is made for another gender.</summary>
    public WardrobeFullInfo GetFor(long id, long gender)
    {
        var item = Get(id);
        if (item.Fits(gender)) return item;

        // The null check matters: without it, two items that belong to no group would count as the
        // same item, since null equals null.
        return items.All
            .FirstOrDefault(other =>
                other.WardrobeGenderGroupId is not null && other.WardrobeGenderGroupId == item.WardrobeGenderGroupId && other.Fits(gender))
            ?? throw Refusal.NotFound("This for your character");
    }

    /// <summary>The genders that can wear all of the items.</summary>
    public List<long> GendersFor(List<long> ids) =>
        [.. pack.Metadata.Genders.Select(gender => gender.Id).Where(gender => ids.TrueForAll(id => Get(id).Fits(gender)))];

    public List<WardrobeShortInfo> Find(WardrobeFilter filter)
    {
        // Only this search looks at the price filter; the caller's own clothes are listed whatever
        // they cost.
        var items = Matching(filter, filter.ThemeCollectionId, type: null).Where(item => HasPrice(item.AssetOffer, filter.PriceFilter));
        // Price is a pair compared by its hard part first, so (0, 500) comes before (1, 0) when
        // ascending. Any other sorting puts new items first.
        var sorted = filter.Sorting switch
        {
            AssetSorting.ByPriceAscending => items.OrderBy(Price),
            AssetSorting.ByPriceDescending => items.OrderByDescending(Price),
            _ => items.OrderByDescending(item => item.IsNew),
        };
        // The id breaks ties, which keeps the order the same from one page request to the next.
        return lists.Take(WorldTable.WARDROBE, PageOf(filter), sorted.ThenBy(item => item.Id));
    }

    public List<WardrobeShortInfo> FindOwn(MyWardrobeFilterModel filter) => lists.Take(WorldTable.WARDROBE, PageOf(filter), Own(filter));

    public MyWardrobesListInfo CountOwn(MyWardrobeFilterModel filter)
    {
        // Counts all matches, not one page. The last id follows the order in which Purchases lists
        // them, and is 0 when there are none.
        var own = Own(filter).ToArray();
        return new MyWardrobesListInfo { WardrobesCount = own.Length, LastWardrobeId = own.LastOrDefault()?.Id ?? 0 };
    }

    private static AssetPage PageOf(IWardrobeFilter filter) => new(filter.Target, filter.TakeNext, filter.TakePrevious);

    private static bool HasPrice(AssetOfferInfo? offer, AssetPriceFilter filter)
    {
        // A missing offer or a null price means not for sale in that currency, while a price of 0
        // still counts as a price. An item with both prices passes the soft and the hard filter
        // alike.
        var isHard = offer?.AssetOfferHardCurrencyPrice is not null;
        var isSoft = offer?.AssetOfferSoftCurrencyPrice is not null;
        var isFree = !isHard && !isSoft;
        return filter switch
        {
            AssetPriceFilter.Free => isFree,
            AssetPriceFilter.WithSoftCurrency => isSoft,
            AssetPriceFilter.WithHardCurrency => isHard,
            AssetPriceFilter.WithFreeAndSoftCurrency => isFree || isSoft,
            AssetPriceFilter.WithFreeAndHardCurrency => isFree || isHard,
            AssetPriceFilter.WithSoftCurrencyAndHardCurrency => isSoft || isHard,
            _ => true,
        };
    }

    /// <summary>Free ones first, then those for coins, then those for gems.</summary>
    private static (int Hard, int Soft) Price(WardrobeShortInfo item) =>
        (item.AssetOffer?.AssetOfferHardCurrencyPrice ?? 0, item.AssetOffer?.AssetOfferSoftCurrencyPrice ?? 0);

    private IEnumerable<WardrobeShortInfo> Own(MyWardrobeFilterModel filter)
    {
        // The dictionary serves as filter and lookup at once: purchases set the order, and those
        // that don't match drop out.
        var matching = Matching(filter, filter.ThemeCollectionId, filter.WardrobeCategoryTypeId).ToDictionary(item => item.Id);
        return purchases.IdsOf(caller.Id, AssetStoreAssetType.Wardrobe).Where(matching.ContainsKey).Select(id => matching[id]);
    }

    private IEnumerable<WardrobeShortInfo> Matching(IWardrobeFilter filter, long? collection, long? type)
    {
        // An item names its category but not the category's type, so the type is first turned into
        // a set of category ids. Even with no type given, items of a category that the metadata
        // lacks are left out.
        var categories = pack.Metadata.WardrobeCategories.Where(category => type is null || category.WardrobeCategoryTypeId == type)
            .Select(category => category.Id).ToHashSet();
        return tables.All<WardrobeShortInfo>(WorldTable.WARDROBE).Where(item =>
            categories.Contains(item.WardrobeCategoryId)
            && (filter.WardrobeCategoryId is null || item.WardrobeCategoryId == filter.WardrobeCategoryId)
            && (filter.WardrobeSubCategoryId is null || item.WardrobeSubCategoryIds.Contains(filter.WardrobeSubCategoryId.Value))
            && (collection is null || items.IsInCollection(item.Id, collection.Value))
            && Get(item.Id).Fits(filter.GenderId));
    }
}
