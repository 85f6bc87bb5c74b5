using Ravura.Results;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Tasks.TaskRewardFlow;

public static class UnpaidRewards
{
    private const string NOT_AVAILABLE = "RewardNotAvailable";

    /// <summary>Whether it was taken before, as on another device.</summary>
    public static bool IsRewardGone(this Result claim) => claim.FailedWith(NOT_AVAILABLE);

    /// <summary>Tells why a reward was not paid. Trying again helps only where it is still there.</summary>
    public static void ShowIfUnpaid(this SnackBarHelper snackBarHelper, Result claim, string reason, string message)
    {
        if (claim.IsRewardGone()) snackBarHelper.ShowInformationSnackBar(Terms.Current.Get("REWARD_GONE"));
        else snackBarHelper.ShowIfFailed(claim, reason, message);
    }
}
