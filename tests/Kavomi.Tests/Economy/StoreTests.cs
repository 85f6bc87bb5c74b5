using Modules.InAppPurchasing;
using Ravura.Models.ClientServer.InAppPurchases;
using Ravura.Results;

namespace Kavomi.Tests.Economy;

public class StoreTests
{
    [Fact]
    public void An_exchange_whose_answer_got_lost_is_settled_before_the_next_one()
    {
        var (offer, answers) = (new CurrencyExchangeOffer { Id = 1, Title = "coins_small" }, 0);
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetProductOffers), _ => Task.FromResult(Result<AvailableOffers>.Success(new() { CurrencyExchange = [offer] })))
            .On(nameof(IRavura.ExchangeHardCurrency), _ => Task.FromResult<Result>(++answers == 1 ? new ErrorResult("lost") : new SuccessResult())));
        var store = program.Get<IIAPManager>();
        var (failed, confirmed) = (0, 0);
        store.PurchaseFailed += () => failed++;
        store.PurchaseConfirmed += _ => confirmed++;
        store.Initialize();
        program.WaitUntil(() => store.GetAvailableProducts().Length > 0);

        store.BuySoftCurrency("coins_small");
        program.WaitUntil(() => answers == 2);
        program.Rest(0.1f);
        store.BuySoftCurrency("coins_small");
        program.WaitUntil(() => confirmed == 1);

        Assert.Equal((3, 1), (answers, failed));
    }
}
