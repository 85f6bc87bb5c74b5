/*
 * Plans deeds in the store: opening it, exchanging gems, and starting and stopping the support of
 * a creator. PrepareStore is the common way in; it goes from the feed over the home page and
 * returns the coins that the store shows. SetSupport first puts the server into the state opposite
 * to what the deed will reach, and then opens the store. The actions look for a window left open
 * by an earlier try and go on from there, so that nothing is bought or typed twice.
 */
using Navigation.Args;
using Navigation.Bar;
using System.Text.RegularExpressions;
using UIManaging.Common;
using UIManaging.Pages.SupportCreatorPage;
using UIManaging.PopupSystem.Popups;
using UIManaging.Popups.Store;

namespace Kavomi.Walk;

/// <summary>Turns gems into coins, and supports a creator.</summary>
internal sealed partial class FaultsStoreWalk : FaultSearch
{
    private const long NO_OFFER = 99;
    /// <summary>
    /// The price and the yield of the offer that is bought. Exchange finds the offer by its price,
    /// and the wallet has to show the yield on top of _coins.
    /// </summary>
    private const int GEMS = 5, COINS = 100;

    private User _user = null!;
    /// <summary>
    /// Coins before the exchange, set by its preparation and read when the deed is checked. With
    /// 200 before, the wallet has to show 300.
    /// </summary>
    private int _coins;

    /// <summary>Not the code that is typed, which reads the same.</summary>
    private static Target SupportedCreator => ((Target)"kikoandsol").Inside(Target.Of<SupportCreatorView>());

    private static Target Wallet(int coins) => ((Target)$"{coins}").Inside(Target.Of<UserBalanceView>()).Inside(Target.Of<StorePopup>());

    /// <summary>
    /// Only kinds that match are tried; the rest of what the pages load is left out.
    /// </summary>
    [GeneratedRegex("exchange|creator-code|api/me")]
    private static partial Regex Own { get; }

    protected override bool Concerns(string kind) => Own.IsMatch(kind);

    protected override Deed[] PlanDeeds(User user)
    {
        _user = user;
        user.Await(user.Get<IRavura>().ClaimPastRewards()); // the home page would ask
        return
        [
            new Deed("open the store", OpenStore, () => user.Sees(Target.Of<BuyCoinsItemView>())) { Prepare = OpenHome },
            new Deed("turn gems into coins", Exchange, () => user.Sees(Wallet(_coins + COINS)))
            {
                Prepare = () => _coins = PrepareStore(),
                Count = () => CountMoney(),
                Growth = COINS - 1000 * GEMS,
                Times = 8,
            },
            new Deed("support a creator", Support, () => user.Sees(SupportedCreator))
            {
                Prepare = () => SetSupport(isOn: false),
                Count = CountSupported,
            },
            new Deed("stop the support", Stop, () => !user.Sees(SupportedCreator))
            {
                Prepare = () => SetSupport(isOn: true),
                Count = CountSupported,
                Growth = -1,
            },
        ];
    }

    private void OpenHome()
    {
        new RandomUser(_user).ReturnToFeed();
        _user.Tap<NavBarStyleButton>();
        _user.WaitForPage(PageId.HomePage);
    }

    private void OpenStore() => _user.Tap<StoreButton>();

    private int PrepareStore()
    {
        OpenHome();
        OpenStore();
        // Or the next exchange would count as a second try of the last one.
        _user.Await(_user.Get<IRavura>().ExchangeHardCurrency(NO_OFFER));
        var coins = _user.Coins;
        // The check adds to this number, so the store has to show it before the deed begins.
        _user.WaitFor(Wallet(coins));
        return coins;
    }

    private void Exchange()
    {
        // "Collect" is there once the exchange has gone through. Then only this tap is left, and
        // buying again would cost more gems.
        if (!_user.Sees("Collect"))
        {
            _user.Tap<BuyCoinsItemView>(offer => offer.ContextData?.Price == GEMS);
            _user.Tap(Target.Containing($"{GEMS}").Inside(Target.Of<Button>()).Inside(Target.Of<ConfirmCoinPurchasePopup>()));
        }

        _user.Tap("Collect");
    }

    private void SetSupport(bool isOn)
    {
        var ravura = _user.Get<IRavura>();
        if (isOn) _user.Await(ravura.SubmitSupportCreatorCode("kikoandsol"));
        else _user.Await(ravura.CancelSupportCreator());
        // Opened after the change on the server, so that the store loads the new state.
        PrepareStore();
        _user.WaitUntil(() => _user.Sees(SupportedCreator) == isOn, "the creator");
    }

    private void Support()
    {
        // If the window is still open, the code has been typed already.
        if (!_user.Sees(Target.Of<SupportCreatorPopup>()))
        {
            _user.Tap("Enter a code");
            _user.Tap<InputField>();
            _user.Type("kikoandsol");
        }

        _user.Tap("Support");
        _user.Tap("OK");
    }

    private void Stop()
    {
        // The question may still be open from an earlier try, and then only its answer is tapped.
        if (!_user.Sees("Stop supporting")) _user.Tap("Stop");
        _user.Tap("Stop supporting");
    }

    /// <summary>
    /// Puts both currencies into one number, so that one count shows whether both have changed.
    /// From 200 coins and 30 gems, 30200, an exchange leads to 300 and 25, 25300, which is the
    /// expected growth of -4900. Gems lost without coins would give -5000.
    /// </summary>
    private int CountMoney()
    {
        var balance = _user.Await(_user.Get<IRavura>().GetUserBalance()).Model;
        return balance.SoftCurrencyAmount + 1000 * balance.HardCurrencyAmount;
    }

    private int CountSupported() => _user.Await(_user.Get<IRavura>().GetCurrentUserInfo()).Profile.SupportedStarCreator is null ? 0 : 1;
}
