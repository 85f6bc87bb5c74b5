using Modules.InAppPurchasing;
using Ravura.Models.ClientServer.InAppPurchases;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.UsersManagement;

namespace Kavomi.Tests.Economy;

public class StoreTests
{
    [Theory]
    [InlineData(60, true)]
    [InlineData(55, false)]
    public void An_exchange_without_an_answer_has_failed_only_when_the_gems_are_still_there(int gemsLeft, bool isFailure)
    {
        var (offer, tries, hasFailed, isSettled) = (new CurrencyExchangeOffer { Id = 1, Title = "coins_small" }, 0, false, false);
        var balance = new UserBalance { SoftCurrencyAmount = 100, HardCurrencyAmount = gemsLeft };
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetUserBalance), _ => Task.FromResult(Result<UserBalance>.Success(balance)))
            .On(nameof(IRavura.GetProductOffers), _ => Task.FromResult(Result<AvailableOffers>.Success(new() { CurrencyExchange = [offer] })))
            .On(nameof(IRavura.ExchangeHardCurrency), _ =>
            {
                tries++;
                return Task.FromResult<Result>(new ErrorResult("lost"));
            })
            .On(nameof(IRavura.SettleExchange), _ => isSettled = true));
        var (store, me) = (program.Get<IIAPManager>(), program.Get<LocalUserDataHolder>());
        store.PurchaseFailed += () => hasFailed = true;
        store.Initialize();
        program.WaitUntil(() => store.GetAvailableProducts().Length > 0);
        me.AddHardCurrency(60 - me.UserBalance.HardCurrencyAmount);

        store.BuySoftCurrency("coins_small");
        program.WaitUntil(() => me.UserBalance.SoftCurrencyAmount == 100);
        program.Rest(0.1f);

        Assert.Equal((isFailure, !isFailure), (hasFailed, isSettled));
        Assert.Equal(1, tries);
    }

    [Fact]
    public void The_next_user_gets_the_offers_also_when_the_former_one_logged_out_before_they_came()
    {
        var offers = new AvailableOffers { CurrencyExchange = [new CurrencyExchangeOffer { Id = 1, Title = "coins_small" }] };
        var answers = new Queue<Result<AvailableOffers>>([Result<AvailableOffers>.Cancelled(), Result<AvailableOffers>.Success(offers)]);
        using var program = new OpenedProgram(
            backend => backend.On(nameof(IRavura.GetProductOffers), _ => Task.FromResult(answers.Dequeue())));
        var store = program.Get<IIAPManager>();

        store.Initialize();
        store.Initialize();

        Assert.Single(store.GetAvailableProducts());
    }
}
