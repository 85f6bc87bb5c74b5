/*
 * Adapts the reward tile to currencies: the background follows the type, the amount is drawn by
 * CurrencyAmountView, and a claim goes to the page model by reward id.
 */
using Ravura.Models.ClientServer.Gamification.Reward;

namespace UIManaging.Common.Rewards;

/// <summary>The tile of coins, gems or experience.</summary>
public sealed class CurrencyRewardView : RewardView
{
    [Expected] private CurrencyAmountView _amount = null!;
    [Expected] private Color _defaultSoftBackground;
    [Expected] private Color _defaultHardBackground;

    public event Action? ClaimSuccess;

    /// <summary>
    /// Without a reward the type is null, which falls through to the background for gems.
    /// </summary>
    protected override Color Background => Reward?.GetRewardType() switch
    {
        RewardType.SoftCurrency => _defaultSoftBackground,
        RewardType.XP => base.Background,
        _ => _defaultHardBackground,
    };

    protected override void ShowReward(IRewardModel reward) => _amount.Show(reward);

    protected override void OnClaimButtonClicked(IRewardModel reward) => PageModel.OnCurrencyRewardClaimed(reward.Id);

    protected override void OnClaimSuccess()
    {
        base.OnClaimSuccess();
        // Raised after the base class has dealt with the success.
        ClaimSuccess?.Invoke();
    }
}
