using Modules.VotingBattles;
using Ravura.Results;

namespace Kavomi.Tests.Economy;

public class VotingResultTests
{
    private const long TASK = 41;

    [Fact]
    public async Task Who_comes_back_before_the_reward_is_paid_is_not_offered_it_again()
    {
        var payment = new TaskCompletionSource<ClaimRewardResult>();
        var battles = StandIn<IVotingBattlesRavura>.Create()
            .On(nameof(IVotingBattlesRavura.GetBattleRewardStatus), _ => Task.FromResult(ClaimedStatusResult.Success(isClaimed: false)));
        var rewards = StandIn<IRewardsRavura>.Create().On(nameof(IRewardsRavura.ClaimVotingBattleReward), _ => payment.Task);
        var results = new VotingBattleResultManager(battles.Object, rewards.Object);
        Assert.False(await results.IsClaimed(TASK));

        var claim = results.Claim(TASK);
        Assert.True(await results.IsClaimed(TASK));
        Assert.False(await results.IsClaimed(TASK + 1));

        payment.SetResult(ClaimRewardResult.Error("RewardNotAvailable", statusCode: 200));
        await claim;
        Assert.False(await results.IsClaimed(TASK));
    }

    [Fact]
    public async Task The_prize_is_still_offered_when_the_line_was_down_at_first()
    {
        var answers = new Queue<ClaimedStatusResult>([ClaimedStatusResult.Error("no connection"), ClaimedStatusResult.Success(isClaimed: false)]);
        var battles = StandIn<IVotingBattlesRavura>.Create()
            .On(nameof(IVotingBattlesRavura.GetBattleRewardStatus), _ => Task.FromResult(answers.Dequeue()));

        Assert.False(await new VotingBattleResultManager(battles.Object, StandIn<IRewardsRavura>.Create().Object).IsClaimed(TASK));
    }
}
