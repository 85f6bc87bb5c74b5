using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Tasks.RewardPopUp;

namespace UIManaging.Pages.Tasks.TaskRewardFlow;

public sealed record RewardModel(int SoftCurrencyReward);

/// <summary>A wallet with a flight of coins into it, for rewards that are nothing but coins.</summary>
public sealed class FlyingCoinsAnimationController : BaseContextPanel<RewardModel>
{
    [Expected] private UserBalanceView _userBalanceView = null!;
    [Expected] private FlyingRewardsAnimationController _flyingRewardsAnimationController = null!;
    [Optional] private float _startDelay;
    [Optional] private float _duration = 1;

    [Inject] private LocalUserDataHolder _localUserDataHolder = null!;

    private TaskCompletionSource? _flight;

    /// <summary>The user's balance without the reward and with it.</summary>
    private Money _before, _after;

    /// <summary>To be called before the claim: once the server has paid, the balance may be read again at any time.</summary>
    public void HoldBalance() => _before = _localUserDataHolder.UserBalance.Money;

    /// <summary>Ends when the last coin has arrived, or the panel is hidden; the local balance has the coins then.</summary>
    public Task PlayAnimationAsync()
    {
        if (_flight is not null) return _flight.Task;

        var flight = _flight = new TaskCompletionSource();
        _after = _before + new Money(ContextData?.SoftCurrencyReward ?? 0);
        ReleaseWallet();

        _flyingRewardsAnimationController.FirstElementReachedTarget += CountCoins;
        _flyingRewardsAnimationController.LastElementReachedTarget += EndFlight;
        if (IsActiveAndEnabled) _flyingRewardsAnimationController.Play(true, false, false);
        else EndFlight();
        return flight.Task;
    }

    protected override void OnCreated() => _flyingRewardsAnimationController.AimAt(_userBalanceView, null);

    protected override void OnInitialized() => _userBalanceView.Initialize(new StaticUserBalanceModel(_localUserDataHolder));

    protected override void BeforeCleanUp() => ReleaseWallet();

    protected override void OnDisabled() => EndFlight();

    private void CountCoins()
    {
        _userBalanceView.Initialize(new AnimatedUserBalanceModel(new UserBalanceArgs(_startDelay, _duration, _before, _after)));
        AddCoins();
    }

    private void EndFlight()
    {
        if (_flight is not { } flight) return;

        _flyingRewardsAnimationController.LastElementReachedTarget -= EndFlight;
        _flyingRewardsAnimationController.FirstElementReachedTarget -= CountCoins;
        AddCoins();
        _flight = null;
        flight.SetResult();
    }

    private void AddCoins()
    {
        var balance = _localUserDataHolder.UserBalance;
        balance.SoftCurrencyAmount = Math.Max(balance.SoftCurrencyAmount, _after.Coins);
    }

    private void ReleaseWallet()
    {
        _userBalanceView.ContextData?.CleanUp();
        _userBalanceView.CleanUp();
    }
}
