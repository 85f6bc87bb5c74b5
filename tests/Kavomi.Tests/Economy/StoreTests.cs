using Modules.InAppPurchasing;
using Navigation.Args;
using Ravura.Authorization;
using Ravura.Models.ClientServer.InAppPurchases;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.Popups.Store;

namespace Kavomi.Tests.Economy;

public class StoreTests
{
    /// <summary>
    /// The user starts with 60 gems and no coins, and the exchange turns 5 gems into 100 coins. A
    /// balance of 60 and 0 means that nothing happened, 55 and 100 that the exchange was made. With
    /// 55 and 0 gems are gone but no coins have come, so it counts as failed.
    /// </summary>
    [Theory]
    [InlineData(60, 0, true)]
    [InlineData(55, 100, false)]
    [InlineData(55, 0, true)] // the gems went for something else
    public void An_exchange_without_an_answer_was_made_only_when_gems_have_become_coins(int gemsLeft, int coins, bool isFailure)
    {
        var offer = new CurrencyExchangeOffer { Id = 1, Title = "coins_small", HardCurrencyRequired = 5, SoftCurrencyGiven = 100 };
        var (tries, isSettled, gemsSeen) = (0, false, new HashSet<int>());
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetUserBalance), _ => Task.FromResult(Result<UserBalance>.Success(
                new() { HardCurrencyAmount = gemsLeft, SoftCurrencyAmount = coins })))
            .On(nameof(IRavura.GetProductOffers), _ => Task.FromResult(Result<AvailableOffers>.Success(new() { CurrencyExchange = [offer] })))
            .On(nameof(IRavura.ExchangeHardCurrency), _ =>
            {
                tries++;
                return Task.FromResult<Result>(new ErrorResult("lost"));
            })
            .On(nameof(IRavura.SettleExchange), _ => isSettled = true));
        var (store, me) = (program.Get<IIAPManager>(), program.Get<LocalUserDataHolder>());
        program.WaitForPage(PageId.OnBoardingPage);
        store.Initialize();
        program.WaitUntil(() => store.GetAvailableProducts().Length > 0);
        program.Get<PopupManagerHelper>().ShowStorePopup(showRewardsButton: false, () => { });
        program.Rest(1);
        // Brings the wallet to exactly 60 gems and 0 coins, whatever it held after the opening.
        // The event is subscribed after these two steps, so they don't enter gemsSeen.
        me.AddHardCurrency(60 - me.UserBalance.HardCurrencyAmount);
        me.AddSoftCurrency(-me.UserBalance.SoftCurrencyAmount);
        me.UserBalanceUpdated += () => gemsSeen.Add(me.UserBalance.HardCurrencyAmount);

        store.BuySoftCurrency("coins_small");
        program.WaitForText(isFailure ? "The exchange didn't work. Please try again." : "Collect");
        program.Rest(1);
        if (!isFailure) program.Tap("Collect");
        program.Rest(1);

        // A set with this one value shows that no other amount was announced on the way, such as
        // 55 before a failed exchange went back to 60.
        Assert.Equal([gemsLeft], gemsSeen);
        // The request is sent once even though its answer was lost, since a second one could
        // charge the user twice. Settling belongs only to an exchange that was made.
        Assert.Equal((1, !isFailure), (tries, isSettled));
    }

    [Fact]
    public void An_exchange_that_was_not_made_has_failed_also_when_another_one_took_gems_meanwhile()
    {
        CurrencyExchangeOffer[] offers =
        [
            new() { Id = 1, Title = "coins_small", HardCurrencyRequired = 5 }, new() { Id = 2, Title = "coins_large", HardCurrencyRequired = 50 },
        ];
        // Offer 1 waits for this source while offer 2 succeeds at once, so the large exchange runs
        // its course within the small one. The balance of 10 is what 60 gems leave after the large
        // one's 50: the gems have fallen by more than 5 although the small exchange wasn't made.
        var (lost, made) = (new TaskCompletionSource<Result>(), new List<string>());
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetProductOffers), _ => Task.FromResult(Result<AvailableOffers>.Success(new() { CurrencyExchange = [.. offers] })))
            .On(nameof(IRavura.GetUserBalance), _ => Task.FromResult(Result<UserBalance>.Success(new() { HardCurrencyAmount = 10 })))
            .On(nameof(IRavura.ExchangeHardCurrency), args => (long)args[0]! == 1 ? lost.Task : Task.FromResult<Result>(new SuccessResult())));
        program.WaitForPage(PageId.OnBoardingPage);
        var store = program.Get<IIAPManager>();
        store.Initialize();
        program.Get<LocalUserDataHolder>().AddHardCurrency(60);
        store.PurchaseConfirmed += product => made.Add(product.ReferenceId);

        var exchange = store.BuySoftCurrency("coins_small");
        _ = store.BuySoftCurrency("coins_large");
        // The small exchange learns of its loss only after the large one has been sent, so a look
        // at the gems alone would mislead it.
        lost.SetResult(new ErrorResult("lost"));
        program.WaitUntil(() => exchange.IsCompleted);

        Assert.Equal(["coins_large"], made);
    }

    [Fact]
    public void An_offer_takes_no_tap_until_its_exchange_has_ended()
    {
        var offer = new CurrencyExchangeOffer { Id = 1, Title = "coins_small", HardCurrencyRequired = 5, SoftCurrencyGiven = 100 };
        // Left unfinished until near the end, so that the exchange is under way during the taps in
        // between.
        var exchange = new TaskCompletionSource<Result>();
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetUserBalance), _ => Task.FromResult(Result<UserBalance>.Success(new() { HardCurrencyAmount = 60 })))
            .On(nameof(IRavura.GetProductOffers), _ => Task.FromResult(Result<AvailableOffers>.Success(new() { CurrencyExchange = [offer] })))
            .On(nameof(IRavura.ExchangeHardCurrency), _ => exchange.Task));
        program.WaitForPage(PageId.OnBoardingPage);
        program.Get<IIAPManager>().Initialize();
        program.Get<LocalUserDataHolder>().AddHardCurrency(60);
        program.Get<PopupManagerHelper>().ShowStorePopup(showRewardsButton: false, () => { });
        program.Rest(1);
        program.Tap<BuyCoinsItemView>();
        program.WaitForText("Confirm your purchase");
        program.Rest(0.5f);
        program.Tap("Buy");
        program.Rest(1);

        // The same offer is tapped while its exchange is running, and no second confirmation may
        // open.
        program.Tap<BuyCoinsItemView>();
        program.Rest(0.5f);
        Assert.False(program.Shows("Confirm your purchase"));

        program.GoBack();
        program.Rest(1);
        // Opening the store anew shows that the block doesn't end with the popup in which the
        // exchange was started.
        program.Get<PopupManagerHelper>().ShowStorePopup(showRewardsButton: false, () => { });
        program.Rest(1);
        program.Tap<BuyCoinsItemView>();
        program.Rest(0.5f);
        Assert.False(program.Shows("Confirm your purchase"));

        // An exchange that ends in an error frees the offer too, so the next tap asks for
        // confirmation again.
        exchange.SetResult(new ErrorResult("refused", 400));
        program.Rest(0.5f);
        program.Tap<BuyCoinsItemView>();
        program.WaitForText("Confirm your purchase");
    }

    [Fact]
    public async Task Who_logs_out_before_his_exchange_has_failed_leaves_no_word_of_it_to_the_next_user()
    {
        var offers = new AvailableOffers { CurrencyExchange = [new CurrencyExchangeOffer { Id = 1, Title = "coins_small" }] };
        var (balance, isTold) = (new TaskCompletionSource<Result<UserBalance>>(), false);
        // The exchange's error carries this token as its login, so cancelling it marks the error
        // as one of a login that has ended.
        using var login = new CancellationTokenSource();
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(new Profile { MainGroupId = 5 })))
            .On(nameof(IRavura.GetProductOffers), _ => Task.FromResult(Result<AvailableOffers>.Success(offers)))
            .On(nameof(IRavura.ExchangeHardCurrency), _ => Task.FromResult<Result>(new ErrorResult("lost") { Login = login.Token }))
            .On(nameof(IRavura.GetUserBalance), _ => balance.Task));
        program.WaitForPage(PageId.OnBoardingPage);
        await program.Get<LocalUserDataHolder>().DownloadProfile(refreshUserInfo: false);
        var store = program.Get<IIAPManager>();
        store.Initialize();
        store.PurchaseFailed += () => isTold = true;

        var exchange = store.BuySoftCurrency("coins_small");
        // The exchange has already failed and the balance is still awaited. The logout falls into
        // that wait, so the cancelled balance that follows must not be announced as a failed
        // purchase.
        login.Cancel();
        balance.SetResult(Result<UserBalance>.Cancelled());
        program.WaitUntil(() => exchange.IsCompleted);

        Assert.False(isTold);
    }

    [Fact]
    public void The_next_user_gets_the_offers_also_when_the_former_one_logged_out_before_they_came()
    {
        var offers = new AvailableOffers { CurrencyExchange = [new CurrencyExchangeOffer { Id = 1, Title = "coins_small" }] };
        var former = new TaskCompletionSource<Result<AvailableOffers>>();
        // The former user's unfinished request comes first, then the finished one for the next
        // user. A third request would throw, because Dequeue fails on an empty queue.
        var answers = new Queue<Task<Result<AvailableOffers>>>([former.Task, Task.FromResult(Result<AvailableOffers>.Success(offers))]);
        using var program = new OpenedProgram(
            backend => backend.On(nameof(IRavura.GetProductOffers), _ => answers.Dequeue()));
        var store = program.Get<IIAPManager>();

        store.Initialize();
        ((IUserDataOwner)store).ClearUserData();
        // Once the user data is cleared, Initialize has to ask again although the first request is
        // still unanswered.
        store.Initialize();
        // The former user's answer comes last and is cancelled; it must not take away the offer
        // that the next user already has.
        former.SetResult(Result<AvailableOffers>.Cancelled());

        Assert.Single(store.GetAvailableProducts());
    }
}
