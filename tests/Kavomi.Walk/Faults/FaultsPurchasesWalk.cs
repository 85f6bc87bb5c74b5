/*
 * Plans two deeds: buying a single shirt, and buying a cart that holds a shirt and one make-up
 * item. PlanDeeds has to run first, since it fills the fields that the other methods read. Each
 * preparation puts the next shirt's id into _shirt and puts the shirt on, and the purchase that
 * follows works on that same id.
 */
using Common.ShoppingCart;
using Navigation.Args;
using System.Text.RegularExpressions;

namespace Kavomi.Walk;

/// <summary>Buys clothes for coins and gems, one by one and as a full cart.</summary>
internal sealed partial class FaultsPurchasesWalk : FaultSearch
{
    /// <summary>
    /// The cart holds the shirt and one make-up item, so the number of paid clothes should grow by
    /// two with each cart.
    /// </summary>
    private const int TWO = 2;

    private User _user = null!;
    private WardrobeUser _wardrobe = null!;
    private PricedClothes _clothes = null!;
    private long _shirt;

    [GeneratedRegex("deals|Outfit|api/character|api/File/|uploads|api/me")]
    private static partial Regex Own { get; }

    protected override TimeSpan TimeToFinish => TimeSpan.FromMinutes(2);

    protected override bool Concerns(string kind) => Own.IsMatch(kind);

    protected override Deed[] PlanDeeds(User user)
    {
        (_user, _wardrobe, _clothes) = (user, new WardrobeUser(user), new PricedClothes(user));
        return
        [
            new Deed("buy a shirt", BuyShirt, () => _clothes.IsOwned(_shirt))
            {
                Prepare = PutOnNextShirt,
                Count = _clothes.CountPaid,
                Times = 4,
            },
            new Deed("buy a full cart", BuyCart, IsProfileShown)
            {
                Prepare = FillCart,
                Count = _clothes.CountPaid,
                Growth = TWO,
                Times = 2,
            },
        ];
    }

    private bool IsProfileShown() => _user.IsAt(PageId.UserProfile);

    private void PutOnNextShirt()
    {
        if (!_wardrobe.IsReady)
        {
            new RandomUser(_user).ReturnToFeed();
            _wardrobe.OpenFromFeed();
        }

        _shirt = _clothes.NextShirt;
        _wardrobe.Browse("Clothes", "Tops");
        PutOn(_shirt);
    }

    private void PutOn(long item)
    {
        _wardrobe.ScrollTo(item);
        // An item that is already worn is left alone, so a repeated preparation doesn't put it on
        // again.
        if (!_wardrobe.Wears(item)) _wardrobe.PutOn(item);
    }

    private void BuyShirt()
    {
        var (buy, confirm) = (Target.Named("Buy").Inside(WardrobeUser.TileOf(_shirt)), Target.Named("Confirm").Inside(WardrobeUser.TileOf(_shirt)));
        // Confirm may still be in sight from an earlier try, and then the purchase goes on from
        // there.
        if (!_user.Sees(confirm)) _user.Tap(buy);
        _user.Tap(confirm);
    }

    private void FillCart()
    {
        PutOnNextShirt();
        // Nails can fill the cart only until they are owned; from then on the cheeks are its
        // second item.
        var areNailsLeft = !_clothes.IsOwned(PricedClothes.NAILS);
        _wardrobe.Browse(areNailsLeft ? ["Make-up", "Nails"] : ["Make-up"]);
        PutOn(areNailsLeft ? PricedClothes.NAILS : _clothes.Cheeks);
    }

    private void BuyCart()
    {
        var buy = Target.Named("Buy").Inside(Target.Of<ShoppingCart>());
        // Save is tapped only while the cart's own Buy button isn't in sight.
        if (!_user.Sees(buy)) _user.Tap(Target.Named("Save"));
        if (!_clothes.IsOwned(_shirt)) _user.Tap(buy); // the outfit is paid before the character is saved
    }
}
