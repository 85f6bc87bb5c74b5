/*
 * Drives the shopping cart and the publish cart on a PieceBench, where single pieces of the
 * interface are put up and tapped. xUnit builds a new instance of the class for each test, so the
 * constructor provides a fresh bench, a wallet topped up by 99 coins and a cart, and Dispose
 * releases the bench. Open fills and shows the cart; after that, ticks are recorded in _changes
 * through the cart's event and purchases in _purchases through the buy callback. A changed tick
 * has to be answered with Unlock before the cart goes on.
 */
using System.Numerics;
using Common.ShoppingCart;
using Kavomi.Tests.UI;
using Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.Common;
using Ravura.Results;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.LevelEditor.Cart;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Tests.Economy;

public sealed class ShoppingCartTests : IDisposable
{
    private readonly PieceBench _bench = new();
    private readonly ShoppingCart _cart;
    private readonly List<(long Id, bool IsWorn)> _changes = [];
    private int _purchases;

    public ShoppingCartTests()
    {
        _bench.Backend.On(nameof(IRavura.GetThumbnailAsync), _ => Task.FromResult(new GetAssetResult("none")));
        _bench.Backend.OnGet(nameof(IRavura.Environment), () => QMEnvironment.Develop);
        // 99 is one coin short of the two items at 60 + 40 in the first test, and of the single
        // item at 100 further down.
        _bench.Services.Resolve<LocalUserDataHolder>().AddSoftCurrency(99);
        _cart = _bench.Put<ShoppingCart>("ShoppingCart");
        _cart.ItemSelectionChanged += (entity, isWorn) => _changes.Add((entity.Id, isWorn));
    }

    public void Dispose() => _bench.Dispose();

    [Fact]
    public void Nothing_is_bought_beyond_the_balance_and_unticking_makes_the_rest_affordable()
    {
        Open(Item(1, "Hat", 60), Item(2, "Coat", 40));

        _bench.Tap("Buy");
        Assert.Equal(0, _purchases);
        _bench.Services.Resolve<PopupManager>().ClosePopupByType(PopupType.NotEnoughFundsWithBuyOptionPopup);
        _bench.Step(20);

        // Without the coat 60 coins are due, which the balance covers. Still the next tap on Buy
        // does nothing, because a changed tick locks the cart until Unlock is called.
        _bench.Tap("Coat");
        _bench.Tap("Buy");
        Assert.Equal(0, _purchases);

        _cart.Unlock();
        _bench.Tap("Buy");
        Assert.Equal([(2, false)], _changes);
        Assert.Equal((1, false), (_purchases, _cart.IsShown));
    }

    [Fact]
    public void What_could_not_be_taken_off_is_ticked_again()
    {
        var (hat, coat) = (Item(1, "Hat", 10), Item(2, "Coat", 40));
        Open(hat, coat);

        _bench.Tap("Hat");
        // The hat is off and the coat is still on, just as the cart shows it, so the count stays
        // at 1.
        _cart.Unlock([coat]);
        Assert.True(_bench.Shows("Items: 1"));
        _bench.Tap("Coat");
        // Here the coat was unticked but is passed in all the same, so its tick returns. Without
        // that the count would be 0.
        _cart.Unlock([coat]);

        Assert.True(_bench.Shows("Items: 1"));
    }

    /// <summary>
    /// The user has 99 coins and no gems. 100 coins are one too many, 5 gems are missing
    /// altogether, and when both fall short the gems decide which popup comes.
    /// </summary>
    [Theory]
    [InlineData(100, 0, "coins-fill")]
    [InlineData(10, 5, "diamond-fill")]
    [InlineData(100, 5, "diamond-fill")]
    public void Who_cannot_pay_is_shown_what_is_missing(int coins, int gems, string symbol)
    {
        var coat = Item(1, "Coat", coins);
        coat.AssetOffer.AssetOfferHardCurrencyPrice = gems;
        Open(coat);

        _bench.Tap("Buy");
        _bench.Step(20);

        // The store sells no gems.
        Component popup = gems > 0
            ? World.Current.Scenes.FindComponent<NotEnoughFundsPopup>()!
            : World.Current.Scenes.FindComponent<NotEnoughFundsWithBuyOptionPopup>()!;
        Assert.Equal(symbol, popup.GetComponentInChildren<Icon>()!.Symbol);
    }

