using System.Collections;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Common;

/// <summary>Coins and gems. Without a model it shows those of the signed-in user, and counts each change up or down.</summary>
public sealed class UserBalanceView : BaseContextDataView<IUserBalanceModel>
{
    private const float OWN_CHANGE_SECONDS = 0.5f;

    [Expected] private Label _softCurrencyText = null!;
    [Expected] private Label _hardCurrencyText = null!;

    [Inject] private LocalUserDataHolder _localUser = null!;

    private StaticUserBalanceModel? _ownBalance;
    private (int Soft, int Hard) _shown;

    /// <summary>Where rewards fly to.</summary>
    [Optional] public RectTransform? SoftCurrencyIcon { get; private set; }

    [Optional] public RectTransform? HardCurrencyIcon { get; private set; }

    protected override void OnEnabled()
    {
        _ownBalance = new StaticUserBalanceModel(_localUser);
        _ownBalance.ValuesUpdated += CountToOwnBalance;
        if (!IsInitialized) Play(_ownBalance.Args);
    }

    protected override void OnDisabled() => _ownBalance?.CleanUp();

    protected override void OnInitialized()
    {
        ContextData!.ValuesUpdated += ShowModel;
        ShowModel();
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is { } model) model.ValuesUpdated -= ShowModel;
    }

    private static int Between(int from, int to, float passed) => (int)Math.Floor(from + (double)passed * ((long)to - from));

    private void ShowModel() => Play(ContextData!.Args);

    private void CountToOwnBalance()
    {
        if (IsInitialized) return;

        Play(_ownBalance!.Args with { AnimationTime = OWN_CHANGE_SECONDS, FromSoftCurrency = _shown.Soft, FromHardCurrency = _shown.Hard });
    }

    private void Play(UserBalanceArgs args)
    {
        StopAllRoutines();
        var isStill = args.FromSoftCurrency == args.ToSoftCurrency && args.FromHardCurrency == args.ToHardCurrency;
        if (isStill) Show(args, 1);
        else if (IsActiveAndEnabled) StartRoutine(Count(args));
    }

    private IEnumerator Count(UserBalanceArgs args)
    {
        Show(args, 0);
        if (args.StartDelayInSeconds > 0) yield return Wait.RealSeconds(args.StartDelayInSeconds);
        for (var seconds = 0f; seconds < args.AnimationTime; seconds += Time.DeltaTime)
        {
            Show(args, seconds / args.AnimationTime);
            yield return null;
        }

        Show(args, 1);
    }

    private void Show(UserBalanceArgs args, float passed)
    {
        _shown = (Between(args.FromSoftCurrency, args.ToSoftCurrency, passed), Between(args.FromHardCurrency, args.ToHardCurrency, passed));
        (_softCurrencyText.Text, _hardCurrencyText.Text) = (_shown.Soft.ToString(), _shown.Hard.ToString());
    }
}
