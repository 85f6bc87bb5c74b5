using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.InAppPurchases;
using Ravura.Results;
using UIManaging.Pages.Common.UsersManagement;

namespace Modules.InAppPurchasing;

public interface IIAPManager
{
    event Action InitializeFinished;

    /// <summary>The server has made the exchange; the local balance does not know yet.</summary>
    event Action<PurchasableProduct> PurchaseConfirmed;

    event Action PurchaseFailed;

    void Initialize();

    /// <summary>Empty until the offers have come.</summary>
    PurchasableProduct[] GetAvailableProducts();

    T GetPurchasableProduct<T>(string productId) where T : PurchasableProduct;

    /// <summary>Ends when it is known how the exchange has ended, which the events tell.</summary>
    Task BuySoftCurrency(string id);

    /// <summary>The exchange of this offer that has not ended yet, if there is one.</summary>
    Task? FindExchange(string id);
}

/// <summary>Knows the offers of coins for gems, and has the server make an exchange.</summary>
public sealed class IAPManager(IRavura ravura, LocalUserDataHolder localUser) : IIAPManager, IStartupPrefetch, IUserDataOwner
{
    private readonly Dictionary<string, Task> _exchanges = [];
    private PurchasableProduct[] _purchasableProducts = [];
    private bool _isAsked;
    private Money _exchanged;

    public event Action? InitializeFinished;

    public event Action<PurchasableProduct>? PurchaseConfirmed;

    public event Action? PurchaseFailed;

    public async void Initialize()
    {
        if (_isAsked) return;

        _isAsked = true;
        var result = await Persistently.Ask(() => ravura.GetProductOffers());
        if (result.IsRequestCanceled) return;

        _isAsked = result.IsSuccess;
        if (result.IsSuccess) _purchasableProducts = [.. result.Model.CurrencyExchange.Where(HasKey).Select(ToProduct)];
        if (result.IsError) Log.Error("Could not find product offers. [Reason]: " + result.ErrorMessage);

        InitializeFinished?.Invoke();
    }

    public PurchasableProduct[] GetAvailableProducts() => [.. _purchasableProducts];

    public T GetPurchasableProduct<T>(string productId) where T : PurchasableProduct =>
        (T)_purchasableProducts.First(product => product.ReferenceId == productId);

    public Task BuySoftCurrency(string id) => _exchanges[id] = Exchange(id);

    public Task? FindExchange(string id) => _exchanges.GetValueOrDefault(id) is { IsCompleted: false } exchange ? exchange : null;

    void IStartupPrefetch.OnCriticalDataLoaded() => Initialize();

    /// <summary>The next user has offers and exchanges of his own, although answers for this one may still be on their way.</summary>
    void IUserDataOwner.ClearUserData()
    {
        _isAsked = false;
        _exchanges.Clear();
    }

    private async Task Exchange(string id)
    {
        var product = GetPurchasableProduct<SoftCurrencyProduct>(id);
        var change = new Money(product.Amount ?? 0, -product.Price);
        var (before, exchanged) = (localUser.UserBalance.Money, _exchanged);
        var result = await ravura.ExchangeHardCurrency(product.Id);
        if (result.IsLost && await HasReached(before + change, exchanged))
        {
            ravura.SettleExchange(); // only the answer got lost
            result = new SuccessResult();
        }

        if (result.IsSuccess)
        {
            _exchanged += change;
            PurchaseConfirmed?.Invoke(product);
        }

        if (!result.IsError) return;

        Log.Error("Failed buy soft currency.  Reason:" + result.ErrorMessage);
        PurchaseFailed?.Invoke();
    }

    /// <summary>
    /// Whoever hears of the exchange tells the local balance, so that isn't renewed here. Something else may have taken gems meanwhile;
    /// when in doubt the user tries again, which doesn't cost him more.
    /// </summary>
    private async Task<bool> HasReached(Money expected, Money exchangedBefore)
    {
        var balance = await ravura.GetUserBalance();
        if (!balance.IsSuccess) return false;

        var money = balance.Model.Money - (_exchanged - exchangedBefore);
        return money.Gems == expected.Gems && money.Coins >= expected.Coins;
    }

    private static bool HasKey(CurrencyExchangeOffer offer) => !string.IsNullOrEmpty(offer.Title);

    private static SoftCurrencyProduct ToProduct(CurrencyExchangeOffer offer) =>
        new() { Id = offer.Id, ReferenceId = offer.Title!, Amount = offer.SoftCurrencyGiven, Price = offer.HardCurrencyRequired };
}
