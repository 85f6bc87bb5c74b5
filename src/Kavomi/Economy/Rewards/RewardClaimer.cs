using Modules.DeepLinking;
using Modules.Notifications;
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
public sealed class RewardClaimer(
    IRewardsRavura ravura, LocalUserDataHolder localUser, InvitationCodeModel invitations, INotificationHandler notifications,
    SnackBarHelper snackBarHelper)
{
    private const string NOT_AVAILABLE = "RewardNotAvailable";

    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(5);

    private readonly Dictionary<long, Task<ClaimOutcome>> _forInvitees = [];

    /// <param name="claim">Asks the server once.</param>
    /// <param name="mayBePaid">It was asked before, and its answer got lost.</param>
    public Task<ClaimOutcome> Claim<T>(Func<Task<T>> claim, bool mayBePaid = false) where T : Result =>
        WaitFor(ClaimUntilDecided(claim, mayBePaid));

    /// <summary>
    /// The coins for a friend who came. They are offered in several places: who claims them twice shares the answer, and no place offers
    /// them again.
    /// </summary>
    public async Task<ClaimOutcome> ClaimForInvitee(long groupId)
    {
        if (_forInvitees.GetValueOrDefault(groupId) is not { IsCompleted: false } decision)
            _forInvitees[groupId] = decision = ClaimUntilDecided(() => ravura.ClaimRewardFromInvitedUser(groupId), mayBePaid: false);
        var outcome = await WaitFor(decision);
        if (outcome == ClaimOutcome.Refused) return outcome;

        invitations.ForgetInvitee(groupId);
        notifications.ClearNotifications(); // what is held still offers the reward
        return outcome;
    }

    private async Task<ClaimOutcome> WaitFor(Task<ClaimOutcome> decision)
    {
        if (await Task.WhenAny(decision, Task.Delay(PATIENCE)) == decision) return await decision;

        snackBarHelper.ShowInformationSnackBar(Terms.Current.Get("REWARD_ON_ITS_WAY"));
        UpdateBalanceAfter(decision);
        return ClaimOutcome.OnItsWay;
    }

    /// <summary>Ends undecided when the user logs out; the next one hears nothing of it.</summary>
    private async Task<ClaimOutcome> ClaimUntilDecided<T>(Func<Task<T>> claim, bool mayBePaid) where T : Result
    {
        var tries = mayBePaid ? 1 : 0;
        var result = await Persistently.Ask(() =>
        {
            tries++;
            return claim();
        });

        // Only the answer was lost, when the server has paid before it was asked again.
        if (result.IsSuccess || tries > 1 && result.FailedWith(NOT_AVAILABLE)) return ClaimOutcome.Paid;
        if (result.IsRequestCanceled) return ClaimOutcome.OnItsWay;

        Log.Error("Failed to claim a reward: " + result.ErrorMessage);
        snackBarHelper.ShowFailSnackBar(Terms.Current.Get("REWARD_REFUSED"));
        return ClaimOutcome.Refused;
    }

    private async void UpdateBalanceAfter(Task<ClaimOutcome> decision)
    {
        if (await decision == ClaimOutcome.Paid) localUser.RefreshUserInfo();
    }
}