    [Fact]
    public void An_item_above_the_season_level_locks_the_button_and_a_tap_outside_puts_it_back_on()
    {
        // The user hasn't reached season level 9, so the button reads Locked and a tap on it buys
        // nothing. Once the crown is unticked nothing is left to buy, and the button reads Done.
        Open(Item(1, "Crown", 10, seasonLevel: 9));
        _bench.Tap("Locked");
        Assert.Equal(0, _purchases);

        _bench.Tap("Crown");
        _cart.Unlock();
        Assert.True(_bench.Shows("Done"));
        // A tap beside the cart takes the change back: the crown is reported as worn again, and
        // the cart closes.
        _bench.Finger.Tap(new Vector2(540, 1800));

        Assert.Equal([(1, false), (1, true)], _changes);
        Assert.False(_cart.IsShown);
    }

    [Fact]
    public void The_rows_of_a_level_are_numbered_across_the_header()
    {
        // The header between the two lists is no asset row, so the cast yields null for it, and
        // the numbering goes on behind it with 3.
        var list = new ShoppingCartListModel([Item(1, "a", 1), Item(2, "b", 1)], [Item(3, "c", 1)]);

        Assert.Equal([1, 2, null, 3], list.Items.Select(row => (row as ShoppingCartAssetModel)?.Ordinal));
        Assert.Equal([true, true, false], list.AssetItems.Select(row => row.IsConfirmed));
    }

    [Fact]
    public void The_cart_of_a_level_counts_each_asset_once_also_when_two_kinds_share_an_id()
    {
        var offer = new AssetOfferInfo { AssetId = 1, AssetOfferHardCurrencyPrice = 5 };
        var place = new SetLocationFullInfo { Id = 1, Name = "Street", AssetOffer = offer };
        var rain = Item(1, "Rain", 30);
        // Both events refer to the same rain and the same place, and both of those have id 1.
        // Counting by kind and id gives 2 items; by id alone it would be 1, and without merging 4.
        Event Take() => new() { VfxController = [new() { Vfx = rain }], SetLocationController = [new() { SetLocation = place }] };
        var owned = _bench.Services.Resolve<LocalUserDataHolder>().PurchasedAssets;
        (owned.Vfxs, owned.SetLocations) = ([], []);
        var cart = _bench.Put<ShoppingCartPublishManager>("PublishCart");
        cart.BuyButtonClicked += () => _purchases++;

        cart.Init(new Level { Event = [Take(), Take()] });
        cart.ShowCart();
        _bench.Step(20);
        Assert.True(_bench.Shows("Rain") && _bench.Shows("Street") && _bench.Shows("Items: 2"));
        _bench.Tap("Buy and publish");

        Assert.Equal((30, 5, 1), (cart.TotalSoftPrice, cart.TotalHardPrice, _purchases));
    }

    [Fact]
    public void What_the_user_owns_leaves_the_cart_also_when_the_server_could_not_be_asked_at_first()
    {
        var isLost = true;
        // isLost is looked up at each call, so the answer changes as soon as the test clears it.
        _bench.Backend.On(nameof(IRavura.GetPurchasedAssetsInfo), _ => Task.FromResult(isLost
            ? Result<PurchasedAssetsData>.Error("no connection")
            : Result<PurchasedAssetsData>.Success(new PurchasedAssetsData { Vfxs = [1], SetLocations = [] })));
        var cart = _bench.Put<ShoppingCartPublishManager>("PublishCart");
        _ = _bench.Services.Resolve<LocalUserDataHolder>().UpdatePurchasedAssetsInfo();
        cart.Init(new Level
        {
            Event = [new() { VfxController = [new() { Vfx = Item(1, "Rain", 30) }], SetLocationController = [new() { SetLocation = new() }] }],
        });
        Assert.Equal(30, cart.TotalSoftPrice);

        // Nothing below asks for the assets or calls Init again: the total has to fall from 30 to
        // 0 by the program's own doing while the bench steps.
        isLost = false;

        _bench.StepUntil(() => cart.TotalSoftPrice == 0);
    }

    /// <summary>
    /// The offer carries the same id as the effect and a price in coins only; a test that needs
    /// gems adds them afterwards.
    /// </summary>
    private static VfxInfo Item(long id, string name, int coins, long? seasonLevel = null) =>
        new() { Id = id, Name = name, SeasonLevel = seasonLevel, AssetOffer = new() { AssetId = id, AssetOfferSoftCurrencyPrice = coins } };

    /// <summary>
    /// The steps after Show give the cart time to open before the first tap.
    /// </summary>
    private void Open(params VfxInfo[] items)
    {
        _cart.Setup(items, () => _purchases++);
        _cart.Show();
        _bench.Step(20);
    }
}
