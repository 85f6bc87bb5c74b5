using Common.ShoppingCart;
using Modules.WardrobeManaging;
using Navigation.Args;
using Ravura.Models.Common;
using System.Text.RegularExpressions;

namespace Kavomi.Walk;

/// <summary>Buys clothes for coins and gems, one by one and as a full cart.</summary>
internal sealed partial class FaultsPurchasesWalk : FaultSearch
{
    private const long NAILS = 9203, CHEEKS = 8204;
    private const int TWO = 2;

    /// <summary>Nobody can buy one twice, so a visit sees only a few purchases.</summary>
    private static readonly Dictionary<long, Money> PRICES = new()
    {
        [11220] = new(30), [11232] = new(Gems: 2), [11221] = new(30), [11222] = new(30), [11223] = new(30), [11224] = new(30),
        [11225] = new(30), [NAILS] = new(30), [CHEEKS] = new(40),
    };

    private User _user = null!;
    private WardrobeUser _wardrobe = null!;
    private long _shirt;

    [GeneratedRegex("deals|Outfit|api/character|api/File/|uploads|api/me")]
    private static partial Regex Own { get; }

    protected override TimeSpan TimeToFinish => TimeSpan.FromMinutes(2);

    protected override bool Concerns(string kind) => Own.IsMatch(kind);

    protected override Deed[] PlanDeeds(User user)
    {
        (_user, _wardrobe) = (user, new WardrobeUser(user));
        return
        [
            new Deed("buy a shirt", BuyShirt, () => IsOwned(_shirt)) 
            {
                Prepare = PutOnNextShirt,
                Count = CountPaid,
                Times = 4,
            },
            new Deed("buy a full cart", BuyCart, IsProfileShown) 
            {
                Prepare = FillCart,
                Count = CountPaid,
                Growth = TWO,
                Times = 2,
            },
        ];
    }

    private bool IsProfileShown() => _user.IsAt(PageId.UserProfile);

    private bool IsOwned(long item) => _user.Get<ClothesCabinet>().IsWardrobePurchased(item);

    private void PutOnNextShirt()
    {
        if (!_wardrobe.IsReady)
        {
            new RandomUser(_user).ReturnToFeed();
            _wardrobe.OpenFromFeed();
        }

        _shirt = PRICES.Keys.First(item => !IsOwned(item));
        _wardrobe.Browse("Clothes", "Tops");
        PutOn(_shirt);
    }

    private void PutOn(long item)
    {
        _wardrobe.ScrollTo(item);
        if (!_wardrobe.Wears(item)) _wardrobe.PutOn(item);
    }

    private void BuyShirt()
    {
        var (buy, confirm) = (Target.Named("Buy").Inside(WardrobeUser.TileOf(_shirt)), Target.Named("Confirm").Inside(WardrobeUser.TileOf(_shirt)));
        if (!_user.Sees(confirm)) _user.Tap(buy);
        _user.Tap(confirm);
    }

    private void FillCart()
    {
        PutOnNextShirt();
        var areNailsLeft = !IsOwned(NAILS);
        _wardrobe.Browse(areNailsLeft ? ["Make-up", "Nails"] : ["Make-up"]);
        PutOn(areNailsLeft ? NAILS : CHEEKS);
    }

    private void BuyCart()
    {
        var buy = Target.Named("Buy").Inside(Target.Of<ShoppingCart>());
        if (!_user.Sees(buy)) _user.Tap(Target.Named("Save"));
        if (!IsOwned(_shirt)) _user.Tap(buy); // the outfit is paid before the character is saved
    }

    /// <summary>A thousand less for each coin or gem that was paid for nothing.</summary>
    private int CountPaid()
    {
        var ravura = _user.Get<IRavura>();
        var paid = (_user.Await(ravura.GetPurchasedAssetsInfo()).Model.Wardrobes ?? []).Where(PRICES.ContainsKey).ToArray();
        var money = _user.Await(ravura.GetUserBalance()).Model.Money + paid.Sum(item => PRICES[item]);
        return paid.Length + 1000 * (money.Coins + money.Gems);
    }
}
