/*
 * Checks that a Money balance covers a price only when both coins and gems suffice, and that
 * offers with gaps still add up.
 */
using Ravura.Models.Common;

namespace Ravura.Tests.Records;

public class MoneyTests
{
    [Theory]
    [InlineData(10, 0, 10, 0, true)]
    [InlineData(10, 5, 11, 0, false)]
    [InlineData(100, 5, 10, 6, false)]
    [InlineData(-3, 5, 0, 5, true)] // a debt in coins keeps nobody from paying in gems
    public void A_balance_covers_a_price_when_it_has_enough_of_what_is_asked_for(int coins, int gems, int price, int gemPrice, bool isCovered) =>
        Assert.Equal(isCovered, new Money(coins, gems).Covers(new Money(price, gemPrice)));

    [Fact]
    public void Offers_add_up_also_when_some_have_no_price()
    {
        // The null offer and the one without prices count as nothing, which leaves 30 coins and 4
        // gems.
        AssetOfferInfo?[] offers = [new() { AssetOfferSoftCurrencyPrice = 30 }, null, new() { AssetOfferHardCurrencyPrice = 4 }, new()];

        Assert.Equal(new Money(30, 4), offers.Sum(offer => offer.Price));
    }
}
