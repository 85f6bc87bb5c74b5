using Modules.WardrobeManaging;
using Ravura.Models.Common;

namespace Kavomi.Walk;

/// <summary>Clothes that a search buys. Nobody can buy one twice, so a visit sees only a few purchases.</summary>
internal sealed class PricedClothes(User user)
{
    public const long NAILS = 9203;
    private const long CHEEKS = 8204;

    private static readonly Dictionary<long, Money> PRICES = new()
    {
        [11220] = new(30), [11232] = new(Gems: 2), [11221] = new(30), [11222] = new(30), [11223] = new(30), [11224] = new(30),
        [11225] = new(30), [NAILS] = new(30), [CHEEKS] = new(40),
    };

    private readonly WardrobeUser _wardrobe = new(user);

    public long NextShirt => PRICES.Keys.Select(_wardrobe.CutOf).First(item => !IsOwned(item));

    public long Cheeks => _wardrobe.CutOf(CHEEKS);

    public bool IsOwned(long item) => user.Get<ClothesCabinet>().IsWardrobePurchased(item);

    /// <summary>
    /// A thousand less for each coin or gem that was paid for nothing. The other cuts of a shirt come with it, and cost nothing.
    /// </summary>
    public int CountPaid()
    {
        var ravura = user.Get<IRavura>();
        var paid = (user.Await(ravura.GetPurchasedAssetsInfo()).Model.Wardrobes ?? []).Where(PRICES.ContainsKey).ToArray();
        var money = user.Await(ravura.GetUserBalance()).Model.Money + paid.Sum(item => PRICES[item]);
        return paid.Length + 1000 * (money.Coins + money.Gems);
    }
}
