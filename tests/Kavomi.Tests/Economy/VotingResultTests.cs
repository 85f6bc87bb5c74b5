using Modules.VotingBattles;
using Ravura.Models.ClientServer.Battles;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;

namespace Kavomi.Tests.Economy;

public class VotingResultTests
{
    private const long TASK = 41;

    [Fact]
    public async Task Who_comes_back_before_the_reward_is_paid_is_not_offered_it_again()
    {
        // Keeps the claim unpaid until the test sets a result, which opens the time span between
        // asking for the reward and getting it.
        var payment = new TaskCompletionSource<ClaimRewardResult>();
        var battles = StandIn<IVotingBattlesRavura>.Create()
            .On(nameof(IVotingBattlesRavura.GetBattleRewardStatus), _ => Task.FromResult(ClaimedStatusResult.Success(isClaimed: false)));
        var rewards = StandIn<IRewardsRavura>.Create().On(nameof(IRewardsRavura.ClaimVotingBattleReward), _ => payment.Task);
        var results = Open(battles, rewards);
        Assert.False(await results.IsClaimed(TASK));

        // Not awaited here, since it can't finish before the payment is answered.
        var claim = results.Claim(TASK);
        // The server still answers that the reward is not claimed, so the true has to come from
        // the claim under way. The next line makes sure that it holds for this task alone: 42
        // remains unclaimed while 41 is being paid.
        Assert.True(await results.IsClaimed(TASK));
        Assert.False(await results.IsClaimed(TASK + 1));

        // The claim fails although the status code is 200, so success must not be read from the
        // code. Afterwards the reward has to be on offer again.
        payment.SetResult(ClaimRewardResult.Error("RewardNotAvailable", statusCode: 200));
        await claim;
        Assert.False(await results.IsClaimed(TASK));
    }

    [Fact]
    public async Task The_prize_is_still_offered_when_the_line_was_down_at_first()
    {
        // The queue holds an error and then a real answer for a single call of IsClaimed. A third
        // read would throw, as the queue would be empty.
        var answers = new Queue<ClaimedStatusResult>([ClaimedStatusResult.Error("no connection"), ClaimedStatusResult.Success(isClaimed: false)]);
        var battles = StandIn<IVotingBattlesRavura>.Create()
            .On(nameof(IVotingBattlesRavura.GetBattleRewardStatus), _ => Task.FromResult(answers.Dequeue()));

        Assert.False(await Open(battles, StandIn<IRewardsRavura>.Create()).IsClaimed(TASK));
    }

    [Fact]
    public async Task The_film_of_somebody_who_is_blocked_is_gone_at_the_next_look_and_back_after_the_block()
    {
        var reads = 0;
        var battles = StandIn<IVotingBattlesRavura>.Create().On(nameof(IVotingBattlesRavura.GetVotingBattleResult), _ =>
        {
            reads++;
            return Task.FromResult(ArrayResult<BattleResult>.Success([]));
        });
        var social = StandIn<ISocialRavura>.Create()
            .On(nameof(ISocialRavura.BlockUser), _ => Task.FromResult<Result>(new SuccessResult()))
            .On(nameof(ISocialRavura.UnBlockUser), _ => Task.FromResult<Result>(new SuccessResult()));
        var blocked = new BlockedAccountsManager(social.Object);
        var results = new VotingBattleResultManager(battles.Object, StandIn<IRewardsRavura>.Create().Object, blocked);

        await results.GetVotingBattleResult(TASK);
        // The second look must be served from memory, even though the remembered result is an
        // empty list.
        await results.GetVotingBattleResult(TASK);
        Assert.Equal(1, reads);

        // A block makes the remembered results outdated, and so does its end below: reads go from
        // 1 to 2 and then to 3.
        await blocked.BlockAccount(new Profile { MainGroupId = 7 });
        await results.GetVotingBattleResult(TASK);
        Assert.Equal(2, reads);

        await blocked.UnblockAccount(new Profile { MainGroupId = 7 });
        await results.GetVotingBattleResult(TASK);
        Assert.Equal(3, reads);
    }

    private static VotingBattleResultManager Open(StandIn<IVotingBattlesRavura> battles, StandIn<IRewardsRavura> rewards) =>
        new(battles.Object, rewards.Object, new BlockedAccountsManager(StandIn<ISocialRavura>.Create().Object));
}
