using Ravura.Results;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Tasks.TaskRewardFlow;

public enum ClaimOutcome
{
    Paid,
    Refused,

    /// <summary>The server has not decided yet. The claim goes on, and nobody needs to wait for it.</summary>
    OnItsWay,

    /// <summary>It was taken before, as on another device. There is nothing to celebrate, and nothing more to offer.</summary>
    Gone,
}

/// <summary>
/// Claims a reward for which the user has to wait: for a few seconds at most, and without losing it to the line. The user hears of what
/// was not paid.
/// </summary>
public sealed class RewardClaimer(LocalUserDataHolder localUser, SnackBarHelper snackBarHelper)
{
    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(5);

    /// <param name="claim">Asks the server once.</param>
    /// <param name="mayBePaid">It was asked before, and its answer got lost.</param>
    public Task<ClaimOutcome> Claim<T>(Func<Task<T>> claim, bool mayBePaid = false) where T : Result =>
        WaitFor(Decide(claim, mayBePaid));

    /// <summary>For a decision that several wait for.</summary>
    public async Task<ClaimOutcome> WaitFor(Task<ClaimOutcome> decision)
    {
        if (await Task.WhenAny(decision, Task.Delay(PATIENCE)) == decision) return await decision;

        snackBarHelper.ShowInformationSnackBar(Terms.Current.Get("REWARD_ON_ITS_WAY"));
        UpdateBalanceAfter(decision);
        return ClaimOutcome.OnItsWay;
    }

    /// <summary>Ends undecided when the user logs out; the next one hears nothing of it.</summary>
    public async Task<ClaimOutcome> Decide<T>(Func<Task<T>> claim, bool mayBePaid = false) where T : Result
    {
        var tries = mayBePaid ? 1 : 0;
        var result = await Persistently.Ask(() =>
        {
            tries++;
            return claim();
        });

        // Only the answer was lost, when the server has paid before it was asked again.
        if (result.IsSuccess || tries > 1 && result.IsRewardGone()) return ClaimOutcome.Paid;
        if (result.IsRequestCanceled) return ClaimOutcome.OnItsWay;
        if (result.IsRewardGone())
        {
            snackBarHelper.ShowInformationSnackBar(Terms.Current.Get("REWARD_GONE"));
            localUser.RefreshUserInfo();
            return ClaimOutcome.Gone;
        }

        Log.Error("Failed to claim a reward: " + result.ErrorMessage);
        snackBarHelper.ShowFailSnackBar(Terms.Current.Get("REWARD_REFUSED"));
        return ClaimOutcome.Refused;
    }

    private async void UpdateBalanceAfter(Task<ClaimOutcome> decision)
    {
        if (await decision == ClaimOutcome.Paid) localUser.RefreshUserInfo();
    }
}
