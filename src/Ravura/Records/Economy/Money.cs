/*
 * Keeps coins and gems in one value, so that prices, balances and rewards can be added, subtracted
 * and compared together. The extension properties turn the various records into Money and read an
 * absent amount as 0; Sum adds up a whole sequence, and Covers tells whether a balance is enough
 * for a price.
 */
using Ravura.Models.ClientServer.CreatorScore;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.Gamification.Reward;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using Ravura.Results;
using Ravura.Services.UserProfile;

namespace Ravura;

/// <summary>Coins and gems together: what somebody has, what a thing costs, or what a reward pays.</summary>
public readonly record struct Money(int Coins = 0, int Gems = 0)
{
    public static Money operator +(Money left, Money right) => new(left.Coins + right.Coins, left.Gems + right.Gems);

    /// <summary>
    /// Nothing is clamped at zero: 100 coins and 5 gems less 30 coins and 8 gems gives 70 coins and
    /// -3 gems.
    /// </summary>
    public static Money operator -(Money left, Money right) => new(left.Coins - right.Coins, left.Gems - right.Gems);

    public static Money operator -(Money money) => default(Money) - money;

    /// <summary>What a price doesn't ask for never lacks, whatever the balance.</summary>
    public bool Covers(Money price) => Suffices(Coins, price.Coins) && Suffices(Gems, price.Gems);

    /// <summary>
    /// The first test matters for a balance below zero: with -3 gems owned, a price of 0 gems is
    /// still covered, while a price of 1 is not.
    /// </summary>
    private static bool Suffices(int owned, int asked) => asked <= 0 || owned >= asked;
}

/// <summary>Reads money from the records, where an amount may be absent.</summary>
public static class MoneyExtensions
{
    extension(AssetOfferInfo? offer)
    {
        // A missing offer and a missing amount both give 0, so only HasPrice tells a free asset
        // from one without a price.
        public Money Price => new(offer?.AssetOfferSoftCurrencyPrice ?? 0, offer?.AssetOfferHardCurrencyPrice ?? 0);

        /// <summary>A price of nothing is one too.</summary>
        public bool HasPrice => (offer?.AssetOfferSoftCurrencyPrice ?? offer?.AssetOfferHardCurrencyPrice) is not null;
    }

    extension(UserBalance balance)
    {
        public Money Money => new(balance.SoftCurrencyAmount, balance.HardCurrencyAmount);
    }

    extension(InitialAccountBalanceInfo gift)
    {
        public Money Money => new(gift.SoftCurrency, gift.HardCurrency);
    }

    extension(IRewardModel reward)
    {
        public Money Money => new(reward.SoftCurrency ?? 0, reward.HardCurrency ?? 0);
    }

    extension(CreatorBadgeReward reward)
    {
        public Money Money => new(reward.SoftCurrency ?? 0, reward.HardCurrency ?? 0);
    }

    extension(OnboardingReward reward)
    {
        public Money Money => new(reward.SoftCurrency ?? 0, reward.HardCurrency ?? 0);
    }

    extension(ClaimRewardResult result)
    {
        public Money Money => new(result.SoftCurrency ?? 0, result.HardCurrency ?? 0);
    }

    extension(ClaimPastRewardsResult result)
    {
        public Money Money => new(result.SoftCurrency, result.HardCurrency);
    }

    /// <summary>
    /// Starts from zero money, so an empty sequence gives 0 coins and 0 gems.
    /// </summary>
    public static Money Sum<T>(this IEnumerable<T> items, Func<T, Money> amountOf) =>
        items.Aggregate(default(Money), (sum, item) => sum + amountOf(item));
}
