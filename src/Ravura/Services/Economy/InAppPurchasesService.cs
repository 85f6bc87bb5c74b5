/*
 * Fetches the product offers and exchanges hard currency for soft. An exchange goes through
 * SendOnce to ExchangeUrl; when its answer was lost but the caller knows that it took place,
 * SettleExchange must come before the next equal exchange, so that this one counts as new.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.InAppPurchases;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.InAppPurchases;

public interface IInAppPurchasesService
{
    Task<Result<AvailableOffers>> GetProductOffers(CancellationToken token);

    /// <summary>Turns hard currency into soft currency, at the rate of the chosen offer.</summary>
    Task<Result> ExchangeHardCurrency(long exchangeProductId, Platform platform);

    /// <summary>An exchange was made whose answer got lost: the same once more is another one.</summary>
    void SettleExchange();
}

public sealed class InAppPurchasesService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), IInAppPurchasesService
{
    private const string END_POINT = "in-app-purchase";

    public Task<Result<AvailableOffers>> GetProductOffers(CancellationToken token) =>
        SendRequestForSingleModel<AvailableOffers>(ConcatUrl(Host, $"{END_POINT}/offers"), token, useProtobuf: false);

    /// <summary>
    /// Awaits because a task of a typed result cannot be returned as a task of a plain Result,
    /// although the result itself converts.
    /// </summary>
    public async Task<Result> ExchangeHardCurrency(long exchangeProductId, Platform platform) =>
        await SendOnce<ExchangeHardCurrencyResponse>(
            ExchangeUrl, new ExchangeHardCurrencyRequest { ExchangeProductId = exchangeProductId, Platform = platform });

    /// <summary>
    /// Passes the address alone, without product or platform, so it does not single out one offer.
    /// </summary>
    public void SettleExchange() => Settle(ExchangeUrl);

    /// <summary>
    /// Shared by the exchange and its settling: with two different addresses, Settle would not
    /// refer to the exchange that was sent.
    /// </summary>
    private string ExchangeUrl => ConcatUrl(Host, $"{END_POINT}/exchange-hard-currency");

    public class ExchangeHardCurrencyRequest
    {
        public long ExchangeProductId { get; set; }
        public Platform Platform { get; set; }
    }

    public class ExchangeHardCurrencyResponse : IOkResponse
    {
        public bool Ok { get; set; }
        public string? ErrorCode { get; set; }
        public string? ErrorMessage { get; set; }
    }
}
