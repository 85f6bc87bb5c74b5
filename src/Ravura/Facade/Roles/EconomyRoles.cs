using Ravura.ClientServer.Battles;
using Ravura.ClientServer.Gamification;
using Ravura.ClientServer.InAppPurchases;
using Ravura.Models.ClientServer.InAppPurchases;
using Ravura.Results;

namespace Ravura;

/// <summary>The current season and its premium pass.</summary>
public interface ISeasonRavura : ISeasonService, IPremiumPassService;

/// <summary>Purchases with the app's own currencies.</summary>
public interface IInAppPurchasesRavura : IDealsService
{
    Task<Result<AvailableOffers>> GetProductOffers(CancellationToken token = default);

    Task<Result> ExchangeHardCurrency(long exchangeProductId);

    /// <inheritdoc cref="IInAppPurchasesService.SettleExchange" />
    void SettleExchange();
}

public interface IRewardsRavura : IRewardClaimingService;

/// <summary>Battles between the videos of a voting task.</summary>
public interface IVotingBattlesRavura : IBattleService;
