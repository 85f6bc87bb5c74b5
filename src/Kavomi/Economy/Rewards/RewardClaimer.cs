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
}

/// <summary>
/// Claims a reward for which the user has to wait: for a few seconds at most, and without losing it to the line. The user hears of what
/// was not paid.
/// </summary>
public sealed class RewardClaimer(IRavura ravura, LocalUserDataHolder localUser, SnackBarHelper snackBarHelper)
{
    private const string NOT_AVAILABLE = "RewardNotAvailable";

    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(5);

    public async Task<ClaimOutcome> Claim<T>(Func<Task<T>> claim) where T : Result
    {
        var decision = ClaimUntilDecided(claim);
        if (await Task.WhenAny(decision, Task.Delay(PATIENCE)) != decision)
        {
            snackBarHelper.ShowInformationSnackBar(Terms.Current.Get("REWARD_ON_ITS_WAY"));
            UpdateBalanceAfter(decision);
            return ClaimOutcome.OnItsWay;
        }

        if (await decision) return ClaimOutcome.Paid;

        snackBarHelper.ShowFailSnackBar(Terms.Current.Get("REWARD_REFUSED"));
        return ClaimOutcome.Refused;
    }

    private async Task<bool> ClaimUntilDecided<T>(Func<Task<T>> claim) where T : Result
    {
        var (user, tries) = (ravura.Profile?.GroupId, 0);
        var result = await Persistently.Ask(
            () =>
            {
                tries++;
                return claim();
            },
            () => ravura.Profile?.GroupId == user);

        // Only the answer was lost, when the server has paid before it was asked again.
        if (result.IsSuccess || tries > 1 && result.FailedWith(NOT_AVAILABLE)) return true;

        Log.Error("Failed to claim a reward: " + result.ErrorMessage);
        return false;
    }

    private async void UpdateBalanceAfter(Task decision)
    {
        await decision;
        localUser.RefreshUserInfo();
    }
}
