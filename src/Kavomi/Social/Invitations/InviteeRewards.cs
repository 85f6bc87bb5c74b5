using Modules.DeepLinking;
using Modules.Notifications;
using UIManaging.Pages.Tasks.TaskRewardFlow;

namespace UIManaging.Common.Rewards;

/// <summary>
/// The coins for friends who came. They are offered in several places: who claims them twice shares the answer, and no place offers
/// them again.
/// </summary>
public sealed class InviteeRewards(
    IRewardsRavura ravura, RewardClaimer claimer, InvitationCodeModel invitations, INotificationHandler notifications)
{
    private readonly Dictionary<long, Task<ClaimOutcome>> _decisions = [];

    public async Task<ClaimOutcome> Claim(long groupId)
    {
        if (_decisions.GetValueOrDefault(groupId) is not { IsCompleted: false } decision)
            _decisions[groupId] = decision = claimer.Decide(() => ravura.ClaimRewardFromInvitedUser(groupId));
        var outcome = await claimer.WaitFor(decision);
        if (outcome == ClaimOutcome.Refused) return outcome;

        invitations.ForgetInvitee(groupId);
        foreach (var offer in notifications.GetNotifications().OfType<NotificationInvitationAcceptedModel>())
        {
            if (offer.AcceptedBy.Id == groupId) offer.MarkAsClaimed();
        }

        return outcome;
    }
}
