using Engine.Tweens;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Common;

/// <summary>The coins and gems of the signed-in user. A change is counted up or down before the user's eyes.</summary>
public sealed class UserBalanceView : Component
{
    private const double ANIMATION_TIME = 0.5;

    [Expected] private Label _softCurrencyText = null!;
    [Expected] private Label _hardCurrencyText = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;

    private (int Soft, int Hard) _shown;

    protected override void OnEnabled()
    {
        _localUser.UserBalanceUpdated += CountToBalance;
        Show((_localUser.UserBalance.SoftCurrencyAmount, _localUser.UserBalance.HardCurrencyAmount));
    }

    protected override void OnDisabled()
    {
        _localUser.UserBalanceUpdated -= CountToBalance;
        MotionRunner.KillAllOf(this);
    }

    private void CountToBalance()
    {
        var (from, balance) = (_shown, _localUser.UserBalance);
        MotionRunner.KillAllOf(this);
        Tween.To(() => 0f, passed => Show((Between(from.Soft, balance.SoftCurrencyAmount, passed), Between(from.Hard, balance.HardCurrencyAmount, passed))), 1f, ANIMATION_TIME)
            .For(this).Play();
    }

    private static int Between(int from, int to, float passed) => passed >= 1 ? to : (int)Math.Floor(from + (double)passed * (to - from));

    private void Show((int Soft, int Hard) amounts)
    {
        _shown = amounts;
        (_softCurrencyText.Text, _hardCurrencyText.Text) = (amounts.Soft.ToString(), amounts.Hard.ToString());
    }
}
