/*
 * Goes through the season page as sunny: claims a reward, levels up by quests, buys levels up to a
 * shirt and exchanges gems for coins. The steps build on each other, since the level reached and
 * the gems left by one are what the next starts from, and the shirt bought in BuyLevels is tried
 * on at the end of Exchange. CheckWallet ties them together by waiting until the screen shows the
 * server's balance and returning that balance for comparisons; SeasonFaultsWalk uses it too.
 */
using Navigation.Args;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Common.Rewards;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.SeasonPage;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.Popups.Store;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Walk;

/// <summary>Claims, levels up, buys levels and exchanges gems; after each step the wallet shows what the server has.</summary>
internal sealed class SeasonWalk : Walk
{
    /// <summary>
    /// Index handed to the scroller's JumpToDataIndex, which brings the shirt's tile within reach
    /// of a tap.
    /// </summary>
    private const int ROW_ABOVE_SHIRT = 6;

    /// <summary>
    /// Tiles without a reward give null here and do not match.
    /// </summary>
    private static readonly Target SHIRT = Target.Of<AssetRewardView>(tile => tile.Reward?.Id == 2009);

    protected override void Run()
    {
        SetServerSetting("SampleUsers:Active", "false");
        VisitAs("sunny", user =>
        {
            user.Pages!.MoveNext(new SeasonPageArgs(SeasonPageArgs.Tab.Rewards));
            user.WaitFor("Explore the season");
            // All is also true while there are no thumbnails, so the wait for the page's button
            // has to come first.
            user.WaitUntil(() => Target.All<SeasonThumbnailBackground>().All(artwork => artwork.IsInitialized), "the season's pictures");
            user.TakePicture("new-season");
            user.Tap("Explore the season");
            Claim(user);
            LevelUp(user);
            BuyLevels(user);
            Exchange(user);
        });
    }

    private static void Claim(User user)
    {
        var coins = user.Get<LocalUserDataHolder>().UserBalance.SoftCurrencyAmount;
        // Located once for both taps: the first one changes the tile's state, and a new search for
        // an available tile could find a different reward.
        var tile = user.Locate(Target.Of<CurrencyRewardView>(tile => tile.State == RewardState.Available));
        user.TakePictureNow("track");
        user.Finger.Tap(tile);
        user.Finger.Tap(tile);
        user.WaitFor<RewardFlowManager>(flow => flow.IsRunning);
        user.Watch(1.2);
        user.TakePictureNow("coins-fly");
        // The reward pays 20, so 100 coins must become 120; a second payment would make 140.
        Expect(CheckWallet(user).SoftCurrencyAmount == coins + 20, "that two taps pay once");
    }

    private static void LevelUp(User user)
    {
        user.Tap("Quests");
        // Each Claim button is picked by the likes its quest asks for, because several rows can
        // show the same word.
        foreach (var likes in new[] { 5, 25 })
            user.Tap(((Target)"Claim").Inside(Target.Of<SeasonLikesQuestView>(row => row.ContextData?.CurrentQuestLikes == likes)));
        user.WaitFor("See rewards");
        user.TakePicture("level-up");
        user.Tap("See rewards");
        CheckWallet(user);
        user.Tap("Quests");
        user.TakePicture("likes");
        user.Tap("Rewards");
    }

    private static void BuyLevels(User user)
    {
        // A swipe glides on for a way that depends on the frame rate.
        user.WaitFor<SeasonRewardsListView>().GetComponent<RecyclingScroller>()!.JumpToDataIndex(ROW_ABOVE_SHIRT);
        user.Tap(SHIRT);
        user.Tap("Unlock");
        user.TakePicture("preview");
        user.Tap("Yes, unlock");
        // Waits for the level held on this device, which changes only after the purchase has come
        // through.
        user.WaitUntil(() => user.Get<LocalUserDataHolder>().CurrentLevel == 5, "level 5");
        CheckWallet(user);
        user.TakePicture("bought");
        // The same tile that led to "Unlock" before the purchase now leads to a dialog with an OK.
        user.Tap(SHIRT);
        user.Tap("OK");
    }

    private static void Exchange(User user)
    {
        var before = CheckWallet(user);
        user.Tap<StoreButton>();
        user.TakePicture("store");
        user.Tap<BuyCoinsItemView>(offer => offer.ContextData?.Price == 5);
        user.TakePicture("confirm");
        user.Tap(Target.Containing("5").Inside(Target.Of<Button>()).Inside(Target.Of<ConfirmCoinPurchasePopup>()));
        user.Tap("Collect");
        user.Tap("Enter a code");
        user.Tap<InputField>();
        user.Type("kikoandsol");
        user.Tap("Support");
        user.Tap("OK");
        user.WaitFor("kikoandsol");
        user.GoBack();
        // The offer with a price of 5 adds 100 coins. The balance from before the store was opened
        // is the base, so anything else paid on the way would show up here.
        Expect(CheckWallet(user).SoftCurrencyAmount == before.SoftCurrencyAmount + 100, "100 coins more");

        user.Tap(SHIRT);
        user.Tap("Try it on");
        user.WaitForPage(PageId.UmaEditorNew);
        user.WaitUntilGone("Opening the wardrobe");
        user.TakePicture("try-on");
    }

    /// <summary>Waits until the wallet shows what the server has.</summary>
    internal static UserBalance CheckWallet(User user)
    {
        // The server is asked only when no reward flow is running, so that its answer and the
        // screen belong to the same moment.
        user.WaitUntil(() => !Target.All<RewardFlowManager>().Any(flow => flow.IsRunning), "the end of the flow");
        var balance = user.Await(user.Get<IRavura>().GetUserBalance()).Model;
        // The balance is read once and the screen has to catch up with it. A change still under
        // way on the server would leave this waiting for an outdated number, so callers let their
        // own step finish first.
        foreach (var amount in new[] { balance.SoftCurrencyAmount, balance.HardCurrencyAmount })
            user.WaitFor(((Target)$"{amount}").Inside(Target.Of<UserBalanceView>()));
        return balance;
    }
}
