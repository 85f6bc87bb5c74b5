/*
 * Shows two amounts that come either from a model handed to the view or, without one, from the
 * signed-in user's balance. Both sources end in Play, which stops a running count and either shows
 * the numbers at once or starts Count. Show writes the labels and records the amounts in _shown,
 * where the next change of the own balance starts.
 */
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
    private Money _shown;

    /// <summary>Where rewards fly to.</summary>
    [Optional] public RectTransform? SoftCurrencyIcon { get; private set; }

    [Optional] public RectTransform? HardCurrencyIcon { get; private set; }

    protected override void OnEnabled()
    {
        // The model reads the balance in its constructor, before anyone listens, so the first
        // amount appears without a count.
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

    /// <summary>
    /// Rounds down: from 100 to 50 at 0.25 gives 87. Widening to long keeps the difference from
    /// overflowing.
    /// </summary>
    private static int Between(int from, int to, float passed) => (int)Math.Floor(from + (double)passed * ((long)to - from));

    private void ShowModel() => Play(ContextData!.Args);

    private void CountToOwnBalance()
    {
        if (IsInitialized) return;

        // The own model has equal start and end values, so the count must start from what is on
        // screen, even halfway through an earlier one.
        Play(new UserBalanceArgs(0, OWN_CHANGE_SECONDS, _shown, _ownBalance!.Args.To));
    }

    private void Play(UserBalanceArgs args)
    {
        StopAllRoutines();
        if (args.From == args.To) Show(args, 1);
        else if (IsActiveAndEnabled) StartRoutine(Count(args));
    }

    private IEnumerator Count(UserBalanceArgs args)
    {
        Show(args, 0);
        if (args.StartDelayInSeconds > 0) yield return Wait.RealSeconds(args.StartDelayInSeconds);
        // With an AnimationTime of 0 the loop is skipped, which also avoids dividing by it.
        for (var seconds = 0f; seconds < args.AnimationTime; seconds += Time.DeltaTime)
        {
            Show(args, seconds / args.AnimationTime);
            yield return null;
        }

        Show(args, 1);
    }

    private void Show(UserBalanceArgs args, float passed)
    {
        _shown = new Money(Between(args.From.Coins, args.To.Coins, passed), Between(args.From.Gems, args.To.Gems, passed));
        (_softCurrencyText.Text, _hardCurrencyText.Text) = (_shown.Coins.ToString(), _shown.Gems.ToString());
    }
}
