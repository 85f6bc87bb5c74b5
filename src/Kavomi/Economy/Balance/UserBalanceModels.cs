using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Common;

/// <summary>From where to where both currencies are counted. The delay runs in real time, the count in scaled time.</summary>
public record struct UserBalanceArgs(
    float StartDelayInSeconds, float AnimationTime, int FromSoftCurrency, int ToSoftCurrency, int FromHardCurrency, int ToHardCurrency)
{
    public UserBalanceArgs(int softCurrency, int hardCurrency) : this(0, 0, softCurrency, softCurrency, hardCurrency, hardCurrency) { }

    public UserBalanceArgs(float startDelayInSeconds, float animationTime, Money from, Money to)
        : this(startDelayInSeconds, animationTime, from.Coins, to.Coins, from.Gems, to.Gems) { }

    public readonly Money From => new(FromSoftCurrency, FromHardCurrency);

    public readonly Money To => new(ToSoftCurrency, ToHardCurrency);
}

public interface IUserBalanceModel
{
    event Action ValuesUpdated;

    UserBalanceArgs Args { get; }

    /// <summary>For whoever made the model; views never call it.</summary>
    void CleanUp();
}

/// <summary>Holds a reward back, and has it counted in when its owner says so.</summary>
public sealed class AnimatedUserBalanceModel(UserBalanceArgs args) : IUserBalanceModel
{
    private UserBalanceArgs _args = args;

    public event Action? ValuesUpdated;

    public UserBalanceArgs Args
    {
        get => _args;
        set
        {
            _args = value;
            ValuesUpdated?.Invoke();
        }
    }

    /// <summary>Shows with the next update, not in a running count.</summary>
    public void IncrementFinalValues(int softCurrency, int hardCurrency)
    {
        _args.ToSoftCurrency += softCurrency;
        _args.ToHardCurrency += hardCurrency;
    }

    public void CleanUp() { }
}

/// <summary>Fixed numbers, or the signed-in user's balance as it changes.</summary>
public sealed class StaticUserBalanceModel : IUserBalanceModel
{
    private readonly LocalUserDataHolder? _dataHolder;

    public StaticUserBalanceModel(int softCurrency, int hardCurrency) => Args = new UserBalanceArgs(softCurrency, hardCurrency);

    public StaticUserBalanceModel(LocalUserDataHolder dataHolder)
    {
        _dataHolder = dataHolder;
        dataHolder.UserBalanceUpdated += UpdateUserBalance;
        UpdateUserBalance();
        if (!dataHolder.IsBalanceKnown && dataHolder.UserProfile is not null) _ = dataHolder.UpdateBalance();
    }

    public event Action? ValuesUpdated;

    public UserBalanceArgs Args { get; private set; }

    public void CleanUp()
    {
        if (_dataHolder is not null) _dataHolder.UserBalanceUpdated -= UpdateUserBalance;
    }

    private void UpdateUserBalance()
    {
        Args = new UserBalanceArgs(_dataHolder!.UserBalance.SoftCurrencyAmount, _dataHolder.UserBalance.HardCurrencyAmount);
        ValuesUpdated?.Invoke();
    }
}
