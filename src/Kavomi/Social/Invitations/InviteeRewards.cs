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
            _decisions[groupId] = decision = Decide(groupId);
        var outcome = await claimer.WaitFor(decision);
        if (outcome != ClaimOutcome.Refused) invitations.ForgetInvitee(groupId);
        return outcome;
    }

    /// <summary>Their notice counts as claimed at once, and offers them again when the server refuses.</summary>
    private async Task<ClaimOutcome> Decide(long groupId)
    {
        Mark(true);
        var outcome = await claimer.Decide(() => ravura.ClaimRewardFromInvitedUser(groupId));
        if (outcome == ClaimOutcome.Refused) Mark(false);
        return outcome;

        void Mark(bool isClaimed)
        {
            var offers = notifications.GetNotifications().OfType<NotificationInvitationAcceptedModel>();
            foreach (var offer in offers.Where(offer => offer.AcceptedBy.Id == groupId)) offer.IsClaimed = isClaimed;
        }
    }
}
