using Modules.VideoStreaming.Feed;
using Modules.VotingBattles;
using Navigation.Args;
using Ravura.Models.ClientServer.Battles;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Results;
using UIManaging.Pages.Tasks;
using UIManaging.PopupSystem;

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

    [Fact]
    public void A_result_that_comes_late_does_not_take_the_user_from_the_page_he_has_gone_to()
    {
        using var program = new OpenedProgram();
        program.WaitForPage(PageId.OnBoardingPage);
        var answer = new TaskCompletionSource<BattleResult[]?>();
        var results = StandIn<IVotingBattleResultManager>.Create()
            .On(nameof(IVotingBattleResultManager.GetVotingBattleResult), _ => answer.Task);
        var battle = new VotingTaskModel(
            results.Object, program.Get<VideoManager>(), program.Pages, program.Backend.Object,
            new TaskInfo { Id = TASK, BattleResultReadyAt = DateTime.UtcNow.AddHours(-1) }, program.Get<PopupManager>());

        battle.OnTaskClicked();
        program.Open(new VerificationCodeArgs());
        answer.SetResult([]);
        program.Rest(0.5f);

        Assert.Equal((true, false), (program.Pages.IsCurrentPage(PageId.VerificationPage), program.Pages.IsChangingPage));
    }
}
