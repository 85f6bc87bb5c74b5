/*
 * Lists the deals and buys assets or season levels, sending purchases through SendOnce and
 * returning the server's AssetPurchaseResult.
 */
using Ravura.Http;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Modules.Serialization;
using Ravura.Results;

namespace Ravura.ClientServer.InAppPurchases;

/// <summary>What can be bought with the app's own currencies.</summary>
public interface IDealsService
{
    Task<ArrayResult<Deal>> GetDeals(CancellationToken token = default);
    Task<Result<AssetPurchaseResult>> PurchaseAsset(long assetOfferId);

    /// <summary>Buys all levels of the season up to this one.</summary>
    Task<Result<AssetPurchaseResult>> PurchaseSeasonLevel(int level, int price);
}

public sealed class DealsService(string host, IRequestHelper requestHelper, ISerializer serializer)
    : ServiceBase(host, requestHelper, serializer), IDealsService
{
    private const string END_POINT = "deals";

    public Task<ArrayResult<Deal>> GetDeals(CancellationToken token = default) =>
        SendRequestForListModels<Deal>(ConcatUrl(Host, END_POINT), token);

    /// <summary>
    /// The offer's id in the address says all, so there is no body. Being a number, it cannot
    /// collide with the season-level path.
    /// </summary>
    public Task<Result<AssetPurchaseResult>> PurchaseAsset(long assetOfferId) =>
        SendOnce<AssetPurchaseResult>(ConcatUrl(Host, $"{END_POINT}/{assetOfferId}"));

    /// <summary>
    /// The address is the same for all levels, so only the body tells two purchases apart; its
    /// property names are part of the request.
    /// </summary>
    public Task<Result<AssetPurchaseResult>> PurchaseSeasonLevel(int level, int price) =>
        SendOnce<AssetPurchaseResult>(ConcatUrl(Host, $"{END_POINT}/season-level"), new { TargetLevel = level, Price = price });
}
