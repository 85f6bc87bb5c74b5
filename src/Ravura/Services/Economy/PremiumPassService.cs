/*
 * Buys the premium pass with a PUT without a body and judges the answer twice, first by its HTTP
 * status and then by the Ok flag inside, since a refusal can arrive with a successful status.
 */
using Ravura.Http;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.InAppPurchases;

public interface IPremiumPassService
{
    /// <summary>Buys the pass of the current season.</summary>
    Task<Result> BuyPremium();
}

public sealed class PremiumPassService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), IPremiumPassService
{
    public async Task<Result> BuyPremium()
    {
        var response = await SendAsync(HttpMethod.Put, ConcatUrl(Host, "gamification/premium"));
        if (!response.IsSuccess) return new ErrorResult(response.DataAsText);

        var purchase = DeserializeJson<BuyPremiumPassResult>(response.DataAsText);
        // A JSON null fails the pattern as well and becomes an error. Code and description are
        // joined, so "A" and "B" read "A. B".
        return purchase is { Ok: true } ? new SuccessResult() : new ErrorResult($"{purchase?.ErrorCode}. {purchase?.ErrorDescription}");
    }

    public class BuyPremiumPassResult
    {
        public bool Ok { get; set; }
        public string? ErrorCode { get; set; }
        public string? ErrorDescription { get; set; }
    }
}
