using Extensions;
using Ravura.Models.ClientServer.Gamification.Reward;

namespace UIManaging.Common.Rewards;

/// <summary>The tile of coins or gems.</summary>
public sealed class CurrencyRewardView : RewardView
{
    [Expected] private Label _currencyText = null!;
    [Expected] private SceneObject _softCurrencyIcon = null!;
    [Expected] private SceneObject _hardCurrencyIcon = null!;
    [Expected] private Color _defaultSoftBackground;
    [Expected] private Color _defaultHardBackground;

    public event Action? ClaimSuccess;

    protected override Color Background => IsSoft ? _defaultSoftBackground : _defaultHardBackground;

    private bool IsSoft => Reward?.GetRewardType() == RewardType.SoftCurrency;

    protected override void ShowReward(IRewardModel reward)
    {
        _softCurrencyIcon.SetActive(IsSoft);
        _hardCurrencyIcon.SetActive(!IsSoft);
        _currencyText.Text = (IsSoft ? reward.SoftCurrency : reward.HardCurrency)?.ToString() ?? "";
    }

    protected override void OnClaimButtonClicked(IRewardModel reward) => PageModel.OnCurrencyRewardClaimed(reward.Id);

    protected override void OnClaimSuccess()
    {
        base.OnClaimSuccess();
        ClaimSuccess?.Invoke();
    }
}
