/*
 * Shows a reward's amount next to the one icon that fits its type.
 */
using Extensions;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.ClientServer.Gamification.Reward;

namespace UIManaging.Common.Rewards;

/// <summary>The icon and the amount of a reward in coins, gems or experience.</summary>
public sealed class CurrencyAmountView : Component
{
    [Expected] private Label _currencyText = null!;
    [Expected] private SceneObject _softCurrencyIcon = null!;
    [Expected] private SceneObject _hardCurrencyIcon = null!;
    [Expected] private SceneObject _experienceIcon = null!;

    public void Show(IRewardModel reward)
    {
        var type = reward.GetRewardType();
        _softCurrencyIcon.SetActive(type == RewardType.SoftCurrency);
        _experienceIcon.SetActive(type == RewardType.XP);
        // Gems are the fallback, for whatever is neither coins nor experience.
        _hardCurrencyIcon.SetActive(type is not (RewardType.SoftCurrency or RewardType.XP));
        // Takes the first amount that is not null: no coins and 5 gems give "5". Zero coins count
        // as an amount and give "0", and with nothing set the text is empty.
        _currencyText.Text = $"{reward.SoftCurrency ?? reward.HardCurrency ?? (reward as SeasonReward)?.Xp}";
    }
}
