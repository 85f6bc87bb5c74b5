/*
 * Stops the server in the middle of a claim, a purchase, an exchange and the end of the season,
 * and checks what the user is told and what the wallet holds afterwards. The scenes share one
 * visit and run in order, each starting from the page, level and balance the last one left. A
 * second connection to the same account claims and exchanges without this device knowing.
 * SeasonWalk.CheckWallet is the measure throughout, but it asks the server, so it can only be
 * called while the server is up.
 */
using Modules.AssetsStoraging.Core;
using Navigation.Args;
using UIManaging.Common;
using UIManaging.Common.Rewards;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.SeasonPage;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.Popups.Store;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>
/// The server goes away, refuses, or has heard from another device, and the season ends: the wallet always ends on the server's
/// balance, and nothing is shown as got that wasn't.
/// </summary>
internal sealed class SeasonFaultsWalk : Walk
{
    private const int FIFTY_GEMS = 3;

    /// <summary>
    /// Found by its state and not by an id, so it may stand for another tile once levels have been
    /// bought.
    /// </summary>
    private static readonly Target NEXT_REWARD = Target.Of<CurrencyRewardView>(tile => tile.State == RewardState.Obtainable);

    protected override void Run()
    {
        SetServerSetting("SampleUsers:Active", "false");
        // Written before the visit begins, so that the app starts with this file in place.
        File.WriteAllText(Path.Combine(DataFolder, "TutorialProgress.prg"), "damaged");
        VisitAs("sunny", user =>
        {
            // Without its first letter the word matches both "Connection" and "connection".
            user.ExpectErrors("Failed", "onnection");
            user.Pages!.MoveNext(new SeasonPageArgs(SeasonPageArgs.Tab.Rewards));
            user.Tap("Explore the season");
            var other = OpenOtherDevice(user, "sunny");
            Claim(user, other);
            BuyLevels(user, other);
            Exchange(user);
            EndSeason(user);
        });
    }

    private static void Claim(User user, IRavura other)
    {
        var before = SeasonWalk.CheckWallet(user);
        var id = user.WaitFor<CurrencyRewardView>(tile => tile.State == RewardState.Available).Reward!.Id;
        // The tile is followed by its id, because its state goes from Available to Claimed and a
        // search by state would then miss it.
        var tile = Target.Of<CurrencyRewardView>(tile => tile.Reward?.Id == id);
        user.StopServer();
        user.Tap(tile);
        user.WaitFor("Couldn't claim the reward. Try again.");
        user.TakePicture("claim-failed");
        user.WaitForServer();
        // The failed claim must leave the server's balance as it was, and the tile must be open
        // for another try.
        Expect(SeasonWalk.CheckWallet(user).SoftCurrencyAmount == before.SoftCurrencyAmount, "that nothing was paid");
        user.WaitFor<CurrencyRewardView>(tile => tile.Reward?.Id == id && tile.State == RewardState.Available);
        user.WaitUntilGone("Couldn't claim the reward. Try again.");

        // The other device takes the same reward while this one still shows it as available, so
        // the next tap is refused and has to bring the tile and the wallet up to date.
        Expect(user.Await(other.ClaimLevelReward(id)).IsSuccess, "a claim on the other device");
        user.Tap(tile);
        user.WaitFor("This reward was claimed already, or its time is up.");
        user.WaitFor<CurrencyRewardView>(tile => tile.Reward?.Id == id && tile.State == RewardState.Claimed);
        Expect(SeasonWalk.CheckWallet(user).SoftCurrencyAmount > before.SoftCurrencyAmount, "the coins of the other device");
    }

    private static void BuyLevels(User user, IRavura other)
    {
        var me = user.Get<LocalUserDataHolder>();
        // Both are copied as numbers here, while me goes on changing; they are what the later
        // checks compare with.
        var (level, gems) = (me.CurrentLevel, me.UserBalance.HardCurrencyAmount);
        user.Tap(NEXT_REWARD);
        user.Tap("Unlock");
        user.StopServer();
        user.Tap("Yes, unlock");
        user.WaitFor("The purchase didn't work. Please try again.");
        user.TakePicture("purchase-failed");
        user.WaitForServer();
        Expect(SeasonWalk.CheckWallet(user).HardCurrencyAmount == gems, "all gems");

        var price = user.WaitFor<SeasonLevelPurchaseButton>().TotalPrice;
        // The button is located once and the same place is tapped twice with no wait between, so
        // the second tap does not depend on the button still being found. With 100 gems and a
        // price of 30, 70 must be left, not 40.
        var confirm = user.Locate("Yes, unlock");
        user.Finger.Tap(confirm);
        user.Finger.Tap(confirm);
        user.WaitUntil(() => me.CurrentLevel > level, "the next level");
        Expect(SeasonWalk.CheckWallet(user).HardCurrencyAmount == gems - price, "that two taps cost one price");
        LoseServerAfterClaim(user);

        Expect(user.Await(other.ExchangeHardCurrency(FIFTY_GEMS)).IsSuccess, "an exchange on the other device");
        // The exchange on the other device changed the gems on the server only. The refresh brings
        // the new balance here, and CheckWallet waits until it is shown, before the next purchase
        // is tried and ends in the popup for missing funds.
        me.RefreshUserInfo();
        SeasonWalk.CheckWallet(user);
        user.WaitFor<SeasonRewardsListView>().GetComponent<RecyclingScroller>()!.JumpToDataIndex(9);
        user.Tap(NEXT_REWARD);
        user.Tap("Unlock");
        user.Tap("Yes, unlock");
        user.WaitFor<SeasonNoFundsPopup>();
        user.TakePicture("no-funds");
        // Inside narrows the search to the popup, so an OK elsewhere on the screen is not tapped.
        user.Tap(((Target)"OK").Inside(Target.Of<SeasonNoFundsPopup>()));
        user.Tap("Close");
    }

    /// <summary>The coins are paid, but nobody tells the new balance.</summary>
    private static void LoseServerAfterClaim(User user)
    {
        // Only a tile that pays coins will do, since the expected balance is worked out from its
        // amount.
        var open = Target.Of<CurrencyRewardView>(tile => tile is { State: RewardState.Available, Reward.SoftCurrency: not null });
        var coins = SeasonWalk.CheckWallet(user).SoftCurrencyAmount;
        // Finding the tile first makes sure there is a candidate, because First throws on an empty
        // sequence.
        user.Locate(open);
        coins += open.Candidates.First().GetComponent<CurrencyRewardView>()!.Reward!.SoftCurrency!.Value;
        user.Tap(open);
        user.WaitFor<RewardFlowManager>(flow => flow.IsRunning);
        // The server may only go once the flow runs: stopped sooner, the claim itself would fail,
        // and that case is covered by Claim.
        user.StopServer();
        user.WaitUntil(() => !Target.All<RewardFlowManager>().Any(flow => flow.IsRunning), "the end of the flow");
        user.Watch(1);
        // Compares the screen with the sum worked out above, as CheckWallet would have to ask the
        // stopped server. With 120 coins and a reward of 20 it waits for 140.
        user.WaitFor(((Target)$"{coins}").Inside(Target.Of<UserBalanceView>()));
        user.WaitForServer();
        Expect(SeasonWalk.CheckWallet(user).SoftCurrencyAmount == coins, "the claimed coins");
    }

    private static void Exchange(User user)
    {
        var before = SeasonWalk.CheckWallet(user);
        user.Tap<StoreButton>();
        user.Tap<BuyCoinsItemView>(offer => offer.ContextData?.Price == 5);
        user.StopServer();
        // Read from the inside out: a text with a 5, in a button, in the confirm popup. The offer
        // behind the popup has the same price and must not be tapped again.
        user.Tap(Target.Containing("5").Inside(Target.Of<Button>()).Inside(Target.Of<ConfirmCoinPurchasePopup>()));
        user.WaitFor("The exchange didn't work. Please try again.");
        user.TakePicture("exchange-failed");
        user.WaitForServer();
        user.GoBack();
        Expect(SeasonWalk.CheckWallet(user).HardCurrencyAmount == before.HardCurrencyAmount, "the gems");
    }

    private static void EndSeason(User user)
    {
        user.Tap(NEXT_REWARD);
        // The offer has to be on screen before the season ends, or its absence afterwards would
        // prove nothing.
        user.WaitFor("Unlock");
        user.StopServer();
        // The end is set on the season this device holds, while the server is down, so no new
        // season can be fetched and the page has to offer another try.
        user.Get<IDataFetcher>().CurrentSeason!.EndDate = DateTime.UtcNow;
        user.WaitFor("Try again");
        Expect(!user.Sees("Unlock"), "that nothing of the old season is for sale");
        user.TakePicture("season-ended");
        user.WaitForServer();
        // With the server back, the list of levels must return without a tap on "Try again".
        user.WaitFor<SeasonRewardsLevelView>();
        SeasonWalk.CheckWallet(user);
    }
}
